#pragma once

#include <string>

#include "core/services/Forward.h"
#include "ui/windows/NoticeWindow.h"

namespace UISystem {

/// Stands over everything while the phone has no network.
class ReconnectWindowController final : public PlainWindow {
public:
    ReconnectWindowController() { SetContent({"", "No connection", {}, {}}); }
};

/// The server has too much to do. The player may try again after a while: the fuller the house, the later.
class ServerBusyPopupController final : public PlainWindow {
public:
    Engine::Action<> OnReconnectClick;

    explicit ServerBusyPopupController(int code);

private:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void CountDown();
    void ShowButton();
    void Reconnect();

    int _secondsLeft;
};

/// The game is closed for a while.
class MaintenancePopupController final : public PlainWindow {
public:
    explicit MaintenancePopupController(std::string message) { SetContent({std::move(message), "", {}, {}}); }
};

/// To a player whose account was restored.
class UpdateInfoPopupController final : public NoticeWindow {
public:
    explicit UpdateInfoPopupController(Client::CoreLoop::CoreServices& /*services*/)
        : NoticeWindow("Your account was restored")
    {
    }
};

class RateUsPopupController final : public NoticeWindow {
public:
    explicit RateUsPopupController(Client::CoreLoop::CoreServices& /*services*/)
        : NoticeWindow("Do you like the game?")
    {
    }
};

} // namespace UISystem
