#pragma once

#include <compare>
#include <string>
#include <string_view>

namespace Engine {

/// Place in the order in which overlapping things are drawn: meshes, particles and canvases share one. What comes later
/// covers what comes before.
struct Sorting {
    int Layer = 0; ///< see `SortingLayer`
    int Order = 0;

    friend constexpr auto operator<=>(const Sorting&, const Sorting&) = default;
};

/// What stands on this layer is not drawn at all: "HiddenUI".
constexpr int HIDDEN_SORTING_LAYER = -1;

/// The number of a named layer: "Default" lies behind "UI". A new name gets the next number, in front of all others.
int SortingLayer(std::string_view name);

} // namespace Engine
