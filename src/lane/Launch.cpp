#include "lane/Launch.h"

#include <algorithm>

#include "core/data/GameParameters.h"
#include "core/data/constants/Lane.h"
#include "engine/base/Quaternion.h"
#include "lane/ExtraEffectHelper.h"
#include "match_rules/StatsConversionHelper.h"

namespace Gameplay {

using Engine::Quaternion;
using Engine::Vector3;

Launch CalculateLaunch(Vector3 force, float speed, float loftAngle, int32_t spin,
                       const Shared::Messages::Configs::StatConversionConfig& config)
{
    namespace Convert = Shared::Messages::StatsConversionHelper;
    const Vector3 tilted =
        Quaternion::FromAxis(Vector3::FORWARD, -Convert::SpinStatToTilt(spin, config)) * Vector3::RIGHT;
    const Vector3 axis = Quaternion::FromAxis(Vector3::UP, Convert::SpinStatToRotation(spin, config)) * tilted;
    const Vector3 velocity = force.Normalized() * speed;
    const Vector3 side = Cross(velocity, Vector3::UP).Normalized();
    return {Quaternion::FromAxis(side, force.Length() * loftAngle) * velocity,
            axis * (Convert::SpinStatToRPM(spin, config) * Game::Constants::ANGULAR_SPEED_MULTIPLIER)};
}

float CalculateLaunchSpeed(float playerSpeed, const ExtraEffectHelper* effectHelper, const IBallChoice* ballChoice)
{
    const auto ball = ballChoice ? ballChoice->GetLastSelectedBall() : nullptr;
    if (ball && effectHelper)
        playerSpeed = effectHelper->TryModifyPlayerThrowSpeed(playerSpeed, ball->BallTemplateId);
    return std::max(playerSpeed, Client::GameParameters::Default().ThrowMinSpeed);
}

} // namespace Gameplay
