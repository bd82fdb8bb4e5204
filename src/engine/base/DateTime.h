#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// A length of time in steps of 100 ns.
struct TimeSpan {
    static constexpr int64_t TICKS_PER_MILLISECOND = 10'000;
    static constexpr int64_t TICKS_PER_SECOND = 1'000 * TICKS_PER_MILLISECOND;
    static constexpr int64_t TICKS_PER_MINUTE = 60 * TICKS_PER_SECOND;
    static constexpr int64_t TICKS_PER_HOUR = 60 * TICKS_PER_MINUTE;
    static constexpr int64_t TICKS_PER_DAY = 24 * TICKS_PER_HOUR;

    int64_t Ticks = 0;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks)
        : Ticks(ticks)
    {
    }
    static TimeSpan FromDays(double days) { return FromSeconds(days * 86'400.0); }
    static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3'600.0); }
    /// Gives the longest span for seconds that are out of its reach.
    static TimeSpan FromSeconds(double seconds);

    /// The parts of "d.hh:mm:ss". All are negative in a negative span.
    constexpr int Days() const { return static_cast<int>(Ticks / TICKS_PER_DAY); }
    constexpr int Hours() const { return static_cast<int>(Ticks / TICKS_PER_HOUR % 24); }
    constexpr int Minutes() const { return static_cast<int>(Ticks / TICKS_PER_MINUTE % 60); }
    constexpr int Seconds() const { return static_cast<int>(Ticks / TICKS_PER_SECOND % 60); }
    constexpr int Milliseconds() const { return static_cast<int>(Ticks / TICKS_PER_MILLISECOND % 1000); }
    constexpr double TotalSeconds() const { return static_cast<double>(Ticks) / TICKS_PER_SECOND; }

    /// Reads "[-][d.]hh:mm[:ss[.fffffff]]" and a bare number of days.
    static std::optional<TimeSpan> Parse(std::string_view text);
    /// Writes "[-][d.]hh:mm:ss[.fffffff]".
    std::string ToString() const;

    constexpr TimeSpan operator-() const { return TimeSpan(-Ticks); }
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return TimeSpan(a.Ticks + b.Ticks); }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return TimeSpan(a.Ticks - b.Ticks); }
    friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
};

/// A moment in steps of 100 ns since the first day of year 1. It is UTC unless its maker says otherwise.
struct DateTime {
    static constexpr int64_t UNIX_EPOCH_TICKS = 621'355'968'000'000'000;
    static constexpr int64_t MAX_TICKS = 3'155'378'975'999'999'999; ///< The last step of year 9999.

    int64_t Ticks = 0;

    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks)
        : Ticks(ticks)
    {
    }
    /// Months and days count from 1.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static constexpr DateTime FromUnixSeconds(int64_t seconds)
    {
        return DateTime(UNIX_EPOCH_TICKS + seconds * TimeSpan::TICKS_PER_SECOND);
    }
    /// Gives the whole seconds since 1970, rounded down.
    constexpr int64_t UnixSeconds() const
    {
        return Ticks / TimeSpan::TICKS_PER_SECOND - UNIX_EPOCH_TICKS / TimeSpan::TICKS_PER_SECOND;
    }

    int Year() const;
    int Month() const;
    int Day() const;
    constexpr int Hour() const { return TimeOfDay().Hours(); }
    constexpr int Minute() const { return TimeOfDay().Minutes(); }
    constexpr int Second() const { return TimeOfDay().Seconds(); }
    /// Gives the day of the week, from 0 for Sunday.
    constexpr int DayOfWeek() const { return static_cast<int>((Ticks / TimeSpan::TICKS_PER_DAY + 1) % 7); }
    constexpr DateTime Date() const { return DateTime(Ticks - Ticks % TimeSpan::TICKS_PER_DAY); }
    constexpr TimeSpan TimeOfDay() const { return TimeSpan(Ticks % TimeSpan::TICKS_PER_DAY); }

    /// Reads the usual forms without a country: "2024-01-31", "2024-01-31T10:20:30.5Z", "01/31/2024 10:20 PM",
    /// "31 January 2024", with or without a zone. A moment with a zone is converted to UTC.
    static std::optional<DateTime> Parse(std::string_view text);
    /// Reads exactly this pattern of d, M, y, H, m, s, f and literals, such as "dd.MM.yyyy".
    static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern);
    /// Writes a pattern such as "yyyy--M--d--" or "d-M_H-m-s".
    std::string ToString(std::string_view pattern = "MM/dd/yyyy HH:mm:ss") const;

    friend constexpr DateTime operator+(DateTime a, TimeSpan b) { return DateTime(a.Ticks + b.Ticks); }
    friend constexpr DateTime operator-(DateTime a, TimeSpan b) { return DateTime(a.Ticks - b.Ticks); }
    friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a.Ticks - b.Ticks); }
    friend constexpr auto operator<=>(DateTime, DateTime) = default;
};

} // namespace Engine
