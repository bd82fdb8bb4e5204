/*
 * Plays matches with a simulated finger and checks what the slingshot, the ball, the clock and the
 * effects do. The fixture first brings a client to the main menu. The tests then begin a practice,
 * a tower or a full match, often wait until MayThrow() holds, and often call Pull(), which leaves
 * the finger down, so that the test decides when to lift it. Moments within a turn are reached by
 * counting frames. Input and the record of sounds are shared state, which has to be reset between
 * rounds.
 */
#include "app/states/MatchState.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/ObjectHolder.h"
#include "lane/control/SlingshotModule.h"
#include "lane/prediction/TrajectoryPredictionRenderer.h"
#include "match/pve/PVEGameStateMachine.h"
#include "model/match/Constants.h"
#include "screens/match/InGameController.h"
#include "screens/match/hud/EffectHolders.h"
#include "screens/match/hud/FamePointFXHolder.h"
#include "screens/system/BaseAlertWindowController.h"
#include "screens/system/SettingsController.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/app/PlayedMatch.h"
#include "tools/tour/Player.h"

using Gameplay::SlingshotMode;
using namespace UISystem;

namespace {

/// Gives each test a player who plays with a finger alone.
class HandTest : public CoreLoopTest {
protected:
    HandTest()
        : CoreLoopTest({.Events = true})
    {
        // Input is shared by the whole program, so a finger left down by one test would still
        // press in the next.
        Engine::Input::Reset();
    }

    static constexpr float FRAME = 0.05f; ///< The seconds of a frame, as in `ClientRun`.

    const Gameplay::ObjectHolder* Lane() { return Run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>(); }
    /// Gives the screen of either kind of match, or null while there is none.
    static IInGameController* Hud()
    {
        // The pointer owns nothing, so the helpers ask for the screen anew each time instead of
        // keeping it.
        if (const auto hud = ClientRun::Find<InGameController>())
            return hud.get();
        return ClientRun::Find<PVEInGameController>().get();
    }
    // Hud() is asked first because the rest dereferences it. A throw force of zero means that the
    // ball has not been thrown yet.
    bool MayThrow()
    {
        return Hud() && Hud()->SlingshotModule().Owner()->IsActive() && Hud()->BallSelectMenu().Owner()->IsActive()
            && Lane()->Ball->ThrowForce() == Engine::Vector3();
    }
    SlingshotMode Mode() { return Hud()->SlingshotModule().Mode().Get(); }

    void BeginPractice()
    {
        Run.Menu().OnPracticeStart.Raise(1, "");
        ASSERT_TRUE(Run.Run([&] { return MayThrow(); })) << Log.Text();
    }
    /// Begins a tower whose first floor must be cleared within this time.
    void BeginTower(float seconds)
    {
        Run.Menu().OnPVELevelStart.Raise(1, "fame_1_1", "tower_1_1_1");
        ASSERT_TRUE(Run.RunUntil(CoreLoopState::PVEGame)) << Log.Text();
        // Gives null until the match runs as a tower. The reference cast throws in a state that is
        // not a match, so the PVEGame state must be reached first.
        const auto tower = [&] {
            return dynamic_cast<Gameplay::PVEGameStateMachine*>(
                dynamic_cast<Client::CoreLoop::MatchState&>(*Run.Machine->CoreLoopState()).Match());
        };
        ASSERT_TRUE(Run.Run([&] { return tower() != nullptr; })) << Log.Text();
        // Set before the wait below, so the time is in place when the ball can be thrown.
        // Fractions of a second are cut off.
        tower()->PVEMatchModule().CurrentFrame()->FrameTime = static_cast<int32_t>(seconds);
        ASSERT_TRUE(Run.Run([&] { return MayThrow(); })) << Log.Text();
    }

    /// Pulls the ball far enough to throw, and rests the finger. This takes `PULL_FRAMES`, 3 of them for the pull.
    void Pull(int framesAfterChoice = PULL_FRAMES - 3)
    {
        Hud()->BallSelectMenu().SelectBall(0);
        Run.Frames(framesAfterChoice);
        // Finds the pixel of a spot on the lane, so the pull is equally long on the lane whatever
        // the size of the screen.
        const auto onScreen = [&](float z) {
            return static_cast<Engine::Vector2>(Lane()->InGameCamera->WorldToScreenPoint({0.0f, 0.1f, z}));
        };
        // Taken before the touch begins, so a camera that moves during the pull cannot shift the
        // target.
        const Engine::Vector2 pulled = onScreen(-0.7f);
        Engine::Input::BeginTouch(1, onScreen(0.0f));
        Run.Frames(1);
        Engine::Input::MoveTouch(1, pulled);
        Run.Frames(2);
    }
    // 37 frames after the choice, 1 after the touch and 2 after the move. A test that counts down
    // a turn subtracts this sum.
    static constexpr int PULL_FRAMES = 40;

    /// Rests the finger as a real one does, which is never quite still.
    void Rest()
    {
        // The place is read once, so the steps do not add up: the finger is 1 to the right on even
        // frames and back on odd ones, and ends where it began after frame 19.
        const Engine::Vector2 place = Engine::Input::PointerPosition();
        for (int frame = 0; frame < 20; ++frame) {
            Engine::Input::MoveTouch(1, place + Engine::Vector2{frame % 2 ? 0.0f : 1.0f, 0.0f});
            Run.Frames(1);
        }
    }

    void SetUp() override { ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text(); }

    ClientRun Run;
};

} // namespace

TEST_F(HandTest, ABallLetGoBeforeTheTimeEndsCountsAndAPullEndsWithIt)
{
    constexpr float TURN = Shared::Messages::Constants::TURN_DURATION;
    for (const bool isTower : {false, true})
        for (const bool isLetGo : {true, false}) {
            SCOPED_TRACE(isTower ? "tower" : "match");
            SCOPED_TRACE(isLetGo ? "let go in the last moment" : "held too long");
            Run.Frames(20);
            if (isTower)
                BeginTower(TURN);
            else
                BeginPractice();
            // Otherwise the roll of an earlier round would count as heard in this one.
            Engine::Audio::ForgetStarted();
            Pull();
            // Pull() has used 40 frames of the turn, so this stops two frames before its end, and
            // the three frames below cross it.
            Run.Frames(static_cast<int>(TURN / FRAME) - PULL_FRAMES - 2);
            ASSERT_EQ(Mode(), SlingshotMode::Aim);
            if (isLetGo)
                Engine::Input::EndTouch(1);
            Run.Frames(3);
            EXPECT_EQ(Mode(), isLetGo ? SlingshotMode::Swing : SlingshotMode::None);
            Run.Frames(20);
            EXPECT_EQ(Lane()->Ball->ThrowForce() != Engine::Vector3(), isLetGo);
            EXPECT_EQ(ClientRun::WasHeard("Sounds/BallRollOnLane"), isLetGo);
            // In the rounds without a release the finger is still down here, and the next round
            // begins with a new touch.
            Engine::Input::Reset();
            Run.Machine->SwitchState(CoreLoopState::Loading);
            ASSERT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
        }
}

TEST_F(HandTest, APullMayBeginWhileTheBallRollsToItsPlace)
{
    Run.Frames(20);
    BeginPractice();
    Run.Frames(40);
    // Only 4 frames, or 0.2 seconds, pass between choice and touch, instead of the usual 37.
    Pull(/*framesAfterChoice=*/4);
    Run.Frames(20);
    EXPECT_EQ(Mode(), SlingshotMode::Aim);
    Engine::Input::EndTouch(1);
    Run.Frames(20);
    EXPECT_NE(Lane()->Ball->ThrowForce(), Engine::Vector3());
}

TEST_F(HandTest, AHandOnTheKeyboardLeavesThePlayerAtTheLane)
{
    ProjectConfiguration::Instance().UserDebugUIEnable = false;
    Engine::Input::SetHasKeyboard(true);
    Run.Frames(20);
    BeginPractice();
    for (const Engine::Key key : {Engine::Key::A, Engine::Key::S}) {
        Engine::Input::Press(key);
        Run.Frames(2);
        Engine::Input::Release(key);
    }
    Pull();
    EXPECT_EQ(Mode(), SlingshotMode::Aim);
}

TEST_F(HandTest, FollowersOfAStrongPullStayWithTheBallThatIsLetGo)
{
    Run.Frames(20);
    PlayedMatch match(Run);
    ASSERT_TRUE(match.Start()) << Log.Text();
    ASSERT_TRUE(Run.Run([&] { return match.Match() && match.IsPlayersTurn() && MayThrow(); })) << Log.Text();
    Pull();
    const auto* toss = ClientRun::Find<InGameController>()->FamePointFXHolder().Owner()->FindChild("Toss/Thumbs");
    const auto& followers = *toss->FindBehaviour<Engine::ParticleSystem>();
    EXPECT_GT(followers.EmissionRate, 1.0f);
    Engine::Input::EndTouch(1);
    // The pull started at z = 0, so past 0.5 the ball is on its way.
    ASSERT_TRUE(Run.Run([&] { return Lane()->Ball->Owner()->Position().z > 0.5f; })) << Log.Text();
    EXPECT_GT(followers.EmissionRate, 1.0f);
}

TEST_F(HandTest, NoBallIsOfferedWhenTheTimeIsUp)
{
    constexpr float CLOSING = 0.6f; // seconds
    const Player player(Run.World, "");
    for (const bool isChosen : {false, true}) {
        SCOPED_TRACE(isChosen ? "chosen" : "not chosen");
        Run.Frames(20);
        BeginPractice();
        const auto isOffered = [&] { return player.Find("BallButtons1") || player.Find("BtnBallSelect"); };
        if (isChosen)
            Hud()->BallSelectMenu().SelectBall(0);
        Run.Frames(40);
        EXPECT_TRUE(isOffered());
        // The 0.6 seconds add 12 frames to the turn, and the 40 already run are taken off.
        Run.Frames(static_cast<int>((Shared::Messages::Constants::TURN_DURATION + CLOSING) / FRAME) - 40);
        EXPECT_FALSE(isOffered());
        EXPECT_TRUE(Run.World.FindBehaviour<Gameplay::TrajectoryPredictionRenderer>()->Positions().empty());
        Run.Machine->SwitchState(CoreLoopState::Loading);
        ASSERT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    }
}

TEST_F(HandTest, TheClockRunsAsLongAsTheTime)
{
    Run.Frames(20);
    BeginPractice();
    const auto hud = ClientRun::Find<InGameController>();
    const auto* clock = hud->View()->Owner()->FindChild("InGameAnimator/Top/PlayerMonitor/PlayerSlot/Face/TimerLbl");
    const auto isAtNothing = [label = clock->FindBehaviour<Engine::Label>()] { return label->Text() == "00:00"; };
    const auto isTold = [&] { return hud->GameResultFXHolder().Owner()->FindChild("FxTimeOut")->IsActive(); };
    float leftOver = 0.0f, silence = 0.0f; // seconds
    // Each frame adds 0.05 seconds to at most one sum: to the first while the label reads 00:00
    // before the turn ends, to the second from the end of the turn until the message shows. The
    // sums are right as long as the condition is asked once a frame.
    ASSERT_TRUE(Run.Run([&] {
        const bool isOver = hud->GameResultFXHolder().IsTurnTimeEnded;
        leftOver += !isOver && isAtNothing() ? FRAME : 0.0f;
        silence += isOver ? FRAME : 0.0f;
        return isTold();
    })) << Log.Text();
    // One frame at 00:00 passes, while two make 0.1 and fail.
    EXPECT_LT(leftOver, 0.1f);
    EXPECT_LT(silence, 0.8f);
}

TEST_F(HandTest, LuckFellsNoPinForWhoeverDoesNotThrow)
{
    Run.Frames(20);
    Run.Menu().OnPracticeStart.Raise(1, "");
    const PlayedMatch match(Run);
    ASSERT_TRUE(Run.Run([&] { return match.Match() && Hud(); })) << Log.Text();
    auto& effects = match.Match()->ExtraEffectHelper();
    // With luck certain and the other two chances at zero, a pin that falls would be the work of
    // luck, as nobody throws.
    effects.OverrideCriticalChance(0.0f);
    effects.OverrideFocusChance(0.0f);
    effects.OverrideLuckChance(1.0f);
    ASSERT_TRUE(Run.Run([&] { return match.Is(PlayedMatch::InGameState::Score); })) << Log.Text();
    EXPECT_EQ(Lane()->PinHolder->PinsUpCount(), Shared::Messages::Constants::PIN_COUNT);
}

TEST_F(HandTest, TheSamePullIsAsStrongWhoeverBeganTheMatch)
{
    PlayedMatch match(Run);
    std::map<bool, float> powers; // The powers by whether the player began.
    while (powers.size() < 2) { // Chance decides who begins.
        Run.Frames(20);
        ASSERT_TRUE(match.Start()) << Log.Text();
        ASSERT_TRUE(Run.Run([&] { return match.Is(PlayedMatch::InGameState::Turn); })) << Log.Text();
        // Must be read at the first turn. The wait below may last until the second, when the
        // answer is yes either way.
        const bool isPlayerFirst = match.IsPlayersTurn();
        ASSERT_TRUE(Run.Run([&] { return match.IsPlayersTurn() && MayThrow(); })) << Log.Text();
        Pull();
        ASSERT_EQ(Mode(), SlingshotMode::Aim);
        Rest();
        // A repeated order overwrites its earlier power, so the loop goes on until both keys
        // exist.
        powers[isPlayerFirst] = Hud()->SlingshotModule().SpeedProgress().Get();
        Engine::Input::Reset();
        ASSERT_TRUE(Run.Press<InGameController>("SettingsBtn")) << Log.Text();
        ASSERT_TRUE(Run.Press<SettingsController>("BtnLeaveMatch")) << Log.Text();
        ASSERT_TRUE(Run.Press<BaseAlertWindowController>("Leave")) << Log.Text();
        ASSERT_TRUE(Run.Run(&PlayedMatch::IsResultShown)) << Log.Text();
        ASSERT_TRUE(match.Leave()) << Log.Text();
    }
    EXPECT_NEAR(powers[true], powers[false], 0.005f);
}

TEST_F(HandTest, ACriticalThrowIsToldWhenTheBannerHasGone)
{
    Run.Frames(20);
    Run.Menu().OnPracticeStart.Raise(1, "");
    const PlayedMatch match(Run);
    ASSERT_TRUE(Run.Run([&] { return match.Match() && Hud(); })) << Log.Text();
    match.Match()->ExtraEffectHelper().OverrideCriticalChance(1.0f);
    const auto hud = ClientRun::Find<InGameController>();
    const Engine::SceneObject* word = hud->ExtraEffectFXHolder().Owner()->FindChild("FxCritical");
    ASSERT_TRUE(word);
    ASSERT_TRUE(Run.Run([&] { return word->IsActive(); })) << Log.Text();
    // Checked as soon as the word is seen, so a banner that still overlaps it fails the test.
    EXPECT_FALSE(hud->TurnNotifier().Owner()->IsActive());
}
