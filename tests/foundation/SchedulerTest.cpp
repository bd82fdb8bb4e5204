#include "foundation/Scheduler.h"

#include <memory>
#include <stdexcept>
#include <string>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "tests/foundation/TestLog.h"

using Engine::Clock;

namespace {

struct Counter : Engine::Object {
    void Increment() { ++Value; }
    void Fail()
    {
        ++Value;
        throw std::runtime_error("no luck");
    }
    int Value = 0;
};

int freeCalls = 0;
void CountFreely() { ++freeCalls; }

class SchedulerTest : public testing::Test {
protected:
    SchedulerTest() { Clock::Reset(); }

    /// Runs frames of this length in seconds, with their passes.
    void Run(int frames, float seconds)
    {
        for (int i = 0; i < frames; ++i) {
            Clock::Advance(seconds);
            scheduler.FixedUpdate();
            scheduler.Update();
        }
    }

    Scheduler scheduler;
    Counter counter;
    const Engine::Action<> increment{counter, &Counter::Increment};
};

} // namespace

TEST_F(SchedulerTest, RunsOnceWhenTheTimeHasCome)
{
    scheduler.Schedule(increment, 0.5f);
    Run(1, 0.25f);
    EXPECT_EQ(counter.Value, 0);
    Run(5, 0.25f);
    EXPECT_EQ(counter.Value, 1);
}

TEST_F(SchedulerTest, RunsAtOnceWhenThereIsNothingToWait)
{
    scheduler.Schedule(increment, 0.0f);
    scheduler.Schedule(increment, -1.0f);
    Run(2, 1.0f);
    EXPECT_EQ(counter.Value, 2);

    scheduler.ScheduleUpdate(increment, 0.0f);
    EXPECT_EQ(counter.Value, 3);
    Run(2, 1.0f);
    EXPECT_EQ(counter.Value, 5);
}

TEST_F(SchedulerTest, ARepeatedActionMayEndInItsFirstRun)
{
    struct Once final : Engine::Object {
        Scheduler& Own;
        int Runs = 0;
        explicit Once(Scheduler& scheduler)
            : Own(scheduler)
        {
        }
        void Run()
        {
            ++Runs;
            Own.Unschedule({*this, &Once::Run});
        }
    } once(scheduler);
    scheduler.ScheduleUpdate({once, &Once::Run}, 0.0f);
    scheduler.Update();
    EXPECT_EQ(once.Runs, 1);
}

TEST_F(SchedulerTest, ARepeatedActionCatchesUpByOneRunAPass)
{
    scheduler.ScheduleUpdate(increment, 0.5f);
    Clock::Advance(1.25f);
    for (int expected : {1, 2, 2}) {
        scheduler.Update();
        EXPECT_EQ(counter.Value, expected);
    }
}

TEST_F(SchedulerTest, ANewScheduleReplacesTheOldOneOnEitherList)
{
    scheduler.Schedule(increment, 2.0f);
    scheduler.Schedule({counter, &Counter::Increment}, 5.0f);
    Run(4, 1.0f);
    EXPECT_EQ(counter.Value, 0);

    scheduler.ScheduleFixedUpdate(increment, 1.0f);
    scheduler.Schedule(increment, 1.0f);
    Run(3, 1.0f);
    EXPECT_EQ(counter.Value, 1);

    scheduler.ScheduleUpdate(increment, 1.0f);
    scheduler.Schedule(increment, 0.0f);
    Run(3, 1.0f);
    EXPECT_EQ(counter.Value, 2);
}

TEST_F(SchedulerTest, UnschedulesByActionAndByTarget)
{
    Counter other;
    freeCalls = 0;
    scheduler.ScheduleUpdate(increment, 1.0f);
    scheduler.ScheduleUpdate({other, &Counter::Increment}, 1.0f);
    scheduler.ScheduleFixedUpdate(CountFreely, 1.0f);
    scheduler.Unschedule({other, &Counter::Increment});
    Run(1, 1.0f);
    EXPECT_EQ(counter.Value, 1);
    EXPECT_EQ(other.Value, 0);

    scheduler.UnscheduleAllByTarget(&counter);
    Run(1, 1.0f);
    EXPECT_EQ(counter.Value, 1);
    EXPECT_EQ(freeCalls, 2);
    scheduler.UnscheduleAllByTarget(nullptr);
    Run(1, 1.0f);
    EXPECT_EQ(freeCalls, 2);
}

TEST_F(SchedulerTest, SurvivesActionsThatFailOrChangeTheSchedule)
{
    TestLog log;
    Counter failing;
    scheduler.ScheduleUpdate({failing, &Counter::Fail}, 1.0f);
    scheduler.Schedule([this] { scheduler.Schedule(increment, 1.0f); }, 1.0f);
    Run(2, 1.0f);
    EXPECT_EQ(failing.Value, 2);
    EXPECT_EQ(counter.Value, 1);
    ASSERT_EQ(log.Lines.size(), 2u);
    EXPECT_EQ(log.Lines[0].Text, "Exception during scheduled action no luck");
    EXPECT_EQ(log.Lines[0].Type, Engine::LogType::Error);

    scheduler.UnscheduleAll();
    // The second record moves into the place of the first, which the walk has passed, so its turn comes a pass later.
    Engine::Action<> leave;
    leave = [&] { scheduler.Unschedule(leave); };
    scheduler.ScheduleUpdate(leave, 1.0f);
    scheduler.ScheduleUpdate(increment, 1.0f);
    Run(1, 1.0f);
    EXPECT_EQ(counter.Value, 1);
    scheduler.Update();
    EXPECT_EQ(counter.Value, 2);

    scheduler.UnscheduleAll();
    scheduler.ScheduleUpdate([this] { scheduler.UnscheduleAll(); }, 1.0f);
    scheduler.ScheduleUpdate(increment, 1.0f);
    Run(2, 1.0f);
    EXPECT_EQ(counter.Value, 2);
}

TEST_F(SchedulerTest, ForgetsActionsWhoseTargetDied)
{
    TestLog log;
    auto brief = std::make_unique<Counter>();
    scheduler.ScheduleUpdate({*brief, &Counter::Increment}, 1.0f);
    brief.reset();
    Run(1, 1.0f);
    scheduler.LogAll();
    EXPECT_EQ(log.Text(), "");

    scheduler.Schedule(increment, 1.0f);
    scheduler.UnscheduleAll(/*checkItems=*/true);
    EXPECT_TRUE(log.Text().starts_with("Scheduler error: ")) << log.Text();
    EXPECT_TRUE(log.Text().ends_with(" wasn't unscheduled properly\n")) << log.Text();
}
