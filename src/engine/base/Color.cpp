/*
 * Converts colours between floats, hue with saturation and value, HTML text and bytes. Text passes
 * through whole bytes in both directions, so writing rounds to steps of 1/255 and cuts off
 * brightness above 1.
 */
#include "engine/base/Color.h"

#include <algorithm>
#include <charconv>

#include "engine/base/Format.h"
#include "engine/base/Utf.h"

namespace Engine {

namespace {

struct NamedColor {
    std::string_view Name;
    uint32_t Rgb;
};
constexpr NamedColor NAMED_COLORS[] = {
    {"aqua", 0x00FFFF},      {"black", 0x000000},   {"blue", 0x0000FF},    {"brown", 0xA52A2A},  {"cyan", 0x00FFFF},
    {"darkblue", 0x0000A0},  {"fuchsia", 0xFF00FF}, {"green", 0x008000},   {"grey", 0x808080},   {"gray", 0x808080},
    {"lightblue", 0xADD8E6}, {"lime", 0x00FF00},    {"magenta", 0xFF00FF}, {"maroon", 0x800000}, {"navy", 0x000080},
    {"olive", 0x808000},     {"orange", 0xFFA500},  {"purple", 0x800080},  {"red", 0xFF0000},    {"silver", 0xC0C0C0},
    {"teal", 0x008080},      {"white", 0xFFFFFF},   {"yellow", 0xFFFF00},
};

Color FromRgba(uint32_t rgba)
{
    return Color::FromBytes(static_cast<uint8_t>(rgba >> 24), static_cast<uint8_t>(rgba >> 16),
                            static_cast<uint8_t>(rgba >> 8), static_cast<uint8_t>(rgba));
}

// Rounds to the nearest step: 0.5 becomes 127.5 and then 128. Clamping first keeps bright colours
// from wrapping around in the byte.
uint8_t ToByte(float value) { return static_cast<uint8_t>(std::lround(Clamp01(value) * 255.0f)); }

} // namespace

Color Color::FromHsv(Vector3 hsv)
{
    // Only the fraction of the hue counts, so -0.25 is the same as 0.75.
    const float hue = (hsv.x - std::floor(hsv.x)) * 6.0f;
    const auto channel = [&](float shift) {
        const float place = std::fmod(shift + hue, 6.0f);
        // For hue 0 the places are 5, 3 and 1: red loses nothing, while green and blue lose the
        // full share of the saturation.
        return hsv.z - hsv.z * hsv.y * std::clamp(std::min(place, 4.0f - place), 0.0f, 1.0f);
    };
    return {channel(5.0f), channel(3.0f), channel(1.0f)};
}

Vector3 Color::Hsv() const
{
    const float value = std::max({r, g, b});
    const float range = value - std::min({r, g, b});
    // Grey has no hue, and the divisions below would be by zero.
    if (range <= 0.0f)
        return {0.0f, 0.0f, value};
    // The largest channel picks the third of the circle. Magenta counts from red and gives -1,
    // which the next line turns into 5/6.
    const float sixths = value == r ? (g - b) / range : value == g ? 2.0f + (b - r) / range : 4.0f + (r - g) / range;
    return {sixths < 0.0f ? sixths / 6.0f + 1.0f : sixths / 6.0f, range / value, value};
}

std::optional<Color> Color::Parse(std::string_view html)
{
    if (!html.starts_with('#')) {
        const auto* named = std::ranges::find(NAMED_COLORS, ToLower(html), &NamedColor::Name);
        return named == std::end(NAMED_COLORS) ? std::nullopt : std::optional(FromRgba(named->Rgb << 8 | 0xFF));
    }
    std::string digits(html.substr(1));
    if (digits.size() == 3 || digits.size() == 4) {
        std::string doubled;
        for (const char digit : digits)
            doubled.append(2, digit);
        // Each digit stands for two equal ones: "F80" becomes "FF8800", and then gets full
        // opacity.
        digits = doubled;
    }
    if (digits.size() == 6)
        digits += "FF";
    uint32_t rgba = 0;
    const char* end = digits.data() + digits.size();
    const auto read = std::from_chars(digits.data(), end, rgba, 16);
    // The reading stops quietly at the first character that is no hex digit, so the end must be
    // checked too.
    if (digits.size() != 8 || read.ec != std::errc() || read.ptr != end)
        return std::nullopt;
    return FromRgba(rgba);
}

std::string Color::ToHtml(bool withOpacity) const
{
    const Color32 bytes(*this);
    const std::string rgb = Format("{0:X2}{1:X2}{2:X2}", bytes.r, bytes.g, bytes.b);
    return withOpacity ? rgb + FormatValue(bytes.a, "X2") : rgb;
}

Color32::Color32(Color color)
    : Color32(ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a))
{
}

} // namespace Engine
