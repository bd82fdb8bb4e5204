/*
 * Steps through flights of coins and items and checks when they report their progress and their
 * end. The fixture's constructor starts the flight, so a test's first step is also the flight's
 * first; Told gathers a t for the threshold and an e for the end. The last test stands on the
 * plain UiKitTest, as it shows a window and does not need this flow.
 */
#include "ui/widgets/CoinFlow.h"

#include "engine/motion/ParticleSystem.h"
#include "engine/scene/ObjectFile.h"
#include "foundation/sound/SoundTypes.h"
#include "tests/ui/UiKitTest.h"
#include "ui/widgets/ItemFlow.h"
#include "ui/windows/WindowsPool.h"

using namespace UISystem;

namespace {

/// Gives each test a flow with the values that it has when its author sets none.
class CoinFlowTest : public UiKitTest {
protected:
    CoinFlowTest()
        : Flow(Engine::MakeDefault<CoinFlow>(Panel->Owner()))
    {
        // Threshold reports in a row count as one t, so the tests do not depend on how many come.
        Flow.OnFlowReachThreshold.Add([this] { Told += Told.ends_with('t') ? "" : "t"; });
        Flow.OnFlowEnded.Add([this] { Told += 'e'; });
        Flow.OnFlowCompletionProgressUpdated.Add([this](float progress) { Progress = progress; });
        Flow.SetEndPosition({100.0f, 200.0f, 0.0f});
        Flow.Play();
    }

    CoinFlow& Flow;
    std::string Told;
    float Progress = 0.0f;
};

TEST_F(CoinFlowTest, TellsWhenTheSwarmIsOnItsWayAndWhenItHasArrived)
{
    const auto* system = Flow.Owner()->FindOnDescendants<Engine::ParticleSystem>();
    ASSERT_TRUE(system);
    for (int i = 0; i < 3; ++i)
        World.Step(0.1f);
    EXPECT_EQ(Told, "");
    EXPECT_EQ(system->ParticleCount(), system->MaxParticles);
    for (int i = 0; i < 6; ++i)
        World.Step(0.1f);
    EXPECT_EQ(Told, "t");
    EXPECT_EQ(Progress, 0.0f);
    const Engine::Vector3 place = system->WorldPositionOf(system->Particles().front());
    EXPECT_GT(place.y, 100.0f);
    for (int i = 0; i < 5; ++i)
        World.Step(0.1f);
    EXPECT_EQ(Progress, 1.0f);
    for (int i = 0; i < 3; ++i)
        World.Step(0.1f);
    EXPECT_EQ(Told, "te");
}

TEST_F(CoinFlowTest, OneLongFrameSkipsNobodysTurn)
{
    World.Step(5.0f);
    World.Step(0.02f);
    EXPECT_EQ(Told, "te");
}

TEST_F(CoinFlowTest, ASecondFlightIsNotCutOffWhenTheFirstWouldHaveEnded)
{
    // The second flight begins 1.3 s into the first. The check 0.9 s later is at 2.2 s of the
    // first, which the test of a single flight sees ended by 1.7 s, so an e there would come from
    // the wrong flight.
    for (int i = 0; i < 13; ++i)
        World.Step(0.1f);
    Told.clear();
    Flow.Play();
    for (int i = 0; i < 9; ++i)
        World.Step(0.1f);
    EXPECT_EQ(Told, "t");
    for (int i = 0; i < 8; ++i)
        World.Step(0.1f);
    EXPECT_EQ(Told, "te");
}

TEST_F(UiKitTest, AFlightIsOverOnceAlsoWhenSomebodyHidesIt)
{
    Files.Files["UIDataCollector"] = R"({"Pathes": [{"Type": "ItemFlowController", "Path": "ItemFlowView.prefab"}]})";
    const auto flow = std::make_shared<ItemFlowController>();
    int ended = 0;
    flow->OnFlowEnded.Add([&] { ++ended; });
    // After 0.1 s HideWindow cuts the flight off; after 2 s it has hidden itself, and hiding it
    // again must not raise the end twice.
    for (const int frames : {2, 40}) {
        SCOPED_TRACE(frames);
        ended = 0;
        WindowsPool::Instance().ShowWindow(flow, WindowLayer::Normal);
        flow->Play(nullptr, nullptr, ItemFlowController::FlowType::Gold, SoundTypes::None);
        for (int i = 0; i < frames; ++i)
            World.Step(0.05f);
        EXPECT_EQ(flow->IsActive(), frames == 2) << "it hides by itself";
        flow->HideWindow();
        EXPECT_EQ(ended, 1);
    }
}

} // namespace
