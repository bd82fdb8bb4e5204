#include "lane/control/SlingshotThrow.h"

#include <algorithm>
#include <cmath>

#include "core/data/GameConstants.h"
#include "core/data/GameParameters.h"
#include "engine/base/Clock.h"
#include "engine/base/Easing.h"
#include "foundation/utilities/MathExtensions.h"

namespace Gameplay {

using Engine::Clamp01;
using Engine::Quaternion;
using Engine::SceneObject;
using Engine::Vector3;
using Game::Constants::AIM_START_Z_OFFSET;
using Game::Constants::BallPosition;

float PullLine::XAt(float depth) const
{
    return Root.x - std::tan(DirectionAngle * Engine::DEGREES_TO_RADIANS) * depth;
}

// --- In the hand

float SlingshotThrow::MapProgressForBallMoving(float progress) const
{
    const Client::GameParameters& parameters = Client::GameParameters::Default();
    const float sources[] = {0.0f, 1.0f, parameters.AimOverpowerMaxMultiplier};
    const float shares[] = {0.0f, parameters.AimProgressToOverpower, 1.0f};
    return MathExtensions::MathExtensionMethods::MapValue(progress, sources, shares);
}

float SlingshotThrow::PullDepth(float power) const
{
    return power * (_maxBallZPosition - AIM_START_Z_OFFSET) + AIM_START_Z_OFFSET;
}

void SlingshotThrow::Show(SceneObject& ball, const PullLine& line, float depth, float back) const
{
    const float share =
        MapProgressForBallMoving((depth - AIM_START_Z_OFFSET) / (_maxBallZPosition - AIM_START_Z_OFFSET));
    const float height = Engine::Lerp(EvaluateCurve(share), _simpleThrowEndAdditionalHeight, back);
    ball.SetPosition({line.XAt(depth), BallPosition.y + height, -depth});
    ball.SetLocalScale(Vector3::ONE * (1.0f + Clamp01(share) * _scaleProgressMultiplier));
}

void SlingshotThrow::ShowPulled(SceneObject& ball, const PullLine& line, float power) const
{
    Show(ball, line, PullDepth(power), /*back=*/0.0f);
}

// --- Let go

void SlingshotThrow::Begin(const Release& release)
{
    constexpr float SIMPLE_THROW_AIM_DURATION = 0.25f;
    _release = release;
    _previousThrowPosition = release.Held;
    PrepareForTossing();
    _simpleThrowOverPercent = _simpleThrowLastStepDistance = 0.0f;
    _simpleThrowDuration = _tossDuration + SIMPLE_THROW_AIM_DURATION;
    _simpleThrowTime = 0.0f;
    _useSimpleThrow = release.Visual == ThrowVisualVariant::WithoutAnimation;
    // The way back counts by how much the ball rises on it.
    const float rise =
        _useSimpleThrow ? EvaluateCurve(MapProgressForBallMoving(release.Power)) - EvaluateCurve(0.0f) : 0.0f;
    _fullThrowArcLength = rise + _tossArcLength;
    _simpleThrowLengthPercent = rise / _fullThrowArcLength;
}

void SlingshotThrow::PrepareForTossing()
{
    constexpr float TOSS_MIN_DURATION = 0.03f;
    constexpr float TOSS_MAX_DURATION = 0.08f;
    constexpr float MIN_TOSS_ROTATION_ANGLE = 20.0f;
    constexpr float MAX_TOSS_ROTATION_ANGLE = 60.0f;
    constexpr float MIN_RADIUS = 0.3f;
    constexpr float MAX_RADIUS = 0.6f;
    const float loft = _release.Loft;
    const Vector3 place = _release.Line.Root;
    _tossRotationAngle = std::lerp(MIN_TOSS_ROTATION_ANGLE, MAX_TOSS_ROTATION_ANGLE, loft);
    _initialMagnitude = std::lerp(MIN_RADIUS, MAX_RADIUS, loft);
    _rootPosition = {place.x, BallPosition.y + _simpleThrowEndAdditionalHeight + _initialMagnitude, place.z};
    _tossDuration = std::lerp(TOSS_MIN_DURATION, TOSS_MAX_DURATION, loft) * _release.Power;
    _rotationVector = Cross(_release.Direction, Vector3::UP).Normalized();
    _tossArcLength = _initialMagnitude * _tossRotationAngle * Engine::DEGREES_TO_RADIANS;
}

bool SlingshotThrow::FlyBack()
{
    _simpleThrowTime += Engine::Clock::DeltaTime();
    const float way = Evaluate(Engine::Ease::InCirc, Clamp01(_simpleThrowTime / _simpleThrowDuration));
    SceneObject& ball = *_release.Ball;
    if (way >= _simpleThrowLengthPercent) {
        _simpleThrowOverPercent = way - _simpleThrowLengthPercent;
        _simpleThrowLastStepDistance = (ball.Position() - _previousThrowPosition).Length();
        _useSimpleThrow = false;
        return true;
    }
    const float back = way / _simpleThrowLengthPercent;
    _previousThrowPosition = ball.Position();
    Show(ball, _release.Line, PullDepth(_release.Power) * (1.0f - back), back);
    return false;
}

void SlingshotThrow::BeginToss()
{
    constexpr float SLOWEST_TOSS_STEP = 0.05f; // of the arc, in a frame
    _tossProgress = _simpleThrowOverPercent / (_tossArcLength / _fullThrowArcLength);
    // A frame in which the ball hardly moved must not leave it hanging in the air.
    _tossProgressStep = std::max(_simpleThrowLastStepDistance / _tossArcLength, SLOWEST_TOSS_STEP);
}

bool SlingshotThrow::Toss()
{
    const float angle = Clamp01(_tossProgress) * _tossRotationAngle * MapProgressForBallMoving(_release.Power);
    _previousThrowPosition = _release.Ball->Position();
    _release.Ball->SetPosition(_rootPosition
                               + Quaternion::FromAxis(_rotationVector, angle) * (Vector3::UP * -_initialMagnitude));
    const bool isOver = _tossProgress >= 1.0f;
    _tossProgress += _tossProgressStep;
    return isOver;
}

float SlingshotThrow::Speed() const
{
    const float seconds = Engine::Clock::DeltaTime();
    return _release.Ball && seconds > 0.0f ? (_release.Ball->Position() - _previousThrowPosition).Length() / seconds
                                           : 0.0f;
}

} // namespace Gameplay
