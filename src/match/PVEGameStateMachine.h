#pragma once

#include "match/GameStateMachine.h"

namespace UISystem {
class PVEInGameController;
}

namespace Gameplay {

/// A level of a sponsor's tower. It stays in the state that it began in.
class PVEGameStateMachine final : public FiniteStateMachine<InGameState> {
public:
    Engine::Event<> OnExitClick; ///< the player leaves for the menu; the match is cleared by then

    PVEGameStateMachine(Client::CoreLoop::CoreServices& /*services*/, ObjectHolder& /*objectHolder*/,
                        std::shared_ptr<UISystem::PVEInGameController> inGameController)
        : _inGameController(std::move(inGameController))
    {
    }

    UISystem::PVEInGameController& PVEInGameController() { return *_inGameController; }
    void SetGameplayEventSystem(std::shared_ptr<GameplayEventSystem> system) { _eventSystem = std::move(system); }

    void Update(float /*deltaTime*/) { }
    void FixedUpdate(float /*fixedDeltaTime*/) { }
    void Clear()
    {
        if (CurrentState())
            CurrentState()->OnExit();
    }

private:
    std::shared_ptr<UISystem::PVEInGameController> _inGameController;
    std::shared_ptr<GameplayEventSystem> _eventSystem;
};

using PVEGameState = BaseState<PVEGameStateMachine, InGameState>;
class PVEPrepairGameState final : public PVEGameState {
    using PVEGameState::PVEGameState;
};
class PVEReadyGameState final : public PVEGameState {
    using PVEGameState::PVEGameState;
};
class PVETurnGameState final : public PVEGameState {
    using PVEGameState::PVEGameState;
};
class PVEScoreGameState final : public PVEGameState {
    using PVEGameState::PVEGameState;
};
class PVEEndGameState final : public PVEGameState {
    using PVEGameState::PVEGameState;
};

} // namespace Gameplay
