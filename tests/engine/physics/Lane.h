/*
 * Declares the bowling lane shared by the physics tests, with its measures, its surfaces and the
 * calls to throw the ball and judge the pins. A new lane is ready to play once constructed.
 */
#pragma once

#include <memory>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/World.h"

/// A bowling lane with ten pins and a ball. Sizes are in metres and kilograms, and the foul line is at z = 0.
class Lane final {
public:
    // Seconds for each physics step; tests also use it to work out expected speeds.
    static constexpr float STEP = 0.0075f;
    static constexpr float BALL_RADIUS = 0.1085f;
    static constexpr float PIN_DECK = 18.288f;

    Lane();

    Engine::SceneObject& AddGround(const char* name, Engine::Vector3 center, Engine::Vector3 size,
                                   std::shared_ptr<Engine::PhysicsMaterial> material = nullptr);
    Engine::RigidBody& AddPin(Engine::Vector3 position);
    static void ResetPin(Engine::RigidBody& pin, Engine::Vector3 position);

    void Throw(Engine::Vector3 from, Engine::Vector3 velocity, Engine::Vector3 spin = {});
    void Run(float seconds);
    int FallenPins() const;
    static bool Stands(const Engine::RigidBody& pin);

    Engine::World World;
    std::shared_ptr<Engine::PhysicsMaterial> LaneSurface = Surface(0.2f, 0.0f);
    // One object for all colliders of all pins, so a change to it reaches every pin.
    std::shared_ptr<Engine::PhysicsMaterial> PinSurface = Surface(0.4f, 0.7f);
    // Points to bodies owned by World, in the order of PIN_SPOTS.
    std::vector<Engine::RigidBody*> Pins;
    Engine::RigidBody* Ball;

    static std::shared_ptr<Engine::PhysicsMaterial> Surface(float friction, float bounciness);
    static const std::vector<Engine::Vector3> PIN_SPOTS;
};
