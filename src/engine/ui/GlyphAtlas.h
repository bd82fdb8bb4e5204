#pragma once

#include <cstdint>
#include <memory>

#include "engine/base/Geometry.h"
#include "engine/picture/Texture.h"

namespace Engine {

/// Textures that the letters of all fonts share, so that most texts are drawn at once.
class GlyphAtlas final {
public:
    /// Gives the one atlas of a format: one byte a pixel for letters, four for pictures in colour.
    static GlyphAtlas& Shared(TextureFormat format = TextureFormat::Alpha);

    struct Picture {
        std::shared_ptr<Engine::Texture> Texture;
        Rect Part; ///< The part of the texture, from 0 to 1 from the lower left corner.
    };
    /// Adds a picture. Its rows go from the top down, and `stride` bytes lie between the starts of two rows.
    Picture Add(const uint8_t* pixels, int width, int height, int stride);

private:
    explicit GlyphAtlas(TextureFormat format)
        : _format(format)
        , _size(format == TextureFormat::Alpha ? 1024 : 512)
    {
    }

    const TextureFormat _format;
    const int _size; ///< The size of a page, which goes to the card anew with each picture in it.
    std::shared_ptr<Texture> _page; ///< The page that is being filled.
    int _x = 0;
    int _y = 0;
    int _rowHeight = 0;
};

} // namespace Engine
