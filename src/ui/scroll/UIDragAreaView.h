#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Fields.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Rectangle.h"

namespace UISystem {

/// An area in which a finger drags a list, a page or an item. A drag in a direction that the area does not allow is
/// handed to the object below it, so that pages can be swiped through a list that stands on them. The area follows one
/// finger at a time.
class UIDragAreaView final : public Engine::Behaviour,
                             public Engine::IPointerDown,
                             public Engine::IPointerUp,
                             public Engine::IPointerClick,
                             public Engine::IPointerExit,
                             public Engine::IBeginDrag,
                             public Engine::IDrag,
                             public Engine::IEndDrag {
public:
    enum class DragDirection { Any, Horizontal, Vertical };
    using PointerHandlers = Engine::UniqueEvent<Engine::PointerEvent&>;

    /// Comes before it is known which way the finger goes.
    PointerHandlers BeginDragEvent;
    PointerHandlers DragEvent;
    /// Comes also for a drag that is not allowed and that nothing below takes.
    PointerHandlers EndDragEvent;
    PointerHandlers ClickEvent;
    PointerHandlers PointerDownEvent;
    PointerHandlers PointerUpEvent;
    PointerHandlers PointerExitEvent;

    /// Gives the size in units of the world, as the object is scaled.
    Engine::Vector2 Size() const;
    void SetSize(Engine::Vector2 newSize);
    Engine::Rectangle& Rectangle() const;

    void OnPointerDown(Engine::PointerEvent& event) override { Tell(PointerDownEvent, event); }
    void OnPointerUp(Engine::PointerEvent& event) override { Tell(PointerUpEvent, event); }
    void OnPointerClick(Engine::PointerEvent& event) override { Tell(ClickEvent, event); }
    void OnPointerExit(Engine::PointerEvent& event) override { Tell(PointerExitEvent, event); }
    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;
    /// Ends a drag that is under way.
    void OnDisabled() override;
    void OnDefault() override;

    FIELDS(FIELD(_allowedDragDirection), OPTIONAL(_rectTransform))

private:
    enum class DragState { None, Allowed, Denied };

    static void Tell(const PointerHandlers& handlers, Engine::PointerEvent& event)
    {
        if (!event.IsUsed)
            handlers.Raise(event);
    }
    void SetupDragState(Engine::PointerEvent& event);
    Engine::SceneObject* FindNextDragTarget(const Engine::PointerEvent& event) const;

    DragDirection _allowedDragDirection = DragDirection::Any;
    Engine::Ref<Engine::Rectangle> _rectTransform; ///< Without a rectangle, the object's own is taken.

    bool _isDragged = false;
    DragState _dragState = DragState::None;
    Engine::Ref<Engine::SceneObject> _nextDragTarget; ///< The object that gets a drag that is not allowed here.
    Engine::PointerEvent _beginDragData;
};

} // namespace UISystem
