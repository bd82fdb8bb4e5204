#pragma once

#include <cstdint>

#include "engine/base/Vector.h"

namespace Shared::Messages::Configs {
struct StatConversionConfig;
}

namespace Gameplay {

class ExtraEffectHelper;
class IBallChoice;

/// With what the ball leaves the hand: metres a second and radians a second. `Ball::ThrowBall` takes both.
struct Launch {
    Engine::Vector3 Velocity;
    Engine::Vector3 AngularVelocity;
};

/// For a force of length 1 the loft is as given, in degrees; a shorter pull lofts less. The spin is the ball's stat
/// with the sign of its side: above 0 it curves to the right.
Launch CalculateLaunch(Engine::Vector3 force, float speed, float loftAngle, int32_t spin,
                       const Shared::Messages::Configs::StatConversionConfig& config);

/// The player's speed with what the critical effect adds for the chosen ball, and never too slow to arrive. Both
/// helpers may be missing.
float CalculateLaunchSpeed(float playerSpeed, const ExtraEffectHelper* effectHelper, const IBallChoice* ballChoice);

} // namespace Gameplay
