#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/view/VideoPlayer.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

/// A short film about followers, over the match, with a button that leads on.
class TutorialFameIngame final : public Engine::Behaviour {
public:
    Engine::Event<> OnEnded;

    /// Loads the film, so that it can begin at once.
    void Prepare();
    void Show();
    /// Clears the picture, so that nothing of the film stays on it.
    void ClearOutRenderTexture();

    void OnCreated() override;

    FIELDS(FIELD(_nextButton), FIELD(_objBack), FIELD(_player), FIELD(_clip), FIELD(_playerImage))

private:
    void HandleNextClick(UIButton& button);

    Engine::Ref<UIButton> _nextButton;
    Engine::Ref<Engine::SceneObject> _objBack;
    Engine::Ref<Engine::VideoPlayer> _player;
    std::shared_ptr<Engine::VideoClip> _clip;
    Engine::Ref<Engine::RawImage> _playerImage;
};

} // namespace UISystem
