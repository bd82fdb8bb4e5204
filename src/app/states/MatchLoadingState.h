#pragma once

#include <memory>
#include <string>

#include "app/states/CoreState.h"
#include "app/states/LoadingOperations.h"

namespace Shared::Messages {
struct ErrorResponse;
struct MatchSyncResponse;
} // namespace Shared::Messages
namespace UISystem {
class MatchLoadingController;
}

namespace Client::CoreLoop {

/// Asks how the match stands, loads its scenes and hands over to the state that plays its kind. The bar runs to 70 %
/// with the loading, and from there in its own time.
class MatchLoadingState final : public CoreState {
public:
    static constexpr float MAX_LOADED_SCENE_PROGRESSBAR = 0.7f;
    static constexpr float MIN_LOADING_TIME = 2.0f; ///< seconds

    using CoreState::CoreState;

    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;

private:
    using MatchSyncResponse = Shared::Messages::MatchSyncResponse;

    void SceneLoaded(const std::string& name);
    void OnSyncMessageReceve(const std::shared_ptr<MatchSyncResponse>& response);
    void OnErrorResponse(const std::shared_ptr<Shared::Messages::ErrorResponse>& response);
    bool IsUsable(const MatchSyncResponse& response) const;
    /// Goes on when both the scene and the answer are there.
    void StateReady();
    void AddOperations();
    void FakeProgress();
    /// Prepares one of the windows that the match shows, one a frame.
    void PrepareWindow();
    void StopFakeProgress();
    void HandleVisualSceneLoaded();
    void TrackMatch(const std::string& matchType) const;
    CoreLoopState NextState() const;

    std::shared_ptr<UISystem::MatchLoadingController> _matchLoadingController;
    LoadingOperations _operations;
    std::shared_ptr<MatchSyncResponse> _matchSyncResponse; ///< The response is null until the answer comes.
    int32_t _requestId = 0;
    float _loadingTime = 0.0f;
    float _fakeProgressTime = 0.0f;
    float _loadingProgress = 0.0f;
    size_t _preparedWindows = 0;
    bool _readyToPlay = false; ///< Whether everything is loaded.
};

} // namespace Client::CoreLoop
