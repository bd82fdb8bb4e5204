/*
 * Sizes a drawable texture and counts its mips.
 */
#include "engine/view/RenderTexture.h"

#include <algorithm>
#include <bit>

namespace Engine {

RenderTexture::RenderTexture(int width, int height, Options options)
    : _options(options)
{
    SetSize(std::max(width, 1), std::max(height, 1));
}

int RenderTexture::MipCount() const
{
    // A longer side of 640 gives 10 sizes, from 640 down to 1.
    return _options.HasMips ? std::bit_width(static_cast<unsigned>(std::max(Width(), Height()))) : 1;
}

} // namespace Engine
