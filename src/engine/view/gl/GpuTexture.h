#pragma once

#include <cstdint>

#include "engine/picture/Texture.h"
#include "engine/view/gl/GlObject.h"

namespace Engine {

/// What a `Texture` has on the graphics card.
struct GpuTexture {
    virtual ~GpuTexture() = default;

    GlTexture Texture;
    uint32_t Version = 0; ///< of the texture, when it was brought here
    uint32_t LatestRound = 0; ///< in which it was drawn: see `ForgetUnusedTextures`
};

/// Brings the texture to the card when it is not there or has changed. Null: white.
const GpuTexture& OnCard(const Texture* texture);

/// Takes those from the card that were not drawn since the last call. They come back when they are.
void ForgetUnusedTextures();

} // namespace Engine
