#pragma once

#include <array>

#include "engine/ui/DrawList.h"

namespace Engine {

constexpr float UNSEEN_OPACITY = 0.5f / 255.0f; ///< changes no pixel
constexpr float FULL_OPACITY = 1.0f - UNSEEN_OPACITY;

/// What a rectangle shows of a graphic.
enum class Show {
    Nothing,
    Something, ///< all over, and what is behind it too
    Opaque,
    PartlyCovered, ///< opaque, and in places behind what the box knows to lie in front
    Covered, ///< all of it
    Mixed, ///< parts of it differ
};

/// Of a part of a box in its own space, as the shader of boxes draws it; strength is what its opacity is multiplied
/// with. Without being sure it says `Mixed`.
Show ShowOf(const DrawBox& box, const Rect& area, float strength);

inline std::array<Vector2, 4> CornersOf(const Rect& area)
{
    return {area.Min(), {area.x, area.Max().y}, area.Max(), {area.Max().x, area.y}};
}

} // namespace Engine
