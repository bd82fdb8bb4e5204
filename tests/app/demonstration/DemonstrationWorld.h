/*
 * Loads the demonstration scene for tests and steps it in fixed frames. The constructor registers
 * the classes and sets the content source before it loads the scene, then runs half a second so
 * that tests start from a settled world.
 */
#pragma once

#include "app/demonstration/RegisterDemonstration.h"
#include "app/demonstration/ThrowDemonstration.h"
#include "engine/motion/RegisterMotion.h"
#include "engine/physics/RegisterPhysics.h"
#include "engine/scene/World.h"
#include "engine/ui/RegisterUi.h"
#include "engine/view/RegisterView.h"
#include "physics/RegisterMatchScene.h"
#include "tests/content/ContentFolder.h"

/// The scene "Demonstration", after it has come to rest.
struct DemonstrationWorld {
    // Declared before World, which gets its address, and therefore destroyed after it.
    ContentFolder Files;
    Engine::World World;

    DemonstrationWorld()
    {
        using namespace Engine;
        RegisterMotion(World.Classes());
        RegisterPhysics(World.Classes());
        RegisterUi(World.Classes());
        RegisterView(World.Classes());
        RegisterMatchScene(World.Classes());
        RegisterDemonstration(World.Classes());
        World.Content().SetSource(&Files);
        World.LoadScene("Demonstration");
        Run(0.5f);
    }

    void Run(float seconds)
    {
        constexpr float FRAME = 1.0f / 60.0f;
        // Rounds up to whole frames: 0.04 seconds takes three steps, zero takes none.
        for (float passed = 0.0f; passed < seconds; passed += FRAME)
            World.Step(FRAME);
    }
    ThrowDemonstration& Lane() { return *World.FindBehaviour<ThrowDemonstration>(); }
};
