#include "match/GameStateMachine.h"

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/services/IMonoState.h"
#include "integrations/ClientAnalytic.h"
#include "match/MatchSetup.h"
#include "match_rules/PinLayoutHelper.h"
#include "model/match/PinLayouts.h"
#include "network/NetworkLayer.h"

using Client::ConfigLocator;
using Shared::Messages::MatchSyncResponse;
using Shared::Messages::Configs::PinLayoutConfig;

namespace Gameplay {

GameStateMachine::GameStateMachine(Client::CoreLoop::CoreServices& services, ObjectHolder& objectHolder,
                                   const std::shared_ptr<MatchSyncResponse>& matchSyncResponse,
                                   std::shared_ptr<UISystem::InGameController> inGameController)
    : _services(services)
    , _scene(objectHolder)
    , _inGameController(std::move(inGameController))
    , _roomData(FindRoom(matchSyncResponse->RoomId))
    , _extraEffectHelper(services.PlayerData(), matchSyncResponse->Consumables)
    , _emojiChatModule(services.PlayerData(), services.NetworkLayer(), services.ClientAnalytic())
    , _clientMatchModule(services.NetworkLayer(), services.PlayerData())
    , _famepointsModule(services.PlayerData(), _turnContext, *_roomData)
{
    _clientMatchModule.Setup(*matchSyncResponse);
    _clientMatchModule.LoadOpponentReplays();
    _clientMatchModule.MatchEnded = {*this, &GameStateMachine::OnTurnEnded};
    _ballSelectModule.Init(services.PlayerData(), *_scene.Ball);
    _inGameController->OnMatchLeave = {_clientMatchModule, &Gameplay::ClientMatchModule::LeaveMatch};
    _inGameController->OnSkipPress = {*this, &GameStateMachine::SkipOppTurn};
}

void GameStateMachine::SetGameplayEventSystem(std::shared_ptr<Gameplay::GameplayEventSystem> system)
{
    _eventSystem = std::move(system);
    _eventSystem->AddSubject(_matchSubject);
}

const Engine::Text& GameStateMachine::LocalPlayerId() const { return _services.PlayerData().PlayerId().Get(); }

Engine::Text GameStateMachine::PinLayoutName(const Engine::Text& pinLayout)
{
    const auto config = ConfigLocator::GetTypedConfig<PinLayoutConfig>();
    if (!config)
        return "";
    const Engine::Text name = PinLayoutHelper::GetPinLayoutName(*config, pinLayout);
    ConfigLocator::UnloadConfig(config);
    return name;
}

void GameStateMachine::Update(float deltaTime)
{
    if (auto* state = dynamic_cast<IMonoState*>(CurrentState()))
        state->Update(deltaTime);
}

void GameStateMachine::FixedUpdate(float fixedDeltaTime)
{
    if (auto* state = dynamic_cast<IMonoState*>(CurrentState()))
        state->FixedUpdate(fixedDeltaTime);
}

void GameStateMachine::OnTurnEnded()
{
    if (!_clientMatchModule.IsMatchCompleted())
        return SwitchState(InGameState::Turn);
    SwitchState(InGameState::End);
    OnGameEnded.Raise();
}

void GameStateMachine::SkipOppTurn()
{
    if (_clientMatchModule.IsMatchCompleted())
        OnTurnEnded();
    else
        SwitchState(InGameState::Score);
    _services.ClientAnalytic().TrackEvent("skip_replay_tap");
}

void GameStateMachine::OnMainMenu()
{
    _inGameController->OnSkipPress = {};
    _inGameController->OnMatchLeave = {};
    OnMainMenuClick.Raise();
}

void GameStateMachine::Clear()
{
    if (CurrentStateType() != InGameState::Prepair)
        _scene.TrajectoryPredictionManager->TrajectoryPredictor().ClearPredictor();
    if (IState<InGameState>* state = CurrentState())
        state->OnExit();
    _clientMatchModule.MatchEnded = {};
    _clientMatchModule.Clear();
}

} // namespace Gameplay
