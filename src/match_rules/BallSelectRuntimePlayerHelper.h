#pragma once

#include <cstdint>
#include <memory>

#include "model/match/PlayerMatchData.h"

namespace Shared::Messages {

/// Everybody's rack of balls as one player of the match sees it. The first three balls are offered for a throw; the one
/// thrown goes to the back. The racks are the players' own lists: moving a ball here moves it there.
class BallSelectRuntimePlayerHelper final {
public:
    static constexpr int32_t THROW_BALL_COUNT = 3;
    using RackState = ShortPlayerData::PlayerRackspotState;
    using Rack = std::shared_ptr<RackState>;

    struct PlayerRack {
        Text PlayerID;
        Rack Balls;
    };

    void Setup(const Text& playerId, List<PlayerRack> playersData);
    void Sync(List<PlayerRack> playersData) { _playersData = std::move(playersData); }

    const List<PlayerRack>& PlayersData() const { return _playersData; }
    /// The answer is null when the player is not in the match.
    Rack GetDataForID(const Text& playerID) const;
    /// Gives the balls' template ids. A rack of less than three balls offers none.
    List<Text> GetBallsForThrow(const Text& forPlayerId) const;
    void BallSelected(const Text& forPlayerId, const Text& ballID);
    /// Gives the balls of these ids, and leaves out those that the rack does not hold.
    static List<std::shared_ptr<RackState::MatchBallState>> FindBalls(const RackState& rack, const List<Text>& ids);

private:
    Text _playerId; ///< The player whose view this is.
    List<PlayerRack> _playersData = EMPTY;
};

} // namespace Shared::Messages
