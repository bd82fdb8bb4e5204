/*
 * Works out what a rectangle shows of a box without drawing it. ShowOf measures from the middle of
 * the box and takes the distance of the rectangle's middle from the box's edge, give or take half
 * the diagonal, as bounds for all its points. With these it checks the fill, the line and the
 * shadows in turn. The helpers must follow the shader's formulas, or the answers no longer fit the
 * picture. In doubt the bounds lean towards Mixed.
 */
#include "engine/view/BoxShow.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace Engine {

namespace {

/// Gives the distance from a box as its shader has it, which is below 0 inside.
float FromBox(Vector2 place, Vector2 reach, const Vector4& corners)
{
    // The corners are ordered x for left and y for right where place.y is above 0, then z for
    // right and w for left.
    const float corner =
        place.y > 0.0f ? (place.x > 0.0f ? corners.y : corners.x) : (place.x > 0.0f ? corners.z : corners.w);
    // With a reach of 10 by 10 and a corner of 4, the place (10, 10) gives (4, 4), whose length of
    // 5.66 less 4 is 1.66 outside. The place (10, 0) gives 4 less 4, which is right on the edge.
    const Vector2 beyond{std::abs(place.x) - reach.x + corner, std::abs(place.y) - reach.y + corner};
    const bool isAtCorner = beyond.x > 0.0f && beyond.y > 0.0f;
    return (isAtCorner ? beyond.Length() : std::max(beyond.x, beyond.y)) - corner;
}

struct Range {
    float Low, High;
};

/// Gives the range of the way along a box's colours that a part of it covers.
Range WayIn(const DrawBox& box, const Rect& part)
{
    // Along a straight run the way is linear, so both its ends lie at corners of the part.
    const std::array<Vector2, 4> corners = CornersOf(part);
    const bool hasRings = box.Counts.w > 0.0f;
    const auto wayAt = [&](Vector2 place) {
        return hasRings ? Vector2{(place.x - box.Run.z) * box.Run.x, (place.y - box.Run.w) * box.Run.y}.Length()
                        : place.x * box.Run.x + place.y * box.Run.y + box.Run.z;
    };
    Range way{wayAt(corners[0]), wayAt(corners[0])};
    for (const Vector2 corner : corners)
        way = {std::min(way.Low, wayAt(corner)), std::max(way.High, wayAt(corner))};
    // With rings the farthest point is still a corner, but the nearest may lie on a side or
    // within. Clamping the centre of the rings to the part finds it, and gives 0 when the centre
    // is inside.
    if (hasRings)
        way.Low = wayAt({std::clamp(box.Run.z, part.x, part.Max().x), std::clamp(box.Run.w, part.y, part.Max().y)});
    return way;
}

Range OpacityIn(const DrawBox& box, const Rect& part)
{
    // A box without a count still has its first colour.
    const auto count = static_cast<size_t>(std::max(box.Counts.x, 1.0f));
    if (std::ranges::all_of(std::span(box.Colors).first(count),
                            [&](const Vector4& color) { return color.w == box.Colors[0].w; }))
        return {box.Colors[0].w, box.Colors[0].w};
    // The stops are packed four to a vector, so stop 5 is the y of Stops[1].
    const auto stop = [&](size_t i) { return (&box.Stops[i / 4].x)[i % 4]; };
    const auto opacityAt = [&](float way) {
        float opacity = box.Colors[0].w;
        // The colours are mixed one after another, each over the result so far. The lower bound on
        // the divisor lets two equal stops make a hard edge instead of a division by 0.
        for (size_t i = 1; i < count; ++i)
            opacity =
                Lerp(opacity, box.Colors[i].w, Clamp01((way - stop(i - 1)) / std::max(stop(i) - stop(i - 1), 1e-4f)));
        return opacity;
    };
    const Range way = WayIn(box, part);
    const float first = opacityAt(way.Low), last = opacityAt(way.High);
    Range opacity{std::min(first, last), std::max(first, last)};
    // Between stops the opacity is linear, so its extremes lie at the ends or at stops within.
    // With stops 0, 0.5, 1 and opacities 1, 0, 1, a way from 0.25 to 0.75 has 0.5 at both ends,
    // and the middle stop lowers the range to 0 to 0.5.
    for (size_t i = 0; i < count; ++i)
        if (stop(i) > way.Low && stop(i) < way.High)
            opacity = {std::min(opacity.Low, box.Colors[i].w), std::max(opacity.High, box.Colors[i].w)};
    return opacity;
}

/// Gives the highest opacity that a shadow outside of its box has within so far from a place, as the shader draws it.
float ShadowNear(const DrawBox& box, const DrawBox::Shadow& shadow, Vector2 middle, float around)
{
    const auto& [place, color] = shadow;
    const Vector2 reach{box.Area.z * 0.5f + place.w, box.Area.w * 0.5f + place.w};
    const auto corner = [&reach, &place = place](float own) {
        // A sharp corner stays sharp when the shadow grows, but the blur in place.z still rounds
        // it. The bound by the shorter reach keeps the distance formula valid.
        const float grown = own > 0.0f ? own + place.w : 0.0f;
        return std::max(std::min(std::max(grown, place.z * 0.8f), std::min(reach.x, reach.y)), 0.0f);
    };
    const Vector4& own = box.Corners;
    // The distance changes by no more than the way moved, so nothing within the circle is nearer
    // than this.
    const float nearest = FromBox({middle.x - place.x, middle.y - place.y}, reach,
                                  {corner(own.x), corner(own.y), corner(own.z), corner(own.w)})
        - around;
    if (place.z <= 0.0f)
        return nearest > 0.0f ? 0.0f : color.w;
    // The shadow fades from full at place.z inside its edge to nothing at place.z outside. On the
    // edge the share is 0.5, which gives half of the opacity.
    const float share = Clamp01((place.z - nearest) / (2.0f * place.z));
    return color.w * share * share * (3.0f - 2.0f * share);
}

} // namespace

Show ShowOf(const DrawBox& box, const Rect& area, float strength)
{
    const Vector2 reach = Vector2{box.Area.z, box.Area.w} * 0.5f;
    const Vector2 shift = Vector2{box.Area.x, box.Area.y} + reach;
    // The part is measured from the middle of the box.
    const Rect part{area.x - shift.x, area.y - shift.y, area.width, area.height};
    const Vector2 middle = part.Center();
    const float around = part.Size().Length() * 0.5f;
    const float distance = FromBox(middle, reach, box.Corners);

    constexpr float ROUNDING = 0.01f; // The rounding in units, as a backdrop ends right where its screen does.
    const bool isOutside = distance > around;
    bool isInside = !isOutside;
    // A box with rounded corners has no hollows, so the whole part is inside when its four corners
    // are.
    for (const Vector2 corner : CornersOf(part))
        isInside = isInside && FromBox(corner, reach, box.Corners) <= ROUNDING;

    const Range opacity = isOutside ? Range{0.0f, 0.0f} : OpacityIn(box, part);
    if (isInside && opacity.Low * strength >= FULL_OPACITY) {
        const float rim = box.Line.w;
        // What lies deeper than the rim is hidden by others in front. With a rim of 4 and half a
        // diagonal of 2, a distance of -1 is Opaque, -7 is Covered, and -4 reaches both sides.
        return rim <= 0.0f || distance - around >= -rim ? Show::Opaque
            : distance + around <= -rim                 ? Show::Covered
                                                        : Show::PartlyCovered;
    }

    const bool hasShadowsInside = box.Counts.y > 0.0f && !isOutside;
    // The line fills the band from Line.y - Line.x to Line.y. Touching it is enough to count,
    // whatever its colour.
    const bool hasLine =
        box.Line.x > 0.0f && distance - around <= box.Line.y && distance + around >= box.Line.y - box.Line.x;
    bool isClear = opacity.High * strength < UNSEEN_OPACITY && !hasShadowsInside && !hasLine;
    // Shadows up to Counts.y are inner ones, and those from there to Counts.z lie outside the box,
    // so a part that is wholly inside need not ask for them.
    for (auto i = static_cast<size_t>(box.Counts.y); isClear && !isInside && i < static_cast<size_t>(box.Counts.z); ++i)
        isClear = ShadowNear(box, box.Shadows[i], middle, around) * strength < UNSEEN_OPACITY;
    if (isClear)
        return Show::Nothing;
    return isInside && (opacity.High * strength < FULL_OPACITY && opacity.Low * strength >= UNSEEN_OPACITY)
        ? Show::Something
        : Show::Mixed;
}

} // namespace Engine
