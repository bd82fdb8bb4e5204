#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Action.h"
#include "foundation/Logger.h"
#include "match_rules/IMatchModule.h"
#include "match_rules/MatchAnalytic.h"
#include "network/NetworkRouter.h"

namespace Shared::Messages {
struct AddPlayerTurnRequest;
struct AuthMessageResponse;
struct ErrorResponse;
struct LeaveMatchResponse;
struct MatchCompleted;
struct MatchSyncResponse;
struct OpponentReplayRequest;
struct OpponentReplayResponse;
struct ReplayTurnData;
} // namespace Shared::Messages

namespace Orvel::Vesk::Serializer::Prototypes::Messages {
struct MatchCompletedResponse;
}

namespace Gameplay {

using Shared::Text;
using Shared::Messages::FrameInfo;
using Shared::Messages::PlayerFrameData;
using Shared::Messages::PlayerMatchData;
using Shared::Messages::ReplayTurnData;

/// The phone's side of a match: it follows the rules by itself and keeps in step with whoever answers it, the server or
/// a router on the phone.
class ClientMatchModule final : public Engine::Object {
public:
    using FrameInfos = Shared::Map<Text, std::vector<FrameInfo>>;

    Engine::Action<> MatchEnded; ///< A player has left the match, and the server knows.
    int32_t RoomId = 0;
    Network::CustomNetworkMode CustomNetworkMode{}; ///< The mode is `None` for a match of the server.

    ClientMatchModule(Network::NetworkLayer& network, Client::IPlayerData& playerData);
    ~ClientMatchModule() { Clear(); }

    void Setup(const Shared::Messages::MatchSyncResponse& syncMessage);
    /// Ends the module's work: nothing counts any more, and nobody is told. Turns that the server has not answered wait
    /// for the way back.
    void Clear();

    // --- Questions about the match as the local player sees it

    const Shared::List<std::shared_ptr<PlayerMatchData>>& GetPlayers() const { return _matchModule->Players(); }
    std::shared_ptr<PlayerMatchData> GetPlayerMatchData(const Text& forPlayerID) const
    {
        return _matchModule->GetPlayerMatchData(forPlayerID);
    }
    bool IsMatchCompleted() const { return _matchModule->IsMatchCompleted(LocalId()); }
    PlayerFrameData GetNextThrowData() const { return _matchModule->GetNextTurnForPlayer(LocalId()); }
    Shared::List<Text> GetBallsForThrow(const Text& forPlayerID) const
    {
        return _matchModule->GetBallsForThrow(LocalId(), forPlayerID);
    }
    /// Gives the turn that was recorded last, or null before the first.
    std::shared_ptr<PlayerFrameData> GetPlayerThrowData() const { return _matchModule->GetPlayerFrameData(LocalId()); }
    /// Gives the replay of a throw, or null when it has not arrived.
    std::shared_ptr<ReplayTurnData> GetReplayFor(const PlayerFrameData& playerFrameData) const;
    /// Answers whether a replay has not arrived yet but is on its way.
    bool IsReplayAwaited(const PlayerFrameData& playerFrameData) const;
    FrameInfo GetFrameInfoForFrameThrow(const Text& playerId, int32_t frameNumber, int32_t throwNumber) const
    {
        return _matchModule->GetFrameInfoForFrameThrow(playerId, frameNumber, throwNumber);
    }
    FrameInfos GetMatchFrameInfos() const { return _matchModule->GetMatchFrameInfosForPlayer(LocalId()); }
    Shared::Map<Text, int32_t> GetMatchFamePoints() const
    {
        return _matchModule->GetMatchFamePointsForPlayer(LocalId());
    }

    // --- What the player does

    /// Counts the throw at once here, and sends it. Nothing happens after the match or a leave.
    void AddPlayerTurn(const std::shared_ptr<ReplayTurnData>& replay);
    void SendMatchResult();
    /// Asks for the opponent's replays of the frames that come next, unless they were asked for already.
    void LoadOpponentReplays();
    /// Unpacks all replays that have arrived. Without this call they are unpacked one a frame.
    void TakeInReplays();
    /// Asks the server once to leave; `MatchEnded` follows.
    void LeaveMatch();
    bool IsLeaveRequested() const { return _isLeaveRequested; }

private:
    const Text& LocalId() const;
    Text OpponentId() const;
    void RepeatUnansweredTurns();
    bool IsOver() const { return _isLeaveRequested || IsMatchCompleted(); }
    void OnSyncMessageReceved(const std::shared_ptr<Shared::Messages::MatchSyncResponse>& response);
    bool IsUnpacked(const Text& playerId, const ReplayTurnData& replay) const;
    void Unpack(const Shared::Messages::OpponentReplayResponse& response) const;
    void OnOpponentsReplays(const std::shared_ptr<Shared::Messages::OpponentReplayResponse>& response);
    void OnErrorResponse(const std::shared_ptr<Shared::Messages::ErrorResponse>& response);
    void TakeInNextReplay();
    void OnMatchResultResponse(
        const std::shared_ptr<Orvel::Vesk::Serializer::Prototypes::Messages::MatchCompletedResponse>& response);
    void OnSignedInAgain(const std::shared_ptr<Shared::Messages::AuthMessageResponse>& response);
    void ReturnWhenRefused(const Shared::Messages::BaseMessage& answer);
    void OnMatchLeaveLocalResponse(const std::shared_ptr<Shared::Messages::LeaveMatchResponse>& response);
    void OnMatchLeaveRemoteResponse(const std::shared_ptr<Shared::Messages::MatchCompleted>& response);
    void EndByLeave();

    Network::NetworkLayer& _network;
    Client::IPlayerData& _playerData;
    const Logger _logger;
    std::shared_ptr<Orvel::Match::IMatchModule> _matchModule;
    /// The turns that the server has not answered yet.
    std::vector<std::shared_ptr<Shared::Messages::AddPlayerTurnRequest>> _playerTurnRequests;
    /// The requests for the opponent's frames that have not come, also when the answer was empty: each frame is asked
    /// for once.
    std::vector<std::shared_ptr<Shared::Messages::OpponentReplayRequest>> _replayRequests;
    int32_t _lastAnswerId = 0; ///< Answers come in the order of their requests.
    /// The replays that have arrived and are still packed, one in each answer.
    std::deque<std::shared_ptr<Shared::Messages::OpponentReplayResponse>> _arrivedReplays;
    bool _isLeaveRequested = false;
    bool _isEndAnswered = false; ///< Whether the end was answered. The result follows.
    bool _isCleared = false;
};

} // namespace Gameplay
