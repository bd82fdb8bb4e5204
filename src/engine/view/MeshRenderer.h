#pragma once

#include <memory>

#include "engine/view/Mesh.h"
#include "engine/view/Renderer.h"

namespace Engine {

/// Shows a body in the light of the scene.
class MeshRenderer final : public Renderer {
public:
    std::shared_ptr<Engine::Mesh> Mesh;

    const Engine::Mesh* MeshFor(const Camera&) override { return Mesh.get(); }
    Matrix MeshToWorld() const override { return Owner()->ToWorld(); }
    bool IsSolid() const override { return true; }
    const Material& PlainMaterial() const override;

    FIELDS(FIELD(Mesh), FIELDS_OF(Renderer))
};

} // namespace Engine
