#pragma once

#include <vector>

#include "engine/base/Color.h"

namespace Engine {

struct GradientColorKey {
    Engine::Color Color = Engine::Color::WHITE;
    float Time = 0.0f;

    friend bool operator==(const GradientColorKey&, const GradientColorKey&) = default;
};

struct GradientAlphaKey {
    float Alpha = 1.0f;
    float Time = 0.0f;

    friend bool operator==(const GradientAlphaKey&, const GradientAlphaKey&) = default;
};

/// Colours from 0 to 1, where opacity has keys of its own. A gradient without keys is opaque white.
class Gradient final {
public:
    Gradient() = default;
    Gradient(std::vector<GradientColorKey> colors, std::vector<GradientAlphaKey> alphas);
    /// Makes a gradient from one colour to another.
    Gradient(Color from, Color to);

    Color Evaluate(float time) const;

    const std::vector<GradientColorKey>& ColorKeys() const { return _colors; }
    const std::vector<GradientAlphaKey>& AlphaKeys() const { return _alphas; }

    friend bool operator==(const Gradient&, const Gradient&) = default;

private:
    std::vector<GradientColorKey> _colors; ///< The keys of colours and of opacity are sorted by time.
    std::vector<GradientAlphaKey> _alphas;
};

} // namespace Engine
