/*
 * Gives the motion tests a world in which the motion behaviours and Lamp are registered, so that
 * Read can build objects that name them in JSON and Frames can step them, by default in tenths of
 * a second.
 */
#pragma once

#include <string>

#include <gtest/gtest.h>

#include "engine/base/Color.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/RegisterMotion.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"

/// A behaviour that animations write to in tests.
class Lamp final : public Engine::Behaviour {
public:
    float Power = 0.0f;
    int Step = 0;
    bool IsOn = false;
    Engine::Color Color;
    int TimesAnimated = 0;

    // TimesAnimated is left out: it counts the calls of OnAnimated and is no target for a track.
    FIELDS(FIELD(Power), FIELD(Step), FIELD(IsOn), FIELD(Color))

private:
    void OnAnimated() override { ++TimesAnimated; }
};

struct MotionTest : testing::Test {
    Engine::World World;

    MotionTest()
    {
        Engine::RegisterMotion(World.Classes());
        World.Classes().Add<Lamp>();
    }
    Engine::SceneObject& Read(std::string_view json) { return *Engine::ReadObject(json, "test", World.ActiveScene()); }
    void Frames(int count, float seconds = 0.1f)
    {
        for (int i = 0; i < count; ++i)
            World.Step(seconds);
    }
};
