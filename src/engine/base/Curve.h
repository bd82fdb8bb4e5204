#pragma once

#include <initializer_list>
#include <vector>

#include "engine/base/Vector.h"

namespace Engine {

/// A point that a curve passes through, with its slope before and after. An infinite slope holds the value until the
/// next key.
struct CurveKey {
    float Time = 0.0f;
    float Value = 0.0f;
    float InTangent = 0.0f;
    float OutTangent = 0.0f;

    friend bool operator==(const CurveKey&, const CurveKey&) = default;
};

/// A line through keys. Before the first key and after the last one it stays at their values.
class Curve final {
public:
    Curve() = default;
    /// The line is flat at each key, unless the key says otherwise.
    Curve(std::initializer_list<CurveKey> keys)
        : Curve(std::vector<CurveKey>(keys))
    {
    }
    explicit Curve(std::vector<CurveKey> keys);

    /// Makes a curve through the points (time, value) without a bend at any.
    static Curve Smooth(std::vector<Vector2> points);
    static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);
    static Curve Constant(float value) { return {{0.0f, value}}; }

    /// Gives the value at a time, or 0 without a key.
    float Evaluate(float time) const;

    const std::vector<CurveKey>& Keys() const { return _keys; }
    bool Empty() const { return _keys.empty(); }
    float Duration() const { return _keys.empty() ? 0.0f : _keys.back().Time; }

    friend bool operator==(const Curve&, const Curve&) = default;

private:
    std::vector<CurveKey> _keys; ///< The keys are sorted by time.
};

} // namespace Engine
