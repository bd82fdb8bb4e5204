/*
 * Brings textures to the card when they are drawn and takes them away after a round without use.
 * `OnCard` hands render textures to their `GpuTarget` and uploads others that are absent, changed
 * or unknown to the current context. It shares `currentRound` and `uploaded` with
 * `ForgetUnusedTextures`, which empties a `GpuTexture` but leaves it with its owner, so the next
 * drawing uploads the pixels again.
 */
#include "engine/view/gl/GpuTexture.h"

#include <epoxy/gl.h>

#include <bit>
#include <vector>

#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/view/Picture.h"
#include "engine/view/RenderTexture.h"
#include "engine/view/gl/GpuTarget.h"

namespace Engine {

namespace {

uint32_t currentRound = 0;
// The pointers are weak so that this list keeps nothing alive: a `GpuTexture` belongs to the
// `Uploaded` of its texture.
std::vector<std::weak_ptr<GpuTexture>> uploaded;

/// Makes a chequered sign that something is missing.
std::vector<uint8_t> Placeholder(int width, int height)
{
    constexpr int FIELD = 8;
    std::vector<uint8_t> pixels;
    pixels.reserve(static_cast<size_t>(width) * static_cast<size_t>(height) * 4);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // Pixel (8, 0) gives 1 + 0, which is odd, and becomes magenta; pixel (8, 8) gives 1 +
            // 1 and becomes white.
            const bool isDark = (x / FIELD + y / FIELD) % 2 != 0;
            const uint8_t other = isDark ? 0 : 255;
            pixels.insert(pixels.end(), {255, other, 255, 255});
        }
    return pixels;
}

/// Answers whether surfaces are sharpened that are seen at a flat angle. Mesa's software renderer walks over every
/// texel that a pixel covers: where a floor meets its horizon that takes minutes.
bool SharpensTilted()
{
    return Device().GraphicsName.find("llvmpipe") == std::string::npos
        && epoxy_has_gl_extension("GL_EXT_texture_filter_anisotropic");
}

bool IsOpaque(const std::vector<uint8_t>& colors)
{
    // Opacity is the last of the four bytes of a pixel, hence the start at 3.
    for (size_t opacity = 3; opacity < colors.size(); opacity += 4)
        if (colors[opacity] != 255)
            return false;
    return true;
}

void Upload(const Texture& texture, const std::vector<uint8_t>& pixels, TextureFormat format)
{
    const bool isAlpha = format == TextureFormat::Alpha;
    texture.IsOpaque = !isAlpha && IsOpaque(pixels);
    // OpenGL expects rows to begin at multiples of four bytes unless told otherwise. A row of 5
    // pixels with one byte each would be read as if it took 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, isAlpha ? GL_R8 : GL_RGBA8, texture.Width(), texture.Height(), 0,
                 isAlpha ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    if (isAlpha) {
        // The single channel arrives as red. It is moved to the opacity and the colour set to
        // white, so shaders can read it like any other texture.
        constexpr GLint WHITE_WITH_ALPHA[] = {GL_ONE, GL_ONE, GL_ONE, GL_RED};
        glTexParameteriv(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_RGBA, WHITE_WITH_ALPHA);
    }
    const bool hasMips = texture.Smooth && !isAlpha;
    if (hasMips)
        glGenerateMipmap(GL_TEXTURE_2D);
    const GLint smooth = texture.Smooth ? GL_LINEAR : GL_NEAREST;
    // A filter that uses smaller copies needs them to exist, otherwise the texture counts as
    // incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasMips ? GL_LINEAR_MIPMAP_LINEAR : smooth);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth);
    const GLint wrap = texture.Repeated ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    if (hasMips && texture.Repeated && SharpensTilted())
        glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY_EXT, 2.0f); // A floor that is seen flatly stays sharp.
}

} // namespace

const GpuTexture& OnCard(const Texture* texture)
{
    static const Texture white(1, 1);
    if (!texture)
        texture = &white;
    if (const auto* drawn = dynamic_cast<const RenderTexture*>(texture)) {
        GpuTarget& target = TargetOnCard(*drawn);
        // The latest picture may still be in the samples, where shaders that read the texture
        // would miss it.
        target.Finish();
        return target;
    }

    auto* onCard = static_cast<GpuTexture*>(texture->Uploaded.get());
    // The round is noted before the early return, so that unchanged textures count as used too.
    if (onCard)
        onCard->LatestRound = currentRound;
    if (onCard && onCard->Texture.IsGood() && onCard->Version == texture->Version())
        return *onCard;
    // An emptied `GpuTexture` is used again, which keeps it from being listed twice.
    if (!onCard) {
        const auto made = std::make_shared<GpuTexture>();
        made->LatestRound = currentRound;
        uploaded.push_back(made);
        texture->Uploaded = made;
        onCard = made.get();
    }
    onCard->Version = texture->Version();
    // A new texture starts with default settings, so no channel order of an earlier alpha format
    // is left over.
    onCard->Texture = GlTexture::Make();
    glBindTexture(GL_TEXTURE_2D, onCard->Texture.Id());
    if (!texture->Pixels().empty()) { // Some textures have pixels of their own, such as letters, which change often.
        Upload(*texture, texture->Pixels(), texture->Format());
        return *onCard;
    }
    const std::optional<std::vector<uint8_t>> pixels = PixelsOf(*texture);
    if (!pixels && !texture->File().empty()) // Other broken textures were told of when they were read.
        Log::Error("The picture {0} is broken", texture->Path);
    // The placeholder has four bytes a pixel, so it goes up as `Color` even when the texture
    // itself is `Alpha`.
    Upload(*texture, pixels ? *pixels : Placeholder(texture->Width(), texture->Height()),
           pixels ? texture->Format() : TextureFormat::Color);
    return *onCard;
}

void ForgetUnusedTextures()
{
    // A texture drawn in round 7 survives the call that ends round 7. If it is not drawn in round
    // 8, the next call empties it. Entries leave the list only when their `GpuTexture` is gone.
    std::erase_if(uploaded, [](const std::weak_ptr<GpuTexture>& one) {
        const std::shared_ptr<GpuTexture> texture = one.lock();
        if (texture && texture->LatestRound != currentRound)
            texture->Texture = {};
        return !texture;
    });
    ++currentRound;
}

} // namespace Engine
