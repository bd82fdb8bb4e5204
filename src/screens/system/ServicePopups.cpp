#include "screens/system/ServicePopups.h"

#include "engine/base/Format.h"
#include "foundation/Director.h"

namespace UISystem {

namespace {

constexpr const char* RECONNECT_BUTTON = "Reconnect";

int SecondsToWait(int code)
{
    switch (code) {
    case 502:
        return 5;
    case 503:
        return 15;
    default:
        return 10;
    }
}

} // namespace

ServerBusyPopupController::ServerBusyPopupController(int code)
    : _secondsLeft(SecondsToWait(code))
{
    ShowButton();
}

void ServerBusyPopupController::OnWindowDidShow()
{
    // The application may change its state below this window.
    Director::Instance().GlobalScheduler().ScheduleUpdate({*this, &ServerBusyPopupController::CountDown}, 1.0f);
}

void ServerBusyPopupController::OnWindowWillHide()
{
    Director::Instance().GlobalScheduler().Unschedule({*this, &ServerBusyPopupController::CountDown});
}

void ServerBusyPopupController::CountDown()
{
    if (--_secondsLeft == 0)
        Director::Instance().GlobalScheduler().Unschedule({*this, &ServerBusyPopupController::CountDown});
    ShowButton();
}

void ServerBusyPopupController::ShowButton()
{
    const std::string text =
        _secondsLeft > 0 ? Engine::Format("{0} ({1})", RECONNECT_BUTTON, _secondsLeft) : std::string(RECONNECT_BUTTON);
    const Engine::Action<> reconnect(*this, &ServerBusyPopupController::Reconnect);
    SetContent({"The server is busy", "", {}, {{text, reconnect, /*IsEnabled=*/_secondsLeft == 0}}});
}

void ServerBusyPopupController::Reconnect()
{
    const Engine::Action<> reconnect = OnReconnectClick;
    HideWindow();
    reconnect();
}

} // namespace UISystem
