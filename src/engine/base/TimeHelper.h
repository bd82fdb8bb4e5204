#pragma once

#include <concepts>
#include <cstdint>
#include <utility>

#include "engine/base/DateTime.h"

/// Unix time in whole seconds, and the days and weeks around a moment, all in UTC. A day begins at 00:00:01 and ends at
/// 23:59:59; a week begins on Monday.
class TimeHelper final {
public:
    /// A moment given as a date or as Unix seconds.
    class Pivot final {
    public:
        Pivot(Engine::DateTime time)
            : Time(time)
        {
        }
        Pivot(std::integral auto timestamp)
            : Time(FromUnixTimestamp(timestamp))
        {
        }
        const Engine::DateTime Time;
    };

    /// Cuts a date to whole seconds. A date out of a timestamp's reach gives the nearest that it can hold.
    static int32_t ToUnixTimestamp(Engine::DateTime tm);
    static Engine::DateTime FromUnixTimestamp(int64_t timestamp)
    {
        return Engine::DateTime::FromUnixSeconds(timestamp);
    }
    static int32_t UnixNow();

    /// Counts the days by the calendar: a second before midnight is a day ago a second later.
    static int32_t NowDaysFrom(int32_t timestamp);

    static int32_t FirstSecondOfDay(Pivot pivot);
    static int32_t LastSecondOfDay(Pivot pivot);
    /// Gives the next midnight, although the first second of that day is 00:00:01.
    static int32_t FirstSecondOfNextDay(Pivot pivot);
    static int32_t FirstSecondOfWeek(Pivot pivot);
    /// Gives the last second of the coming Sunday. On a Sunday it is the next one's.
    static int32_t LastSecondOfWeekEnd(Pivot pivot);
    /// Gives the first and last second of yesterday, whatever the argument.
    static std::pair<int32_t, int32_t> GetPreivousDayTimestampRange(int32_t time = 0);

    /// Gives the longer of two durations.
    static Engine::TimeSpan Max(Engine::TimeSpan t1, Engine::TimeSpan t2) { return t1 > t2 ? t1 : t2; }

    template <class T>
    static constexpr T HoursToUnixSeconds(T hours)
    {
        return hours * 3600;
    }
    static constexpr int32_t DaysToUnixSeconds(int32_t days) { return days * 86'400; }
};

namespace Common::Misc {
using ::TimeHelper;
}
