/*
 * Hides a hint and disables a button, then lets the scheduler bring both back after 1.5 seconds.
 */
#include "tutorial/TutorialDelayedTapToContinue.h"

#include "foundation/Director.h"
#include "ui/widgets/UIButton.h"

namespace Tutorial {

void TutorialDelayedTapToContinue::OnEnabled()
{
    _objTapToContinue->SetActive(false);
    // With the flag off, the hint stays hidden until someone calls Init.
    if (_initOnEnable)
        Init(_buttonToControl.Get());
}

void TutorialDelayedTapToContinue::OnDestroyed()
{
    // At shutdown the director may be gone first. Otherwise the pending call must be removed, as
    // it points to this object.
    if (Director::HasInstance())
        Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
}

void TutorialDelayedTapToContinue::Init(UISystem::UIButton* buttonToControl)
{
    _button = buttonToControl;
    Director::Instance().StateScheduler().Schedule({*this, &TutorialDelayedTapToContinue::ShowTapToContinue},
                                                   TAP_TO_CONTINUE_SHOW_DELAY);
    if (_button)
        _button->SetEnable(false);
}

void TutorialDelayedTapToContinue::ShowTapToContinue()
{
    _objTapToContinue->SetActive(true);
    if (_button)
        _button->SetEnable(true);
}

} // namespace Tutorial
