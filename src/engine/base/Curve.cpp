/*
 * Holds a line through sorted keys and reads values between them with cubic Hermite pieces. The
 * factories turn points into keys with slopes, and the constructor sorts them, on which the binary
 * search of `Evaluate` relies.
 */
#include "engine/base/Curve.h"

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

// Points at the same time count as level, which avoids a division by zero.
float Slope(Vector2 from, Vector2 to) { return to.x > from.x ? (to.y - from.y) / (to.x - from.x) : 0.0f; }

} // namespace

Curve::Curve(std::vector<CurveKey> keys)
    : _keys(std::move(keys))
{
    // Keys at the same time keep their given order, so two of them make a jump from the first
    // value to the second.
    std::stable_sort(_keys.begin(), _keys.end(), [](const CurveKey& a, const CurveKey& b) { return a.Time < b.Time; });
}

Curve Curve::Smooth(std::vector<Vector2> points)
{
    std::stable_sort(points.begin(), points.end(), [](Vector2 a, Vector2 b) { return a.x < b.x; });
    std::vector<CurveKey> keys;
    for (size_t i = 0; i < points.size(); ++i) {
        const bool first = i == 0;
        const bool last = i + 1 == points.size();
        const float before = first ? 0.0f : Slope(points[i - 1], points[i]);
        const float after = last ? 0.0f : Slope(points[i], points[i + 1]);
        // The points (0, 0), (1, 2), (2, 2) get the slopes 2, 1 and 0.
        const float tangent = first ? after : last ? before : (before + after) * 0.5f;
        keys.push_back({points[i].x, points[i].y, tangent, tangent});
    }
    return Curve(std::move(keys));
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue)
{
    return Smooth({{fromTime, fromValue}, {toTime, toValue}});
}

float Curve::Evaluate(float time) const
{
    if (_keys.empty())
        return 0.0f;
    // This finds the first key that is strictly later, so the piece below never has zero length.
    const auto next = std::upper_bound(_keys.begin(), _keys.end(), time,
                                       [](float value, const CurveKey& key) { return value < key.Time; });
    if (next == _keys.begin())
        return next->Value;
    const CurveKey& a = *std::prev(next);
    if (next == _keys.end())
        return a.Value;
    const CurveKey& b = *next;
    if (std::isinf(a.OutTangent) || std::isinf(b.InTangent))
        return a.Value;

    const float length = b.Time - a.Time;
    const float t = (time - a.Time) / length;
    const float t2 = t * t;
    const float t3 = t2 * t;
    // Slopes are per unit of time, hence the factor `length`. Between flat keys of 0 and 1, t =
    // 0.25 gives 0.15625.
    return (2.0f * t3 - 3.0f * t2 + 1.0f) * a.Value + (t3 - 2.0f * t2 + t) * length * a.OutTangent
        + (3.0f * t2 - 2.0f * t3) * b.Value + (t3 - t2) * length * b.InTangent;
}

} // namespace Engine
