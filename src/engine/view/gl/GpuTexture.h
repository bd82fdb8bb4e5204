#pragma once

#include <cstdint>

#include "engine/picture/Texture.h"
#include "engine/view/gl/GlObject.h"

namespace Engine {

/// The part of a `Texture` that is on the graphics card.
struct GpuTexture {
    virtual ~GpuTexture() = default;

    GlTexture Texture;
    uint32_t Version = 0; ///< The texture's version when it was brought here.
    uint32_t LatestRound = 0; ///< The texture was last drawn in this round of `ForgetUnusedTextures`.
};

/// Brings the texture to the card when it is not there or has changed. Null gives a white one.
const GpuTexture& OnCard(const Texture* texture);

/// Takes textures from the card that were not drawn since the last call. They come back when they are drawn.
void ForgetUnusedTextures();

} // namespace Engine
