#include "app/FrameLoop.h"

#include <algorithm>
#include <chrono>
#include <malloc.h>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/device/Application.h"
#include "engine/scene/World.h"
#include "engine/view/Display.h"
#include "engine/view/Graphics.h"
#include "resources/PackagedContent.h"

using namespace Engine;

namespace {

constexpr float FRAME = 1.0f / 60.0f; ///< of those that nobody waits for
/// What physics can follow. Whoever was called away finds the ball, and the time left for a throw, as they were.
constexpr float LONGEST_FRAME = World::MAX_PHYSICS_STEPS * Clock::FIXED_STEP_SECONDS;

/// A new scene leaves pictures of the old one on the card, and what loading took free in the middle of the memory. All
/// that goes back to the system once the new scene is seen.
class Leftovers final : public Object {
public:
    explicit Leftovers(World& world) { world.SceneLoaded.Add({*this, &Leftovers::Expect}); }

    void ClearUp()
    {
        if (_frames == 0 || --_frames > 0)
            return;
        Graphics::ForgetUnused();
        PackagedContent::Instance().LetGoOfMemory();
        malloc_trim(0);
    }

private:
    static constexpr int FRAMES_UNTIL_SEEN = 60;

    void Expect(Scene& /*scene*/, LoadMode /*mode*/)
    {
        Graphics::ForgetUnused();
        _frames = FRAMES_UNTIL_SEEN;
    }

    int _frames = 0; ///< until then
};

} // namespace

void RunFrames(World& world, Display* display)
{
    using SteadyClock = std::chrono::steady_clock;
    constexpr SteadyClock::duration SECOND = std::chrono::seconds(1); // counted in seconds, a part of one would be none
    Leftovers leftovers(world);
    auto last = SteadyClock::now();
    while (!App().QuitRequested) {
        if (display)
            display->ReadEvents();
        const auto now = SteadyClock::now();
        world.Step(std::min(std::chrono::duration<float>(now - last).count(), LONGEST_FRAME));
        last = now;
        if (display)
            display->Present();
        leftovers.ClearUp();
        if (App().VerticalSync == 0)
            std::this_thread::sleep_until(now + SECOND / std::max(App().TargetFrameRate, 1));
    }
    world.Quit();
}

void SkipSeconds(World& world, float seconds)
{
    for (float passed = 0.0f; passed < seconds; passed += FRAME)
        world.Step(FRAME);
}

bool RunFramesUntil(World& world, const std::function<bool()>& isDone)
{
    constexpr int MAX_FRAMES = 60 * 60;
    for (int frame = 0; frame < MAX_FRAMES && !isDone(); ++frame) {
        world.Step(FRAME);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return isDone();
}
