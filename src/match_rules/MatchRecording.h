#pragma once

#include "model/match/RecordedReplay.h"

namespace Shared::Messages {

class ISerializer;

namespace ReplayRecording {

/// Gathers a match of the local player, turn by turn, and keeps it. Everything it gets is copied, so the running match
/// never notices.
class MatchRecording final : public RecordedReplay {
public:
    /// The storage and the serializer must outlive the recording.
    MatchRecording(const std::shared_ptr<PlayerMatchData>& matchData, IReplayStorage& replaySaver,
                   const ISerializer& serializer);

    /// Gives the balls that the player brought, in the order of the match's beginning: the rack changes while it is
    /// played.
    const std::shared_ptr<ShortPlayerData::PlayerRackspotState>& RackspotState() const { return _rackspotState; }
    void SetRackspotState(const std::shared_ptr<ShortPlayerData::PlayerRackspotState>& state);

    /// Records a replay, and packs it unless that is done: the network's thread may be sending it just now.
    void AddReplay(ReplayTurnData& replayTurnData);
    /// Takes the player's match as it ended. Replays that were gathered before win over those in it, and of each throw
    /// the first valid one stays.
    void SetMatchData(const PlayerMatchData& matchData);
    /// Answers where the match was kept.
    std::string Save() { return _replaySaver.SaveReplay(*this); }

private:
    void CleanUpReplays();

    std::shared_ptr<ShortPlayerData::PlayerRackspotState> _rackspotState;
    IReplayStorage& _replaySaver;
    const ISerializer& _serializer;
};

} // namespace ReplayRecording

} // namespace Shared::Messages
