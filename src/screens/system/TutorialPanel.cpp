/*
 * Shows a hint and, where asked, accepts a tap after a delay. ShowPanel schedules
 * ShowTapToContinue, which reveals the prompt and hooks the button; a tap then unhooks it and runs
 * OnClick. ShowPanel and HidePanel both begin with StopWaiting, so neither a timer nor a handler
 * of an earlier text carries over.
 */
#include "screens/system/TutorialPanel.h"

#include "core/data/VocabularyKeys.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

void TutorialPanel::ShowPanel(std::string_view text, bool withContinue)
{
    StopWaiting();
    Owner()->SetActive(true);
    _lblTitle->SetText(Engine::Format(text, Client::Vocabulary::TUTORIAL_FOCUSED_TEXT_COLOR));
    _btnClose->Owner()->SetActive(withContinue);
    if (withContinue)
        Director::Instance().StateScheduler().Schedule({*this, &TutorialPanel::ShowTapToContinue},
                                                       TAP_TO_CONTINUE_SHOW_DELAY);
}

void TutorialPanel::HidePanel()
{
    StopWaiting();
    Owner()->SetActive(false);
    _btnClose->Owner()->SetActive(false);
}

void TutorialPanel::OnDestroyed()
{
    // The director may already be gone when the scene is torn down.
    if (Director::HasInstance())
        Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
}

void TutorialPanel::ShowTapToContinue()
{
    _objTapToContinue->SetActive(true);
    _btnClose->Command().OnClick.Add({*this, &TutorialPanel::HandleCloseClick});
}

void TutorialPanel::HandleCloseClick(UIButton& /*button*/)
{
    // Unhooking comes first, so that OnClick may call ShowPanel for the next hint and one tap
    // counts once.
    Unhook();
    OnClick();
}

void TutorialPanel::StopWaiting()
{
    Director::Instance().StateScheduler().Unschedule({*this, &TutorialPanel::ShowTapToContinue});
    _objTapToContinue->SetActive(false);
    Unhook();
}

void TutorialPanel::Unhook() { _btnClose->Command().OnClick.Remove({*this, &TutorialPanel::HandleCloseClick}); }

} // namespace UISystem
