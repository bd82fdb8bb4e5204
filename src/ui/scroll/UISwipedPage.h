#pragma once

#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "ui/scroll/FingerSpeed.h"
#include "ui/scroll/UIDragAreaView.h"

namespace UISystem {

/// A page as wide as the screen, with others beside it. It tells how far a finger drags it, in page widths to the
/// right, and lies where it is told to. The drag area's place is where the page rests, and while it moves the root's
/// place is added to it: one must lie inside the other.
class UISwipedPage final : public Engine::Behaviour {
public:
    Engine::UniqueEvent<> OnMoveStarted;
    Engine::UniqueEvent<float> OnMoved;
    /// Tells the way, and the speed that the finger had at last, in page widths a second.
    Engine::UniqueEvent<float, float> OnMoveEnded;

    float PageWidth() const;

    void Show();
    /// Ends a drag that is under way.
    void Hide();
    void ScrollToProgress(float progress);
    /// Moves the page, which then rests there.
    void SetProgress(float progress) { RestAt(_place + progress); }
    void ResetPage() { RestAt(0.0f); }

    void OnEnabled() override { Show(); }
    void OnDisabled() override { Hide(); }

    FIELDS(FIELD(_dragAreaView), FIELD(_scrolledRoot))

private:
    static constexpr int INVALID_POINTER_ID = -100;

    void OnBeginDrag(Engine::PointerEvent& event);
    void OnDrag(Engine::PointerEvent& event);
    void OnEndDrag(Engine::PointerEvent& event);
    void OnPointerExit(Engine::PointerEvent& event);
    void EndDrag();
    void RestAt(float place);
    /// Gives the place of a point of the screen on the page's plane, in its units.
    float PlaceOf(Engine::Vector2 screenPoint, const Engine::PointerEvent& event) const;

    Engine::Ref<UIDragAreaView> _dragAreaView;
    Engine::Ref<Engine::Rectangle> _scrolledRoot;

    Engine::Subscriptions _subscriptions;
    float _place = 0.0f; ///< The place where the page rests, in page widths.
    int _pointerId = INVALID_POINTER_ID; ///< The finger that drags the page.
    float _distanceDrag = 0.0f;
    FingerSpeed _speed; ///< The speed in the page's units.
};

} // namespace UISystem
