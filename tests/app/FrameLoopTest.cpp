/*
 * Runs the real frame loop on small worlds whose end-of-frame callbacks count the frames and call
 * Quit to end it. One test measures real time, the other the game's own clock.
 */
#include "app/FrameLoop.h"

#include <chrono>
#include <thread>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/device/Application.h"
#include "engine/scene/World.h"

using namespace Engine;

TEST(FrameLoop, WaitsBetweenFrames)
{
    World world;
    App().TargetFrameRate = 100;
    int frames = 0;
    world.At(FramePhase::EndOfFrame).Add([&] {
        if (++frames == 5)
            App().Quit();
    });
    const auto start = std::chrono::steady_clock::now();
    RunFrames(world, nullptr);
    EXPECT_EQ(frames, 5);
    // Five frames at 100 a second take 10 ms each.
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(50));
}

TEST(FrameLoop, StandsStillWhileThePlayerIsCalledAway)
{
    World world;
    Clock::Reset();
    // The application outlives a test, so a Quit from the test before would still stand here.
    App().QuitRequested = false;
    int frames = 0;
    world.At(FramePhase::EndOfFrame).Add([&] {
        if (++frames == 1)
            std::this_thread::sleep_for(std::chrono::seconds(2));
        else
            App().Quit();
    });
    RunFrames(world, nullptr);
    EXPECT_EQ(frames, 2);
    EXPECT_LT(Clock::Time(), 1.0f);
}
