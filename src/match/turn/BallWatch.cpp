#include "match/turn/BallWatch.h"

#include <algorithm>
#include <cmath>

#include "core/data/GameConstants.h"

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
    const float z = std::floor(_ball->Owner()->Position().z / POSITION_STEP) * POSITION_STEP;
    if (z <= _previousBallZPosition)
        return;
    const auto isAt = [z](float position) { return z >= position && z < position + POSITION_STEP; };
    if (isAt(SPIN_POINT_Z_POSITION))
        _physicSubject.OnBallPassSpinPoint();
    else if (isAt(BALL_TRACK_END_Z_POSITION))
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
