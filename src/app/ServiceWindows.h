#pragma once

#include <memory>

#include "integrations/GameIntegrationManageChina.h"
#include "network/NetworkLayer.h"
#include "screens/system/BaseAlertWindowController.h"
#include "screens/system/ServicePopups.h"

namespace Client::CoreLoop {

/// These classes show the windows of services that know nothing of windows.

class ReconnectWindow final : public Network::IReconnectWindow {
public:
    void Show() override;
    void Hide() override;
    /// Shows the window as long as it is wanted, in each scene, unless the player can go on without a line.
    void Update(bool isLineNeeded);

private:
    bool _isWanted = false;
    const std::shared_ptr<UISystem::ReconnectWindowController> _window =
        std::make_shared<UISystem::ReconnectWindowController>();
};

class PublisherWindows final : public IPublisherWindows {
public:
    void ShowAgreement(Engine::Action<> accepted, Engine::Action<> refused) override;
    /// Asks one question at a time, as a key that is held asks in every frame.
    void ShowExitQuestion(Engine::Action<> exit) override;

private:
    std::shared_ptr<UISystem::BaseAlertWindowController> _exitQuestion;
};

} // namespace Client::CoreLoop
