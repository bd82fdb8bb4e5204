/*
 * Fits a sprite to its whole texture unless a part was declared, and adds the trimmed edges back
 * for its full size.
 */
#include "engine/picture/Sprite.h"

namespace Engine {

Sprite::Sprite(std::shared_ptr<Engine::Texture> texture)
    : Texture(std::move(texture))
{
    Sprite::OnLoaded();
}

Rect Sprite::UntrimmedRect() const
{
    return {TextureRect.x - Trimmed.x, TextureRect.y - Trimmed.y, TextureRect.width + Trimmed.x + Trimmed.z,
            TextureRect.height + Trimmed.y + Trimmed.w};
}

bool Sprite::Read(std::string_view picture)
{
    Texture = std::make_shared<Engine::Texture>();
    const bool isRead = Texture->Read(picture);
    OnLoaded();
    return isRead;
}

void Sprite::OnLoaded()
{
    // A width of 0 stands for no declared part; any other rectangle stays.
    if (Texture && TextureRect.width == 0.0f)
        TextureRect = {0.0f, 0.0f, Texture->Size().x, Texture->Size().y};
}

} // namespace Engine
