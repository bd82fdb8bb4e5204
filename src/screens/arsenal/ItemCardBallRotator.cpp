/*
 * Turns an object a little in each frame, either by the finger on the drag area or by itself.
 * Pointer events come in through the subscriptions made in OnEnabled, and the first finger down
 * owns the ball until it is lifted. While it is held, OnDrag turns the ball and OnUpdate leaves it
 * alone. Lifting the finger starts a transition, which OnUpdate then eases from the flick's speed
 * back to the default one.
 */
#include "screens/arsenal/ItemCardBallRotator.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Easing.h"
#include "engine/base/Slerp.h"
#include "engine/scene/SceneObject.h"
#include "ui/scroll/UIDragAreaView.h"

using Engine::Quaternion;
using Engine::Vector2;
using Engine::Vector3;

namespace UISystem {

namespace {

// The lower bound also keeps the duration above zero, because OnUpdate divides by it.
constexpr float SHORTEST_TRANSITION = 0.1f;
constexpr float LONGEST_FLICK = 2.5f;

/// Gives the ball's rotation for a finger's move. Each pixel turns the ball by a degree.
Vector3 RotationOf(Vector2 move) { return {move.y, -move.x, 0.0f}; }

} // namespace

void ItemCardBallRotator::SetRotatedTransform(Engine::SceneObject* rotatedTransform)
{
    if (_rotatedTr.Get() == rotatedTransform)
        return; // The card is set up anew while the ball turns, as after an upgrade.
    _rotatedTr = rotatedTransform;
    if (_rotatedTr)
        _rotatedTr->SetRotation({});
}

void ItemCardBallRotator::OnEnabled()
{
    if (_rotatedTr)
        _rotatedTr->SetRotation({});
    // The ball starts at double speed. With the default of (-1, 1, 0) the distance is about 1.41,
    // so it slows down over its root, about 1.19 seconds.
    BeginTransition(_defaultRotation * 2.0f, std::numeric_limits<float>::max());
    // A finger that held the ball when it was disabled is forgotten, as its lifting was not heard
    // and the ball would stay held.
    _pointerId = INVALID_POINTER_ID;
    _prevPosition = {};
    _subscriptions.Add(_dragArea->PointerDownEvent, {*this, &ItemCardBallRotator::OnPointerDown});
    _subscriptions.Add(_dragArea->PointerUpEvent, {*this, &ItemCardBallRotator::OnPointerUp});
    _subscriptions.Add(_dragArea->DragEvent, {*this, &ItemCardBallRotator::OnDrag});
}

void ItemCardBallRotator::OnPointerDown(Engine::PointerEvent& event)
{
    if (_pointerId != INVALID_POINTER_ID)
        return;
    _pointerId = event.PointerId;
    _prevPosition = event.Position;
    _lastMove = {};
}

void ItemCardBallRotator::OnDrag(Engine::PointerEvent& event)
{
    if (event.PointerId != _pointerId)
        return;
    _lastMove = event.Position - _prevPosition;
    _hasMoved = true;
    _prevPosition = event.Position;
    Turn(RotationOf(_lastMove));
}

void ItemCardBallRotator::OnPointerUp(Engine::PointerEvent& event)
{
    if (event.PointerId != _pointerId)
        return;
    // A finger that is lifted mostly stands where its last move ended.
    const Vector2 move = event.Position - _prevPosition;
    // A sideways move of 100 pixels gives (0, -100, 0), about 101 away from the default. The root
    // is about 10 seconds, so the cap of 2.5 applies.
    BeginTransition(RotationOf(move == Vector2() ? _lastMove : move), LONGEST_FLICK);
    _pointerId = INVALID_POINTER_ID;
}

void ItemCardBallRotator::BeginTransition(Vector3 rotation, float longest)
{
    _transitionRotation = rotation;
    _transitionProgress = 0.0f;
    _transitionTime = 0.0f;
    const float distance = (_defaultRotation - rotation).Length();
    _transitionDuration = std::min(longest, std::max(SHORTEST_TRANSITION, std::sqrt(distance)));
}

void ItemCardBallRotator::OnUpdate()
{
    // No drag since the last update means that the finger rests, so lifting it now must not fling
    // the ball with an old move.
    if (_pointerId != INVALID_POINTER_ID && !std::exchange(_hasMoved, false))
        _lastMove = {};
    if (!_rotatedTr || _pointerId != INVALID_POINTER_ID)
        return;
    if (_transitionProgress < 1.0f) {
        // The time is advanced only after its use, so the first frame has the full starting speed.
        // The last step can overshoot 1, hence the clamp below.
        _transitionProgress = _transitionTime / _transitionDuration;
        const float share = Engine::Evaluate(Engine::Ease::InOutCubic, std::min(_transitionProgress, 1.0f));
        _currentRotation = Engine::Slerp(_transitionRotation, _defaultRotation, share);
        _transitionTime += Engine::Clock::DeltaTime();
    } else {
        _currentRotation = _defaultRotation;
    }
    Turn(_currentRotation * _speed);
}

void ItemCardBallRotator::Turn(Vector3 rotation)
{
    // Normalizing keeps rounding errors from piling up over many small turns.
    if (_rotatedTr)
        _rotatedTr->SetRotation((Quaternion::FromEuler(rotation) * _rotatedTr->Rotation()).Normalized());
}

} // namespace UISystem
