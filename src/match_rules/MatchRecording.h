#pragma once

#include "model/match/RecordedReplay.h"

namespace Shared::Messages {

class ISerializer;

namespace ReplayRecording {

/// Gathers a match of the local player, turn by turn, and keeps it. All it is given is copied: the match that is played
/// never notices.
class MatchRecording final : public RecordedReplay {
public:
    /// Storage and serializer outlive the recording.
    MatchRecording(const std::shared_ptr<PlayerMatchData>& matchData, IReplayStorage& replaySaver,
                   const ISerializer& serializer);

    /// The balls that the player brought, as the match began: the rack changes while it is played.
    const std::shared_ptr<ShortPlayerData::PlayerRackspotState>& RackspotState() const { return _rackspotState; }
    void SetRackspotState(const std::shared_ptr<ShortPlayerData::PlayerRackspotState>& state);

    /// Packs the replay, too, unless it is packed: the network's thread may be sending it just now.
    void AddReplay(ReplayTurnData& replayTurnData);
    /// The player's match as it ended. Replays gathered before win over those it comes with; of each throw the first
    /// valid one stays.
    void SetMatchData(const PlayerMatchData& matchData);
    /// Where it was kept.
    std::string Save() { return _replaySaver.SaveReplay(*this); }

private:
    void CleanUpReplays();

    std::shared_ptr<ShortPlayerData::PlayerRackspotState> _rackspotState;
    IReplayStorage& _replaySaver;
    const ISerializer& _serializer;
};

} // namespace ReplayRecording

} // namespace Shared::Messages
