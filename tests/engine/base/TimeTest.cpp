/*
 * Checks dates, time spans and the game clock. Dates are compared with a calendar that the test
 * counts up by itself, and tables of texts pin down which forms are read and which are refused.
 * The clock test moves the static Clock by hand, frame by frame with the fixed steps inside each
 * frame, so its results do not depend on how fast the machine is.
 */
#include "engine/base/Clock.h"

#include <gtest/gtest.h>

using namespace Engine;

TEST(DateTime, CountsDaysLikeTheCalendar)
{
    // Counts the days before the current month, beginning with 0 at 1 January of year 1, which is
    // also where Ticks begin. The years up to 2400 take in the century rule both ways: 1900 has no
    // leap day, 2000 has one.
    int64_t days = 0;
    for (int year = 1; year <= 2400; ++year) {
        const bool leap = year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
        const int lengths[] = {31, leap ? 29 : 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
        for (int month = 1; month <= 12; ++month) {
            const DateTime first(year, month, 1);
            // Stops at the first wrong month, as each later one would most likely fail as well.
            ASSERT_EQ(first.Ticks, days * TimeSpan::TICKS_PER_DAY);
            days += lengths[month - 1];
            // With the month's length already added, one tick less is the last moment of the
            // month, so a rounding error at midnight would show as the wrong day.
            const DateTime last(days * TimeSpan::TICKS_PER_DAY - 1);
            // Packs the date into one number to compare it at once: 29 February 2024 becomes
            // 20240229.
            ASSERT_EQ(last.Year() * 10'000 + last.Month() * 100 + last.Day(),
                      year * 10'000 + month * 100 + lengths[month - 1]);
        }
    }
    EXPECT_EQ(DateTime(2024, 1, 1).DayOfWeek(), 1);
    EXPECT_EQ(DateTime(2024, 1, 1).UnixSeconds(), 1'704'067'200);
}

TEST(DateTime, ReadsTheUsualForms)
{
    const DateTime day(2024, 1, 31);
    const DateTime evening(2024, 1, 31, 22, 20, 30);
    const struct {
        const char* Text;
        DateTime Moment;
    } cases[] = {
        {"2024-01-31", day},
        {"01/31/2024", day},
        {"1/31/24", day},
        {"31 January 2024", day},
        {"Jan 31, 2024", day},
        {"2024-01-31T22:20:30Z", evening},
        {"2024-01-31 22:20:30", evening},
        {"01/31/2024 10:20:30 PM", evening},
        {"Wed, 31 Jan 2024 22:20:30 GMT", evening},
        {"2024-02-01T01:20:30+03:00", evening},
        {"2024-01-31T22:20:30.25", evening + TimeSpan(2'500'000)},
        {"2024-01-31 12:00 AM", day},
    };
    for (const auto& [text, moment] : cases) {
        const auto read = DateTime::Parse(text);
        ASSERT_TRUE(read) << text;
        // A second has 10,000,000 ticks, so seven decimals show a single tick and the comparison
        // of texts is exact. The case with .25 seconds ends in 2500000.
        EXPECT_EQ(read->ToString("yyyy-MM-dd HH:mm:ss.fffffff"), moment.ToString("yyyy-MM-dd HH:mm:ss.fffffff"))
            << text;
    }
    // The last of these is well formed, but taking its offset of one hour away would lead to a
    // moment before year 1.
    for (const char* wrong :
         {"", "soon", "2024-02-30", "31.01.2024", "2024-01-31 25:00", "1 2 3 4", "0001-01-01T00:00+01:00"})
        EXPECT_FALSE(DateTime::Parse(wrong)) << wrong;
}

TEST(DateTime, ReadsAndWritesPatterns)
{
    const DateTime moment(2024, 5, 7, 9, 3, 0);
    EXPECT_EQ(moment.ToString("yyyy--M--d--"), "2024--5--7--");
    EXPECT_EQ(moment.ToString("d-M_H-m-s"), "7-5_9-3-0");
    EXPECT_EQ(moment.ToString(), "05/07/2024 09:03:00");
    EXPECT_EQ(DateTime::Parse("07.05.2024", "dd.MM.yyyy"), DateTime(2024, 5, 7));
    // The pattern is strict: two digits for day and month, four for the year, nothing after the
    // end, and the day must exist in its month.
    for (const char* wrong : {"7.5.2024", "07.05.24", "07.05.2024 ", "31.02.2024"})
        EXPECT_FALSE(DateTime::Parse(wrong, "dd.MM.yyyy")) << wrong;
}

TEST(TimeSpan, ReadsAndWritesItsForm)
{
    const struct {
        const char* Text;
        int64_t Ticks;
        const char* Written;
    } cases[] = {
        {"1.00:00:00", TimeSpan::TICKS_PER_DAY, "1.00:00:00"},
        {"-00:30:00", -30 * TimeSpan::TICKS_PER_MINUTE, "-00:30:00"},
        {"10:20", 620 * TimeSpan::TICKS_PER_MINUTE, "10:20:00"},
        {" 00:00:01.5 ", 15'000'000, "00:00:01.5000000"},
        {"3", 3 * TimeSpan::TICKS_PER_DAY, "3.00:00:00"},
    };
    for (const auto& [text, ticks, written] : cases) {
        const auto span = TimeSpan::Parse(text);
        ASSERT_TRUE(span) << text;
        EXPECT_EQ(span->Ticks, ticks) << text;
        EXPECT_EQ(span->ToString(), written);
    }
    // Hours end at 23 and minutes at 59, and a day with a point needs a time after it. The last
    // text has the right form, but 99,999,999 days are about 8.6e19 ticks, more than 64 bits with
    // a sign can hold.
    for (const char* wrong : {"", "-", "x", "24:00", "1.5", "10:60", "1:2:3:4", "99999999.00:00:00"})
        EXPECT_FALSE(TimeSpan::Parse(wrong)) << wrong;
}

TEST(Clock, AFrameMovesAllClocksAndDuePhysicsSteps)
{
    Clock::Reset();
    Clock::HoldWallClock(DateTime(2024, 1, 1));
    const double realTime = Clock::RealTime();
    Clock::SetTimeScale(0.5f);
    int steps = 0;
    for (int frame = 0; frame < 100; ++frame) {
        Clock::Advance(0.03f);
        // Takes all steps that are due before the next frame. Within a step DeltaTime is the fixed
        // one, and once AdvanceFixed returns false it is the frame's again: 0.03 * 0.5 = 0.015.
        for (; Clock::AdvanceFixed(); ++steps)
            EXPECT_EQ(Clock::DeltaTime(), Clock::FixedDeltaTime());
        EXPECT_FLOAT_EQ(Clock::DeltaTime(), 0.015f);
    }
    // The frames add up to 100 * 0.03 = 3 seconds, or 1.5 at half speed. Sums of such fractions
    // are not exact, so the last step may fall on either side of the end.
    EXPECT_NEAR(steps, 200, 1);
    EXPECT_NEAR(Clock::Time(), 1.5, 1e-6);
    EXPECT_NEAR(Clock::UnscaledTime(), 3.0, 1e-6);
    EXPECT_NEAR(Clock::RealTime() - realTime, 3.0, 1e-4);
    // The held wall clock moves on by the unscaled 3 seconds, not by the 1.5 of the game.
    EXPECT_EQ(Clock::UnixSeconds(), DateTime(2024, 1, 1).UnixSeconds() + 3);
    EXPECT_EQ(Clock::FrameCount(), 100);
    Clock::Reset();
}
