#include "engine/view/SeenParts.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/picture/Texture.h"

namespace Engine {

namespace {

constexpr float FIELDS_ALONG = 48.0f; ///< the longer side of a picture
constexpr float BLOCK = 4.0f; ///< pixels along a side that graphics chips work out together
constexpr float UNSEEN = 0.5f / 255.0f; ///< opacity that changes no pixel
constexpr float OPAQUE = 1.0f - UNSEEN;

/// What a rectangle shows of a graphic.
enum class Show {
    Nothing,
    Something, ///< all over, and what is behind it too
    Opaque,
    Mixed, ///< parts of it differ
};

/// As the shader of boxes has it: below 0 inside.
float FromBox(Vector2 place, Vector2 reach, const Vector4& corners)
{
    const float corner =
        place.y > 0.0f ? (place.x > 0.0f ? corners.y : corners.x) : (place.x > 0.0f ? corners.z : corners.w);
    const Vector2 beyond{std::abs(place.x) - reach.x + corner, std::abs(place.y) - reach.y + corner};
    return std::min(std::max(beyond.x, beyond.y), 0.0f)
        + Vector2{std::max(beyond.x, 0.0f), std::max(beyond.y, 0.0f)}.Length() - corner;
}

struct Range {
    float Low, High;
};

/// Of the way along the colours of a box.
Range WayIn(const DrawBox& box, const Rect& part)
{
    const Vector2 corners[] = {part.Min(), part.Max(), {part.x, part.Max().y}, {part.Max().x, part.y}};
    const bool hasRings = box.Counts.w > 0.0f;
    const auto wayAt = [&](Vector2 place) {
        return hasRings ? Vector2{(place.x - box.Run.z) * box.Run.x, (place.y - box.Run.w) * box.Run.y}.Length()
                        : place.x * box.Run.x + place.y * box.Run.y + box.Run.z;
    };
    Range way{wayAt(corners[0]), wayAt(corners[0])};
    for (const Vector2 corner : corners)
        way = {std::min(way.Low, wayAt(corner)), std::max(way.High, wayAt(corner))};
    if (hasRings)
        way.Low = wayAt({std::clamp(box.Run.z, part.x, part.Max().x), std::clamp(box.Run.w, part.y, part.Max().y)});
    return way;
}

Range OpacityIn(const DrawBox& box, const Rect& part)
{
    const auto count = static_cast<size_t>(std::max(box.Counts.x, 1.0f));
    const auto stop = [&](size_t i) { return (&box.Stops[i / 4].x)[i % 4]; };
    const auto opacityAt = [&](float way) {
        float opacity = box.Colors[0].w;
        for (size_t i = 1; i < count; ++i)
            opacity =
                Lerp(opacity, box.Colors[i].w, Clamp01((way - stop(i - 1)) / std::max(stop(i) - stop(i - 1), 1e-4f)));
        return opacity;
    };
    const Range way = WayIn(box, part);
    const float first = opacityAt(way.Low), last = opacityAt(way.High);
    Range opacity{std::min(first, last), std::max(first, last)};
    for (size_t i = 0; i < count; ++i)
        if (stop(i) > way.Low && stop(i) < way.High)
            opacity = {std::min(opacity.Low, box.Colors[i].w), std::max(opacity.High, box.Colors[i].w)};
    return opacity;
}

/// Without being sure it says `Mixed`.
Show ShowOf(const DrawBox& box, const Rect& area, float strength)
{
    const Vector2 reach = Vector2{box.Area.z, box.Area.w} * 0.5f;
    const Vector2 shift = Vector2{box.Area.x, box.Area.y} + reach;
    const Rect part{area.x - shift.x, area.y - shift.y, area.width, area.height}; // from the middle
    const Vector2 middle = part.Center();
    const float around = part.Size().Length() * 0.5f;
    const float distance = FromBox(middle, reach, box.Corners);

    constexpr float ROUNDING = 0.01f; // units: a backdrop ends right where its screen does
    const bool isOutside = distance > around;
    bool isInside = !isOutside;
    for (const Vector2 corner : {part.Min(), part.Max(), Vector2{part.x, part.Max().y}, Vector2{part.Max().x, part.y}})
        isInside = isInside && FromBox(corner, reach, box.Corners) <= ROUNDING;

    const Range opacity = isOutside ? Range{0.0f, 0.0f} : OpacityIn(box, part);
    if (isInside && opacity.Low * strength >= OPAQUE)
        return Show::Opaque;

    const bool hasShadowsInside = box.Counts.y > 0.0f && !isOutside;
    const bool hasLine =
        box.Line.x > 0.0f && distance - around <= box.Line.y && distance + around >= box.Line.y - box.Line.x;
    bool isClear = opacity.High * strength < UNSEEN && !hasShadowsInside && !hasLine;
    for (auto i = static_cast<size_t>(box.Counts.y); isClear && !isInside && i < static_cast<size_t>(box.Counts.z);
         ++i) {
        const auto& [place, color] = box.Shadows[i];
        const Vector2 size{reach.x + place.w, reach.y + place.w};
        // Its corners are round at least so far: a sharper one reaches farther.
        isClear = FromBox({middle.x - place.x, middle.y - place.y}, size, {}) - around > place.z;
    }
    if (isClear)
        return Show::Nothing;
    return isInside && (opacity.High * strength < OPAQUE && opacity.Low * strength >= UNSEEN) ? Show::Something
                                                                                              : Show::Mixed;
}

Show ShowOf(const DrawItem& item, const Rect& area)
{
    const DrawMesh& mesh = *item.Mesh;
    const float strength = item.Tint.a * static_cast<float>(mesh.Vertices[0].Color.a) / 255.0f;
    if (item.Material || (item.Look && item.Look->Shown < 1.0f))
        return Show::Something; // shaders and effects may leave out what they like
    if (mesh.Box)
        return ShowOf(*mesh.Box, area, strength);
    return (!mesh.Texture || mesh.Texture->IsOpaque) && strength >= OPAQUE ? Show::Opaque : Show::Something;
}

/// Upright in its own space, in one colour, and with its texture along its sides.
bool IsQuad(const DrawMesh& mesh)
{
    const std::vector<DrawVertex>& v = mesh.Vertices;
    if (v.size() != 4 || mesh.IsText || mesh.Indices.size() != 6)
        return false;
    const auto isUpright = [&](auto part) {
        const Vector2 a = v[0].*part, b = v[1].*part, c = v[2].*part, d = v[3].*part;
        return a.x == b.x && c.x == d.x && a.y == d.y && b.y == c.y;
    };
    return isUpright(&DrawVertex::Position) && isUpright(&DrawVertex::Texture) && v[0].Position.x != v[2].Position.x
        && v[0].Position.y != v[2].Position.y
        && std::ranges::all_of(v, [&](const DrawVertex& other) { return other.Color == v[0].Color; });
}

bool IsWithin(const Rect& inner, const Rect& outer)
{
    constexpr float ROUNDING = 0.01f; // pixels
    return inner.x >= outer.x - ROUNDING && inner.y >= outer.y - ROUNDING && inner.Max().x <= outer.Max().x + ROUNDING
        && inner.Max().y <= outer.Max().y + ROUNDING;
}

} // namespace

Rect Common(const Rect& a, const Rect& b)
{
    const Vector2 min{std::max(a.x, b.x), std::max(a.y, b.y)};
    return Rect::FromCorners(
        min, {std::max(std::min(a.Max().x, b.Max().x), min.x), std::max(std::min(a.Max().y, b.Max().y), min.y)});
}

// --- Places

Vector2 SeenParts::Placing::FromPixel(Vector2 pixel) const
{
    const Vector2 way = pixel - Origin;
    const float turned = X.x * Y.y - X.y * Y.x;
    return {(way.x * Y.y - way.y * Y.x) / turned, (way.y * X.x - way.x * X.y) / turned};
}

Rect SeenParts::Placing::FromPixels(const Rect& pixels) const
{
    Vector2 min = FromPixel(pixels.Min()), max = min;
    for (const Vector2 corner : {pixels.Max(), Vector2{pixels.x, pixels.Max().y}, Vector2{pixels.Max().x, pixels.y}}) {
        const Vector2 place = FromPixel(corner);
        min = {std::min(min.x, place.x), std::min(min.y, place.y)};
        max = {std::max(max.x, place.x), std::max(max.y, place.y)};
    }
    return Rect::FromCorners(min, max);
}

Rect SeenParts::ToPixels(const Rect& area) const
{
    const Vector2 half = _pixels * 0.5f;
    return Rect::FromCorners(half + Scale(area.Min(), half), half + Scale(area.Max(), half));
}

SeenParts::Fields SeenParts::Around(const Rect& pixels) const
{
    const auto low = [&](float place) { return static_cast<int>(std::floor(place / _fieldSize)); };
    const auto high = [&](float place) { return static_cast<int>(std::ceil(place / _fieldSize)); };
    return {std::clamp(low(pixels.x), 0, _columns), std::clamp(low(pixels.y), 0, _rows),
            std::clamp(high(pixels.Max().x), 0, _columns), std::clamp(high(pixels.Max().y), 0, _rows)};
}

Rect SeenParts::AreaOf(const Fields& fields, float grownBy) const
{
    const auto at = [&](int x, int y, float grown) {
        return Vector2{std::clamp(static_cast<float>(x) * _fieldSize + grown, 0.0f, _pixels.x),
                       std::clamp(static_cast<float>(y) * _fieldSize + grown, 0.0f, _pixels.y)};
    };
    return Rect::FromCorners(at(fields.Left, fields.Bottom, -grownBy), at(fields.Right, fields.Top, grownBy));
}

bool SeenParts::Has(std::vector<uint8_t>& marks, const Fields& fields, bool mark) const
{
    for (int y = fields.Bottom; y < fields.Top; ++y)
        for (int x = fields.Left; x < fields.Right; ++x)
            if (At(marks, x, y) == mark)
                return true;
    return false;
}

void SeenParts::Mark(std::vector<uint8_t>& marks, const Fields& fields, bool mark) const
{
    for (int y = fields.Bottom; y < fields.Top; ++y)
        std::fill_n(&At(marks, fields.Left, y), fields.Right - fields.Left, mark);
}

// --- What is seen

void SeenParts::Begin(Vector2 pixels)
{
    _pixels = pixels;
    _fieldSize = std::max(std::ceil(std::max(pixels.x, pixels.y) / FIELDS_ALONG / BLOCK), 1.0f) * BLOCK;
    _columns = static_cast<int>(std::ceil(pixels.x / _fieldSize));
    _rows = static_cast<int>(std::ceil(pixels.y / _fieldSize));
    _isHidden.assign(static_cast<size_t>(_columns * _rows), false);
    _isDrawn.assign(_isHidden.size(), false);
}

SeenParts::Answer SeenParts::Look(const DrawItem& item, const Matrix& toPicture, const Rect& area, const Rect& room,
                                  bool mayHide)
{
    constexpr int FEWEST_FIELDS = 6; ///< what is smaller is not worth the work
    constexpr float SOFT_EDGE = 1.0f; ///< pixels that masks reach beyond their area
    const Rect picture{0.0f, 0.0f, _pixels.x, _pixels.y};
    const Rect whole = Common(ToPixels(area), picture), solid = Common(whole, ToPixels(room));
    const Rect seen = Common(
        whole,
        {solid.x - SOFT_EDGE, solid.y - SOFT_EDGE, solid.width + 2.0f * SOFT_EDGE, solid.height + 2.0f * SOFT_EDGE});
    const Fields fields = Around(seen);
    if (!Has(_isHidden, fields, false))
        return Answer::None;
    if (fields.Count() < FEWEST_FIELDS || !IsQuad(*item.Mesh))
        return Answer::Whole;

    const Matrix place = toPicture * item.ToWorld;
    const auto flat = [&](int column) {
        const Vector4& way = place.Columns[column];
        return Scale(Vector2{way.x, way.y} * (1.0f / place.Columns[3].w), _pixels * 0.5f);
    };
    const Subject subject{item, {flat(3) + _pixels * 0.5f, flat(0), flat(1)}, seen, mayHide ? solid : Rect()};
    const Rect own = subject.Place.FromPixels(seen);
    const std::vector<DrawVertex>& corners = item.Mesh->Vertices;
    // A turned one must reach beyond the picture: its own edges would be lost.
    constexpr float TILT = 1e-5f;
    const bool isUpright = std::abs(subject.Place.X.y) + std::abs(subject.Place.Y.x) < TILT * _pixels.x;
    const Rect mesh = Rect::FromCorners({std::min(corners[0].Position.x, corners[2].Position.x),
                                         std::min(corners[0].Position.y, corners[2].Position.y)},
                                        {std::max(corners[0].Position.x, corners[2].Position.x),
                                         std::max(corners[0].Position.y, corners[2].Position.y)});
    const bool isFlat = std::abs(place.Columns[0].w) + std::abs(place.Columns[1].w) < TILT * place.Columns[3].w;
    if (!isFlat || (!isUpright && !IsWithin(own, mesh)))
        return Answer::Whole;

    Mark(_isDrawn, fields, false);
    Visit(subject, fields);
    if (!Has(_isDrawn, fields, true))
        return Answer::None;
    if (!Has(_isDrawn, fields, false) && IsWithin(whole, seen))
        return Answer::Whole;
    CollectParts(subject, fields);
    return Answer::Parts;
}

void SeenParts::Visit(const Subject& subject, const Fields& fields)
{
    constexpr float SOFT_EDGE = 1.0f;
    const Rect pixels = AreaOf(fields, SOFT_EDGE);
    const Show show = ShowOf(subject.Item, subject.Place.FromPixels(pixels));
    if (show == Show::Nothing)
        return;
    const bool hides = show == Show::Opaque && IsWithin(pixels, subject.Solid);
    const bool isEven = show == Show::Something || hides || (show == Show::Opaque && subject.Solid.width <= 0.0f);
    if (!isEven && fields.Count() > 1) {
        Fields first = fields, second = fields;
        if (fields.Right - fields.Left > fields.Top - fields.Bottom)
            first.Right = second.Left = (fields.Left + fields.Right) / 2;
        else
            first.Top = second.Bottom = (fields.Bottom + fields.Top) / 2;
        Visit(subject, first);
        Visit(subject, second);
        return;
    }
    for (int y = fields.Bottom; y < fields.Top; ++y)
        for (int x = fields.Left; x < fields.Right; ++x) {
            At(_isDrawn, x, y) = !At(_isHidden, x, y);
            At(_isHidden, x, y) |= hides;
        }
}

void SeenParts::CollectParts(const Subject& subject, const Fields& fields)
{
    const std::vector<DrawVertex>& corners = subject.Item.Mesh->Vertices;
    const auto corner = [&](Vector2 pixel) {
        const Vector2 place = subject.Place.FromPixel(pixel), from = corners[0].Position;
        const Vector2 size = corners[2].Position - from,
                      share{(place.x - from.x) / size.x, (place.y - from.y) / size.y};
        return DrawVertex{place, corners[0].Texture + Scale(corners[2].Texture - corners[0].Texture, share),
                          corners[0].Color};
    };
    _parts.clear();
    for (int y = fields.Bottom; y < fields.Top; ++y)
        for (int x = fields.Left; x < fields.Right; ++x) {
            if (!At(_isDrawn, x, y))
                continue;
            Fields part{x, y, x + 1, y + 1};
            while (part.Right < fields.Right && At(_isDrawn, part.Right, y))
                ++part.Right;
            while (part.Top < fields.Top && !Has(_isDrawn, {part.Left, part.Top, part.Right, part.Top + 1}, false))
                ++part.Top;
            Mark(_isDrawn, part, false);
            const Rect area = Common(AreaOf(part), subject.Area);
            const Vector2 min = area.Min(), max = area.Max();
            _parts.insert(_parts.end(), {corner(min), corner({min.x, max.y}), corner(max), corner({max.x, min.y})});
        }
}

} // namespace Engine
