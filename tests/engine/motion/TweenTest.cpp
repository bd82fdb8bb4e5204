/*
 * Runs tweens and timelines on one object and compares where it stands and which words the
 * callbacks have told. A tween starts by itself once it is made, unless it is paused or handed to
 * a timeline, which then runs its tweens, calls, waits and inner timelines on its own time. The
 * world's frames, scaled by the clock, drive them, while Restart, Rewind and Complete show their
 * effect without waiting for a frame.
 */
#include "engine/motion/Tween.h"

#include <string>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/scene/World.h"

using namespace Engine;

namespace {

struct Stage : testing::Test {
    Engine::World World;
    SceneObject& Thing = World.Create("Thing");
    std::string Told;

    // The callback owns its word but reaches Told through the fixture, so it must not be called
    // after the test has ended. The space behind the word lets several be compared as one string.
    Action<> Say(std::string word)
    {
        return [this, word = std::move(word)] { Told += word + " "; };
    }
    float X() const { return Thing.LocalPosition().x; }
    void Frames(int count, float seconds = 0.1f)
    {
        for (int i = 0; i < count; ++i)
            World.Step(seconds);
    }
};

using TweenTest = Stage;
using TimelineTest = Stage;

} // namespace

TEST_F(TweenTest, TakesItsStartWhenItStartsAndArrivesExactly)
{
    Thing.SetLocalPosition({5.0f, 0.0f, 0.0f});
    LocalMoveXTo(Thing, 9.1f, 0.4f)->SetEase(Ease::Linear).SetDelay(0.2f).OnCompleted(Say("there"));
    // The start is read when the delay is over, so this position counts and not the 5. After 0.4 s
    // the tween has run for 0.2 s, half its way: 1.1 + 0.5 * 8 = 5.1.
    Thing.SetLocalPosition({1.1f, 7.0f, 0.0f});
    Frames(1);
    EXPECT_EQ(X(), 1.1f) << "the delay";
    Frames(3);
    EXPECT_NEAR(X(), 5.1f, 1e-3f);
    EXPECT_EQ(Told, "");
    Frames(5);
    EXPECT_EQ(X(), 9.1f);
    EXPECT_EQ(Thing.LocalPosition().y, 7.0f);
    EXPECT_EQ(Told, "there ") << "once";
}

TEST_F(TweenTest, LeavesADestroyedObjectAlone)
{
    // Both pointers outlive the object, so the three calls have to notice that it is gone, write
    // nothing and keep the callbacks quiet.
    for (void (Tween::*play)() : {&Tween::Restart, &Tween::Rewind, &Tween::Complete}) {
        SceneObject& brief = World.Create("Brief");
        std::shared_ptr<Tween> kept = LocalMoveXTo(brief, 10.0f, 0.4f);
        const auto timeline = Timeline::Make();
        timeline->Append(LocalMoveXTo(brief, 20.0f, 0.4f));
        Frames(2);
        kept->OnCompleted(Say("completed")).OnRewound(Say("rewound"));
        brief.DestroyNow();
        Frames(1); // The object's memory is gone after this frame.
        (*kept.*play)();
        (*timeline.*play)();
        EXPECT_FALSE(kept->IsPlaying());
    }
    EXPECT_EQ(Told, "");
}

TEST_F(TweenTest, MayBeLetGoOfByItsOwnCallback)
{
    std::shared_ptr<Timeline> kept = Timeline::Make();
    // Resets the test's own pointer while Complete is still running, so something else has to keep
    // the timeline alive until that call returns.
    kept->AppendWait(1.0f).AppendCall([&] { kept.reset(); });
    kept->Pause();
    Frames(2);
    kept->Complete();
    EXPECT_FALSE(kept);
}

TEST_F(TweenTest, EasesByNameByCurveAndByTheCaller)
{
    const auto at = [&](const auto& setEase, int frames) {
        Thing.SetLocalPosition({});
        auto tween = LocalMoveXTo(Thing, 10.0f, 0.4f);
        setEase(*tween);
        Frames(frames);
        // Kill leaves the value where it stands, so X still reads the eased one, and the next call
        // gets the object to itself.
        tween->Kill();
        return X();
    };
    // At half the time out-quad gives 1 - 0.5 * 0.5 = 0.75 of the way, and in-cubic 0.5 * 0.5 *
    // 0.5 = 0.125.
    EXPECT_NEAR(at([](Tween&) { }, 2), 7.5f, 1e-3f) << "out-quad by default";
    EXPECT_NEAR(at([](Tween& tween) { tween.SetEase(Ease::InCubic); }, 2), 1.25f, 1e-3f);
    const auto flash = [](Tween& tween) { tween.SetEase(Ease::Flash, 2); };
    EXPECT_NEAR(at(flash, 2), 10.0f, 1e-3f) << "there at half the time";
    EXPECT_NEAR(at(flash, 4), 0.0f, 1e-3f) << "and back";
    EXPECT_NEAR(at([](Tween& tween) { tween.SetEase(Curve({{0.0f, 0.0f}, {0.5f, 1.4f}, {1.0f, 1.0f}})); }, 2), 14.0f,
                1e-2f);
    // The caller's function is given seconds, not a share, and has the last word even at the end:
    // 0.4 / 0.4 * 0.5 leaves the object at 5, with no jump to 10.
    float seen = 0.0f;
    EXPECT_NEAR(at(
                    [&](Tween& tween) {
                        tween.SetEase([&](float elapsed, float seconds) { return (seen = elapsed) / seconds * 0.5f; });
                    },
                    4),
                5.0f, 1e-3f);
    EXPECT_NEAR(seen, 0.4f, 1e-3f);
}

TEST_F(TweenTest, OneKeptIsUsedAgainWithOtherEnds)
{
    const auto press = ScaleTo(Thing, 0.9f, 0.2f);
    press->Pause();
    Frames(3);
    EXPECT_EQ(Thing.LocalScale(), Vector3::ONE) << "made without starting";

    for (const float from : {1.0f, 0.5f}) {
        press->From(Vector3::ONE * from).To(Vector3::ONE * 2.0f);
        // OnCompleted replaces the callback of the round before. If it added one, the second round
        // would tell the word twice.
        press->OnCompleted(Say("done")).Pause();
        press->Restart();
        Frames(1);
        EXPECT_GT(Thing.LocalScale().x, from);
        EXPECT_LT(Thing.LocalScale().x, 2.0f);
        Frames(2);
        EXPECT_EQ(Thing.LocalScale().x, 2.0f);
    }
    EXPECT_EQ(Told, "done done ");

    press->Restart();
    EXPECT_EQ(Thing.LocalScale().x, 0.5f) << "at once";
    press->Complete();
    EXPECT_EQ(Thing.LocalScale().x, 2.0f);
    // What is complete already tells nothing more.
    press->Complete();
    EXPECT_EQ(Told, "done done done ");
    press->OnRewound(Say("back")).Pause();
    press->Rewind();
    Frames(2);
    EXPECT_EQ(Thing.LocalScale().x, 0.5f);
    press->Restart();
    press->Kill();
    // Play does not revive a killed tween: it would reach its end within these frames and tell a
    // fourth "done".
    press->Play();
    Frames(3);
    EXPECT_EQ(Told, "done done done back ");
}

TEST_F(TweenTest, PlaysThereAndBackAndBackwards)
{
    const auto swing = LocalMoveXTo(Thing, 4.0f, 0.4f);
    swing->SetEase(Ease::Linear).SetLoops(-1, LoopKind::ThereAndBack);
    for (const float x : {1.0f, 2.0f, 3.0f, 4.0f, 3.0f, 2.0f, 1.0f, 0.0f, 1.0f}) {
        Frames(1);
        EXPECT_NEAR(X(), x, 1e-3f);
    }
    swing->Kill();
    Thing.SetLocalPosition({});
    const auto banner = LocalMoveXTo(Thing, 4.0f, 0.4f);
    banner->SetEase(Ease::Linear).OnRewound(Say("back"));
    Frames(5);
    // The fifth frame went past the end, but the time is held at 0.4 s, so the first step back
    // gives 3 and not 4.
    banner->PlayBackwards();
    Frames(1);
    EXPECT_NEAR(X(), 3.0f, 1e-3f);
    Frames(4);
    EXPECT_EQ(X(), 0.0f);
    EXPECT_EQ(Told, "back ");
}

TEST_F(TweenTest, RunsOnWhenSwitchedOffAndStopsWithItsObject)
{
    LocalMoveXTo(Thing, 1.0f, 0.2f)->OnCompleted(Say("there"));
    // A tween does not need its object to be active, only to exist. Destroying it below ends both
    // tweens without their callbacks.
    Thing.SetActive(false);
    Frames(3);
    EXPECT_EQ(X(), 1.0f);
    EXPECT_EQ(Told, "there ");
    LocalMoveXTo(Thing, 2.0f, 0.2f)->OnCompleted(Say("never"));
    LocalMoveTo(Thing, {2.0f, 2.0f, 2.0f}, 0.2f)->OnCompleted(Say("never"));
    Frames(1);
    Thing.DestroyNow();
    Frames(3);
    EXPECT_EQ(Told, "there ");
}

TEST_F(TweenTest, ShowsItsStartInTheFrameThatMadeIt)
{
    // A tween made in the middle of a frame shows its start there and takes no time from that
    // frame; otherwise the object would be seen at 0 first. The handler runs again in later
    // frames, and isDone keeps it to one tween.
    World.At(FramePhase::Pointer).Add([this, isDone = false]() mutable {
        if (!std::exchange(isDone, true))
            LocalMoveXTo(Thing, 1.0f, 0.2f)->From(-1.0f).SetEase(Ease::Linear);
    });
    for (const float x : {-1.0f, 0.0f, 1.0f}) {
        Frames(1);
        EXPECT_NEAR(X(), x, 1e-3f);
    }
}

TEST_F(TweenTest, GoesOnWhenItIsToldToPlayInEveryFrame)
{
    const auto move = LocalMoveXTo(Thing, 1.0f, 0.2f);
    for (int i = 0; i < 3; ++i) {
        // Play leaves a running tween alone. If it started over, the tween would not get beyond
        // 0.1 s of its 0.2 s.
        move->Play();
        Frames(1);
    }
    EXPECT_EQ(X(), 1.0f);
}

TEST_F(TweenTest, FollowsTheGamesClock)
{
    LocalMoveXTo(Thing, 1.0f, 0.4f)->SetEase(Ease::Linear);
    Clock::SetTimeScale(0.5f);
    Frames(2);
    // The scale belongs to no world, so it is put back before the test ends, or later tests would
    // run at half speed. Two frames at half speed are 0.1 s, a quarter of the way.
    Clock::SetTimeScale(1.0f);
    EXPECT_NEAR(X(), 0.25f, 1e-3f);
}

TEST_F(TimelineTest, TellsEverythingInItsOrderWhateverTheFrames)
{
    for (const float frame : {0.05f, 0.1f, 0.33f, 5.0f}) {
        SCOPED_TRACE(frame);
        Told.clear();
        Thing.SetLocalPosition({});
        const auto timeline = Timeline::Make();
        // Append puts a step at the end, and Join beside the one before. The first move ends at
        // 0.2 s, the joined one at 0.1 s, and the wait lasts until 0.3 s, where the last move
        // begins. A frame of 5 s passes all of this at once and must still tell it in order of
        // time.
        timeline->AppendCall(Say("begin"))
            .Append(LocalMoveXTo(Thing, 1.0f, 0.2f)->OnCompleted(Say("moved")))
            .Join(LocalMoveYTo(Thing, 1.0f, 0.1f)->OnCompleted(Say("raised")))
            .AppendWait(0.1f)
            .AppendCall(Say("waited"));
        // This tween begins where the first one ended, not where the object was when the tween was made.
        timeline->Append(LocalMoveXTo(Thing, 2.0f, 0.2f)->Relative().OnCompleted(Say("again")));
        timeline->InsertCall(0.4f, Say("between"));
        EXPECT_NEAR(timeline->Length(), 0.5f, 1e-6f);
        timeline->OnCompleted(Say("end"));
        Frames(static_cast<int>(0.7f / frame) + 2, frame);
        EXPECT_EQ(Told, "begin raised moved waited between again end ");
        EXPECT_EQ(X(), 3.0f);
    }
}

TEST_F(TimelineTest, MayBeMadeLongerLaterAndHoldOthers)
{
    const auto effects = Timeline::Make();
    effects->Append(LocalMoveXTo(Thing, 1.0f, 0.3f)).Pause();
    Frames(2);
    EXPECT_EQ(X(), 0.0f);

    const auto inner = Timeline::Make();
    inner->Append(LocalMoveYTo(Thing, 5.0f, 0.2f)).AppendCall(Say("inner"));
    // Once inserted, the inner timeline no longer runs by itself. The last move ends at 0.5 s,
    // which makes the outer one longer than the 0.3 s it had.
    effects->Insert(0.0f, inner).Insert(0.4f, LocalMoveZTo(Thing, 1.0f, 0.1f));
    effects->OnCompleted(Say("outer"));
    Frames(2);
    EXPECT_EQ(Thing.LocalPosition(), Vector3::ZERO) << "the inner one waits for the outer one";
    effects->Play();
    Frames(2);
    EXPECT_EQ(Told, "inner ");
    EXPECT_EQ(Thing.LocalPosition().y, 5.0f);
    Frames(4);
    EXPECT_EQ(Thing.LocalPosition(), Vector3(1.0f, 5.0f, 1.0f));
    EXPECT_EQ(Told, "inner outer ");
}

TEST_F(TimelineTest, LoopsWithItsCallsPausesAndRewinds)
{
    // The pin is solid for 0.3 s and a ghost for 0.3 s.
    const auto flash = Timeline::Make();
    flash->AppendCall(Say("solid")).Append(LocalMoveXTo(Thing, 1.0f, 0.1f)).AppendWait(0.2f);
    flash->AppendCall(Say("ghost")).Append(LocalMoveXTo(Thing, 0.5f, 0.1f)).AppendWait(0.2f);
    flash->SetLoops(-1).Pause();
    flash->Restart();
    // One round lasts 0.6 s. In 1.3 s the calls fall due at 0, 0.3, 0.6, 0.9 and 1.2 s, the last
    // one in the third round.
    Frames(13);
    EXPECT_EQ(Told, "solid ghost solid ghost solid ");
    flash->Pause();
    const float x = X();
    Frames(5);
    EXPECT_EQ(X(), x);
    flash->Rewind();
    EXPECT_EQ(X(), 0.0f);
    flash->Complete();
    EXPECT_EQ(Told, "solid ghost solid ghost solid ") << "what has no end has nothing to complete";
}

TEST_F(TimelineTest, GoesBackThroughOthersWithoutAWord)
{
    const auto inner = Timeline::Make();
    inner->AppendCall(Say("inner")).Append(LocalMoveXTo(Thing, 4.0f, 0.4f)->SetEase(Ease::Linear));
    const auto outer = Timeline::Make();
    // The inner timeline begins at 0.2 s, so after 0.5 s it has run for 0.3 s and x is 3. On the
    // way back its call is passed in silence, and playing forwards tells it again.
    outer->AppendWait(0.2f).Append(inner).OnRewound(Say("back"));
    Frames(5);
    EXPECT_NEAR(X(), 3.0f, 1e-3f);
    outer->PlayBackwards();
    Frames(1);
    EXPECT_NEAR(X(), 2.0f, 1e-3f);
    Frames(5);
    EXPECT_EQ(X(), 0.0f);
    EXPECT_EQ(Told, "inner back ");
    outer->Play();
    Frames(3);
    EXPECT_NEAR(X(), 1.0f, 1e-3f);
    EXPECT_EQ(Told, "inner back inner ");
}

TEST_F(TimelineTest, CallbacksMayStartChangeAndStopAnything)
{
    auto first = Timeline::Make();
    int rounds = 0;
    first->AppendWait(0.1f)
        .AppendCall([&] {
            // The call restarts the timeline it belongs to, twice. The third time it lets the last
            // wait run out, and the completion below starts a new tween and drops the timeline
            // that is calling it.
            if (++rounds < 3)
                first->Restart();
        })
        .AppendWait(0.1f);
    first->OnCompleted([&] {
        LocalMoveXTo(Thing, 1.0f, 0.1f)->OnCompleted(Say("new"));
        first->Kill();
        first.reset();
    });
    Frames(10);
    EXPECT_EQ(rounds, 3);
    EXPECT_EQ(Told, "new ");

    const auto gone = Timeline::Make();
    SceneObject& other = World.Create("Other");
    gone->Append(LocalMoveXTo(other, 1.0f, 0.1f)->OnCompleted(Say("never"))).AppendCall(Say("still"));
    // The move loses its object before the first frame. Its own callback stays silent, but the
    // timeline goes on to the call behind it.
    other.DestroyNow();
    Frames(3);
    EXPECT_EQ(Told, "new still ");
}

TEST_F(TimelineTest, CompleteTellsAllThatIsLeftOnce)
{
    const auto timeline = Timeline::Make();
    timeline->AppendCall(Say("a")).AppendWait(1.0f).AppendCall(Say("b")).Append(LocalMoveXTo(Thing, 3.0f, 1.0f));
    timeline->OnCompleted(Say("end"));
    Frames(2);
    // After 0.2 s only "a" has been told. Completing tells the rest in order and moves the object
    // to its end, and doing so again adds nothing.
    timeline->Complete();
    timeline->Complete();
    EXPECT_EQ(Told, "a b end ");
    EXPECT_EQ(X(), 3.0f);
}
