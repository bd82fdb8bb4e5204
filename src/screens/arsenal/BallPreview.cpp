/*
 * Draws one shared ball into a texture that cards can show. The spawner makes the preview at the
 * first request and hands out the same one later. A picture object fetches it when enabled, takes
 * its texture and turns the camera on, and turns the camera off again when disabled.
 */
#include "screens/arsenal/BallPreview.h"

#include "engine/ui/Image.h"
#include "engine/view/Camera.h"
#include "engine/view/SpriteRenderer.h"
#include "lane/scene/BallVisualBehaviour.h"
#include "resources/ResourceSystem.h"

namespace UISystem {

namespace {

constexpr int PICTURE_SIDE = 512;
constexpr Engine::Vector3 FAR_AWAY{100.0f, 100.0f, 100.0f};

} // namespace

void UIBallPreviewHolder::OnEnabled()
{
    // The exchange sets the flag and gives its old value, so only the first enabling makes the
    // material.
    if (std::exchange(_isLegendaryMaterialSetup, true))
        return;
    // The second picture gets a copy of the material, as the two are tinted apart.
    const auto shared = _backRenderer->SharedMaterial();
    _legendaryRenderer->SetSharedMaterial(
        std::make_shared<Engine::Material>((shared ? *shared : _backRenderer->PlainMaterial()).Shader));
}

const std::shared_ptr<Engine::Texture>& UIBallPreviewHolder::Picture()
{
    // The texture is made once and then reused. The camera is an optional field, and without it
    // the answer stays null.
    if (!_picture && _camera) {
        _camera->Target = std::make_shared<Engine::RenderTexture>(PICTURE_SIDE, PICTURE_SIDE);
        _picture = _camera->Target;
    }
    return _picture;
}

void UIBallPreviewHolder::SetBack(std::shared_ptr<Engine::Sprite> back, bool isLegendary)
{
    _backRenderer->Sprite = std::move(back);
    // The second picture is only shown or hidden here, and its sprite stays what
    // `SetLegendaryBack` last made it.
    _legendaryRenderer->Owner()->SetActive(isLegendary);
}

void UIBallPreviewHolder::SetLegendaryBack(std::shared_ptr<Engine::Sprite> back)
{
    _legendaryRenderer->Sprite = std::move(back);
    _legendaryRenderer->Owner()->SetActive(true);
}

void UIBallPreviewHolder::SwitchCamera(bool isOn)
{
    if (_camera)
        _camera->Owner()->SetActive(isOn);
}

UIBallPreviewHolder* ArsenalBallPreviewSpawner::BallPreviewHolder()
{
    if (_ballPreviewHolder)
        return _ballPreviewHolder.Get();
    const auto* original = ResourceSystem::Instance()->LoadAsset<Engine::SceneObject>(BALL_PREVIEW_HOLDER_PATH);
    // Nothing is remembered after a failed load, so the next call tries again.
    if (!original)
        return nullptr;
    // The copy hangs under the spawner's own object and so shares its lifetime.
    Engine::SceneObject& copy = Engine::Instantiate(*original, Owner());
    copy.SetLocalPosition(FAR_AWAY);
    _ballPreviewHolder = copy.FindBehaviour<UIBallPreviewHolder>();
    return _ballPreviewHolder.Get();
}

void BallPreviewPicture::OnEnabled()
{
    UIBallPreviewHolder* preview = ArsenalBallPreviewSpawner::Instance()->BallPreviewHolder();
    if (!preview)
        return;
    // `Picture` also gives the camera its target, so it has to be called before the camera is
    // switched on.
    _image->SetTexture(preview->Picture());
    preview->SwitchCamera(true);
}

void BallPreviewPicture::OnDisabled()
{
    // Asked before `Instance`, so that nothing is requested from a spawner that is already gone.
    if (!ArsenalBallPreviewSpawner::Exists())
        return;
    if (UIBallPreviewHolder* preview = ArsenalBallPreviewSpawner::Instance()->BallPreviewHolder())
        preview->SwitchCamera(false);
}

} // namespace UISystem
