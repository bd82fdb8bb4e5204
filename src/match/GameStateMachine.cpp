/*
 * Runs the flow of a match on the phone by choosing the next state from whether the local player's
 * match is completed. The screen's leave and skip buttons and the match module's MatchEnded lead
 * into the handlers here, and OnTurnEnded makes the choice between another turn and the end. The
 * replay recording runs alongside: BeginRecording creates it, RecordThrow feeds it and
 * SaveRecording writes it, and the latter two do nothing if it was not created.
 */
#include "match/GameStateMachine.h"

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "engine/base/Log.h"
#include "integrations/ClientAnalytic.h"
#include "match/MatchSetup.h"
#include "match_rules/PinLayoutHelper.h"
#include "match_rules/PlayerMatch.h"
#include "model/match/PinLayouts.h"
#include "network/NetworkLayer.h"

using Client::ConfigLocator;
using Shared::Messages::MatchSyncResponse;
using Shared::Messages::Configs::PinLayoutConfig;

namespace Gameplay {

// The base class is built first and uses the controller before the pointer is moved into the
// member. The followers' module also needs the base, which supplies its turn context and room.
GameStateMachine::GameStateMachine(Client::CoreLoop::CoreServices& services, ObjectHolder& objectHolder,
                                   const std::shared_ptr<MatchSyncResponse>& matchSyncResponse,
                                   std::shared_ptr<UISystem::InGameController> inGameController)
    : MatchMachine(services, objectHolder, *inGameController, FindRoom(matchSyncResponse->RoomId),
                   matchSyncResponse->Consumables)
    , _inGameController(std::move(inGameController))
    , _emojiChatModule(services.ClientAnalytic())
    , _clientMatchModule(services.NetworkLayer(), services.PlayerData())
    , _famepointsModule(services.PlayerData(), TurnContext(), RoomData())
    , _pinLayouts(ConfigLocator::BorrowTypedConfig<PinLayoutConfig>())
{
    LogOpponentMatchDataInfo(*matchSyncResponse);
    // The module must know the match before it can ask for the opponent's replays.
    _clientMatchModule.Setup(*matchSyncResponse);
    _clientMatchModule.LoadOpponentReplays();
    _clientMatchModule.MatchEnded = {*this, &GameStateMachine::OnTurnEnded};
    _inGameController->OnMatchLeave() = {*this, &GameStateMachine::HandleMatchLeave};
    _inGameController->OnSkipPress = {*this, &GameStateMachine::SkipOppTurn};
}

void GameStateMachine::LogOpponentMatchDataInfo(const MatchSyncResponse& response) const
{
    // Entries without match or player data are skipped, and so is the local player.
    for (const auto& player : response.PlayerMetaData)
        if (player && player->MatchData && player->PlayerData && player->PlayerData->PlayerId != LocalPlayerId())
            Engine::Log::Plain("Started match with quality = {0} (avg. time <= {1}), score = {2}", player->Quality,
                               Shared::Messages::PlayerMatch::SecondsOfQuality(player->Quality), player->Score);
}

const Engine::Text& GameStateMachine::LocalPlayerId() const { return Services().PlayerData().PlayerId().Get(); }

Engine::Text GameStateMachine::PinLayoutName(const Engine::Text& pinLayout) const
{
    return _pinLayouts ? PinLayoutHelper::GetPinLayoutName(*_pinLayouts, pinLayout) : "";
}

void GameStateMachine::OnTurnEnded()
{
    // Also reached through MatchEnded and from both button handlers, so the state is worked out
    // anew from the match and not taken from the caller.
    if (!_clientMatchModule.IsMatchCompleted())
        return SwitchState(InGameState::Turn);
    SwitchState(InGameState::End);
    OnGameEnded.Raise();
}

void GameStateMachine::HandleMatchLeave()
{
    // During the match this only sends the request. The state changes later, when MatchEnded calls
    // OnTurnEnded.
    if (!_clientMatchModule.IsMatchCompleted())
        _clientMatchModule.LeaveMatch();
    else if (CurrentStateType() == InGameState::Score)
        OnTurnEnded(); // All throws are played, and only the last score is still shown.
}

void GameStateMachine::SkipOppTurn()
{
    // After the last throw there is no score to go on to, so the skip leads straight to the end.
    // The tap is tracked in both cases.
    if (_clientMatchModule.IsMatchCompleted())
        OnTurnEnded();
    else
        SwitchState(InGameState::Score);
    Services().ClientAnalytic().TrackEvent("skip_replay_tap");
}

void GameStateMachine::OnMainMenu()
{
    // The buttons are unhooked before the listeners are told, so a late tap no longer reaches this
    // machine.
    _inGameController->OnSkipPress = {};
    _inGameController->OnMatchLeave() = {};
    OnMainMenuClick.Raise();
}

void GameStateMachine::BeginRecording()
{
    const auto match = _clientMatchModule.GetPlayerMatchData(LocalPlayerId());
    // Without match data no recording is created, and the later steps rely on that: they test the
    // pointer and then do nothing.
    if (!ReplayHelper::ShouldSaveReplay || !match)
        return;
    _recordedReplay = std::make_unique<Shared::Messages::ReplayRecording::MatchRecording>(
        match, _replayStorage, Network::NetworkLayer::SerializerInstance());
    _recordedReplay->SetRackspotState(match->MetaData->PlayerData->Rackspot);
}

void GameStateMachine::RecordThrow(Shared::Messages::ReplayTurnData& replay)
{
    if (ReplayHelper::ShouldSaveReplay && _recordedReplay)
        _recordedReplay->AddReplay(replay);
}

void GameStateMachine::SaveRecording()
{
    // A match that the player asked to leave is not saved, even if the server has not answered
    // yet.
    if (!ReplayHelper::ShouldSaveReplay || !_recordedReplay || _clientMatchModule.IsLeaveRequested())
        return;
    // The match data is set again just before saving, so that the recording gets the state after
    // the last throw.
    _recordedReplay->SetMatchData(*_clientMatchModule.GetPlayerMatchData(LocalPlayerId()));
    _recordedReplay->Save();
}

void GameStateMachine::Clear()
{
    // Unhooked first, so that clearing the module cannot switch the state of a machine that is
    // being taken down.
    _clientMatchModule.MatchEnded = {};
    _clientMatchModule.Clear(); // This comes first, as a throw that is cut off does not count.
    MatchMachine::Clear();
}

} // namespace Gameplay
