#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "foundation/FiniteStateMachine.h"
#include "match/GameplayEvents.h"

namespace Shared::Messages {
struct MatchSyncResponse;
}

namespace Gameplay {

enum class InGameState : int32_t { Prepair, Ready, Turn, Score, End };

class TurnContext final { };
class FamepointsModule final { };

/// A match against another player. It stays in the state that it began in.
class GameStateMachine final : public FiniteStateMachine<InGameState> {
public:
    Engine::Event<> OnMainMenuClick; ///< the player leaves the finished match
    Engine::Event<> OnGameEnded;

    GameStateMachine(Client::CoreLoop::CoreServices& /*services*/, ObjectHolder& /*objectHolder*/,
                     const std::shared_ptr<Shared::Messages::MatchSyncResponse>& /*matchSyncResponse*/,
                     std::shared_ptr<UISystem::InGameController> inGameController)
        : _inGameController(std::move(inGameController))
    {
    }

    Gameplay::TurnContext& TurnContext() { return _turnContext; }
    UISystem::InGameController& InGameController() { return *_inGameController; }
    Gameplay::FamepointsModule& FamepointsModule() { return _famepointsModule; }
    void SetGameplayEventSystem(std::shared_ptr<GameplayEventSystem> system) { _eventSystem = std::move(system); }

    void Update(float /*deltaTime*/) { }
    void FixedUpdate(float /*fixedDeltaTime*/) { }
    /// Ends the match wherever it stands.
    void Clear();

private:
    std::shared_ptr<UISystem::InGameController> _inGameController;
    std::shared_ptr<GameplayEventSystem> _eventSystem;
    Gameplay::TurnContext _turnContext;
    Gameplay::FamepointsModule _famepointsModule;
};

using GameState = BaseState<GameStateMachine, InGameState>;
class PrepairGameState final : public GameState {
    using GameState::GameState;
};
class ReadyGameState final : public GameState {
    using GameState::GameState;
};
class TurnGameState final : public GameState {
    using GameState::GameState;
};
class ScoreGameState final : public GameState {
    using GameState::GameState;
};
class EndGameState final : public GameState {
    using GameState::GameState;
};

} // namespace Gameplay
