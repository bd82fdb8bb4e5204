#pragma once

#include "engine/scene/World.h"
#include "lane/Ball.h"
#include "lane/Launch.h"
#include "lane/PinHolder.h"
#include "lane/TrackFriction.h"

namespace Gameplay {

/// The game's lane with its ball and pins, and no match around them: for whoever throws without a player. Equal throws
/// fell the same pins, until the pins are scattered.
class ThrowLane final {
public:
    /// The world's content must hold the match's templates.
    explicit ThrowLane(Engine::World& world);
    ThrowLane(const ThrowLane&) = delete;
    ThrowLane& operator=(const ThrowLane&) = delete;
    ~ThrowLane() { _root.DestroyNow(); }

    Ball& TheBall() { return *_ball; }
    PinHolder& Pins() { return *_pins; }

    /// Puts ball and pins at rest in their places. Without a list all pins stand.
    void SetUp(const Engine::List<int32_t>& standing = {});
    /// Throws from a place `side` metres beside the usual one. `power` is the slingshot's, which makes the pins
    /// heavier.
    void Throw(const Launch& launch, float power, float side = 0.0f);
    /// Runs one physics step.
    void Step();
    /// Answers whether the ball has left the lane or lies still, and no pin moves.
    bool IsOver() const;

private:
    Engine::SceneObject& _root;
    Engine::Ref<Ball> _ball;
    Engine::Ref<PinHolder> _pins;
    Engine::Ref<TrackFriction> _friction;
};

} // namespace Gameplay
