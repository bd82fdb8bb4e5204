/*
 * Shows a sprite through a material's texture scale and offset.
 */
#include "ui/widgets/SpriteMaterial.h"

using Engine::Vector2;

namespace UISystem {

void ShowSprite(Engine::Material& material, const Engine::Sprite& sprite)
{
    if (!sprite.Texture)
        return;
    const Vector2 whole{static_cast<float>(sprite.Texture->Width()), static_cast<float>(sprite.Texture->Height())};
    const Engine::Rect& part = sprite.TextureRect;
    material.SetTexture("_MainTex", sprite.Texture);
    // Shares of the whole texture: a part 256 wide at x 512 of 1024 gives scale 0.25 and offset
    // 0.5.
    material.SetTextureScale("_MainTex", {part.width / whole.x, part.height / whole.y});
    material.SetTextureOffset("_MainTex", {part.x / whole.x, part.y / whole.y});
}

} // namespace UISystem
