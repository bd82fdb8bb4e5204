/*
 * Renders the scene a second time from below the floor into a texture that materials find under a
 * global name. OnStart makes the camera and texture, and OnAfterLayout copies the main camera's
 * view each time before drawing.
 */
#include "app/demonstration/FloorMirror.h"

#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "engine/view/Graphics.h"

using namespace Engine;

namespace {

constexpr std::string_view PICTURE = "_SimplifiedPlanarReflection"; ///< where lit surfaces look for it

} // namespace

void FloorMirror::OnStart()
{
    _mirror = World::Current().Create<Camera>("Mirror", Owner());
    _mirror->SetEnabled(false); // drawn by hand, just before the camera that sees the floor
    _mirror->SeesShadows = false;
    _mirror->Clear = CameraClear::Color;
    _mirror->Background = Color::CLEAR;
    // Without this the floor itself would block the view from below.
    _mirror->CullingMask = ~LayerMask(_hiddenLayer);
    RenderTexture::Options options;
    options.HasMips = true;
    _mirror->Target = std::make_shared<RenderTexture>(_resolution, _resolution, options);
    Material::Global().SetTexture(PICTURE, _mirror->Target);
}

void FloorMirror::OnAfterLayout()
{
    if (!_camera || !Graphics::IsDrawing())
        return;
    const SceneObject& seen = *_camera->Owner();
    const Vector3 place = seen.Position(), turn = seen.Rotation().Euler();
    // A camera 1.5 above the floor and tilted by 10 degrees is mirrored to -1.5 and -10, while its
    // heading stays.
    _mirror->Owner()->SetPosition({place.x, -place.y, place.z});
    _mirror->Owner()->SetRotation(Quaternion::FromEuler({-turn.x, turn.y, -turn.z}));
    _mirror->FieldOfView = _camera->FieldOfView;
    _mirror->SetAspect(_camera->Aspect());
    _mirror->Render();
}

// The picture is set globally, so it must be taken back by hand.
void FloorMirror::OnDestroyed() { Material::Global().SetTexture(PICTURE, nullptr); }
