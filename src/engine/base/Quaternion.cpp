/*
 * Makes, combines and reads rotations held as quaternions. Turning a vector, inverting and
 * measuring angles rely on unit length without checking it; `Normalized` restores it. A quaternion
 * and its negative are the same rotation, which is why `Angle`, `Lerp` and `Slerp` allow for the
 * sign of the dot product.
 */
#include "engine/base/Quaternion.h"

#include <algorithm>

namespace Engine {

namespace {

float InFullTurn(float degrees)
{
    const float turned = std::fmod(degrees, 360.0f);
    const float positive = turned < 0.0f ? turned + 360.0f : turned;
    // A tiny negative angle plus 360 rounds to 360 itself, which has to read as 0.
    return positive >= 360.0f ? 0.0f : positive;
}

/// Makes a rotation of the columns of its matrix, which tell where right, up and forward point.
Quaternion FromAxes(Vector3 right, Vector3 up, Vector3 forward)
{
    // The axes must be of unit length and at right angles. Each branch takes a part of the result
    // that is at least about a half and divides by four times that part, `s`, so no division comes
    // near zero. A half turn about up has trace -1 and takes the `up.y` branch, with s = 4 and y =
    // 1.
    const float trace = right.x + up.y + forward.z;
    if (trace > 0.0f) {
        const float s = std::sqrt(trace + 1.0f) * 2.0f;
        return {(up.z - forward.y) / s, (forward.x - right.z) / s, (right.y - up.x) / s, 0.25f * s};
    }
    if (right.x > up.y && right.x > forward.z) {
        const float s = std::sqrt(1.0f + right.x - up.y - forward.z) * 2.0f;
        return {0.25f * s, (up.x + right.y) / s, (forward.x + right.z) / s, (up.z - forward.y) / s};
    }
    if (up.y > forward.z) {
        const float s = std::sqrt(1.0f + up.y - right.x - forward.z) * 2.0f;
        return {(up.x + right.y) / s, 0.25f * s, (forward.y + up.z) / s, (forward.x - right.z) / s};
    }
    const float s = std::sqrt(1.0f + forward.z - right.x - up.y) * 2.0f;
    return {(forward.x + right.z) / s, (forward.y + up.z) / s, 0.25f * s, (right.y - up.x) / s};
}

} // namespace

Quaternion Quaternion::FromAxis(Vector3 axis, float degrees)
{
    const Vector3 direction = axis.Normalized();
    const float half = degrees * DEGREES_TO_RADIANS * 0.5f;
    const float sine = std::sin(half);
    return {direction.x * sine, direction.y * sine, direction.z * sine, std::cos(half)};
}

Quaternion Quaternion::FromEuler(Vector3 degrees)
{
    return FromAxis(Vector3::UP, degrees.y) * FromAxis(Vector3::RIGHT, degrees.x)
        * FromAxis(Vector3::FORWARD, degrees.z);
}

Quaternion Quaternion::Look(Vector3 forward, Vector3 up)
{
    const Vector3 ahead = forward.Normalized();
    if (ahead == Vector3::ZERO)
        return {};
    Vector3 right = Cross(up, ahead).Normalized();
    // An `up` along the view gives no right, so another axis steps in: forward when the view is
    // steep, up otherwise, as neither is then parallel to it.
    if (right == Vector3::ZERO)
        right = Cross(std::abs(ahead.y) > 0.9f ? Vector3::FORWARD : Vector3::UP, ahead).Normalized();
    return FromAxes(right, Cross(ahead, right), ahead);
}

Quaternion Quaternion::Between(Vector3 from, Vector3 to)
{
    const Vector3 a = from.Normalized();
    const Vector3 b = to.Normalized();
    const float cosine = Dot(a, b);
    // For opposite directions the cross product vanishes, so any axis at right angles serves for
    // the half turn.
    if (cosine < -0.999999f) {
        const Vector3 side = Cross(Vector3::RIGHT, a).Normalized();
        return FromAxis(side == Vector3::ZERO ? Vector3::UP : side, 180.0f);
    }
    const Vector3 axis = Cross(a, b);
    // This is the half-angle form before scaling: a right angle gives an axis of length 1 and w =
    // 1, which normalise to 0.707 each, the sine and cosine of 45 degrees.
    return Quaternion{axis.x, axis.y, axis.z, 1.0f + cosine}.Normalized();
}

Vector3 Quaternion::Euler() const
{
    const Quaternion q = Normalized();
    const float sineX = 2.0f * (q.w * q.x - q.y * q.z);
    // When something looks straight up or down, turning about y and about z are one, and all of it counts as y.
    if (std::abs(sineX) > 0.999999f) {
        const float y = 2.0f * std::atan2(q.y, q.w) * RADIANS_TO_DEGREES;
        return {sineX > 0.0f ? 90.0f : 270.0f, InFullTurn(y), 0.0f};
    }
    return {InFullTurn(std::asin(sineX) * RADIANS_TO_DEGREES),
            InFullTurn(std::atan2(2.0f * (q.w * q.y + q.x * q.z), 1.0f - 2.0f * (q.x * q.x + q.y * q.y))
                       * RADIANS_TO_DEGREES),
            InFullTurn(std::atan2(2.0f * (q.w * q.z + q.x * q.y), 1.0f - 2.0f * (q.x * q.x + q.z * q.z))
                       * RADIANS_TO_DEGREES)};
}

Quaternion Quaternion::Inverse() const { return {-x, -y, -z, w}; }

Quaternion Quaternion::Normalized() const
{
    const float length = std::sqrt(Dot(*this, *this));
    return length > 1e-10f ? Quaternion{x / length, y / length, z / length, w / length} : Quaternion();
}

Vector3 operator*(Quaternion rotation, Vector3 direction)
{
    const Vector3 axis{rotation.x, rotation.y, rotation.z};
    const Vector3 twice = 2.0f * Cross(axis, direction);
    return direction + rotation.w * twice + Cross(axis, twice);
}

float Angle(Quaternion a, Quaternion b)
{
    const float cosine = std::abs(Dot(a, b));
    // Rounding can lift the cosine above 1, where `acos` has no answer; angles under about 0.16
    // degrees thus read as 0.
    return cosine > 0.999999f ? 0.0f : 2.0f * std::acos(cosine) * RADIANS_TO_DEGREES;
}

Quaternion Lerp(Quaternion a, Quaternion b, float t)
{
    const float to = Dot(a, b) < 0.0f ? -Clamp01(t) : Clamp01(t);
    const float from = 1.0f - Clamp01(t);
    return Quaternion{from * a.x + to * b.x, from * a.y + to * b.y, from * a.z + to * b.z, from * a.w + to * b.w}
        .Normalized();
}

Quaternion Slerp(Quaternion a, Quaternion b, float t)
{
    const float cosine = Dot(a, b);
    const float angle = std::acos(std::min(std::abs(cosine), 1.0f));
    // The sine below would be near zero as a divisor, and over so small an arc the straight way is
    // as good as the even one.
    if (angle < 0.001f)
        return Lerp(a, b, t);
    const float from = std::sin((1.0f - Clamp01(t)) * angle) / std::sin(angle);
    const float to = std::sin(Clamp01(t) * angle) / std::sin(angle) * (cosine < 0.0f ? -1.0f : 1.0f);
    return {from * a.x + to * b.x, from * a.y + to * b.y, from * a.z + to * b.z, from * a.w + to * b.w};
}

} // namespace Engine
