#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/picture/BaseCamera.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

class Graphic;

/// The state of one finger or the mouse. Places are pixels from the lower left corner of the screen.
struct PointerEvent {
    int PointerId = 0; ///< The number of the finger, or `Input::MOUSE_ID` for the mouse.
    Vector2 Position;
    Vector2 PressPosition;
    Vector2 Delta; ///< The way since the last frame.
    int ClickCount = 0; ///< The count is 2 for the second of two fast clicks.

    Ref<SceneObject> HitObject; ///< The topmost object under the pointer now.
    Ref<SceneObject> PressedObject; ///< The object that received the press.
    Ref<SceneObject> DraggedObject; ///< The object that receives the drag.
    Ref<BaseCamera> PressCamera; ///< The camera of the canvas that was pressed, or null on the screen itself.

    /// Somebody has dealt with the event. This is a mark for those who see it later.
    bool IsUsed = false;
    void Use() { IsUsed = true; }
};

// Behaviours implement these to be told of pointers. An event goes to the topmost object under the pointer, or else to
// the nearest one above it that listens to this very event; there all running behaviours that listen get it. Events
// come in this order: enter; down; begin drag, drag; cancel, up, click, end drag; exit.

/// Told when a pointer is pressed. An object that listens to it receives the press, and then nothing above gets it.
class IPointerDown {
public:
    virtual void OnPointerDown(PointerEvent& event) = 0;

protected:
    ~IPointerDown() = default;
};

/// Told when the pointer is lifted, wherever it is, to the object that got the press.
class IPointerUp {
public:
    virtual void OnPointerUp(PointerEvent& event) = 0;

protected:
    ~IPointerUp() = default;
};

/// Told when the system took the pointer away, as for a phone call, to the object that got the press. An up follows, as
/// if the finger had been lifted, and no click.
class IPointerCancel {
public:
    virtual void OnPointerCancel(PointerEvent& event) = 0;

protected:
    ~IPointerCancel() = default;
};

/// Told when the pointer was pressed and released over the object, and no drag took it. It comes right after up.
class IPointerClick {
public:
    virtual void OnPointerClick(PointerEvent& event) = 0;

protected:
    ~IPointerClick() = default;
};

/// Told when a pointer comes, to the object under it and to all above that one.
class IPointerEnter {
public:
    virtual void OnPointerEnter(PointerEvent& event) = 0;

protected:
    ~IPointerEnter() = default;
};

/// Told when the pointer leaves the object, and also when the finger was lifted.
class IPointerExit {
public:
    virtual void OnPointerExit(PointerEvent& event) = 0;

protected:
    ~IPointerExit() = default;
};

/// Told when the pointer went far enough to mean a drag. When another object was pressed, that one gets an up right
/// after this, and no click.
class IBeginDrag {
public:
    virtual void OnBeginDrag(PointerEvent& event) = 0;

protected:
    ~IBeginDrag() = default;
};

/// Told in each frame in which the pointer moves. Objects that listen to it are those that can be dragged.
class IDrag {
public:
    virtual void OnDrag(PointerEvent& event) = 0;

protected:
    ~IDrag() = default;
};

class IEndDrag {
public:
    virtual void OnEndDrag(PointerEvent& event) = 0;

protected:
    ~IEndDrag() = default;
};

/// An object under a point of the screen.
struct PointerHit {
    SceneObject* Object = nullptr;
    Engine::Graphic* Graphic = nullptr;
    BaseCamera* Camera = nullptr; ///< The camera of the object's canvas, or null on the screen itself.
};

/// Gives all graphics at a point that take hits, the nearest first.
std::vector<PointerHit> HitsAt(Vector2 screenPoint);

/// Hands an event to one object's own running behaviours, whatever is above it. The answer is false when none of them
/// listens.
///
///     SendTo(*target, &IPointerClick::OnPointerClick, event);
template <class Listener>
bool SendTo(SceneObject& object, void (Listener::*function)(PointerEvent&), PointerEvent& event)
{
    bool isHeard = false;
    for (Behaviour* behaviour : std::vector(object.Behaviours())) {
        auto* listener = dynamic_cast<Listener*>(behaviour);
        if (!listener || !behaviour->IsRunning())
            continue;
        isHeard = true;
        Guarded([&] { (listener->*function)(event); });
    }
    return isHeard;
}

/// Gives the nearest object, from this one upwards, that has a running behaviour which listens. It is null when there
/// is none.
template <class Listener>
SceneObject* FindListener(SceneObject* object)
{
    for (; object; object = object->Parent())
        for (Behaviour* behaviour : object->Behaviours())
            if (behaviour->IsRunning() && dynamic_cast<Listener*>(behaviour))
                return object;
    return nullptr;
}

} // namespace Engine
