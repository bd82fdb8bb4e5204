/*
 * Turns a JSON value into the contents of a member, by the kind of its field type. `ReadValue`
 * picks the conversion, and the helpers for rotations, colours, curves and gradients build on
 * `ReadFloats`, which writes into consecutive floats. The helpers check the shape of a value
 * before they write their result, so that a wrong one gives false and leaves the member as it was.
 */
#include <algorithm>

#include "engine/scene/FieldTypes.h"
#include "engine/scene/Json.h"

namespace Engine {

namespace {

/// Reads a row of `count` numbers, or a single one that stands for all of them.
bool ReadFloats(const Json& value, float* floats, size_t count)
{
    // With a count of 3, the number 2 gives 2, 2, 2, while an array must hold exactly three
    // numbers.
    if (value.is_number()) {
        std::fill_n(floats, count, value.get<float>());
        return true;
    }
    if (!value.is_array() || value.size() != count
        || !std::ranges::all_of(value, [](const Json& item) { return item.is_number(); }))
        return false;
    std::ranges::transform(value, floats, [](const Json& item) { return item.get<float>(); });
    return true;
}

bool ReadRotation(const Json& value, Quaternion& rotation)
{
    Vector3 degrees;
    if (!ReadFloats(value, &degrees.x, 3))
        return false;
    rotation = Quaternion::FromEuler(degrees);
    return true;
}

bool ReadColor(const Json& value, Color& color)
{
    if (!value.is_string())
        return ReadFloats(value, &color.r, value.size() == 3 ? 3 : 4);
    const std::optional<Color> parsed = Color::Parse(value.get<std::string>());
    if (parsed)
        color = *parsed;
    return parsed.has_value();
}

/// Reads points to go through smoothly, or keys with their slopes.
bool ReadCurve(const Json& value, Curve& curve)
{
    if (!value.is_array())
        return false;
    std::vector<Vector2> points;
    std::vector<CurveKey> keys;
    // Two numbers make a point; an item of another size must hold four, which go into a key from
    // `Time` on. The array check comes first, since `ReadFloats` would spread a lone number over
    // the whole key.
    for (const Json& item : value)
        if (!item.is_array()
            || !(item.size() == 2 ? ReadFloats(item, &points.emplace_back().x, 2)
                                  : ReadFloats(item, &keys.emplace_back().Time, 4)))
            return false;
    // A curve is built from one sort or the other. An empty array has neither and goes to
    // `Curve::Smooth` without points.
    if (!points.empty() && !keys.empty())
        return false;
    curve = keys.empty() ? Curve::Smooth(std::move(points)) : Curve(std::move(keys));
    return true;
}

bool ReadGradient(const Json& value, Gradient& gradient)
{
    if (!value.is_object())
        return false;
    std::vector<GradientColorKey> colors;
    std::vector<GradientAlphaKey> alphas;
    for (const Json& item : value.value("Colors", Json::array())) {
        GradientColorKey& key = colors.emplace_back();
        const bool isPair = item.is_array() && item.size() == 2;
        // The pair `[[1, 0, 0], 0.5]` gives red at time 0.5, with the alpha that a new key starts
        // with. `isPair` is tested first, as `item[0]` needs an array with an element.
        if (!isPair || !ReadColor(item[0], key.Color) || !ReadFloats(item[1], &key.Time, 1))
            return false;
    }
    for (const Json& item : value.value("Alphas", Json::array()))
        if (!item.is_array() || !ReadFloats(item, &alphas.emplace_back().Alpha, 2))
            return false;
    gradient = Gradient(std::move(colors), std::move(alphas));
    return true;
}

} // namespace

bool ReadValue(const Json& value, const FieldType& type, void* member)
{
    switch (type.Kind) {
    case FieldKind::Bool:
        if (value.is_boolean())
            *static_cast<bool*>(member) = value.get<bool>();
        return value.is_boolean();
    case FieldKind::Enumeration:
        if (value.is_string())
            return type.SetByName(member, value.get<std::string>());
        [[fallthrough]];
    case FieldKind::Integer:
        // The number 2.0 is refused here, as the library holds it as a float, whereas `Real` takes
        // whole numbers too.
        return value.is_number_integer() && type.SetInteger(member, value.get<int64_t>());
    case FieldKind::Real:
        if (value.is_number())
            type.SetReal(member, value.get<double>());
        return value.is_number();
    case FieldKind::Text:
        if (value.is_string())
            type.SetText(member, value.get<std::string>());
        return value.is_string();
    case FieldKind::Floats:
        return ReadFloats(value, static_cast<float*>(member), type.FloatCount);
    case FieldKind::Rotation:
        return ReadRotation(value, *static_cast<Quaternion*>(member));
    case FieldKind::Color:
        return ReadColor(value, *static_cast<Color*>(member));
    case FieldKind::Curve:
        return ReadCurve(value, *static_cast<Curve*>(member));
    case FieldKind::Gradient:
        return ReadGradient(value, *static_cast<Gradient*>(member));
    // Lists, records and references are no plain values and end here.
    default:
        return false;
    }
}

} // namespace Engine
