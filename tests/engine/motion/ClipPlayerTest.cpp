/*
 * Plays and samples clips by name, without a state machine, and compares the object with the
 * curves. MakeClip's curves climb in a straight line from 0 within one second, so the expected
 * value is the time multiplied by the end value. The last test puts four unusable tracks ahead of
 * the good ones, which must still be applied.
 */
#include "engine/motion/ClipPlayer.h"

#include "tests/engine/motion/MotionTest.h"

using namespace Engine;

namespace {

std::shared_ptr<AnimationClip> MakeClip(std::string name, float to, bool isLooping)
{
    auto clip = std::make_shared<AnimationClip>();
    clip->Name = std::move(name);
    clip->IsLooping = isLooping;
    AnimationTrack track;
    track.Property = "Position";
    track.Curves = {Curve::Linear(0.0f, 0.0f, 1.0f, to)};
    clip->Tracks.push_back(track);
    return clip;
}

} // namespace

// Sample shows the time that was set by hand. In the looping clip 1.5 wraps round to 0.5, which
// gives 2, while exactly 1.0 still shows the end, 4, and not the start.
TEST_F(MotionTest, ClipIsSampledAtATimeWithoutPlaying)
{
    auto& player = World.Create<ClipPlayer>("Camera");
    player.SetPlayAutomatically(false);
    player.AddClip(MakeClip("Pages", 4.0f, /*isLooping=*/true));
    for (const auto& [time, x] :
         {std::pair(0.25f, 1.0f), std::pair(1.0f, 4.0f), std::pair(0.0f, 0.0f), std::pair(1.5f, 2.0f)}) {
        ClipPlayer::State& state = *player.FindState("Pages");
        state.Time = time;
        state.IsEnabled = true;
        state.Weight = 1.0f;
        player.Sample();
        state.IsEnabled = false;
        EXPECT_NEAR(player.Owner()->LocalPosition().x, x, 1e-4f) << time;
        Frames(2);
        EXPECT_NEAR(player.Owner()->LocalPosition().z, x, 1e-4f);
    }
}

// Half a second of Jump gives 1. Eleven frames carry Fall past its end, where it rests at exactly
// -3 and counts as finished. Stop leaves the object where it is, 0.2 s into Jump.
TEST_F(MotionTest, ClipsPlayByNameToTheirEnd)
{
    auto& player = World.Create<ClipPlayer>("Icon");
    player.AddClip(MakeClip("Jump", 2.0f, /*isLooping=*/false));
    player.AddClip(MakeClip("Fall", -3.0f, /*isLooping=*/false));
    EXPECT_EQ(player.Length("Fall"), 1.0f);
    player.Play("Jump");
    Frames(5);
    EXPECT_NEAR(player.Owner()->LocalPosition().x, 1.0f, 1e-3f);
    player.Play("Fall");
    Frames(11);
    EXPECT_EQ(player.Owner()->LocalPosition().x, -3.0f);
    EXPECT_FALSE(player.IsPlaying());
    player.Play("Jump");
    Frames(2);
    player.Stop();
    Frames(2);
    EXPECT_NEAR(player.Owner()->LocalPosition().x, 0.4f, 1e-3f);
    player.Play("Nothing");
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(MotionTest, ClipWithBadTracksShowsTheOthers)
{
    SceneObject& object = Read(R"({"Name": "Thing", "Lamp": {}, "ClipPlayer": {"Clips": [{"Tracks": [
        {"Object": "Gone", "Property": "Active", "Curves": [[[0, 0]]]},
        {"Property": "Lamp.Nothing", "Curves": [[[0, 0]]]},
        {"Property": "Position.q", "Curves": [[[0, 0]]]},
        {"Property": "Scale"},
        {"Property": "Lamp.Color.g", "Curves": [[[0, 0.5]]]},
        {"Property": "Lamp.IsOn", "Curves": [[[0, 1]]]},
        {"Property": "Rotation", "Curves": [[[0, 100]], [[0, 20]], [[0, 0]]]}]}]}})");
    Frames(2);
    const auto& lamp = *object.FindBehaviour<Lamp>();
    EXPECT_EQ(lamp.Color, (Color{0.0f, 0.5f, 0.0f, 1.0f}));
    EXPECT_TRUE(lamp.IsOn);
    // A quaternion and its negative are the same rotation, hence the absolute value.
    EXPECT_GT(std::abs(Dot(object.LocalRotation(), Quaternion::FromEuler({100.0f, 20.0f, 0.0f}))), 0.9999f);
}
