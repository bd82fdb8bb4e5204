/*
 * Builds lane, ball and rack from the match's templates and plays throws on them in steps that the
 * caller drives. The order is SetUp, Throw, then Step until IsOver answers true. A step moves the
 * shared physics scene, and with it whatever else is in there.
 */
#include "lane/ThrowLane.h"

#include "core/data/GameParameters.h"
#include "core/data/constants/Lane.h"
#include "engine/base/Clock.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/scene/Content.h"
#include "model/match/Constants.h"

namespace Gameplay {

using Engine::SceneObject;

ThrowLane::ThrowLane(Engine::World& world)
    : _root(world.Create("ThrowLane"))
{
    const auto make = [&](const char* path) -> SceneObject& {
        // Hanging the instances under the root lets the destructor remove them by destroying the
        // root.
        return Instantiate(*world.Content().LoadTemplate(path), &_root);
    };
    _friction = make("Match/LaneBodies").FindBehaviour<TrackFriction>();
    // Without this call both friction limits stay 0, and so does the friction along the whole
    // lane.
    _friction->Setup();
    _ball = make("Match/Ball").FindBehaviour<Ball>();
    _pins = make("Match/PinHolder").FindBehaviour<PinHolder>();
    // This must come before SpawnPins, which already sets up a rack and would scatter it.
    _pins->Scatter = 0.0f;
    _pins->SpawnPins(Shared::Messages::Constants::PIN_COUNT);
    const Client::GameParameters& parameters = Client::GameParameters::Default();
    _ball->SetMass(parameters.BallMass);
    _pins->SetMass(parameters.PinMass);
}

void ThrowLane::SetUp(const Engine::List<int32_t>& standing)
{
    _pins->ResetPins(standing);
    _ball->ResetBall();
}

void ThrowLane::Throw(const Launch& launch, float power, float side)
{
    _pins->ApplyThrowPower(power);
    // The place is counted from the fixed ball position, so `side` does not add up over several
    // throws.
    _ball->Owner()->SetPosition(Game::Constants::BallPosition + Engine::Vector3::RIGHT * side);
    _ball->ThrowBall(launch.Velocity, launch.AngularVelocity);
}

void ThrowLane::Step()
{
    _friction->ApplyFrictionForPosition(_ball->Owner()->Position());
    Engine::PhysicsScene::Shared().Step(Engine::Clock::FIXED_STEP_SECONDS);
}

bool ThrowLane::IsOver() const
{
    // A ball at rest after SetUp can meet this test too, so ask after Throw.
    const bool isBallGone = _ball->Owner()->Position().z > Game::Constants::BALL_TRACK_END_Z_POSITION;
    return (isBallGone || _ball->Velocity().Length() < Game::Constants::BALL_SLEEP_VELOCITY) && _pins->IsAllPinStops();
}

} // namespace Gameplay
