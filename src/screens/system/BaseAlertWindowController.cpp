/*
 * Keeps an alert's buttons as data and builds the visible row from them. Buttons added before the
 * show wait in `_buttons`; showing clears the row and fills it from there, and hiding empties the
 * list.
 */
#include "screens/system/BaseAlertWindowController.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

void BaseAlertWindowController::AddButton(HSVButtonType buttonColor, std::string text, Engine::Action<> action)
{
    // A box that is already on the screen has built its row, so a late button goes into it
    // directly.
    if (IsActive() && LocalView())
        LocalView()->Buttons->AddButton(buttonColor, text, action);
    // The moves come last because the view above still needs the text and the action.
    _buttons.push_back({std::move(text), buttonColor, std::move(action)});
}

void BaseAlertWindowController::SwitchWarningSign(bool isEnabled)
{
    _isWarningSignEnabled = isEnabled;
    if (IsActive() && LocalView())
        LocalView()->ImgWarningSign->Owner()->SetActive(isEnabled);
}

void BaseAlertWindowController::OnWindowDidShow()
{
    BaseAlertWindowView& view = *LocalView();
    view.Buttons->Clear();
    for (const ButtonData& data : _buttons)
        view.Buttons->AddButton(data.ButtonType, data.Text, data.Action);
    view.ImgWarningSign->Owner()->SetActive(_isWarningSignEnabled);
    view.TitleLbl->Owner()->SetActive(!_title.empty());
    view.TitleLbl->SetText(_title);
    view.TextLbl->SetText(_text);
    view.CloseBtn->Owner()->SetActive(IsCloseBtnEnable);
    CloseWith({view.CloseBtn});
}

void BaseAlertWindowController::OnWindowWillHide()
{
    _buttons.clear();
    if (BaseAlertWindowView* view = LocalView())
        view->ImgWarningSign->Owner()->SetActive(false);
}

} // namespace UISystem
