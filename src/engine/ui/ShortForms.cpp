#include "engine/ui/ShortForms.h"

#include <algorithm>
#include <optional>

#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Json.h"
#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sign.h"

namespace Engine {

namespace {

/// One axis of a rectangle, as its declared fields hold it.
struct Span {
    float Min, Max, Position, Size;
};

/// The words for the distances from the edges where the axis begins and ends, for a length, and for a shift from the
/// middle.
struct SpanWords {
    const char *Near, *Far, *Length, *Shift;
};

std::optional<float> Take(Json& fields, const char* name)
{
    const auto found = fields.find(name);
    if (found == fields.end() || !found->is_number())
        return std::nullopt;
    const float number = found->get<float>();
    fields.erase(found);
    return number;
}

/// Takes the words for one axis out of the fields. The answer is false when there are none.
bool TakeSpan(Json& fields, const SpanWords& words, float pivot, Span& span)
{
    const std::optional<float> near = Take(fields, words.Near), far = Take(fields, words.Far);
    const std::optional<float> length = Take(fields, words.Length), shift = Take(fields, words.Shift);
    if (!near && !far && !length && !shift)
        return false;
    if (near && far) {
        const float size = -*near - *far;
        span = {0.0f, 1.0f, *near + size * pivot, size};
        return true;
    }
    const float size = length.value_or(span.Size);
    if (near)
        span = {0.0f, 0.0f, *near + size * pivot, size};
    else if (far)
        span = {1.0f, 1.0f, -*far - size * (1.0f - pivot), size};
    else if (shift || span.Min != span.Max)
        span = {0.5f, 0.5f, shift.value_or(0.0f) + size * (pivot - 0.5f), size};
    else
        span.Size = size;
    return true;
}

bool IsNumbers(const Json& value, size_t count)
{
    return value.is_array() && value.size() == count
        && std::ranges::all_of(value, [](const Json& item) { return item.is_number(); });
}

Json RectangleFields(const Behaviour& behaviour, const Json& data)
{
    if (IsNumbers(data, 4))
        return RectangleFields(behaviour,
                               {{"Left", data[0]}, {"Top", data[1]}, {"Width", data[2]}, {"Height", data[3]}});
    if (!data.is_object())
        return data;
    Json fields = data;
    if (const auto fill = fields.find("Fill"); fill != fields.end() && (fill->is_number() || IsNumbers(*fill, 4))) {
        const Json margins = fill->is_number() ? Json{*fill, *fill, *fill, *fill} : *fill;
        fields.erase(fill);
        for (size_t i = 0; const char* edge : {"Left", "Top", "Right", "Bottom"})
            fields[edge] = margins[i++];
    }
    const auto& rectangle = static_cast<const Rectangle&>(behaviour);
    Vector2 pivot = rectangle.Pivot();
    if (const auto given = fields.find("Pivot"); given != fields.end() && IsNumbers(*given, 2))
        pivot = {(*given)[0].get<float>(), (*given)[1].get<float>()};
    const Vector2 min = rectangle.AnchorMin(), max = rectangle.AnchorMax();
    const Vector2 position = rectangle.AnchoredPosition(), size = rectangle.SizeDelta();
    Span x{min.x, max.x, position.x, size.x}, y{min.y, max.y, position.y, size.y};
    const bool hasX = TakeSpan(fields, {"Left", "Right", "Width", "X"}, pivot.x, x);
    const bool hasY = TakeSpan(fields, {"Bottom", "Top", "Height", "Y"}, pivot.y, y);
    if (!hasX && !hasY)
        return fields;
    fields["AnchorMin"] = {x.Min, y.Min};
    fields["AnchorMax"] = {x.Max, y.Max};
    fields["AnchoredPosition"] = {x.Position, y.Position};
    fields["SizeDelta"] = {x.Size, y.Size};
    return fields;
}

/// Puts a text that stands alone into the field that matters most.
Json TextFor(const char* field, const Json& data) { return data.is_string() ? Json{{field, data}} : data; }

/// Gives a label letters of this size, or smaller ones where the text would not fit.
Json LabelFields(const Behaviour& /*behaviour*/, const Json& data)
{
    constexpr float SMALLEST = 0.55f;
    Json fields = TextFor("Text", data);
    const std::optional<float> size = fields.is_object() ? Take(fields, "Size") : std::nullopt;
    if (!size)
        return fields;
    Json result{{"FontSize", *size}, {"MaxFontSize", *size}, {"MinFontSize", *size * SMALLEST}, {"FindsSize", true}};
    result.update(fields); // Fields that the file names in full come before the short form.
    return result;
}

} // namespace

void AddShortForms(BehaviourRegistry& classes)
{
    classes.AddShortForm<Rectangle>(&RectangleFields);
    classes.AddShortForm<Box>([](const Behaviour&, const Json& data) { return TextFor("Look", data); });
    classes.AddShortForm<Label>(&LabelFields);
    classes.AddShortForm<Sign>([](const Behaviour&, const Json& data) { return TextFor("Name", data); });
}

} // namespace Engine
