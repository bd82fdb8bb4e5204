#pragma once

#include <string>

#include "core/services/Forward.h"
#include "foundation/GameTimer.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}

namespace UISystem {

class UIButton;

/// The window that lies over everything while the connection is being restored.
class ReconnectWindowView final : public BaseView {
public:
    FIELDS(FIELDS_OF(BaseView))
};
class ReconnectWindowController final : public WindowController<ReconnectWindowView> { };

class ServerBusyPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnReconnect;
    Engine::Ref<Engine::Label> LblTimer;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnReconnect), FIELD(LblTimer))
};

/// Tells that the server has too much to do. The player may try again after a while, which is longer the busier the
/// server is.
class ServerBusyPopupController final : public WindowController<ServerBusyPopupView> {
public:
    Engine::Action<> OnReconnectClick; ///< Is called after the window has closed.

    explicit ServerBusyPopupController(int code);

private:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnTick();
    void SwitchReconnect(bool isEnabled);
    void Reconnect();

    const int _disconnectCode;
    GameTimer _timer;
};

class MaintenancePopupView final : public BaseView {
public:
    Engine::Ref<Engine::Label> LblTitle;
    Engine::Ref<Engine::Label> LblCommunity;
    Engine::Ref<UIButton> BtnFB;
    Engine::Ref<UIButton> BtnInstagram;
    Engine::Ref<UIButton> BtnReddit;
    Engine::Ref<UIButton> BtnGiphy;
    Engine::Ref<Engine::SceneObject> ButtonHolder;

    FIELDS(FIELDS_OF(BaseView), FIELD(LblTitle), FIELD(LblCommunity), FIELD(BtnFB), FIELD(BtnInstagram),
           FIELD(BtnReddit), FIELD(BtnGiphy), FIELD(ButtonHolder))
};

/// Tells that the game is closed for a while, and so this window does not close.
class MaintenancePopupController final : public WindowController<MaintenancePopupView> {
public:
    explicit MaintenancePopupController(std::string maintenanceTitle)
        : _maintenanceTitle(std::move(maintenanceTitle))
    {
    }

private:
    void OnWindowDidShow() override;

    const std::string _maintenanceTitle;
};

class UpdateInfoPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnSupport;
    Engine::Ref<UIButton> BtnOk;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnSupport), FIELD(BtnOk))
};

/// Tells a player that their account was restored.
class UpdateInfoPopupController final : public WindowController<UpdateInfoPopupView> {
public:
    explicit UpdateInfoPopupController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

private:
    void OnWindowDidShow() override;

    Client::CoreLoop::CoreServices& _services;
};

} // namespace UISystem
