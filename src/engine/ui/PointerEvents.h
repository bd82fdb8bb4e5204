#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/picture/BaseCamera.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

class Graphic;

/// What one finger or the mouse does at the moment. Places are pixels from the lower left corner of the screen.
struct PointerEvent {
    int PointerId = 0; ///< `Input::MOUSE_ID` for the mouse
    Vector2 Position;
    Vector2 PressPosition;
    Vector2 Delta; ///< since the last frame
    int ClickCount = 0; ///< 2 for the second of two fast clicks

    Ref<SceneObject> HitObject; ///< the topmost thing under the pointer now
    Ref<SceneObject> PressedObject; ///< that received the press
    Ref<SceneObject> DraggedObject; ///< that receives the drag
    Ref<BaseCamera> PressCamera; ///< of the canvas that was pressed; none on the screen itself

    /// A mark for those who see the event later that somebody has dealt with it.
    bool IsUsed = false;
    void Use() { IsUsed = true; }
};

// What a behaviour implements to be told. An event goes to the topmost object under the pointer, or else to the nearest
// one above it that listens to this very event; there all running behaviours that listen get it. In this order: enter;
// down; begin drag, drag; cancel, up, click, end drag; exit.

/// Whoever listens to it receives the press: then nothing above gets it.
class IPointerDown {
public:
    virtual void OnPointerDown(PointerEvent& event) = 0;

protected:
    ~IPointerDown() = default;
};

/// Told to the object that got the press, wherever the pointer is.
class IPointerUp {
public:
    virtual void OnPointerUp(PointerEvent& event) = 0;

protected:
    ~IPointerUp() = default;
};

/// The system took the pointer away, as for a phone call. Told to the object that got the press; an up follows, as if
/// the finger had been lifted, and no click.
class IPointerCancel {
public:
    virtual void OnPointerCancel(PointerEvent& event) = 0;

protected:
    ~IPointerCancel() = default;
};

/// Pressed and released over it, and no drag took the pointer. Comes right after up.
class IPointerClick {
public:
    virtual void OnPointerClick(PointerEvent& event) = 0;

protected:
    ~IPointerClick() = default;
};

/// Told to the object under the pointer and to all above it.
class IPointerEnter {
public:
    virtual void OnPointerEnter(PointerEvent& event) = 0;

protected:
    ~IPointerEnter() = default;
};

/// Also when the finger was lifted.
class IPointerExit {
public:
    virtual void OnPointerExit(PointerEvent& event) = 0;

protected:
    ~IPointerExit() = default;
};

/// The pointer went far enough to mean it. When it is another object that was pressed, that one gets an up right after
/// this, and no click.
class IBeginDrag {
public:
    virtual void OnBeginDrag(PointerEvent& event) = 0;

protected:
    ~IBeginDrag() = default;
};

/// In each frame in which it moves. Whoever listens to it is what can be dragged.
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

/// Something under a point of the screen.
struct PointerHit {
    SceneObject* Object = nullptr;
    Engine::Graphic* Graphic = nullptr;
    BaseCamera* Camera = nullptr; ///< of its canvas; null on the screen itself
};

/// All graphics there that take hits, the nearest first.
std::vector<PointerHit> HitsAt(Vector2 screenPoint);

/// Hands an event to one object's own running behaviours, whatever is above it. False when none of them listens.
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

/// The nearest object, from this one upwards, that a running behaviour has listen. Null when there is none.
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
