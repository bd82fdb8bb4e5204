#pragma once

#include <memory>

#include "engine/picture/Texture.h"

namespace Engine {

/// What cameras and image effects draw into, and others then show. Where nothing is drawn it only has its size.
class RenderTexture final : public Texture {
public:
    struct Options {
        bool IsHalfFloat = false; ///< 16-bit floats in place of bytes: holds what is brighter than the screen
        bool HasMips = false; ///< smaller copies, made anew after each drawing

        friend bool operator==(const Options&, const Options&) = default;
    };

    RenderTexture(int width, int height)
        : RenderTexture(width, height, Options())
    {
    }
    RenderTexture(int width, int height, Options options);

    const Options& Made() const { return _options; }
    /// 1 without smaller copies.
    int MipCount() const;

private:
    Options _options;
};

} // namespace Engine
