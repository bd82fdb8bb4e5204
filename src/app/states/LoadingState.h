#pragma once

#include <memory>
#include <string>

#include "app/states/CoreState.h"
#include "app/states/LoadingOperations.h"

namespace UISystem {
class AuthorizationWindowController;
}

namespace Client::CoreLoop {

/// Leads back from a match to the menu. New configs of the server are fetched on the way.
class LoadingState final : public CoreState {
public:
    using CoreState::CoreState;

    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;

private:
    void SceneLoaded(const std::string& name);
    void StartMenuLoading();
    void AddScenes();
    void ReloadConfigs();
    void HandleConfigSystemInited();
    void StateReady();

    std::shared_ptr<UISystem::AuthorizationWindowController> _loadController;
    LoadingOperations _operations;
    bool _isLoadEnded = false;
};

} // namespace Client::CoreLoop
