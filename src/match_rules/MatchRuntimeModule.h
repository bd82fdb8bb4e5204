#pragma once

#include <memory>
#include <vector>

#include "match_rules/BallSelectRuntimePlayerHelper.h"
#include "match_rules/FrameInfo.h"
#include "model/match/PlayerMatchData.h"

class ILogger;

namespace Shared::Messages {

using Players = List<std::shared_ptr<PlayerMatchData>>;

/// Knows whose turn it is. Players throw when they like, so each participant has a view of their own: the last turn
/// they saw, the order of turns, and everybody's rack. A question about a player who is not in the match throws
/// `std::out_of_range`.
class MatchRuntimeModule final {
public:
    explicit MatchRuntimeModule(const ILogger& logger)
        : _logger(logger)
    {
    }

    /// The players throw in this order. Throws `std::invalid_argument` for a player without an id.
    void Start(const List<std::shared_ptr<ShortPlayerData>>& players);
    /// Takes over the server's view of the match for one player.
    void Sync(const Text& fromPlayer, const PlayerFrameData* playerFrameData, const List<Text>& playersTurnMap,
              const Players& players);
    /// Records the turn that was just played, as this player saw it. A time of 0 means now.
    void UpdatePlayer(const Text& fromPlayer, const Text& playerID, int32_t frameNumber, int32_t throwNumber,
                      const Text& selectedBallId, const Text& pinLayout, int64_t time);
    void OnMatchLeaved() { _matchLeaved = true; }

    /// Gives the turn that was recorded last, or null before the first.
    std::shared_ptr<PlayerFrameData> GetPlayerFrameData(const Text& playerID) const
    {
        return _playersState.Get(playerID);
    }
    const List<Text>& GetMapTurnsForPlayer(const Text& playerId) const;
    List<Text> GetBallsForThrow(const Text& fromPlayer, const Text& forPlayer) const;

    PlayerFrameData GetNextTurnForPlayer(const Text& playerId, const Players& players) const;
    /// Gives the frames for which the player needs the opponents' replays.
    std::vector<int32_t> GetReplayFramesForPlayer(const Text& playerId) const;

    /// Gives the score of the latest frame at that throw.
    static FrameInfo GetFrameInfoForFrameThrow(MatchData* matchData, int32_t frameNumber, int32_t throwNumber);
    /// Gives what a player may know of each sheet: opponents who throw ahead keep their later throws to themselves.
    Map<Text, std::vector<FrameInfo>> GetMatchFrameInfosForPlayer(const Text& playerId, const Players& players) const;
    Map<Text, int32_t> GetMatchFamePointsForPlayer(const Text& playerId, const Players& players) const;

    bool IsMatchCompletedForPlayer(const Text& playerId, const Players& players) const;
    bool IsMatchCompleted(const Players& players) const;

private:
    /// A player may look this far into a sheet: at the frames up to `Frame`, and at the last one up to `Throw` unless
    /// that is 0.
    struct Sight {
        Text PlayerID;
        MatchData* Sheet;
        int32_t Frame;
        int32_t Throw;
    };
    std::vector<Sight> SightsOf(const Text& playerId, const Players& players) const;
    void UpdateRackspots(const Text& fromPlayer, const Players& players);
    Text PinLayoutOf(const PlayerFrameData& turn, const Players& players) const;

    const ILogger& _logger;
    bool _matchLeaved = false;
    Map<Text, std::shared_ptr<PlayerFrameData>> _playersState;
    Map<Text, List<Text>> _playersTurnMap;
    Map<Text, BallSelectRuntimePlayerHelper> _ballSelectRuntimePlayers;
};

} // namespace Shared::Messages
