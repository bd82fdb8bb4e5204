#pragma once

#include <memory>
#include <vector>

#include "match_rules/FrameInfo.h"
#include "model/match/MatchMessages.h"

namespace Orvel::Match {

using Shared::EMPTY;
using Shared::Guid;
using Shared::List;
using Shared::Map;
using Shared::Text;
using Shared::Messages::BaseMessage;
using Shared::Messages::FrameInfo;
using Shared::Messages::PlayerFrameData;
using Shared::Messages::PlayerMatchData;

/// A running match by its rules. Players are named by their ids.
class IMatchModule {
public:
    virtual ~IMatchModule() = default;

    /// Gives the players in the order of their turns.
    virtual const List<std::shared_ptr<PlayerMatchData>>& Players() const = 0;
    /// The answer is false once a turn was recorded with a replay that does not count.
    virtual bool IsAllReplayValid() const = 0;
    virtual Guid MatchId() const = 0;
    /// An id that is not in the match gets the first player's data.
    virtual std::shared_ptr<PlayerMatchData> GetPlayerMatchData(const Text& forPlayerID) const = 0;
    virtual bool IsMatchCompleted(const Text& forPlayerID) const = 0;

    /// Takes over what can be applied. The answer is false when the message is an error or names a player who is not in
    /// the match.
    virtual bool ApplySyncMessage(const Shared::Messages::MatchSyncResponse* response, const Text& fromPlayerId) = 0;
    virtual void ApplyOpponentsReplays(const Shared::Messages::OpponentReplayResponse* response) = 0;
    virtual void LeaveMatch() = 0;

    virtual std::vector<int32_t> GetReplayFramesForPlayer(const Text& playerId) const = 0;
    virtual std::shared_ptr<Shared::Messages::MatchSyncResponse>
    AddPlayerTurn(const Shared::Messages::AddPlayerTurnRequest* request, const Text& fromPlayerID) = 0;
    virtual PlayerFrameData GetNextTurnForPlayer(const Text& playerId) const = 0;
    virtual List<Text> GetBallsForThrow(const Text& fromPlayerID, const Text& forPlayerID) const = 0;
    /// Gives the turn that was recorded last, or null before the first.
    virtual std::shared_ptr<PlayerFrameData> GetPlayerFrameData(const Text& playerID) const = 0;
    virtual FrameInfo GetFrameInfoForFrameThrow(const Text& playerId, int32_t frameNumber,
                                                int32_t throwNumber) const = 0;
    virtual Map<Text, std::vector<FrameInfo>> GetMatchFrameInfosForPlayer(const Text& playerId) const = 0;
    virtual Map<Text, int32_t> GetMatchFamePointsForPlayer(const Text& playerId) const = 0;

    virtual std::shared_ptr<Shared::Messages::MatchSyncResponse>
    GetSyncMessage(const Shared::Messages::MatchSyncRequest& request, const Text& forPlayerID) const = 0;
    /// Answers any request of a match. Throws `std::invalid_argument` for another message.
    virtual std::shared_ptr<BaseMessage> ProcessMessage(const BaseMessage* baseMessage, const Text& fromPlayerID) = 0;
};

} // namespace Orvel::Match
