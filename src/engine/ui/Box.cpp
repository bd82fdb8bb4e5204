/*
 * Turns a box's style into the numbers of a DrawBox and one quad that carries it. FillMeshes first
 * lays the box's own style over its shared look, then works out corners, colours and shadows for
 * the present size. The shadows also decide how far the quad must reach beyond the box. Setting a
 * look or a style only marks the shape.
 */
#include "engine/ui/Box.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Engine {

namespace {

constexpr float SMOOTH_EDGE = 4.0f; ///< How far the pixels of a small picture may reach beyond the box.

/// Gives a colour that holds its opacity in all parts.
Vector4 AsVector(Color color) { return {color.r * color.a, color.g * color.a, color.b * color.a, color.a}; }

/// Gives the radii of the corners. Corners that are too large for their side shrink all alike.
Vector4 RadiiOf(const BoxStyle& style, Vector2 size)
{
    const float all = std::max(style.Radius, 0.0f);
    const auto radius = [&](float own) { return std::max(all + own, 0.0f); };
    const Vector4 wanted{radius(style.Corners.x), radius(style.Corners.y), radius(style.Corners.z),
                         radius(style.Corners.w)};
    const auto share = [](float length, float a, float b) { return a + b > length ? length / (a + b) : 1.0f; };
    // The tightest side sets one factor for all corners. With four radii of 30 on a box of 100 by
    // 40, the short sides want 60, so the factor is 2/3 and each radius becomes 20.
    const float fits = std::min({share(size.x, wanted.x, wanted.y), share(size.x, wanted.w, wanted.z),
                                 share(size.y, wanted.x, wanted.w), share(size.y, wanted.y, wanted.z)});
    return {wanted.x * fits, wanted.y * fits, wanted.z * fits, wanted.w * fits};
}

/// Colours that a box does not have stand at this place, as programs may know of more than it needs.
constexpr Vector4 NOWHERE{1e6f, 1e6f, 1e6f, 1e6f};

void SetColors(DrawBox& box, const BoxStyle& style, Vector2 size)
{
    const size_t count = std::min(style.Colors.size(), DrawBox::MAX_COLORS);
    box.Counts.x = static_cast<float>(count);
    box.Colors[0] = {1.0f, 1.0f, 1.0f, 1.0f};
    box.Stops.fill(NOWHERE);
    for (size_t i = 0; i < count; ++i) {
        box.Colors[i] = AsVector(style.Colors[i]);
        // Colours without a stop of their own are spread evenly by index: three of them stand at
        // 0, 0.5 and 1. Four stops share a vector, so index 5 lands in y of the second.
        const float even = count > 1 ? static_cast<float>(i) / static_cast<float>(count - 1) : 0.0f;
        (&box.Stops[i / 4].x)[i % 4] = i < style.Stops.size() ? style.Stops[i] : even;
    }
    if (style.Fill == BoxFill::Line) {
        const float angle = style.Angle * DEGREES_TO_RADIANS;
        const Vector2 way{std::sin(angle), std::cos(angle)};
        // This is the box's extent along the direction. At 0 degrees a box of 100 by 40 gives 40,
        // and Run becomes (0, 0.025, 0.5, 0).
        const float length = std::max(std::abs(way.x) * size.x + std::abs(way.y) * size.y, 1e-3f);
        box.Run = {way.x / length, way.y / length, 0.5f, 0.0f};
        return;
    }
    box.Counts.w = 1.0f;
    const Vector2 middle{(style.Middle.x - 0.5f) * size.x, (0.5f - style.Middle.y) * size.y};
    Vector2 farthest{size.x * 0.5f + std::abs(middle.x), size.y * 0.5f + std::abs(middle.y)};
    if (style.Fill == BoxFill::Circle)
        farthest.x = farthest.y = farthest.Length() / std::numbers::sqrt2_v<float>;
    // The root of two makes the ellipse pass through the farthest corner when Reach is 1. A circle
    // divides by it above, so its radius is the distance to that corner: 50 for a centred box of
    // 60 by 80.
    const float reach = std::max(style.Reach, 1e-3f) * std::numbers::sqrt2_v<float>;
    box.Run = {1.0f / std::max(farthest.x * reach, 1e-3f), 1.0f / std::max(farthest.y * reach, 1e-3f), middle.x,
               middle.y};
}

/// Sets the shadows, and gives how far they reach beyond the box.
float SetShadows(DrawBox& box, const BoxStyle& style, Vector2 size)
{
    float reach = 0.0f;
    size_t count = 0;
    // Inner shadows are stored first. Counts.y is where they end and Counts.z where all end, so
    // two inner and one outer give 2 and 3. When there are too many, outer ones are dropped first.
    for (const bool inside : {true, false}) {
        for (const BoxShadow& shadow : style.Shadows) {
            if (shadow.Inside != inside || shadow.Color.a <= 0.0f || count == DrawBox::MAX_SHADOWS)
                continue;
            // A shadow whose box is smaller than its blur spreads thin.
            const auto left = [&](float length) {
                return shadow.Blur > 0.0f
                    ? std::erf((length * 0.5f + shadow.Spread) * std::numbers::sqrt2_v<float> / shadow.Blur)
                    : 1.0f;
            };
            // For a box of 20 by 20 with a blur of 40 and no spread, each side gives about 0.38,
            // so the shadow keeps about 0.15 of its strength.
            const float strength = inside ? 1.0f : std::max(left(size.x) * left(size.y), 0.0f);
            const Vector4 color = AsVector(shadow.Color);
            box.Shadows[count++] = {{shadow.X, -shadow.Y, shadow.Blur, shadow.Spread},
                                    {color.x * strength, color.y * strength, color.z * strength, color.w * strength}};
            if (!inside)
                reach = std::max(reach, std::max(std::abs(shadow.X), std::abs(shadow.Y)) + shadow.Blur + shadow.Spread);
        }
        (inside ? box.Counts.y : box.Counts.z) = static_cast<float>(count);
    }
    return reach;
}

} // namespace

BoxStyle BoxStyle::Over(const BoxStyle& other) const
{
    // A member equal to that of a default style counts as not set, so a usual value set on purpose
    // still gives way to the other style. A new member must be added to the list below to be taken
    // over.
    static const BoxStyle usual;
    BoxStyle style = *this;
    const auto take = [&](auto... members) {
        ((style.*members == usual.*members ? void(style.*members = other.*members) : void()), ...);
    };
    take(&BoxStyle::Colors, &BoxStyle::Stops, &BoxStyle::Fill, &BoxStyle::Angle, &BoxStyle::Middle, &BoxStyle::Reach,
         &BoxStyle::Radius, &BoxStyle::Corners, &BoxStyle::LineWidth, &BoxStyle::LineColor, &BoxStyle::LineOutside,
         &BoxStyle::LineDash, &BoxStyle::Shadows, &BoxStyle::SeenRim);
    return style;
}

void Box::SetLook(std::shared_ptr<BoxLook> look)
{
    _look = std::move(look);
    MarkShape();
}

void Box::SetStyle(BoxStyle style)
{
    _style = std::move(style);
    MarkShape();
}

void Box::FillMeshes(std::vector<DrawMesh>& meshes)
{
    const Rect area = Rectangle().Area();
    // The helpers below rely on a size above zero.
    if (area.width <= 0.0f || area.height <= 0.0f)
        return;
    const BoxStyle style = _look ? _style.Over(_look->Style) : _style;
    auto box = std::make_shared<DrawBox>();
    box->Area = {area.x, area.y, area.width, area.height};
    box->Corners = RadiiOf(style, area.Size());
    SetColors(*box, style, area.Size());
    const float shadows = SetShadows(*box, style, area.Size());
    box->Line = {std::max(style.LineWidth, 0.0f), style.LineOutside, style.LineDash, style.SeenRim};
    box->LineColor = AsVector(style.LineColor);
    // Users of this answer look at the box's corners too.
    SetOpaque(std::ranges::all_of(style.Colors, [](Engine::Color color) { return color.a >= 1.0f; }));

    const float around = std::max(shadows, style.LineOutside) + SMOOTH_EDGE;
    const Vector2 min = area.Min() - Vector2{around, around};
    const Vector2 max = area.Max() + Vector2{around, around};
    DrawMesh& mesh = meshes.emplace_back();
    mesh.Box = std::move(box);
    mesh.AddQuad({min, {}}, {{min.x, max.y}, {}}, {max, {}}, {{max.x, min.y}, {}});
}

} // namespace Engine
