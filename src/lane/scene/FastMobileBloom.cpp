#include "lane/scene/FastMobileBloom.h"

#include "engine/view/Graphics.h"

using namespace Engine;

namespace Gameplay {

namespace {

enum Pass { TakeBright, BlurDown, BlurUp, AddBack };

} // namespace

void FastMobileBloom::OnRenderImage(RenderTexture& source, RenderTexture& destination)
{
    if (!fastBloomMaterial) {
        Graphics::Blit(source, destination);
        return;
    }
    Material& material = *fastBloomMaterial;
    material.SetFloat("_Spread", blurSize);
    material.SetVector("_ThresholdParams", {1.0f, -threshold, 0.0f, 0.0f});
    auto glow = Graphics::Temporary(source.Width() / 4, source.Height() / 4, source.Made());
    Graphics::Blit(source, *glow, &material, TakeBright);
    const auto blurInto = [&](int width, int height, Pass pass) {
        auto next = Graphics::Temporary(width, height, source.Made());
        Graphics::Blit(*glow, *next, &material, pass);
        glow = std::move(next);
    };
    for (int i = 1; i < blurIterations; ++i)
        blurInto(glow->Width() / 2, glow->Height() / 2, BlurDown);
    for (int i = 1; i < blurIterations; ++i)
        blurInto(glow->Width() * 2, glow->Height() * 2, BlurUp);
    material.SetFloat("_BloomIntensity", intensity);
    material.SetTexture("_BloomTex", glow);
    Graphics::Blit(source, destination, &material, AddBack);
    material.SetTexture("_BloomTex", nullptr); // The picture is lent for this frame only.
}

void FastMobileBloomEnabler::OnUpdate()
{
    if (_mobileBloom)
        _mobileBloom->SetEnabled(_mobileBloom->intensity > 0.0f);
}

} // namespace Gameplay
