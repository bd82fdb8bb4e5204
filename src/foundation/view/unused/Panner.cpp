/*
 * Moves texture offsets of the material on the same object's renderer by Speed times the fixed
 * time step.
 */
#include "foundation/view/unused/Panner.h"

#include "engine/base/Clock.h"
#include "engine/view/Renderer.h"

namespace Toolbox::Rendering {

void Panner::OnFixedUpdate()
{
    auto* renderer = Owner()->FindBehaviour<Engine::Renderer>();
    if (!renderer || !renderer->SharedMaterial())
        return;
    // The pointer is dereferenced at once, so objects without a renderer or material must have
    // returned above.
    Engine::Material& material = *renderer->OwnMaterial();
    const Engine::Vector2 way = Speed * Engine::Clock::FixedDeltaTime();
    const auto move = [&](std::string_view texture) {
        material.SetTextureOffset(texture, material.TextureOffset(texture) + way);
    };
    // The loop below does nothing for an empty list, so the main texture moves only here.
    if (TextureNames.empty())
        move(Engine::Material::MAIN_TEXTURE);
    for (const Engine::Text& name : TextureNames)
        move(name);
}

} // namespace Toolbox::Rendering
