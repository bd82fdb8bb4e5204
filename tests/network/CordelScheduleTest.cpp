/*
 * Checks that work reaches the main thread only through a stepped world, and that it does so in a
 * fixed order. Actions posted from another thread wait until the next step, callbacks with a due
 * time come out earliest first, and a timer counts its steps by the wall clock. The tests that
 * step a world create a CordelSchedule in it first.
 */
#include "network/CordelSchedule.h"

#include <thread>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "network/unused/SynchronizationTimer.h"

using Network::CordelSchedule;

TEST(CordelSchedule, RunsWhatOtherThreadsPostOnTheMainThreadInOrder)
{
    // With no bridge the action must be dropped. Running it at once, or keeping it for the bridge
    // made below, would reach FAIL().
    CordelSchedule::ExecuteInMainThread([] { FAIL() << "posted before there was a bridge"; });
    Engine::World world;
    auto& bridge = world.Create<CordelSchedule>("Bridge");
    std::string order;
    std::thread([&] {
        EXPECT_FALSE(CordelSchedule::IsMainClientThread());
        for (const char step : {'1', '2', '3'})
            CordelSchedule::ExecuteInMainThread([&order, step] {
                EXPECT_TRUE(CordelSchedule::IsMainClientThread());
                order += step;
                // The throw comes after '2' is noted, so "123" shows that one failing action stops
                // neither the step nor the action after it.
                if (step == '2')
                    throw std::runtime_error("posted action failed");
            });
    }).join();
    EXPECT_EQ(order, "");
    world.Step(0.1f);
    EXPECT_EQ(order, "123");

    bridge.ScheduleNextFrame([&] {
        order += 'a';
        // Scheduled while the outer action runs, so it must wait for the step after: first "123a",
        // then "123ab".
        bridge.ScheduleNextFrame([&] { order += 'b'; });
    });
    world.Step(0.1f);
    EXPECT_EQ(order, "123a");
    world.Step(0.1f);
    EXPECT_EQ(order, "123ab");
}

TEST(CordelSchedule, RunsDueActionsEarliestFirst)
{
    CordelSchedule::SortedListOfCallbacks<int> schedule;
    std::string order;
    for (const auto& [name, time] : {std::pair{'c', 3}, {'a', 1}, {'b', 2}, {'B', 2}, {'d', 4}})
        schedule.Schedule([&order, name = name] { order += name; }, time);
    std::vector<Engine::Action<>> due;
    // The limit is exclusive: 'd' at time 4 stays behind. 'B' was added after 'b' for the same
    // time 2 and comes out before it.
    schedule.FillCurrentActions(due, 4);
    for (const auto& action : due)
        action();
    EXPECT_EQ(order, "aBbc") << "of one time the latest first; not yet what is due now";
}

TEST(SynchronizationTimer, RunsItsStepsByUnixTime)
{
    Engine::World world;
    world.Create<CordelSchedule>("Bridge");
    Engine::Clock::HoldWallClock(Engine::DateTime::FromUnixSeconds(1000));
    int steps = 0;
    Synchronization::Timer timer([&] { ++steps; });
    timer.SetInterval(5, 2);
    // Twenty seconds would leave room for four intervals of 5, yet the count must stop at 2.
    for (int i = 0; i < 20; ++i)
        world.Step(1.0f);
    EXPECT_EQ(steps, 2);
    EXPECT_TRUE(timer.IsCompleted());
    // The held clock is shared by the whole process, so later tests would see it too.
    Engine::Clock::Reset();
}
