#include <algorithm>
#include <cmath>
#include <utility>

#include "core/data/GameConstants.h"
#include "engine/base/Clock.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Screen.h"
#include "foundation/Director.h"
#include "foundation/scene/SceneHelpers.h"
#include "lane/Ball.h"
#include "lane/control/SlingshotModule.h"

namespace Gameplay {

using Engine::PointerEvent;
using Engine::Vector2;
using Engine::Vector3;
using Game::Constants::AIM_MAX_Z_OFFSET;
using Game::Constants::AIM_START_Z_OFFSET;
using Game::Constants::BallPosition;
using Shared::Messages::ControlType;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

namespace {

Vector2 ScaleOnScreen(Vector2 point, float scale)
{
    const Vector2 middle = Engine::Screen::Size() * 0.5f;
    return middle + (point - middle) * scale;
}

} // namespace

// --- Fingers

void SlingshotModule::OnPointerDown(PointerEvent& event)
{
    constexpr float REACH = 10.0f;
    if (_pointerID != INVALID_POINTER_ID || !CheckCamera)
        return;
    if (!CanTouch()) {
        _earlyTouch = event;
        return;
    }
    const uint32_t ballLayer = Engine::LayerMask(Game::Constants::BALL_TOUCH_OBJECT_LAYER_NAME);
    const Engine::Ray ray = CheckCamera->ScreenPointToRay(event.PressPosition);
    if (!Engine::PhysicsScene::Shared().Raycast(ray, REACH, ballLayer))
        return;
    _pointerID = event.PointerId;
    const Vector3 point = TouchToPlanePosition(event.PressPosition);
    Send(ReplayCommandType::AimBall, ReplayCommandState::Start, {point.x, point.y, point.z, _controlSens});
    HandleTouchStart(point);
}

void SlingshotModule::TakeEarlyTouch()
{
    if (!CanTouch() || !_earlyTouch)
        return;
    PointerEvent touch = *std::exchange(_earlyTouch, std::nullopt);
    OnPointerDown(touch);
    if (touch.Position != touch.PressPosition)
        OnDrag(touch);
}

void SlingshotModule::OnDrag(PointerEvent& event)
{
    if (_earlyTouch && event.PointerId == _earlyTouch->PointerId)
        _earlyTouch = event;
    if (event.PointerId != _pointerID)
        return;
    const Vector3 point = TouchToPlanePosition(event.Position);
    Send(ReplayCommandType::AimBall, ReplayCommandState::Execute, {point.x, point.y, point.z});
    HandleTouchMoved(point);
}

void SlingshotModule::OnPointerUp(PointerEvent& event)
{
    if (_earlyTouch && event.PointerId == _earlyTouch->PointerId)
        _earlyTouch.reset();
    if (event.PointerId != _pointerID)
        return;
    _pointerID = INVALID_POINTER_ID;
    Send(ReplayCommandType::AimBall, ReplayCommandState::Stop, {WasFlick() ? 1.0f : 0.0f, _directionMoveProgress});
    HandleTouchEnded();
}

void SlingshotModule::OnPointerCancel(PointerEvent& event)
{
    // Another finger's end must not end this one's pull, nor a throw that is on its way.
    if (event.PointerId != _pointerID)
        return;
    _pointerID = INVALID_POINTER_ID;
    Send(ReplayCommandType::AimBall, ReplayCommandState::Stop, Engine::EMPTY);
    HandleTouchEnded();
}

void SlingshotModule::AbandonTouch(bool isAway)
{
    if (!isAway)
        return;
    _earlyTouch.reset();
    if (_pointerID == INVALID_POINTER_ID)
        return;
    _pointerID = INVALID_POINTER_ID;
    _touchQueue.clear();
    _mode.Set(SlingshotMode::None);
    _speedProgress.Set(0.0f);
    HandleTouchEnded();
}

float SlingshotModule::Widening() const
{
    const auto slope = [](float degrees) { return std::tan(degrees * 0.5f * Engine::DEGREES_TO_RADIANS); };
    return _aimCamera ? slope(_aimCamera->FieldOfView) / slope(_initialFOV) : 1.0f;
}

Vector3 SlingshotModule::TouchToPlanePosition(Vector2 screenPoint) const
{
    constexpr float PLANE_HEIGHT = 0.1f;
    constexpr float PARALLEL = 1e-6f;
    // A finger means the lane as it was seen before the pull, whose power would feed on itself through the wider view.
    const Engine::Ray ray = CheckCamera->ScreenPointToRay(ScaleOnScreen(screenPoint, 1.0f / Widening()));
    const float fall = ray.Direction.y;
    return ray.At(std::abs(fall) < PARALLEL ? 0.0f : std::abs((ray.Origin.y - PLANE_HEIGHT) / fall));
}

// --- The pull

void SlingshotModule::HandleTouchStart(Vector3 point)
{
    if ((!_isMoveModeEnabled && !_isAimModeEnabled) || !_ball || !_slingshotRoot)
        return;
    _helpHand->StopTimer();
    _helpHand->HideHand();
    _touchQueue.clear();
    _lastPlanePosition = point;
    const Vector3 ball = _ball->Owner()->Position();
    _transformPosition = {ball.x, BallPosition.y, ball.z};
    _mode.Set(SlingshotMode::Ready);
    _ball->SwitchFreeze(true);
    _slingshotRoot->AimFlow().SetRootTransform(_ball->Owner());
    _controlHolder->SwitchControl(false);
    if (_ballFollow)
        _ballFollow->SwitchState(false); // the view rests while a finger is on the lane
    _speedProgress.Set(0.0f);
    _slingshotRoot->Owner()->SetPosition({ball.x, 0.0f, ball.z});
    _throwVisual = ThrowVisualVariant::WithoutAnimation;
    Send(ReplayCommandType::SetThrowVisual, ReplayCommandState::Execute, {static_cast<float>(_throwVisual)});
}

void SlingshotModule::HandleTouchMoved(Vector3 point)
{
    if ((!_isMoveModeEnabled && !_isAimModeEnabled) || !_ball || !_slingshotRoot)
        return;
    const Vector3 way = point - _lastPlanePosition;
    switch (_mode.Value()) {
    case SlingshotMode::Ready:
        if (way.z < 0.0f && std::abs(way.z) > _controlSens * std::abs(way.x))
            BeginPull(point);
        else
            _mode.Set(SlingshotMode::Move);
        return HandleTouchMoved(point); // it may be the only move before the finger rests
    case SlingshotMode::Move:
        if (_isMoveModeEnabled) {
            constexpr float SLIDE_SHARE = 0.65f;
            constexpr float ROLL_RADIUS = 0.1f;
            const float previous = _transformPosition.x;
            _transformPosition.x =
                std::clamp(previous + way.x * SLIDE_SHARE, -_clampXMovePosition, _clampXMovePosition);
            _ball->Owner()->SetPosition(_transformPosition);
            Utilities::MethodExtensionForCordelBehaviourTransform::RotateBy(
                _ball->RotatedRoot(), _transformPosition.x - previous, 0.0f, ROLL_RADIUS);
        }
        break;
    case SlingshotMode::ReadyToAim:
        if (_isAimModeEnabled) {
            HoldAt(point.z);
            _ball->Owner()->SetPosition(_transformPosition);
            if (_transformPosition.z < -AIM_START_Z_OFFSET)
                BeginAim();
            UpdateTouchInfo(point);
        }
        break;
    case SlingshotMode::Aim: {
        HoldAt(point.z);
        const Vector3 root = _slingshotRoot->ActiveRoot().GetPosition();
        const Vector3 pull{_transformPosition.x - root.x, 0.0f, _transformPosition.z - root.z};
        constexpr float FARTHEST = AIM_MAX_Z_OFFSET - BallPosition.z;
        if (pull.Length() > FARTHEST) {
            const Vector3 held = root + pull.Normalized() * FARTHEST;
            _transformPosition = {held.x, _transformPosition.y, held.z};
        }
        UpdateTouchInfo(point);
        if (_transformPosition.z <= -AIM_START_Z_OFFSET)
            break;
        if (_enableSwipe && WasFlick()) {
            PointerEvent release;
            release.PointerId = _pointerID;
            OnPointerUp(release);
        } else {
            _slingshotRoot->ActiveRoot().SwitchState(false);
            _slingshotRoot->AimFlow().Owner()->SetActive(false);
            _ball->Owner()->SetLocalScale(Vector3::ONE);
            _mode.Set(SlingshotMode::ReadyToAim);
        }
        break;
    }
    default:
        break;
    }
    _lastPlanePosition = point;
}

void SlingshotModule::BeginPull(Vector3 point)
{
    if (_isAimModeEnabled) {
        Engine::SceneObject& pouchBall = _slingshotRoot->OjbSlingShotBall();
        const bool isShown =
            _controlType == ControlType::Slingshot || _controlType == ControlType::SlingshotReverseVisual;
        pouchBall.SetPosition(isShown ? _transformPosition : _slingshotRoot->Owner()->Position());
        pouchBall.SetRotation(_ball->RotatedRoot().Rotation());
        pouchBall.SetLocalScale(Vector3::ONE * POUCH_BALL_SCALE);
        pouchBall.SetActive(isShown);
        _slingshotRoot->Owner()->SetActive(true);
        _slingshotRoot->ActiveRoot().SwitchState(false);
        _slingshotRoot->AimFlow().IsInversed = _controlType != ControlType::Swipe;
        UpdateTouchInfo(point);
    }
    _mode.Set(SlingshotMode::ReadyToAim);
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::ThrowAimDuration, /*force=*/true);
}

void SlingshotModule::HoldAt(float z)
{
    _transformPosition.z = std::max(-AIM_MAX_Z_OFFSET, std::min(z, BallPosition.z));
    _transformPosition.x = Line().XAt(std::abs(_transformPosition.z));
}

void SlingshotModule::BeginAim()
{
    _directionMoveProgress = 0.0f;
    _directionMoveStep = 1.0f;
    _speedProgress.Set(0.0f);
    _aimAngle = 0.0f;
    _pullFeel->Begin();
    BaseAimControl& aim = _slingshotRoot->ActiveRoot();
    aim.SwitchState(true);
    aim.SwitchGlow(IsFocused());
    ShowAimAngle();
    _slingshotRoot->AimFlow().Owner()->SetActive(_controlType != ControlType::Swipe
                                                 && _controlType != ControlType::SlingshotWithoutAim);
    UpdateProgress();
    _mode.Set(SlingshotMode::Aim);
}

void SlingshotModule::UpdateTouchInfo(Vector3 point)
{
    constexpr float STEEPEST = 0.45f; ///< of a flick's direction, upwards
    const Vector2 onScreen = ScaleOnScreen(WorldToScreenPoint(CheckCamera.Get(), point), Widening());
    if (!_touchQueue.empty()) {
        const Vector2 way = onScreen - _touchQueue.back().Position;
        if (way.Normalized().y <= STEEPEST || way.Length() < _minFlickDistance)
            _touchQueue.clear();
    }
    _touchQueue.push_back({onScreen, _speedProgress});
}

void SlingshotModule::HandleTouchEnded()
{
    if ((!_isMoveModeEnabled && !_isAimModeEnabled) || !_ball || !_slingshotRoot)
        return;
    _helpHand->StartTimer(0.0f);
    Director::Instance().SimpleTimer().StopTimer(TickTimer::TimerType::ThrowAimDuration);
    _ball->SwitchFreeze(false);
    _controlHolder->SwitchControl(true);

    bool isThrown = false;
    if (_controlType == ControlType::Swipe) {
        _ball->Owner()->SetActive(true);
        isThrown = WasFlick();
        if (isThrown) {
            _slingshotRoot->ActiveRoot().SwitchState(true);
            _slingshotRoot->ActiveRoot().SwitchGlow(IsFocused());
            _slingshotRoot->AimFlow().Owner()->SetActive(false);
        }
    } else {
        isThrown = _mode == SlingshotMode::Aim
            && (std::abs(_transformPosition.z) > AIM_START_Z_OFFSET || (_enableSwipe && WasFlick()));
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
        _transformPosition.x = _slingshotRoot->Owner()->Position().x;
    _ball->Owner()->SetPosition(_transformPosition);
    _ball->Owner()->SetLocalScale(Vector3::ONE);
    _slingshotRoot->Owner()->SetActive(false);
    _mode.Set(SlingshotMode::None);
    _speedProgress.Set(0.0f);
    if (_ballFollow)
        _ballFollow->SwitchState(true);
}

} // namespace Gameplay
