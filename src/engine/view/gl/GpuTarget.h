#pragma once

#include "engine/base/Color.h"
#include "engine/view/RenderTexture.h"
#include "engine/view/gl/GpuTexture.h"

namespace Engine {

/// What a `RenderTexture` has on the card: the texture, and several samples a pixel on which cameras draw where edges
/// are to be smooth. The picture is copied from one to the other only when somebody needs it there.
class GpuTarget final : public GpuTexture {
public:
    GpuTarget(const RenderTexture& made);

    /// For a camera, on top of what is there unless it clears all of it.
    void BeginCamera(bool keepsPicture);
    void Clear(Color color);
    /// From one of the same size and kind.
    void CopyFrom(const GpuTarget& other);
    /// Straight into the texture, for what covers all of it.
    void BeginCopy();
    void EndCopy() { _hasOldMips = true; }

    /// Brings everything into the texture, which others are about to read.
    void Finish();
    /// What holds the picture now, for a copy. Pixels can be read from it after `Finish`.
    uint32_t LatestBuffer() const { return (_isInSamples ? _samples : _copyBuffer).Id(); }

    /// Takes down how far away things were to the last camera, as a texture of the same size.
    void CopyDepth(GlTexture& picture) const;

private:
    void AddDepth(const GlFramebuffer& buffer, GlRenderbuffer& depth, int samples) const;
    void MakeSamples();
    void Copy(uint32_t from, uint32_t to) const;

    int _width;
    int _height;
    RenderTexture::Options _options;

    GlFramebuffer _copyBuffer;
    GlRenderbuffer _copyDepth; ///< once a camera draws there
    GlFramebuffer _samples;
    int _sampleCount = 0; ///< they were made with
    GlRenderbuffer _colors;
    GlRenderbuffer _depth;
    bool _isInSamples = false; ///< the picture, and no more in the texture
    bool _hasOldMips = false;
};

GpuTarget& TargetOnCard(const RenderTexture& target);

} // namespace Engine
