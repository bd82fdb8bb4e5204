/*
 * Finds which parts of each graphic still need drawing, by dividing the picture into square fields
 * and remembering which of them lie behind something opaque. Begin must come first for each
 * picture, and Look must then get the graphics from the front to the back, since each one may hide
 * fields from those that come later. Look answers that nothing, the whole graphic or only parts of
 * it are to be drawn, and leaves such parts in `_parts` as quads of four corners. The marks in
 * `_isHidden` last for the whole picture, while those in `_isDrawn` are scratch space for one
 * graphic.
 */
#include "engine/view/SeenParts.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string_view>
#include <utility>

#include "engine/picture/Material.h"
#include "engine/picture/Texture.h"
#include "engine/ui/Font.h"
#include "engine/view/BoxShow.h"

namespace Engine {

namespace {

constexpr float FIELDS_ALONG = 80.0f; ///< The number of fields along the longer side of a picture.
/// Graphics chips work out blocks of pixels together. This is the length of a block's side.
constexpr float BLOCK = 4.0f;
constexpr float FEWEST_BLOCKS = 2.0f; ///< The fewest blocks along a side of a field.
constexpr float SOFT_EDGE = 1.0f; ///< The pixels over which edges fade, and by which masks reach beyond their area.
constexpr float TILT = 1e-5f; ///< How much rounding may tilt an upright graphic.

Rect AreaAround(const std::array<Vector2, 4>& corners)
{
    const auto [left, right] = std::ranges::minmax(corners, {}, &Vector2::x);
    const auto [low, high] = std::ranges::minmax(corners, {}, &Vector2::y);
    return Rect::FromCorners({left.x, low.y}, {right.x, high.y});
}

/// Gives the area of a mesh with four corners.
Rect QuadArea(const DrawMesh& quad)
{
    const std::vector<DrawVertex>& corners = quad.Vertices;
    return AreaAround({corners[0].Position, corners[1].Position, corners[2].Position, corners[3].Position});
}

Rect Grown(const Rect& area, float by)
{
    return {area.x - by, area.y - by, area.width + 2.0f * by, area.height + 2.0f * by};
}

bool IsWithin(const Rect& inner, const Rect& outer)
{
    constexpr float ROUNDING = 0.01f; // The rounding in pixels.
    return inner.x >= outer.x - ROUNDING && inner.y >= outer.y - ROUNDING && inner.Max().x <= outer.Max().x + ROUNDING
        && inner.Max().y <= outer.Max().y + ROUNDING;
}

float StrengthOf(const DrawItem& item)
{
    // The first corner speaks for the whole mesh, which therefore needs at least one corner.
    // Callers that hide things with the answer check that the other corners are equally opaque.
    return item.Tint.a * static_cast<float>(item.Mesh->Vertices[0].Color.a) / 255.0f;
}

/// Answers whether the item is drawn as it stands. Shaders and effects may leave out what they like, unless a material
/// says that it only changes colours.
bool IsPlain(const DrawItem& item)
{
    constexpr std::string_view KEEPS_OPACITY = "_KeepsOpacity";
    return (!item.Material || item.Material->Has(KEEPS_OPACITY)) && (!item.Look || item.Look->Shown >= 1.0f);
}

/// Answers whether an item that is no box lets nothing shine through.
bool IsOpaque(const DrawItem& item)
{
    const DrawMesh& mesh = *item.Mesh;
    return IsPlain(item) && !mesh.IsText && (!mesh.Texture || mesh.Texture->IsOpaque)
        && StrengthOf(item) >= FULL_OPACITY;
}

Show ShowOf(const DrawItem& item, const Rect& area)
{
    const DrawMesh& mesh = *item.Mesh;
    // Something is the careful answer: Visit then draws the graphic there and hides nothing behind
    // it. Mixed, further down, makes Visit look at smaller areas instead.
    if (!IsPlain(item))
        return Show::Something;
    if (mesh.Box)
        return ShowOf(*mesh.Box, area, StrengthOf(item));
    if (!IsOpaque(item))
        return Show::Something;
    return IsWithin(area, QuadArea(mesh)) ? Show::Opaque : Show::Mixed;
}

/// Answers whether four corners are upright, from the first on, in their own space or in that of their texture.
bool IsUpright(const DrawVertex* corners, Vector2 DrawVertex::* place)
{
    // The corners go up one side, across and down the other: a and b share a side, and so do c and
    // d. The comparison is exact, so even a slight turn fails it.
    const Vector2 a = corners[0].*place, b = corners[1].*place, c = corners[2].*place, d = corners[3].*place;
    return a.x == b.x && c.x == d.x && a.y == d.y && b.y == c.y;
}

bool IsInOneColor(const DrawVertex* corners, size_t count)
{
    return std::all_of(corners, corners + count, [&](const DrawVertex& one) { return one.Color == corners->Color; });
}

/// Answers whether the mesh is one upright quad in one colour.
bool IsQuad(const DrawMesh& mesh)
{
    // CollectParts relies on all of this: it works out texture places from corners 0 and 2 alone,
    // takes the colour of corner 0 for all, and divides by the width and height, which must not be
    // 0.
    const std::vector<DrawVertex>& corners = mesh.Vertices;
    return corners.size() == 4 && mesh.Indices.size() == 6 && !mesh.IsText
        && IsUpright(corners.data(), &DrawVertex::Position) && IsUpright(corners.data(), &DrawVertex::Texture)
        && corners[0].Position.x != corners[2].Position.x && corners[0].Position.y != corners[2].Position.y
        && IsInOneColor(corners.data(), corners.size());
}

/// Answers whether the mesh consists of upright quads beside each other, all as opaque as the first, that leave no gap
/// in the rectangle around them.
bool IsTiledWhole(const DrawMesh& mesh)
{
    const std::vector<DrawVertex>& corners = mesh.Vertices;
    if (mesh.Box || !mesh.IsOfQuads())
        return false;
    float sum = 0.0f;
    Vector2 min = corners[0].Position, max = min;
    for (size_t i = 0; i < corners.size(); i += 4) {
        if (!IsUpright(&corners[i], &DrawVertex::Position))
            return false;
        const Vector2 a = corners[i].Position, b = corners[i + 2].Position;
        // The areas of the quads are added up and compared with the rectangle around them. Two
        // quads of 10 by 10 side by side fill 200 of 200, but with a gap of 5 between them only
        // 200 of 250. This counts on quads that don't overlap. A rectangle without area fails the
        // comparison below.
        sum += (b.x - a.x) * (b.y - a.y);
        min = {std::min(min.x, a.x), std::min(min.y, a.y)};
        max = {std::max(max.x, b.x), std::max(max.y, b.y)};
    }
    const float all = (max.x - min.x) * (max.y - min.y);
    return std::abs(sum - all) < all * 1e-3f
        && std::ranges::all_of(corners, [&](const DrawVertex& other) { return other.Color.a == corners[0].Color.a; });
}

/// Answers whether the mesh has few enough triangles to be cut one by one, in one colour.
bool IsFewTriangles(const DrawMesh& mesh)
{
    constexpr size_t MOST = 16;
    // One colour is needed because CutOff gives a new corner the colour of the one before it and
    // mixes nothing.
    return !mesh.Box && !mesh.IsText && mesh.Indices.size() <= 3 * MOST && !mesh.IsOfQuads()
        && IsInOneColor(mesh.Vertices.data(), mesh.Vertices.size());
}

/// Cuts off the part of a shape without bays that lies farther along a way than its end, and gives what is left.
void CutOff(const std::vector<DrawVertex>& shape, Vector2 way, float end, std::vector<DrawVertex>& left)
{
    // The result must be another list than the shape, as it is emptied first. A shape with no
    // corner beyond the end comes through unchanged, and one that lies wholly beyond it leaves
    // nothing.
    left.clear();
    const auto beyond = [&](const DrawVertex& corner) {
        return corner.Position.x * way.x + corner.Position.y * way.y - end;
    };
    for (size_t i = 0; i < shape.size(); ++i) {
        const DrawVertex &from = shape[i], &to = shape[(i + 1) % shape.size()];
        const float first = beyond(from), second = beyond(to);
        if (first <= 0.0f)
            left.push_back(from);
        if ((first <= 0.0f) != (second <= 0.0f)) {
            // One end lies beyond and the other doesn't, so the divisor is never 0. With distances
            // of -2 and 6 the share is -2 / -8 = 0.25, a quarter of the way along the side.
            const float share = first / (first - second);
            left.push_back(
                {Lerp(from.Position, to.Position, share), Lerp(from.Texture, to.Texture, share), from.Color});
        }
    }
}

} // namespace

Rect Common(const Rect& a, const Rect& b)
{
    // Rectangles that don't meet give a width or height of 0 and never a negative one: 0 to 10 and
    // 20 to 30 give an empty stretch at 20.
    const Vector2 min{std::max(a.x, b.x), std::max(a.y, b.y)};
    return Rect::FromCorners(
        min, {std::max(std::min(a.Max().x, b.Max().x), min.x), std::max(std::min(a.Max().y, b.Max().y), min.y)});
}

// --- Places

Vector2 SeenParts::Placing::FromPixel(Vector2 pixel) const
{
    const Vector2 way = pixel - Origin;
    // This solves pixel = Origin + X * x + Y * y for x and y. With Origin (10, 10), X (2, 0) and Y
    // (0, 4), the pixel (14, 18) gives `turned` = 8 and the place (2, 2). X and Y must not lie on
    // one line, or `turned` is 0.
    const float turned = X.x * Y.y - X.y * Y.x;
    return {(way.x * Y.y - way.y * Y.x) / turned, (way.y * X.x - way.x * X.y) / turned};
}

Rect SeenParts::Placing::FromPixels(const Rect& pixels) const
{
    if (X.y == 0.0f && Y.x == 0.0f && X.x > 0.0f && Y.y > 0.0f) // Nearly all graphics are upright.
        return {(pixels.x - Origin.x) / X.x, (pixels.y - Origin.y) / Y.y, pixels.width / X.x, pixels.height / Y.y};
    // A turned or mirrored graphic gets the upright rectangle around its four corners, which can
    // be larger than what the pixels cover.
    std::array<Vector2, 4> corners = CornersOf(pixels);
    std::ranges::transform(corners, corners.begin(), [this](Vector2 corner) { return FromPixel(corner); });
    return AreaAround(corners);
}

Rect SeenParts::ToPixels(const Rect& area) const
{
    // The area comes in the picture's own space, from -1 to 1. At a width of 800, -1 becomes 0, 0
    // becomes 400 and 1 becomes 800.
    const Vector2 half = _pixels * 0.5f;
    return Rect::FromCorners(half + Scale(area.Min(), half), half + Scale(area.Max(), half));
}

SeenParts::Fields SeenParts::Around(const Rect& pixels) const
{
    // Rounding goes outwards, so fields that are only touched count too. With fields of 24 pixels,
    // the stretch from 30 to 50 gives a Left of 1 and a Right of 3, which is the first column no
    // longer included.
    const auto low = [&](float place) { return static_cast<int>(std::floor(place / _fieldSize)); };
    const auto high = [&](float place) { return static_cast<int>(std::ceil(place / _fieldSize)); };
    return {std::clamp(low(pixels.x), 0, _columns), std::clamp(low(pixels.y), 0, _rows),
            std::clamp(high(pixels.Max().x), 0, _columns), std::clamp(high(pixels.Max().y), 0, _rows)};
}

Rect SeenParts::AreaOf(const Fields& fields, float grownBy) const
{
    // Clamping keeps the grown area inside the picture. Without it, fields at the border would
    // reach beyond a graphic that fills the picture exactly and could never be hidden by it.
    const auto at = [&](int x, int y, float grown) {
        return Vector2{std::clamp(static_cast<float>(x) * _fieldSize + grown, 0.0f, _pixels.x),
                       std::clamp(static_cast<float>(y) * _fieldSize + grown, 0.0f, _pixels.y)};
    };
    return Rect::FromCorners(at(fields.Left, fields.Bottom, -grownBy), at(fields.Right, fields.Top, grownBy));
}

// An area without fields has neither kind of mark, so the answer is false for both. Look and Visit
// therefore treat it like one that is wholly hidden.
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
    // Fields are whole blocks wide. A picture of 1920 by 1080 gives 1920 / 80 / 4 = 6 blocks, so
    // fields of 24 pixels in 80 columns and 45 rows. A small one of 300 pixels would get 1 block
    // and is raised to 2, which makes 8 pixels.
    _fieldSize = std::max(std::ceil(std::max(pixels.x, pixels.y) / FIELDS_ALONG / BLOCK), FEWEST_BLOCKS) * BLOCK;
    _columns = static_cast<int>(std::ceil(pixels.x / _fieldSize));
    _rows = static_cast<int>(std::ceil(pixels.y / _fieldSize));
    _isHidden.assign(static_cast<size_t>(_columns) * static_cast<size_t>(_rows), false);
    _isDrawn.assign(_isHidden.size(), false);
}

/// Gives how a graphic lies in the picture, or nothing when it is seen from the side.
std::optional<SeenParts::Placing> SeenParts::PlacingOf(const Matrix& toPicture) const
{
    const auto& [x, y, z, origin] = toPicture.Columns;
    // When w changes across the graphic, perspective bends its scale and no single origin with two
    // ways can describe it. A negative w at the origin ends here as well.
    if (std::abs(x.w) + std::abs(y.w) > TILT * origin.w)
        return std::nullopt;
    const auto inPixels = [this, &origin = origin](const Vector4& way) {
        return Scale(Vector2{way.x, way.y} * (1.0f / origin.w), _pixels * 0.5f);
    };
    // Only the origin is a point and gets the middle of the picture added. X and Y are ways from
    // it, so they are only scaled.
    return Placing{inPixels(origin) + _pixels * 0.5f, inPixels(x), inPixels(y)};
}

SeenParts::Answer SeenParts::Look(const DrawItem& item, const Matrix& toPicture, const Rect& area, const Rect& room,
                                  bool mayHide, Vector2 shadowWay)
{
    /// The width in pixels below which a graphic only touches the room in which it may be seen.
    constexpr float THINNEST = 0.05f;
    constexpr int FEWEST_FIELDS = 6; ///< A graphic with fewer fields is not worth the work.
    const Rect whole = Common(ToPixels(area), {0.0f, 0.0f, _pixels.x, _pixels.y});
    // `solid` is what surely fills the room, and only this may hide other graphics. `seen` reaches
    // a pixel farther, because the soft edge of a mask still shows something there.
    const Rect solid = Common(whole, ToPixels(room)), seen = Common(whole, Grown(solid, SOFT_EDGE));
    const Fields fields = Around(seen);
    if (std::min(solid.width, solid.height) < THINNEST || !Has(_isHidden, fields, false))
        return Answer::None;
    const bool isCutOff = !IsWithin(whole, seen);
    const auto place = PlacingOf(toPicture * item.ToWorld);
    if (!place)
        return Answer::Whole;
    if (item.Mesh->IsText && !item.Material && item.Mesh->IsOfQuads())
        return KeepLetters(*item.Mesh, *place, seen, shadowWay);
    // Small graphics, like those seen in perspective above, leave here before anything is marked,
    // so they hide nothing behind them.
    if (fields.Count() < FEWEST_FIELDS && !isCutOff)
        return Answer::Whole;
    if (!IsQuad(*item.Mesh)) {
        const Answer answer = !Has(_isHidden, fields, true) ? Answer::Whole
            : IsFewTriangles(*item.Mesh)                    ? CutTriangles(*item.Mesh, *place, seen)
                                                            : LeaveOutHidden(*item.Mesh, *place, seen);
        // Hiding comes after the answer was worked out. The other way round, the mesh would find
        // its own fields hidden and leave itself out.
        if (mayHide && IsOpaque(item) && IsUpright(*place) && IsTiledWhole(*item.Mesh))
            HideBehind(solid);
        return answer;
    }

    const Subject subject{item, *place, seen, mayHide ? solid : Rect()};
    // Visit leaves the marks alone where it finds nothing to draw, so those of the graphic before
    // must be gone.
    Mark(_isDrawn, fields, false);
    Visit(subject, fields);
    if (!Has(_isDrawn, fields, true))
        return Answer::None;
    // The edges of a turned graphic run across the fields.
    if ((!isCutOff && !Has(_isDrawn, fields, false))
        || (!IsUpright(*place) && !IsWithin(place->FromPixels(seen), QuadArea(*item.Mesh))))
        return Answer::Whole;
    // The marks are used up while the parts are collected, so all questions about them come before
    // this.
    CollectParts(subject, fields);
    return Answer::Parts;
}

SeenParts::Answer SeenParts::KeepLetters(const DrawMesh& text, const Placing& place, const Rect& seen,
                                         Vector2 shadowWay)
{
    // Letters that are wholly hidden go first. The quads that remain are then made smaller,
    // because the empty room around a letter costs drawing time although nothing shows in it.
    const Answer answer = LeaveOutHidden(text, place, seen);
    if (answer == Answer::None || !text.Texture)
        return answer;
    if (answer == Answer::Whole)
        _parts = text.Vertices;
    // Each letter's picture has room around it for the widest outline.
    const float used = Font::BOLD_REACH + 2.0f * Font::SPREAD * (text.Grown + text.Blur);
    const Vector2 picture = text.Texture->Size(), shadow = Scale(shadowWay, picture);
    for (size_t i = 0; i < _parts.size(); i += 4) {
        DrawVertex* corners = &_parts[i];
        // Moved corners keep their colours, which would shift a gradient across the letter, so
        // such letters keep their full quad.
        if (!IsInOneColor(corners, 4))
            continue;
        // The first corner is copied, since the loop below overwrites it while the others are
        // still worked out from it.
        const DrawVertex from = corners[0];
        const Vector2 up = corners[1].Position - from.Position, right = corners[3].Position - from.Position;
        const Vector2 part = corners[2].Texture - from.Texture;
        const auto cut = [&](Vector2 side, float pixels, float shadowBeyond) {
            const float onScreen = (place.X * side.x + place.Y * side.y).Length();
            // This is one pixel of the screen, measured in pixels of the texture: a letter 64 wide
            // in the texture and 16 on the screen needs 4 for its soft edge.
            const float softEdge = pixels / std::max(onScreen, 1.0f);
            const float unused = Font::SPREAD - used - softEdge - std::max(shadowBeyond, 0.0f);
            // Each end loses at most 0.4 of the side, so at least a fifth of it remains between
            // the two. Where outline, blur and shadow need all the room, the share is 0 and the
            // end stays in place.
            return std::clamp(unused / std::max(pixels, 1.0f), 0.0f, 0.4f);
        };
        const float wide = std::abs(part.x) * picture.x, high = std::abs(part.y) * picture.y;
        // The shadow counts with opposite signs at the two ends, so it keeps extra room only at
        // the end towards which it falls.
        const Vector2 low{cut(right, wide, -shadow.x), cut(up, high, -shadow.y)};
        const Vector2 end{1.0f - cut(right, wide, shadow.x), 1.0f - cut(up, high, shadow.y)};
        const Vector2 shares[] = {low, {low.x, end.y}, end, {end.x, low.y}};
        for (size_t corner = 0; corner < 4; ++corner) {
            const Vector2 share = shares[corner];
            corners[corner].Position = from.Position + right * share.x + up * share.y;
            corners[corner].Texture = from.Texture + Scale(part, share);
        }
    }
    return Answer::Parts;
}

// The fields that aren't hidden are gathered into rectangles, and each triangle is cut to each of
// them. The cutting happens in pixels, and the corners then go back to the mesh's own space.
SeenParts::Answer SeenParts::CutTriangles(const DrawMesh& mesh, const Placing& place, const Rect& seen)
{
    const Fields fields = Around(seen);
    for (int y = fields.Bottom; y < fields.Top; ++y)
        for (int x = fields.Left; x < fields.Right; ++x)
            At(_isDrawn, x, y) = !At(_isHidden, x, y);
    std::vector<Rect> areas = TakeAreas(fields);
    // Fields at the edge reach beyond what is seen, so the rectangles are trimmed to it.
    for (Rect& area : areas)
        area = Common(area, seen);
    _parts.clear();
    std::vector<DrawVertex> shape, cut;
    for (size_t i = 0; i < mesh.Indices.size(); i += 3)
        for (const Rect& area : areas) {
            shape.clear();
            for (size_t corner = 0; corner < 3; ++corner) {
                shape.push_back(mesh.Vertices[mesh.Indices[i + corner]]);
                shape.back().Position = place.ToPixel(shape.back().Position);
            }
            // Each pair is a side of the rectangle with the way out of it. The left side at 10 has
            // the way (-1, 0) and the end -10, so a corner at x = 4 lies -4 + 10 = 6 beyond it and
            // is cut off.
            for (const auto& [way, end] : {std::pair{Vector2{-1.0f, 0.0f}, -area.x},
                                           {Vector2{0.0f, -1.0f}, -area.y},
                                           {Vector2{1.0f, 0.0f}, area.Max().x},
                                           {Vector2{0.0f, 1.0f}, area.Max().y}}) {
                CutOff(shape, way, end, cut);
                shape.swap(cut);
            }
            for (DrawVertex& corner : shape)
                corner.Position = place.FromPixel(corner.Position);
            // The cut shape becomes a fan of quads around its first corner. Five corners give 0,
            // 1, 2, 3 and then 0, 3, 4, 4, where the repeated corner makes a triangle. Fewer than
            // three corners give nothing.
            for (size_t corner = 1; corner + 1 < shape.size(); corner += 2)
                _parts.insert(
                    _parts.end(),
                    {shape[0], shape[corner], shape[corner + 1], shape[std::min(corner + 2, shape.size() - 1)]});
        }
    return _parts.empty() ? Answer::None : Answer::Parts;
}

/// The quads of texts, tiles and the like are kept or left out as a whole.
SeenParts::Answer SeenParts::LeaveOutHidden(const DrawMesh& mesh, const Placing& place, const Rect& seen)
{
    const std::vector<DrawVertex>& corners = mesh.Vertices;
    if (!mesh.IsOfQuads())
        return Answer::Whole;
    _parts.clear();
    for (size_t i = 0; i < corners.size(); i += 4) {
        std::array<Vector2, 4> quad;
        for (size_t corner = 0; corner < quad.size(); ++corner)
            quad[corner] = place.ToPixel(corners[i + corner].Position);
        // A quad stays when even one field around it isn't hidden, and it keeps its full size. The
        // upright rectangle around it is tested, so a turned quad may stay without need but is
        // never lost.
        if (Has(_isHidden, Around(Common(seen, AreaAround(quad))), false))
            _parts.insert(_parts.end(), &corners[i], &corners[i] + 4);
    }
    return _parts.empty() ? Answer::None : _parts.size() == corners.size() ? Answer::Whole : Answer::Parts;
}

bool SeenParts::IsUpright(const Placing& place) const
{
    // The limit grows with the picture: at a width of 1920, X and Y may together lean by up to
    // 0.0192 pixels.
    return std::abs(place.X.y) + std::abs(place.Y.x) < TILT * _pixels.x;
}

void SeenParts::HideBehind(const Rect& pixels)
{
    const Fields around = Around(pixels);
    // A field counts as hidden only when the area covers it with a pixel to spare on each side, as
    // edges are soft. For the field from 24 to 48, the area has to reach from 23 to 49.
    for (int y = around.Bottom; y < around.Top; ++y)
        for (int x = around.Left; x < around.Right; ++x)
            if (IsWithin(AreaOf({x, y, x + 1, y + 1}, SOFT_EDGE), pixels))
                At(_isHidden, x, y) = true;
}

// Splits the area in halves until each piece can be treated in one way, then marks its fields as
// drawn, hidden or both. Large even areas are thus settled with a single question to ShowOf.
void SeenParts::Visit(const Subject& subject, const Fields& fields)
{
    if (!Has(_isHidden, fields, false))
        return;
    const Rect pixels = AreaOf(fields, SOFT_EDGE);
    const Show show = ShowOf(subject.Item, subject.Place.FromPixels(pixels));
    if (show == Show::Nothing)
        return;
    const bool isOpaque = show == Show::Opaque || show == Show::PartlyCovered || show == Show::Covered;
    // Covered fields hide what lies behind, yet the graphic itself isn't drawn there.
    const bool hides = isOpaque && IsWithin(pixels, subject.Solid), isCovered = hides && show == Show::Covered;
    // An area is even when smaller pieces would change nothing. Without a solid part the graphic
    // can hide nothing, so for an opaque area it no longer matters where it ends.
    const bool isEven =
        show == Show::Something || (hides && show != Show::PartlyCovered) || (isOpaque && subject.Solid.width <= 0.0f);
    if (!isEven && fields.Count() > 1) {
        Fields first = fields, second = fields;
        // The longer side is halved. With more than one field it is at least 2 long, so neither
        // half is empty and the splitting ends at single fields.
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
            // This reads the hidden mark before the next line sets it. In the other order, an
            // opaque graphic would hide itself.
            At(_isDrawn, x, y) = !At(_isHidden, x, y) && !isCovered;
            At(_isHidden, x, y) |= hides;
        }
}

void SeenParts::CollectParts(const Subject& subject, const Fields& fields)
{
    const std::vector<DrawVertex>& corners = subject.Item.Mesh->Vertices;
    const auto corner = [&](Vector2 pixel) {
        const Vector2 place = subject.Place.FromPixel(pixel), from = corners[0].Position;
        // The share says how far the pixel lies between corners 0 and 2. A place of 2 in a quad
        // from 0 to 8 gives 0.25, and the texture is taken a quarter of the way along too.
        const Vector2 size = corners[2].Position - from,
                      share{(place.x - from.x) / size.x, (place.y - from.y) / size.y};
        return DrawVertex{place, corners[0].Texture + Scale(corners[2].Texture - corners[0].Texture, share),
                          corners[0].Color};
    };
    _parts.clear();
    for (const Rect& part : TakeAreas(fields)) {
        const Rect area = Common(part, subject.Area);
        for (const Vector2 pixel : CornersOf(area))
            _parts.push_back(corner(pixel));
    }
}

// Finds the largest rectangle of marked fields in one pass over the rows. Each row treats the
// marked columns that end in it as bars, and `_steps` holds the bars that are still open, with
// rising heights. Without any marks the result has no fields.
SeenParts::Fields SeenParts::LargestArea(const Fields& fields)
{
    Fields largest{};
    // The heights of the marked columns, up to this row.
    _heights.assign(static_cast<size_t>(fields.Right - fields.Left) + 1, 0);
    for (int y = fields.Bottom; y < fields.Top; ++y) {
        _steps.clear(); // The columns where higher ones begin.
        for (int x = fields.Left; x <= fields.Right; ++x) {
            int& height = _heights[static_cast<size_t>(x - fields.Left)];
            // The extra column at the right end has height 0, which closes every bar that is still
            // open.
            height = x < fields.Right && At(_isDrawn, x, y) ? height + 1 : 0;
            int from = x;
            while (!_steps.empty() && _steps.back().second >= height) {
                const auto [left, high] = _steps.back();
                from = left;
                _steps.pop_back();
                // For the heights 2, 3 and 1, the third column closes the bar of 3 with an area of
                // 3 and then that of 2, which is two columns wide, with an area of 4. The lower
                // bar then begins where the last closed one did.
                if ((x - left) * high > largest.Count())
                    largest = {left, y + 1 - high, x, y + 1};
            }
            _steps.emplace_back(from, height);
        }
    }
    return largest;
}

SeenParts::Fields SeenParts::AreaFrom(int x, int y, const Fields& fields)
{
    // Two rectangles grow from the same marked field, one first to the right and then up, the
    // other first up and then to the right. The larger one wins. A row of 5 with a column of 4
    // above its first field gives 5 against 4, so the row is taken.
    Fields wide{x, y, x + 1, y + 1}, high = wide;
    while (wide.Right < fields.Right && At(_isDrawn, wide.Right, y))
        ++wide.Right;
    while (wide.Top < fields.Top && !Has(_isDrawn, {x, wide.Top, wide.Right, wide.Top + 1}, false))
        ++wide.Top;
    while (high.Top < fields.Top && At(_isDrawn, x, high.Top))
        ++high.Top;
    while (high.Right < fields.Right && !Has(_isDrawn, {high.Right, y, high.Right + 1, high.Top}, false))
        ++high.Right;
    return wide.Count() >= high.Count() ? wide : high;
}

std::vector<Rect> SeenParts::TakeAreas(const Fields& fields)
{
    // The most areas that are searched for, and the number of fields from which on a search is worth its time.
    constexpr int FEW = 2, MANY = 400;
    std::vector<Rect> areas;
    // The thorough search visits every field each time, so it runs at most twice and only from 400
    // fields on, such as 20 by 20. It takes the big pieces, and the quick way below gathers the
    // rest.
    for (int i = 0; i < FEW && fields.Count() >= MANY; ++i) {
        const Fields largest = LargestArea(fields);
        if (largest.Count() == 0)
            break;
        Mark(_isDrawn, largest, false);
        areas.push_back(AreaOf(largest));
    }
    for (int y = fields.Bottom; y < fields.Top; ++y)
        for (int x = fields.Left; x < fields.Right; ++x) {
            if (!At(_isDrawn, x, y))
                continue;
            const Fields part = AreaFrom(x, y, fields);
            // Taken fields lose their marks at once, so no two areas share a field and nothing is
            // drawn twice. When the loops end, no mark is left within these fields.
            Mark(_isDrawn, part, false);
            areas.push_back(AreaOf(part));
        }
    return areas;
}

} // namespace Engine
