#include "match/ClientMatchModule.h"

#include <algorithm>

#include "core/data/PlayerData.h"
#include "foundation/Director.h"
#include "match_rules/MatchModule.h"
#include "match_rules/Replays.h"
#include "match_rules/ScoreSheet.h"
#include "model/match/MatchMessages.h"
#include "model/match/PlayerMatchData.h"
#include "model/session/SessionMessages.h"
#include "network/NetworkLayer.h"

using namespace Shared::Messages;
using Orvel::Vesk::Serializer::Prototypes::Messages::MatchCompletedRequest;
using Orvel::Vesk::Serializer::Prototypes::Messages::MatchCompletedResponse;

namespace Gameplay {
namespace {

auto IsForFrame(int32_t frame)
{
    return [frame](const auto& request) { return request->ReplayFrame == frame; };
}

} // namespace

ClientMatchModule::ClientMatchModule(Network::NetworkLayer& network, Client::IPlayerData& playerData)
    : _network(network)
    , _playerData(playerData)
    , _logger(Logger::CreateLocalLogger(*this, Logger::LoggingLevel::All, Logger::StackTraceLevel::All))
{
    _network.RegisterHandler<MatchSyncResponse>({*this, &ClientMatchModule::OnSyncMessageReceved});
    _network.RegisterHandler<OpponentReplayResponse>({*this, &ClientMatchModule::OnOpponentsReplays});
    _network.RegisterHandler<ErrorResponse>({*this, &ClientMatchModule::OnErrorResponse});
    _network.RegisterHandler<MatchCompleted>({*this, &ClientMatchModule::OnMatchLeaveRemoteResponse});
    _network.RegisterHandler<LeaveMatchResponse>({*this, &ClientMatchModule::OnMatchLeaveLocalResponse});
    _network.RegisterHandler<MatchCompletedResponse>({*this, &ClientMatchModule::OnMatchResultResponse});
    _network.RegisterHandler<AuthMessageResponse>({*this, &ClientMatchModule::OnSignedInAgain});
}

void ClientMatchModule::Clear()
{
    if (std::exchange(_isCleared, true))
        return;
    if (!_isLeaveRequested && !_playerTurnRequests.empty()) {
        auto& unanswered = _playerData.LastMatchData().Unanswered;
        unanswered = {OpponentId(), {}};
        for (const auto& request : _playerTurnRequests)
            unanswered.Replays.push_back(request->Data);
    }
    _playerTurnRequests.clear();
    _network.UnRegisterAllHandlers(this);
    _arrivedReplays.clear();
}

void ClientMatchModule::Setup(const MatchSyncResponse& syncMessage)
{
    // A player who comes back in the middle of the opponent's frame sees the rest of it.
    if (syncMessage.InitialOpponentReplays)
        Unpack(*syncMessage.InitialOpponentReplays);
    _matchModule = Orvel::Match::MatchModule::Create(syncMessage, {_logger});
    _matchModule->ApplySyncMessage(&syncMessage, LocalId());
    RoomId = syncMessage.RoomId;
    if (const auto& router = _network.GetRouter()) {
        router->SetMatchModule(_matchModule);
        CustomNetworkMode = router->CustomMode();
    }
    RepeatUnansweredTurns();
}

/// Sends the unanswered turns again when the player comes back over a new line, as the match had gone on here while the
/// old one was silent.
void ClientMatchModule::RepeatUnansweredTurns()
{
    const auto unanswered = std::exchange(_playerData.LastMatchData().Unanswered, {});
    if (unanswered.Replays.empty() || unanswered.OpponentId != OpponentId())
        return;
    for (const auto& replay : unanswered.Replays)
        if (GetNextThrowData().IsShownBy(*replay))
            AddPlayerTurn(replay);
}

const Text& ClientMatchModule::LocalId() const { return _playerData.PlayerId().Get(); }

Text ClientMatchModule::OpponentId() const
{
    for (const auto& player : GetPlayers())
        if (const Text& id = player->MetaData->PlayerData->PlayerId; id != LocalId())
            return id;
    return "";
}

std::shared_ptr<ReplayTurnData> ClientMatchModule::GetReplayFor(const PlayerFrameData& playerFrameData) const
{
    for (const auto& player : GetPlayers()) {
        if (!player->MetaData || !player->MetaData->PlayerData
            || player->MetaData->PlayerData->PlayerId != playerFrameData.PlayerID)
            continue;
        const auto replay = std::ranges::find_if(player->Replays, [&](const auto& made) {
            return made && made->Frame == playerFrameData.Frame && made->Throw == playerFrameData.Throw;
        });
        return replay == player->Replays.end() ? nullptr : *replay;
    }
    return nullptr;
}

// --- The player's throws

void ClientMatchModule::AddPlayerTurn(const std::shared_ptr<ReplayTurnData>& replay)
{
    if (IsOver() || _isCleared)
        return;
    const auto request = std::make_shared<AddPlayerTurnRequest>();
    request->Data = replay;
    _matchModule->AddPlayerTurn(request.get(), LocalId());
    _network.Send(request);
    if (CustomNetworkMode == Network::CustomNetworkMode::None) // Routers answer no throws.
        _playerTurnRequests.push_back(request);
}

void ClientMatchModule::OnSyncMessageReceved(const std::shared_ptr<MatchSyncResponse>& response)
{
    TakeInReplays(); // The replays that came before this answer are shown now.
    std::erase_if(_playerTurnRequests, [&](const auto& request) { return request->RequestId <= response->RequestId; });
    // On a slow line the match has gone on here, and the answer to an earlier throw would take the later ones back.
    if (!_playerTurnRequests.empty())
        return;
    const bool isOfThisMatch = _matchModule->ApplySyncMessage(response.get(), LocalId());
    if (!isOfThisMatch && !response->Error) // The player has begun the next match in another window.
        _network.Disconnect();
}

void ClientMatchModule::SendMatchResult()
{
    if (_isLeaveRequested)
        return;
    const auto request = std::make_shared<MatchCompletedRequest>();
    request->ClientMatchId = _matchModule->MatchId().ToString();
    request->FrameResults = Shared::EMPTY;
    const FrameInfos infos = GetMatchFrameInfos();
    if (const auto* frames = infos.Find(LocalId()))
        for (const FrameInfo& frame : *frames)
            request->FrameResults.push_back(frame.FullScore());
    _network.Send(request);
}

void ClientMatchModule::OnMatchResultResponse(const std::shared_ptr<MatchCompletedResponse>& response)
{
    _isEndAnswered = true;
    ReturnWhenRefused(*response);
}

/// Sends the end of the match again after a new sign-in, as the old line may have broken between the answer and the
/// result.
void ClientMatchModule::OnSignedInAgain(const std::shared_ptr<AuthMessageResponse>& /*response*/)
{
    if (CustomNetworkMode != Network::CustomNetworkMode::None || !_isEndAnswered
        || _playerData.LastMatchData().LastMatchCompleted().Get())
        return;
    if (_isLeaveRequested)
        _network.Send(std::make_shared<LeaveMatchRequest>());
    else
        SendMatchResult();
}

/// Drops the line when the server sees the match otherwise, as no result will come for it. A new sign-in leads to where
/// the match stands on the server.
void ClientMatchModule::ReturnWhenRefused(const BaseMessage& answer)
{
    if (answer.Error && !_playerData.LastMatchData().LastMatchCompleted().Get())
        _network.Disconnect();
}

// --- The opponent's throws

void ClientMatchModule::LoadOpponentReplays()
{
    if (IsOver())
        return;
    std::vector<int32_t> frames = _matchModule->GetReplayFramesForPlayer(LocalId());
    // A player who comes back with the first throw of the opponent's frame has none of the others.
    if (const PlayerFrameData next = GetNextThrowData();
        next.PlayerID != LocalId() && !GetReplayFor(next) && std::ranges::count(frames, next.Frame) == 0)
        frames.insert(frames.begin(), next.Frame);
    for (const int32_t frame : frames) {
        if (std::ranges::any_of(_replayRequests, IsForFrame(frame)))
            continue;
        const auto request = std::make_shared<OpponentReplayRequest>();
        request->RequestingPlayerId = LocalId();
        request->ReplayFrame = frame;
        _network.Send(request);
        _replayRequests.push_back(request);
    }
}

bool ClientMatchModule::IsReplayAwaited(const PlayerFrameData& playerFrameData) const
{
    const auto request = std::ranges::find_if(_replayRequests, IsForFrame(playerFrameData.Frame));
    const bool isOnItsWay = request != _replayRequests.end() && (*request)->RequestId > _lastAnswerId;
    return !GetReplayFor(playerFrameData) && (isOnItsWay || !_arrivedReplays.empty());
}

bool ClientMatchModule::IsUnpacked(const Text& playerId, const ReplayTurnData& replay) const
{
    const auto held =
        _matchModule ? GetReplayFor({playerId, replay.Frame, replay.Throw, replay.PinLayout, 0}) : nullptr;
    return held && held->IsValid() && !held->GetFrames().empty() && held->FramesData == replay.FramesData
        && held->CommandsData == replay.CommandsData;
}

void ClientMatchModule::Unpack(const OpponentReplayResponse& response) const
{
    // Frames are asked for again until their turn comes, so replays that the rules hold already are not unpacked anew.
    for (const auto& replay : response.Replays)
        if (replay && !IsUnpacked(response.PlayerId, *replay))
            Replays::DeserializeInternals(*replay, Network::NetworkLayer::SerializerInstance());
}

void ClientMatchModule::OnOpponentsReplays(const std::shared_ptr<OpponentReplayResponse>& response)
{
    _lastAnswerId = std::max(_lastAnswerId, response->RequestId);
    if (!response->Replays.empty() && response->Replays[0])
        std::erase_if(_replayRequests, IsForFrame(response->Replays[0]->Frame));
    for (const auto& replay : response->Replays) {
        const auto single = std::make_shared<OpponentReplayResponse>();
        single->PlayerId = response->PlayerId;
        single->Replays = {replay};
        _arrivedReplays.push_back(single);
    }
    Director::Instance().StateScheduler().ScheduleUpdate({*this, &ClientMatchModule::TakeInNextReplay}, 0.0f);
}

void ClientMatchModule::OnErrorResponse(const std::shared_ptr<ErrorResponse>& response)
{
    _lastAnswerId = std::max(_lastAnswerId, response->RequestId);
}

/// Unpacks only one replay, as a throw takes about a millisecond.
void ClientMatchModule::TakeInNextReplay()
{
    if (_arrivedReplays.empty())
        return Director::Instance().StateScheduler().Unschedule({*this, &ClientMatchModule::TakeInNextReplay});
    const auto next = _arrivedReplays.front();
    _arrivedReplays.pop_front();
    Unpack(*next);
    _matchModule->ApplyOpponentsReplays(next.get());
}

void ClientMatchModule::TakeInReplays()
{
    while (!_arrivedReplays.empty())
        TakeInNextReplay();
}

// --- Leaving

void ClientMatchModule::LeaveMatch()
{
    if (IsOver())
        return;
    _isLeaveRequested = true;
    _network.Send(std::make_shared<LeaveMatchRequest>());
}

void ClientMatchModule::OnMatchLeaveLocalResponse(const std::shared_ptr<LeaveMatchResponse>& response)
{
    _isEndAnswered = true;
    EndByLeave();
    ReturnWhenRefused(*response);
}

void ClientMatchModule::OnMatchLeaveRemoteResponse(const std::shared_ptr<MatchCompleted>& response)
{
    if (response->MatchLeaved)
        EndByLeave();
}

void ClientMatchModule::EndByLeave()
{
    TakeInReplays(); // The result counts these replays.
    _matchModule->LeaveMatch();
    const Engine::Action<> ended = MatchEnded;
    ended();
}

} // namespace Gameplay
