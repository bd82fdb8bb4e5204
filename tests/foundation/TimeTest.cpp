/*
 * Checks calendar sums in Unix seconds, a stopwatch with one entry per type, and a countdown that
 * a scheduler drives. No test waits in real time: the clock is held at a chosen moment and moved
 * on by hand. A countdown notices the passed time when the scheduler updates, so the clock has to
 * be advanced first and the scheduler updated after it. The clock is shared by the whole process,
 * which is why tests that hold it reset it at their end.
 */
#include <string>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/TimeHelper.h"
#include "foundation/GameTimer.h"
#include "foundation/Scheduler.h"
#include "foundation/TickTimer.h"

using Engine::Clock;
using Engine::DateTime;
using Engine::TimeSpan;

TEST(TimeHelper, KnowsDaysAndWeeks)
{
    // All days lie in May 2024, where the 13th is a Monday, the 15th a Wednesday and the 19th a
    // Sunday.
    const auto at = [](int day, int hour, int minute, int second) {
        return TimeHelper::ToUnixTimestamp(DateTime(2024, 5, day, hour, minute, second));
    };
    // Fractions are cut off, not rounded: 86400.9 becomes 86400. A day's first second is one past
    // midnight, so midnight itself, 86400, gives 86401.
    EXPECT_EQ(TimeHelper::ToUnixTimestamp(DateTime(1970, 1, 2) + TimeSpan::FromSeconds(0.9)), 86400);
    EXPECT_EQ(TimeHelper::FirstSecondOfDay(86400), 86401);

    const int32_t wednesday = at(15, 12, 0, 0);
    EXPECT_EQ(TimeHelper::FirstSecondOfDay(wednesday), at(15, 0, 0, 1));
    EXPECT_EQ(TimeHelper::LastSecondOfDay(wednesday), at(15, 23, 59, 59));
    // Unlike the first second of a day, this one is midnight itself.
    EXPECT_EQ(TimeHelper::FirstSecondOfNextDay(wednesday), at(16, 0, 0, 0));
    EXPECT_EQ(TimeHelper::FirstSecondOfWeek(wednesday), at(13, 0, 0, 1));
    EXPECT_EQ(TimeHelper::LastSecondOfWeekEnd(wednesday), at(19, 23, 59, 59));

    // A Sunday still belongs to the week that began on Monday the 13th, but the end of the week
    // asked for on a Sunday is the next one, the 26th.
    const DateTime sunday(2024, 5, 19);
    EXPECT_EQ(TimeHelper::FirstSecondOfWeek(sunday), at(13, 0, 0, 1));
    EXPECT_EQ(TimeHelper::LastSecondOfWeekEnd(sunday), at(26, 23, 59, 59));

    Clock::HoldWallClock(DateTime(2024, 5, 15, 0, 0, 30));
    // Dates are compared, not hours: from 23:59:00 to 00:00:30 just 90 seconds pass, and still it
    // is one day. A later date gives a negative number.
    EXPECT_EQ(TimeHelper::NowDaysFrom(at(14, 23, 59, 0)), 1);
    EXPECT_EQ(TimeHelper::NowDaysFrom(at(16, 0, 0, 0)), -1);
    EXPECT_EQ(TimeHelper::GetPreivousDayTimestampRange(), std::pair(at(14, 0, 0, 1), at(14, 23, 59, 59)));
    Clock::Reset();
}

TEST(TickTimer, HandsOutTheSumOfItsIntervalsOnce)
{
    Clock::HoldWallClock(DateTime(2024, 5, 15));
    TickTimer timer;
    const auto type = TickTimer::TimerType::MMLoading;
    timer.StopTimer(type);
    EXPECT_EQ(timer.GetTimeMs(type), -1);

    // One second runs, five are paused, and two more run, which makes 3000 milliseconds. Starting
    // a timer that already runs changes nothing unless it is forced.
    timer.StartTimer(type);
    Clock::Advance(1.0f);
    timer.PauseTimer(type);
    Clock::Advance(5.0f);
    timer.ResumeTimer(type);
    timer.StartTimer(type);
    Clock::Advance(2.0f);
    EXPECT_EQ(timer.GetTimeMs(type), -1) << "it runs";
    timer.StopTimer(type);
    EXPECT_EQ(timer.GetTimeMs("MMLoading"), 3000);
    // The sum was handed out by the line above, so this call finds none and gives -1 millisecond,
    // written in seconds.
    EXPECT_FLOAT_EQ(timer.GetTimeSec(type), -0.001f);

    timer.ResumeTimer(type);
    timer.StopTimer(type);
    EXPECT_EQ(timer.GetTimeMs(type), -1) << "nothing is left to resume";
    timer.StartTimer(type);
    Clock::Advance(1.0f);
    // Force throws away the second that has already been counted, so the sum is 0 and not 1000.
    timer.StartTimer(type, /*force=*/true);
    timer.StopTimer(type);
    EXPECT_EQ(timer.GetTimeMs(type), 0);
    Clock::Reset();
}

namespace {

class GameTimerTest : public testing::Test {
protected:
    GameTimerTest()
    {
        Clock::Reset();
        timer.OnTimerEnded.Add([this] { events += "end "; });
        timer.TimerPercentageReached.Add(
            [this](float share) { events += std::to_string(static_cast<int>(share * 100)) + "% "; });
    }

    void Run(int frames, float seconds)
    {
        for (int i = 0; i < frames; ++i) {
            Clock::Advance(seconds);
            scheduler.Update();
        }
    }

    // The scheduler stands before the timer, which is built with it and has to be destroyed first.
    Scheduler scheduler;
    GameTimer timer{scheduler};
    std::string events;
};

} // namespace

TEST_F(GameTimerTest, AnnouncesSharesAndEndsOnce)
{
    // The shares are added in the wrong order and must still be told in order of time, at 2 and at
    // 5 of the 10 seconds. The run is twice as long as the countdown, so a second end would show.
    timer.TrackTimerPercentage(0.5f);
    timer.TrackTimerPercentage(0.2f);
    timer.Start(10.0f);
    Run(20, 1.0f);
    EXPECT_EQ(events, "20% 50% end ");
    EXPECT_FALSE(timer.IsRunning());
    EXPECT_EQ(timer.Time(), 10.0f);
}

TEST_F(GameTimerTest, CountsNothingOfTheFrameInWhichItStarts)
{
    int rounds = 0;
    timer.OnTimerEnded.Add([&] {
        // The limit stops the test from running forever if a restarted timer used up the rest of a
        // long frame. In that case 600 seconds would end 300 rounds of 2 seconds, where one is
        // expected.
        if (++rounds < 1000)
            timer.Start(2.0f); // A countdown to an event that the server repeats does the same.
    });
    constexpr float TEN_MINUTES = 600.0f;
    Clock::Advance(TEN_MINUTES);
    timer.Start(2.0f);
    scheduler.Update();
    EXPECT_EQ(rounds, 0);
    EXPECT_EQ(timer.Time(), 0.0f);
    Run(1, TEN_MINUTES);
    EXPECT_EQ(rounds, 1);
    Run(4, 1.0f);
    EXPECT_EQ(rounds, 3);

    // The ten minutes pass without an update, so the first frame after the pause must not bring
    // them in.
    timer.Pause();
    Clock::Advance(TEN_MINUTES);
    timer.Resume();
    scheduler.Update();
    EXPECT_EQ(rounds, 3);
}

TEST_F(GameTimerTest, StandsStillWhilePaused)
{
    timer.Start(5.0f);
    Run(3, 1.0f);
    timer.Pause();
    Run(3, 1.0f);
    // A paused timer ignores a new start: it keeps its 3 seconds and its length of 5. The second
    // resume must not make it run twice as fast or end twice.
    timer.Start(9.0f);
    EXPECT_EQ(timer.Time(), 3.0f);
    timer.Resume();
    timer.Resume();
    Run(3, 1.0f);
    EXPECT_EQ(events, "end ");
    EXPECT_EQ(timer.Time(), 5.0f);
}

TEST_F(GameTimerTest, CatchesUpAfterThePhoneStoodStill)
{
    const DateTime start(2024, 5, 15);
    Clock::HoldWallClock(start);
    // Moves the wall clock while the game's time stands still, as on a sleeping phone.
    const auto sleep = [this](float seconds) {
        Clock::SetTimeScale(0.0f);
        Run(1, seconds);
        Clock::SetTimeScale(1.0f);
    };
    ASSERT_TRUE(timer.StartUntil(TimeHelper::ToUnixTimestamp(start) + 100));
    Run(10, 1.0f);
    EXPECT_EQ(timer.Time(), 10.0f);
    // Ten seconds played and 60 slept leave 30 of the 100.
    sleep(60.0f);
    EXPECT_EQ(timer.Extention.SecondsLeft, 30);
    // The clock jumps by a day while the game's time runs on. That is taken for a corrected clock,
    // so the frame costs its one second and no more.
    Clock::HoldWallClock(start + TimeSpan::FromSeconds(86400.0));
    Run(1, 1.0f);
    EXPECT_EQ(timer.Extention.SecondsLeft, 29) << "the player's clock was put right";
    sleep(3600.0f);
    Run(1, 0.0f);
    EXPECT_EQ(events, "end ");

    // A timer begun with a length instead of a moment does not catch up, so the hour asleep is not
    // counted.
    timer.Start(100.0f);
    sleep(3600.0f);
    Run(1, 1.0f);
    EXPECT_EQ(timer.Time(), 1.0f) << "a turn waits for the player";
    Clock::Reset();
}

TEST_F(GameTimerTest, IsAsExactAfterHoursAsInItsFirstMinute)
{
    // At 240 hours, or 864000 seconds, neighbouring floats lie 0.0625 apart, so adding a frame of
    // 1/60 to a plain float sum would change nothing. MINUTE counts frames, and ten of them make
    // 600 seconds.
    constexpr float FRAME = 1.0f / 60.0f;
    constexpr int MINUTE = 60 * 60;
    for (const float hours : {0.0f, 5.0f, 10.0f, 24.0f, 240.0f}) {
        SCOPED_TRACE(hours);
        timer.Reset();
        // An hour is added so that the timer cannot end within the ten minutes measured.
        timer.Start((hours + 1.0f) * 3600.0f);
        Run(1, hours * 3600.0f);
        const float before = timer.Time();
        Run(10 * MINUTE, FRAME);
        EXPECT_NEAR(timer.Time() - before, 600.0f, 0.1f);
    }
}

TEST_F(GameTimerTest, MayBeRestartedByItsOwnEnd)
{
    int rounds = 0;
    timer.OnTimerEnded.Add([&] {
        if (++rounds < 3)
            timer.Start(2.0f);
    });
    timer.Start(2.0f);
    // Three rounds of 2 seconds take 6 of the 10 frames, and the others must stay silent.
    Run(10, 1.0f);
    EXPECT_EQ(events, "end end end ");
}

TEST_F(GameTimerTest, TimeAddedToAStoppedTimerReachesItsEndToo)
{
    int ends = 0;
    timer.OnTimerEnded.Add([&] { ++ends; });
    timer.Start(10.0f);
    timer.Stop();
    // Added time counts although the timer is stopped: 9 of 10 seconds end nothing, the tenth
    // does.
    timer.AddTime(9.0f);
    EXPECT_EQ(ends, 0);
    timer.AddTime(1.0f);
    EXPECT_EQ(ends, 1);
}

TEST_F(GameTimerTest, BreaksItsTimeDown)
{
    int ticks = 0;
    timer.Extention.OnTick.Add([&] { ++ticks; });
    timer.Start(2.0f * 86400.0f + 3600.0f);
    const GameTimerExtention& parts = timer.Extention;
    EXPECT_EQ(parts.DaysLeft, 2);
    EXPECT_EQ(parts.HoursLeft, 1);

    timer.AddTime(5.0f);
    EXPECT_EQ(parts.SecondsTo, 1) << "one second a call, whatever passed";
    EXPECT_EQ(parts.HoursLeft, 0);
    EXPECT_EQ(parts.MinutesLeft, 59);
    EXPECT_EQ(parts.SecondsLeft, 59);
    // The breakdown catches up by one second per update, even in frames without length. Four of
    // the ten updates bring it from 1 to 5, and the rest find nothing to do.
    Run(10, 0.0f);
    EXPECT_EQ(parts.SecondsTo, 5);
    EXPECT_EQ(ticks, 6);

    timer.Reset();
    EXPECT_EQ(parts.DaysLeft, 0);
    EXPECT_EQ(timer.Time(), 0.0f);
}
