#pragma once

#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Animator;
}
class SoundBehaviour;

namespace UISystem {

class UIButton;

/// Plays an animator's one state forwards to show something and backwards to hide it, from wherever it stands. Answers
/// the seconds that this takes.
float PlayToEnd(Engine::Animator& animator, const char* speedParameter, bool forwards);

/// Has the score sheet slide in and out; the followers' table goes the other way.
class FrameMonitorAnimator final : public Engine::Behaviour {
public:
    Engine::Event<bool> OnButtonClicked; ///< whether it is shown now
    Engine::Event<bool> OnAnimationEnded;
    bool IsLocked = false; ///< neither the match nor the player moves it

    void SwithState(bool isShowed);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_animator), OPTIONAL(_playerFPTableAnimator), FIELD(_btnSwitch), FIELD(_switchSound))

private:
    Engine::Routine Move(bool hasChanged);
    void OnSwitchClick();

    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::Animator> _playerFPTableAnimator;
    Engine::Ref<UIButton> _btnSwitch;
    Engine::Ref<SoundBehaviour> _switchSound;
    bool _isShowed = false;
    Engine::Routine _movement;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
