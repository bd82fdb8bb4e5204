#pragma once

#include "engine/view/Mesh.h"
#include "engine/view/Renderer.h"

namespace Engine {

/// Shows the particles of the system on its object, each as a small picture turned to the camera.
class ParticleRenderer final : public Renderer {
public:
    // The columns and rows of pictures in the texture, for systems that use one picture after the other.
    int SheetColumns = 1;
    int SheetRows = 1;
    /// Draws particles longer along their way, by what they fly in this many seconds.
    float Stretch = 0.0f;

    const Mesh* MeshFor(const Camera& camera) override;
    const Material& PlainMaterial() const override;

    FIELDS(FIELD(SheetColumns), FIELD(SheetRows), FIELD(Stretch), FIELDS_OF(Renderer))

private:
    Mesh _mesh;
};

} // namespace Engine
