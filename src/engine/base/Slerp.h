#pragma once

#include "engine/base/Quaternion.h"

namespace Engine {

/// Turns evenly from one direction to another while the length goes evenly from one's to the other's; t is clamped to 0
/// to 1. A vector without a length has no direction, and then the way is straight.
inline Vector3 Slerp(Vector3 from, Vector3 to, float t)
{
    const Vector3 start = from.Normalized();
    const Vector3 end = to.Normalized();
    if (start == Vector3::ZERO || end == Vector3::ZERO)
        return Lerp(from, to, t);
    const Quaternion turn = Slerp(Quaternion(), Quaternion::Between(start, end), t);
    return turn * start * Lerp(from.Length(), to.Length(), t);
}

} // namespace Engine
