#pragma once

#include <cstdint>

#include "engine/base/Vector.h"

namespace Shared::Messages::Configs {
struct StatConversionConfig;
}

namespace Gameplay {

class ExtraEffectHelper;
class IBallChoice;

/// The motion with which the ball leaves the hand, in metres a second and radians a second. `Ball::ThrowBall` takes
/// both.
struct Launch {
    Engine::Vector3 Velocity;
    Engine::Vector3 AngularVelocity;
};

/// A force of length 1 gives the loft its full angle, in degrees; a shorter pull lofts less. The spin is the ball's
/// stat with the sign of its side: above 0 it curves to the right.
Launch CalculateLaunch(Engine::Vector3 force, float speed, float loftAngle, int32_t spin,
                       const Shared::Messages::Configs::StatConversionConfig& config);

/// Gives the player's speed with the critical effect of the chosen ball, but never a speed too slow to arrive. Both
/// helpers may be missing.
float CalculateLaunchSpeed(float playerSpeed, const ExtraEffectHelper* effectHelper, const IBallChoice* ballChoice);

} // namespace Gameplay
