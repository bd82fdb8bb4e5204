/*
 * Checks how a level of quality is chosen for a device, how it is stored and announced, and how it
 * falls when frames run short. The predictor judges the shared device description and the screen
 * size; the manager keeps the level and tells listeners of changes; the evaluator, which the
 * manager sets up in the world, measures frames on each update. The tests advance the clock by
 * hand, so the frame rate is exactly what they ask for. Device, screen and stored values are
 * shared by the process, so the fixture clears or restores them.
 */
#include <string>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "foundation/PlayerStorage.h"
#include "foundation/quality/QualityManager.h"
#include "tests/foundation/TestLog.h"

using namespace Client::Quality;
using Engine::Device;
using Engine::GraphicsApi;
using Engine::Platform;
using enum LevelOfQuality;

namespace {

class QualityTest : public testing::Test {
protected:
    // A stored level wins over a predicted one, so one left from an earlier test would decide the
    // result.
    void SetUp() override { PlayerStorage::DeleteAll(); }
    void TearDown() override
    {
        Device() = _device;
        Engine::Screen::SetSize(1080, 1920);
        PlayerStorage::DeleteAll();
    }

    Engine::World _world;
    const TestLog _log;

private:
    // A copy taken before the test changes the device, used to put it back.
    const Engine::DeviceInfo _device = Device();
};

/// Makes a manager whose settings the test knows.
struct MeasuredGame {
    QualityManager Manager{"test", {"menu", "game"}};
    PerformanceEvaluator* Evaluator = nullptr;

    MeasuredGame(Engine::World& world, const PerformanceEvaluatorSettings& settings)
    {
        // The evaluator has to be enabled first, as it is then looked up in the world. It belongs
        // there, so the world must outlive this object.
        Manager.EnablePerformanceEvaluation("game", "");
        Evaluator = world.FindBehaviour<PerformanceEvaluator>();
        Evaluator->SetSettings(settings);
    }
    void Run(float seconds, float framesASecond) const
    {
        // The clock moves before each update, so the evaluator sees frames of equal length: 10
        // frames a second means steps of 0.1 seconds.
        for (float time = 0.0f; time < seconds; time += 1.0f / framesASecond) {
            Engine::Clock::Advance(1.0f / framesASecond);
            Evaluator->OnUpdate();
        }
    }
};

constexpr PerformanceEvaluatorSettings SETTINGS{1.0f, 25.0f, 3.0f, 0.5f};

} // namespace

TEST_F(QualityTest, ANewDeviceIsJudgedByItsGraphics)
{
    struct Case {
        const char* Graphics;
        LevelOfQuality Quality;
        GraphicsApi Api = GraphicsApi::OpenGlEs3;
        int Width = 1080;
        int Height = 2400;
    };
    // The same Adreno 660 shows what counts besides the name: High at 1080 by 2400, Medium with
    // the more numerous pixels of 1440 by 2560, and Low with Vulkan. The odd spelling of one
    // PowerVR shows that case does not matter, and an unknown card gets Medium.
    const Case cases[] = {
        {"Adreno (TM) 619", Low},
        {"Adreno (TM) 640", Medium},
        {"Adreno (TM) 660", High},
        {"Adreno (TM) 660", Medium, GraphicsApi::OpenGlEs3, 1440, 2560},
        {"Mali-G76", Medium},
        {"Mali-G710", High},
        {"Mali-T880", Low},
        {"PowerVR rogue SERIES9xe", Medium},
        {"PowerVR Rogue GE8320", Low},
        {"NVIDIA Tegra X1", Medium},
        {"llvmpipe (LLVM 15.0.6, 256 bits)", Low},
        {"somebody's card", Medium},
        {"Adreno (TM) 660", Low, GraphicsApi::Vulkan},
        {"PowerVR SGX 544", Medium, GraphicsApi::Vulkan},
    };
    for (const Case& device : cases) {
        SCOPED_TRACE(device.Graphics);
        Device().Platform = Platform::Android;
        Device().GraphicsName = device.Graphics;
        Device().GraphicsApi = device.Api;
        Engine::Screen::SetSize(device.Width, device.Height);
        EXPECT_EQ(QualityPredictor({}).Quality(), device.Quality);
    }

    // The device is still the one of the last case, which the table rates Medium, so that case has
    // to stay last for the rule to match.
    const DeviceQualityRule rule{DeviceQualityRuleType::GraphicsDeviceModel, "PowerVR SGX 544", High};
    EXPECT_EQ(QualityPredictor({{rule}}).Quality(), High) << "a rule for the device comes first";
}

TEST(GetRealQuality, FollowsTheFramesASecond)
{
    // A limit belongs to the level below it: 15 is still Low and 15.5 is Medium, 25 is still
    // Medium, and 45 is still High.
    for (const auto& [fps, level] :
         {std::pair(15.0f, Low), {15.5f, Medium}, {25.0f, Medium}, {25.5f, High}, {45.0f, High}, {46.0f, Ultra}})
        EXPECT_EQ(GetRealQuality(fps), level) << fps;
}

TEST_F(QualityTest, AStoredLevelWinsAndEachChangeIsTold)
{
    QualityManager manager("test", {"menu", "game"});
    std::vector<LevelOfQuality> told;
    manager.OnShouldChangeQuality.Add([&](LevelOfQuality level) { told.push_back(level); });
    for (const LevelOfQuality level : {High, High, Low})
        manager.SetQuality(level);
    // Setting High a second time is no change and is not told.
    EXPECT_EQ(told, (std::vector{High, Low}));

    // One environment is enough to replace the Low set above.
    manager.SetEnvironmentLevelOfQuality("game", Medium);
    EXPECT_EQ(manager.Quality(), Medium) << "the lowest of the environments";
    manager.SetEnvironmentLevelOfQuality("menu", Low);
    EXPECT_EQ(manager.Quality(), Low);
}

TEST_F(QualityTest, OnlyALastingLackOfFramesIsAProblem)
{
    const MeasuredGame game(_world, SETTINGS);
    game.Run(2.0f, 60.0f);
    // The 2.5 bad seconds end before they count as lasting, and the good ones after them clear the
    // slate. Five bad seconds in a row make one problem.
    game.Run(2.5f, 10.0f);
    game.Run(1.0f, 60.0f);
    EXPECT_FALSE(PlayerStorage::HasKey("testProblems")) << "it recovered in time";
    EXPECT_GT(game.Manager.GetAvgFPS(), 10.0f);

    game.Run(5.0f, 10.0f);
    EXPECT_EQ(PlayerStorage::GetInt("testProblems"), 1);
    EXPECT_EQ(game.Manager.Quality(), High) << "the player's own choice stays";
}

TEST_F(QualityTest, AnAdaptingGameGoesDownUntilItRunsWell)
{
    MeasuredGame game(_world, SETTINGS);
    game.Manager.ShouldAdaptQuality = true;
    // The same lack of frames now lowers the level, but by one step for each stretch of 6 seconds,
    // not straight to Low.
    game.Run(6.0f, 10.0f);
    EXPECT_EQ(game.Manager.Quality(), Medium);
    game.Run(6.0f, 10.0f);
    EXPECT_EQ(game.Manager.Quality(), Low);
}
