/*
 * Turns the events of a button into short tweens of this object's scale. While the behaviour is
 * enabled it listens to the button, and the handlers choose a motion by the Handle switches. A
 * release or a click first asks PlayForState whether the button's state has a motion of its own,
 * and plays the plain one otherwise. Play makes a motion's tween at its first use, keeps it, and
 * starts it from the scale of the moment, so an interrupted motion goes on without a jump.
 */
#include "ui/widgets/UIButtonAnimator.h"

#include "engine/motion/ObjectTweens.h"
#include "engine/scene/SceneObject.h"

using Engine::Ease;

namespace UISystem {

void UIButtonAnimator::SetButton(UIButton& button)
{
    // The handlers of the former button go first, or both buttons would move this object. If the
    // behaviour is not running, OnEnabled subscribes later.
    _subscriptions.Clear();
    _button = button;
    if (IsRunning())
        Subscribe();
}

void UIButtonAnimator::OnEnabled()
{
    if (!_button)
        _button = Owner()->FindBehaviour<UIButton>();
    if (_button)
        Subscribe();
}

void UIButtonAnimator::OnDisabled()
{
    _subscriptions.Clear();
    if (_button)
        Reset();
}

void UIButtonAnimator::Subscribe()
{
    UIButtonCommand& command = _button->Command();
    _subscriptions.Add(command.OnClick, {*this, &UIButtonAnimator::OnClick});
    _subscriptions.Add(command.OnSelect, {*this, &UIButtonAnimator::OnSelect});
    _subscriptions.Add(command.OnDeselect, {*this, &UIButtonAnimator::OnDeselect});
    _subscriptions.Add(_button->OnStateChanged, [this](ButtonState) { PlayForState(); });
    _subscriptions.Add(_button->OnResetState, [this](UIButton&) { Reset(); });
    _subscriptions.Add(_button->OnHowerChanged, {*this, &UIButtonAnimator::OnHower});
}

void UIButtonAnimator::OnSelect(UIButton& /*button*/)
{
    if (HandlePress)
        Play(Motion::Press);
}

void UIButtonAnimator::OnDeselect(UIButton& /*button*/)
{
    // PlayForState has already started a motion when it answers true. A release played after it
    // would pause that motion at once.
    if (HandleRelease && !PlayForState())
        Play(Motion::Release);
}

void UIButtonAnimator::OnClick(UIButton& /*button*/)
{
    if (HandleClick && !PlayForState())
        Play(Motion::Click);
}

void UIButtonAnimator::OnHower(UIButton& /*button*/, bool isInside)
{
    if (HandleHower)
        Play(isInside ? Motion::Press : Motion::Release);
}

bool UIButtonAnimator::PlayForState()
{
    const ButtonState state = _button->State();
    if (state == ButtonState::Normal && HandleNormal)
        Play(Motion::Normal);
    else if (state == ButtonState::Selected && HandleSelect)
        Play(Motion::Select);
    else
        return false;
    return true;
}

Engine::Vector3 UIButtonAnimator::ScaleOf(Motion motion) const
{
    // Joining the style with nullptr makes a temporary pointer, which the reference keeps alive
    // until the method ends.
    const auto& own = _button ? _button->Style() : nullptr;
    const auto style = own ? own : UIButtonStyle::DefaultStyle();
    switch (motion) {
    case Motion::Press:
        return style->PressedScale;
    case Motion::Select:
        return style->SelectedScale;
    // Release, Click and Normal share the normal scale, and differ only in their time and ease.
    default:
        return style->NormalScale;
    }
}

void UIButtonAnimator::Play(Motion motion)
{
    // The button first goes twice the way, and then to its place.
    static const Engine::Curve BOUNCE = Engine::Curve::Smooth({{0.0f, 0.0f}, {0.6f, 2.0f}, {1.0f, 1.0f}});
    // The tweens all write the same scale, so the others must stand still before one of them
    // starts.
    for (const auto& tweener : _tweeners)
        if (tweener)
            tweener->Pause();
    const Engine::Vector3 scale = ScaleOf(motion);
    auto& tweener = _tweeners[static_cast<size_t>(motion)];
    if (!tweener) {
        const bool isHeld = motion == Motion::Press || motion == Motion::Release;
        // Time and ease are fixed when the tween is made. The target is given again at each start,
        // because the style may have changed since then.
        tweener = ScaleTo(*Owner(), scale, isHeld ? 0.08f : 0.1f);
        if (isHeld)
            tweener->SetEase(motion == Motion::Press ? Ease::InCubic : Ease::OutCubic);
        else
            tweener->SetEase(BOUNCE);
    }
    // On the way from 0.9 to 1.0, the bounce is at 1.1 after 0.06 of its 0.1 seconds, and then
    // settles at 1.0.
    tweener->From(Owner()->LocalScale()).To(scale).Restart();
}

void UIButtonAnimator::Reset()
{
    for (const auto& tweener : _tweeners)
        if (tweener)
            tweener->Pause();
    // The scale is set without a tween, so that a disabled object is not left halfway through a
    // motion.
    Owner()->SetLocalScale(ScaleOf(Motion::Normal));
}

} // namespace UISystem
