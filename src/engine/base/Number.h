#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace Engine {

/// The client's way from a real number to a whole one: cut toward zero; -2147483648 for what has no place there. The
/// bare cast is undefined then and differs between phones.
constexpr int32_t ToInt(double value)
{
    return value > -2147483649.0 && value < 2147483648.0 ? static_cast<int32_t>(value) : INT32_MIN;
}

/// To the nearest whole number, halves to the even one.
float RoundToEven(float value);

/// Whole text or nothing. Blanks around it and a sign are allowed.
std::optional<int32_t> ParseInt(std::string_view text);
/// A point parts the decimals, in every language.
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

} // namespace Engine
