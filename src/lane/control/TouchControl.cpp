/*
 * Lets one finger drag a pad and adds the drag to the progress of earlier ones. OnPointerDown
 * takes the finger and ignores others while it is held, OnDrag measures the way from the start in
 * halves of the pad, and EndTouch keeps the result as the base of the next drag.
 */
#include "lane/control/TouchControl.h"

#include <algorithm>

#include "engine/ui/Image.h"

namespace Gameplay {

using Engine::PointerEvent;
using Engine::Rectangle;
using Engine::Vector2;

namespace {

float ClampToHalf(float value, float half) { return std::clamp(value, -half, half); }

/// Gives how far a value lies beyond the open part of its range.
float Overflow(float value, float lowest, float highest)
{
    return value > highest ? value - highest : value < lowest ? value - lowest : 0.0f;
}

} // namespace

void BallReleaseControl::OnDefault() { Owner()->GetOrAddBehaviour<Engine::Image>(); }

void BallReleaseControl::OnEnabled()
{
    // The size is read only here, so a pad resized meanwhile keeps its old scale until it is
    // enabled again.
    _halfSize = Rectangle::Of(*Owner()).Size() * 0.5f;
    _startLocalPosition = _moveLocalPosition = {};
    _pointerID = INVALID_POINTER_ID;
}

void BallReleaseControl::OnPointerDown(PointerEvent& event)
{
    if (_pointerID != INVALID_POINTER_ID)
        return;
    _pointerID = event.PointerId;
    _startLocalPosition = _moveLocalPosition = LocalPoint(event);
    OnStarted();
}

void BallReleaseControl::OnDrag(PointerEvent& event)
{
    if (_pointerID != event.PointerId)
        return;
    _moveLocalPosition = LocalPoint(event);
    const Vector2 way = _moveLocalPosition - _startLocalPosition;
    _updatedProgress = _initialProgress + ClampPosition({way.x / _halfSize.x, way.y / _halfSize.y});
    OnControlMoved.Raise(_updatedProgress);
}

void BallReleaseControl::OnPointerUp(PointerEvent& event)
{
    if (_pointerID == event.PointerId)
        EndTouch();
}

void BallReleaseControl::OnDisabled()
{
    // The end must be told, as others count the touched pads.
    if (_pointerID != INVALID_POINTER_ID)
        EndTouch();
}

void BallReleaseControl::EndTouch()
{
    _initialProgress = _updatedProgress;
    _startLocalPosition = _moveLocalPosition = {};
    // The finger is forgotten before OnEnded is called, so a listener that disables the pad does
    // not end the touch twice.
    _pointerID = INVALID_POINTER_ID;
    OnEnded();
}

Vector2 BallReleaseControl::LocalPoint(const PointerEvent& event) const
{
    // A point that cannot be placed on the pad counts as the last one.
    return Rectangle::Of(*Owner()).FromScreen(event.Position, event.PressCamera.Get()).value_or(_moveLocalPosition);
}

Vector2 BallReleaseControl::ClampPosition(Vector2 delta)
{
    // With a base of 0.4, a limit of 1 and a half size of 100, a drag of 80 gives 0.4 + 0.8 = 1.2.
    // The overflow of 0.2 is taken off and the start moves on by 20, so going back by 10 gives 0.9
    // at once.
    const Vector2 value = delta + _initialProgress;
    const Vector2 overflow{Overflow(value.x, -_maxProgress.x * _progressMask.HorizontalNegative,
                                    _maxProgress.x * _progressMask.HorizontalPositive),
                           Overflow(value.y, -_maxProgress.y * _progressMask.VerticalNegative,
                                    _maxProgress.y * _progressMask.VerticalPositive)};
    _startLocalPosition += Scale(overflow, _halfSize);
    for (Vector2* point : {&_startLocalPosition, &_moveLocalPosition})
        *point = {ClampToHalf(point->x, _halfSize.x), ClampToHalf(point->y, _halfSize.y)};
    return delta - overflow;
}

} // namespace Gameplay
