#pragma once

#include "engine/base/Vector.h"

namespace Engine {

/// Goes from 0 to 1 while a value goes from one number to another, slowly at both ends.
inline float SmoothStep(float from, float to, float value)
{
    const float t = Clamp01((value - from) / (to - from));
    return t * t * (3.0f - 2.0f * t);
}

} // namespace Engine
