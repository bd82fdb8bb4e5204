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

    FIELDS(FIELDS_OF(Graphic), OPTIONAL(_sprite))

private:
    void FillMeshes(std::vector<Engine::DrawMesh>& meshes) override;

    std::shared_ptr<Engine::Sprite> _sprite;
};

} // namespace UISystem
