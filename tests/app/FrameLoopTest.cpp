#include "app/FrameLoop.h"

#include <chrono>

#include <gtest/gtest.h>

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
    EXPECT_GE(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(50));
}
