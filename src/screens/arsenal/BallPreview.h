#pragma once

#include <memory>

#include "engine/scene/Fields.h"
#include "foundation/MonoSingleton.h"

namespace Engine {
class Camera;
class RawImage;
class SpriteRenderer;
class Sprite;
class Texture;
} // namespace Engine
namespace Gameplay {
class BallVisualBehaviour;
}

namespace UISystem {

/// The living ball of an item's card. It stands far from everything else and has a camera of its own, whose picture the
/// card shows. There is one for all cards: it shows the ball that was set up last.
class UIBallPreviewHolder final : public Engine::Behaviour {
public:
    Gameplay::BallVisualBehaviour& BallVisual() const { return *_ballVisual; }
    /// Gives the object that the player turns.
    Engine::SceneObject* RtBallRenderer() const { return _rtBallRenderer.Get(); }
    const std::shared_ptr<Engine::Texture>& Picture();

    /// Sets the background of the card that was set up last.
    void SetBack(std::shared_ptr<Engine::Sprite> back, bool isLegendary);
    void SetLegendaryBack(std::shared_ptr<Engine::Sprite> back);
    /// Switches the preview's camera. It draws a picture in each frame while somebody looks.
    void SwitchCamera(bool isOn);

    void OnEnabled() override;

    FIELDS(FIELD(_backRenderer), FIELD(_legendaryRenderer), FIELD(_ballVisual), FIELD(_rtBallRenderer),
           OPTIONAL(_camera))

private:
    Engine::Ref<Engine::SpriteRenderer> _backRenderer;
    Engine::Ref<Engine::SpriteRenderer> _legendaryRenderer;
    Engine::Ref<Gameplay::BallVisualBehaviour> _ballVisual;
    Engine::Ref<Engine::SceneObject> _rtBallRenderer;
    Engine::Ref<Engine::Camera> _camera;

    std::shared_ptr<Engine::Texture> _picture; ///< The camera's picture, which is null before somebody looks.
    bool _isLegendaryMaterialSetup = false;
};

/// Holds the one preview, which all scenes share.
class ArsenalBallPreviewSpawner final : public MonoSingleton<ArsenalBallPreviewSpawner> {
public:
    /// Gives the preview, which is made on first use. The answer is null when the content has none.
    UIBallPreviewHolder* BallPreviewHolder();

    FIELDS()

private:
    static constexpr const char* BALL_PREVIEW_HOLDER_PATH = "Assets/AssetBundles/Prefabs/BallPreviewHolder.prefab";

    Engine::Ref<UIBallPreviewHolder> _ballPreviewHolder;
};

/// Shows the preview on its object's picture, as long as that can be seen.
class BallPreviewPicture final : public Engine::Behaviour {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_image))

private:
    Engine::Ref<Engine::RawImage> _image;
};

} // namespace UISystem
