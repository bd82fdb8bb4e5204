#pragma once

#include <cmath>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Vector.h"

namespace Engine {

/// A colour: red, green, blue and opacity from 0 to 1 each. Higher values are brighter than the screen.
struct Color {
    float r = 0.0f;
    float g = 0.0f;
    float b = 0.0f;
    float a = 1.0f;

    static constexpr Color FromBytes(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255)
    {
        return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f};
    }
    /// Makes a colour of its hue, saturation and value, from 0 to 1 each.
    static Color FromHsv(Vector3 hsv);
    Vector3 Hsv() const;

    /// Reads "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" and the common colour words.
    static std::optional<Color> Parse(std::string_view html);
    /// Writes "RRGGBB", or "RRGGBBAA" with the opacity.
    std::string ToHtml(bool withOpacity = false) const;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr float Grayscale() const { return 0.299f * r + 0.587f * g + 0.114f * b; }

    static const Color WHITE, BLACK, CLEAR, RED, GREEN, BLUE, YELLOW, GRAY;
};

/// A colour in four bytes, as pictures hold it.
struct Color32 {
    uint8_t r = 0;
    uint8_t g = 0;
    uint8_t b = 0;
    uint8_t a = 255;

    constexpr Color32() = default;
    constexpr Color32(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255)
        : r(r)
        , g(g)
        , b(b)
        , a(a)
    {
    }
    explicit Color32(Color color);
    constexpr operator Color() const { return Color::FromBytes(r, g, b, a); }

    friend constexpr bool operator==(Color32, Color32) = default;
};

constexpr Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
constexpr Color operator*(Color a, float b) { return {a.r * b, a.g * b, a.b * b, a.a * b}; }
constexpr Color operator+(Color a, Color b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a}; }
constexpr Color operator-(Color a, Color b) { return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a}; }

/// Two colours are equal when no eye and no screen tells them apart.
constexpr bool operator==(Color a, Color b)
{
    const Color d = a - b;
    return d.r * d.r + d.g * d.g + d.b * d.b + d.a * d.a < SAME_PLACE_SQR;
}
/// Goes from a at t = 0 to b at t = 1, and no further.
constexpr Color Lerp(Color a, Color b, float t) { return a + (b - a) * Clamp01(t); }

inline constexpr Color Color::WHITE{1.0f, 1.0f, 1.0f, 1.0f};
inline constexpr Color Color::BLACK{0.0f, 0.0f, 0.0f, 1.0f};
inline constexpr Color Color::CLEAR{0.0f, 0.0f, 0.0f, 0.0f};
inline constexpr Color Color::RED{1.0f, 0.0f, 0.0f, 1.0f};
inline constexpr Color Color::GREEN{0.0f, 1.0f, 0.0f, 1.0f};
inline constexpr Color Color::BLUE{0.0f, 0.0f, 1.0f, 1.0f};
inline constexpr Color Color::YELLOW{1.0f, 0.92f, 0.016f, 1.0f};
inline constexpr Color Color::GRAY{0.5f, 0.5f, 0.5f, 1.0f};

} // namespace Engine
