/*
 * Steps a World by hand and compares what happened with one line of text. Recorder behaviours,
 * phase listeners and scene notices push words into the shared Events list; TakeEvents joins them
 * with blanks and empties the list, so that a check sees what came since the last call. Where
 * setting up brings notices of its own, a first call drops them. Loading and unloading a scene is
 * a request, carried out in the next Step at the earliest.
 */
#include "engine/scene/World.h"

#include <gtest/gtest.h>

#include "tests/engine/scene/Recorder.h"

namespace Engine {

struct Worlds : testing::Test, WorldFixture { };

TEST_F(Worlds, RunAFrameInItsOrder)
{
    const std::pair<FramePhase, const char*> phases[] = {
        {FramePhase::PhysicsStep, "physics"}, {FramePhase::PhysicsSeen, "seen"},  {FramePhase::Pointer, "pointer"},
        {FramePhase::Motion, "motion"},       {FramePhase::Layout, "rectangles"}, {FramePhase::Labels, "labels"},
        {FramePhase::Draw, "draw"},           {FramePhase::EndOfFrame, "end"},
    };
    for (const auto& [phase, name] : phases)
        World.At(phase).Add([name = name] { Events.push_back(name); });
    // The routine marks where it goes on: NextFrame resumes it after the updates and before
    // Motion, EndOfFrame after Draw and before the listeners of that phase.
    World.Create<Recorder>("A").StartRoutine([]() -> Routine {
        co_await NextFrame{};
        Events.push_back("routine");
        co_await EndOfFrame{};
        Events.push_back("routine");
    });
    TakeEvents();
    World.Step(0.016f);
    // The 16 milliseconds hold two physics steps, so "A.fixed physics" comes twice, while
    // PhysicsSeen and the later phases come once.
    EXPECT_EQ(TakeEvents(),
              "A.start A.fixed physics A.fixed physics seen pointer A.update routine motion A.late rectangles "
              "A.layout labels draw routine end");
}

TEST_F(Worlds, GiveTheFirstFrameCallbackInTheFrameAfterActivation)
{
    SceneObject& tooltip = World.Create("Tooltip");
    tooltip.SetActive(false);
    tooltip.AddBehaviour<Recorder>();
    // Pointer comes before the updates, yet the object gets no update in this frame, though it
    // does get its start, late and layout calls.
    World.At(FramePhase::Pointer).Add([&] { tooltip.SetActive(true); });
    World.Step(0.001f);
    EXPECT_EQ(TakeEvents(), "Tooltip.created Tooltip.enabled Tooltip.start Tooltip.late Tooltip.layout");
    World.Step(0.001f);
    EXPECT_EQ(TakeEvents(), "Tooltip.update Tooltip.late Tooltip.layout");
}

TEST_F(Worlds, LeaveOutPhysicsStepsAfterAStall)
{
    int steps = 0;
    World.At(FramePhase::PhysicsStep).Add([&] { ++steps; });
    World.Step(10.0f);
    EXPECT_EQ(steps, Engine::World::MAX_PHYSICS_STEPS);
    // The time that the stall left over is dropped. If it were kept, this short frame would again
    // run up to the maximum instead of two steps at most.
    World.Step(0.0075f);
    EXPECT_LE(steps, Engine::World::MAX_PHYSICS_STEPS + 2);
}

/// Scenes of one object each, which is called like the scene, and a diary of their notices.
struct Scenes : Worlds {
    Scenes()
    {
        // Each builder puts its Recorder into the scene it is given, so the object's notices
        // appear and vanish with that scene.
        for (const char* name : {"Menu", "Visual", "Game"})
            World.DefineScene(name, [this, name](Scene& scene) { World.Create<Recorder>(name, scene); });
        World.SceneLoaded.Add([](Scene& scene, LoadMode) { Events.push_back("+" + scene.Name()); });
        World.SceneUnloaded.Add([](Scene& scene) { Events.push_back("-" + scene.Name()); });
    }

    std::string Step()
    {
        World.Step(0.001f);
        // Takes out what comes in every frame, so that creation, destruction and scene notices
        // remain. Fixed calls are not taken out; the frames are too short for one to turn up in
        // these tests.
        std::erase_if(Events, [](const std::string& event) {
            return event.ends_with(".start") || event.ends_with("update") || event.ends_with("late")
                || event.ends_with("layout");
        });
        return TakeEvents();
    }
};

TEST_F(Scenes, AreReplacedInALaterFrame)
{
    World.Create<Recorder>("Director").Owner()->SurviveScenes();
    TakeEvents();
    World.LoadScene("Menu");
    World.LoadScene("Visual", LoadMode::Additive);
    EXPECT_FALSE(World.FindScene("Menu")->IsLoaded());
    EXPECT_EQ(TakeEvents(), "");
    EXPECT_EQ(Step(), "Menu.created Menu.enabled +Menu Visual.created Visual.enabled +Visual");
    // The scene that was loaded alone is the active one; an additive scene does not take its
    // place.
    EXPECT_EQ(World.ActiveScene().Name(), "Menu");

    World.LoadScene("Game");
    // The old scenes are gone completely before the builder of the new one runs.
    EXPECT_EQ(Step(),
              "Menu.disabled Menu.destroyed -Menu Visual.disabled Visual.destroyed -Visual "
              "Game.created Game.enabled +Game");
    EXPECT_EQ(World.ActiveScene().Name(), "Game");
    EXPECT_EQ(World.FindScene("Menu"), nullptr);
    EXPECT_NE(World.FindObject("Director"), nullptr);
}

TEST_F(Scenes, WaitReadyWhileHeld)
{
    const auto game = World.LoadScene("Game", LoadMode::Additive);
    const auto visual = World.LoadScene("Visual", LoadMode::Additive);
    game->AllowActivation = visual->AllowActivation = false;
    for (int frame = 0; frame < 3; ++frame)
        EXPECT_EQ(Step(), "");
    EXPECT_EQ(game->Progress(), 0.9f);
    EXPECT_EQ(visual->Progress(), 0.9f);
    EXPECT_EQ(World.FindObject("Game"), nullptr);

    // Visual was asked for after Game but need not wait for it.
    visual->AllowActivation = true;
    EXPECT_EQ(Step(), "Visual.created Visual.enabled +Visual");
    EXPECT_TRUE(visual->IsDone());
    EXPECT_FALSE(game->IsDone());
}

TEST_F(Scenes, MayAllBeUnloaded)
{
    World.LoadScene("Game");
    Step();
    // Asking twice is allowed before the Step and still gives one set of notices. Visual is
    // defined but not loaded, and Nowhere is not defined, so both give null.
    EXPECT_NE(World.UnloadScene("Game"), nullptr);
    EXPECT_NE(World.UnloadScene("Game"), nullptr);
    EXPECT_EQ(World.UnloadScene("Visual"), nullptr);
    EXPECT_EQ(World.LoadScene("Nowhere"), nullptr);
    EXPECT_EQ(Logged.size(), 1u);
    EXPECT_EQ(Step(), "Game.disabled Game.destroyed -Game");
    World.Create("Still there");
    World.LoadScene("Menu");
    EXPECT_EQ(Step(), "Menu.created Menu.enabled +Menu");
    EXPECT_EQ(World.FindObject("Still there"), nullptr);
}

TEST_F(Scenes, LeaveNothingInControllersThatOutliveThem)
{
    struct Controller {
        Ref<Recorder> View;
    } controller;
    World.LoadScene("Menu");
    Step();
    controller.View = World.FindBehaviour<Recorder>();
    ASSERT_TRUE(controller.View);
    World.LoadScene("Game");
    Step();
    // The Ref has noticed by itself that its target was destroyed; nobody cleared it.
    EXPECT_FALSE(controller.View);
    controller.View = World.FindBehaviour<Recorder>();
    EXPECT_EQ(controller.View->Owner()->Name, "Game");
}

TEST_F(Worlds, TellTheApplicationsEvents)
{
    World.Create<Recorder>("A");
    World.Create<Recorder>("B").Owner()->SetActive(false);
    TakeEvents();
    World.SetFocused(false);
    World.SetPaused(true);
    World.SetPaused(false);
    World.Quit();
    // B is inactive and hears none of the four.
    EXPECT_EQ(TakeEvents(), "A.unfocused A.paused A.resumed A.quit");
}

} // namespace Engine
