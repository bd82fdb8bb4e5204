#pragma once

#include "engine/base/Color.h"
#include "engine/view/RenderTexture.h"
#include "engine/view/gl/GpuTexture.h"

namespace Engine {

/// The part of a `RenderTexture` that is on the card: the texture, and several samples a pixel on which cameras draw
/// where edges are to be smooth. The picture is copied from one to the other only when somebody needs it there.
class GpuTarget final : public GpuTexture {
public:
    GpuTarget(const RenderTexture& made);

    /// Makes the target ready for a camera, which draws on top of the picture unless it clears all of it.
    void BeginCamera(bool keepsPicture);
    void Clear(Color color);
    /// Copies the picture of a target of the same size and kind.
    void CopyFrom(const GpuTarget& other);
    /// Makes the texture itself ready for something that covers all of it.
    void BeginCopy();
    void EndCopy() { _hasOldMips = true; }

    /// Brings everything into the texture, which others are about to read.
    void Finish();
    /// Gives the buffer that holds the picture now, for a copy. Pixels can be read from it after `Finish`.
    uint32_t LatestBuffer() const { return (_isInSamples ? _samples : _copyBuffer).Id(); }

    /// Writes down how far away things were to the last camera, as a texture of the same size.
    void CopyDepth(GlTexture& picture) const;

private:
    void AddDepth(const GlFramebuffer& buffer, GlRenderbuffer& depth, int samples) const;
    void MakeSamples();
    void Copy(uint32_t from, uint32_t to) const;

    int _width;
    int _height;
    RenderTexture::Options _options;

    GlFramebuffer _copyBuffer;
    GlRenderbuffer _copyDepth; ///< The buffer is made once a camera draws there.
    GlFramebuffer _samples;
    int _sampleCount = 0; ///< The number of samples that the buffers were made with.
    GlRenderbuffer _colors;
    GlRenderbuffer _depth;
    bool _isInSamples = false; ///< The picture is in the samples, and no more in the texture.
    bool _hasOldMips = false;
};

GpuTarget& TargetOnCard(const RenderTexture& target);

} // namespace Engine
