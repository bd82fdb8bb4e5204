#include "integrations/GameIntegrationManageChina.h"

#include "engine/base/Format.h"
#include "engine/device/Application.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"

namespace Client {

GameIntegrationManageChina::GameIntegrationManageChina(IPlayerData& playerData, std::string_view appleAppID,
                                                       std::string_view adjustToken,
                                                       std::shared_ptr<IPublisherWindows> windows)
    : GameIntegrationManagerBase(playerData, appleAppID, adjustToken)
    , _windows(std::move(windows))
{
    _subscriptions.Add(QuickSDKIntegration::Instance().OnSwitchAccount,
                       {*this, &GameIntegrationManageChina::OnSwitchAccount});
}

void GameIntegrationManageChina::StartSecurityFlow()
{
    const ConfigurationData& pages = ProjectConfiguration::Instance().StaticData();
    const std::string documents = Engine::Format("{0} {1}", pages.PrivacyAdress, pages.AgreementAdress);
    if (PlayerStorage::GetString(PRIVACY_AGREED_KEY) == documents) {
        OnEndCheckingPolicy.Raise();
        return;
    }
    _windows->ShowAgreement(
        [this, documents] {
            PlayerStorage::SetString(PRIVACY_AGREED_KEY, documents, /*saveImmediately=*/true);
            OnEndCheckingPolicy.Raise();
        },
        [] { Engine::App().Quit(); });
}

void GameIntegrationManageChina::Start(Engine::Action<bool> callback)
{
    QuickSDKIntegration::Instance().Setup(_playerData);
    QuickSDKIntegration::Instance().Init(callback);
}

void GameIntegrationManageChina::Login(Engine::Action<bool> callback)
{
    if (_isLoggedIn) {
        callback(true);
        return;
    }
    _loginCallback = std::move(callback);
    QuickSDKIntegration::Instance().Login({*this, &GameIntegrationManageChina::OnLoggedIn});
}

void GameIntegrationManageChina::OnLoggedIn(bool isSuccess, const PublisherAccount& account)
{
    _isLoggedIn = isSuccess;
    _currentUserInfo = account;
    std::exchange(_loginCallback, {})(isSuccess);
}

void GameIntegrationManageChina::OnSwitchAccount(const PublisherAccount& account)
{
    _isLoggedIn = true;
    _currentUserInfo = account;
}

void GameIntegrationManageChina::Logout(Engine::Action<> callback)
{
    _isLoggedIn = false; // This is set before the SDK answers, so that the next login goes to it.
    _currentUserInfo = {};
    QuickSDKIntegration::Instance().Logout(callback);
}

void GameIntegrationManageChina::Exit()
{
    const QuickSDKIntegration& sdk = QuickSDKIntegration::Instance();
    if (sdk.IsChannelHasExitDialog())
        sdk.Exit();
    else
        _windows->ShowExitQuestion({sdk, &QuickSDKIntegration::Exit});
}

void GameIntegrationManageChina::SetUserID(std::string_view /*pid*/, bool isNewUser)
{
    if (isNewUser)
        QuickSDKIntegration::Instance().CreateRole();
    QuickSDKIntegration::Instance().EnterGame();
}

} // namespace Client
