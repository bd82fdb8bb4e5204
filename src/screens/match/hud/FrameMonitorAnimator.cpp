/*
 * Slides the score sheet in or out and reports when it has arrived. A click or the match calls
 * SwithState(), which replaces the running routine with a new Move(), and this waits for as long
 * as PlayToEnd() says.
 */
#include "screens/match/hud/FrameMonitorAnimator.h"

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "foundation/sound/SoundBehaviour.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

float PlayToEnd(Engine::Animator& animator, const char* speedParameter, bool forwards)
{
    const Engine::AnimatorStateInfo state = animator.CurrentState();
    const float time = std::clamp(state.NormalizedTime, 0.0f, 1.0f);
    animator.SetFloat(speedParameter, forwards ? 1.0f : -1.0f);
    animator.Play(state.NameHash, 0, time);
    // For a state of 1 second that stands at 0.25, this gives 0.75 seconds forwards and 0.25
    // backwards.
    return (forwards ? 1.0f - time : time) * state.Length;
}

void FrameMonitorAnimator::OnEnabled()
{
    _subscriptions.Add(_btnSwitch->Command().OnClick, [this](UIButton&) { OnSwitchClick(); });
}

void FrameMonitorAnimator::OnDisabled()
{
    _subscriptions.Clear();
    _movement.Stop();
}

void FrameMonitorAnimator::OnSwitchClick()
{
    SwithState(!_isShowed);
    OnButtonClicked.Raise(_isShowed);
}

void FrameMonitorAnimator::SwithState(bool isShowed)
{
    if (IsLocked)
        return;
    const bool hasChanged = std::exchange(_isShowed, isShowed) != isShowed;
    // The old routine must not go on to report an end for the direction that was just left. An
    // inactive object only keeps the new state.
    _movement.Stop();
    if (Owner()->IsActive())
        _movement = StartRoutine(Move(hasChanged));
}

Engine::Routine FrameMonitorAnimator::Move(bool hasChanged)
{
    if (hasChanged)
        _switchSound->Play(SoundTypes::SwitchFrameMonitor);
    const float seconds = PlayToEnd(*_animator, "Multiplier", _isShowed);
    if (_playerFPTableAnimator)
        PlayToEnd(*_playerFPTableAnimator, "FPSpeedMultiplier", !_isShowed);
    co_await Engine::Seconds{seconds};
    OnAnimationEnded.Raise(_isShowed);
}

} // namespace UISystem
