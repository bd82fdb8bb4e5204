/*
 * Offers drawing by hand on top of the current display, and does without one: copies and clears
 * then do nothing, and reading gives zeroed pixels. Temporary targets come from a list of free
 * ones and return to it through the deleter of their shared pointer.
 */
#include "engine/view/Graphics.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/ui/Screen.h"
#include "engine/view/Display.h"
#include "engine/view/gl/GpuTarget.h"
#include "engine/view/gl/ScenePainter.h"

namespace Engine {

namespace {

/// Gives the targets that nobody uses at the moment.
std::vector<std::unique_ptr<RenderTexture>>& FreeTargets()
{
    // The list is never destroyed, as the last targets come back at the very end.
    static auto* const targets = new std::vector<std::unique_ptr<RenderTexture>>;
    return *targets;
}
constexpr size_t MAX_FREE_TARGETS = 16;

// Takes ownership of the target again. When the list is full, the one that has been free the
// longest is destroyed to make room.
void GiveBack(RenderTexture* target)
{
    auto& targets = FreeTargets();
    if (targets.size() == MAX_FREE_TARGETS)
        targets.erase(targets.begin());
    targets.emplace_back(target);
}

} // namespace

bool Graphics::IsDrawing() { return Display::Current() != nullptr; }

bool Graphics::HasShader(std::string_view name) { return !ShaderLibrary::TextOf(name).empty(); }

void Graphics::Blit(const Texture& source, RenderTexture& destination, const Material* material, int pass)
{
    if (Display* display = Display::Current())
        display->Painter().Blit(source, destination, material, pass);
}

void Graphics::Clear(RenderTexture& target, Color color)
{
    if (!IsDrawing())
        return;
    TargetOnCard(target).Clear(color);
}

std::shared_ptr<RenderTexture> Graphics::Temporary(int width, int height, RenderTexture::Options options)
{
    auto& targets = FreeTargets();
    // A request for a width or height below 1 is matched as 1. A reused target is not cleared
    // here, so its user must draw all of it or clear it first.
    const auto fitting = std::ranges::find_if(targets, [&](const auto& target) {
        return target->Width() == std::max(width, 1) && target->Height() == std::max(height, 1)
            && target->Made() == options;
    });
    if (fitting == targets.end())
        return {new RenderTexture(width, height, options), &GiveBack};
    // Releasing comes before erasing, or erasing the entry would destroy the target.
    RenderTexture* target = fitting->release();
    targets.erase(fitting);
    return {target, &GiveBack};
}

void Graphics::ForgetUnused() { ForgetUnusedTextures(); }

std::shared_ptr<Texture> Graphics::Read(const RenderTexture& source)
{
    std::vector<uint8_t> pixels(static_cast<size_t>(source.Width()) * static_cast<size_t>(source.Height()) * 4);
    if (IsDrawing()) {
        GpuTarget& onCard = TargetOnCard(source);
        onCard.Finish();
        glBindFramebuffer(GL_READ_FRAMEBUFFER, onCard.LatestBuffer());
        // Rows must follow each other without gaps, as the buffer has exactly four bytes for each
        // pixel: 3 by 2 pixels take 24.
        glPixelStorei(GL_PACK_ALIGNMENT, 1);
        glReadPixels(0, 0, source.Width(), source.Height(), GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    }
    auto texture = std::make_shared<Texture>();
    texture->SetPixels(source.Width(), source.Height(), TextureFormat::Color, std::move(pixels));
    return texture;
}

std::shared_ptr<Texture> Graphics::ReadScreen()
{
    if (const Display* display = Display::Current())
        return display->Picture();
    // Without a display this target is never drawn, and Read gives transparent black in the
    // screen's size.
    return Read(RenderTexture(Screen::Width(), Screen::Height()));
}

} // namespace Engine
