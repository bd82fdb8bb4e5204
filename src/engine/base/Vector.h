#pragma once

#include <cmath>
#include <cstdint>

namespace Engine {

/// A place or a direction. x points right and y up, and in a `Vector3` z points down the lane. Places are in metres.
struct Vector2 {
    float x = 0.0f;
    float y = 0.0f;

    constexpr Vector2& operator+=(Vector2 b) { return *this = {x + b.x, y + b.y}; }
    constexpr Vector2& operator-=(Vector2 b) { return *this = {x - b.x, y - b.y}; }
    constexpr Vector2& operator*=(float b) { return *this = {x * b, y * b}; }
    constexpr float SqrLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SqrLength()); }
    /// Gives the vector with a length of 1, or zero when it is too short to have a direction.
    Vector2 Normalized() const;
};

struct Vector3 {
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0.0f)
        : x(x)
        , y(y)
        , z(z)
    {
    }
    constexpr Vector3(Vector2 v, float z = 0.0f)
        : x(v.x)
        , y(v.y)
        , z(z)
    {
    }
    constexpr explicit operator Vector2() const { return {x, y}; }

    constexpr Vector3& operator+=(Vector3 b) { return *this = {x + b.x, y + b.y, z + b.z}; }
    constexpr Vector3& operator-=(Vector3 b) { return *this = {x - b.x, y - b.y, z - b.z}; }
    constexpr Vector3& operator*=(float b) { return *this = {x * b, y * b, z * b}; }
    constexpr float SqrLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SqrLength()); }
    /// Gives the vector with a length of 1, or zero when it is too short to have a direction.
    Vector3 Normalized() const;

    static const Vector3 ZERO, ONE, RIGHT, UP, FORWARD;
};

struct Vector4 {
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;
    float w = 0.0f;

    friend constexpr bool operator==(Vector4, Vector4) = default;
};

struct Vector2Int {
    int32_t x = 0;
    int32_t y = 0;

    friend constexpr bool operator==(Vector2Int, Vector2Int) = default;
};

constexpr Vector2 operator+(Vector2 a, Vector2 b) { return a += b; }
constexpr Vector2 operator-(Vector2 a, Vector2 b) { return a -= b; }
constexpr Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
constexpr Vector2 operator*(Vector2 a, float b) { return a *= b; }
constexpr Vector2 operator*(float a, Vector2 b) { return b *= a; }
constexpr Vector2 operator/(Vector2 a, float b) { return {a.x / b, a.y / b}; }
constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr Vector2 Scale(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }

constexpr Vector3 operator+(Vector3 a, Vector3 b) { return a += b; }
constexpr Vector3 operator-(Vector3 a, Vector3 b) { return a -= b; }
constexpr Vector3 operator-(Vector3 a) { return {-a.x, -a.y, -a.z}; }
constexpr Vector3 operator*(Vector3 a, float b) { return a *= b; }
constexpr Vector3 operator*(float a, Vector3 b) { return b *= a; }
constexpr Vector3 operator/(Vector3 a, float b) { return {a.x / b, a.y / b, a.z / b}; }
constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vector3 Cross(Vector3 a, Vector3 b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
constexpr Vector3 Scale(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }

/// Two places are equal when they are nearer than a hundredth of a millimetre. This is the square of that distance.
constexpr float SAME_PLACE_SQR = 9.9999994e-11f;
constexpr bool operator==(Vector2 a, Vector2 b) { return (a - b).SqrLength() < SAME_PLACE_SQR; }
constexpr bool operator==(Vector3 a, Vector3 b) { return (a - b).SqrLength() < SAME_PLACE_SQR; }

constexpr float Clamp01(float t) { return t < 0.0f ? 0.0f : t > 1.0f ? 1.0f : t; }
/// Goes from a at t = 0 to b at t = 1, and no further.
constexpr float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float t) { return a + (b - a) * Clamp01(t); }
/// Gives the degrees between two directions, or 0 when one has no length.
float Angle(Vector3 from, Vector3 to);

inline constexpr Vector3 Vector3::ZERO{0.0f, 0.0f, 0.0f};
inline constexpr Vector3 Vector3::ONE{1.0f, 1.0f, 1.0f};
inline constexpr Vector3 Vector3::RIGHT{1.0f, 0.0f, 0.0f};
inline constexpr Vector3 Vector3::UP{0.0f, 1.0f, 0.0f};
inline constexpr Vector3 Vector3::FORWARD{0.0f, 0.0f, 1.0f};

constexpr float DEGREES_TO_RADIANS = 0.017453292f;
constexpr float RADIANS_TO_DEGREES = 57.29578f;

} // namespace Engine
