#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <stdexcept>
#include <type_traits>
#include <utility>

#include "engine/base/Format.h"
#include "model/Values.h"

// How records are found in the lists of a config. Lists are walked in their order, texts compare exactly, and an empty
// place in a list is passed over. A list of records answers a pointer into itself, a list of shared records the shared
// pointer; both are null when nothing was found.

namespace Shared::Messages {

namespace Detail {

template <class T>
const T* Pointer(const T& item)
{
    return &item;
}
template <class T>
const std::shared_ptr<T>& Pointer(const std::shared_ptr<T>& item)
{
    return item;
}

template <class Items>
using PointerInto = std::decay_t<decltype(Pointer(*std::declval<Items>().begin()))>;

} // namespace Detail

/// Finds the first item that passes the test.
template <class Items, class Test>
Detail::PointerInto<Items> FindFirst(const Items& items, const Test& test)
{
    for (const auto& item : items)
        if (const auto& found = Detail::Pointer(item); found && test(*found))
            return found;
    return nullptr;
}

/// Finds the first item whose member equals the key: `FindBy(Rooms, &RoomGame::Id, roomId)`.
template <class Items, class Member, class Key>
auto FindBy(const Items& items, Member member, const Key& key)
{
    return FindFirst(items, [&](const auto& item) { return std::invoke(member, item) == key; });
}

/// Finds the item whose member has this key, and fails when there is none.
template <class Items, class Member, class Key>
auto GetBy(const Items& items, Member member, const Key& key)
{
    auto found = FindBy(items, member, key);
    if (!found)
        throw std::out_of_range(Engine::Format("Nothing with the key {0}", key));
    return found;
}

/// Finds the item that comes before all others by one member, among those that pass the test: `std::less<>` gives the
/// least, `std::greater<>` the greatest. Of equal items it gives the first, with `std::greater_equal<>` the last.
template <class Items, class Member, class Before, class Test>
Detail::PointerInto<Items> FindBest(const Items& items, Member member, const Before& before, const Test& test)
{
    Detail::PointerInto<Items> best = nullptr;
    for (const auto& item : items)
        if (const auto& found = Detail::Pointer(item); found && test(*found))
            if (!best || before(std::invoke(member, *found), std::invoke(member, *best)))
                best = found;
    return best;
}

/// Adds an entry to an index. A key that is there already is an error.
template <class Key, class Value>
void AddNew(Map<Key, Value>& index, const Key& key, std::type_identity_t<Value> value)
{
    if (!index.Add(key, std::move(value)))
        throw std::invalid_argument(Engine::Format("The key {0} comes twice", key));
}

/// Makes a new index of shared records by one of their members. A key that comes twice is an error, and the caller's
/// index then stays as it was.
template <class T, class Key>
Map<Key, std::shared_ptr<T>> IndexBy(const List<std::shared_ptr<T>>& items, Key T::* key)
{
    Map<Key, std::shared_ptr<T>> index = EMPTY;
    for (const auto& item : items)
        if (item)
            AddNew(index, (*item).*key, item);
    return index;
}

} // namespace Shared::Messages
