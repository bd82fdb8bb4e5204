#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

// Layers sort objects for cameras, rays and contacts. They have numbers from 0 to 31, with one bit each in a mask.

constexpr int DEFAULT_LAYER = 0;
constexpr int UI_LAYER = 5;

/// Gives the number of a named layer. A new name gets the next free number from 8 on.
int LayerNumber(std::string_view name);
/// Gives the name of a layer, which is empty when it has none.
const std::string& LayerName(int layer);

constexpr uint32_t LayerMask(int layer) { return 1u << layer; }
inline uint32_t LayerMask(std::string_view name) { return LayerMask(LayerNumber(name)); }

} // namespace Engine
