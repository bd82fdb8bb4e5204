#include <algorithm>
#include <array>
#include <cmath>

#include "core/data/GameConstants.h"
#include "core/data/GameParameters.h"
#include "core/data/PlayerData.h"
#include "engine/base/Clock.h"
#include "engine/base/Easing.h"
#include "engine/base/Random.h"
#include "foundation/Director.h"
#include "foundation/utilities/MathExtensions.h"
#include "lane/Ball.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/control/SlingshotModule.h"
#include "lane/scene/GameAnimationsStateController.h"
#include "lane/scene/UnitAnimator.h"

namespace Gameplay {

using Client::GameParameters;
using Engine::Clamp01;
using Engine::Quaternion;
using Engine::Vector3;
using Game::Constants::AIM_MAX_Z_OFFSET;
using Game::Constants::AIM_START_Z_OFFSET;
using Game::Constants::BallPosition;
using MathExtensions::MathExtensionMethods;
using Shared::Messages::ControlType;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

namespace {

constexpr float SIMPLE_THROW_AIM_DURATION = 0.25f;
constexpr float TOSS_MIN_DURATION = 0.03f;
constexpr float TOSS_MAX_DURATION = 0.08f;
constexpr float MIN_TOSS_ROTATION_ANGLE = 20.0f;
constexpr float MAX_TOSS_ROTATION_ANGLE = 60.0f;
constexpr float SLOWEST_TOSS_STEP = 0.05f; ///< of the arc, in a frame

} // namespace

// --- What the aim gives

Vector3 SlingshotModule::AimDirection() const
{
    return Quaternion::FromAxis(Vector3::UP, _directionAngle) * Vector3::FORWARD;
}

Vector3 SlingshotModule::ThrowDirection() const
{
    if (std::abs(_aimAngle) < GetSnapAngleForProgress())
        return AimDirection();
    const GameParameters& parameters = GameParameters::Default();
    const float swing = parameters.AimThrowDirectionChangeAngle;
    const float turn = parameters.ThrowMappedDirectionAngle;
    return Quaternion::FromAxis(Vector3::UP, MathExtensionMethods::MapValue(_aimAngle, -swing, swing, -turn, turn))
        * AimDirection();
}

Vector3 SlingshotModule::ThrowForce() const { return ThrowDirection() * _speedProgress.Value(); }

float SlingshotModule::AnimatedThrowSpeed() const
{
    const float seconds = Engine::Clock::DeltaTime();
    return _ball && seconds > 0.0f ? (_ball->Owner()->Position() - _previousThrowPosition).Length() / seconds : 0.0f;
}

float SlingshotModule::GetSnapAngleForProgress() const
{
    const GameParameters& parameters = GameParameters::Default();
    return (_speedProgress > 1.0f ? parameters.AimOverpowerSpeedSnapAngle : parameters.AimNormalSpeedSnapAngle)
        * _snapAngleMultiplier;
}

float SlingshotModule::GetAimSpeed() const
{
    const GameParameters& parameters = GameParameters::Default();
    const float sources[] = {0.0f, 1.0f, parameters.AimOverpowerMaxMultiplier};
    const float speeds[] = {parameters.AimMinAngleSpeed, parameters.AimMaxNormalAngleSpeed,
                            parameters.AimMaxOverpowerAngleSpeed};
    return MathExtensionMethods::MapValue(_speedProgress, sources, speeds) * AccuracyMultiplier * _aimSpeedMultiplier
        * PlayerAccuracyMultiplier;
}

bool SlingshotModule::IsFocused() const
{
    return ExtraEffectHelper && ExtraEffectHelper->EffectType().Get() == Client::ExtraEffectType::Focus;
}

SlingshotModule::AimSwing SlingshotModule::Swing() const
{
    switch (_controlType) {
    case ControlType::Slingshot:
    case ControlType::SlingshotReverseVisual:
    case ControlType::SlingshotReverseVisualWithoutAim: {
        const float angle = GameParameters::Default().AimThrowDirectionChangeAngle;
        return IsFocused() ? AimSwing{0.0f, 1.0f} : AimSwing{angle, angle};
    }
    case ControlType::Swipe:
        return {90.0f, 25.0f};
    default:
        return {0.0f, 1.0f};
    }
}

float SlingshotModule::MapProgressForBallMoving(float progress) const
{
    const GameParameters& parameters = GameParameters::Default();
    const float sources[] = {0.0f, 1.0f, parameters.AimOverpowerMaxMultiplier};
    const float shares[] = {0.0f, parameters.AimProgressToOverpower, 1.0f};
    return MathExtensionMethods::MapValue(progress, sources, shares);
}

/// How far behind its place the ball is drawn.
float SlingshotModule::PullDepth() const
{
    return _speedProgress * (_maxBallZPosition - AIM_START_Z_OFFSET) + AIM_START_Z_OFFSET;
}

float SlingshotModule::PulledX(float depth) const
{
    return _slingshotRoot->Owner()->Position().x - std::tan(_directionAngle * Engine::DEGREES_TO_RADIANS) * depth;
}

float SlingshotModule::PullShare(float depth) const
{
    return MapProgressForBallMoving((depth - AIM_START_Z_OFFSET) / (_maxBallZPosition - AIM_START_Z_OFFSET));
}

// --- Each frame

void SlingshotModule::OnUpdate()
{
    if (!_ball || !_slingshotRoot)
        return;
    if (_mode == SlingshotMode::Aim)
        UpdateAim();
    else if (_mode == SlingshotMode::Swing && _useSimpleThrow)
        UpdateSimpleThrow();
    else if (_mode == SlingshotMode::Toss)
        UpdateToss();
}

void SlingshotModule::UpdateAim()
{
    UpdateProgress();
    // Without a flick the throw has the power that the player sees, also when the finger rests since the last drag.
    if (_touchQueue.size() == 1)
        _touchQueue.front().Progress = _speedProgress;
    if (_controlHolder->IsPlayerTurn())
        SetFieldOfView(MathExtensionMethods::MapValue(_speedProgress, 0.0f,
                                                      GameParameters::Default().AimOverpowerMaxMultiplier, 0.0f, 3.0f));
    UpdateBallPosition();

    _directionMoveProgress += _directionMoveStep * 2.0f * GetAimSpeed() * Engine::Clock::DeltaTime() / Swing().Divisor;
    if (_directionMoveProgress >= 1.0f) {
        _directionMoveProgress = 2.0f - _directionMoveProgress;
        _directionMoveStep = -1.0f;
    }
    if (_directionMoveProgress <= 0.0f) {
        _directionMoveProgress = std::min(-_directionMoveProgress, 1.0f); // after a long frame it is far beyond
        _directionMoveStep = 1.0f;
    }
    _aimAngle = Swing().Amplitude * (2.0f * _directionMoveProgress - 1.0f);
    ShowAimAngle();
}

void SlingshotModule::ShowAimAngle()
{
    BaseAimControl& aim = _slingshotRoot->ActiveRoot();
    aim.SetAimYRotation(_aimAngle, _directionAngle);
    aim.UpdateArrowVisualForAngle(_aimAngle, GetSnapAngleForProgress());
}

void SlingshotModule::UpdateProgress()
{
    const GameParameters& parameters = GameParameters::Default();
    const float pull = (_slingshotRoot->Owner()->Position() - _transformPosition).Length();
    const float sources[] = {0.0f, parameters.AimProgressToOverpower, 1.0f};
    const float powers[] = {0.0f, 1.0f, parameters.AimOverpowerMaxMultiplier};
    const float share = (pull - AIM_START_Z_OFFSET) / (AIM_MAX_Z_OFFSET - AIM_START_Z_OFFSET);
    _speedProgress.Set(MathExtensionMethods::MapValue(share, sources, powers));
    _slingshotRoot->ActiveRoot().SwitchMaxLoft(_speedProgress >= 1.0f);
    _slingshotRoot->AimFlow().SetSpeedProgress(_speedProgress);
}

void SlingshotModule::UpdateBallPosition()
{
    constexpr float TREMBLE = 0.005f;
    constexpr float STILL_SHARE = 0.7f; ///< of the frames
    const float overpower = MathExtensionMethods::MapValue(
        _speedProgress, 1.0f, GameParameters::Default().AimOverpowerMaxMultiplier, 0.0f, 1.0f);
    Engine::Random& random = Engine::Random::Shared();
    Vector3 tremble;
    if (random.Range(0.0f, 1.0f) > STILL_SHARE)
        tremble =
            Vector3(random.Range(-TREMBLE, TREMBLE), 0.0f, random.Range(-TREMBLE, TREMBLE)) * (overpower * overpower);

    const float depth = PullDepth();
    const float share = PullShare(depth);
    _ball->Owner()->SetPosition(Vector3(PulledX(depth), BallPosition.y + EvaluateCurve(share), -depth) + tremble);
    _ball->Owner()->SetLocalScale(Vector3::ONE * (1.0f + share * _scaleProgressMultiplier));
}

void SlingshotModule::SetFieldOfView(float added)
{
    if (_aimCamera)
        _aimCamera->FieldOfView = _initialFOV + added;
}

// --- The release

void SlingshotModule::ThrowBall()
{
    _helpHand->StopTimer();
    TickTimer& timer = Director::Instance().SimpleTimer();
    timer.StopTimer(TickTimer::TimerType::TurnDuration);
    timer.StopTimer(TickTimer::TimerType::ThrowAimDuration);
    OnAimEnded.Raise();
    _isTouchEnabled = false;

    const float deviation = std::abs(_aimAngle);
    _throwStatus.Set(deviation <= GetSnapAngleForProgress() ? SlingshotThrowStatus::Perfect
                         : deviation <= GameParameters::Default().ThrowNiceStatusClampAngle
                         ? SlingshotThrowStatus::Nice
                         : SlingshotThrowStatus::Good,
                     /*forced=*/true);
    _throwResultDisplay->ShowResult(_throwStatus);

    const Vector3 root = _slingshotRoot->Owner()->Position();
    _ball->SwitchFreeze(true);
    _previousThrowPosition = _transformPosition;
    _simpleThrowEndPosition = {root.x, BallPosition.y + _simpleThrowEndAdditionalHeight, root.z};
    PrepareForTossing();
    _simpleThrowOverPercent = _simpleThrowLastStepDistance = 0.0f;
    _useSimpleThrow = _throwVisual == ThrowVisualVariant::WithoutAnimation;
    if (_useSimpleThrow) {
        _simpleThrowDuration = _tossDuration + SIMPLE_THROW_AIM_DURATION;
        _simpleThrowTime = 0.0f;
        // The way back counts by how much the ball rises on it.
        const float rise = EvaluateCurve(MapProgressForBallMoving(_speedProgress)) - EvaluateCurve(0.0f);
        _fullThrowArcLength = rise + _tossArcLength;
        _simpleThrowLengthPercent = rise / _fullThrowArcLength;
    } else {
        constexpr float HAND_OFFSET = 0.08535f;
        _fullThrowArcLength = _tossArcLength;
        _slingshotRoot->ActiveRoot().SwitchState(false);
        _slingshotRoot->Owner()->SetActive(false);
        _ball->Owner()->SetLocalScale(Vector3::ONE);
        Engine::SceneObject& pouchBall = _slingshotRoot->OjbSlingShotBall();
        pouchBall.SetLocalScale(Vector3::ONE * POUCH_BALL_SCALE);
        if (_ballFollow)
            _ballFollow->SwitchState(true);
        Gameplay::BallFollow& follower = _slingshotRoot->ObjSlingshotBallForGirlAnimation();
        follower.XPosition = pouchBall.Position().x;
        follower.FreezeXPosition = true;
        if (UnitAnimator) {
            UnitAnimator->BallTransform = _ball->Owner();
            UnitAnimator->MoveToSide(root.x - HAND_OFFSET);
            UnitAnimator->OnAnimatedThrow.Add({*this, &SlingshotModule::HandleAnimatedThrow});
            UnitAnimator->StartThrowAnimation(_throwVisual);
        } else {
            HandleAnimatedThrow();
        }
    }
    if (_cameraController)
        _cameraController->OnStartMove(_throwVisual, _speedProgress);
    _throwSound->Play(SoundTypes::ThrowBall);
}

void SlingshotModule::PrepareForTossing()
{
    constexpr float MIN_RADIUS = 0.3f;
    constexpr float MAX_RADIUS = 0.6f;
    const float loft =
        _playerData ? Clamp01(static_cast<float>(_playerData->PlayerIngameModel().Loft.Get()) / 100.0f) : 0.0f;
    _tossRotationAngle = std::lerp(MIN_TOSS_ROTATION_ANGLE, MAX_TOSS_ROTATION_ANGLE, loft);
    _initialMagnitude = std::lerp(MIN_RADIUS, MAX_RADIUS, loft);
    _rootPosition = _simpleThrowEndPosition + Vector3::UP * _initialMagnitude;
    _tossDuration = std::lerp(TOSS_MIN_DURATION, TOSS_MAX_DURATION, loft) * _speedProgress;
    _rotationVector = Cross(ThrowDirection(), Vector3::UP).Normalized();
    _tossArcLength = _initialMagnitude * _tossRotationAngle * Engine::DEGREES_TO_RADIANS;
}

void SlingshotModule::UpdateSimpleThrow()
{
    _simpleThrowTime += Engine::Clock::DeltaTime();
    const float way = Evaluate(Engine::Ease::InCirc, Clamp01(_simpleThrowTime / _simpleThrowDuration));
    Engine::SceneObject& ball = *_ball->Owner();
    if (way >= _simpleThrowLengthPercent) {
        _simpleThrowOverPercent = way - _simpleThrowLengthPercent;
        _simpleThrowLastStepDistance = (ball.Position() - _previousThrowPosition).Length();
        _slingshotRoot->ActiveRoot().SwitchState(false);
        _slingshotRoot->Owner()->SetActive(false);
        _slingshotRoot->AimFlow().Owner()->SetActive(false);
        _useSimpleThrow = false;
        if (_ballFollow)
            _ballFollow->SwitchState(true);
        HandleAnimatedThrow();
        return;
    }
    const float back = way / _simpleThrowLengthPercent;
    const float depth = PullDepth() * (1.0f - back);
    const float share = PullShare(depth);
    const float height = BallPosition.y + EvaluateCurve(share);
    _previousThrowPosition = ball.Position();
    ball.SetPosition({PulledX(depth), Engine::Lerp(height, _simpleThrowEndPosition.y, back), -depth});
    ball.SetLocalScale(Vector3::ONE * (1.0f + Clamp01(share) * _scaleProgressMultiplier));
}

void SlingshotModule::HandleAnimatedThrow()
{
    _ball->Owner()->SetLocalScale(Vector3::ONE);
    _slingshotRoot->OjbSlingShotBall().SetLocalScale(Vector3::ONE * POUCH_BALL_SCALE);
    if (UnitAnimator) {
        UnitAnimator->BallTransform = nullptr;
        UnitAnimator->OnAnimatedThrow.Remove({*this, &SlingshotModule::HandleAnimatedThrow});
    }
    _tossProgress = _simpleThrowOverPercent / (_tossArcLength / _fullThrowArcLength);
    // A frame in which the ball hardly moved must not leave it hanging in the air.
    _tossProgressStep = std::max(_simpleThrowLastStepDistance / _tossArcLength, SLOWEST_TOSS_STEP);
    _mode.Set(SlingshotMode::Toss);
}

void SlingshotModule::UpdateToss()
{
    const float angle = Clamp01(_tossProgress) * _tossRotationAngle * MapProgressForBallMoving(_speedProgress);
    _previousThrowPosition = _ball->Owner()->Position();
    _ball->Owner()->SetPosition(_rootPosition
                                + Quaternion::FromAxis(_rotationVector, angle) * (Vector3::UP * -_initialMagnitude));
    if (_tossProgress >= 1.0f)
        TossAnimatedEnded();
    _tossProgress += _tossProgressStep;
}

void SlingshotModule::TossAnimatedEnded()
{
    _mode.Set(SlingshotMode::None);
    _ball->SwitchFreeze(false);
    _ball->SwitchForAim(false);
    _ball->RenderRotator().SetUpdated(true);
    // A flick weakens the pull before it lets go: the power from before it counts.
    if (!_touchQueue.empty())
        _speedProgress.Set(_touchQueue.front().Progress);
    Send(ReplayCommandType::ThrowBall, ReplayCommandState::Execute, Engine::EMPTY);
    OnBallThrow.Raise(ThrowForce());
    _speedProgress.Set(0.0f);
    SetFieldOfView(0.0f);
}

} // namespace Gameplay
