#pragma once

#include <memory>
#include <string>

#include "app/states/CoreState.h"

namespace UISystem {
class AuthorizationWindowController;
}

namespace Client::CoreLoop {

/// Sets the process up as the project is configured, asks for the player's consent, starts the publisher's SDK and
/// loads what every run needs.
class InitState final : public CoreState {
public:
    using CoreState::CoreState;

    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;

private:
    enum class LoadingStage : int32_t { Init, AwaitingResourceSystemReady, AwaitingBundleLoaded, Complete };

    void ApplyConfiguration();
    void SetupQuality();

    // These functions run in this order, each from the end of the one before.
    void SceneLoaded(const std::string& name);
    void StartGDPR();
    void OnSecurityFlowEnded();
    void StartGameService();
    void OnGameServiceStartCallback(bool isSuccess);
    void LoadBundles();
    void OnBundleLoaded();
    void EndDamaged();
    void LogIn();
    void GameServiceLogicCallback(bool isSuccess);

    void ShowProgress(float time);
    void DrawNextLetters();

    LoadingStage _stage = LoadingStage::Init;
    char32_t _nextLetter = U'!';
    std::shared_ptr<UISystem::AuthorizationWindowController> _authWindow;
};

} // namespace Client::CoreLoop
