#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/scene/ObjectFile.h"
#include "foundation/quality/QualityManager.h"
#include "lane/ObjectHolder.h"
#include "lane/scene/CustomImageEffects.h"
#include "lane/unused/SceneEffects.h"
#include "tests/lane/GameLane.h"

using namespace Engine;
using namespace Gameplay;

namespace {

constexpr float STEP = Clock::FIXED_STEP_SECONDS;

class MatchSceneTest : public testing::Test {
protected:
    void Run(float seconds, float frame = 0.05f)
    {
        for (float passed = 0.0f; passed < seconds - frame * 0.5f; passed += frame)
            world.Step(frame);
    }

    GameWorld game;
    World& world = game.World;
};

/// Gives each test the driver with two cameras that can tremble, and a ball that stays where it is put.
class MatchCamerasTest : public MatchSceneTest {
protected:
    MatchCamerasTest()
    {
        ReadScene(R"([
            {"Name": "Ball", "Ball": {}},
            {"Name": "Brain", "CameraBrain": {}},
            {"Name": "Cameras", "Animator": {}, "StateDrivenCamera": {"Animator": "."},
             "GameAnimationsStateController": {"AnimationController": ".", "AimTransform": "Aim", "Move2Transform": "Move",
                                               "ThrowCamera": "Throw", "Brain": "/Brain"},
             "Children": [
                 {"Name": "Aim", "Position": [0, 2, -3], "VirtualCamera": {"FieldOfView": 41}},
                 {"Name": "Move", "VirtualCamera": {}},
                 {"Name": "Throw", "VirtualCamera": {}, "CameraNoise": {"AmplitudeGain": 0.5, "FrequencyGain": 0.7}}]},
            {"Name": "Holder", "ObjectHolder": {"Ball": "/Ball", "GameAnimationController": "/Cameras"}}
        ])",
                  "test", world.ActiveScene());
        holder = world.FindBehaviour<ObjectHolder>();
        driver = world.FindBehaviour<GameAnimationsStateController>();
        animator = driver->Owner()->FindBehaviour<Animator>();
        holder->Ball->SwitchFreeze(true);
        driver->Setup(*holder, nullptr);
        driver->OnCameraMovementEnded.Add([this] { told.emplace_back("moved"); });
        driver->OnTurnTransitionEnded.Add(
            [this] { told.emplace_back(driver->IsTurnTransitionEnded() ? "late" : "ready"); });
    }

    /// Gives the triggers since the last call, in the order in which the cameras need them.
    std::string Triggers()
    {
        std::string set;
        for (const char* name : {"OnPlayerTurnStarted", "OnOpponentTurnStarted", "OnPlayerMoveStarted_1",
                                 "OnPlayerMoveStarted_2", "OnThrowEnded", "OnTurnEnded", "EndGame"})
            if (animator->GetParameter(name) != 0.0f) {
                set += (set.empty() ? "" : " ") + std::string(name);
                animator->ResetTrigger(name);
            }
        return set;
    }

    CameraNoise& Noise() { return *world.FindBehaviour<CameraNoise>(); }
    VirtualCamera& Seen(const char* name) { return *driver->Owner()->FindChild(name)->FindBehaviour<VirtualCamera>(); }

    ObjectHolder* holder;
    GameAnimationsStateController* driver;
    Animator* animator;
    std::vector<std::string> told;
};

} // namespace

TEST_F(MatchCamerasTest, TellsTheCamerasWhereTheBallIs)
{
    const struct {
        const char* Name;
        int Turn; ///< The turn that begins: 1 is the player's, 0 the opponent's, and -1 stands for none.
        float Z;
        std::string Triggers;
        size_t Ends;
    } steps[] = {
        {"own turn", 1, 0.0f, "OnPlayerTurnStarted", 0},
        {"before the line", -1, 1.4f, "", 0},
        {"on the lane", -1, 1.5f, "OnTurnEnded", 0},
        {"no second time", -1, 5.0f, "", 0},
        {"at the pins", -1, 13.0f, "OnThrowEnded", 1},
        {"back from them", -1, 1.6f, "", 1},
        {"the opponent's turn", 0, 0.0f, "OnOpponentTurnStarted", 1},
        {"over both lines in one step", -1, 14.0f, "OnThrowEnded OnTurnEnded", 2},
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.Name);
        if (step.Turn >= 0)
            driver->OnStartTurn(step.Turn == 1);
        holder->Ball->Owner()->SetPosition({0.0f, 0.125f, step.Z});
        Run(0.05f);
        EXPECT_EQ(Triggers(), step.Triggers);
        EXPECT_EQ(std::ranges::count(told, "moved"), static_cast<std::ptrdiff_t>(step.Ends));
    }
}

TEST_F(MatchCamerasTest, SaysOnceATurnThatTheCameraHasArrived)
{
    driver->OnStartTurn(true);
    Run(0.6f);
    driver->OnStartTurn(true); // The turn before was skipped.
    Run(1.0f);
    EXPECT_TRUE(told.empty());
    EXPECT_FALSE(driver->IsTurnTransitionEnded());
    Run(0.2f);
    EXPECT_EQ(told, std::vector<std::string>{"ready"});
    EXPECT_TRUE(driver->IsTurnTransitionEnded());
}

TEST_F(MatchCamerasTest, FollowsTheOwnThrowWiderTheFasterItIs)
{
    const std::pair<float, float> widths[] = {
        {-1.0f, 54.0f}, {0.0f, 54.0f}, {0.5f, 64.0f}, {1.0f, 74.0f}, {2.0f, 74.0f}};
    for (const auto& [progress, degrees] : widths) {
        driver->OnStartTurn(true);
        driver->OnStartMove(ThrowVisualVariant::WithoutAnimation, progress);
        EXPECT_EQ(Triggers(), "OnPlayerTurnStarted OnPlayerMoveStarted_2");
        EXPECT_EQ(Seen("Move").Owner()->Position(), Seen("Aim").Owner()->Position());
        EXPECT_EQ(Seen("Move").FieldOfView, 41.0f);
        driver->OnStartThrow();
        Run(0.4f);
        EXPECT_FLOAT_EQ(Seen("Throw").FieldOfView, degrees) << progress;
        Triggers();
    }
    driver->OnStartTurn(false);
    Triggers();
    driver->OnStartMove(ThrowVisualVariant::WithAnimation, 0.5f);
    EXPECT_EQ(Triggers(), "") << "the opponent's throw moves no camera";
}

TEST_F(MatchCamerasTest, ShakesAndIsStillAgain)
{
    Noise().AmplitudeGain = 0.25f;
    Noise().FrequencyGain = 0.7f;
    const std::pair<float, float> strengths[] = {{-0.5f, 1.1f}, {0.5f, 1.75f}, {3.0f, 2.4f}};
    for (const auto& [intensity, amplitude] : strengths) {
        driver->Shake(intensity);
        EXPECT_FLOAT_EQ(Noise().AmplitudeGain, amplitude);
        Run(0.2f);
    }
    EXPECT_FLOAT_EQ(Noise().FrequencyGain, 0.5f);
    Run(0.2f); // This time has passed since the last shake.
    EXPECT_FLOAT_EQ(Noise().AmplitudeGain, 0.25f) << "as before the first of them";
    EXPECT_FLOAT_EQ(Noise().FrequencyGain, 0.7f);
}

TEST_F(MatchSceneTest, TheBowlerLetsGoAtItsMoment)
{
    const struct {
        ThrowVisualVariant Variant;
        float Release;
    } throws[] = {{ThrowVisualVariant::WithAnimation, 0.6f}, {ThrowVisualVariant::WithoutAnimation, 0.135f}};
    auto& bowler = MakeDefault<UnitAnimator>();
    bool hasLetGo = false;
    bowler.OnAnimatedThrow.Add([&] { hasLetGo = true; });
    for (const auto& [variant, release] : throws) {
        bowler.StartThrowAnimation(ThrowVisualVariant::WithAnimation);
        bowler.StartThrowAnimation(variant); // The throw begins anew.
        hasLetGo = false;
        Run(release - 0.02f, 0.005f);
        EXPECT_FALSE(hasLetGo);
        Run(0.04f, 0.005f);
        EXPECT_TRUE(hasLetGo);
        Run(1.0f, 0.005f);
        hasLetGo = false;
        Run(0.1f, 0.005f);
        EXPECT_FALSE(hasLetGo) << "the throw is over";
    }
}

TEST_F(MatchSceneTest, SlowMotionComesBackToTheUsualPace)
{
    auto& slow = MakeDefault<SlowdownManager>();
    Run(0.1f);
    slow.Slowdown();
    Run(1.0f);
    slow.Slowdown(); // The pace is still low at this moment.
    Run(0.05f);
    EXPECT_NEAR(Clock::TimeScale(), 0.5f, 0.01f);
    Run(1.0f);
    EXPECT_NEAR(Clock::TimeScale(), 0.75f, 0.02f);
    Run(1.2f);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 1.0f);
    EXPECT_FLOAT_EQ(Clock::FixedDeltaTime(), STEP);
}

TEST_F(MatchSceneTest, TheBlurFadesAlsoWhenItIsStoppedAsItBegins)
{
    Client::Quality::QualityManagerSource::Instance().SetQuality(Client::Quality::LevelOfQuality::Medium);
    auto& blur = world.Create("Camera").AddBehaviour<CustomImageEffects>();
    blur.ApplyCurrentQualitySettings();
    blur.ChangeBlurPower(1.0f, /*isPlayerTurn=*/true);
    blur.ChangeBlurPower(0.0f, /*isPlayerTurn=*/true);
    Run(0.5f);
    EXPECT_EQ(blur.MotionBlurPower(), 0.0f);
    EXPECT_FALSE(blur.IsEnabled());
    blur.ChangeBlurPower(0.5f, /*isPlayerTurn=*/false);
    Run(0.5f);
    EXPECT_FLOAT_EQ(blur.MotionBlurPower(), 0.5f);
}

TEST_F(MatchSceneTest, FollowersKeepToTheBall)
{
    ReadScene(R"([
        {"Name": "Ball", "Position": [0.1, 0.12, 5]},
        {"Name": "Marker", "BallFollow": {"Ball": "/Ball", "FreezeXPosition": true, "XPosition": -0.2,
                                          "IgnoreYPosition": true}},
        {"Name": "Rig", "Position": [0.3, 1, 0],
         "CameraFollowController": {"Target": "/Ball", "PlayerTurnFollow": {"Class": "PlayerTurnFollow",
             "ZEndPosition": 10, "ZDistance": 3, "YRotationDamping": 0, "PositionDamping": [0, 0, 0]}}}
    ])",
              "test", world.ActiveScene());
    SceneObject& ball = *world.FindObject("Ball");
    SceneObject& rig = *world.FindObject("Rig");
    Run(0.1f);
    EXPECT_EQ(world.FindObject("Marker")->Position(), Vector3(-0.2f, 0.0f, 5.0f));
    EXPECT_EQ(rig.Position(), Vector3(0.3f, 1.0f, 0.0f)) << "nobody's turn has begun";
    rig.FindBehaviour<CameraFollowController>()->OnPlayerTurn();
    Run(0.1f);
    EXPECT_EQ(rig.Position(), Vector3(0.3f, 1.0f, 2.0f));
    ball.SetPosition({0.0f, 0.12f, 11.0f});
    Run(0.1f);
    EXPECT_EQ(rig.Position(), Vector3(0.3f, 1.0f, 2.0f)) << "beyond the end it stays";
}
