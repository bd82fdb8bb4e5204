#pragma once

#include <memory>

#include "engine/base/Geometry.h"
#include "engine/picture/Texture.h"
#include "engine/scene/Fields.h"

namespace Engine {

/// A part of a texture. Its file is a picture, or data that names one. All values are in pixels of the texture, from
/// its lower left corner on.
class Sprite final : public Asset {
public:
    Sprite() = default;
    /// Makes a sprite of the whole texture.
    explicit Sprite(std::shared_ptr<Engine::Texture> texture);

    std::shared_ptr<Engine::Texture> Texture;
    Rect TextureRect; ///< The part that the texture holds of the sprite.
    Vector4 Trimmed; ///< The empty edges that were cut off: left, bottom, right, top.
    Vector4 Border; ///< The edges that keep their width when the sprite is stretched: left, bottom, right, top.
    Vector2 Pivot{0.5f, 0.5f}; ///< The sprite's middle in the world, as shares of its size.
    float PixelsPerMetre = 100.0f;

    /// Gives the rectangle with the edges that were cut off.
    Rect UntrimmedRect() const;
    Vector2 Size() const { return UntrimmedRect().Size(); }

    bool Read(std::string_view picture) override;
    void OnLoaded() override;

    FIELDS(FIELD(Texture), FIELD(TextureRect), FIELD(Trimmed), FIELD(Border), FIELD(Pivot), FIELD(PixelsPerMetre))
};

} // namespace Engine
