/*
 * Rounds halves to the even neighbour, and reads texts as numbers through one template that the
 * three public parsers share.
 */
#include "engine/base/Number.h"

#include <charconv>
#include <cmath>

namespace Engine {

namespace {

template <class T>
std::optional<T> Parse(std::string_view text)
{
    constexpr std::string_view BLANKS = " \t\r\n";
    const size_t start = text.find_first_not_of(BLANKS);
    if (start == std::string_view::npos)
        return std::nullopt;
    text = text.substr(start, text.find_last_not_of(BLANKS) - start + 1);
    // `from_chars` knows no plus, and "+-1" is no number.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-')
        text.remove_prefix(1);
    T value{};
    const char* end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, value);
    // Reading must stop at the very end, so "12px" gives nothing, and neither does a number too
    // large for the type.
    return read.ec == std::errc() && read.ptr == end ? std::optional(value) : std::nullopt;
}

} // namespace

float RoundToEven(float value)
{
    const float cut = std::trunc(value);
    if (std::abs(value - cut) != 0.5f)
        return std::round(value);
    // Halving first makes the even neighbour the nearest: 2.5 gives 2 * round(1.25) = 2, and 3.5
    // gives 2 * round(1.75) = 4.
    return 2.0f * std::round(value / 2.0f);
}

std::optional<int32_t> ParseInt(std::string_view text) { return Parse<int32_t>(text); }
std::optional<float> ParseFloat(std::string_view text) { return Parse<float>(text); }
std::optional<double> ParseDouble(std::string_view text) { return Parse<double>(text); }

} // namespace Engine
