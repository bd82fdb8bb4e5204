/*
 * Checks how an animator moves between states, writes clip values into scene objects and behaves
 * when it is switched off. The fixture reads one panel from JSON, whose two layers write to the
 * panel, its button and its lamp. The tests set parameters, step the world in frames of 0.1 s and
 * read the objects back. Behaviours attached to the states append to a shared string, so that the
 * order of entering and leaving can be compared as text.
 */
#include "engine/motion/Animator.h"

#include "tests/engine/motion/MotionTest.h"

using namespace Engine;

namespace {

// Teller is created from its name in the JSON, so a test holds no instance to ask. The string
// outlasts a single test and has to be emptied for the next one.
std::string told;

class Teller final : public StateBehaviour {
    void OnStateEntered(Animator&, const AnimatorStateInfo& state, int) override
    {
        told += state.IsName("Idle") ? "+Idle " : "+other ";
    }
    void OnStateLeft(Animator& animator, const AnimatorStateInfo& state, int) override
    {
        told += state.IsName("Idle") ? "-Idle " : "-other ";
        EXPECT_EQ(animator.Owner()->Name, "Panel");
    }
};

/// A panel that a trigger shows in 1 s, and that then waits. A second layer follows a speed.
constexpr std::string_view PANEL = R"({"Name": "Panel", "Lamp": {}, "Children": [{"Name": "Button", "Active": false}],
    "Animator": {"Controller": {
        "Parameters": [{"Name": "Show"}, {"Name": "Rand", "Kind": "Integer"},
                       {"Name": "Speed", "Kind": "Float", "Value": 1}],
        "Layers": [
            {"States": [
                {"Name": "Idle", "Behaviours": ["Teller"], "Clip": {"Length": 2, "IsLooping": true},
                 "Transitions": [{"To": "Shown", "Conditions": [{"Parameter": "Show"}]}]},
                {"Name": "Shown", "Behaviours": ["Teller"], "Clip": {"Length": 1, "Tracks": [
                    {"Property": "Position.x", "Curves": [[[0, 0, 100, 100], [1, 100, 100, 100]]]},
                    {"Property": "Lamp.Step", "Curves": [[[0, 3]]]},
                    {"Object": "Button", "Property": "Active", "Curves": [[[0, 0], [0.5, 1]]]}]},
                 "Transitions": [{"To": "Idle", "After": 2}]}],
             "FromAnyState": [{"To": "Idle", "Conditions": [{"Parameter": "Rand", "Kind": "IsAbove", "Value": 2}]}]},
            {"States": [{"Name": "Table", "SpeedParameter": "Speed", "Clip": {"Length": 0.5, "Tracks": [
                {"Property": "Lamp.Power", "Curves": [[[0, 0, 20, 20], [0.5, 10, 20, 20]]]}]}}]}]
    }}})";

// The members depend on their order: Panel is read first, then Machine and Light are looked up on
// it.
struct AnimatorTest : MotionTest {
    AnimatorTest()
    {
        told.clear();
        World.Classes().Add<Teller>();
    }
    // Member initialisers run before the constructor's body, so Teller has to be registered here,
    // ahead of Read, which meets its name in the states.
    SceneObject& Panel = (World.Classes().Add<Teller>(), Read(PANEL));
    Animator& Machine = *Panel.FindBehaviour<Animator>();
    Lamp& Light = *Panel.FindBehaviour<Lamp>();
};

} // namespace

// The frame that takes the trigger enters Shown at time 0. Four more frames make 0.4 s: x is 40 on
// a curve that climbs 100 a second, and the button's key at 0.5 s is not reached yet. Ten more
// make 1.4 s, where x holds its last value while the normalized time runs on.
TEST_F(AnimatorTest, TakesATriggerWithTheNextFrameAndPlaysTheState)
{
    Frames(1);
    EXPECT_TRUE(Machine.CurrentState().IsName("Idle"));
    EXPECT_EQ(Machine.CurrentState().Length, 2.0f);
    Machine.SetTrigger("Show");
    EXPECT_TRUE(Machine.CurrentState().IsName("Idle")) << "still the old one";
    Frames(1);
    EXPECT_TRUE(Machine.CurrentState().IsName("Shown"));
    EXPECT_EQ(Light.Step, 3);
    Frames(4);
    EXPECT_NEAR(Panel.LocalPosition().x, 40.0f, 0.01f);
    EXPECT_FALSE(Panel.FindChild("Button")->IsActive());
    Frames(10);
    EXPECT_EQ(Panel.LocalPosition().x, 100.0f);
    EXPECT_TRUE(Panel.FindChild("Button")->IsActive());
    EXPECT_NEAR(Machine.CurrentState().NormalizedTime, 1.4f, 0.001f);
    Frames(10);
    EXPECT_TRUE(Machine.CurrentState().IsName("Idle")) << "by its time alone, the trigger being taken";
    EXPECT_EQ(told, "+Idle -Idle +other -other +Idle ");

    // A name that is no parameter has no effect. Show leads to Shown once more, and Rand at 3,
    // above the limit of 2, leads back through FromAnyState long before the timed transition is
    // due.
    Machine.SetTrigger("Nobody knows");
    Machine.SetTrigger("Show");
    Frames(1);
    Machine.SetInteger("Rand", 3);
    Frames(1);
    EXPECT_TRUE(Machine.CurrentState().IsName("Idle"));
}

TEST_F(AnimatorTest, RunsBackwardsFromWhereItStands)
{
    Frames(4);
    // 0.4 s of a clip of 0.5 s is a normalized time of 0.8, and the curve's slope of 20 gives a
    // power of 8.
    const AnimatorStateInfo table = Machine.CurrentState(1);
    EXPECT_NEAR(table.NormalizedTime, 0.8f, 0.001f);
    EXPECT_NEAR(Light.Power, 8.0f, 0.01f);
    Machine.SetFloat("Speed", -1.0f);
    // Goes on from the same place at speed -1. Three frames lead from 0.4 s to 0.1 s and a power
    // of 2. Four more take the time below zero, where the curve holds its first value.
    Machine.Play(table.NameHash, 1, table.NormalizedTime);
    Frames(3);
    EXPECT_NEAR(Light.Power, 2.0f, 0.01f);
    Frames(4);
    EXPECT_EQ(Light.Power, 0.0f);
    EXPECT_LT(Machine.CurrentState(1).NormalizedTime, 0.0f);
    // A layer that does not exist answers with an empty state.
    EXPECT_EQ(Machine.CurrentState(7).Length, 0.0f);
}

TEST_F(AnimatorTest, IsScrubbedWhileItIsSwitchedOff)
{
    Machine.SetTrigger("Show");
    for (const float time : {0.1f, 0.25f, 0.9f, 0.5f}) {
        Machine.SetEnabled(true);
        Machine.Play(Machine.CurrentState().NameHash, 0, time);
        // Advancing by nothing writes the pose without letting time pass. In the first round it
        // also takes the waiting trigger, so Shown begins at 0. Later rounds play Shown itself,
        // whose length of 1 s turns a time of 0.25 into an x of 25.
        Machine.Advance(0.0f);
        Machine.SetEnabled(false);
        // The first round took the trigger.
        EXPECT_NEAR(Panel.LocalPosition().x, time == 0.1f ? 0.0f : 100.0f * time, 0.01f);
        Frames(2);
    }
    EXPECT_NEAR(Panel.LocalPosition().x, 50.0f, 0.01f) << "nothing plays on its own";
    // Switching only the animator off and on keeps the state but starts its time over, so one
    // frame gives 10 and not 60.
    Machine.SetEnabled(true);
    EXPECT_TRUE(Machine.CurrentState().IsName("Shown"));
    Frames(1);
    EXPECT_NEAR(Panel.LocalPosition().x, 10.0f, 0.01f) << "from its start";
    // Switching the whole object off goes further: the state falls back to Idle and the trigger
    // set meanwhile is dropped. Had it been kept, the next frame would lead to Shown.
    Panel.SetActive(false);
    Machine.SetTrigger("Show");
    Panel.SetActive(true);
    Frames(1);
    EXPECT_TRUE(Machine.CurrentState().IsName("Idle")) << "begins anew, and remembers nothing";
}

// Entry hides the cards, but the trigger leads on to Open in the very first frame, and Open has no
// track for them. Entry's pose still has to be written. The second visit needs it most, as Deal
// has left the cards active.
TEST_F(MotionTest, AnAnimatorTakesOnThePoseOfAStateThatIsLeftBeforeItsFirstFrame)
{
    SceneObject& window = Read(R"({"Name": "Window", "Children": [{"Name": "Cards"}], "Animator": {"Controller": {
        "Parameters": [{"Name": "Open"}, {"Name": "Deal"}],
        "Layers": [{
            "FromAnyState": [{"To": "Open", "Conditions": [{"Parameter": "Open"}]},
                             {"To": "Dealt", "Conditions": [{"Parameter": "Deal"}]}],
            "States": [
                {"Name": "Entry", "Clip": {"Tracks": [{"Object": "Cards", "Property": "Active", "Curves": [[[0, 0]]]}]}},
                {"Name": "Open", "Clip": {"Tracks": [{"Property": "Position.x", "Curves": [[[0, 5]]]}]}},
                {"Name": "Dealt", "Clip": {"Tracks": [{"Object": "Cards", "Property": "Active", "Curves": [[[0, 1]]]}]}}
    ]}]}}})");
    auto& machine = *window.FindBehaviour<Animator>();
    for (const char* visit : {"first", "second"}) {
        SCOPED_TRACE(visit);
        window.SetActive(true);
        machine.SetTrigger("Open");
        Frames(1);
        EXPECT_TRUE(machine.CurrentState().IsName("Open"));
        EXPECT_EQ(window.LocalPosition().x, 5.0f);
        EXPECT_FALSE(window.FindChild("Cards")->IsActive());
        machine.SetTrigger("Deal");
        Frames(1);
        EXPECT_TRUE(window.FindChild("Cards")->IsActive());
        window.SetActive(false);
    }
}

TEST_F(AnimatorTest, LeavesAloneWhatItHasShownToTheEnd)
{
    Machine.Play("Shown");
    // Holds the second layer still, so that its Power track does not add to the lamp's count.
    Machine.SetFloat("Speed", 0.0f);
    // Twelve frames take Shown past its last key at 1 s, and the five below stay short of its
    // transition at 2. If the finished clip were written again in between, it would switch the
    // button back on.
    Frames(12);
    const int written = Light.TimesAnimated;
    Panel.FindChild("Button")->SetActive(false);
    Frames(5);
    EXPECT_EQ(Light.TimesAnimated, written);
    EXPECT_FALSE(Panel.FindChild("Button")->IsActive());
}

TEST_F(AnimatorTest, SurvivesAClipThatEndsItsOwnObject)
{
    SceneObject& object = Read(R"({"Name": "Banner", "Animator": {"Controller": {"Layers": [{"States": [
        {"Name": "Out", "Clip": {"Tracks": [{"Property": "Active", "Curves": [[[0, 1], [0.2, 0]]]}]}}]}]}}})");
    Frames(5);
    EXPECT_FALSE(object.IsActive());
    // An empty controller, set while the object is off. The two frames after its return are the
    // time in which the old clip would reach its key at 0.2 s and switch the object off again.
    auto other = std::make_shared<AnimatorController>();
    object.FindBehaviour<Animator>()->SetController(other);
    object.SetActive(true);
    Frames(2);
    EXPECT_TRUE(object.IsActive());
}

TEST_F(MotionTest, AnAnimatorNobodyHasFilledStillTakesItsTime)
{
    auto& machine = MakeDefault<Animator>();
    machine.SetTrigger("Intro");
    Frames(1);
    EXPECT_GT(machine.CurrentState().Length, 0.0f);
    machine.Play("Entry");
    Frames(10);
    EXPECT_GT(machine.CurrentState().NormalizedTime, 1.0f);
}
