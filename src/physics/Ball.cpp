/*
 * Puts the owning scene object at the ball's fixed start and sets the mass of its rigid body.
 */
#include "physics/Ball.h"

#include "core/data/GameConstants.h"
#include "engine/physics/RigidBody.h"

namespace Gameplay {

void Ball::ResetBall()
{
    Owner()->SetPosition(Game::Constants::BallPosition);
}

void Ball::SetMass(float mass)
{
    Owner()->GetOrAddBehaviour<Engine::RigidBody>().SetMass(mass);
}

} // namespace Gameplay
