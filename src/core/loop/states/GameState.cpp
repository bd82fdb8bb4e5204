/*
 * Runs a match from the sync response. OnEnter builds the HUD controller, the state machine with
 * its states and the event system, Update and FixedUpdate pass time on to them, and OnExit takes
 * everything down again. SetParameters has to come before OnEnter, which reads the response
 * without a check.
 */
#include "core/loop/states/GameState.h"

#include "core/data/PlayerData.h"
#include "core/loop/states/MatchScene.h"
#include "integrations/ClientAnalytic.h"
#include "match/events/EventContexts.h"
#include "match/states/GameStates.h"
#include "model/match/MatchMessages.h"
#include "model/match/PlayerMatchData.h"
#include "network/NetworkLayer.h"
#include "screens/progress/QuestModule.h"
#include "tutorial/TutorialModule.h"

using namespace Gameplay;
using UISystem::InGameController;

namespace Client::CoreLoop {

GameState::GameState(CoreLoopStateMachine& context)
    : CoreState(context)
{
}
// Defined here because the header only forward-declares GameStateMachine, and its unique_ptr needs
// the complete type to delete it.
GameState::~GameState() = default;

void GameState::OnEnter()
{
    ObjectHolder& objectHolder = FindObjectHolder(_context);
    const auto& players = _matchSyncResponse->PlayerMetaData;
    const auto inGameController = std::make_shared<InGameController>(players.size(), _context);
    InGameController::PlayersData playersData;
    for (const auto& player : players)
        playersData.push_back(player->PlayerData);
    inGameController->SetPlayersData(playersData);

    _gameStateMachine =
        std::make_unique<GameStateMachine>(_context, objectHolder, _matchSyncResponse, inGameController);
    GameStateMachine& match = *_gameStateMachine;
    match.AddState(InGameState::Prepair, std::make_unique<PrepairGameState>(match));
    match.AddState(InGameState::Ready, std::make_unique<ReadyGameState>(match));
    match.AddState(InGameState::Turn, std::make_unique<TurnGameState>(match));
    match.AddState(InGameState::Score, std::make_unique<ScoreGameState>(match));
    match.AddState(InGameState::End, std::make_unique<EndGameState>(match));
    match.OnMainMenuClick.Add({*this, &GameState::OnMainMenuClick});
    match.OnGameEnded.Add({*this, &GameState::OnGameEnded});

    // The event context borrows parts of the state machine, so the machine must exist first. It
    // then gets the finished event system back before the start state is set.
    _gameplayEventSystem = std::make_shared<GameplayEventSystem>(std::make_unique<EventContext>(
        objectHolder, match.TurnContext(), match.InGameController(), match.FamepointsModule(), _context.PlayerData()));
    match.SetGameplayEventSystem(_gameplayEventSystem);
    match.SetStartState(InGameState::Prepair);
    _context.PlayerData().LastMatchData().ClearLastMatchData();
}

void GameState::Update(float deltaTime)
{
    // Both members are null before OnEnter and after OnExit; time that passes then is ignored.
    if (_gameStateMachine) {
        _gameStateMachine->Update(deltaTime);
        _gameStateMachine->Execute(deltaTime);
    }
    if (_gameplayEventSystem)
        _gameplayEventSystem->Update();
}

void GameState::FixedUpdate(float fixedDeltaTime)
{
    if (_gameStateMachine)
        _gameStateMachine->FixedUpdate(fixedDeltaTime);
}

void GameState::OnGameEnded()
{
    _context.QuestModule().StartShowQuestPopups();
    // Until the fourth tutorial stage is completed, the end of a match does not stop the analytics
    // record.
    if (_context.TutorialModule().IsStageCompleted(Tutorial::TutorialStage::Fourth))
        _context.ClientAnalytic().StopRecord();
}

void GameState::OnExit()
{
    if (_gameStateMachine)
        _gameStateMachine->Clear();
    _gameStateMachine.reset();
    _gameplayEventSystem.reset();
    _matchSyncResponse.reset();
    _context.NetworkLayer().UnRegisterAllHandlers(this);
    _context.QuestModule().StopShowQuestPopup(/*clearQueue=*/true);
    // Comes last, because the state machine and event system released above were built on the
    // object holder of the match scene.
    UnloadMatchScenes(_context);
}

} // namespace Client::CoreLoop
