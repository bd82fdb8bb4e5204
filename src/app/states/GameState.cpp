/*
 * Builds a networked match from the sync response and takes it down again. OnEnter makes the HUD
 * controller, the state machine with its five states and the event context, then hands the last
 * two to Begin. The end of the game starts the quest popups, and a click on the main menu leads to
 * LeaveForMenu. OnExit undoes this and unloads the scenes.
 */
#include "app/states/GameState.h"

#include "app/states/MatchScene.h"
#include "core/data/PlayerData.h"
#include "core/tutorial/TutorialModule.h"
#include "integrations/ClientAnalytic.h"
#include "match/events/EventContexts.h"
#include "match/states/GameStates.h"
#include "model/match/MatchMessages.h"
#include "model/match/PlayerMatchData.h"
#include "network/NetworkLayer.h"
#include "screens/progress/QuestModule.h"

using namespace Gameplay;
using UISystem::InGameController;

namespace Client::CoreLoop {

void GameState::OnEnter()
{
    ObjectHolder& objectHolder = FindObjectHolder(_context);
    const auto& players = _matchSyncResponse->PlayerMetaData;
    const auto inGameController = std::make_shared<InGameController>(players.size(), _context);
    InGameController::PlayersData playersData;
    // The HUD gets the players in the order of the response.
    for (const auto& player : players)
        playersData.push_back(player->PlayerData);
    inGameController->SetPlayersData(playersData);

    // The states below keep to this machine by reference. Moving the unique_ptr into Begin does
    // not move the machine itself, so those references stay good.
    auto match = std::make_unique<GameStateMachine>(_context, objectHolder, _matchSyncResponse, inGameController);
    match->AddState(InGameState::Prepair, std::make_unique<PrepairGameState>(*match));
    match->AddState(InGameState::Ready, std::make_unique<ReadyGameState>(*match));
    match->AddState(InGameState::Turn, std::make_unique<TurnGameState>(*match));
    match->AddState(InGameState::Score, std::make_unique<ScoreGameState>(*match));
    match->AddState(InGameState::End, std::make_unique<EndGameState>(*match));
    match->OnMainMenuClick.Add({*this, &GameState::LeaveForMenu});
    match->OnGameEnded.Add({*this, &GameState::OnGameEnded});
    // The context takes its parts from the match, so it has to be built before the match is moved
    // away in the next call.
    auto eventContext = std::make_unique<EventContext>(objectHolder, match->TurnContext(), match->InGameController(),
                                                       match->FamepointsModule(), _context.PlayerData());
    Begin(std::move(match), std::move(eventContext));
    _context.PlayerData().LastMatchData().ClearLastMatchData();
}

void GameState::OnGameEnded()
{
    _context.QuestModule().StartShowQuestPopups();
    // Until the fourth tutorial stage is completed the recording goes on past the end of a match.
    if (_context.TutorialModule().IsStageCompleted(Tutorial::TutorialStage::Fourth))
        _context.ClientAnalytic().StopRecord();
}

void GameState::OnExit()
{
    // The base class exits first, while the response is still held and the handlers are still
    // registered.
    MatchState::OnExit();
    _matchSyncResponse.reset();
    _context.NetworkLayer().UnRegisterAllHandlers(this);
    // The popups started at the end of the game stop here, and those still queued are dropped with
    // them.
    _context.QuestModule().StopShowQuestPopup(/*clearQueue=*/true);
    UnloadMatchScenes(_context);
}

} // namespace Client::CoreLoop
