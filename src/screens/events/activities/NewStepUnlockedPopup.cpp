#include "screens/events/activities/NewStepUnlockedPopup.h"

#include "engine/ui/Label.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

void NewStepUnlockedPopupController::OnWindowDidShow()
{
    NewStepUnlockedPopupView& view = *LocalView();
    view._lblActivityName->SetText(_unlockedActivityName);
    _subscriptions.Add(view._btnOk->Command().OnClick, {*this, &NewStepUnlockedPopupController::HandleOkClick});
}

void NewStepUnlockedPopupController::HandleOkClick(UIButton& /*button*/)
{
    const Engine::Action<> clicked = OkBtnClicked;
    HideWindow();
    clicked();
}

} // namespace UISystem
