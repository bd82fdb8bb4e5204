/*
 * Keeps one table of layer names for the whole program, in which the index of a name is its
 * number. `LayerNumber` enters unknown names on first use, so their numbers depend on the order in
 * which they are asked for.
 */
#include "engine/scene/Layers.h"

#include <array>

#include "engine/base/Log.h"

namespace Engine {

namespace {

constexpr int LAYER_COUNT = 32;
constexpr int FIRST_FREE_LAYER = 8;

std::array<std::string, LAYER_COUNT>& Names()
{
    static std::array<std::string, LAYER_COUNT> names = [] {
        std::array<std::string, LAYER_COUNT> known;
        known[DEFAULT_LAYER] = "Default";
        known[UI_LAYER] = "UI";
        return known;
    }();
    return names;
}

} // namespace

int LayerNumber(std::string_view name)
{
    // An empty string marks a place without a name, so an empty name would otherwise match layer
    // 1.
    if (name.empty())
        return DEFAULT_LAYER;
    auto& names = Names();
    for (int layer = 0; layer < LAYER_COUNT; ++layer)
        if (names[static_cast<size_t>(layer)] == name)
            return layer;
    for (int layer = FIRST_FREE_LAYER; layer < LAYER_COUNT; ++layer)
        if (std::string& free = names[static_cast<size_t>(layer)]; free.empty()) {
            free = name;
            return layer;
        }
    // Numbers 8 to 31 hold 24 new names, and a further one shares the default layer.
    Log::Error("No layer is left for \"{0}\"", name);
    return DEFAULT_LAYER;
}

const std::string& LayerName(int layer)
{
    static const std::string none;
    return layer >= 0 && layer < LAYER_COUNT ? Names()[static_cast<size_t>(layer)] : none;
}

} // namespace Engine
