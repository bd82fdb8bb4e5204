/*
 * Follows a ball down the lane in whole steps and reports the spin point, the end of the track and
 * each newly touched pin once per throw. Begin must come first for every throw, as it clears what
 * was seen of the last one.
 */
#include "match/turn/BallWatch.h"

#include <algorithm>
#include <cmath>

using namespace Game::Constants;

namespace Gameplay {

void BallWatch::Begin(Ball& ball)
{
    _ball = ball;
    _previousBallZPosition = 0.0f;
    _touchedPins.clear();
}

void BallWatch::Update()
{
    if (!_ball)
        return;
    // The place is rounded down: with a step of 0.5, a ball at 3.7 counts as 3.5. A ball that
    // rolls back changes nothing, so no point is passed twice.
    const float z = std::floor(_ball->Owner()->Position().z / POSITION_STEP) * POSITION_STEP;
    if (z <= _previousBallZPosition)
        return;
    // In a slow frame a ball goes further than one step.
    const auto hasPassed = [&](float position) { return z >= position && _previousBallZPosition < position; };
    if (hasPassed(SPIN_POINT_Z_POSITION))
        _physicSubject.OnBallPassSpinPoint();
    if (hasPassed(BALL_TRACK_END_Z_POSITION))
        _ball->ToStopAllSounds();
    _previousBallZPosition = z;
}

void BallWatch::OnPin(const Engine::Contact& contact)
{
    if (std::ranges::find(_touchedPins, contact.Object, &Engine::Ref<Engine::SceneObject>::Get) != _touchedPins.end())
        return;
    _touchedPins.emplace_back(contact.Object);
    _physicSubject.OnBallHitPin();
}

} // namespace Gameplay
