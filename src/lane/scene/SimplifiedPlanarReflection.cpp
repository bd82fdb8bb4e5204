#include "lane/scene/SimplifiedPlanarReflection.h"

#include <cmath>
#include <numbers>

#include "engine/base/Format.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "engine/view/Display.h"
#include "engine/view/Graphics.h"
#include "foundation/Logger.h"

using namespace Engine;

namespace Gameplay {

namespace {

constexpr const char* DEPTH_SHADER = "Hidden/SH_ReflectionCameraTexturePosition";
constexpr const char* REFLECTION = "_SimplifiedPlanarReflection";
constexpr int WATER_LAYER = 4; ///< Objects of this layer are never mirrored.

} // namespace

void ReflectionCameraTexturePosition::OnCreated()
{
    if (Graphics::HasShader(DEPTH_SHADER)) {
        material = std::make_shared<Material>(DEPTH_SHADER);
        material->Name = "PlanarReflectionTextureMaterial";
    }
    reflectionDepthTexture =
        std::make_shared<RenderTexture>(texResolution, texResolution, RenderTexture::Options{.IsHalfFloat = true});
}

void ReflectionCameraTexturePosition::OnRenderImage(RenderTexture& source, RenderTexture& destination)
{
    Graphics::Blit(source, destination);
    if (!material)
        Logger::Global().LogWarning("{0}: Shader for planar reflection is not assigned. Disabling image effect.",
                                    Owner()->Name);
    else {
        Graphics::Blit(source, *reflectionDepthTexture, material.get());
        Material::Global().SetTexture("_SimplifiedPlanarReflectionDepth", reflectionDepthTexture);
    }
    Material::Global().SetFloat("_NoDepthInPlanarReflection", material ? 0.0f : 1.0f);
}

void SimplifiedPlanarReflection::OnStart()
{
    if (!cam)
        return;
    SceneObject& object = World::Current().Create(FormatValue(Owner()->Id(), ""), Owner()->Scene());
    object.SetPosition(Owner()->Position());
    object.SetRotation(Owner()->Rotation());
    Camera& mirror = object.AddBehaviour<Camera>();
    reflectionCamera = mirror;
    mirror.SetEnabled(false); // The mirror is drawn by hand, just before the camera that sees the floor.
    mirror.SeesShadows = false;
    mirror.CullingMask = LayersToReflect.empty() ? ~0u : 0u;
    for (const Text& layer : LayersToReflect)
        mirror.CullingMask |= LayerMask(layer);
    mirror.CullingMask &= ~LayerMask(WATER_LAYER);
    mirror.Clear = cam->Clear;
    mirror.Background = cam->Background;
    mirror.NearPlane = cam->NearPlane;
    mirror.FarPlane = cam->FarPlane;
    mirror.IsOrthographic = cam->IsOrthographic;
    mirror.OrthographicSize = cam->OrthographicSize;
    mirror.IsHdr = cam->IsHdr;
    if (const auto* sky = cam->Owner()->FindBehaviour<Skybox>(); sky && sky->Material) {
        object.AddBehaviour<Skybox>().Material = sky->Material;
        mirror.Clear = CameraClear::Sky; // The mirror sees the sky from below, where the camera itself sees none of it.
    }
    if (MirrorsDepth) {
        mirror.DrawsDepthTexture = true;
        object.AddBehaviour<ReflectionCameraTexturePosition>().texResolution = ReflectionTexResolution;
    }

    const auto size = static_cast<float>(ReflectionTexResolution);
    const float halfView = mirror.FieldOfView * 0.5f * std::numbers::pi_v<float> / 180.0f;
    Material& global = Material::Global();
    global.SetFloat("_ReflectionCameraPixelsPerMeterAtOneMeter", size / (-2.0f * std::tan(halfView)));
    reflectionTexture = std::make_shared<RenderTexture>(ReflectionTexResolution, ReflectionTexResolution,
                                                        RenderTexture::Options{.HasMips = true});
    global.SetFloat("_SimplifiedPlanarReflectionMipCount", static_cast<float>(reflectionTexture->MipCount()));
    global.SetTexture("_BlueNoise", blueNoise);
}

void SimplifiedPlanarReflection::OnAfterLayout()
{
    if (cam)
        RenderObjectCamera(*cam);
}

void SimplifiedPlanarReflection::RenderObjectCamera(Camera& camera)
{
    if (!reflectionCamera)
        return;
    Camera& mirror = *reflectionCamera;
    mirror.Target = reflectionTexture;
    mirror.FieldOfView = camera.FieldOfView;
    mirror.SetAspect(camera.Aspect());
    const Vector3 place = camera.Owner()->Position(), turn = camera.Owner()->Rotation().Euler();
    mirror.Owner()->SetPosition({place.x, -place.y, place.z});
    mirror.Owner()->SetRotation(Quaternion::FromEuler({-turn.x, turn.y, -turn.z}));
    if (!Graphics::IsDrawing() || !Display::IsSeen(camera))
        return;
    if (Graphics::Costs.Mirrors)
        mirror.Render();
    Material::Global().SetTexture(REFLECTION, Graphics::Costs.Mirrors ? reflectionTexture : nullptr);
}

void SimplifiedPlanarReflection::OnDisabled()
{
    if (reflectionCamera)
        reflectionCamera->Owner()->DestroyNow();
    reflectionTexture = nullptr;
    Material::Global().SetTexture(REFLECTION, nullptr);
}

} // namespace Gameplay
