#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Graphic.h"
#include "lane/unused/Gesture.h"

namespace Gameplay {

/// An unseen part of the screen that hands every finger on it to its gestures, in their order.
class GestureController final : public Engine::Graphic,
                                public Engine::IPointerDown,
                                public Engine::IDrag,
                                public Engine::IPointerUp,
                                public Engine::IPointerCancel {
public:
    using Gestures = std::vector<std::shared_ptr<Gesture>>;

    void AddGesture(std::shared_ptr<Gesture> gesture) { _gestures.push_back(std::move(gesture)); }
    void RemoveGesture(const Gesture& gesture);
    /// Removes the handler's gestures of one kind, or all of them.
    void RemoveGesturesForHandler(const IGestureHandler& handler, GestureType type = GestureType::None);
    Gestures GetGesturesForHandler(const IGestureHandler& handler, GestureType type = GestureType::None) const;
    /// Switches a gesture on or off. A gesture that is switched off lets go of its fingers first.
    void ChangeGestureActiveState(const Gesture& gesture, bool isActive);
    void ChangeGesturesActiveState(const IGestureHandler& handler, bool isActive);
    /// Lets go of all fingers without telling the handler.
    void ResetGestures(const IGestureHandler& handler, GestureType type = GestureType::None);

    /// Gives the factor from pixels of the screen to units of the interface's design.
    Engine::Vector2 Scale();

    void OnUpdate() override;
    void OnPause(bool isPaused) override;
    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;
    void OnPointerCancel(Engine::PointerEvent& event) override;

    FIELDS(FIELDS_OF(Graphic))

private:
    Gestures _gestures;
    Engine::Vector2 _scale; ///< The factor, which is zero until somebody has asked for it.
};

} // namespace Gameplay
