#include <algorithm>
#include <cmath>

#include "core/data/constants/Lane.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/scene/Layers.h"
#include "foundation/Director.h"
#include "foundation/scene/SceneHelpers.h"
#include "lane/Ball.h"
#include "lane/control/SlingshotModule.h"

namespace Gameplay {

using Engine::PointerEvent;
using Engine::Vector3;
using Game::Constants::AIM_MAX_Z_OFFSET;
using Game::Constants::AIM_START_Z_OFFSET;
using Game::Constants::BallPosition;
using Shared::Messages::ControlType;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

// --- Fingers

void SlingshotModule::OnPointerDown(PointerEvent& event)
{
    constexpr float REACH = 10.0f;
    if (_touch.HasFinger() || !CheckCamera)
        return;
    if (!CanTouch())
        return _touch.Await(event);
    const uint32_t ballLayer = Engine::LayerMask(Game::Constants::BALL_TOUCH_OBJECT_LAYER_NAME);
    const Engine::Ray ray = CheckCamera->ScreenPointToRay(event.PressPosition);
    if (!Engine::PhysicsScene::Shared().Raycast(ray, REACH, ballLayer))
        return;
    _touch.Begin(event);
    const Vector3 point = SlingshotTouch::ToLane(event.PressPosition, *CheckCamera, _look.Widening());
    Send(ReplayCommandType::AimBall, ReplayCommandState::Start, {point.x, point.y, point.z, _controlSens});
    HandleTouchStart(point);
}

void SlingshotModule::TakeEarlyTouch()
{
    if (!CanTouch())
        return;
    auto touch = _touch.TakeAwaited();
    if (!touch)
        return;
    OnPointerDown(*touch);
    if (touch->Position != touch->PressPosition)
        OnDrag(*touch);
}

void SlingshotModule::OnDrag(PointerEvent& event)
{
    if (_touch.IsAwaited(event))
        _touch.Await(event);
    if (!_touch.IsFrom(event))
        return;
    const Vector3 point = SlingshotTouch::ToLane(event.Position, *CheckCamera, _look.Widening());
    Send(ReplayCommandType::AimBall, ReplayCommandState::Execute, {point.x, point.y, point.z});
    HandleTouchMoved(point);
}

void SlingshotModule::OnPointerUp(PointerEvent& event)
{
    if (_touch.IsAwaited(event))
        _touch.TakeAwaited();
    if (!_touch.IsFrom(event))
        return;
    _touch.End();
    Send(ReplayCommandType::AimBall, ReplayCommandState::Stop, {_touch.WasFlick() ? 1.0f : 0.0f, _aim.SwingProgress()});
    HandleTouchEnded();
}

void SlingshotModule::OnPointerCancel(PointerEvent& event)
{
    // Another finger's end must not end this one's pull, nor a throw that is on its way.
    if (!_touch.IsFrom(event))
        return;
    _touch.End();
    Send(ReplayCommandType::AimBall, ReplayCommandState::Stop, Engine::EMPTY);
    HandleTouchEnded();
}

void SlingshotModule::AbandonTouch(bool isAway)
{
    if (!isAway)
        return;
    _touch.TakeAwaited();
    if (!_touch.HasFinger())
        return;
    _touch.End();
    _touch.ForgetWay();
    _mode.Set(SlingshotMode::None);
    _aim.SetPower(0.0f);
    HandleTouchEnded();
}

// --- From mode to mode. Points are places on the lane.

void SlingshotModule::HandleTouchStart(Vector3 point)
{
    if (!CanPull())
        return;
    HideHelp();
    _touch.ForgetWay();
    _lastPlanePosition = point;
    const Vector3 ball = _ball->Owner()->Position();
    _transformPosition = {ball.x, BallPosition.y, ball.z};
    _mode.Set(SlingshotMode::Ready);
    _ball->SwitchFreeze(true);
    _look.SetBall(_ball->Owner());
    _controlHolder->SwitchControl(false);
    _look.SwitchFollower(false);
    _aim.SetPower(0.0f);
    _look.PlaceAt(ball);
    _throwVisual = ThrowVisualVariant::WithoutAnimation;
    Send(ReplayCommandType::SetThrowVisual, ReplayCommandState::Execute, {static_cast<float>(_throwVisual)});
}

void SlingshotModule::HandleTouchMoved(Vector3 point)
{
    if (!CanPull())
        return;
    const Vector3 way = point - _lastPlanePosition;
    switch (_mode.Value()) {
    case SlingshotMode::Ready:
        if (way.z < 0.0f && std::abs(way.z) > _controlSens * std::abs(way.x)) {
            BeginPull(point);
            return HandleTouchMoved(point); // This may be the only move before the finger rests.
        }
        // The ball slides from here on: what the finger strayed before it meant a drag would be a jump.
        _mode.Set(SlingshotMode::Move);
        break;
    case SlingshotMode::Move:
        if (_isMoveModeEnabled)
            Slide(way.x);
        break;
    case SlingshotMode::ReadyToAim:
        if (_isAimModeEnabled) {
            HoldAt(point.z);
            _ball->Owner()->SetPosition(_transformPosition);
            if (_transformPosition.z < -AIM_START_Z_OFFSET)
                BeginAim();
            FollowFinger(point);
        }
        break;
    case SlingshotMode::Aim:
        PullTo(point.z);
        FollowFinger(point);
        if (_transformPosition.z <= -AIM_START_Z_OFFSET)
            break;
        if (_touch.IsFlickEnabled && _touch.WasFlick()) {
            PointerEvent release = _touch.MakeRelease();
            OnPointerUp(release);
        } else {
            _look.HideAim();
            _ball->Owner()->SetLocalScale(Vector3::ONE);
            _mode.Set(SlingshotMode::ReadyToAim);
        }
        break;
    default:
        break;
    }
    _lastPlanePosition = point;
}

void SlingshotModule::Slide(float way)
{
    constexpr float SLIDE_SHARE = 0.65f;
    constexpr float ROLL_RADIUS = 0.1f;
    const float previous = _transformPosition.x;
    _transformPosition.x = std::clamp(previous + way * SLIDE_SHARE, -_clampXMovePosition, _clampXMovePosition);
    _ball->Owner()->SetPosition(_transformPosition);
    Utilities::MethodExtensionForCordelBehaviourTransform::RotateBy(_ball->RotatedRoot(),
                                                                    _transformPosition.x - previous, 0.0f, ROLL_RADIUS);
}

void SlingshotModule::BeginPull(Vector3 point)
{
    if (_isAimModeEnabled) {
        _look.ShowPouch(_transformPosition, _ball->RotatedRoot().Rotation(), _aim.ControlType);
        FollowFinger(point);
    }
    _mode.Set(SlingshotMode::ReadyToAim);
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::ThrowAimDuration, /*force=*/true);
}

void SlingshotModule::HoldAt(float z)
{
    _transformPosition.z = std::max(-AIM_MAX_Z_OFFSET, std::min(z, BallPosition.z));
    _transformPosition.x = Line().XAt(std::abs(_transformPosition.z));
}

void SlingshotModule::PullTo(float z)
{
    constexpr float FARTHEST = AIM_MAX_Z_OFFSET - BallPosition.z;
    HoldAt(z);
    const Vector3 root = _look.AimPlace();
    const Vector3 pull{_transformPosition.x - root.x, 0.0f, _transformPosition.z - root.z};
    if (pull.Length() <= FARTHEST)
        return;
    const Vector3 held = root + pull.Normalized() * FARTHEST;
    _transformPosition = {held.x, _transformPosition.y, held.z};
}

void SlingshotModule::BeginAim()
{
    _aim.SetPower(0.0f);
    _aim.BeginSwing();
    _pullFeel->Begin();
    ReadEffects();
    _look.ShowAim(_aim.IsFocused);
    ShowSwing();
    _look.ShowBand(_aim.ControlType != ControlType::Swipe && _aim.ControlType != ControlType::SlingshotWithoutAim);
    UpdatePower();
    _mode.Set(SlingshotMode::Aim);
}

void SlingshotModule::FollowFinger(Vector3 point)
{
    _touch.Follow(SlingshotTouch::ToScreen(point, CheckCamera.Get(), _look.Widening()), _aim.Power());
}

void SlingshotModule::HandleTouchEnded()
{
    if (!CanPull())
        return;
    _helpHand->StartTimer(0.0f);
    Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::ThrowAimDuration);
    _ball->SwitchFreeze(false);
    _controlHolder->SwitchControl(true);

    bool isThrown = false;
    if (_aim.ControlType == ControlType::Swipe) {
        _ball->Owner()->SetActive(true);
        isThrown = _touch.WasFlick();
        if (isThrown) {
            ReadEffects();
            _look.ShowAim(_aim.IsFocused);
            _look.ShowBand(false);
        }
    } else {
        isThrown = _mode == SlingshotMode::Aim
            && (std::abs(_transformPosition.z) > AIM_START_Z_OFFSET || (_touch.IsFlickEnabled && _touch.WasFlick()));
    }
    if (!isThrown) {
        PutBallBack();
        return;
    }
    _controlHolder->SwitchControl(false);
    _mode.Set(SlingshotMode::Swing);
    ThrowBall();
}

void SlingshotModule::PutBallBack()
{
    _transformPosition.z = BallPosition.z;
    if (_mode == SlingshotMode::Aim || _mode == SlingshotMode::Ready)
        _transformPosition.x = _look.Place().x;
    _ball->Owner()->SetPosition(_transformPosition);
    _ball->Owner()->SetLocalScale(Vector3::ONE);
    _look.Hide();
    _mode.Set(SlingshotMode::None);
    _aim.SetPower(0.0f);
    _look.SwitchFollower(true);
}

} // namespace Gameplay
