#include "match_rules/MatchModule.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/ListExtensions.h"
#include "engine/base/TimeHelper.h"
#include "engine/base/TypeName.h"
#include "foundation/Logger.h"
#include "match_rules/MatchAnalytic.h"
#include "match_rules/PlayerMatch.h"
#include "match_rules/Replays.h"
#include "model/match/Constants.h"

namespace Orvel::Match {

using Vesk::AnalyticEvents::MatchEvent;
using Vesk::AnalyticEvents::MatchEventType;

MatchModule::MatchModule(Services services)
    : _services(services)
    , _runtime(services.Logger)
{
}

std::shared_ptr<MatchModule> MatchModule::Create(const MatchSyncResponse& syncMessage, Services services)
{
    List<std::shared_ptr<PlayerMatchData>> players = EMPTY;
    for (const auto& metaData : syncMessage.PlayerMetaData)
        if (metaData)
            players.push_back(PlayerMatch::Create(*metaData));
    return Create(std::move(players), services);
}

std::shared_ptr<MatchModule> MatchModule::Create(List<std::shared_ptr<PlayerMatchData>> playersMatchData,
                                                 Services services, std::optional<int32_t> randomSeed)
{
    std::shared_ptr<MatchModule> module(new MatchModule(services));
    if (randomSeed)
        ListExtensions::Shuffle(playersMatchData, *randomSeed);

    List<std::shared_ptr<ShortPlayerData>> profiles = EMPTY;
    for (const auto& player : playersMatchData) {
        if (player->MetaData->RoomId != playersMatchData.front()->MetaData->RoomId)
            throw std::invalid_argument("MatchModule: room IDs for players didn't match");
        profiles.push_back(player->MetaData->PlayerData);
    }
    module->_players = std::move(playersMatchData);
    module->_runtime.Start(profiles);
    return module;
}

std::shared_ptr<PlayerMatchData> MatchModule::Find(const Text& playerId) const
{
    const auto found = std::ranges::find_if(_players, [&](const auto& p) { return PlayerMatch(*p).Id() == playerId; });
    return found == _players.end() ? nullptr : *found;
}

std::shared_ptr<PlayerMatchData> MatchModule::GetPlayerMatchData(const Text& forPlayerID) const
{
    const auto found = Find(forPlayerID);
    return found || _players.empty() ? found : _players.front();
}

bool MatchModule::IsMatchCompleted(const Text& forPlayerID) const
{
    return _runtime.IsMatchCompletedForPlayer(forPlayerID, _players);
}

bool MatchModule::IsMatchCompletedForAllPlayers(const List<Text>& realPlayersId) const
{
    return std::ranges::all_of(_players, [&](const auto& player) {
        const Text id = PlayerMatch(*player).Id();
        return !realPlayersId.Contains(id) || IsMatchCompleted(id);
    });
}

std::shared_ptr<MatchMetaData> MatchModule::GetMatchEndData(const Text& playerID) const
{
    return IsMatchCompleted(playerID) ? GetPlayerMatchData(playerID)->MetaData : nullptr;
}

std::vector<int32_t> MatchModule::GetReplayFramesForPlayer(const Text& playerId) const
{
    return _runtime.GetReplayFramesForPlayer(playerId);
}
PlayerFrameData MatchModule::GetNextTurnForPlayer(const Text& playerId) const
{
    return _runtime.GetNextTurnForPlayer(playerId, _players);
}
List<Text> MatchModule::GetBallsForThrow(const Text& fromPlayerID, const Text& forPlayerID) const
{
    return _runtime.GetBallsForThrow(fromPlayerID, forPlayerID);
}
std::shared_ptr<PlayerFrameData> MatchModule::GetPlayerFrameData(const Text& playerID) const
{
    return _runtime.GetPlayerFrameData(playerID);
}
FrameInfo MatchModule::GetFrameInfoForFrameThrow(const Text& playerId, int32_t frameNumber, int32_t throwNumber) const
{
    const auto player = Find(playerId);
    return MatchRuntimeModule::GetFrameInfoForFrameThrow(player ? player->MetaData->MatchData.get() : nullptr,
                                                         frameNumber, throwNumber);
}
Map<Text, std::vector<FrameInfo>> MatchModule::GetMatchFrameInfosForPlayer(const Text& playerId) const
{
    return _runtime.GetMatchFrameInfosForPlayer(playerId, _players);
}
Map<Text, int32_t> MatchModule::GetMatchFamePointsForPlayer(const Text& playerId) const
{
    return _runtime.GetMatchFamePointsForPlayer(playerId, _players);
}

std::shared_ptr<BaseMessage> MatchModule::ProcessMessage(const BaseMessage* baseMessage, const Text& fromPlayerID)
{
    std::shared_ptr<BaseMessage> answer;
    if (const auto* sync = dynamic_cast<const MatchSyncRequest*>(baseMessage))
        answer = GetSyncMessage(*sync, fromPlayerID);
    else if (const auto* turn = dynamic_cast<const AddPlayerTurnRequest*>(baseMessage))
        answer = AddPlayerTurn(turn, fromPlayerID);
    else if (const auto* replays = dynamic_cast<const OpponentReplayRequest*>(baseMessage))
        answer = GetOpponentsReplays(*replays);
    else if (const auto* leave = dynamic_cast<const LeaveMatchRequest*>(baseMessage))
        answer = HandleLeaveRequest(*leave, fromPlayerID);
    else
        throw std::invalid_argument("Match module: can't recognize baseMessage type for ProcessMessage");
    answer->RequestId = baseMessage->RequestId;
    return answer;
}

std::shared_ptr<MatchSyncResponse> MatchModule::GetSyncMessage(const MatchSyncRequest& request,
                                                               const Text& forPlayerID) const
{
    const auto response = std::make_shared<MatchSyncResponse>(request.RequestId);
    const auto player = Find(forPlayerID);
    if (!player) {
        response->Error = std::make_shared<BaseError>();
        response->Error->Message = "Player is not in match";
        return response;
    }
    response->RoomId = player->MetaData->RoomId;
    response->PlayerMetaData = EMPTY;
    for (const auto& each : _players)
        response->PlayerMetaData.push_back(each->MetaData);
    response->PlayerFrameData = GetPlayerFrameData(forPlayerID);
    response->PlayerTurnData = _runtime.GetMapTurnsForPlayer(forPlayerID);
    if (request.ShouldAddOpponentReplays) {
        OpponentReplayRequest replays;
        replays.RequestingPlayerId = forPlayerID;
        replays.ReplayFrame = response->PlayerFrameData ? response->PlayerFrameData->Frame : 1;
        response->InitialOpponentReplays = GetOpponentsReplays(replays);
    }
    return response;
}

std::shared_ptr<MatchSyncResponse> MatchModule::AddPlayerTurn(const AddPlayerTurnRequest* request,
                                                              const Text& fromPlayerID)
{
    MatchSyncRequest sync;
    if (!request || !request->Data)
        return GetSyncMessage(sync, fromPlayerID);

    const ReplayTurnData& data = *request->Data;
    // The sender may record another player's turn, as the phone does with the opponent's.
    const auto player = Find(data.PlayerId);
    if (player) {
        _isAllReplayValid &= PlayerMatch(*player).AddPlayerTurn(request->Data);
        sync.RequestingPlayerId = fromPlayerID;
    }
    _runtime.UpdatePlayer(fromPlayerID, data.PlayerId, data.Frame, data.Throw, data.BallId, data.PinLayout, 0);

    if (player && data.PlayerId != Constants::BOT_ID && !player->BotData && _services.Serializer
        && _services.EventReceiver) {
        try {
            SendThrowEvent(data, *player);
        } catch (const std::exception& error) {
            _services.Logger.LogWarning(Engine::Format("Can't send throw event! [PID:{0}] [MatchId: {1}] ; {2} {3}",
                                                       data.PlayerId, _matchId.ToString(), error.what(),
                                                       Engine::FullTypeNameOf(error)));
        }
    }
    return GetSyncMessage(sync, fromPlayerID);
}

void MatchModule::SendThrowEvent(const ReplayTurnData& data, PlayerMatchData& player) const
{
    const auto isPacked = [&](const Shared::Bytes& bytes, const char* name) {
        if (!bytes.empty())
            return true;
        _services.Logger.LogWarning(Engine::Format("Can't send throw event. {0} is null: {1}, Length: {2}", name,
                                                   bytes.IsAbsent(), bytes.IsAbsent() ? "" : "0"));
        return false;
    };
    if (!isPacked(data.CommandsData, "CommandsData") || !isPacked(data.FramesData, "FramesData"))
        return;

    ReplayTurnData unpacked = data;
    if (!Replays::DeserializeInternals(unpacked, *_services.Serializer))
        throw std::invalid_argument("The replay cannot be read");

    // The latest command of each kind counts, and of equal times the last one.
    const ReplayCommand* twist = nullptr;
    const ReplayCommand* start = nullptr;
    const ReplayCommand* stop = nullptr;
    std::string aims;
    const auto keepLatest = [](const ReplayCommand*& latest, const ReplayCommand& command) {
        if (!latest || command.Time >= latest->Time)
            latest = &command;
    };
    for (const ReplayCommand& command : unpacked.GetCommands()) {
        if (command.Type == ReplayCommandType::ChangeAimTwist)
            keepLatest(twist, command);
        if (command.Type != ReplayCommandType::AimBall)
            continue;
        aims += Engine::Format("({0},{1},{2})", command.State, command.Time, command.Source);
        if (command.State == ReplayCommandState::Start)
            keepLatest(start, command);
        if (command.State == ReplayCommandState::Stop)
            keepLatest(stop, command);
    }

    MatchEvent event;
    if (start && stop) {
        event.ThrowTime = stop->Time;
        event.ControlTime = stop->Time - start->Time;
    } else if (!aims.empty()) {
        _services.Logger.LogWarning("Cant get throw and release time!\nAim commands: " + aims + ";");
    }
    if (twist && !twist->Parameters.empty())
        event.SpinThrowValue = twist->Parameters.front();
    event.EventId = Guid::Create();
    event.EventType = Text(Engine::EnumName(MatchEventType::THROW));
    event.RoomId = player.MetaData->RoomId;
    event.MatchId = _matchId;
    event.AccuracyThrowStatus = data.IsPerfectThrow ? 2 : 0;
    event.BallId = data.BallId;
    event.Timestamp = TimeHelper::UnixNow();
    event.PinsDown = Constants::PIN_COUNT - Replays::GetEndPinsUpIndices(unpacked).Count();
    event.PlayerId = data.PlayerId;
    event.ThrowNumber = PlayerMatch(player).Sheet().GetThrowIndex(data.Frame, data.Throw) + 1;
    _services.EventReceiver->AddEvent(event);
}

std::shared_ptr<OpponentReplayResponse> MatchModule::GetOpponentsReplays(const OpponentReplayRequest& request) const
{
    const auto response = std::make_shared<OpponentReplayResponse>(request.RequestId);
    response->Replays = EMPTY;
    for (const auto& player : _players) {
        const PlayerMatch opponent(*player);
        if (opponent.Id() == request.RequestingPlayerId)
            continue;
        for (const auto& replay : opponent.GetReplaysForFrame(request.ReplayFrame)) {
            response->PlayerId = opponent.Id();
            response->Replays.push_back(replay);
        }
        break;
    }
    return response;
}

std::shared_ptr<LeaveMatchResponse> MatchModule::HandleLeaveRequest(const LeaveMatchRequest& req,
                                                                    const Text& fromPlayer)
{
    if (!Find(fromPlayer))
        throw std::invalid_argument("Match data for player " + fromPlayer.Str() + " not found.");
    LeaveMatch();
    return std::make_shared<LeaveMatchResponse>(req.RequestId);
}

bool MatchModule::ApplySyncMessage(const MatchSyncResponse* response, const Text& fromPlayerId)
{
    if (!response || response->Error)
        return false;
    bool isComplete = true;
    for (const auto& metaData : response->PlayerMetaData) {
        const auto player = metaData ? Find(PlayerMatch::IdOf(*metaData)) : nullptr;
        if (player)
            PlayerMatch(*player).SyncMetaData(*metaData);
        else if (metaData)
            isComplete = false;
    }
    _runtime.Sync(fromPlayerId, response->PlayerFrameData.get(), response->PlayerTurnData, _players);
    ApplyOpponentsReplays(response->InitialOpponentReplays.get());
    return isComplete;
}

void MatchModule::ApplyOpponentsReplays(const OpponentReplayResponse* response)
{
    const auto player = response ? Find(response->PlayerId) : nullptr;
    if (!player)
        return;
    for (const auto& replay : response->Replays)
        if (replay)
            PlayerMatch(*player).AddPlayerTurn(replay);
}

} // namespace Orvel::Match
