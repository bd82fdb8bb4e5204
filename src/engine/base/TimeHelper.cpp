#include "engine/base/TimeHelper.h"

#include <algorithm>
#include <cstdint>

#include "engine/base/Clock.h"

using Engine::Clock;
using Engine::DateTime;
using Engine::TimeSpan;

namespace {

constexpr TimeSpan SECOND{TimeSpan::TICKS_PER_SECOND};
constexpr TimeSpan DAY{TimeSpan::TICKS_PER_DAY};

DateTime LaterByDays(DateTime time, int days) { return time + TimeSpan(days * TimeSpan::TICKS_PER_DAY); }

} // namespace

int32_t TimeHelper::ToUnixTimestamp(DateTime tm)
{
    const int64_t seconds = (tm.Ticks - DateTime::UNIX_EPOCH_TICKS) / TimeSpan::TICKS_PER_SECOND;
    return static_cast<int32_t>(std::clamp<int64_t>(seconds, INT32_MIN, INT32_MAX));
}

int32_t TimeHelper::UnixNow() { return ToUnixTimestamp(Clock::UtcNow()); }

int32_t TimeHelper::NowDaysFrom(int32_t timestamp)
{
    return (Clock::UtcNow().Date() - FromUnixTimestamp(timestamp).Date()).Days();
}

int32_t TimeHelper::FirstSecondOfDay(Pivot pivot) { return ToUnixTimestamp(pivot.Time.Date() + SECOND); }
int32_t TimeHelper::LastSecondOfDay(Pivot pivot) { return ToUnixTimestamp(pivot.Time.Date() + DAY - SECOND); }
int32_t TimeHelper::FirstSecondOfNextDay(Pivot pivot) { return ToUnixTimestamp(pivot.Time.Date() + DAY); }

int32_t TimeHelper::FirstSecondOfWeek(Pivot pivot)
{
    return FirstSecondOfDay(LaterByDays(pivot.Time, -((pivot.Time.DayOfWeek() + 6) % 7)));
}

int32_t TimeHelper::LastSecondOfWeekEnd(Pivot pivot)
{
    return LastSecondOfDay(LaterByDays(pivot.Time, 7 - pivot.Time.DayOfWeek()));
}

std::pair<int32_t, int32_t> TimeHelper::GetPreivousDayTimestampRange(int32_t /*time*/)
{
    const int32_t lastSecond = FirstSecondOfDay(UnixNow()) - 2;
    return {FirstSecondOfDay(lastSecond), lastSecond};
}
