#pragma once

#include <memory>

#include "engine/picture/Material.h"
#include "engine/picture/Sprite.h"

namespace UISystem {

/// Lets a material show a sprite, which may be a part of a larger picture.
void ShowSprite(Engine::Material& material, const Engine::Sprite& sprite);

} // namespace UISystem
