#pragma once

#include <vector>

#include "engine/ui/PointerEvents.h"

namespace Engine {

struct Finger;

/// Makes events of the movements of fingers and the mouse.
class PointerRouter final {
public:
    /// Tells everything that happened since the last frame.
    void Step();

private:
    /// A pointer that is down.
    struct Pointer {
        PointerEvent Event;
        Ref<SceneObject> Entered;
        Ref<SceneObject> Draggable; ///< This object gets the drag once there is one.
        bool CanClick = false;
    };

    /// Finds the object under a place, and gives the camera of its canvas.
    static BaseCamera* MoveTo(Pointer& pointer, Vector2 place);
    void Press(Pointer& pointer);
    void Drag(Pointer& pointer);
    void Release(Pointer& pointer, bool isCancelled);
    void Click(Pointer& pointer);
    /// Tells the objects that are no longer under the pointer that it left, and the new ones that it came.
    static void Enter(Pointer& pointer, SceneObject* object);

    std::vector<Pointer> _pointers;
    Ref<SceneObject> _lastClicked;
    double _lastClickTime = 0.0;
    int _clickCount = 0;
};

} // namespace Engine
