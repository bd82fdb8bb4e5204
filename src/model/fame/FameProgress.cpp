/*
 * Decides whether a day's gold was taken and which fame level is the current one.
 */
#include "model/fame/FameProgress.h"

#include "engine/base/TimeHelper.h"
#include "model/Lookups.h"

namespace Shared::Messages::Fame {

bool DailyGoldInfo::IsGaned(int32_t timestamp) const
{
    // Comparing the last seconds of both days makes all moments of one day equal. A gain on a
    // later day counts as taken too.
    return LastGainedTimestamp != 0
        && TimeHelper::LastSecondOfDay(LastGainedTimestamp) >= TimeHelper::LastSecondOfDay(timestamp);
}

int32_t DailyGoldInfo::GetNextDailyGold() const { return TimeHelper::FirstSecondOfNextDay(LastGainedTimestamp); }

std::shared_ptr<FameLevelProgress> FameLevelHelpers::Current(const List<std::shared_ptr<FameLevelProgress>>& progress)
{
    return FindBest(progress, &FameLevelProgress::FameLevel, std::greater<>(),
                    [](const FameLevelProgress&) { return true; });
}

} // namespace Shared::Messages::Fame
