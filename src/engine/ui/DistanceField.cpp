#include "engine/ui/DistanceField.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

namespace Engine {

namespace {

/// Answers whether the shape ends at a piece of its outline. Where two strokes of a letter cross, the outline runs on
/// inside it; and some fonts hold marks that cover nothing.
bool IsEdge(const OutlinePiece& piece, const Coverage& shape)
{
    const Vector2 middle = (piece.From + piece.To) * 0.5f;
    const int x = static_cast<int>(std::floor(middle.x)) - shape.Left;
    const int y = shape.Top - 1 - static_cast<int>(std::floor(middle.y));
    int least = 255;
    int most = 0;
    for (int row = y - 1; row <= y + 1; ++row)
        for (int column = x - 1; column <= x + 1; ++column) {
            least = std::min(least, shape.At(column, row));
            most = std::max(most, shape.At(column, row));
        }
    return least < 255 && most > 0;
}

} // namespace

DistanceField::DistanceField(const Coverage& shape, const std::vector<OutlinePiece>& outline, int spread,
                             float stronger)
    : Width(shape.Width + 2 * spread)
    , Height(shape.Height + 2 * spread)
    , Pixels(static_cast<size_t>(Width) * static_cast<size_t>(Height))
{
    const auto most = static_cast<float>(spread);
    std::vector<float> distances(Pixels.size(), most * most); // The distances are squared.
    for (const OutlinePiece& piece : outline)
        if (IsEdge(piece, shape))
            Measure(piece, shape, spread, distances);

    for (int y = 0; y < Height; ++y)
        for (int x = 0; x < Width; ++x) {
            const size_t place = static_cast<size_t>(y) * Width + x;
            const bool isInside = shape.At(x - spread, y - spread) >= 128;
            const float inwards = (isInside ? 1.0f : -1.0f) * std::sqrt(distances[place]) + stronger;
            Pixels[place] = static_cast<uint8_t>(Clamp01(0.5f + 0.5f * inwards / most) * 255.0f + 0.5f);
        }
}

/// Looks at all pixels near this piece, and lowers their distance where the piece is nearer.
void DistanceField::Measure(const OutlinePiece& piece, const Coverage& shape, int spread,
                            std::vector<float>& distances) const
{
    // Places in the picture's own space count from the middle of its upper left pixel, with y down.
    const auto toPicture = [&](Vector2 point) {
        return Vector2{point.x - static_cast<float>(shape.Left - spread) - 0.5f,
                       static_cast<float>(shape.Top + spread) - point.y - 0.5f};
    };
    const Vector2 from = toPicture(piece.From);
    const Vector2 way = toPicture(piece.To) - from;
    const float scale = way.SqrLength() > 0.0f ? 1.0f / way.SqrLength() : 0.0f;
    const auto first = [&](float a, float b) { return std::max(static_cast<int>(std::min(a, a + b)) - spread, 0); };
    const auto last = [&](float a, float b, int count) {
        return std::min(static_cast<int>(std::max(a, a + b)) + spread + 1, count - 1);
    };
    for (int y = first(from.y, way.y); y <= last(from.y, way.y, Height); ++y)
        for (int x = first(from.x, way.x); x <= last(from.x, way.x, Width); ++x) {
            const Vector2 start = Vector2{static_cast<float>(x), static_cast<float>(y)} - from;
            const float share = Clamp01(Dot(start, way) * scale);
            float& distance = distances[static_cast<size_t>(y) * Width + x];
            distance = std::min(distance, (start - way * share).SqrLength());
        }
}

} // namespace Engine
