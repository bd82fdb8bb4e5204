/*
 * Checks in which order an AnimatedProgressMachine plays its entries. The fixture writes the
 * course into Told: an entry's start action adds its name, the end of a stage adds the key with a
 * dot, and the end of a key adds it with an exclamation mark. Time passes through World.Step
 * alone; the tests never step the machine by hand.
 */
#include "ui/widgets/AnimatedProgressMachine.h"

#include "engine/base/Format.h"
#include "engine/scene/ObjectFile.h"
#include "tests/ui/UiKitTest.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/EffectView.h"

using namespace UISystem;

namespace {

class AnimatedProgressMachineTest : public UiKitTest {
protected:
    AnimatedProgressMachineTest()
    {
        Machine.OnAnimationStageComplete.Add([this](int key) { Told += Engine::Format("{0}. ", key); });
        Machine.OnAnimationComplete.Add([this](int key) { Told += Engine::Format("{0}! ", key); });
    }

    void Add(int key, const char* name, float seconds) { Machine.AddInfo(key, Entry(name, seconds)); }
    std::shared_ptr<AnimatedProgressInfo> Entry(const char* name, float seconds)
    {
        auto info = std::make_shared<AnimatedProgressInfo>();
        info->animationTime = seconds;
        info->startStageInfo.emplace().customAction = [this, name] { Told += Engine::Format("{0} ", name); };
        return info;
    }

    AnimatedProgressMachine Machine;
    std::string Told;
};

TEST_F(AnimatedProgressMachineTest, PlaysEachKeyStepByStep)
{
    Add(1, "a", 0.15f);
    Add(1, "b", 0.05f);
    Add(2, "c", 0.25f);
    World.Step(0.1f);
    Machine.Start();
    // Both keys begin at once, while b waits for a. The expected texts fit a clock that counts the
    // 0.1 before Start: a, 0.15 long, is over at 0.2, and c, 0.25 long, at 0.3.
    EXPECT_EQ(Told, "a c ");
    World.Step(0.1f);
    EXPECT_EQ(Told, "a c 1. ");
    World.Step(0.1f);
    EXPECT_EQ(Told, "a c 1. b 1. 1! 2. 2! ");
    EXPECT_FALSE(Machine.IsRunning());
    Machine.Stop();
}

TEST_F(AnimatedProgressMachineTest, BeginsAgainAfterAFrameWithoutTime)
{
    Add(1, "a", 0.15f);
    World.Step(0.0f);
    Machine.Start();
    // A second Start in the same frame adds nothing. The second a comes with a later step, since
    // no time had passed yet at Start.
    Machine.Start();
    EXPECT_EQ(Told, "a ");
    World.Step(0.1f);
    World.Step(0.1f);
    EXPECT_EQ(Told, "a a 1. 1! ");
    Machine.Stop();
}

TEST_F(AnimatedProgressMachineTest, CanBeSkippedAndResetFromInside)
{
    Add(1, "a", 5.0f);
    Add(1, "b", 5.0f);
    auto skipping = Entry("", 5.0f);
    skipping->startStageInfo->customAction = [this] { Machine.ForcePlay(1); };
    Machine.AddInfo(2, skipping);
    Machine.Start();
    // Key 1 is finished from inside key 2's start: both its stages end, b without its start
    // action, and the key is gone.
    EXPECT_EQ(Told, "a 1. 1. ");
    EXPECT_EQ(Machine.Keys(), std::vector{2});

    auto resetting = Entry("", 0.0f);
    resetting->startStageInfo->customAction = [this] { Machine.Reset(/*shouldRestart=*/false); };
    Machine.AddInfo(3, resetting);
    World.Step(0.1f);
    EXPECT_TRUE(Machine.Keys().empty());
    EXPECT_FALSE(Machine.IsRunning());
}

TEST_F(AnimatedProgressMachineTest, MakesEffectsAndUsesThemAgain)
{
    Files.Files["Assets/Spark.prefab"] = R"({"Name": "Spark", "EffectView": {}})";
    auto& holder = Engine::MakeDefault<UIProgressBarView>(Panel->Owner());
    EffectView* shown[2] = {};
    for (EffectView*& fx : shown) {
        auto info = Entry("", 0.05f);
        // Here fx refers to an element of shown, so the setup can still write there after the
        // loop.
        info->startStageInfo->fxAction.emplace("Assets/Spark.prefab", &holder, holder.Owner()).customFXSetup =
            [&fx](EffectView& effect) { fx = &effect; };
        Machine.AddInfo(1, info);
    }
    auto missing = Entry("plays without it ", 0.05f);
    missing->startStageInfo->fxAction.emplace("Assets/Missing.prefab", &holder, holder.Owner());
    Machine.AddInfo(1, missing);
    Machine.Start();
    for (int i = 0; i < 4; ++i)
        World.Step(0.1f);
    ASSERT_TRUE(shown[0]);
    // The entries share a key and play one after the other, so the first effect is free again when
    // the second needs one.
    EXPECT_EQ(shown[0], shown[1]);
    EXPECT_FALSE(shown[0]->Owner()->IsActive());
    EXPECT_NE(Told.find("plays without it"), std::string::npos);
    EXPECT_NE(Log.Text().find("Assets/Missing.prefab"), std::string::npos);
    Machine.Stop();
}

} // namespace
