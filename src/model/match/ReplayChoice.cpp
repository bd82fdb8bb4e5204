/*
 * Narrows the configured intervals down to one: first by player segment, then by room, then by win
 * rate. A step that finds nothing leaves the interval null.
 */
#include "model/match/ReplayChoice.h"

namespace Shared::Messages::Configs {

std::shared_ptr<ReplayControlInterval> ReplayControlOptions::Get(int32_t roomId, float winRate,
                                                                 const Text& rfmSegment) const
{
    std::shared_ptr<ReplayControlInterval> interval;
    GetOrFallback(roomId, winRate, rfmSegment, interval);
    return interval;
}

bool ReplayControlOptions::GetOrFallback(int32_t roomId, float winRate, const Text& rfmSegment,
                                         std::shared_ptr<ReplayControlInterval>& interval) const
{
    interval = nullptr;
    const auto own = FindBy(SegmentedControls, &SegementedControlOption::RFMSegment, rfmSegment);
    // The default replaces a missing segment only. If the player's own segment has an entry
    // without this room, the default is not tried.
    const auto option = own ? own : FindBy(SegmentedControls, &SegementedControlOption::RFMSegment, DefaultRfmName);
    const auto room = option ? FindBy(option->RoomOptions, &RoomReplayControlEntity::RoomId, roomId) : nullptr;
    if (room)
        interval = FindBest(room->ControlIntervals, &ReplayControlInterval::Order, std::less<>(),
                            [winRate](const ReplayControlInterval& candidate) {
                                // Both ends belong to the interval: a rate of 50 fits 0 to 50 and
                                // 50 to 100, and `Order` decides.
                                return static_cast<float>(candidate.WinRateMin) <= winRate
                                    && winRate <= static_cast<float>(candidate.WinRateMax);
                            });
    return own != nullptr;
}

} // namespace Shared::Messages::Configs
