#pragma once

#include <memory>

#include "engine/picture/Texture.h"

namespace Engine {

/// A texture that cameras and image effects draw into, and others then show. Where nothing is drawn it only has its
/// size.
class RenderTexture final : public Texture {
public:
    struct Options {
        /// The texture holds 16-bit floats instead of bytes, and so colours brighter than the screen.
        bool IsHalfFloat = false;
        bool HasMips = false; ///< The texture has smaller copies, which are made anew after each drawing.

        friend bool operator==(const Options&, const Options&) = default;
    };

    RenderTexture(int width, int height)
        : RenderTexture(width, height, Options())
    {
    }
    RenderTexture(int width, int height, Options options);

    const Options& Made() const { return _options; }
    /// Gives the number of copies in all sizes, which is 1 without smaller ones.
    int MipCount() const;

private:
    Options _options;
};

} // namespace Engine
