/*
 * Turns a painting's list of parts into the bytes of a picture, laying each part over those before
 * it. For each part a brush gives the colours of the pixels that it may reach. The opacities of
 * that layer become a silhouette when an outline or a shadow is wanted, and then shadow, outline
 * and layer are mixed into the picture in this order. Colours between these steps are not
 * multiplied by their opacity. Heights grow upwards, so row 0 is the lowest. The size has to be
 * set by `OnLoaded` before `Paint` is called, as it decides how many pixels there are.
 */
#include "engine/view/Painting.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>

#include "engine/ui/Font.h"
#include "engine/ui/Sign.h"
#include "engine/view/GlobePaint.h"
#include "engine/view/SmoothStep.h"

namespace Engine {

namespace {

constexpr float MAX_RESOLUTION = 2048.0f;

/// Gives a number from 0 to 1, which is the same for the same place.
float Speckle(int x, int y)
{
    // Unsigned numbers may overflow without harm, so negative places work too.
    uint32_t hash = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u;
    hash = (hash ^ (hash >> 13)) * 1274126177u;
    // The lowest 24 bits fit a float exactly, and the divisor is the largest of them, so both 0
    // and 1 can come out.
    return static_cast<float>((hash ^ (hash >> 16)) & 0xffffff) / 16777215.0f;
}

/// Gives soft hills between 0 and 1 over a field of cells. Opposite edges meet, so that it can be repeated.
float Hills(float x, float y, int columns, int rows)
{
    // The remainder of a negative number is negative in C++, so the count is added once more: with
    // 4 cells, -1 becomes 3. The count has to be above 0.
    const auto wrapped = [](float value, int count) { return ((static_cast<int>(value) % count) + count) % count; };
    const float left = std::floor(x), low = std::floor(y);
    // The smooth steps are level at both ends, so no creases show where cells meet.
    const float across = SmoothStep(0.0f, 1.0f, x - left), up = SmoothStep(0.0f, 1.0f, y - low);
    const auto at = [&](float column, float row) { return Speckle(wrapped(column, columns), wrapped(row, rows)); };
    return Lerp(Lerp(at(left, low), at(left + 1.0f, low), across),
                Lerp(at(left, low + 1.0f), at(left + 1.0f, low + 1.0f), across), up);
}

/// Gives finer and finer hills on top of each other. x and y go from 0 to 1 over the shape.
float Turbulence(Vector2 at, int columns, int rows)
{
    // The cells double along with the places, so each octave still repeats after the whole shape:
    // at x = 1 the cell number equals `columns`, which wraps to 0.
    float sum = 0.0f, weight = 0.5f;
    for (int octave = 0; octave < 4; ++octave, weight *= 0.5f, columns *= 2, rows *= 2)
        sum += weight * Hills(at.x * static_cast<float>(columns), at.y * static_cast<float>(rows), columns, rows);
    // The weights 0.5, 0.25, 0.125 and 0.0625 add up to 0.9375, so this brings the sum back to 0
    // to 1.
    return sum / 0.9375f;
}

/// Paints one layer.
class Brush final {
public:
    // The part is kept by reference and has to outlive the brush.
    Brush(const PaintPart& part, Vector2 picture)
        : _part(part)
    {
        // A size of 0 or less takes the picture's, and a negative position takes its middle, for
        // each direction by itself.
        _size = {part.Size.x > 0.0f ? part.Size.x : picture.x, part.Size.y > 0.0f ? part.Size.y : picture.y};
        _middle = {part.Position.x >= 0.0f ? part.Position.x : picture.x * 0.5f,
                   part.Position.y >= 0.0f ? part.Position.y : picture.y * 0.5f};
        _cos = std::cos(part.Rotation * DEGREES_TO_RADIANS);
        _sin = std::sin(part.Rotation * DEGREES_TO_RADIANS);
        // A second colour without any opacity counts as not given, so patterns then have a single
        // colour.
        _other = part.OtherColor.a == 0.0f ? part.Color : part.OtherColor;
        // The softness is a divisor for letters and the width of the edge for other shapes, so it
        // must not be 0.
        _softness = std::max(part.Softness, 0.01f);
        if (part.Shape == PaintShape::Sign)
            _sign = Sign::Find(part.Sign, {-_size.x * 0.5f, -_size.y * 0.5f, _size.x, _size.y});
    }

    /// Gives the area that the layer may colour: its box as it is turned, with room for points and soft edges.
    Rect Reach() const
    {
        // The box grows in proportion and not by a fixed margin, because `DistanceTo` measures
        // discs and stars relative to their size. Half sizes of 100 by 50 with a softness of 5 and
        // no rounding give an edge of 10, a factor of 1.2 and so 120 by 60.
        const Vector2 size = _size * 0.5f;
        const float edge = 2.0f * (_softness + std::max(_part.Rounding, 0.0f));
        const Vector2 half = size * (1.0f + edge / std::max(std::min(size.x, size.y), 0.01f));
        const Vector2 reach{std::abs(_cos) * half.x + std::abs(_sin) * half.y + 1.0f,
                            std::abs(_sin) * half.x + std::abs(_cos) * half.y + 1.0f};
        return {_middle.x - reach.x, _middle.y - reach.y, 2.0f * reach.x, 2.0f * reach.y};
    }

    Color At(Vector2 pixel) const
    {
        const Vector2 away = pixel - _middle;
        // The pixel is turned back instead of turning the shape, so all that follows can work with
        // an upright shape around 0. A positive rotation turns the shape against the clock.
        const Vector2 local{away.x * _cos + away.y * _sin, away.y * _cos - away.x * _sin};
        if (_part.Shape == PaintShape::Sign)
            return SignAt(local);
        float outside = DistanceTo(local);
        // A ring lies inwards from the edge. With a ring of 10, a distance of -4 stays at -4 and
        // is painted, while -12 becomes 2 and is left open.
        if (_part.Ring > 0.0f)
            outside = std::abs(outside + _part.Ring * 0.5f) - _part.Ring * 0.5f;
        // The edge itself is half covered. With a softness of 1 the cover falls from full to none
        // between half a pixel inside and half a pixel outside.
        const float cover = 1.0f - SmoothStep(-0.5f * _softness, 0.5f * _softness, outside);
        if (cover <= 0.0f)
            return Color::CLEAR;
        if (_part.Shape == PaintShape::Ball)
            return BallAt({local.x / _size.x * 2.0f, local.y / _size.y * 2.0f}, cover);
        // For a globe the cover just decides whether the pixel is painted; the opacity is the one
        // that `PaintGlobe` gives.
        if (_part.Shape == PaintShape::Globe)
            return PaintGlobe(_part, {local.x / _size.x + 0.5f, local.y / _size.y + 0.5f});
        // Soft edges lie partly outside the box, where a pattern would otherwise start again.
        const Color color = Paint({Clamp01(local.x / _size.x + 0.5f), Clamp01(local.y / _size.y + 0.5f)});
        return color.WithAlpha(color.a * cover);
    }

private:
    /// Gives the distance from the edge of the shape, which is below 0 inside.
    float DistanceTo(Vector2 at) const
    {
        const Vector2 half = _size * 0.5f;
        if (_part.Shape == PaintShape::Disc || _part.Shape == PaintShape::Ball) {
            // This is exact for circles only. With half sizes of 100 by 50, a point 10 pixels
            // beyond the long end gets 0.1 * 50 = 5.
            const float round = Vector2{at.x / half.x, at.y / half.y}.Length();
            return (round - 1.0f) * std::min(half.x, half.y);
        }
        if (_part.Shape == PaintShape::Star)
            return DistanceToStar(at, half);
        // The corner's circle can't be larger than half the box. With half sizes of 50 by 30 and a
        // rounding of 10, the corner gets 14.1 - 10 = 4.1 and lies outside, while the middle gets
        // -20 - 10 = -30.
        const float rounding = std::min({_part.Rounding, half.x, half.y});
        const Vector2 beyond{std::abs(at.x) - half.x + rounding, std::abs(at.y) - half.y + rounding};
        return Vector2{std::max(beyond.x, 0.0f), std::max(beyond.y, 0.0f)}.Length()
            + std::min(std::max(beyond.x, beyond.y), 0.0f) - rounding;
    }

    float DistanceToStar(Vector2 at, Vector2 half) const
    {
        // All points are alike, so one half of one, from its tip to the notch beside it, stands for all.
        const auto points = static_cast<float>(std::max(_part.Count, 3));
        const float step = std::numbers::pi_v<float> / points;
        const Vector2 even{at.x / half.x, at.y / half.y};
        // x and y are swapped on purpose: the angle is then 0 straight up, where the first tip
        // stands.
        const float angle = std::atan2(even.x, even.y);
        // With five points a step is 36 degrees, so an angle of 100 is 28 away from the tip at 72.
        const float folded = std::abs(std::remainder(angle, 2.0f * step));
        const Vector2 place = Vector2{std::sin(folded), std::cos(folded)} * even.Length();
        // With three points the notch lies at cos(60°) = 0.5, which is on the straight line
        // between two tips, so the star becomes a triangle.
        const float inner = _part.Count <= 3 ? std::cos(step) : 0.45f;
        const Vector2 tip{0.0f, 1.0f};
        const Vector2 notch = Vector2{std::sin(step), std::cos(step)} * inner;
        const Vector2 edge = notch - tip, away = place - tip;
        // The cross product gives the distance from the line through tip and notch, below 0 on the
        // side of the middle.
        const float side = (edge.x * away.y - edge.y * away.x) / edge.Length();
        return side * std::min(half.x, half.y) - _part.Rounding * 0.5f;
    }

    Color SignAt(Vector2 at) const
    {
        // `_sign` is empty when no sign was found, so it has to be tested before its place is
        // read.
        if (!_sign || !_sign->Place.Contains(at))
            return Color::CLEAR;
        const Texture& texture = *_sign->Glyph->Texture;
        const Rect& part = _sign->Glyph->Part;
        const Vector2 share = (at - _sign->Place.Min());
        // Half a pixel is taken off because a texel's colour belongs to its middle: whole numbers
        // now mean texel middles.
        const Vector2 pixel{(part.x + part.width * share.x / _sign->Place.width) * texture.Size().x - 0.5f,
                            (part.y + part.height * share.y / _sign->Place.height) * texture.Size().y - 0.5f};
        // At the border the place can be -0.5. A plain cast would make it 0, but the blend needs
        // -1 with a share of 0.5; `texel` then clamps the column and row.
        const auto x = static_cast<int>(std::floor(pixel.x)), y = static_cast<int>(std::floor(pixel.y));
        const float right = pixel.x - static_cast<float>(x), up = pixel.y - static_cast<float>(y);
        const bool isLetter = texture.Format() == TextureFormat::Alpha;
        // Colours hold their opacity here, so that clear pixels add nothing to their neighbours.
        const auto texel = [&](int column, int row) {
            column = std::clamp(column, 0, texture.Width() - 1);
            row = std::clamp(row, 0, texture.Height() - 1);
            const size_t place = static_cast<size_t>(row) * static_cast<size_t>(texture.Width()) + column;
            const uint8_t* bytes = &texture.Pixels()[place * (isLetter ? 1 : 4)];
            if (isLetter)
                return Color{0.0f, 0.0f, 0.0f, static_cast<float>(bytes[0]) / 255.0f};
            const Color color = Color::FromBytes(bytes[0], bytes[1], bytes[2], bytes[3]);
            return (color * color.a).WithAlpha(color.a);
        };
        const Color seen =
            Lerp(Lerp(texel(x, y), texel(x + 1, y), right), Lerp(texel(x, y + 1), texel(x + 1, y + 1), right), up);
        // The blended colour is divided by its opacity again, which must not be 0, and is then
        // tinted by the part's colour.
        if (!isLetter)
            return seen.a <= 0.0f ? Color::CLEAR : (seen * (1.0f / seen.a)).WithAlpha(seen.a) * _part.Color;
        // The letter's picture tells how far the edge is.
        const float pixels = _sign->Place.width / (part.width * texture.Size().x) * Font::SPREAD * 2.0f;
        const Color color = Paint({Clamp01(at.x / _size.x + 0.5f), Clamp01(at.y / _size.y + 0.5f)});
        // An opacity of 0.5 marks the letter's edge, and `pixels` turns the difference from it
        // into pixels of the painting. With 8 pixels and a softness of 1, an opacity of 0.5625 is
        // already fully covered.
        return color.WithAlpha(color.a * Clamp01((seen.a - 0.5f) * pixels / _softness + 0.5f));
    }

    /// Gives the colour of a ball in the light of a hall, from the upper left. Places go from -1 to 1.
    Color BallAt(Vector2 at, float cover) const
    {
        // Pixels of the soft edge lie beyond the radius of 1, where the root would be of a
        // negative number.
        const float depth = std::sqrt(std::max(1.0f - at.SqrLength(), 0.0f));
        const Vector3 facing{at.x, at.y, depth};
        // The pattern is wound around the ball, so that its sides are seen narrower.
        const Vector2 wound{std::asin(std::clamp(at.x, -1.0f, 1.0f)) / std::numbers::pi_v<float> + 0.5f,
                            std::asin(std::clamp(at.y, -1.0f, 1.0f)) / std::numbers::pi_v<float> + 0.5f};
        // Halfway to the right edge the arc is 30 degrees, so the pattern is read at 0.667 and not
        // at 0.75 as on a flat disc.
        const Color own = Paint(wound);
        // The directions have a length of about 1, so each product is the cosine of the angle to
        // the light.
        const float light = std::max(Dot(facing, Vector3{-0.42f, 0.62f, 0.66f}), 0.0f);
        const float below = std::max(-at.y - 0.35f, 0.0f) * (1.0f - depth);
        // The glint is full within about 8 degrees of its direction and gone at about 17; the
        // sheen around it is wider and weaker.
        const float glint = SmoothStep(0.955f, 0.99f, Dot(facing, Vector3{-0.40f, 0.52f, 0.755f}));
        const float sheen = SmoothStep(0.62f, 1.0f, Dot(facing, Vector3{-0.40f, 0.52f, 0.755f})) * 0.28f;
        const Color lit = own * (0.28f + 0.85f * light + 0.5f * below);
        return Lerp(lit, Color::WHITE, 0.92f * glint + sheen).WithAlpha(own.a * cover);
    }

    Color Paint(Vector2 at) const
    {
        const auto count = static_cast<float>(std::max(_part.Count, 1));
        switch (_part.Pattern) {
        case PaintPattern::Plain:
            // The second colour is at the bottom and the first at the top.
            return Lerp(_other, _part.Color, at.y);
        case PaintPattern::Stripes:
            // Each count is a pair of stripes, beginning with the first colour at the bottom.
            return std::fmod(at.y * count, 1.0f) < 0.5f ? _part.Color : _other;
        case PaintPattern::Boards:
            return PaintBoards(at, count);
        case PaintPattern::Marble: {
            // The pattern makes full turns across the picture, so that its sides meet.
            const float turns = (at.x + at.y + Turbulence(at, 4, 4)) * count;
            const float veins = std::sin(turns * 2.0f * std::numbers::pi_v<float>);
            return Lerp(_part.Color, _other, SmoothStep(-0.2f, 0.9f, veins) * 0.6f + Turbulence(at, 7, 7) * 0.4f);
        }
        case PaintPattern::Speckles:
            return Lerp(_part.Color, _other, Turbulence(at, 8 * _part.Count, 8 * _part.Count));
        case PaintPattern::Cracks:
        case PaintPattern::Stars:
            break;
        }
        return _part.Color;
    }

    Color PaintBoards(Vector2 at, float count) const
    {
        const float across = at.x * count;
        // At the right edge, with 5 boards, `across` is 5, which still belongs to board 4.
        const int board = std::min(static_cast<int>(across), _part.Count - 1);
        // Each board is sawn from another place of its tree.
        const float shift = Speckle(board, 7);
        const Vector2 place{across - std::floor(across) + shift * 5.0f, std::fmod(at.y + shift, 1.0f)};
        const float rings = Turbulence({std::fmod(place.x * 0.2f, 1.0f), place.y}, 16, 3);
        // `place.x` stays below about 6, so at most some 240 of the 1024 columns are used and the
        // fibres don't repeat across a board.
        const float fibres = Hills(place.x * 40.0f, place.y * 6.0f, 1024, 6);
        // The weights add up to 1, so the tone stays between 0 and 1. Row 3 of the speckles keeps
        // a board's tone independent of its shift, which uses row 7.
        const float tone = 0.45f * Speckle(board, 3) + 0.35f * SmoothStep(0.25f, 0.75f, rings) + 0.2f * fibres;
        // This is the distance to the nearer seam in board widths; the wood darkens within 0.045
        // of it.
        const float edge = std::min(across - std::floor(across), std::ceil(across) - across);
        const Color wood = Lerp(_part.Color, _other, tone);
        return Lerp(wood * 0.62f, wood, SmoothStep(0.0f, 0.045f, edge)).WithAlpha(wood.a);
    }

    const PaintPart& _part;
    Vector2 _size;
    Vector2 _middle;
    float _cos;
    float _sin;
    float _softness;
    Color _other;
    std::optional<Sign::Picture> _sign;
};

Color Over(Color front, Color back)
{
    // Half opaque white over half opaque black gives an opacity of 0.75 and a brightness of 0.5 /
    // 0.75 = 0.67.
    const float alpha = front.a + back.a * (1.0f - front.a);
    // This avoids a division by 0. When both are clear the back one stays, which keeps the colour
    // that `Paint` gave to clear pixels.
    if (alpha <= 0.0f)
        return front.a > back.a ? front : back;
    const Color mixed = (front * front.a + back * (back.a * (1.0f - front.a))) * (1.0f / alpha);
    return mixed.WithAlpha(alpha);
}

/// The opacities of a layer, from which its outline and its shadow are made.
class Silhouette final {
public:
    Silhouette(const std::vector<Color>& layer, int width, int height)
        : _width(width)
        , _height(height)
    {
        for (const Color& color : layer)
            _cover.push_back(color.a);
    }

    float At(int x, int y) const
    {
        // All that lies outside the picture counts as clear, so growing and blurring need no
        // special case at the borders.
        return x < 0 || y < 0 || x >= _width || y >= _height ? 0.0f : _cover[static_cast<size_t>(y) * _width + x];
    }

    void Grow(float by)
    {
        const int reach = static_cast<int>(std::ceil(by));
        Change([&](int x, int y) {
            float most = 0.0f;
            for (int row = -reach; row <= reach; ++row)
                for (int column = -reach; column <= reach; ++column) {
                    const float away = Vector2{static_cast<float>(column), static_cast<float>(row)}.Length();
                    // The grown edge is soft by one pixel: growing by 3 counts pixels fully up to
                    // 2.5 away, half at 3 and not at all from 3.5. The work rises with the square
                    // of the reach.
                    most = std::max(most, At(x + column, y + row) * Clamp01(by + 0.5f - away));
                }
            return most;
        });
    }

    void Blur(float by)
    {
        // Three plain means in a row are nearly as smooth as any other blur.
        const int reach = static_cast<int>(std::lround(by / 3.0f));
        // A blur of 6 gives a reach of 2 and means of 5 pixels, which spread 6 pixels in three
        // rounds. Below 1.5 the reach is 0 and nothing changes.
        const float share = 1.0f / static_cast<float>(2 * reach + 1);
        // Going across and then up gives the same as a square mean with far fewer reads.
        for (int round = 0; round < 3 && reach > 0; ++round)
            for (const bool isAcross : {true, false})
                Change([&](int x, int y) {
                    float sum = 0.0f;
                    for (int i = -reach; i <= reach; ++i)
                        sum += isAcross ? At(x + i, y) : At(x, y + i);
                    return sum * share;
                });
    }

private:
    template <class Make>
    void Change(const Make& make)
    {
        // `make` reads neighbours through `At`, so the old opacities have to stay until the last
        // pixel is done.
        std::vector<float> changed;
        changed.reserve(_cover.size());
        for (int y = 0; y < _height; ++y)
            for (int x = 0; x < _width; ++x)
                changed.push_back(make(x, y));
        _cover = std::move(changed);
    }

    int _width;
    int _height;
    std::vector<float> _cover;
};

/// Lays a part over what was painted before it, with its outline and its shadow.
void Lay(const PaintPart& part, std::vector<Color>& picture, int width, int height)
{
    const Brush brush(part, {static_cast<float>(width), static_cast<float>(height)});
    const Rect reach = brush.Reach();
    // The ends are clamped to the starts, so a part wholly outside the picture gives empty loops.
    const int left = std::clamp(static_cast<int>(reach.x), 0, width);
    const int right = std::clamp(static_cast<int>(reach.Max().x) + 1, left, width);
    const int low = std::clamp(static_cast<int>(reach.y), 0, height);
    const int high = std::clamp(static_cast<int>(reach.Max().y) + 1, low, height);
    // The layer is as large as the picture, because outline and shadow may go beyond the brush's
    // reach.
    std::vector<Color> layer(picture.size(), Color::CLEAR);
    for (int y = low; y < high; ++y)
        for (int x = left; x < right; ++x)
            layer[static_cast<size_t>(y) * width + x] =
                brush.At({static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f});

    const auto layBehind = [&](const Silhouette& shape, Color color, int down) {
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                if (const float cover = shape.At(x, y + down); cover > 0.0f) {
                    Color& below = picture[static_cast<size_t>(y) * width + x];
                    below = Over(color.WithAlpha(color.a * cover), below);
                }
    };
    if (part.Outline > 0.0f || part.ShadowDown > 0.0f || part.ShadowBlur > 0.0f) {
        Silhouette shape(layer, width, height);
        if (part.Outline > 0.0f)
            shape.Grow(part.Outline);
        if (part.ShadowDown > 0.0f || part.ShadowBlur > 0.0f) {
            // The shadow is cast by the grown shape, outline included. It is a copy, since the
            // outline still needs the sharp one.
            Silhouette shadow = shape;
            shadow.Blur(part.ShadowBlur);
            layBehind(shadow, part.ShadowColor, static_cast<int>(std::lround(part.ShadowDown)));
        }
        // The outline's shape is filled, so it also shows through a layer that is partly clear.
        if (part.Outline > 0.0f)
            layBehind(shape, part.OutlineColor, 0);
    }
    for (int y = low; y < high; ++y)
        for (int x = left; x < right; ++x)
            if (const size_t place = static_cast<size_t>(y) * width + x; layer[place].a > 0.0f)
                picture[place] = Over(layer[place], picture[place]);
}

} // namespace

void Painting::OnLoaded()
{
    // Fractions are cut off, and each side has at least one pixel.
    const auto pixels = [](float length) { return static_cast<int>(std::clamp(length, 1.0f, MAX_RESOLUTION)); };
    SetSize(pixels(Resolution.x), pixels(Resolution.y));
}

std::vector<uint8_t> Painting::Paint() const
{
    // Clear pixels have the first layer's colour, so that edges don't darken where pictures are drawn smaller.
    const Color clear = Parts.empty() ? Color::WHITE : Parts[0].Color.WithAlpha(0.0f);
    std::vector<Color> picture(static_cast<size_t>(Width()) * static_cast<size_t>(Height()), clear);
    for (const PaintPart& part : Parts)
        Lay(part, picture, Width(), Height());
    std::vector<uint8_t> pixels;
    pixels.reserve(picture.size() * 4);
    // Each pixel takes four bytes, row by row in the order of the picture.
    for (const Color& color : picture) {
        const Color32 bytes(color);
        pixels.insert(pixels.end(), {bytes.r, bytes.g, bytes.b, bytes.a});
    }
    return pixels;
}

} // namespace Engine
