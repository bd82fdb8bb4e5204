#pragma once

#include "core/data/RegisterGameData.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/motion/RegisterMotion.h"
#include "engine/physics/RegisterPhysics.h"
#include "engine/scene/World.h"
#include "engine/ui/RegisterUi.h"
#include "engine/view/RegisterView.h"
#include "foundation/RegisterFoundation.h"
#include "lane/RegisterMatchScene.h"
#include "lane/ThrowLane.h"
#include "tests/content/ContentFolder.h"

/// A world that knows the match's classes and the game's content.
struct GameWorld {
    ContentFolder Files;
    Engine::World World;

    GameWorld()
    {
        using namespace Engine;
        Clock::Reset();
        Random::Shared() = Random(7);
        RegisterMotion(World.Classes());
        RegisterPhysics(World.Classes());
        RegisterUi(World.Classes());
        RegisterView(World.Classes());
        RegisterFoundation(World.Classes());
        RegisterGameData(World.Classes());
        RegisterMatchScene(World.Classes());
        World.Content().SetSource(&Files);
    }
};

/// The lane of the game's content.
struct GameLane : GameWorld {
    std::unique_ptr<Gameplay::ThrowLane> Lane = std::make_unique<Gameplay::ThrowLane>(World);

    /// Throws a ball, and gives the seconds until everything rests, 15 at most.
    float Throw(Gameplay::Launch launch, float side = 0.0f, float power = 1.0f)
    {
        Lane->SetUp();
        Lane->Throw(launch, power, side);
        float seconds = 0.0f;
        do {
            Lane->Step();
            seconds += Engine::Clock::FIXED_STEP_SECONDS;
        } while (seconds < 15.0f && !Lane->IsOver());
        return seconds;
    }
};
