/*
 * Reads tweens written in JSON and checks when they start, where they put the object and what they
 * tell. Switching the object on starts them unless PlayOnEnable is off, and the world's frames
 * then carry them on.
 */
#include "engine/motion/TweenAnimation.h"

#include "tests/engine/motion/MotionTest.h"

using namespace Engine;

TEST_F(MotionTest, AuthoredTweenPlaysWhenShownAndBackwards)
{
    SceneObject& banner = Read(R"({"Name": "Banner", "Active": false, "TweenAnimation":
        {"Property": "Position.y", "To": [100, 0, 0, 0], "Seconds": 0.4, "Ease": "Linear"}})");
    auto& tween = *banner.FindBehaviour<TweenAnimation>();
    std::string told;
    tween.Completed.Add([&] { told += "done "; });
    tween.Rewound.Add([&] { told += "back "; });
    Frames(2);
    EXPECT_FALSE(tween.IsPlaying());
    // The second round expects 25 after one frame too, so a tween that is shown again starts from
    // 0 and not from the 100 it left behind.
    for (int round = 0; round < 2; ++round) {
        banner.SetActive(true);
        Frames(1);
        EXPECT_NEAR(banner.LocalPosition().y, 25.0f, 0.01f);
        Frames(4);
        EXPECT_EQ(banner.LocalPosition().y, 100.0f);
        banner.SetActive(false);
    }
    tween.SetPlayOnEnable(false);
    banner.SetActive(true);
    tween.PlayBackwards();
    Frames(5);
    EXPECT_EQ(banner.LocalPosition().y, 0.0f);
    EXPECT_EQ(told, "done done back ");
}

TEST_F(MotionTest, AuthoredTweenLeavesAloneWhatIsGone)
{
    SceneObject& thing = Read(R"({"Name": "Thing", "Lamp": {}, "TweenAnimation": {"Property": "Lamp.Power", "To": 1},
        "ClipPlayer": {"Clips": [{"Tracks": [{"Property": "Lamp.Enabled", "Curves": [[[0, 0]]]}]}]}})");
    // A Ref turns empty when the lamp goes. Both the tween and the clip aim at the lamp, and
    // neither may write to it in the frames after that.
    const Ref<Lamp> lamp = thing.FindBehaviour<Lamp>();
    Frames(1);
    lamp->Destroy();
    Frames(5);
    EXPECT_FALSE(lamp);
}

TEST_F(MotionTest, AuthoredTweenThatNeverRanStaysStill)
{
    SceneObject& icon = Read(R"({"Name": "Icon", "TweenAnimation": {"Property": "Rotation.z", "To": [10, 0, 0, 0],
        "Seconds": 0.2, "Loops": -1, "LoopKind": "ThereAndBack", "PlayOnEnable": false}})");
    auto& wobble = *icon.FindBehaviour<TweenAnimation>();
    // Toggling does not start a tween that has never been played.
    wobble.TogglePause();
    Frames(3);
    EXPECT_EQ(icon.LocalRotation(), Quaternion());
    wobble.Play();
    Frames(3);
    // The endless loops keep the tween of 0.2 s running at 0.3 s, so there is something to pause.
    wobble.TogglePause();
    EXPECT_FALSE(wobble.IsPlaying());
    wobble.TogglePause();
    EXPECT_TRUE(wobble.IsPlaying());
}

TEST_F(MotionTest, AuthoredTweenIsAtItsStartAsSoonAsItIsShown)
{
    SceneObject& banner = Read(R"({"Name": "Banner", "Active": false, "TweenAnimation":
        {"Property": "Position.y", "From": -100, "HasFrom": true, "To": 0, "Seconds": 0.4}})");
    for (int round = 0; round < 2; ++round) {
        banner.SetActive(true);
        // No frame has passed yet. A start written only by the first step would leave the banner
        // at its old place until then.
        EXPECT_EQ(banner.LocalPosition().y, -100.0f);
        Frames(5);
        EXPECT_EQ(banner.LocalPosition().y, 0.0f);
        banner.SetActive(false);
    }
}
