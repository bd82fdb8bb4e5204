#include "foundation/utilities/MathExtensions.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string>

#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Split.h"

using Engine::Quaternion;
using Engine::Vector2;
using Engine::Vector3;

namespace MathExtensions {

namespace {

/// Reads the first numbers of a text such as "(1, 2, 3)".
template <size_t COUNT>
std::array<float, COUNT> ParseNumbers(std::string_view from)
{
    const auto fail = [from] { throw std::invalid_argument(Engine::Format("{0} is no vector", from)); };
    std::string text(from);
    std::erase(text, ' ');
    if (text.size() < 2)
        fail();

    const std::vector<std::string_view> pieces = Engine::Split(std::string_view(text).substr(1, text.size() - 2), ',');
    std::array<float, COUNT> numbers{};
    for (size_t i = 0; i < COUNT; ++i) {
        const std::optional<float> parsed = i < pieces.size() ? Engine::ParseFloat(pieces[i]) : std::nullopt;
        if (!parsed)
            fail();
        numbers[i] = *parsed;
    }
    return numbers;
}

void ExpectThree(size_t length)
{
    if (length < 3)
        throw std::out_of_range("A vector needs three numbers");
}

} // namespace

float MathExtensionMethods::MapValue(float value, std::span<const float> sources, std::span<const float> target)
{
    if (sources.size() < 2 || sources.size() != target.size())
        return value;
    if (std::isnan(value))
        throw std::out_of_range("No part of the line holds a value that is no number");
    value = std::clamp(value, sources.front(), std::max(sources.front(), sources.back()));
    size_t i = 0;
    while (i + 2 < sources.size() && value > sources[i + 1])
        ++i;
    return target[i] + (value - sources[i]) / (sources[i + 1] - sources[i]) * (target[i + 1] - target[i]);
}

Vector2 MathExtensionMethods::ConvertVector2ByAngle(Vector2 baseVector, float angle)
{
    return {baseVector.x * std::cos(angle), baseVector.y * std::sin(angle)};
}

Vector3 MathExtensionMethods::ToVector3(std::string_view from)
{
    const auto [x, y, z] = ParseNumbers<3>(from);
    return {x, y, z};
}

Vector2 MathExtensionMethods::ToVector2(std::string_view from)
{
    const auto [x, y] = ParseNumbers<2>(from);
    return {x, y};
}

std::span<float> MathExtensionMethods::FillFloatArray(Vector3 value, std::span<float> outArray)
{
    ExpectThree(outArray.size());
    std::ranges::copy(ToFloatArray(value), outArray.begin());
    return outArray;
}

Vector3 MathExtensionMethods::FloatArrayToVector(std::span<const float> array)
{
    ExpectThree(array.size());
    return {array[0], array[1], array[2]};
}

Quaternion MathExtensionMethods::FloatArrayToQuaternion(std::span<const float> array)
{
    return Quaternion::FromEuler(FloatArrayToVector(array));
}

} // namespace MathExtensions
