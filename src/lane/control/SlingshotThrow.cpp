/*
 * Works out where the ball is while it is pulled and after it is let go. ShowPulled needs only the
 * line and the power. A throw starts with Begin, which keeps the release and measures the parts of
 * the way; FlyBack then moves the ball by time until it returns true, and is left out when the
 * bowler carries the ball. BeginToss comes next and shares the rest among whole frames, and Toss
 * is called until it returns true.
 */
#include "lane/control/SlingshotThrow.h"

#include <algorithm>
#include <cmath>

#include "core/data/GameParameters.h"
#include "core/data/constants/Lane.h"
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

// A throw to one side is pulled to the other: with Root.x at 0.2 and an angle of 45 degrees, a
// depth of 0.5 gives 0.2 - 0.5 = -0.3.
float PullLine::XAt(float depth) const
{
    return Root.x - std::tan(DirectionAngle * Engine::DEGREES_TO_RADIANS) * depth;
}

// --- In the hand

float SlingshotThrow::MapProgressForBallMoving(float progress) const
{
    // Power 1 becomes AimProgressToOverpower and the greatest power becomes 1, so the normal pull
    // and the overpower each have their own part of the range.
    const Client::GameParameters& parameters = Client::GameParameters::Default();
    const float sources[] = {0.0f, 1.0f, parameters.AimOverpowerMaxMultiplier};
    const float shares[] = {0.0f, parameters.AimProgressToOverpower, 1.0f};
    return MathExtensions::MathExtensionMethods::MapValue(progress, sources, shares);
}

// Power 0 lies at the start offset and power 1 at _maxBallZPosition; a power above 1 goes on
// beyond it.
float SlingshotThrow::PullDepth(float power) const
{
    return power * (_maxBallZPosition - AIM_START_Z_OFFSET) + AIM_START_Z_OFFSET;
}

void SlingshotThrow::Show(SceneObject& ball, const PullLine& line, float depth, float back) const
{
    // This undoes PullDepth to get the power back from the depth, so that height and size also
    // follow the ball while it flies back.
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
    // _release must be set before this call, which reads it. The call in turn sets _tossDuration
    // and _tossArcLength for the lines below.
    PrepareForTossing();
    _simpleThrowLastStepDistance = _distanceToToss = 0.0f;
    _simpleThrowDuration = _tossDuration + SIMPLE_THROW_AIM_DURATION;
    _simpleThrowTime = 0.0f;
    _useSimpleThrow = release.Visual == ThrowVisualVariant::WithoutAnimation;
    // The way back counts by how much the ball rises on it.
    const float rise =
        _useSimpleThrow ? EvaluateCurve(MapProgressForBallMoving(release.Power)) - EvaluateCurve(0.0f) : 0.0f;
    _fullThrowArcLength = rise + _tossArcLength;
    // A rise of 0.1 before an arc of 0.3 makes the way back a quarter of the whole. With a loft
    // from 0 to 1 the arc is at least 0.3 * 20 degrees, about 0.105 long, so the divisor is not
    // zero.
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
    // The centre lies one radius above the arc's start. The ball hangs below it and swings
    // forwards and upwards about a level axis across the throw.
    _rootPosition = {place.x, BallPosition.y + _simpleThrowEndAdditionalHeight + _initialMagnitude, place.z};
    _tossDuration = std::lerp(TOSS_MIN_DURATION, TOSS_MAX_DURATION, loft) * _release.Power;
    _rotationVector = Cross(_release.Direction, Vector3::UP).Normalized();
    _tossArcLength = _initialMagnitude * _tossRotationAngle * Engine::DEGREES_TO_RADIANS;
}

bool SlingshotThrow::FlyBack()
{
    _simpleThrowTime += Engine::Clock::DeltaTime();
    // The easing starts slowly: a share of 0.25 is reached only after about 0.66 of the duration,
    // and there the flight back ends.
    const float way = Evaluate(Engine::Ease::InCirc, Clamp01(_simpleThrowTime / _simpleThrowDuration));
    SceneObject& ball = *_release.Ball;
    if (way >= _simpleThrowLengthPercent) {
        _simpleThrowLastStepDistance = (ball.Position() - _previousThrowPosition).Length();
        _distanceToToss = (TossedTo(0.0f) - ball.Position()).Length();
        _useSimpleThrow = false;
        return true;
    }
    // The divisor is above zero here, as a share of 0 has already ended the flight above.
    const float back = way / _simpleThrowLengthPercent;
    _previousThrowPosition = ball.Position();
    Show(ball, _release.Line, PullDepth(_release.Power) * (1.0f - back), back);
    return false;
}

void SlingshotThrow::BeginToss()
{
    constexpr float MOST_FRAMES = 20.0f;
    constexpr float SHORTEST_STRIDE = 0.001f;
    const float arc = _tossArcLength * MapProgressForBallMoving(_release.Power);
    const float distance = _distanceToToss + arc;
    // The ball goes on at least as fast as it came, and arrives with a whole frame. If a bit of the way were left over
    // for one, it would seem to stop before it is launched.
    const float stride = std::max({_simpleThrowLastStepDistance, distance / MOST_FRAMES, SHORTEST_STRIDE});
    _tossFrames = std::max(static_cast<int>(distance / stride), 1);
    // With 0.02 left to the arc, an arc of 0.1 and a last step of 0.05, the distance is 0.12. That
    // makes 2 frames and a step of 0.12 / (2 * 0.1) = 0.6, so Toss goes to 0.4 and then to 1,
    // moving the ball by about 0.06 each time.
    _tossProgressStep = arc > 0.0f ? distance / (static_cast<float>(_tossFrames) * arc) : 0.0f;
}

Vector3 SlingshotThrow::TossedTo(float progress) const
{
    const float angle = Clamp01(progress) * _tossRotationAngle * MapProgressForBallMoving(_release.Power);
    return _rootPosition + Quaternion::FromAxis(_rotationVector, angle) * (Vector3::UP * -_initialMagnitude);
}

bool SlingshotThrow::Toss()
{
    _previousThrowPosition = _release.Ball->Position();
    // Counting down makes the last progress exactly 1, so rounding cannot leave the ball short of
    // the arc's end.
    --_tossFrames;
    _release.Ball->SetPosition(TossedTo(1.0f - static_cast<float>(_tossFrames) * _tossProgressStep));
    return _tossFrames <= 0;
}

float SlingshotThrow::Speed() const
{
    const float seconds = Engine::Clock::DeltaTime();
    return _release.Ball && seconds > 0.0f ? (_release.Ball->Position() - _previousThrowPosition).Length() / seconds
                                           : 0.0f;
}

} // namespace Gameplay
