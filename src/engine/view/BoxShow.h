#pragma once

#include <array>

#include "engine/ui/DrawList.h"

namespace Engine {

constexpr float UNSEEN_OPACITY = 0.5f / 255.0f; ///< An opacity below this changes no pixel.
constexpr float FULL_OPACITY = 1.0f - UNSEEN_OPACITY;

/// Says what a rectangle shows of a graphic.
enum class Show {
    Nothing,
    Something, ///< The graphic is seen all over, and so is what is behind it.
    Opaque,
    PartlyCovered, ///< The graphic is opaque, and in places lies behind others that the box knows to be in front.
    Covered, ///< All of the graphic lies behind others.
    Mixed, ///< Parts of the rectangle differ.
};

/// Tells what a part of a box shows, in the box's own space, as its shader draws it. Strength multiplies the box's
/// opacity. The answer is `Mixed` when it is not certain.
Show ShowOf(const DrawBox& box, const Rect& area, float strength);

inline std::array<Vector2, 4> CornersOf(const Rect& area)
{
    return {area.Min(), {area.x, area.Max().y}, area.Max(), {area.Max().x, area.y}};
}

} // namespace Engine
