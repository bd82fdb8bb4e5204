#include "ui/widgets/UIParticles.h"

#include "engine/motion/ParticleSystem.h"

using Engine::Color32;
using Engine::Vector2;

namespace UISystem {

void UIParticles::FillMeshes(std::vector<Engine::DrawMesh>& meshes)
{
    const auto* system = Owner()->FindBehaviour<Engine::ParticleSystem>();
    if (!system || system->Particles().empty())
        return;
    Engine::DrawMesh& mesh = meshes.emplace_back();
    Vector2 from;
    Vector2 to(1.0f, 1.0f);
    if (_sprite && _sprite->Texture) {
        mesh.Texture = _sprite->Texture;
        const Vector2 size(static_cast<float>(mesh.Texture->Width()), static_cast<float>(mesh.Texture->Height()));
        from = {_sprite->TextureRect.x / size.x, _sprite->TextureRect.y / size.y};
        to = {from.x + _sprite->TextureRect.width / size.x, from.y + _sprite->TextureRect.height / size.y};
    }
    for (const Engine::Particle& particle : system->Particles()) {
        const Engine::Vector3 place = Owner()->ToLocalPoint(system->WorldPositionOf(particle));
        const Vector2 half = system->SizeOf(particle) * 0.5f;
        const Color32 color(system->ColorOf(particle));
        mesh.AddQuad({{place.x - half.x, place.y - half.y}, from, color},
                     {{place.x - half.x, place.y + half.y}, {from.x, to.y}, color},
                     {{place.x + half.x, place.y + half.y}, to, color},
                     {{place.x + half.x, place.y - half.y}, {to.x, from.y}, color});
    }
}

} // namespace UISystem
