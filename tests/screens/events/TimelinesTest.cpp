/*
 * Steps the world in frames of a hundredth of a second and measures how long the animations of the
 * tower, the lava and the wheel take. The fixture shows a window, gives it some frames to settle
 * and then counts frames until a condition holds. Times are compared with a tolerance, and waits
 * that follow each other are measured from the end of the one before, not from the start of the
 * animation.
 */
#include "model/events/LavaEvent.h"
#include "screens/events/EventModule.h"
#include "screens/events/lava/LavaEventWindows.h"
#include "screens/events/towers/PVEIngameTowerController.h"
#include "screens/events/towers/PVEMatchModule.h"
#include "screens/events/wheel/WheelController.h"
#include "screens/events/wheel/WheelOfFortuneWindow.h"
#include "tests/screens/progress/ProgressTest.h"

using namespace UISystem;
using namespace Shared::Messages;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages;

namespace {

constexpr float FRAME = 0.01f;

/// Measures how long the player watches, and what is seen when.
class EventTimelinesTest : public ProgressTest {
protected:
    template <class Window>
    void Show(const std::shared_ptr<Window>& window)
    {
        WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
        Run->Frames(20);
    }
    /// Runs until the condition holds, 20 seconds at most, and gives the seconds.
    template <class Condition>
    float SecondsUntil(Condition isSo)
    {
        int frames = 0;
        // The condition is asked before each step, so one that already holds gives 0 seconds. One
        // that never holds gives 20, which is far from the times expected here.
        for (; frames < 2000 && !isSo(); ++frames)
            Run->World.Step(FRAME);
        return static_cast<float>(frames) * FRAME;
    }
};

} // namespace

TEST_F(EventTimelinesTest, TheClimbOfATower)
{
    Gameplay::PVEMatchModule match(Services().PlayerData());
    const auto level = std::make_shared<Configs::PVELevel>();
    for (int floor = 0; floor < 3; ++floor)
        level->Frames.push_back(std::make_shared<Configs::PVEFrame>());
    match.Setup(1, "step", level, /*isFirstPlay=*/true, Gameplay::HSVTowerType::Blue);
    const auto tower = std::make_shared<PVEIngameTowerController>(Services(), match);
    Show(tower);
    tower->SetupTower();

    // The steps share one tower and build on each other: the floor that is lost comes after the
    // one that was won, and the rewind plays that floor again.
    const struct {
        const char* Name;
        std::function<void()> Play;
        float Seconds;
    } steps[] = {
        {"the player comes", [&] { tower->StartTower(); }, 2.1f},
        {"a floor is won", [&] { tower->CompleteFrame(1); }, 3.2f},
        {"the next one is lost", [&] { tower->FailFrame(1, /*isLeaved=*/false); }, 3.95f},
        {"it is played again", [&] { tower->RewindTower(1); }, 2.05f},
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.Name);
        bool isEnded = false;
        // Set before the step is played, so that an early end is not missed.
        tower->OnAnimationEnded = [&] { isEnded = true; };
        step.Play();
        EXPECT_NEAR(SecondsUntil([&] { return isEnded; }), step.Seconds, 0.1f);
    }
    tower->CompleteTower();
    const auto& view = *tower->LocalView();
    // The fireworks are due 3.2 + 0.8 = 4.0 seconds after the tower is completed.
    EXPECT_NEAR(SecondsUntil([&] { return view._fX_Fireworks->IsActive(); }), 3.2f + 0.8f, 0.1f);
    // The button is due 3.4 + 3.15 = 6.55 seconds after the completion. 4.0 of them went by in the
    // wait above, which leaves 2.55.
    EXPECT_NEAR(SecondsUntil([&] { return view._btnCollect->Enable(); }), 3.4f + 3.15f - 4.0f, 0.15f);
}

TEST_F(EventTimelinesTest, TheWayOverTheLava)
{
    // No other player is left, so that chance plays no part.
    const auto event = std::make_shared<Models::PlayerSharedLavaEvent>();
    event->State = LavaEvent::LavaEventState::Started;
    event->MaxGames = 8;
    event->CurrentStage = std::make_shared<LavaEvent::LavaEventStage>();
    event->PreviousStage = std::make_shared<LavaEvent::LavaEventStage>();
    event->PreviousStage->GameOrder = 1;
    event->PreviousStage->Players = 4;
    event->CurrentStage->GameOrder = 2;
    event->CurrentStage->Players = 1;
    // The event has to be in the player data before the window is made and shown, as the jump
    // leads from its previous stage to its current one.
    Change(event);
    const auto window = std::make_shared<LavaEventMainWindowController>(Services());
    Show(window);
    window->PlayJumpAnimation();
    const auto& view = *window->LocalView();
    const auto* blast = view.Owner()->FindChild("StageHolder")->FindChild("ObjExplosionHolder");
    ASSERT_TRUE(blast);
    EXPECT_NEAR(SecondsUntil([&] { return blast->IsActive(); }), 1.3f, 0.05f) << "a jump, a rest, a short breath";
    // Counted from the blast, so the button appears about 2.6 seconds after the jump began.
    EXPECT_NEAR(SecondsUntil([&] { return view._btnClose->Owner()->IsActive(); }), 1.3f, 0.05f) << "the stairs fall";
}

TEST_F(EventTimelinesTest, TheTurnOfTheWheel)
{
    const auto window = std::make_shared<WheelOfFortuneController>(Services());
    Show(window);
    auto& wheel = *window->LocalView()->Wheel;
    bool isEnded = false;
    const Engine::Action<> onEnded([&] { isEnded = true; });
    struct Turn {
        int Prize;
        int FramesToAnswer;
        float Seconds;
    };
    // Faster for 0.3 seconds, on for 3 and up to one turn more, slower for 1.5. Only a late answer makes it longer.
    for (const auto& [prize, framesToAnswer, expected] : {Turn{0, 0, 4.8f}, Turn{3, 80, 4.8f}, Turn{9, 600, 7.6f}}) {
        SCOPED_TRACE(prize);
        isEnded = false;
        // The same wheel rolls for each case, so the handler of the turn before is removed and the
        // end is told once.
        wheel.OnRollEnded.Clear();
        wheel.OnRollEnded.Add(onEnded);
        wheel.Roll();
        int frames = 0;
        // The counter goes up with each question, so exactly framesToAnswer frames pass: 80 make
        // 0.8 seconds, 600 make 6. With 0 no frame passes and the wheel has not yet moved.
        float seconds = SecondsUntil([&, answer = framesToAnswer] { return frames++ == answer; });
        EXPECT_EQ(wheel.TurnedAngle() > 0.0f, framesToAnswer > 0) << "it turns at once";
        wheel.StopAt(prize);
        seconds += SecondsUntil([&] { return isEnded; });
        // An answer after 0.8 seconds falls within the 0.3 + 3 + 1.5 = 4.8 that the turn takes
        // anyway. One after 6 seconds finds the wheel still turning and leaves about 1.6 to come
        // to rest.
        EXPECT_NEAR(seconds, expected, 0.3f);
        // Prizes lie 36 degrees apart, so prize 3 rests at 108 and prize 9 at 324, whatever the
        // number of full turns.
        EXPECT_NEAR(std::fmod(wheel.TurnedAngle(), 360.0f), 36.0f * static_cast<float>(prize), 0.1f);
    }
}
