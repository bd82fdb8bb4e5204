#pragma once

#include <memory>

#include "engine/picture/Sprite.h"
#include "engine/ui/Graphic.h"

namespace UISystem {

/// Shows the particles of the system on the same object as a part of its canvas. They lie between the objects behind
/// and before them, and are cut by the masks above. Other particles are drawn by a `ParticleRenderer`, over the whole
/// canvas.
class UIParticles final : public Engine::Graphic {
public:
    void OnUpdate() override { MarkShape(); }

    float Tumbling = 0.0f; ///< The turns a second, like paper in the air. Each piece has a pace of its own.

    FIELDS(FIELDS_OF(Graphic), FIELD(Tumbling), OPTIONAL(_sprite))

private:
    void FillMeshes(std::vector<Engine::DrawMesh>& meshes) override;

    std::shared_ptr<Engine::Sprite> _sprite;
};

} // namespace UISystem
