#include "engine/ui/Sorting.h"

#include <algorithm>
#include <deque>

namespace Engine {

namespace {

/// Gives the names from the hidden layer on, in order. They keep their place in memory.
std::deque<std::string>& Names()
{
    static std::deque<std::string> names{"HiddenUI", "Default", "UI"};
    return names;
}

} // namespace

int SortingLayer(std::string_view name)
{
    auto& names = Names();
    auto found = std::ranges::find(names, name);
    if (found == names.end())
        found = names.emplace(names.end(), name);
    return static_cast<int>(found - names.begin()) + HIDDEN_SORTING_LAYER;
}

} // namespace Engine
