#pragma once

#include "integrations/GameIntegrationManagerBase.h"

namespace Client {

/// The windows that the publisher's rules ask for.
class IPublisherWindows {
public:
    virtual ~IPublisherWindows() = default;
    virtual void ShowAgreement(Engine::Action<> accepted, Engine::Action<> refused) = 0;
    virtual void ShowExitQuestion(Engine::Action<> exit) = 0;
};

/// Drives the publisher's SDK. Nobody plays before they have agreed to its terms.
class GameIntegrationManageChina final : public GameIntegrationManagerBase {
public:
    GameIntegrationManageChina(IPlayerData& playerData, std::string_view appleAppID, std::string_view adjustToken,
                               std::shared_ptr<IPublisherWindows> windows)
        : GameIntegrationManagerBase(playerData, appleAppID, adjustToken), _windows(std::move(windows))
    {
    }

    std::string IntegrationToken() const override { return _userId; }
    void StartSecurityFlow() override;
    void Start(Engine::Action<bool> callback) override;
    void Login(Engine::Action<bool> callback) override;
    void Exit() override;

private:
    void OnLoggedIn(bool isSuccess);

    const std::shared_ptr<IPublisherWindows> _windows;
    bool _isLoggedIn = false;
    std::string _userId;
    Engine::Action<bool> _loginCallback;
};

} // namespace Client
