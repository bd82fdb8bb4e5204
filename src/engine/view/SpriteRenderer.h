#pragma once

#include <memory>

#include "engine/picture/Sprite.h"
#include "engine/view/Mesh.h"
#include "engine/view/Renderer.h"

namespace Engine {

/// A picture that stands in the scene.
class SpriteRenderer final : public Renderer {
public:
    std::shared_ptr<Engine::Sprite> Sprite;
    Engine::Color Color = Engine::Color::WHITE;

    const Mesh* MeshFor(const Camera& camera) override;
    Matrix MeshToWorld() const override { return Owner()->ToWorld(); }
    const Material& PlainMaterial() const override;
    std::shared_ptr<Texture> OwnTexture() const override { return Sprite ? Sprite->Texture : nullptr; }

    FIELDS(FIELD(Sprite), FIELD(Color), FIELDS_OF(Renderer))

private:
    Mesh _mesh;
};

} // namespace Engine
