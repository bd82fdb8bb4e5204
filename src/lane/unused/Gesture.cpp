/*
 * Turns raw pointer events into taps, long presses and touch reports. A gesture owns a fixed
 * number of pointer slots: PointerDown claims a free one, PointerMoved and PointerUp find it again
 * by the finger's id, and Update ages the held ones before it calls the OnUpdate hook. Subclasses
 * draw their conclusions in the hooks and mostly speak through Tell, which is silent while the
 * gesture is inactive. The keyboard kinds refuse fingers and poll keys in OnUpdate instead.
 */
#include "lane/unused/Gesture.h"

#include <algorithm>

#include "engine/base/Clock.h"

namespace Gameplay {

using Engine::Input;
using Engine::Key;
using Engine::Vector2;

// --- Fingers

void Gesture::SetMaxTouchCount(int count) { _pointers.resize(static_cast<size_t>(std::max(count, 0))); }

PointerData* Gesture::Find(int id)
{
    const auto found = std::ranges::find(_pointers, id, &PointerData::id);
    return found == _pointers.end() ? nullptr : &*found;
}

bool Gesture::TryAddPointer(int id)
{
    // A slot is free while it carries the invalid id, so the ordinary search by id also finds
    // room.
    PointerData* free = Find(INVALID_TOUCH_ID);
    if (free)
        free->id = id;
    return free;
}

bool Gesture::TryRemovePointer(int id)
{
    PointerData* pointer = Find(id);
    if (pointer)
        pointer->id = INVALID_TOUCH_ID;
    return pointer;
}

void Gesture::PointerDown(const Engine::PointerEvent& event)
{
    if (!TryAddPointer(event.PointerId))
        return;
    PointerData& pointer = *Find(event.PointerId);
    pointer.startPosition = pointer.prevPosition = pointer.currentPosition = event.Position;
    pointer.startTime = Engine::Clock::Time();
    pointer.touchTime = 0.0f;
    pointer.camera = event.PressCamera;
    pointer.Tick();
    // The hook gets a copy, which stays valid even if the handler resets the gesture or changes
    // the number of slots.
    OnPointerDown(PointerData(pointer));
}

void Gesture::PointerMoved(const Engine::PointerEvent& event)
{
    PointerData* pointer = Find(event.PointerId);
    if (!pointer)
        return;
    pointer->prevPosition = std::exchange(pointer->currentPosition, event.Position);
    OnPointerMoved(PointerData(*pointer));
    // The handler may have let go of the finger.
    if (PointerData* moved = Find(event.PointerId))
        moved->MoveTick();
}

void Gesture::PointerUp(const Engine::PointerEvent& event)
{
    PointerData* pointer = Find(event.PointerId);
    if (!pointer)
        return;
    pointer->prevPosition = std::exchange(pointer->currentPosition, event.Position);
    OnPointerUp(PointerData(*pointer));
    // The slot stays taken while the hook runs. If the handler has reset the gesture meanwhile,
    // this finds nothing to free.
    TryRemovePointer(event.PointerId);
}

void Gesture::Update(float deltaTime, bool canUpdate)
{
    bool isUsed = false;
    ForEachPointer([&](PointerData& pointer) {
        pointer.touchTime += deltaTime;
        pointer.Tick();
        isUsed = true;
    });
    OnUpdate();
    // Nothing is held any more, so a finger still followed here will not be lifted in the usual
    // way. Gestures without fingers are left alone.
    if (isUsed && !canUpdate)
        OnCancel();
}

void Gesture::OnCancel()
{
    // The hooks must run before Reset, which wipes the ids that this walk depends on.
    ForEachPointer([this](const PointerData& pointer) { OnPointerCanceled(PointerData(pointer)); });
    Reset();
}

void Gesture::Reset()
{
    ForEachPointer([](PointerData& pointer) { pointer.id = INVALID_TOUCH_ID; });
    OnPointerDataReset();
}

// --- What they mean

void TapGesture::OnPointerUp(const PointerData& pointer)
{
    const Vector2 way = pointer.currentPosition - pointer.startPosition;
    // Squared lengths are compared, and only the start and end count. With a radius of 16 the
    // limit is 256: a way of (10, 12) gives 244 and is a tap, (12, 12) gives 288 and is not.
    if (way.SqrLength() < _failZoneSqrRadius && pointer.touchTime <= TapTime)
        Tell(&ITapGestureHandler::OnTap, pointer.currentPosition, pointer.camera.Get());
}

void LongPressGesture::OnUpdate()
{
    // Without this check an inactive gesture would strike the finger off the list although Tell
    // stays silent.
    if (!Active)
        return;
    ForEachPointer([this](const PointerData& pointer) {
        // Erasing succeeds once per touch, so a finger held on is not reported again.
        if (pointer.touchTime >= PressTime && std::erase(_handledPointers, pointer.id) > 0)
            Tell(&ILongPressGestureHandler::OnLongPress, pointer.currentPosition, pointer.camera.Get());
    });
}

void MetaGesture::OnPointerDown(const PointerData& pointer)
{
    Tell(&IMetaGestureHandler::OnTouchBegan, pointer.startPosition, pointer.camera.Get());
}

void MetaGesture::OnPointerMoved(const PointerData& pointer)
{
    Tell(&IMetaGestureHandler::OnTouchMoved, pointer.currentPosition, pointer.camera.Get());
}

void MetaGesture::OnPointerUp(const PointerData& pointer)
{
    Tell(&IMetaGestureHandler::OnTouchEnded, pointer.currentPosition, pointer.camera.Get());
}

void MetaGesture::OnPointerCanceled(const PointerData& pointer)
{
    Tell(&IMetaGestureHandler::OnTouchCanceled, pointer.currentPosition, pointer.camera.Get());
}

void MetaGesture::OnUpdate()
{
    ForEachPointer([this](const PointerData& pointer) {
        // A move sets the count to 2 and Update lowers it before this runs. The first update after
        // a move sees 1 and stays quiet, the second sees 0 and reports the resting finger.
        if (!pointer.Moved())
            TellAlways(&IMetaGestureHandler::OnTouchMoved, pointer.currentPosition, pointer.camera.Get());
    });
}

// --- Keys

Vector2 KeyboardMetaGesture::Direction() const
{
    const auto along = [](Key back, Key forth) {
        // The back key wins when both are held.
        return Input::IsHeld(back) ? -1.0f : Input::IsHeld(forth) ? 1.0f : 0.0f;
    };
    return _keys == Keys::Letters ? Vector2{along(Key::A, Key::D), along(Key::S, Key::W)}
                                  : Vector2{along(Key::Left, Key::Right), along(Key::Down, Key::Up)};
}

void KeyboardMetaGesture::OnUpdate()
{
    if (!Active)
        return;
    const Vector2 direction = Direction();
    if (direction != Vector2{}) {
        if (!std::exchange(_isMoved, true))
            Tell(&IMetaGestureHandler::OnTouchBegan, {});
        // Normalizing keeps diagonals as long as straight moves: with a power of 100, two keys
        // give about (71, 71).
        Tell(&IMetaGestureHandler::OnTouchMoved, direction.Normalized() * _power);
    } else if (std::exchange(_isMoved, false)) {
        Tell(&IMetaGestureHandler::OnTouchEnded, {});
    }
}

void KeyboardMetaGesture::OnCancel()
{
    _isMoved = false;
    Tell(&IMetaGestureHandler::OnTouchCanceled, {});
}

void KeyboardTapGesture::OnUpdate()
{
    if (Input::WasReleased(_tapKeyCode))
        Tell(&ITapGestureHandler::OnTap, {});
}

} // namespace Gameplay
