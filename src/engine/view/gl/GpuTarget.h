#pragma once

#include "engine/view/RenderTexture.h"
#include "engine/view/gl/GpuTexture.h"

namespace Engine {

/// What a `RenderTexture` has on the card: the texture, and what cameras draw on before it gets there. That has several
/// samples a pixel, so that edges are smooth.
class GpuTarget final : public GpuTexture {
public:
    GpuTarget(const RenderTexture& made);

    /// For a camera, on top of what the texture holds.
    void BeginCamera();
    /// The texture holds the picture now.
    void EndCamera();
    /// Straight into the texture, for a picture made from another one.
    void BeginCopy();
    void EndCopy();

    uint32_t CopyBuffer() const { return _copyBuffer.Id(); }

    /// Takes down how far away things were to the last camera, as a texture of the same size.
    void CopyDepth(GlTexture& picture) const;

private:
    void MakeSamples();

    int _width;
    int _height;
    RenderTexture::Options _options;

    GlFramebuffer _copyBuffer;
    GlFramebuffer _samples;
    int _sampleCount = 0; ///< they were made with
    GlRenderbuffer _colors;
    GlRenderbuffer _depth;
    bool _hasOlderSamples = true; ///< the texture was changed otherwise since
};

GpuTarget& TargetOnCard(const RenderTexture& target);

} // namespace Engine
