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

constexpr float FRAME = 1.0f / 60.0f; ///< The length of a frame, in seconds, when game time is skipped.
/// Physics can follow no longer frame. A player who was called away finds the ball, and the time left for a throw, as
/// they were.
constexpr float LONGEST_FRAME = World::MAX_PHYSICS_STEPS * Clock::FIXED_STEP_SECONDS;

/// Gives memory back to the system once a new scene is seen: the old scene leaves pictures on the card, and loading
/// leaves gaps in the middle of the memory.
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

    int _frames = 0; ///< The frames until the new scene is seen.
};

} // namespace

void RunFrames(World& world, Display* display)
{
    using SteadyClock = std::chrono::steady_clock;
    // This is a duration of the clock's own unit, as a part of a second would be none if it were counted in seconds.
    constexpr SteadyClock::duration SECOND = std::chrono::seconds(1);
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
    using std::chrono::steady_clock;
    const auto end = steady_clock::now() + std::chrono::minutes(2);
    while (!isDone()) {
        if (steady_clock::now() > end)
            return false;
        world.Step(FRAME);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return true;
}
