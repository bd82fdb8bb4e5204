#pragma once

#include <optional>

#include "match_rules/IMatchModule.h"
#include "match_rules/MatchRuntimeModule.h"

class ILogger;
namespace Orvel::Vesk::AnalyticEvents {
class IMatchAnalytic;
}
namespace Shared::Messages {
class ISerializer;
}

namespace Orvel::Match {

using namespace Shared::Messages;
using Vesk::AnalyticEvents::IMatchAnalytic;

/// The rules of a match, the same on the phone and on the server. The phone keeps one for the match it plays; local
/// matches are answered from one as well.
class MatchModule final : public IMatchModule {
public:
    /// Everything that a match works with. Without a serializer no events of throws are sent.
    struct Services {
        const ILogger& Logger;
        IMatchAnalytic* EventReceiver = nullptr;
        const ISerializer* Serializer = nullptr;
    };

    /// Makes the match as the server describes it.
    static std::shared_ptr<MatchModule> Create(const MatchSyncResponse& syncMessage, Services services);
    /// A seed shuffles the players first. Throws `std::invalid_argument` when they are not in one room.
    static std::shared_ptr<MatchModule> Create(List<std::shared_ptr<PlayerMatchData>> playersMatchData,
                                               Services services, std::optional<int32_t> randomSeed = std::nullopt);

    const List<std::shared_ptr<PlayerMatchData>>& Players() const override { return _players; }
    bool IsAllReplayValid() const override { return _isAllReplayValid; }
    Guid MatchId() const override { return _matchId; }
    std::shared_ptr<PlayerMatchData> GetPlayerMatchData(const Text& forPlayerID) const override;
    bool IsMatchCompleted(const Text& forPlayerID) const override;
    bool IsMatchCompletedForAllPlayers(const List<Text>& realPlayersId) const;
    /// The answer is null until the match is completed for the player.
    std::shared_ptr<MatchMetaData> GetMatchEndData(const Text& playerID) const;

    bool ApplySyncMessage(const MatchSyncResponse* response, const Text& fromPlayerId) override;
    void ApplyOpponentsReplays(const OpponentReplayResponse* response) override;
    void LeaveMatch() override { _runtime.OnMatchLeaved(); }

    std::vector<int32_t> GetReplayFramesForPlayer(const Text& playerId) const override;
    std::shared_ptr<MatchSyncResponse> AddPlayerTurn(const AddPlayerTurnRequest* request,
                                                     const Text& fromPlayerID) override;
    PlayerFrameData GetNextTurnForPlayer(const Text& playerId) const override;
    List<Text> GetBallsForThrow(const Text& fromPlayerID, const Text& forPlayerID) const override;
    std::shared_ptr<PlayerFrameData> GetPlayerFrameData(const Text& playerID) const override;
    FrameInfo GetFrameInfoForFrameThrow(const Text& playerId, int32_t frameNumber, int32_t throwNumber) const override;
    Map<Text, std::vector<FrameInfo>> GetMatchFrameInfosForPlayer(const Text& playerId) const override;
    Map<Text, int32_t> GetMatchFamePointsForPlayer(const Text& playerId) const override;

    std::shared_ptr<MatchSyncResponse> GetSyncMessage(const MatchSyncRequest& request,
                                                      const Text& forPlayerID) const override;
    std::shared_ptr<OpponentReplayResponse> GetOpponentsReplays(const OpponentReplayRequest& request) const;
    std::shared_ptr<LeaveMatchResponse> HandleLeaveRequest(const LeaveMatchRequest& req, const Text& fromPlayer);
    std::shared_ptr<BaseMessage> ProcessMessage(const BaseMessage* baseMessage, const Text& fromPlayerID) override;

private:
    explicit MatchModule(Services services);

    std::shared_ptr<PlayerMatchData> Find(const Text& playerId) const;
    void SendThrowEvent(const ReplayTurnData& data, PlayerMatchData& player) const;

    List<std::shared_ptr<PlayerMatchData>> _players = EMPTY;
    bool _isAllReplayValid = true;
    const Services _services;
    MatchRuntimeModule _runtime;
    const Guid _matchId = Guid::Create();
};

} // namespace Orvel::Match
