#pragma once

#include <memory>

#include "lane/PinBehaviourModule.h"
#include "match/MatchMachine.h"
#include "screens/events/towers/PVEInGameController.h"
#include "screens/events/towers/PVEIngameTowerController.h"
#include "screens/events/towers/PVEMatchModule.h"

namespace Network {
class PVENetworkRouter;
}

namespace Gameplay {

/// The match of a tower: the player is alone against the pins and the clock of one floor after the other.
class PVEGameStateMachine final : public MatchMachine {
public:
    Engine::Event<> OnExitClick; ///< The match is over, one way or the other.

    /// Takes the tower from the router.
    PVEGameStateMachine(Client::CoreLoop::CoreServices& services, ObjectHolder& objectHolder,
                        std::shared_ptr<UISystem::PVEInGameController> inGameController,
                        const Network::PVENetworkRouter& router);
    ~PVEGameStateMachine() override;

    UISystem::PVEInGameController& PVEInGameController() const { return *_inGameController; }
    const std::shared_ptr<UISystem::PVEInGameController>& Window() const { return _inGameController; }
    Gameplay::PVEMatchModule& PVEMatchModule() { return _matchModule; }
    Gameplay::PinBehaviourModule& PinBehaviourModule() { return _pinBehaviourModule; }
    UISystem::PVEIngameTowerController& PVEIngameTowerController() const { return *_towerController; }

    /// Shows the tower over everything, and calls back when its next movement is over.
    void ShowTower(Engine::Action<> onAnimationEnded);
    /// Hides the tower, also in the middle of a movement, whose end is then not told.
    void HideTower();
    /// Shows the floor's pins and what is left of its rules.
    void UpdatePinMonitor();

    /// Goes on to the next turn, or to the end.
    void OnTurnEnded();
    void OnMainMenu();

private:
    void HandleMatchLeave();
    void HandleFrameTimerEnded();

    std::shared_ptr<UISystem::PVEInGameController> _inGameController;
    Gameplay::PinBehaviourModule _pinBehaviourModule;
    Gameplay::PVEMatchModule _matchModule;
    std::shared_ptr<UISystem::PVEIngameTowerController> _towerController;
};

using PVEGameState = BaseState<PVEGameStateMachine, InGameState>;

} // namespace Gameplay
