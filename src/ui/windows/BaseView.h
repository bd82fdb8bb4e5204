#pragma once

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Geometry.h"
#include "engine/scene/Fields.h"

namespace Engine {
class BaseCamera;
class Canvas;
class Rectangle;
} // namespace Engine

namespace UISystem {

class EffectView;

/// The visible half of a window, and the base of every widget with a place of its own in the order of drawing. With a
/// canvas on its object, the priority is the canvas's order on the sorting layer "UI". Without one, it is the object's
/// place among its siblings.
class BaseView : public Engine::Behaviour {
public:
    static constexpr const char* SORTING_LAYER = "UI";

    Engine::Event<> OnObjectDestroy;

    /// Sets the priority and switches the object on.
    virtual void ShowView(int priority);
    /// Switches the object off.
    virtual void HideView();

    int Priority() const { return _priority; }
    /// Changes the priority of the view and of its effects.
    void ChangePriority(int priority);

    /// Gives the view's own canvas, or null when it has none.
    Engine::Canvas* Canvas() const;
    Engine::BaseCamera* CanvasCamera() const;
    /// Gives the part of the screen that the view covers.
    Engine::Rect GetViewRect() const;

    // --- Effects that stay right above it

    void RegisterNewFX(EffectView& effect);
    void UnregisterFX(EffectView& effect);
    void ClearEffects() { _effects.clear(); }
    void UpdateFxPriority();

    // --- Views below it, shown at once

    void AddSubview(BaseView* subview, bool changeParent);
    void AddSubviewWithPriority(BaseView* subview, int priority, bool changeParent);
    void RemoveSubview(BaseView* subview);
    /// Tells the controllers of the view and of its subviews that they have no view any more. The objects stay.
    void DestroyView();

    void OnDestroyed() override { OnObjectDestroy.Raise(); }

    FIELDS(OPTIONAL(_viewBound), FIELD(_controllerType))

private:
    Engine::Ref<Engine::Rectangle> _viewBound;
    std::string _controllerType; ///< The type is only there for people who edit the data.
    std::vector<Engine::Ref<EffectView>> _effects;
    std::vector<Engine::Ref<BaseView>> _subviews;
    int _priority = 0;
};

} // namespace UISystem
