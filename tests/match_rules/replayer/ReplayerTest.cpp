/*
 * Checks recording and playback of moving bodies against a real physics scene. The fixture
 * registers a ball and two pins with a shared provider, from which recorders read and through
 * which players move the ball. Commands take a second path: a player raises them, and
 * ReplayCommandProvider hands them to a recorder that acts as a watcher. Time advances when a test
 * calls Update and then steps the physics, so results can be worked out from the number of steps.
 */
#include <gtest/gtest.h>

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/scene/World.h"
#include "match_rules/Replays.h"
#include "match_rules/replayer/ReplayPlayer.h"
#include "match_rules/replayer/ReplayRecorder.h"
#include "wire/Serializer.h"

using namespace Engine;
using namespace Replayer;
using Shared::Messages::ReplayCommandSource;
using Shared::Messages::ReplayFrame;
using Shared::Messages::ReplayTurnData;

namespace {

// Recording, playback and physics all advance by this amount, so distances follow from step
// counts: 40 steps at a speed of 4 cover 40 * 0.0075 * 4 = 1.2.
constexpr float STEP = 0.0075f;

/// Gives each test a ball and two pins that float, so that they go where the test pushes them.
struct ReplayerTest : testing::Test {
    // Members are built in the order they are declared. Add creates bodies in World and Recorder
    // takes Objects, so these two have to stay above the rest.
    Engine::World World;
    std::shared_ptr<ReplayObjectProvider> Objects = std::make_shared<ReplayObjectProvider>();
    RigidBody& Ball = Add("Ball", {0.0f, 0.0f, 0.0f});
    RigidBody& Pin1 = Add("Pin1", {0.0f, 0.0f, 10.0f});
    RigidBody& Pin2 = Add("Pin2", {1.0f, 0.0f, 10.0f});
    ReplayRecorder Recorder{"me", Objects};

    ReplayerTest()
    {
        Objects->SetupReplayRecorder(Taking(ReplayObjectType::Ball, Ball),
                                     {Taking(ReplayObjectType::Pin1, Pin1), Taking(ReplayObjectType::Pin2, Pin2)});
    }

    RigidBody& Add(const char* name, Vector3 position)
    {
        auto& body = World.Create<RigidBody>(name);
        // Without gravity and drag a body keeps the velocity that a test gives it, which makes its
        // path exact enough to compare with a product of speed and time.
        body.SetUseGravity(false);
        body.SetDrag(0.0f);
        body.Owner()->AddBehaviour<SphereCollider>().SetRadius(0.1f);
        body.Owner()->SetPosition(position);
        return body;
    }
    static ReplayObject Taking(ReplayObjectType type, RigidBody& body) { return {type, body.Owner(), body.Owner()}; }

    void Record(int steps)
    {
        // Update comes before the physics step, so the first sample shows the bodies before they
        // move, and the sample of step n shows them after n - 1 steps.
        for (int i = 0; i < steps; ++i) {
            Recorder.Update(STEP);
            PhysicsScene::Shared().Step(STEP);
        }
    }
    static ReplayCommand Command(float parameter)
    {
        // The parameter serves as a mark by which a test can recognise the command later.
        ReplayCommand command(ReplayCommandSource::AimBallWindow);
        command.Parameters = {parameter};
        return command;
    }
};

/// Makes a replay whose frames carry the ball along x, one metre each.
std::shared_ptr<ReplayTurnData> Rolling(int frames, float firstTime = 0.0f)
{
    const auto replay = std::make_shared<ReplayTurnData>("opponent");
    replay->FrameCompression = 1;
    for (int i = 0; i < frames; ++i) {
        const auto frame = std::make_shared<ReplayFrame>();
        // Times are one step apart and may start late: with firstTime at 1.5 steps the samples
        // stand at 1.5, 2.5, 3.5 steps and so on.
        frame->Time = firstTime + STEP * static_cast<float>(i);
        frame->PositionDatas = {{ReplayObjectType::Ball, {static_cast<float>(i), 0.0f, 0.0f}, {0.0f, 0.0f, 0.0f}}};
        replay->AddReplayFrame(frame);
    }
    return replay;
}

} // namespace

// Of the four commands, the first comes too early and the last too late, which leaves those marked
// 2 and 3. Their times count from Record and not from Throw: the first gets 0 and the second 2 *
// 0.0075 = 0.015.
TEST_F(ReplayerTest, RecordsWhatMovesAndNowAndThenEverything)
{
    Recorder.ApplyCommand(Command(1.0f)); // This command comes before the recording.
    Recorder.Record();
    Recorder.ApplyCommand(Command(2.0f));
    Record(2);
    Recorder.ApplyCommand(Command(3.0f));
    Recorder.Throw();
    Pin1.SetKinematic(true);
    Pin2.Owner()->SetActive(false);
    Ball.SetVelocity({0.0f, 0.0f, 1.0f});
    Record(77);
    Recorder.Stop();
    Recorder.ApplyCommand(Command(4.0f));

    const auto replay = Recorder.GetReplayData();
    ASSERT_EQ(replay->GetCommands().size(), 2u);
    EXPECT_EQ(replay->GetCommands()[0].Time, 0.0f);
    EXPECT_FLOAT_EQ(replay->GetCommands()[1].Time, 2 * STEP);

    const auto& frames = replay->GetFrames();
    ASSERT_EQ(frames.size(), 78u);
    for (size_t i = 0; i < frames.size(); ++i) {
        // Full samples are expected at the start, at index 75 and at the end. They hold two of the
        // three objects, the samples between them just one.
        const bool isFull = i == 0 || i == 75 || i == 77;
        EXPECT_EQ(frames[i]->PositionDatas.size(), isFull ? 2u : 1u) << i;
    }
    // The last Update saw the ball after 76 steps, so a value of 77 steps, 0.5775, shows that a
    // closing sample was taken after the final physics step.
    EXPECT_NEAR(frames.back()->GetPositionDataForObjectType(ReplayObjectType::Ball)->Position[2], 77 * STEP, 1e-4);
    // Asking again returns the same object and adds no second closing sample.
    EXPECT_EQ(Recorder.GetReplayData(), replay);
    EXPECT_EQ(replay->GetFrames().size(), 78u);
}

TEST_F(ReplayerTest, PlaysBackWhatWasRecordedAndPacked)
{
    Recorder.SetPinLayout("1111111111");
    Recorder.Record();
    Recorder.ApplyCommand(Command(5.0f));
    Recorder.Throw();
    Ball.SetVelocity({0.0f, 0.0f, 4.0f});
    Record(40);
    const auto sent = Recorder.GetReplayData();
    const Orvel::Vesk::Serializer::Serializer serializer;
    // The inner data is packed before the whole message is compressed, and unpacked after the
    // message is restored, so the two pairs of calls have to mirror each other.
    Shared::Messages::Replays::SerializeInternals(*sent, serializer);
    const auto received = serializer.Decompress<ReplayTurnData>(serializer.Compress(*sent).Items());
    Shared::Messages::Replays::DeserializeInternals(*received, serializer);
    // Has to be read before the ball is put back, since it is the place that playback must reach.
    const Vector3 end = Ball.Position();

    Ball.Owner()->SetPosition({0.0f, 0.0f, 0.0f});
    // A kinematic body is not driven by forces or by its old velocity, so any movement from here
    // on comes from the player.
    Ball.SetKinematic(true);
    ReplayPlayer player(Objects);
    ReplayCommandProvider commands;
    ReplayRecorder watcher("watcher", Objects);
    // The watcher has to be recording before Play, or the replayed command would be dropped as one
    // that came too early.
    watcher.Record();
    commands.AddSender(player);
    commands.AddReceiver(watcher);
    int stops = 0;
    player.OnPlayerStop.Add([&] { ++stops; });
    player.SetReplay(received);
    player.Play();
    // More steps than the 40 recorded, so that playback runs past its end and a repeated stop
    // event would be counted.
    for (int i = 0; i < 60; ++i) {
        player.Update(STEP);
        PhysicsScene::Shared().Step(STEP);
    }
    EXPECT_EQ(stops, 1);
    EXPECT_NEAR(Ball.Position().z, end.z, 1e-4);
    ASSERT_EQ(watcher.GetReplayData()->GetCommands().size(), 1u);
    EXPECT_EQ(watcher.GetReplayData()->GetCommands()[0].Parameters[0], 5.0f);
}

TEST_F(ReplayerTest, PassesCommandsOnUntilTheirSenderEnds)
{
    ReplayCommandProvider commands;
    ReplayRecorder watcher("watcher", Objects);
    watcher.Prepare();
    watcher.Record();
    commands.AddReceiver(watcher);
    auto sender = std::make_unique<ReplayPlayer>(Objects);
    commands.AddSender(*sender);
    sender->OnCommandSended.Raise(ReplayCommand());
    // The sender is destroyed while it is still registered, so the Clear that follows has to cope
    // with a sender that is already gone.
    sender.reset();
    commands.Clear();
    EXPECT_EQ(watcher.GetReplayData()->GetCommands().size(), 1u);
}

// In the cases that start at 0, the ball covers 1 / (Compression * Slowdown) metres per step: with
// 2 and 2, three steps give 3 / 4 = 0.75. A compression of 0 or -7 counts as 1. The largest
// integer does not take full effect, as 100 steps still carry the ball one metre.
TEST_F(ReplayerTest, GoesFromSampleToSampleAtItsPace)
{
    struct Case {
        int32_t Compression;
        int32_t Slowdown;
        float FirstTime;
        int Steps;
        float Reached;
    };
    for (const Case& test :
         {Case{1, 1, 0.0f, 3, 3.0f}, Case{2, 1, 0.0f, 3, 1.5f}, Case{2, 2, 0.0f, 3, 0.75f}, Case{0, 1, 0.0f, 3, 3.0f},
          Case{-7, 1, 0.0f, 3, 3.0f}, Case{1, 1, 1.5f * STEP, 3, 2.0f}, Case{INT32_MAX, 1, 0.0f, 100, 1.0f}}) {
        Ball.SetKinematic(true);
        Ball.Owner()->SetPosition({0.0f, 0.0f, 0.0f});
        const auto replay = Rolling(5, test.FirstTime);
        replay->FrameCompression = test.Compression;
        ReplayPlayer player(Objects);
        player.SlowdownFactor = test.Slowdown;
        player.SetReplay(replay);
        player.Play();
        for (int i = 0; i < test.Steps; ++i) {
            player.Update(STEP);
            PhysicsScene::Shared().Step(STEP);
        }
        EXPECT_NEAR(Ball.Position().x, test.Reached, 1e-4) << test.Compression << " " << test.Slowdown;
    }
}

// The stop event comes at different moments. With no replay Play raises it itself, while with a
// replay that has no frames the count stays at 2 after Play and rises at the first Update. For the
// replay with version 9 the count is checked after both calls, so either may raise it.
TEST_F(ReplayerTest, EndsAtOnceWithoutAReplayItCanPlay)
{
    ReplayPlayer player(Objects);
    int stops = 0;
    player.OnPlayerStop.Add([&] { ++stops; });
    player.Play();
    EXPECT_EQ(stops, 1);

    const auto old = Rolling(5);
    old->Version = 9;
    player.SetReplay(old);
    player.Play();
    player.Update(STEP);
    EXPECT_EQ(stops, 2);

    player.SetReplay(std::make_shared<ReplayTurnData>("opponent"));
    player.Play();
    EXPECT_EQ(stops, 2);
    player.Update(STEP);
    EXPECT_EQ(stops, 3);
}
