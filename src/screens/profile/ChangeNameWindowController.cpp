/*
 * Runs the change of a player's name from typing to the server's answer. The change button opens
 * an alert, and only its confirmation sends the name through the PlayerVisualManager. While the
 * answer is awaited both buttons are off; a new name closes the window, and a failure shows an
 * error in place of the description so the player can try again.
 */
#include "screens/profile/ChangeNameWindowController.h"

#include <utility>

#include "core/data/ConfigLocator.h"
#include "core/data/Localization.h"
#include "core/services/CoreServices.h"
#include "engine/base/Utf.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/TextInput.h"
#include "integrations/ClientAnalytic.h"
#include "model/profile/PlayerStartup.h"
#include "screens/profile/PlayerVisualManager.h"
#include "screens/system/BaseAlertWindowController.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using Client::Localization;
using Shared::Messages::Configs::PlayerNameSettings;

namespace UISystem {

void ChangeNameWindowController::OnWindowDidShow()
{
    ChangeNameWindowView& view = *LocalView();
    _subscriptions.Add(view.BtnChange->Command().OnClick, [this](UIButton&) { HandleChangeNameClicked(); });
    CloseWith({view.BtnCancel});
    PrepareInput();
    ShowRefusal(false);
    SetWaiting(false);
    // Needed after SetWaiting, which compares the nick with the field: the field is empty, so it
    // differs from a nick such as Ann, and the button would be enabled.
    view.BtnChange->SetAvailable(false);
    view.NameInputField->Focus();
}

// Empties the field and sets its rules. Settings, validator and font are each optional, and
// whatever is missing is passed over.
void ChangeNameWindowController::PrepareInput()
{
    Engine::TextInput& input = *LocalView()->NameInputField;
    input.SetTextSilently("");
    const auto settings = Client::ConfigLocator::GetTypedConfig<PlayerNameSettings>();
    if (const auto validator = UIUtils::GetChineseNameValidator()) {
        // The limit goes to the validator as well as to the field below.
        if (settings)
            validator->CharacterLimit = settings->MaxLength;
        input.SetContent(Engine::TextContent::Custom);
        input.SetValidator(validator);
    }
    if (settings)
        input.SetCharacterLimit(settings->MaxLength);
    if (auto font = UIUtils::GetChineseFont())
        input.SetFont(std::move(font));
    // Passes the flag on unchanged, only to compare the text with the nick again after each edit.
    _subscriptions.Add(input.Changed, [this](const std::string&) { SetWaiting(_isWaiting); });
    // Returning to the field takes the error away.
    _subscriptions.Add(input.Selected, [this](const std::string&) { ShowRefusal(false); });
}

// From here on, an answer that is still on its way is ignored.
void ChangeNameWindowController::OnWindowWillHide() { _answer.Clear(); }

// Swaps the description and the error, so that just one of them is visible.
void ChangeNameWindowController::ShowRefusal(bool isRefused)
{
    ChangeNameWindowView& view = *LocalView();
    view.ImgRedFrame->Owner()->SetActive(isRefused);
    view.ObjErrorHolder->SetActive(isRefused);
    view.LblNameDescription->Owner()->SetActive(!isRefused);
}

void ChangeNameWindowController::SetWaiting(bool isWaiting)
{
    _isWaiting = isWaiting;
    const ChangeNameWindowView& view = *LocalView();
    // A name equal to the present one cannot be sent.
    view.BtnChange->SetAvailable(!isWaiting && _currentNick != view.NameInputField->Text());
    view.BtnCancel->SetAvailable(!isWaiting);
}

// Nothing is sent yet. The name is read from the field only after the confirmation.
void ChangeNameWindowController::HandleChangeNameClicked()
{
    using enum Client::VisualHSVConfig::HSVButtonType;
    const auto alert =
        std::make_shared<BaseAlertWindowController>(Localization::GetTranslation("ChangeNamePopupChangeUserna"),
                                                    Localization::GetTranslation("ChangeNamePopUpUnableToChangeIt"));
    const auto capitals = [](const char* key) { return Engine::ToUpper(Localization::GetTranslation(key).Str()); };
    alert->AddButton(Red, capitals("ButtonCancel"), {*alert, &BaseController::HideWindow});
    alert->AddButton(Green, capitals("ButtonChange"), {*this, &ChangeNameWindowController::HandleAlertChangeClicked});
    // Kept so that the confirmation can close the alert.
    _alert = alert;
    WindowsPool::Instance().ShowWindow(alert, Layer());
}

void ChangeNameWindowController::HandleAlertChangeClicked()
{
    // The value returned by exchange keeps the alert alive until HideWindow is done, though the
    // field is already empty.
    std::exchange(_alert, nullptr)->HideWindow();
    const std::string name = LocalView()->NameInputField->Text();
    _services.ClientAnalytic().TrackEvent("profile_username_change",
                                          {{"cur_username", _currentNick.Str()}, {"new_username", name}});
    _services.ClientAnalytic().TrackAdjustEvent("1st_username_change");
    SetWaiting(true);
    Client::PlayerVisualManager& manager = _services.PlayerVisualManager();
    // Handlers of an earlier try are dropped first, and the new ones are in place before the name
    // is sent.
    _answer.Clear();
    _answer.Add(manager.OnNameChanged, {*this, &ChangeNameWindowController::HandleNameChanged});
    _answer.Add(manager.OnChangeFailed, [this](const auto&) { HandleNameChangeFailed(); });
    // Enables the buttons again whatever the answer was, provided the text still differs from the
    // nick.
    _answer.Add(manager.OnAnswered, [this] { SetWaiting(false); });
    manager.ChangeName(name);
}

void ChangeNameWindowController::HandleNameChanged(const Engine::Text& nick)
{
    // With the nick Ann, a report of Ann is passed over, while a report of Bob closes the window.
    if (nick == _currentNick)
        return; // This is an answer to somebody else.
    HideWindow();
}

void ChangeNameWindowController::HandleNameChangeFailed()
{
    // The text is set before the error becomes visible.
    LocalView()->LblErrorDescription->SetText(Localization::GetTranslation("ChangeNamePopUpSorryThisSeems"));
    ShowRefusal(true);
}

} // namespace UISystem
