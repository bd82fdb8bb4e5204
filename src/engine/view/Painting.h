#pragma once

#include "engine/base/Color.h"
#include "engine/base/List.h"
#include "engine/picture/Texture.h"
#include "engine/scene/Fields.h"

namespace Engine {

enum class PaintShape {
    Box,
    Disc, ///< A disc as wide and high as `Size`.
    Star, ///< A star of `Count` points. Three make a triangle that points up.
    Ball, ///< A round and glossy ball, with its pattern wound around it.
    Globe, ///< The skin of a ball laid flat, twice as wide as high, for the material of a round mesh.
    Sign, ///< A sign or an emoji, as `Engine::Sign` knows them.
};

/// Says how `Color` and `OtherColor` share a shape.
enum class PaintPattern {
    Plain, ///< The colour goes from `OtherColor` below to `Color` above.
    Stripes, ///< There are `Count` pairs of stripes, one above the other.
    Boards, ///< There are `Count` wooden boards beside each other, with grain.
    Marble,
    Speckles,
    Cracks, ///< Cracks glow in the ground. They and the stars are for globes.
    Stars,
};

/// One layer of paint. Lengths are in pixels, from the lower left corner.
struct PaintPart {
    PaintShape Shape = PaintShape::Box;
    Vector2 Position{-1.0f, -1.0f}; ///< The place of the layer's middle. Below 0 it is the middle of the picture.
    Vector2 Size; ///< The size of the layer. With 0 it is that of the picture.
    float Rotation = 0.0f; ///< The turn in degrees, against the clock.
    float Rounding = 0.0f; ///< The radius of the corners.
    float Ring = 0.0f; ///< The width of a ring's line, or 0 for a filled shape.
    float Softness = 1.0f; ///< The pixels over which the edge fades.

    PaintPattern Pattern = PaintPattern::Plain;
    Engine::Color Color = Engine::Color::WHITE;
    Engine::Color OtherColor = Engine::Color::CLEAR; ///< A clear colour here stands for `Color`.
    int Count = 5;
    Engine::Color LightColor = Engine::Color::WHITE; ///< The colour of veins, cracks and stars on a globe.
    float Scale = 1.0f; ///< How often the pattern of a globe repeats.
    int Seed = 0; ///< Another number gives a globe another skin.
    std::string Sign; ///< A name such as "crown", or an emoji, whose colours are then multiplied with `Color`.

    // --- Outline and shadow behind the part, whatever its shape
    float Outline = 0.0f; ///< The width of the outline.
    Engine::Color OutlineColor = Engine::Color::WHITE;
    float ShadowDown = 0.0f;
    float ShadowBlur = 0.0f; ///< The softness of the shadow. Without a way down it is a glow.
    Engine::Color ShadowColor{0.0f, 0.0f, 0.0f, 0.5f};

    FIELDS(FIELD(Shape), FIELD(Position), FIELD(Size), FIELD(Rotation), FIELD(Rounding), FIELD(Ring), FIELD(Softness),
           FIELD(Pattern), FIELD(Color), FIELD(OtherColor), FIELD(Count), FIELD(LightColor), FIELD(Scale), FIELD(Seed),
           FIELD(Sign), FIELD(Outline), FIELD(OutlineColor), FIELD(ShadowDown), FIELD(ShadowBlur), FIELD(ShadowColor))
};

/// A texture that its file describes layer by layer instead of holding pixels.
class Painting final : public Texture {
public:
    Vector2 Resolution{256.0f, 256.0f};
    List<PaintPart> Parts;
    /// The finished picture, where somebody has painted it before. The parts then don't count.
    std::shared_ptr<Texture> Painted;

    /// Gives the pixels, in rows from the bottom up. They are made when they are first drawn, and not kept.
    std::vector<uint8_t> Paint() const;

    void OnLoaded() override;

    FIELDS(FIELD(Resolution), FIELD(Parts), OPTIONAL(Painted), FIELD(Smooth), FIELD(Repeated))
};

} // namespace Engine
