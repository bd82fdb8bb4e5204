#include "engine/base/Vector.h"

namespace Engine {

namespace {
constexpr float SHORTEST_DIRECTION = 1e-5f;
}

Vector2 Vector2::Normalized() const
{
    const float length = Length();
    return length > SHORTEST_DIRECTION ? *this / length : Vector2();
}

Vector3 Vector3::Normalized() const
{
    const float length = Length();
    return length > SHORTEST_DIRECTION ? *this / length : Vector3();
}

float Angle(Vector3 from, Vector3 to)
{
    const float lengths = std::sqrt(from.SqrLength() * to.SqrLength());
    if (lengths < 1e-15f)
        return 0.0f;
    const float cosine = Dot(from, to) / lengths;
    return std::acos(cosine < -1.0f ? -1.0f : cosine > 1.0f ? 1.0f : cosine) * RADIANS_TO_DEGREES;
}

} // namespace Engine
