#pragma once

#include <compare>
#include <string>
#include <string_view>

namespace Engine {

/// A place in the order in which overlapping things are drawn. Meshes, particles and canvases share one order, and
/// later things cover earlier ones.
struct Sorting {
    int Layer = 0; ///< The number that `SortingLayer` gives.
    int Order = 0;

    friend constexpr auto operator<=>(const Sorting&, const Sorting&) = default;
};

/// Things on this layer, "HiddenUI", are not drawn at all.
constexpr int HIDDEN_SORTING_LAYER = -1;

/// Gives the number of a named layer: "Default" lies behind "UI". A new name gets the next number, in front of all
/// others.
int SortingLayer(std::string_view name);

} // namespace Engine
