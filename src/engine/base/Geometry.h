#pragma once

#include <algorithm>
#include <optional>

#include "engine/base/Vector.h"

namespace Engine {

struct Ray {
    Vector3 Origin;
    Vector3 Direction = Vector3::FORWARD; ///< The direction has a length of 1.

    constexpr Vector3 At(float distance) const { return Origin + Direction * distance; }
};

struct Plane {
    Vector3 Normal = Vector3::UP; ///< The normal has a length of 1.
    float Distance = 0.0f; ///< The distance of the world's origin, along the normal.

    constexpr Plane() = default;
    constexpr Plane(Vector3 normal, Vector3 point)
        : Normal(normal)
        , Distance(-Dot(normal, point))
    {
    }

    /// Gives the distance of a point, which is above 0 on the side the normal points to.
    constexpr float DistanceTo(Vector3 point) const { return Dot(Normal, point) + Distance; }
    /// Gives the distance along the ray, or nothing when the ray leads away from the plane or along it.
    std::optional<float> Hit(const Ray& ray) const;
};

/// A rectangle along the axes. x and y are its lowest corner.
struct Rect {
    float x = 0.0f;
    float y = 0.0f;
    float width = 0.0f;
    float height = 0.0f;

    static constexpr Rect FromCorners(Vector2 min, Vector2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }

    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Center() const { return {x + width * 0.5f, y + height * 0.5f}; }
    /// Answers whether a point is inside. The lower edges belong to the rectangle, the upper ones to its neighbours.
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
    constexpr bool Overlaps(const Rect& b) const
    {
        return b.x < x + width && x < b.x + b.width && b.y < y + height && y < b.y + b.height;
    }

    friend constexpr bool operator==(const Rect&, const Rect&) = default;
};

/// A box along the axes.
struct Bounds {
    Vector3 Center;
    Vector3 Extents; ///< Half the size of the box.

    static constexpr Bounds FromCorners(Vector3 min, Vector3 max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }

    constexpr Vector3 Min() const { return Center - Extents; }
    constexpr Vector3 Max() const { return Center + Extents; }
    constexpr Vector3 Size() const { return Extents * 2.0f; }
    bool Contains(Vector3 point) const;
    void Include(Vector3 point);
    void Include(const Bounds& other);
    /// Gives the distance along the ray, which is 0 from inside, or nothing when the ray misses the box.
    std::optional<float> Hit(const Ray& ray) const;
};

} // namespace Engine
