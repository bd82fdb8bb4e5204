/*
 * Steps particle systems through frames of different lengths and checks how many particles live,
 * for how long and where. Settings are written straight into the fields, and the particles are
 * read back after a step. The number alive results from bursts and rate, the cap on particles and
 * their lifetimes together.
 */
#include "engine/motion/ParticleSystem.h"

#include "engine/motion/ObjectTweens.h"
#include "tests/engine/motion/MotionTest.h"

using namespace Engine;

TEST_F(MotionTest, ParticlesLiveOneByOneWithoutBeingDrawn)
{
    auto& flow = World.Create<ParticleSystem>("Coins");
    SceneObject& counter = World.Create("Counter");
    counter.SetPosition({0.0f, 10.0f, 0.0f});
    flow.Stop();
    flow.EmissionRate = 0.0f;
    flow.MaxParticles = 20;
    // By 0.15 s both bursts are due, 30 particles in all, and none can have died with a lifetime
    // of at least 0.5 s. The cap leaves 20.
    flow.Bursts = {{0.0f, 15}, {0.1f, 15}};
    flow.StartLifetime = {0.5f, 1.0f};
    flow.Targets = {counter};
    flow.Play();
    EXPECT_EQ(flow.ParticleCount(), 0);
    Frames(1, 0.05f);
    EXPECT_EQ(flow.ParticleCount(), 15);
    Frames(2, 0.05f);
    EXPECT_EQ(flow.ParticleCount(), 20) << "no more than its most";
    for (const Particle& coin : flow.Particles()) {
        EXPECT_GE(coin.StartLifetime, 0.5f);
        EXPECT_LE(coin.StartLifetime, 1.0f);
        EXPECT_LT(coin.RemainingLifetime, coin.StartLifetime);
    }
    int alive = 20;
    // 22 frames make 1.1 s, more than the longest lifetime, and nothing new may appear meanwhile.
    for (int frame = 0; frame < 22; ++frame) {
        Frames(1, 0.05f);
        EXPECT_LE(flow.ParticleCount(), alive);
        alive = flow.ParticleCount();
        for (const Particle& coin : flow.Particles())
            EXPECT_TRUE(coin.RemainingLifetime > 0.03f || flow.WorldPositionOf(coin).y > 8.5f)
                << "its end is the counter";
    }
    EXPECT_EQ(alive, 0);
    EXPECT_FALSE(flow.IsAlive());
}

TEST_F(MotionTest, ParticlesFollowATargetThatATweenMovesInTheSameFrame)
{
    auto& flow = World.Create<ParticleSystem>("Coins");
    SceneObject& counter = World.Create("Counter");
    flow.Targets = {counter};
    LocalMoveXTo(counter, 10.0f, 1.0f)->SetEase(Ease::Linear);
    Frames(5);
    const Particle& coin = flow.Particles().front();
    const float share = 1.0f - coin.RemainingLifetime / coin.StartLifetime;
    // The pull grows with the square of the age: at half its life a particle has gone a quarter of
    // the way. The counter moves 1 unit a frame, so a system that ran ahead of the tween would aim
    // at its old place.
    EXPECT_NEAR(coin.Position.x, counter.Position().x * share * share, 1e-4f);
}

TEST_F(MotionTest, EmissionKeepsItsRateInAnyFrames)
{
    for (const float frame : {0.01f, 0.07f, 0.5f}) {
        auto& smoke = World.Create<ParticleSystem>("Smoke");
        smoke.StartLifetime = {10.0f, 10.0f};
        smoke.IsLooping = true;
        smoke.Bursts.clear();
        smoke.MaxParticles = 100;
        smoke.EmissionRate = 30.0f;
        smoke.SimulationSpeed = 2.0f;
        // 30 a second at double speed make 60. Frames of 0.07 s add up to only 0.98 s, hence the
        // tolerance. A frame of 0.01 s owes 0.6 of a particle, so fractions have to carry over.
        Frames(static_cast<int>(std::lround(1.0f / frame)), frame);
        EXPECT_NEAR(smoke.ParticleCount(), 60, 2);
        smoke.Owner()->DestroyNow();
    }
}

TEST_F(MotionTest, WhatAFastSystemLeavesBehindLiesAlongItsWay)
{
    auto& trail = World.Create<ParticleSystem>("Trail");
    trail.StartLifetime = {10.0f, 10.0f};
    trail.StartSpeed = {};
    trail.Bursts.clear();
    trail.MaxParticles = 100;
    trail.EmissionRate = 100.0f;
    trail.StaysInWorld = true;
    // Ten particles fall due while the object moves 1 unit, so neighbours lie 0.1 apart. Placed
    // where the object stands at each step, they would form heaps instead.
    for (float z = 1.0f; z < 4.0f; z += 1.0f) {
        trail.Owner()->SetPosition({0.0f, 0.0f, z});
        Frames(1, 0.1f);
    }
    ASSERT_GT(trail.ParticleCount(), 20);
    for (size_t i = 1; i < trail.Particles().size(); ++i)
        EXPECT_NEAR(trail.Particles()[i].Position.z - trail.Particles()[i - 1].Position.z, 0.1f, 0.01f);
}

TEST_F(MotionTest, ASystemNobodyHasFilledSendsOneFullSwarm)
{
    auto& flow = MakeDefault<ParticleSystem>();
    Frames(1);
    EXPECT_EQ(flow.ParticleCount(), flow.MaxParticles);
    Frames(11);
    EXPECT_FALSE(flow.IsAlive());

    // Even a tenth of a second at this rate is far beyond the range of an int, so the number has
    // to be limited before it becomes one.
    flow.EmissionRate = 1e30f;
    flow.Play();
    Frames(1);
    EXPECT_EQ(flow.ParticleCount(), flow.MaxParticles) << "however many were asked for";
}

TEST_F(MotionTest, ParticlesAreAliveAsLongAsOneBelowIs)
{
    auto& outer = World.Create<ParticleSystem>("Outer");
    auto& inner = World.Create<ParticleSystem>("Inner", outer.Owner());
    outer.Duration = outer.StartLifetime.x = outer.StartLifetime.y = 0.1f;
    inner.Duration = 0.5f;
    Frames(4);
    EXPECT_FALSE(outer.IsAlive(/*withChildren=*/false));
    EXPECT_TRUE(outer.IsAlive());
    // Stop ends the sending but lets living particles live out their time, while Clear removes
    // them at once, those of the inner system included.
    outer.Stop();
    EXPECT_TRUE(outer.IsAlive()) << "what lives lives on";
    outer.Clear();
    EXPECT_FALSE(outer.IsAlive());
    outer.Play();
    Frames(1);
    EXPECT_TRUE(inner.IsPlaying());
    outer.Owner()->SetActive(false);
    EXPECT_EQ(inner.ParticleCount(), 0);
    outer.Owner()->SetActive(true);
    EXPECT_TRUE(inner.IsPlaying()) << "it plays when it is switched on";
}
