#pragma once

#include "engine/view/Mesh.h"
#include "engine/view/Renderer.h"

namespace Engine {

/// Shows the particles of the system on its object, each as a small picture turned to the camera.
class ParticleRenderer final : public Renderer {
public:
    // Of pictures in the texture, for systems that use one of them after the other.
    int SheetColumns = 1;
    int SheetRows = 1;
    /// Draws them longer along their way, by so many seconds of it.
    float Stretch = 0.0f;

    const Mesh* MeshFor(const Camera& camera) override;
    const Material& PlainMaterial() const override;

    FIELDS(FIELD(SheetColumns), FIELD(SheetRows), FIELD(Stretch), FIELDS_OF(Renderer))

private:
    Mesh _mesh;
};

} // namespace Engine
