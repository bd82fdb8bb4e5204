#pragma once

#include "engine/base/Subscriptions.h"
#include "integrations/GameIntegrationManagerBase.h"
#include "integrations/QuickSDKIntegration.h"

namespace Client {

/// The windows that the publisher's rules ask for.
class IPublisherWindows {
public:
    virtual ~IPublisherWindows() = default;
    virtual void ShowAgreement(Engine::Action<> accepted, Engine::Action<> refused) = 0;
    virtual void ShowExitQuestion(Engine::Action<> exit) = 0;
};

/// Drives the publisher's SDK. Players must agree to its terms before they can play, once on each phone, and again when
/// an address changes.
class GameIntegrationManageChina final : public GameIntegrationManagerBase {
public:
    GameIntegrationManageChina(IPlayerData& playerData, std::string_view appleAppID, std::string_view adjustToken,
                               std::shared_ptr<IPublisherWindows> windows);

    std::string IntegrationToken() const override { return _currentUserInfo.Uid; }
    void StartSecurityFlow() override;
    void Start(Engine::Action<bool> callback) override;
    void Login(Engine::Action<bool> callback) override;
    void Logout(Engine::Action<> callback) override;
    void Exit() override;
    void SetUserID(std::string_view pid, bool isNewUser) override;

private:
    static constexpr const char* PRIVACY_AGREED_KEY = "PRIVACY_AGREED_KEY"; ///< The pages that the player agreed to.

    void OnLoggedIn(bool isSuccess, const PublisherAccount& account);
    void OnSwitchAccount(const PublisherAccount& account);

    const std::shared_ptr<IPublisherWindows> _windows;
    Engine::Subscriptions _subscriptions;
    bool _isLoggedIn = false;
    PublisherAccount _currentUserInfo;
    Engine::Action<bool> _loginCallback;
};

} // namespace Client
