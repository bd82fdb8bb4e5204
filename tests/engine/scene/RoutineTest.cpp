/*
 * Checks when coroutines go on within a frame and what ends them. The routines write words into
 * the shared Events, tests advance the world with Step, and TakeEvents shows which words came in
 * that frame. A routine belongs to the behaviour that started it, so the tests also switch off or
 * destroy that host, from outside and from within the routine.
 */
#include "engine/scene/Routine.h"

#include <gtest/gtest.h>

#include "tests/engine/scene/Recorder.h"

namespace Engine {

struct Routines : testing::Test, WorldFixture {
    struct Host : Behaviour { };

    // The member hides the class of the same name, so the type has to be written as "struct Host"
    // from here on.
    Host& Host = World.Create<struct Host>("Host");

    static Routine Story()
    {
        // This comes before the first wait, so it is written while StartRoutine is still running.
        Events.push_back("began");
        co_await NextFrame{};
        Events.push_back("frame");
        co_await Seconds{0.25f};
        Events.push_back("seconds");
        co_await EndOfFrame{};
        Events.push_back("end");
        co_await Until{[] { return true; }};
        Events.push_back("until");
    }
    static Routine Outer()
    {
        co_await Inner();
        Events.push_back("outer");
    }
    static Routine Inner()
    {
        co_await NextFrame{};
        Events.push_back("inner");
    }
};

TEST_F(Routines, GoOnWhenTheirWaitIsOverAndNeverInsideTheStart)
{
    // The bar marks drawing, so words after it came at the end of the frame.
    World.At(FramePhase::Draw).Add([] { Events.push_back("|"); });
    const Routine story = Host.StartRoutine(Story());
    EXPECT_EQ(TakeEvents(), "began");
    // The 0.25 s begin in the first frame. The next steps bring 0.1, 0.2 and 0.3 s, so "seconds"
    // comes in the fourth frame. Until waits for the next frame even though its condition is true
    // at once.
    for (const char* expected : {"frame |", "|", "|", "seconds | end", "until |", "|"}) {
        EXPECT_TRUE(story.IsRunning() || std::string_view(expected) == "|");
        World.Step(0.1f);
        EXPECT_EQ(TakeEvents(), expected);
    }
    EXPECT_FALSE(story.IsRunning());
}

TEST_F(Routines, StartedInAFrameWaitForTheNextOne)
{
    // The flag lives in the lambda and lets only the first frame start the routine.
    World.At(FramePhase::Pointer).Add([this, started = false]() mutable {
        if (!std::exchange(started, true))
            Host.StartRoutine(Outer());
    });
    World.Step(0.1f);
    EXPECT_EQ(TakeEvents(), "");
    World.Step(0.1f);
    EXPECT_EQ(TakeEvents(), "inner outer");
}

TEST_F(Routines, EndWithTheirObject)
{
    using End = void (*)(struct Host&);
    const std::pair<const char*, End> ends[] = {
        {"deactivated", [](struct Host& host) { host.Owner()->SetActive(false), host.Owner()->SetActive(true); }},
        {"destroyed", [](struct Host& host) { host.Owner()->DestroyNow(); }},
        {"behaviour destroyed", [](struct Host& host) { host.DestroyNow(); }},
        {"stopped", [](struct Host& host) { host.StopRoutines(); }},
    };
    for (const auto& [name, end] : ends) {
        SCOPED_TRACE(name);
        // Each case needs a new host, since some of the ways to end it destroy it.
        auto& host = World.Create<struct Host>("Host");
        const auto held = std::make_shared<int>();
        // The lambda is handed over uncalled. Its captures live in the lambda and not in the
        // coroutine, so it has to be kept as long as the routine runs.
        const Routine routine = host.StartRoutine([held]() -> Routine {
            const auto isReleased = [held] { return *held > 0; };
            co_await Until{isReleased};
            Events.push_back("went on");
        });
        World.Step(0.1f);
        end(host);
        EXPECT_FALSE(routine.IsRunning());
        *held = 1;
        // The condition is true by now, so a routine that was still alive would write "went on".
        World.Step(0.1f);
        EXPECT_EQ(TakeEvents(), "");
        // Only the test's own pointer is left, which shows that the routine and its captures have
        // been released.
        EXPECT_EQ(held.use_count(), 1);
    }
    Host.Owner()->SetActive(false);
    // On an inactive host a routine does not even run up to its first wait, so "began" is missing.
    EXPECT_FALSE(Host.StartRoutine(Story()).IsRunning());
    EXPECT_EQ(TakeEvents(), "");
}

TEST_F(Routines, RunOnToTheirNextWaitWhenStoppedFromInside)
{
    Routine own;
    const auto stopInside = [&](bool byObject) -> Routine {
        co_await NextFrame{};
        // A running coroutine cannot be cut off in the middle. It goes on to its next wait and
        // ends there.
        byObject ? Host.Owner()->DestroyNow() : own.Stop();
        Events.push_back("last words");
        co_await NextFrame{};
        Events.push_back("ghost");
    };
    // Destroying the host's object comes last, because the first case still needs it.
    for (const bool byObject : {false, true}) {
        own = Host.StartRoutine(stopInside(byObject));
        World.Step(0.1f);
        World.Step(0.1f);
        EXPECT_EQ(TakeEvents(), "last words");
    }
}

TEST_F(Routines, StopThoseTheyWaitFor)
{
    Routine outer;
    const auto innermost = [&]() -> Routine {
        co_await NextFrame{};
        // The innermost of three nested routines stops the outermost while it is running itself.
        // It may finish up to its next wait, but neither of the two waiting for it goes on.
        outer.Stop();
        Events.push_back("last words");
        co_await NextFrame{};
        Events.push_back("ghost");
    };
    // The text is only a reference into the frame of the outer routine, so that frame must outlive
    // this one.
    const auto inner = [&](const std::string& text) -> Routine {
        co_await innermost();
        Events.push_back(text);
    };
    outer = Host.StartRoutine([&]() -> Routine {
        const std::string text(40, 'x');
        co_await inner(text);
        Events.push_back(text);
    });
    World.Step(0.1f);
    World.Step(0.1f);
    EXPECT_EQ(TakeEvents(), "last words");
}

TEST_F(Routines, MayThrowWithoutHarmToOthers)
{
    Host.StartRoutine([]() -> Routine {
        co_await NextFrame{};
        throw std::runtime_error("broken");
    });
    Host.StartRoutine(Inner());
    World.Step(0.1f);
    EXPECT_EQ(TakeEvents(), "inner");
    // The exception ends its own routine and leaves one line in the log.
    EXPECT_EQ(Logged.size(), 1u);
}

} // namespace Engine
