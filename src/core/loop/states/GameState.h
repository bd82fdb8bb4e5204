#pragma once

#include <memory>

#include "core/loop/states/CoreState.h"

namespace Gameplay {
class GameplayEventSystem;
class GameStateMachine;
class ObjectHolder;
} // namespace Gameplay
namespace Shared::Messages {
struct MatchSyncResponse;
}

namespace Client::CoreLoop {

/// Parameters of the states that play a match: how it stands.
using MatchParameters = IParametrizedState<std::shared_ptr<Shared::Messages::MatchSyncResponse>>;

/// Plays a match against another player.
class GameState final : public CoreState, public MatchParameters {
public:
    explicit GameState(CoreLoopStateMachine& context);
    ~GameState() override;

    void SetParameters(std::shared_ptr<Shared::Messages::MatchSyncResponse> parameters) override
    {
        _matchSyncResponse = std::move(parameters);
    }
    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;
    void FixedUpdate(float fixedDeltaTime) override;

    /// The match that is played; null outside of one.
    Gameplay::GameStateMachine* Match() const { return _gameStateMachine.get(); }

private:
    void OnMainMenuClick() { SwitchBehindCover(CoreLoopState::Loading); }
    void OnGameEnded();

    std::shared_ptr<Shared::Messages::MatchSyncResponse> _matchSyncResponse;
    std::unique_ptr<Gameplay::GameStateMachine> _gameStateMachine; ///< none outside of the match
    std::shared_ptr<Gameplay::GameplayEventSystem> _gameplayEventSystem;
};

} // namespace Client::CoreLoop
