/*
 * Declares a match state that owns a PVE state machine, ignores the sync response it is given and
 * goes to Loading when the exit is clicked.
 */
#pragma once

#include <memory>

#include "core/loop/states/GameState.h"

namespace Gameplay {
class PVEGameStateMachine;
}

namespace Client::CoreLoop {

/// Plays a level of a sponsor's tower. Its router knows which.
class PVEGameState final : public CoreState, public MatchParameters {
public:
    explicit PVEGameState(CoreLoopStateMachine& context);
    // Needs a body where PVEGameStateMachine is complete, as the unique_ptr below cannot delete a
    // type that is only forward-declared.
    ~PVEGameState() override;

    void SetParameters(std::shared_ptr<Shared::Messages::MatchSyncResponse> /*parameters*/) override { }
    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;
    void FixedUpdate(float fixedDeltaTime) override;

private:
    void HandleExitClick() { SwitchBehindCover(CoreLoopState::Loading); }

    std::unique_ptr<Gameplay::PVEGameStateMachine> _gameStateMachine;
    std::shared_ptr<Gameplay::GameplayEventSystem> _gameplayEventSystem;
};

} // namespace Client::CoreLoop
