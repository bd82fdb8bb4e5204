#pragma once

#include <memory>

#include "engine/scene/Fields.h"
#include "engine/view/Camera.h"

namespace Gameplay {

/// Belongs on the camera that sees the mirror image. It leaves the image's depths to the lane's shader, and the image
/// as it is.
class ReflectionCameraTexturePosition final : public Engine::Behaviour, public Engine::IImageEffect {
public:
    int texResolution = 1024;

    void OnCreated() override;
    void OnRenderImage(Engine::RenderTexture& source, Engine::RenderTexture& destination) override;

    FIELDS(FIELD(texResolution))

private:
    std::shared_ptr<Engine::Material> material;
    std::shared_ptr<Engine::RenderTexture> reflectionDepthTexture;
};

/// Makes the floor at height 0 mirror what stands on it: a second camera looks up from below, as far under the floor as
/// the main one is above it. Lit surfaces find its picture by themselves.
class SimplifiedPlanarReflection final : public Engine::Behaviour {
public:
    void OnStart() override;
    void OnAfterLayout() override;
    void OnDisabled() override;

    void RenderObjectCamera(Engine::Camera& camera);

    FIELDS(OPTIONAL(cam), FIELD(ReflectionTexResolution), FIELD(LayersToReflect), FIELD(MirrorsDepth),
           OPTIONAL(blueNoise))

private:
    Engine::Ref<Engine::Camera> cam;
    int ReflectionTexResolution = 1024;
    /// An empty list stands for all layers. The floor itself is best left out.
    Engine::List<Engine::Text> LayersToReflect;
    bool MirrorsDepth = false; ///< Some shaders ask for the depth, which costs another picture.
    std::shared_ptr<Engine::Texture> blueNoise;

    Engine::Ref<Engine::Camera> reflectionCamera;
    std::shared_ptr<Engine::RenderTexture> reflectionTexture;
};

} // namespace Gameplay
