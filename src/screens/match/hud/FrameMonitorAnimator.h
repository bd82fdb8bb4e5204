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

/// Plays an animator's one state forwards to show something, and backwards to hide it, from wherever it stands. Gives
/// the seconds that this takes.
float PlayToEnd(Engine::Animator& animator, const char* speedParameter, bool forwards);

/// Moves the score sheet in and out. The followers' table goes the other way.
class FrameMonitorAnimator final : public Engine::Behaviour {
public:
    Engine::Event<bool> OnButtonClicked; ///< Tells whether the score sheet is shown now.
    Engine::Event<bool> OnAnimationEnded;
    bool IsLocked = false; ///< While it is set, neither the match nor the player moves the score sheet.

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
