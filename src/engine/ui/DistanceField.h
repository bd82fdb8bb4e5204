#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"

namespace Engine {

/// A piece of a shape's outline, in pixels.
struct OutlinePiece {
    Vector2 From;
    Vector2 To;
};

/// The share of each pixel that a shape covers, from 0 to 255, in rows from the top down.
struct Coverage {
    const uint8_t* Pixels;
    int Width;
    int Height;
    int Stride; ///< The number of bytes from one row to the next.
    int Left; ///< The place of the left edge, where the outline's x is 0.
    int Top; ///< The height of the upper edge.

    int At(int x, int y) const { return x < 0 || y < 0 || x >= Width || y >= Height ? 0 : Pixels[y * Stride + x]; }
};

/// A picture that tells for each pixel how far it is from the edge of a shape, so that the shape can be drawn sharply
/// in any size: 0.5 at the edge, and 1 inside and 0 outside at a distance of `spread` pixels. It goes on for `spread`
/// pixels beyond the shape on all sides. The shape can be made stronger by a part of a pixel.
class DistanceField final {
public:
    DistanceField(const Coverage& shape, const std::vector<OutlinePiece>& outline, int spread, float stronger);

    int Width;
    int Height;
    std::vector<uint8_t> Pixels; ///< The rows go from the top down.

private:
    void Measure(const OutlinePiece& piece, const Coverage& shape, int spread, std::vector<float>& distances) const;
};

} // namespace Engine
