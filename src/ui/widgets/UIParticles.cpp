/*
 * Draws the particles of the system on the same object as quads in a single mesh. The shape is
 * marked at each update, so that the quads follow the particles. For each particle, FillMeshes
 * brings its place into local coordinates and lets Tumble turn the sides, which are then laid
 * around the middle.
 */
#include "ui/widgets/UIParticles.h"

#include <cmath>
#include <numbers>

#include "engine/motion/ParticleSystem.h"

using Engine::Color32;
using Engine::Vector2;

namespace UISystem {
namespace {

/// The halves of a piece's sides, from its middle.
struct Sides {
    Vector2 Across;
    Vector2 Up;
};

Sides Tumble(const Engine::Particle& particle, Vector2 half, float turnsPerSecond)
{
    if (turnsPerSecond == 0.0f)
        return {{half.x, 0.0f}, {0.0f, half.y}};
    const auto number = static_cast<float>(particle.Number);
    const float age = particle.StartLifetime - particle.RemainingLifetime;
    // Even numbers turn one way and odd ones the other, at a pace from 0.7 to 1.3. Number 3 gives
    // -(0.7 + 0.2 * 3) = -1.3.
    const float pace = (particle.Number % 2 == 0 ? 1.0f : -1.0f) * (0.7f + 0.2f * std::fmod(number, 4.0f));
    // The number is also the starting angle, so pieces born together do not turn in step. As the
    // angle follows from number and age alone, nothing has to be stored between frames.
    const float angle = number + 2.0f * std::numbers::pi_v<float> * turnsPerSecond * pace * age;
    const float sine = std::sin(angle), cosine = std::cos(angle);
    const float seen = half.y * std::cos(1.7f * angle); // The piece also tips over, and shows its edge in between.
    return {{half.x * cosine, half.x * sine}, {-seen * sine, seen * cosine}};
}

} // namespace

void UIParticles::FillMeshes(std::vector<Engine::DrawMesh>& meshes)
{
    const auto* system = Owner()->FindBehaviour<Engine::ParticleSystem>();
    // Leaving before emplace_back keeps an empty mesh out of the list.
    if (!system || system->Particles().empty())
        return;
    Engine::DrawMesh& mesh = meshes.emplace_back();
    Vector2 from;
    Vector2 to{1.0f, 1.0f};
    if (_sprite && _sprite->Texture) {
        mesh.Texture = _sprite->Texture;
        const Vector2 size{static_cast<float>(mesh.Texture->Width()), static_cast<float>(mesh.Texture->Height())};
        // The sprite's rectangle becomes shares of the texture: x 64 and width 32 in a texture 256
        // wide give 0.25 to 0.375. Without a sprite the range stays 0 to 1.
        from = {_sprite->TextureRect.x / size.x, _sprite->TextureRect.y / size.y};
        to = {from.x + _sprite->TextureRect.width / size.x, from.y + _sprite->TextureRect.height / size.y};
    }
    for (const Engine::Particle& particle : system->Particles()) {
        const Engine::Vector3 place = Owner()->ToLocalPoint(system->WorldPositionOf(particle));
        const Vector2 middle{place.x, place.y};
        const auto [across, up] = Tumble(particle, system->SizeOf(particle) * 0.5f, Tumbling);
        const Color32 color(system->ColorOf(particle));
        // The corners go round the quad, and each takes the matching corner of the texture range.
        mesh.AddQuad({middle - across - up, from, color}, {middle - across + up, {from.x, to.y}, color},
                     {middle + across + up, to, color}, {middle + across - up, {to.x, from.y}, color});
    }
}

} // namespace UISystem
