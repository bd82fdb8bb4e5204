#include "app/states/PVEGameState.h"

#include "app/states/MatchScene.h"
#include "core/local_match/PVENetworkRouter.h"
#include "match/events/EventContexts.h"
#include "match/pve/PVEGameStates.h"
#include "network/NetworkLayer.h"

using namespace Gameplay;

namespace Client::CoreLoop {

void PVEGameState::OnEnter()
{
    const auto router = std::dynamic_pointer_cast<Network::PVENetworkRouter>(_context.NetworkLayer().GetRouter());
    if (!router || router->SelectedPVELevel()->Frames.empty()) {
        Logger::Global().LogError("There is no tower to play");
        return LeaveForMenu();
    }
    ObjectHolder& objectHolder = FindObjectHolder(_context);
    const auto inGameController = std::make_shared<UISystem::PVEInGameController>(_context);
    auto match = std::make_unique<PVEGameStateMachine>(_context, objectHolder, inGameController, *router);
    match->AddState(InGameState::Prepair, std::make_unique<PVEPrepairGameState>(*match));
    match->AddState(InGameState::Ready, std::make_unique<PVEReadyGameState>(*match));
    match->AddState(InGameState::Turn, std::make_unique<PVETurnGameState>(*match));
    match->AddState(InGameState::Score, std::make_unique<PVEScoreGameState>(*match));
    match->AddState(InGameState::End, std::make_unique<PVEEndGameState>(*match));
    match->OnExitClick.Add({*this, &PVEGameState::LeaveForMenu});
    Begin(std::move(match), std::make_unique<PVEEventContext>(objectHolder, *inGameController, _context.PlayerData()));
}

} // namespace Client::CoreLoop
