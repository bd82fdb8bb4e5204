#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <stdexcept>

#include "engine/base/Format.h"
#include "model/Values.h"

// How records are found in the lists of a config. Lists are walked in their order, texts compare exactly, and an empty
// place in a list is passed over. A list of records answers a pointer into itself, a list of shared records the shared
// pointer; both are null when nothing was found.

namespace Shared::Messages {

/// The first item that the test holds for.
template <class T, class Test>
const T* FindFirst(const List<T>& items, const Test& test)
{
    const auto found = std::find_if(items.begin(), items.end(), test);
    return found == items.end() ? nullptr : &*found;
}
template <class T, class Test>
std::shared_ptr<T> FindFirst(const List<std::shared_ptr<T>>& items, const Test& test)
{
    const auto found = std::find_if(items.begin(), items.end(), [&](const auto& item) { return item && test(*item); });
    return found == items.end() ? nullptr : *found;
}

/// The first item whose member equals the key: `FindBy(Rooms, &RoomGame::Id, roomId)`.
template <class Items, class Member, class Key>
auto FindBy(const Items& items, Member member, const Key& key)
{
    return FindFirst(items, [&](const auto& item) { return std::invoke(member, item) == key; });
}

/// The same for a key that must be there.
template <class Items, class Member, class Key>
auto GetBy(const Items& items, Member member, const Key& key)
{
    auto found = FindBy(items, member, key);
    if (!found)
        throw std::out_of_range(Engine::Format("Nothing with the key {0}", key));
    return found;
}

/// The items from the greatest member to the least; equal ones keep their order.
template <class T, class Member>
List<std::shared_ptr<T>> SortedDown(List<std::shared_ptr<T>> items, Member member)
{
    std::erase(items.Items(), nullptr);
    std::stable_sort(items.begin(), items.end(),
                     [&](const auto& a, const auto& b) { return std::invoke(member, *a) > std::invoke(member, *b); });
    return items;
}

/// A new index of shared records by key. A key that comes twice is an error, so assign the result: the old index then
/// stays.
template <class Index, class Items, class Key, class Value>
Index BuildIndexBy(const Items& items, Key key, Value value)
{
    Index index = EMPTY;
    for (const auto& item : items)
        if (item && !index.Add(std::invoke(key, item), std::invoke(value, item)))
            throw std::invalid_argument(Engine::Format("The key {0} comes twice", std::invoke(key, item)));
    return index;
}

} // namespace Shared::Messages
