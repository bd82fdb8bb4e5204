#pragma once

#include "engine/ui/PointerEvents.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollBar.h"

namespace Engine {

/// A window on something larger, which the player drags.
class ScrollView final : public Behaviour, public IPointerDown, public IBeginDrag, public IDrag, public IEndDrag {
public:
    /// Gives the position from 0 to 1 along each axis, from left and bottom. It is 1 where all is seen.
    Vector2 Position() const;
    void SetPosition(Vector2 position);
    void GoToTop() { SetPosition({Position().x, 1.0f}); }

    Rectangle* Content() const { return _content.Get(); }

    /// Tells the position, whoever changed it.
    Event<Vector2> Scrolled;

    void OnPointerDown(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;
    void OnDefault() override;

    FIELDS(OPTIONAL(_content), OPTIONAL(_viewport), FIELD(_horizontal), FIELD(_vertical), FIELD(_elastic),
           FIELD(_decelerationRate), OPTIONAL(_horizontalBar), OPTIONAL(_verticalBar))

private:
    Rectangle& Viewport() const;
    /// Gives the area of the content, from the viewport's lower left corner on.
    Rect ContentArea() const;
    /// Tells how far the content must move to cover the viewport again.
    Vector2 Excess(Vector2 move) const;
    void MoveContent(Vector2 move);
    void OnHorizontalBar(float value);
    void OnVerticalBar(float value);
    /// Has the bars show the position, and raises the event when it is another.
    void TellPosition();

    Ref<Rectangle> _content;
    Ref<Rectangle> _viewport; ///< Without a viewport the view uses its own rectangle.
    bool _horizontal = false;
    bool _vertical = true;
    bool _elastic = true; ///< The content can be pulled beyond its ends.
    float _decelerationRate = 0.135f; ///< The share of the speed that is left after a second.
    Ref<ScrollBar> _horizontalBar;
    Ref<ScrollBar> _verticalBar;

    bool _isDragged = false;
    Vector2 _velocity; ///< The velocity in units a second.
    Vector2 _grip; ///< The place where the pointer took hold, in the viewport's space.
    Vector2 _gripContent;
    Vector2 _lastContent;
    Vector2 _lastPosition{-1.0f, -1.0f};
};

} // namespace Engine
