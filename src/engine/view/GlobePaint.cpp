/*
 * Paints a globe by sampling noise in space instead of on a flat picture. The place on the skin
 * becomes a direction from the centre, which is scaled and moved by the seed, and each pattern
 * turns noise at that point into shares for blending the part's three colours. Speckle gives
 * random values at whole coordinates, Hills blends them smoothly, Turbulence sums several sizes of
 * Hills, and Stir bends places before they are sampled. The same part and place give the same
 * colour, which is opaque for each pattern.
 */
#include "engine/view/GlobePaint.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/view/SmoothStep.h"

namespace Engine {

namespace {

float Speckle(int x, int y, int z)
{
    // Unsigned numbers wrap on overflow, so negative cells work too. The lowest 24 bits fit a
    // float exactly, and dividing by their largest value gives 0 to 1 with both ends.
    uint32_t hash = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u
        + static_cast<uint32_t>(z) * 2147483647u;
    hash = (hash ^ (hash >> 13)) * 1274126177u;
    hash = (hash ^ (hash >> 15)) * 2246822519u;
    return static_cast<float>((hash ^ (hash >> 16)) & 0xffffff) / 16777215.0f;
}

/// Gives soft hills between 0 and 1 in space. A pattern cut out of them has neither seam nor poles.
float Hills(Vector3 at)
{
    // Rounding goes down, not towards zero, so that the share within a cell stays between 0 and 1:
    // -0.3 lies in cell -1 at 0.7. A plain cast would give cell 0 at -0.3 and break the hills
    // around zero.
    const int x = static_cast<int>(std::floor(at.x)), y = static_cast<int>(std::floor(at.y)),
              z = static_cast<int>(std::floor(at.z));
    const float across = SmoothStep(0.0f, 1.0f, at.x - static_cast<float>(x));
    const float up = SmoothStep(0.0f, 1.0f, at.y - static_cast<float>(y));
    const float ahead = SmoothStep(0.0f, 1.0f, at.z - static_cast<float>(z));
    const auto row = [&](int j, int k) { return Lerp(Speckle(x, j, k), Speckle(x + 1, j, k), across); };
    const auto layer = [&](int k) { return Lerp(row(y, k), row(y + 1, k), up); };
    return Lerp(layer(z), layer(z + 1), ahead);
}

float Turbulence(Vector3 at, int octaves = 5)
{
    // Each round adds finer hills at half the weight, and dividing by the sum of weights keeps the
    // result between 0 and 1. Three octaves weigh 0.5 + 0.25 + 0.125 = 0.875. At least one octave
    // is needed, or this divides zero by zero.
    float sum = 0.0f, weight = 0.5f, whole = 0.0f;
    for (; octaves > 0; --octaves, weight *= 0.5f, at = at * 2.03f + Vector3(17.1f, 5.3f, 9.7f)) {
        sum += weight * Hills(at);
        whole += weight;
    }
    return sum / whole;
}

/// Moves places as if somebody had stirred the paint.
Vector3 Stir(Vector3 at)
{
    const Vector3 stirred{Turbulence(at, 3), Turbulence(at + Vector3(5.2f, 1.3f, 8.1f), 3),
                          Turbulence(at + Vector3(2.7f, 9.4f, 3.3f), 3)};
    // Taking 0.5 away centres the push, so a place moves by at most 1.6 either way on each axis.
    return at + (stirred - Vector3::ONE * 0.5f) * 3.2f;
}

} // namespace

Color PaintGlobe(const PaintPart& part, Vector2 at)
{
    const float around = at.x * 2.0f * std::numbers::pi_v<float>;
    // The height runs from -90 to 90 degrees in radians, so 0.5 is the equator. At the poles the
    // cosine is zero and all places around meet in one point.
    const float height = (at.y - 0.5f) * std::numbers::pi_v<float>;
    const Vector3 facing{std::cos(height) * std::cos(around), std::sin(height), std::cos(height) * std::sin(around)};
    const float seed = static_cast<float>(part.Seed) * 13.7f;
    const Vector3 place = facing * (1.6f * part.Scale) + Vector3(seed, seed * 0.7f, -seed);
    const Color ground = part.Color, paint = part.OtherColor, light = part.LightColor;

    switch (part.Pattern) {
    case PaintPattern::Stripes: {
        // Flames burn around a leaning axis.
        const float along =
            Dot(facing, Vector3(0.35f, 0.88f, 0.32f)) * 2.1f * part.Scale + (Turbulence(place * 2.2f) - 0.5f) * 0.55f;
        // The distance to the nearest whole number is 0 to 0.5, so there is a flame at each whole
        // number. It goes from light at its core to the second colour, and from 0.23 on there is
        // only ground.
        const float away = std::abs(along - std::round(along));
        const Color flame = Lerp(light, paint, SmoothStep(0.035f, 0.10f, away));
        return Lerp(flame, ground * (0.7f + 0.6f * Turbulence(place * 3.0f, 3)), SmoothStep(0.15f, 0.23f, away))
            .WithAlpha(1.0f);
    }
    case PaintPattern::Cracks: {
        const float crack = std::abs(Turbulence(place * 1.5f) - 0.5f);
        const float heat = SmoothStep(0.35f, 0.65f, Turbulence(place * 1.1f + Vector3::ONE * 31.0f, 3));
        // The width is 0.012 to 0.062, which stays above the 0.006 where the blend below begins.
        const float width = 0.012f + 0.05f * heat;
        const Color glow = Lerp(light, paint, SmoothStep(0.003f, 0.014f, crack));
        return Lerp(glow, ground * (0.6f + 0.8f * Turbulence(place * 4.0f, 3)), SmoothStep(0.006f, width, crack))
            .WithAlpha(1.0f);
    }
    case PaintPattern::Stars: {
        const float cloud = Turbulence(Stir(place));
        const Color sky =
            Lerp(Lerp(ground, paint, SmoothStep(0.42f, 0.66f, cloud)), light, SmoothStep(0.62f, 0.9f, cloud));
        // Each cell of space has one star at most, somewhere inside.
        const Vector3 cells = facing * 12.0f + Vector3::ONE * 40.0f;
        // The cells lie between 28 and 52, so the cast rounds down. They come from the direction
        // alone, so Scale does not change the stars' size.
        const int x = static_cast<int>(cells.x), y = static_cast<int>(cells.y), z = static_cast<int>(cells.z);
        const auto somewhere = [&](int salt) { return 0.3f + 0.4f * Speckle(x + salt * 101 + part.Seed, y, z); };
        const Vector3 star{static_cast<float>(x) + somewhere(1), static_cast<float>(y) + somewhere(2),
                           static_cast<float>(z) + somewhere(3)};
        // The third power makes big stars rare: a speckle of 0.5 gives 0.1075, and only 1 gives
        // 0.37.
        const float size = 0.07f + 0.3f * std::pow(Speckle(x, y + part.Seed, z), 3.0f);
        return Lerp(light, sky, SmoothStep(size * 0.4f, size, (cells - star).Length())).WithAlpha(1.0f);
    }
    case PaintPattern::Marble: {
        const Vector3 stirred = Stir(place);
        const float smoke = Turbulence(stirred);
        const Color stone = Lerp(ground, paint, SmoothStep(0.36f, 0.62f, smoke));
        // A vein runs where this noise is near 0.52 and ends 0.035 away from it. It fades out
        // where there is little smoke.
        const float vein =
            1.0f - SmoothStep(0.0f, 0.035f, std::abs(Turbulence(stirred + Vector3::ONE * 7.0f, 4) - 0.52f));
        return Lerp(stone, light, 0.55f * vein * SmoothStep(0.35f, 0.6f, smoke)).WithAlpha(1.0f);
    }
    default:
        // The share stays between 0.35 and 0.85, so neither colour is seen pure.
        return Lerp(ground, paint, 0.35f + 0.5f * Turbulence(place * 0.8f, 3)).WithAlpha(1.0f);
    }
}

} // namespace Engine
