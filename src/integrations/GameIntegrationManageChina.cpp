#include "integrations/GameIntegrationManageChina.h"

#include "engine/device/Application.h"
#include "integrations/QuickSDKIntegration.h"

namespace Client {

namespace {

void QuitApplication()
{
    Engine::App().Quit();
}

} // namespace

void GameIntegrationManageChina::StartSecurityFlow()
{
    _windows->ShowAgreement([this] { OnEndCheckingPolicy.Raise(); }, &QuitApplication);
}

void GameIntegrationManageChina::Start(Engine::Action<bool> callback)
{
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

void GameIntegrationManageChina::OnLoggedIn(bool isSuccess)
{
    _isLoggedIn = isSuccess;
    _userId = isSuccess ? QuickSDKIntegration::Instance().UserId : "";
    std::exchange(_loginCallback, {})(isSuccess);
}

void GameIntegrationManageChina::Exit()
{
    _windows->ShowExitQuestion(&QuitApplication);
}

} // namespace Client
