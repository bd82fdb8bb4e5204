#pragma once

#include <vector>

#include "engine/base/Geometry.h"
#include "engine/view/gl/FrameValues.h"
#include "engine/view/gl/GlObject.h"

namespace Engine {

class Mesh;
class SceneObject;

/// A mesh at its place in the world.
struct PlacedMesh {
    const Engine::Mesh* Mesh;
    Matrix ToWorld;

    Bounds WorldBounds() const;
};

/// The picture that the sun sees. Everything that is not in it lies in shadow.
class ShadowMap final {
public:
    static constexpr int SIZE = 2048;

    /// Fits the picture around all that casts shadows, and tells programs how to find it. It is drawn anew only when
    /// something has moved.
    void Draw(const std::vector<PlacedMesh>& casters, const SceneObject& sun, FrameValues& values, FrameBlock& block,
              const class ShaderPass& pass);
    /// Binds the picture to the slot where programs look for it.
    void Bind();

private:
    /// The things in the picture, and their places.
    struct Drawn {
        const Engine::Mesh* Mesh;
        uint32_t Version;
        Matrix ToShadow;

        bool operator==(const Drawn&) const = default;
    };

    void MakePicture();

    GlTexture _picture;
    GlFramebuffer _buffer;
    std::vector<Drawn> _drawn;
};

} // namespace Engine
