#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace Engine {

/// Makes a real number a whole one, the client's way: it is cut toward zero, and -2147483648 stands for what has no
/// place there. The bare cast is undefined then and differs between phones.
constexpr int32_t ToInt(double value)
{
    return value > -2147483649.0 && value < 2147483648.0 ? static_cast<int32_t>(value) : INT32_MIN;
}

/// Rounds to the nearest whole number, and halves to the even one.
float RoundToEven(float value);

/// Reads a text that is a whole number from end to end, or gives nothing. Blanks around it and a sign are allowed.
std::optional<int32_t> ParseInt(std::string_view text);
/// Reads a real number, whose decimals stand behind a point in every language.
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

} // namespace Engine
