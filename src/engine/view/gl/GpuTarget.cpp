/*
 * Keeps the picture of a render texture in a plain texture and, where edges are smoothed, in
 * buffers with several samples a pixel. `_isInSamples` tells which of the two holds the latest
 * picture, and `_hasOldMips` that it changed since the smaller copies were made. `BeginCamera`
 * chooses where a camera draws, and `Finish` has to run before the texture is read. `TargetOnCard`
 * makes the whole object anew when the current context does not know its texture.
 */
#include "engine/view/gl/GpuTarget.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/view/Graphics.h"

namespace Engine {

GpuTarget::GpuTarget(const RenderTexture& made)
    : _width(made.Width())
    , _height(made.Height())
    , _options(made.Made())
    , _copyBuffer(GlFramebuffer::Make())
{
    Version = made.Version();
    Texture = GlTexture::Make();
    glBindTexture(GL_TEXTURE_2D, Texture.Id());
    glTexImage2D(GL_TEXTURE_2D, 0, _options.IsHalfFloat ? GL_RGBA16F : GL_RGBA8, _width, _height, 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, _options.HasMips ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // The target may be asked for in the middle of another one's picture.
    GLint drawnOn = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &drawnOn);
    glBindFramebuffer(GL_FRAMEBUFFER, _copyBuffer.Id());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Texture.Id(), 0);
    glClearColor(0.0f, 0.0f, 0.0f, 0.0f);
    glClear(GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(drawnOn));
}

// Leaves `buffer` bound, which `MakeSamples` relies on when it attaches the colours afterwards.
// Zero samples give plain storage, which fits the texture in `_copyBuffer`.
void GpuTarget::AddDepth(const GlFramebuffer& buffer, GlRenderbuffer& depth, int samples) const
{
    depth = GlRenderbuffer::Make();
    glBindRenderbuffer(GL_RENDERBUFFER, depth.Id());
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, _width, _height);
    glBindFramebuffer(GL_FRAMEBUFFER, buffer.Id());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth.Id());
}

void GpuTarget::MakeSamples()
{
    GLint most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    // The wanted number is remembered, not the one the card allows. With 16 wanted and 8 possible
    // the buffers get 8, but `BeginCamera` compares 16 with 16 and does not make them again for
    // each camera.
    _sampleCount = Graphics::Costs.Samples;
    const GLint samples = std::min(_sampleCount, most);
    _samples = GlFramebuffer::Make();
    _colors = GlRenderbuffer::Make();
    glBindRenderbuffer(GL_RENDERBUFFER, _colors.Id());
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, _options.IsHalfFloat ? GL_RGBA16F : GL_RGBA8, _width,
                                     _height);
    AddDepth(_samples, _depth, samples);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _colors.Id());
}

// Both rectangles are the same, as a copy out of several samples may not change the size. The
// bindings for reading and drawing stay changed afterwards, and an enabled scissor test cuts the
// copy.
void GpuTarget::Copy(uint32_t from, uint32_t to) const
{
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glBlitFramebuffer(0, 0, _width, _height, 0, 0, _width, _height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void GpuTarget::BeginCamera(bool keepsPicture)
{
    // Targets with smaller copies are smooth by themselves.
    if (Graphics::Costs.Samples > 1 && !_options.HasMips) {
        if (!_samples.IsGood() || _sampleCount != Graphics::Costs.Samples) {
            // The picture may be in the old samples alone, so it is brought into the texture
            // before new buffers replace them. This also clears `_isInSamples`, so the copy below
            // fills the new samples when the picture is kept.
            Finish();
            MakeSamples();
        }
        // When the samples already hold the latest picture, the next camera goes on there without
        // a copy.
        if (!_isInSamples && keepsPicture)
            Copy(_copyBuffer.Id(), _samples.Id());
        _isInSamples = true;
        glBindFramebuffer(GL_FRAMEBUFFER, _samples.Id());
        return;
    }
    // The picture may still be in samples from a camera that drew before the setting was lowered.
    if (keepsPicture)
        Finish();
    _isInSamples = false;
    _hasOldMips = true;
    if (!_copyDepth.IsGood())
        AddDepth(_copyBuffer, _copyDepth, 0);
    glBindFramebuffer(GL_FRAMEBUFFER, _copyBuffer.Id());
}

void GpuTarget::Finish()
{
    if (_isInSamples) {
        // The target may be asked for in the middle of another one's picture.
        GLint drawnOn = 0;
        glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &drawnOn);
        const bool isCut = glIsEnabled(GL_SCISSOR_TEST);
        // The scissor test would limit the copy to the part that a camera is drawing just now.
        glDisable(GL_SCISSOR_TEST);
        Copy(_samples.Id(), _copyBuffer.Id());
        if (isCut)
            glEnable(GL_SCISSOR_TEST);
        glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(drawnOn));
        _isInSamples = false;
        _hasOldMips = true;
    }
    if (_options.HasMips && _hasOldMips) {
        glBindTexture(GL_TEXTURE_2D, Texture.Id());
        glGenerateMipmap(GL_TEXTURE_2D);
        _hasOldMips = false;
    }
}

// Depth can only be copied between equal formats and with `GL_NEAREST`, so the texture has the
// format that `AddDepth` uses. The scissor test has to be off for a whole picture, as it is when
// `ScenePainter::Draw` calls this.
void GpuTarget::CopyDepth(GlTexture& picture) const
{
    picture = GlTexture::Make();
    glBindTexture(GL_TEXTURE_2D, picture.Id());
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH24_STENCIL8, _width, _height, 0, GL_DEPTH_STENCIL, GL_UNSIGNED_INT_24_8,
                 nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    const GlFramebuffer buffer = GlFramebuffer::Make();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, LatestBuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, buffer.Id());
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_TEXTURE_2D, picture.Id(), 0);
    glBlitFramebuffer(0, 0, _width, _height, 0, 0, _width, _height, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
}

void GpuTarget::Clear(Color color)
{
    // The picture is left where it is, as the next camera goes on there.
    glBindFramebuffer(GL_FRAMEBUFFER, LatestBuffer());
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
    _hasOldMips = true;
}

// Takes the other picture from wherever it is, and puts it into the texture. The samples here are
// out of date from then on, so the flag must not point to them.
void GpuTarget::CopyFrom(const GpuTarget& other)
{
    Copy(other.LatestBuffer(), _copyBuffer.Id());
    _isInSamples = false;
    _hasOldMips = true;
}

void GpuTarget::BeginCopy()
{
    // A picture in the samples is given up without a copy, as the whole texture is about to be
    // covered. `EndCopy` has to follow, or `Finish` would not renew the smaller copies.
    _isInSamples = false;
    glBindFramebuffer(GL_FRAMEBUFFER, _copyBuffer.Id());
    glViewport(0, 0, _width, _height);
}

GpuTarget& TargetOnCard(const RenderTexture& target)
{
    // The cast holds because `OnCard` for textures sends render textures here before it makes a
    // cast of its own.
    auto* onCard = static_cast<GpuTarget*>(target.Uploaded.get());
    if (onCard && onCard->Texture.IsGood())
        return *onCard;
    const auto made = std::make_shared<GpuTarget>(target);
    target.Uploaded = made;
    return *made;
}

} // namespace Engine
