/*
 * Meets rays with planes and boxes, and grows boxes. A box is kept as centre and half size, so the
 * box functions work on its corners, and growing turns the joined corners back into that form.
 */
#include "engine/base/Geometry.h"

#include <cmath>
#include <limits>

namespace Engine {

namespace {

bool AllAtMost(Vector3 a, Vector3 b) { return a.x <= b.x && a.y <= b.y && a.z <= b.z; }

} // namespace

std::optional<float> Plane::Hit(const Ray& ray) const
{
    // Positive when the ray runs against the normal. Beneath the plane this and the distance must
    // both be negative for a hit, so either side can be hit.
    const float approach = -Dot(ray.Direction, Normal);
    if (std::abs(approach) < 1e-6f)
        return std::nullopt;
    const float distance = DistanceTo(ray.Origin) / approach;
    return distance > 0.0f ? std::optional(distance) : std::nullopt;
}

bool Bounds::Contains(Vector3 point) const { return AllAtMost(Min(), point) && AllAtMost(point, Max()); }

void Bounds::Include(Vector3 point) { Include(Bounds{point, {}}); }

void Bounds::Include(const Bounds& other)
{
    const Vector3 a = Min(), b = other.Min(), c = Max(), d = other.Max();
    *this = FromCorners({std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)},
                        {std::max(c.x, d.x), std::max(c.y, d.y), std::max(c.z, d.z)});
}

std::optional<float> Bounds::Hit(const Ray& ray) const
{
    // Starting at 0 rules out a box wholly behind the origin.
    float entry = 0.0f;
    float exit = std::numeric_limits<float>::infinity();
    const Vector3 min = Min();
    const Vector3 max = Max();
    for (float Vector3::* axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        const float speed = ray.Direction.*axis;
        const float origin = ray.Origin.*axis;
        // Dividing by 0 could give 0 / 0 on a face, so here the origin alone decides.
        if (speed == 0.0f) {
            if (origin < min.*axis || origin > max.*axis)
                return std::nullopt;
            continue;
        }
        // From 6 at speed -1, a box from 2 to 4 gives a = 4 and b = 2, hence the sorting below.
        const float a = (min.*axis - origin) / speed;
        const float b = (max.*axis - origin) / speed;
        entry = std::max(entry, std::min(a, b));
        exit = std::min(exit, std::max(a, b));
    }
    return entry <= exit ? std::optional(entry) : std::nullopt;
}

} // namespace Engine
