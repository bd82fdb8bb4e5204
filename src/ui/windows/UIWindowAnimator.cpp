/*
 * Scales a window from almost nothing to full size each time it is enabled, with one tween that is
 * built on the first run and restarted on later ones. If so configured, a touchable child is
 * switched on at the start and off again once the tween has completed.
 */
#include "ui/windows/UIWindowAnimator.h"

#include "engine/motion/ObjectTweens.h"
#include "engine/scene/World.h"
#include "engine/ui/Rectangle.h"
#include "ui/windows/Touchable.h"

using namespace Engine;

namespace UISystem {

namespace {

constexpr Vector3 INITIAL_SCALE{0.0001f, 0.0001f, 0.0001f};
// Indexed by AnimationSpeed, so the order must match the enum: Slow takes 0.6 seconds and Fast
// 0.4.
constexpr float SECONDS[] = {0.6f, 0.5f, 0.4f};

} // namespace

void UIWindowAnimator::OnCreated()
{
    if (!_windowTransform)
        _windowTransform = Rectangle::Of(*Owner());
    if (!_blockingScreenParent)
        _blockingScreenParent = Rectangle::Of(*Owner());
    if (!_blockingScreenEnable)
        return;
    auto& screen = World::Current().Create<Touchable>("BlockingScreen", _blockingScreenParent->Owner());
    screen.Rectangle().Stretch();
    _blockingScreen = screen.Owner();
}

void UIWindowAnimator::RunAnimation()
{
    _windowTransform->Owner()->SetLocalScale(INITIAL_SCALE);
    SwitchBlockingScreen(true);
    _isTweenerCompleted = false;
    if (!_openTweener) {
        _openTweener = ScaleTo(*Owner(), 1.0f, SECONDS[static_cast<int>(_animationSpeed)]);
        _openTweener->SetEase(_openAnimationCurve).OnCompleted({*this, &UIWindowAnimator::OnCompleted});
    }
    _openTweener->From(Owner()->LocalScale()).Restart();
}

void UIWindowAnimator::OnDisabled() { _windowTransform->Owner()->SetLocalScale(INITIAL_SCALE); }

void UIWindowAnimator::ForceEndAnimation()
{
    // The flag keeps an opening that has already finished from being completed a second time.
    if (_openTweener && !_isTweenerCompleted)
        _openTweener->Complete();
}

void UIWindowAnimator::OnCompleted()
{
    // The flag is set before the listeners run, so that they already read it as true. The blocking
    // screen goes only after they are done.
    _isTweenerCompleted = true;
    OnOpenTweenerCompleted();
    SwitchBlockingScreen(false);
}

void UIWindowAnimator::SwitchBlockingScreen(bool isOn)
{
    if (_blockingScreen)
        _blockingScreen->SetActive(isOn);
}

} // namespace UISystem
