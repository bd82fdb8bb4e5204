/*
 * Gathers one match by value and hands it on for saving. Whatever comes in goes through GetCopy, a
 * round trip through the serializer, so later changes by the caller do not reach the recording.
 * The rack is kept beside the match data as well, because SetMatchData swaps the whole record and
 * must then put the rack and the gathered replays back.
 */
#include "match_rules/MatchRecording.h"

#include <algorithm>

#include "match_rules/Replays.h"
#include "model/ISerializer.h"

namespace Shared::Messages::ReplayRecording {
namespace {

template <class T>
std::shared_ptr<T> GetCopy(const T& original, const ISerializer& serializer)
{
    return serializer.Decompress<T>(serializer.Compress(original).Items());
}

} // namespace

MatchRecording::MatchRecording(const std::shared_ptr<PlayerMatchData>& matchData, IReplayStorage& replaySaver,
                               const ISerializer& serializer)
    : _replaySaver(replaySaver)
    , _serializer(serializer)
{
    MatchData = GetCopy(*matchData, _serializer);
}

void MatchRecording::SetRackspotState(const std::shared_ptr<ShortPlayerData::PlayerRackspotState>& state)
{
    _rackspotState = state ? GetCopy(*state, _serializer) : nullptr;
    // Both names share one object, and a null state clears both.
    MatchData->MetaData->PlayerData->Rackspot = _rackspotState;
}

void MatchRecording::AddReplay(ReplayTurnData& replayTurnData)
{
    if (replayTurnData.FramesData.empty())
        Replays::SerializeInternals(replayTurnData, _serializer);
    auto copy = GetCopy(replayTurnData, _serializer);
    Replays::DeserializeInternals(*copy, _serializer);
    MatchData->Replays.push_back(std::move(copy));
}

void MatchRecording::SetMatchData(const PlayerMatchData& matchData)
{
    auto copy = GetCopy(matchData, _serializer);
    // The gathered list replaces the incoming one as a whole, even when it is empty.
    if (MatchData)
        copy->Replays = std::move(MatchData->Replays);
    copy->MetaData->PlayerData->Rackspot = _rackspotState;
    MatchData = std::move(copy);
    CleanUpReplays();
}

void MatchRecording::CleanUpReplays()
{
    List<std::shared_ptr<ReplayTurnData>> kept = EMPTY;
    for (const auto& replay : MatchData->Replays) {
        const auto isSameThrow = [&](const auto& other) {
            return other->Frame == replay->Frame && other->Throw == replay->Throw;
        };
        // Invalid replays drop out before they are compared, so a broken first one cannot keep out
        // a valid one of the same throw.
        if (replay->IsValid() && std::ranges::none_of(kept, isSameThrow))
            kept.push_back(replay);
    }
    MatchData->Replays = std::move(kept);
}

} // namespace Shared::Messages::ReplayRecording
