#pragma once

#include "engine/base/Color.h"
#include "engine/base/List.h"
#include "engine/picture/Texture.h"
#include "engine/scene/Fields.h"

namespace Engine {

enum class PaintShape {
    Box,
    Disc, ///< as wide and high as `Size`
    Star, ///< of `Count` points; three make a triangle that points up
    Ball, ///< round and glossy, with its pattern wound around it
    Globe, ///< the skin of a ball laid flat, twice as wide as high: for the material of a round mesh
    Sign, ///< a sign or an emoji: see `Engine::Sign`
};

/// How `Color` and `OtherColor` share a shape.
enum class PaintPattern {
    Plain, ///< from `OtherColor` below to `Color` above
    Stripes, ///< `Count` pairs of them, one above the other
    Boards, ///< `Count` wooden boards beside each other, with grain
    Marble,
    Speckles,
    Cracks, ///< that glow in the ground; of globes, like the next
    Stars,
};

/// One layer of paint. Lengths are pixels, from the lower left corner.
struct PaintPart {
    PaintShape Shape = PaintShape::Box;
    Vector2 Position{-1.0f, -1.0f}; ///< of its middle; below 0 that of the picture
    Vector2 Size; ///< 0 for that of the picture
    float Rotation = 0.0f; ///< degrees, against the clock
    float Rounding = 0.0f; ///< radius of its corners
    float Ring = 0.0f; ///< width of its line; 0 for a filled shape
    float Softness = 1.0f; ///< over which its edge fades

    PaintPattern Pattern = PaintPattern::Plain;
    Engine::Color Color = Engine::Color::WHITE;
    Engine::Color OtherColor = Engine::Color::CLEAR; ///< clear stands for `Color`
    int Count = 5;
    Engine::Color LightColor = Engine::Color::WHITE; ///< of veins, cracks and stars on a globe
    float Scale = 1.0f; ///< how often the pattern of a globe repeats
    int Seed = 0; ///< another number gives a globe another skin
    std::string Sign; ///< "crown", or an emoji; its colours are then times `Color`

    // Behind the part, whatever its shape.
    float Outline = 0.0f; ///< width
    Engine::Color OutlineColor = Engine::Color::WHITE;
    float ShadowDown = 0.0f;
    float ShadowBlur = 0.0f; ///< without a way down it is a glow
    Engine::Color ShadowColor{0.0f, 0.0f, 0.0f, 0.5f};

    FIELDS(FIELD(Shape), FIELD(Position), FIELD(Size), FIELD(Rotation), FIELD(Rounding), FIELD(Ring), FIELD(Softness),
           FIELD(Pattern), FIELD(Color), FIELD(OtherColor), FIELD(Count), FIELD(LightColor), FIELD(Scale), FIELD(Seed),
           FIELD(Sign), FIELD(Outline), FIELD(OutlineColor), FIELD(ShadowDown), FIELD(ShadowBlur), FIELD(ShadowColor))
};

/// A texture that its file describes layer by layer in place of holding pixels.
class Painting final : public Texture {
public:
    Vector2 Resolution{256.0f, 256.0f};
    List<PaintPart> Parts;
    std::shared_ptr<Texture> Painted; ///< its picture, where somebody has painted it before; the parts then don't count

    /// The pixels, rows from the bottom up. They are made when they are first drawn, and not kept.
    std::vector<uint8_t> Paint() const;

    void OnLoaded() override;

    FIELDS(FIELD(Resolution), FIELD(Parts), OPTIONAL(Painted), FIELD(Smooth), FIELD(Repeated))
};

} // namespace Engine
