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

/// What the sun sees: everything else lies in shadow.
class ShadowMap final {
public:
    static constexpr int SIZE = 2048;

    /// Fits itself around what casts shadows, draws it, and tells programs how to find it.
    void Draw(const std::vector<PlacedMesh>& casters, const SceneObject& sun, FrameValues& values, FrameBlock& block,
              const class ShaderPass& pass);
    /// To the slot where programs look for it.
    void Bind();

private:
    GlTexture _picture;
    GlFramebuffer _buffer;
};

} // namespace Engine
