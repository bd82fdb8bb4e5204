#pragma once

#include <vector>

#include "engine/ui/PointerEvents.h"

namespace Engine {

struct Finger;

/// Makes events of what fingers and the mouse do.
class PointerRouter final {
public:
    /// Tells everything that happened since the last frame.
    void Step();

private:
    /// One that is down.
    struct Pointer {
        PointerEvent Event;
        Ref<SceneObject> Entered;
        Ref<SceneObject> Draggable; ///< that gets the drag once there is one
        bool CanClick = false;
    };

    /// Finds what is there. The camera is that of its canvas.
    static BaseCamera* MoveTo(Pointer& pointer, Vector2 place);
    void Press(Pointer& pointer);
    void Drag(Pointer& pointer);
    void Release(Pointer& pointer, bool isCancelled);
    void Click(Pointer& pointer);
    /// Exits what is no longer under the pointer and enters what now is.
    static void Enter(Pointer& pointer, SceneObject* object);

    std::vector<Pointer> _pointers;
    Ref<SceneObject> _lastClicked;
    double _lastClickTime = 0.0;
    int _clickCount = 0;
};

} // namespace Engine
