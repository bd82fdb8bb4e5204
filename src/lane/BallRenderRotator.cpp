/*
 * Slows the turning of the visible ball by blending, in each fixed step, the rotation it last
 * showed with the one the object has now. The share of the new rotation grows down the lane. The
 * angles shown add up, and each 540 degrees the sound holder is told. SetUpdated(true) takes the
 * rotation that the first blend starts from.
 */
#include "lane/BallRenderRotator.h"

#include <algorithm>
#include <cmath>

#include "core/data/constants/Lane.h"
#include "engine/base/Easing.h"
#include "engine/physics/PhysicsScene.h"

namespace Gameplay {

namespace {

constexpr float PROGRESS_OFFSET = 0.15f;
constexpr float PROGRESS_MAX_SCALE = 1.0f;
constexpr float ONE_TURN_ANGLE_DEGREE = 540.0f;
/// How far beyond the point where the spin begins to turn the ball's way the visible ball grips fully.
constexpr float FULL_GRIP_METRES = 8.1304f;
constexpr float SAME_ROTATION = 0.999999f;

} // namespace

void BallRenderRotator::OnEnabled() { Engine::PhysicsScene::Of(Owner()->Scene()).ShowBetweenSteps(*Owner()); }

void BallRenderRotator::OnDisabled() { Engine::PhysicsScene::Of(Owner()->Scene()).ShowAsStepped(*Owner()); }

void BallRenderRotator::SetUpdated(bool isUpdated)
{
    _isUpdated = isUpdated;
    if (isUpdated)
        _previousRotation = Owner()->Rotation();
}

void BallRenderRotator::ResetRotator()
{
    Owner()->SetLocalRotation({});
    _cummulativeAngle = 0.0f;
}

void BallRenderRotator::OnFixedUpdate()
{
    if (!_isUpdated)
        return;
    const float grip = (Owner()->Position().z - Game::Constants::SPIN_POINT_Z_POSITION) / FULL_GRIP_METRES;
    // Up to the spin point progress stays at 0.15, which the cubic ease turns into a share of
    // about 0.003; halfway to full grip 0.575 gives about 0.19.
    const float progress = PROGRESS_OFFSET + (PROGRESS_MAX_SCALE - PROGRESS_OFFSET) * std::clamp(grip, 0.0f, 1.0f);
    const Engine::Quaternion rotation =
        Lerp(_previousRotation, Owner()->Rotation(), Evaluate(Engine::Ease::InCubic, progress));
    Owner()->SetRotation(rotation);

    // The absolute value is needed because a quaternion and its negative are the same rotation.
    if (std::abs(Dot(_previousRotation, rotation)) <= SAME_ROTATION)
        _cummulativeAngle += Angle(_previousRotation, rotation);
    if (_cummulativeAngle >= ONE_TURN_ANGLE_DEGREE) {
        _soundHolder->OnBallRotated();
        // The remainder is kept: 550 degrees leave 10.
        _cummulativeAngle -= ONE_TURN_ANGLE_DEGREE;
    }
    _previousRotation = rotation;
}

} // namespace Gameplay
