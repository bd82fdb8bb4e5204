#pragma once

#include <memory>

#include "engine/picture/Sprite.h"
#include "engine/ui/Graphic.h"

namespace UISystem {

/// Shows the particles of the system on the same object as a part of its canvas: between what lies behind and before
/// it, and cut by the masks above. Others are drawn by a `ParticleRenderer`, over the whole canvas.
class UIParticles final : public Engine::Graphic {
public:
    void OnUpdate() override { MarkShape(); }

    float Tumbling = 0.0f; ///< turns a second, as paper in the air: each piece at a pace of its own

    FIELDS(FIELDS_OF(Graphic), FIELD(Tumbling), OPTIONAL(_sprite))

private:
    void FillMeshes(std::vector<Engine::DrawMesh>& meshes) override;

    std::shared_ptr<Engine::Sprite> _sprite;
};

} // namespace UISystem
