/*
 * Runs three message windows, of which the busy one has the most logic: a countdown keeps its
 * button locked, and the end of the countdown unlocks it. The other two wire their links and
 * buttons once they are shown. Handlers are added in `OnWindowDidShow`, because they need the
 * view's buttons.
 */
#include "screens/system/ServicePopups.h"

#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/ServerCodes.h"
#include "core/services/CoreServices.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "foundation/ProjectConfiguration.h"
#include "screens/system/SocialLinks.h"
#include "ui/windows/UIUtils.h"

using Client::Localization;

namespace UISystem {

namespace {

// A code other than the two known ones gets the middle wait of 10 seconds, between their 5 and 15.
float SecondsToWait(int code)
{
    switch (code) {
    case Game::Constants::RESPONSE_CODE_SERVER_BUSY_ON_SERVER_URL:
        return 5.0f;
    case Game::Constants::RESPONSE_CODE_SERVER_BUSY_ON_BEST_VERSION:
        return 15.0f;
    default:
        return 10.0f;
    }
}

} // namespace

// --- The server is busy

// The countdown does not belong to the application's state, which may change below this window.
ServerBusyPopupController::ServerBusyPopupController(int code)
    : _disconnectCode(code)
    , _timer(Director::Instance().GlobalScheduler())
{
}

void ServerBusyPopupController::OnWindowDidShow()
{
    _subscriptions.Add(LocalView()->BtnReconnect->Command().OnClick, [this](UIButton&) { Reconnect(); });
    _subscriptions.Add(_timer.Extention.OnTick, {*this, &ServerBusyPopupController::OnTick});
    _subscriptions.Add(_timer.OnTimerEnded, [this] { SwitchReconnect(true); });
    // The button is locked before the timer starts, so that the end of the countdown has the last
    // word and unlocks it.
    SwitchReconnect(false);
    _timer.Start(SecondsToWait(_disconnectCode));
}

// Without this the timer would go on ticking for a hidden window, and `OnTick` needs the view.
void ServerBusyPopupController::OnWindowWillHide() { _timer.Stop(); }

void ServerBusyPopupController::OnTick()
{
    LocalView()->LblTimer->SetText(Localization::Format("CommonTimeLeftSeconds", _timer.Extention.SecondsLeft));
}

// Button and countdown are opposites: while the label counts the seconds the button is locked, and
// once it is unlocked the label goes.
void ServerBusyPopupController::SwitchReconnect(bool isEnabled)
{
    ServerBusyPopupView& view = *LocalView();
    view.BtnReconnect->SetAvailable(isEnabled);
    view.BtnReconnect->SetText(Localization::GetTranslation(isEnabled ? "ButtonReconnect" : "ButtonReconnectIn"));
    view.LblTimer->Owner()->SetActive(!isEnabled);
}

void ServerBusyPopupController::Reconnect()
{
    const Engine::Action<> reconnect = OnReconnectClick; // The callback outlives this window.
    HideWindow();
    reconnect();
}

// --- Maintenance

void MaintenancePopupController::OnWindowDidShow()
{
    MaintenancePopupView& view = *LocalView();
    AddSocialLinks(_subscriptions, view);
    view.LblTitle->SetText(_maintenanceTitle);
    // The China build hides the holder, although the links were wired above.
    view.ButtonHolder->SetActive(ProjectConfiguration::Instance().StaticData().BuildStore != BuildStore::China);
}

// --- The account was restored

void UpdateInfoPopupController::OnWindowDidShow()
{
    UpdateInfoPopupView& view = *LocalView();
    _subscriptions.Add(view.BtnSupport->Command().OnClick,
                       [this](UIButton&) { UIUtils::CallSupport(_services.PlayerData().PlayerId().Get().Str()); });
    CloseWith({view.BtnOk});
}

} // namespace UISystem
