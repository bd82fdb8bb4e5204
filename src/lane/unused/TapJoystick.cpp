#include "lane/unused/TapJoystick.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

namespace Gameplay {

using Engine::BaseCamera;
using Engine::Image;
using Engine::Vector2;

namespace {

/// Gives the states whose look serves for a state without one, the nearest first.
std::span<const InternalJoystickState> FallbackOf(InternalJoystickState state)
{
    using enum InternalJoystickState;
    static constexpr std::array PRESSED{Pressed, Idle};
    static constexpr std::array DISABLED{Disabled, Idle};
    switch (state) {
    case LongPresses:
    case Moved:
    case CanCancel:
        return PRESSED;
    case Locked:
        return DISABLED;
    default:
        return std::span(PRESSED).last(1);
    }
}

template <class Look>
const Look& FindLook(const Engine::List<Look>& looks, InternalJoystickState state, const Look& otherwise)
{
    if (const auto own = std::ranges::find(looks, state, &Look::state); own != looks.end())
        return *own;
    for (const InternalJoystickState fallback : FallbackOf(state))
        if (const auto like = std::ranges::find(looks, fallback, &Look::state); like != looks.end())
            return *like;
    return otherwise;
}

void ShowPicture(Image& image, const std::shared_ptr<Engine::Sprite>& sprite, Engine::Color color, float scale)
{
    image.SetEnabled(sprite != nullptr);
    if (!sprite)
        return;
    image.SetSprite(sprite);
    image.SetColor(color);
    image.Owner()->SetLocalScale(Engine::Vector3::ONE * scale);
}

} // namespace

// --- Set up

void TapJoystick::Init(ITapJoystickHandler* handler, int id, std::shared_ptr<JoystickConfig> config)
{
    Init(handler, id, nullptr, /*useJoystick=*/false, std::move(config));
}

void TapJoystick::Init(ITapJoystickHandler* handler, int id, std::shared_ptr<Engine::Sprite> icon, bool useJoystick,
                       std::shared_ptr<JoystickConfig> config)
{
    _handler = handler;
    _id = id;
    _useJoystick = useJoystick;
    if (icon)
        SetIcon(std::move(icon));
    _imgBlocker->SetEnabled(false);
    if (config)
        _config = std::move(config);
    _joystickMaxMoveRadius =
        0.5f * (_imgBack->Rectangle().Width() - (_config->movedNub ? _imgNub->Rectangle().Width() : 0.0f));
    PlaceGuide();
    Configure();
    if (_state == JoystickState::None)
        _canUpdateHandler = _handler != nullptr;
    _init = true;
    ChangeInternalState(InternalJoystickState::Idle);
}

void TapJoystick::Configure()
{
    MakeGestures();
    _sqrDeathZoneRadius = _config->deathZoneRadius * _config->deathZoneRadius;
    _defaultButtonState = {};
    _currentButtonState = _defaultButtonState = ButtonState(GetButtonState(InternalJoystickState::Idle));
    _defaultJoystickState = {};
    _currentJoystickState = _defaultJoystickState = VisualState(GetJoystickState(InternalJoystickState::Idle));
    _useJoystick = !_config->joystickStates.empty();
    _useSlimeJoystick = _config->slimeJoystick;
    SetJoystickFreeAnchor(_config->freeAnchor);
    _buttonStartPosition = _imgButton->Rectangle().AnchoredPosition();
}

void TapJoystick::MakeGestures()
{
    Gameplay::GestureController& controller = GestureController();
    controller.RemoveGesturesForHandler(*this);
    // The tap comes first, as it must end the touch before the others hear of the lifted finger.
    if (_config->tapTime >= 0.0f)
        controller.AddGesture(_config->deathZoneRadius > 0.0f
                                  ? std::make_shared<TapGesture>(this, _config->tapTime, _config->deathZoneRadius)
                                  : std::make_shared<TapGesture>(this, _config->tapTime));
    if (_config->longPressTime >= 0.0f)
        controller.AddGesture(std::make_shared<LongPressGesture>(this, _config->longPressTime));
    controller.AddGesture(std::make_shared<MetaGesture>(this));
}

Gameplay::GestureController& TapJoystick::GestureController()
{
    if (!_gController) {
        _gController = Owner()->GetOrAddBehaviour<Gameplay::GestureController>();
        _gController->SetEnabled(true);
    }
    return *_gController;
}

void TapJoystick::SetGestureController(Gameplay::GestureController* controller)
{
    if (_gController) {
        _gController->RemoveGesturesForHandler(*this);
        _gController->SetEnabled(false);
    }
    _gController = controller;
    GestureController().SetEnabled(true);
    if (_init)
        MakeGestures();
}

void TapJoystick::SwitchGestures(bool isActive)
{
    if (_init && _gController)
        _gController->ChangeGesturesActiveState(*this, isActive);
}

void TapJoystick::OnDestroyed()
{
    if (_gController)
        _gController->RemoveGesturesForHandler(*this);
    if (_cancelZone)
        _cancelZone->ReleaseZone(*this);
}

void TapJoystick::Show()
{
    if (_isActive)
        return;
    Owner()->SetActive(true);
    ResetJoystick();
    _isActive = true;
}

void TapJoystick::Hide()
{
    Owner()->SetActive(false);
    _isActive = false;
}

void TapJoystick::SetJoystickFreeAnchor(bool isFree)
{
    _joystickFreeAnchor = isFree;
    if (!isFree)
        _joystickStartPosition = {};
}

JoystickCancelZone::CancelZoneType TapJoystick::CancelZoneType() const
{
    return _cancelZone ? _cancelZone->ZoneType() : JoystickCancelZone::CancelZoneType::Rectangle;
}

void TapJoystick::SetCancelZoneType(JoystickCancelZone::CancelZoneType type)
{
    if (_cancelZone)
        _cancelZone->SetZoneType(type);
}

// --- What holds it up

bool TapJoystick::Has(JoystickState states) const
{
    return (static_cast<uint32_t>(_state) & static_cast<uint32_t>(states)) != 0;
}

bool TapJoystick::IsTouched() const
{
    using enum InternalJoystickState;
    return _internalState == Pressed || _internalState == LongPresses || _internalState == Moved
        || _internalState == CanCancel;
}

void TapJoystick::AddState(JoystickState state)
{
    if (Has(state))
        return;
    const bool wasTouched = IsTouched();
    _state = _state | state;
    _imgBlocker->SetEnabled(Has(JoystickState::Blocked));
    ChangeInternalState(_internalState);
    if (_canUpdateHandler && wasTouched) {
        Tell(&ITapJoystickHandler::OnCancel);
        GestureController().ResetGestures(*this);
        _isTouchInProgress = false;
    }
    _canUpdateHandler = false;
    _canProcessTouches = false;
}

void TapJoystick::RemoveState(JoystickState states)
{
    if (!Has(states))
        return;
    _state = static_cast<JoystickState>(static_cast<uint32_t>(_state) & ~static_cast<uint32_t>(states));
    _imgBlocker->SetEnabled(Has(JoystickState::Blocked));
    if (_state != JoystickState::None)
        return ChangeInternalState(_internalState);

    const bool goesOn = (states == JoystickState::OnCooldown && _config->activeWhileDisabled)
        || (states == JoystickState::Blocked && _config->activeWhileLocked);
    InternalJoystickState next = InternalJoystickState::Idle;
    if (goesOn && _isTouchInProgress) {
        next = InternalJoystickState::Moved;
        if (_cancelZone)
            _cancelZone->TryReserveZone(*this);
    }
    _canUpdateHandler = _handler != nullptr;
    _canProcessTouches = true;
    ChangeInternalState(next);
}

void TapJoystick::ResetJoystick()
{
    using enum InternalJoystickState;
    if (_init)
        GestureController().ResetGestures(*this);
    if (_internalState != Idle && _internalState != Disabled && _internalState != Locked)
        Tell(&ITapJoystickHandler::OnCancel);
    _state = JoystickState::None;
    _imgBlocker->SetEnabled(false);
    _canUpdateHandler = _handler != nullptr;
    _isTouchInProgress = false;
    _canProcessTouches = true;
    if (_init)
        ChangeInternalState(Idle);
}

// --- How it looks

const ButtonState& TapJoystick::GetButtonState(InternalJoystickState state) const
{
    return FindLook(_config->buttonStates, state, _defaultButtonState);
}

const VisualState& TapJoystick::GetJoystickState(InternalJoystickState state) const
{
    return _useJoystick ? FindLook(_config->joystickStates, state, _defaultJoystickState) : _defaultJoystickState;
}

InternalJoystickState TapJoystick::Effective(InternalJoystickState state) const
{
    if (Has(JoystickState::OnCooldown | JoystickState::Blocked | JoystickState::Disabled))
        return InternalJoystickState::Disabled;
    if (Has(JoystickState::Inactive))
        return InternalJoystickState::Inactive;
    return Has(JoystickState::Locked) ? InternalJoystickState::Locked : state;
}

void TapJoystick::ChangeInternalState(InternalJoystickState next)
{
    using enum InternalJoystickState;
    next = Effective(next);
    if (next != _internalState) {
        _currentButtonState = GetButtonState(next);
        _currentJoystickState = GetJoystickState(next);
    }
    ShowLooks();
    switch (next) {
    case Idle:
        Rest();
        _sqrDeathZoneRadius = _config->deathZoneRadius * _config->deathZoneRadius;
        _imgButton->Rectangle().SetAnchoredPosition(_buttonStartPosition);
        break;
    case Pressed:
        if (_state == JoystickState::None && _cancelZone)
            _cancelZone->TryReserveZone(*this);
        _imgNub->Rectangle().SetAnchoredPosition(_joystickStartPosition);
        _imgGuide->Rectangle().SetAnchoredPosition(_joystickStartPosition);
        _imgButton->Rectangle().SetAnchoredPosition(_buttonStartPosition + _joystickStartPosition);
        break;
    case LongPresses:
        _sqrDeathZoneRadius = _config->longPressDeathZoneRadius * _config->longPressDeathZoneRadius;
        break;
    case Moved:
    case CanCancel:
        PlaceStick();
        break;
    case Disabled:
    case Locked:
    case Inactive:
        _joystickStartPosition = {};
        Rest();
        break;
    }
    _internalState = next;
}

void TapJoystick::Rest()
{
    _imgNub->Rectangle().SetAnchoredPosition({});
    _isInDeathZone = true;
    _joystickSlimeSpeed = 0.0f;
    if (_cancelZone)
        _cancelZone->ReleaseZone(*this);
}

void TapJoystick::ShowLooks()
{
    const ButtonState& button = _currentButtonState;
    ShowPicture(*_imgIcon, _imgIcon->Sprite(), button.iconColor, button.iconScale);
    ShowPicture(*_imgButton, button.image, button.color, button.scale);
    const VisualState& stick = _currentJoystickState;
    ShowPicture(*_imgNub, stick.nub, stick.color, stick.scale);
    ShowPicture(*_imgGuide, stick.guide, stick.color, stick.scale);
    ShowPicture(*_imgBack, stick.back, stick.color, stick.scale);
    if (stick.guide)
        PlaceGuide();
}

void TapJoystick::PlaceGuide()
{
    const auto width = [](const Image& image) { return image.Rectangle().Width() * image.Owner()->LocalScale().x; };
    Engine::Rectangle& guide = _imgGuide->Rectangle();
    if (const float length = width(*_imgGuide); length > 0.0f)
        guide.SetPivot({1.0f - (width(*_imgBack) + _config->guideOffset) / (2.0f * length), 0.5f});
    _imgGuide->Owner()->SetLocalPosition({});
}

void TapJoystick::PlaceStick()
{
    const Vector2 pulled = _joystickDirection * (_joystickMaxMoveRadius * _joystickPower);
    _imgNub->Rectangle().SetAnchoredPosition(_joystickStartPosition + (_config->movedNub ? pulled : Vector2{}));
    _imgGuide->Rectangle().SetAnchoredPosition(_joystickStartPosition);
    Engine::Vector3 turn = _imgGuide->Owner()->LocalRotation().Euler();
    turn.z = std::atan2(_joystickDirection.y, _joystickDirection.x) * Engine::RADIANS_TO_DEGREES;
    _imgGuide->Owner()->SetLocalRotation(Engine::Quaternion::FromEuler(turn));
}

// --- Touches

void TapJoystick::OnTouchBegan(Vector2 position, BaseCamera* camera)
{
    if (!_canProcessTouches)
        return;
    _startPosition = _localStartPosition = _currentPosition = position;
    _joystickPower = 0.0f;
    _joystickDirection = {};
    _isTouchInProgress = true;
    if (position == Vector2{}) { // A touch without a position comes from keys.
        _joystickStartPosition = {};
    } else if (const auto inRim = _imgBack->Rectangle().FromScreen(position, camera)) {
        if (_joystickFreeAnchor) {
            _joystickStartPosition = *inRim;
        } else {
            const Vector2 scale = GestureController().Scale();
            _localStartPosition -= Vector2{inRim->x / scale.x, inRim->y / scale.y};
            if (!_config->touchBeganDeathZone)
                _startPosition = _localStartPosition;
        }
    }
    ChangeInternalState(InternalJoystickState::Pressed);
    Tell(&ITapJoystickHandler::OnPress);
}

void TapJoystick::OnTouchMoved(Vector2 position, BaseCamera* camera)
{
    if (!_isTouchInProgress)
        return;
    _currentPosition = position;
    if (_isInDeathZone) {
        if ((_currentPosition - _startPosition).SqrLength() <= _sqrDeathZoneRadius)
            return;
        if (!_useSlimeJoystick)
            _startPosition = _localStartPosition;
        _isInDeathZone = false;
    }
    Move(camera);
}

void TapJoystick::Move(BaseCamera* camera)
{
    const Vector2 pulled = _currentPosition - _startPosition;
    if (_config->joystickCenterDeathZone && pulled.SqrLength() < _sqrDeathZoneRadius) {
        _isInDeathZone = true;
        return ChangeInternalState(InternalJoystickState::Pressed);
    }
    const bool inCancelZone = _cancelZone && _cancelZone->IsZoneContainTouch(_currentPosition, camera);
    const Vector2 way = Scale(pulled, GestureController().Scale());
    _joystickDirection = way.Normalized();
    _joystickPower = _joystickMaxMoveRadius > 0.0f ? way.Length() / _joystickMaxMoveRadius : 0.0f;
    if (_joystickFreeAnchor && _useSlimeJoystick && _joystickPower > 1.0f && _joystickStartPosition != Vector2{})
        Drift((_joystickPower - 1.0f) * _joystickMaxMoveRadius);
    _joystickPower = std::min(_joystickPower, 1.0f);
    ChangeInternalState(inCancelZone ? InternalJoystickState::CanCancel : InternalJoystickState::Moved);
    Tell(&ITapJoystickHandler::OnMove, _joystickPower, _joystickDirection, inCancelZone);
}

void TapJoystick::Drift(float excess)
{
    const float speed = _joystickSlimeSpeed;
    const float acceleration = _config->slimeAcceleration;
    float next;
    if (excess < 2.0f * speed) {
        next = speed > acceleration ? speed - acceleration : excess;
    } else {
        const float faster = excess < 2.0f * (speed + acceleration) ? speed : speed + acceleration;
        next = std::min(speed < acceleration ? std::min(excess, acceleration) : faster, _config->slimeMaxAcceleration);
    }
    const Vector2 step = _joystickDirection * next;
    const Vector2 scale = GestureController().Scale();
    _joystickStartPosition += step;
    _startPosition += Vector2{step.x / scale.x, step.y / scale.y};
    _joystickSlimeSpeed = next;
}

void TapJoystick::OnTouchEnded(Vector2, BaseCamera*)
{
    EndTouch(/*isCancelled=*/_internalState == InternalJoystickState::CanCancel);
}

void TapJoystick::EndTouch(bool isCancelled)
{
    if (!std::exchange(_isTouchInProgress, false))
        return;
    if (isCancelled)
        Tell(&ITapJoystickHandler::OnCancel);
    else
        Tell(&ITapJoystickHandler::OnRelease, _joystickPower, _joystickDirection);
    ChangeInternalState(InternalJoystickState::Idle);
}

void TapJoystick::OnTap(Vector2 position, BaseCamera*)
{
    if (!_canProcessTouches)
        return;
    _isTouchInProgress = false;
    Tell(&ITapJoystickHandler::OnTap, position);
    ChangeInternalState(InternalJoystickState::Idle);
}

void TapJoystick::OnLongPress(Vector2, BaseCamera*)
{
    using enum InternalJoystickState;
    if (!_canProcessTouches || !_isTouchInProgress || _internalState == Moved || _internalState == CanCancel)
        return;
    ChangeInternalState(LongPresses);
    Tell(&ITapJoystickHandler::OnLongPress);
}

} // namespace Gameplay
