/*
 * Each click flips a flag in the shared default parameters and relabels the button with what the
 * next click will do.
 */
#include "devtools/SkipOpponentTurnButton.h"

#include "core/data/GameParameters.h"

void SkipOpponentTurnButton::OnEnabled()
{
    if (_button)
        _button->Command().OnClick.Add({*this, &SkipOpponentTurnButton::HandleClick});
}

void SkipOpponentTurnButton::OnDisabled()
{
    // This must name the same object and method as OnEnabled, or handlers would pile up.
    if (_button)
        _button->Command().OnClick.Remove({*this, &SkipOpponentTurnButton::HandleClick});
}

void SkipOpponentTurnButton::HandleClick(UISystem::UIButton& button)
{
    bool& isSkipped = Client::GameParameters::Default().SkipOpponentReplay;
    isSkipped = !isSkipped;
    button.SetText(isSkipped ? "Watch opponent replays" : "Skip opponent replays");
}
