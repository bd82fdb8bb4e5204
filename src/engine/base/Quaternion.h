#pragma once

#include "engine/base/Vector.h"

namespace Engine {

/// A rotation. A positive angle about up turns forward toward right, and one about forward turns right toward up.
struct Quaternion {
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;
    float w = 1.0f;

    /// Makes a rotation of degrees about each axis, applied z, then x, then y.
    static Quaternion FromEuler(Vector3 degrees);
    static Quaternion FromAxis(Vector3 axis, float degrees);
    /// Makes a rotation that turns forward to this direction, and up as near to `up` as it lets.
    static Quaternion Look(Vector3 forward, Vector3 up = Vector3::UP);
    static Quaternion Between(Vector3 from, Vector3 to);

    /// Gives degrees from 0 to 360, such that `FromEuler` gives this rotation back.
    Vector3 Euler() const;
    Quaternion Inverse() const;
    Quaternion Normalized() const;

    friend constexpr Quaternion operator*(Quaternion a, Quaternion b)
    {
        return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
                a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
    }
    friend Vector3 operator*(Quaternion rotation, Vector3 direction);
    friend constexpr bool operator==(Quaternion, Quaternion) = default;
};

constexpr float Dot(Quaternion a, Quaternion b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
/// Gives the degrees between two rotations.
float Angle(Quaternion a, Quaternion b);
/// Goes straight from one rotation to another, normalised, along the shorter arc; t is clamped to 0 to 1.
Quaternion Lerp(Quaternion a, Quaternion b, float t);
/// Turns evenly from one rotation to another along the shorter arc; t is clamped to 0 to 1.
Quaternion Slerp(Quaternion a, Quaternion b, float t);

} // namespace Engine
