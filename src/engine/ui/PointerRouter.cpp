/*
 * Turns the state of the fingers in each frame into events for scene objects. Step() matches
 * fingers to the stored pointers by their number, and takes each through press, move, enter, drag
 * and release, in this order. What a pointer pressed, entered and may drag is kept from frame to
 * frame and decides who hears the later events. The memory of the last click belongs to the
 * router, so clicks of different fingers on one object can add up.
 */
#include "engine/ui/PointerRouter.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/UserInterface.h"

namespace Engine {

namespace {

constexpr float DRAG_THRESHOLD = 10.0f; ///< The pixels by which a finger may stray without meaning to drag.
/// On a button that stands on something draggable a finger may stray farther, by this share of the screen's shorter
/// side, as a thumb rolls when it taps.
constexpr float TAP_THRESHOLD = 0.02f;
constexpr float DOUBLE_CLICK_SECONDS = 0.3f;

// On a screen whose shorter side is 1080, a button on a draggable list allows 21.6 pixels; at 400
// the share is just 8, so the 10 pixels hold. Without a pressed object, or when that one is
// dragged itself, it is 10 too.
float ThresholdFor(const PointerEvent& event, const SceneObject* draggable)
{
    if (!event.PressedObject || event.PressedObject == draggable)
        return DRAG_THRESHOLD;
    const Vector2 screen = Screen::Size();
    return std::max(DRAG_THRESHOLD, std::min(screen.x, screen.y) * TAP_THRESHOLD);
}

} // namespace

std::vector<PointerHit> HitsAt(Vector2 screenPoint)
{
    UserInterface& ui = UserInterface::Current();
    return ui.Order().HitsAt(ui.Canvases(), screenPoint);
}

void PointerRouter::Step()
{
    // Some pointers are gone without a word, as when the window loses its focus.
    const std::vector<Finger> fingers = Input::Pointers();
    const auto isGone = [&](const Pointer& pointer) {
        return std::ranges::find(fingers, pointer.Event.PointerId, &Finger::Id) == fingers.end();
    };
    // The handlers run on a copy of the pointers, and the stored ones are dropped right
    // afterwards.
    for (Pointer& pointer : std::vector(_pointers))
        if (isGone(pointer))
            Release(pointer, /*isCancelled=*/true);
    std::erase_if(_pointers, isGone);

    for (const Finger& finger : fingers) {
        auto known = std::ranges::find(_pointers, finger.Id, [](const Pointer& p) { return p.Event.PointerId; });
        if (known == _pointers.end()) {
            Pointer& added = _pointers.emplace_back();
            added.Event.PointerId = finger.Id;
            // Both places start out equal, so the first MoveTo() of the press yields a Delta of
            // zero.
            added.Event.Position = added.Event.PressPosition = finger.PressPosition;
            known = std::prev(_pointers.end());
        }
        Pointer& pointer = *known;
        // One frame may see a finger come down, go far and be lifted.
        if (finger.Began) {
            // The press is told at the place where the finger came down. The move after it then
            // has the whole way as its Delta, and can begin a drag in this same frame.
            pointer.Event.PressCamera = MoveTo(pointer, finger.PressPosition);
            Press(pointer);
        }
        // A cancelled finger is not moved, so the events of its release carry the last place known
        // before.
        if (!finger.Cancelled) {
            MoveTo(pointer, finger.Position);
            Enter(pointer, pointer.Event.HitObject.Get());
            Drag(pointer);
        }
        if (finger.Ended) {
            Release(pointer, finger.Cancelled);
            _pointers.erase(known);
        }
    }
}

BaseCamera* PointerRouter::MoveTo(Pointer& pointer, Vector2 place)
{
    PointerEvent& event = pointer.Event;
    event.IsUsed = false;
    event.Delta = place - event.Position;
    event.Position = place;
    const std::vector<PointerHit> hits = HitsAt(place);
    event.HitObject = hits.empty() ? nullptr : hits.front().Object;
    return hits.empty() ? nullptr : hits.front().Camera;
}

void PointerRouter::Press(Pointer& pointer)
{
    PointerEvent& event = pointer.Event;
    SceneObject* hit = event.HitObject.Get();
    Enter(pointer, hit);

    SceneObject* receiver = FindListener<IPointerDown>(hit);
    if (TextInput* focused = TextInput::Focused(); focused && focused->Owner() != receiver)
        focused->EndFocus();
    // An object that listens to clicks alone still becomes the pressed one, as Click() demands
    // that press and release find the same object.
    event.PressedObject = receiver ? receiver : FindListener<IPointerClick>(hit);
    pointer.Draggable = FindListener<IDrag>(hit);
    pointer.CanClick = true;
    if (receiver)
        SendTo(*receiver, &IPointerDown::OnPointerDown, event);
}

void PointerRouter::Drag(Pointer& pointer)
{
    PointerEvent& event = pointer.Event;
    if (!event.DraggedObject) {
        const float way = (event.Position - event.PressPosition).Length();
        if (!pointer.Draggable || way < ThresholdFor(event, pointer.Draggable.Get()))
            return;
        event.DraggedObject = pointer.Draggable;
        // Emptied so that one press begins one drag at most, even if `DraggedObject` becomes null
        // later.
        pointer.Draggable = nullptr;
        SendTo(*event.DraggedObject, &IBeginDrag::OnBeginDrag, event);
    }
    if (event.Delta.SqrLength() == 0.0f)
        return;
    // The press passes to the dragged object, as when a list is pulled by one of its buttons. An
    // object that is both pressed and dragged keeps its press, and can still be clicked.
    if (event.PressedObject && event.PressedObject != event.DraggedObject) {
        SendTo(*event.PressedObject, &IPointerUp::OnPointerUp, event);
        event.PressedObject = nullptr;
        pointer.CanClick = false;
    }
    if (event.DraggedObject)
        SendTo(*event.DraggedObject, &IDrag::OnDrag, event);
}

void PointerRouter::Release(Pointer& pointer, bool isCancelled)
{
    PointerEvent& event = pointer.Event;
    if (isCancelled && event.PressedObject)
        SendTo(*event.PressedObject, &IPointerCancel::OnPointerCancel, event);
    if (event.PressedObject)
        SendTo(*event.PressedObject, &IPointerUp::OnPointerUp, event);
    // Click() compares with `PressedObject`, so it has to run before that is cleared.
    if (!isCancelled)
        Click(pointer);
    event.PressedObject = nullptr;
    if (event.DraggedObject)
        SendTo(*event.DraggedObject, &IEndDrag::OnEndDrag, event);
    event.DraggedObject = nullptr;
    Enter(pointer, nullptr);
}

void PointerRouter::Click(Pointer& pointer)
{
    PointerEvent& event = pointer.Event;
    // If a child takes the press and just its parent listens to clicks, the two differ and no
    // click comes.
    SceneObject* receiver = FindListener<IPointerClick>(event.HitObject.Get());
    if (!receiver || !pointer.CanClick || event.PressedObject != receiver)
        return;
    const double now = Clock::UnscaledTime();
    // Each click is measured from the one before: clicks at 1.0, 1.2 and 1.4 seconds count 1, 2
    // and 3, and one at 1.8 counts 1 again.
    const bool isNext = _lastClicked == receiver && now - _lastClickTime < DOUBLE_CLICK_SECONDS;
    _clickCount = isNext ? _clickCount + 1 : 1;
    _lastClicked = receiver;
    _lastClickTime = now;
    event.ClickCount = _clickCount;
    SendTo(*receiver, &IPointerClick::OnPointerClick, event);
}

void PointerRouter::Enter(Pointer& pointer, SceneObject* object)
{
    SceneObject* left = pointer.Entered.Get();
    if (left == object)
        return;
    pointer.Entered = object;
    // Objects that hold both the old and the new one hear nothing: from one button to another in
    // the same panel, the buttons are told and the panel is not. Both lists are complete before
    // the first handler runs, and hold references, since a handler may destroy objects that are
    // still to be told.
    std::vector<Ref<SceneObject>> exited;
    std::vector<Ref<SceneObject>> entered;
    for (SceneObject* above = left; above && !(object && above->Holds(*object)); above = above->Parent())
        exited.emplace_back(above);
    for (SceneObject* above = object; above && !(left && above->Holds(*left)); above = above->Parent())
        entered.emplace_back(above);
    for (const Ref<SceneObject>& above : exited)
        if (above)
            SendTo(*above, &IPointerExit::OnPointerExit, pointer.Event);
    for (const Ref<SceneObject>& above : entered)
        if (above)
            SendTo(*above, &IPointerEnter::OnPointerEnter, pointer.Event);
}

} // namespace Engine
