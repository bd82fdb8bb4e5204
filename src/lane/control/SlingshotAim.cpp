#include <algorithm>
#include <cmath>

#include "core/data/GameConstants.h"
#include "core/data/GameParameters.h"
#include "core/data/PlayerData.h"
#include "engine/base/Clock.h"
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
using MathExtensions::MathExtensionMethods;
using Shared::Messages::ControlType;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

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

// --- Each frame

void SlingshotModule::OnUpdate()
{
    if (!_ball || !_slingshotRoot)
        return;
    if (_mode == SlingshotMode::Aim)
        UpdateAim();
    else if (_mode == SlingshotMode::Swing && _throw.IsFlyingBack())
        UpdateSimpleThrow();
    if (_mode == SlingshotMode::Toss && _throw.Toss()) // also in the frame in which it is through the slingshot
        TossAnimatedEnded();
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
    if (_controlHolder->IsPlayerTurn())
        _pullFeel->Follow(_speedProgress, _aimAngle);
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

    Engine::SceneObject& ball = *_ball->Owner();
    _throw.ShowPulled(ball, Line(), _speedProgress);
    ball.SetPosition(ball.Position() + tremble);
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

    const float loft = _playerData ? static_cast<float>(_playerData->PlayerIngameModel().Loft.Get()) / 100.0f : 0.0f;
    _ball->SwitchFreeze(true);
    _throw.Begin(
        {_ball->Owner(), _transformPosition, Line(), ThrowDirection(), _speedProgress, Clamp01(loft), _throwVisual});
    if (!_throw.IsFlyingBack())
        GiveBallToBowler();
    if (_cameraController)
        _cameraController->OnStartMove(_throwVisual, _speedProgress);
    _throwSound->Play(SoundTypes::ThrowBall);
}

void SlingshotModule::GiveBallToBowler()
{
    constexpr float HAND_OFFSET = 0.08535f;
    _ball->Owner()->SetLocalScale(Vector3::ONE);
    Engine::SceneObject& pouchBall = _slingshotRoot->OjbSlingShotBall();
    pouchBall.SetLocalScale(Vector3::ONE * POUCH_BALL_SCALE);
    BallFollow& follower = _slingshotRoot->ObjSlingshotBallForGirlAnimation();
    follower.XPosition = pouchBall.Position().x;
    follower.FreezeXPosition = true;
    HideSlingshot();
    if (!UnitAnimator)
        return HandleAnimatedThrow();
    UnitAnimator->BallTransform = _ball->Owner();
    UnitAnimator->MoveToSide(_slingshotRoot->Owner()->Position().x - HAND_OFFSET);
    UnitAnimator->OnAnimatedThrow.Add({*this, &SlingshotModule::HandleAnimatedThrow});
    UnitAnimator->StartThrowAnimation(_throwVisual);
}

void SlingshotModule::HideSlingshot()
{
    _slingshotRoot->ActiveRoot().SwitchState(false);
    _slingshotRoot->Owner()->SetActive(false);
    _slingshotRoot->AimFlow().Owner()->SetActive(false);
    if (_ballFollow)
        _ballFollow->SwitchState(true);
}

void SlingshotModule::UpdateSimpleThrow()
{
    if (!_throw.FlyBack())
        return;
    HideSlingshot();
    HandleAnimatedThrow();
}

void SlingshotModule::HandleAnimatedThrow()
{
    _ball->Owner()->SetLocalScale(Vector3::ONE);
    _slingshotRoot->OjbSlingShotBall().SetLocalScale(Vector3::ONE * POUCH_BALL_SCALE);
    if (UnitAnimator) {
        UnitAnimator->BallTransform = nullptr;
        UnitAnimator->OnAnimatedThrow.Remove({*this, &SlingshotModule::HandleAnimatedThrow});
    }
    _throw.BeginToss();
    _mode.Set(SlingshotMode::Toss);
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
