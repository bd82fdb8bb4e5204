#pragma once

#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollBar.h"
#include "ui/scroll/FingerSpeed.h"
#include "ui/scroll/UIDragAreaView.h"

namespace Engine {
class CanvasGroup;
}

namespace UISystem {

/// One flag for each axis.
struct OrthoBool {
    bool x = false;
    bool y = false;

    bool IsTrue() const { return x && y; }
    bool IsFalse() const { return !IsAny(); }
    bool IsAny() const { return x || y; }
    bool& operator[](Engine::Axis axis) { return axis == Engine::Axis::X ? x : y; }

    friend bool operator==(OrthoBool, OrthoBool) = default;
};

/// A window on something larger. The content follows the finger, rolls out when it is let go, and gives way beyond its
/// ends like a rubber band. A touch stops it and presses nothing.
///
/// Speeds are in units a sixtieth of a second, whatever the length of a frame.
class UIScrollView : public Engine::Behaviour, public Engine::ISizeListener {
public:
    enum class ScrollBarBehaviour { AutoHide, Permanent };
    /// The side where the content begins, and the one where it goes on to. With `None` it does not move along this
    /// axis.
    enum class HorizontalDirection { None = -1, LeftToRight, RightToLeft };
    enum class VerticalDirection { None = -1, TopToBottom, BottomToTop };

    Engine::UniqueEvent<> OnScrollStart; ///< A finger has begun to move the content.
    Engine::UniqueEvent<> OnScrollDragEnd; ///< The finger has let go.
    Engine::UniqueEvent<> OnScrollStop; ///< The content stands.

    HorizontalDirection ScrollHorizontalDirection() const { return _scrollHorizontalDirection; }
    VerticalDirection ScrollVerticalDirection() const { return _scrollVerticalDirection; }
    /// The directions take full effect with the next `Clear`.
    void SetScrollHorizontalDirection(HorizontalDirection direction) { _scrollHorizontalDirection = direction; }
    void SetScrollVerticalDirection(VerticalDirection direction) { _scrollVerticalDirection = direction; }
    /// Gives how far the content can be pulled beyond an end, as a share of the viewport.
    float DragElasticityOffsetPercent() const { return _dragElasticityOffsetPercent; }
    void SetDragElasticityOffsetPercent(float percent) { _dragElasticityOffsetPercent = percent; }

    /// Goes back to the start, without any motion.
    virtual void Clear();

    void OnEnabled() override { Init(); }
    void OnDisabled() override;
    void OnUpdate() override;
    void OnSizeChanged() override;
    void OnDefault() override;

    FIELDS(OPTIONAL(_dragArea), OPTIONAL(_viewport), OPTIONAL(_content), OPTIONAL(_mask),
           OPTIONAL(_horizontalScrollBar), FIELD(_horizontalScrollBarBehaviour), OPTIONAL(_verticalScrollBar),
           FIELD(_verticalScrollBarBehaviour), FIELD(_scrollHorizontalDirection), FIELD(_scrollVerticalDirection),
           FIELD(_elasticity), FIELD(_decelerationRate), FIELD(_elasticSnapOnSmallContentSize),
           FIELD(INERTIA_SPEED_THRESHOLD_SQR), FIELD(ELASTICITY_SPEED_THRESHOLD_SQR),
           FIELD(_dragElasticityOffsetPercent))

protected:
    static constexpr Engine::Axis AXES[] = {Engine::Axis::X, Engine::Axis::Y};

    /// The limits within which the content may be scrolled from where it begins, in units.
    struct Limits {
        float Start = 0.0f;
        float End = 0.0f;
    };

    static float& Of(Engine::Vector2& vector, Engine::Axis axis)
    {
        return axis == Engine::Axis::X ? vector.x : vector.y;
    }
    static float Of(const Engine::Vector2& vector, Engine::Axis axis)
    {
        return axis == Engine::Axis::X ? vector.x : vector.y;
    }
    /// Gives the direction of the content's end on the screen: 1 or -1, and 0 for an axis that does not move.
    float Forward(Engine::Axis axis) const;

    Engine::Rectangle& Viewport() const { return _viewport ? *_viewport : Engine::Rectangle::Of(*Owner()); }
    /// Gives the content, or null without one.
    Engine::Rectangle* Content() const { return _content.Get(); }
    Engine::Rectangle* Mask() const { return _mask.Get(); }
    /// Gives how far the content is scrolled from where it begins.
    float Scrolled(Engine::Axis axis) const;
    void SetScrolled(Engine::Axis axis, float scrolled);
    /// Ends each motion without telling anybody.
    virtual void StopMotion();

    void Init();
    void Reinit();
    bool IsInited() const { return _inited; }
    /// Shows in cells and bars where the content is.
    void UpdateScrollState();

    /// Measures everything anew.
    virtual void UpdateInternalLayout();
    virtual void OnInternalLayoutUpdated() { UpdateScrollState(); }
    virtual void CacheTotalSize();
    virtual OrthoBool GetStripedOrtho(bool value) const { return {value, value}; }
    /// Answers whether the content moves by itself.
    virtual bool ShouldUpdateScrollManualy() const;
    /// Makes one step of the content's own motion. The step is at most one sixtieth of a second.
    virtual void PreContenUpdate(float frames);
    virtual void PostContentUpdate() { }
    virtual bool CanUpdateScrollState() const { return !_scrollValueLocked; }
    virtual void PreScrollStateUpdate() { }
    virtual void OnDragUpdate() { }
    virtual void UpdateContentPosition(Engine::Vector2 move);
    virtual Limits ScrollLimits(Engine::Axis axis) const;
    /// Gives how far the content must still be scrolled to a place where it may rest.
    virtual float DistanceToRest(Engine::Axis axis) const;
    /// Starts the motion to that place, on from the speed that the content has.
    void StartSnapBack(Engine::Axis axis);
    /// Gives how far the content is scrolled in a sixtieth of a second.
    float Speed(Engine::Axis axis) const { return -Forward(axis) * Of(_dragSpeed, axis); }
    /// Gives how far the content would still roll.
    float RollOut(Engine::Axis axis) const;
    /// Gives how far the content is scrolled from the start of everything that there is to see.
    virtual float GetScrollBarOffset(Engine::Axis axis) const { return Scrolled(axis); }

    Engine::Vector2 _totalContentSize;
    Engine::Vector2 _totalScrollableSize; ///< The part of the content's size that the viewport does not hold.
    OrthoBool _postDragUpdateInProgress; ///< The content rolls out.
    OrthoBool _snapBackUpdateInProgress; ///< The content goes to where it may rest.
    bool _isDragInProgress = false;
    Engine::Vector2 _dragSpeed; ///< The speed of the content.

private:
    void Subscribe();

    void OnTouched(Engine::PointerEvent& event);
    void OnReleased(Engine::PointerEvent& event);
    void OnBeginDrag(Engine::PointerEvent& event);
    void OnDrag(Engine::PointerEvent& event);
    void OnEndDrag(Engine::PointerEvent& event);
    void OnDragBegan();
    bool ShouldStartDrag(const Engine::PointerEvent& event) const;
    /// Gives the place of a point of the screen in the viewport's units.
    Engine::Vector2 PlaceOf(Engine::Vector2 screenPoint, const Engine::PointerEvent& event) const;

    float Overshoot(Engine::Axis axis, float scrolled) const;
    /// Gives how far the content moves by a finger or a swing that would take it this far without the rubber band.
    float StretchedWay(Engine::Axis axis, float way) const;
    float MaxOvershoot(Engine::Axis axis) const;
    /// Gives the share of the speed that is left after a number of frames.
    float Slowing(float frames) const;
    float UpdateInertia(Engine::Axis axis, float frames);
    float UpdateSnapBack(Engine::Axis axis, float frames);
    void HandleScrollStop();
    void UpdateTouches();

    Engine::ScrollBar* Bar(Engine::Axis axis) const;
    ScrollBarBehaviour BarBehaviour(Engine::Axis axis) const;
    void SetupScrollBar();
    void UpdateScrollBar();
    void ShowScrollBars(bool isMoving);
    void OnScrollBarValueChanged(Engine::Axis axis, float value);
    void OnHorizontalScrollBarValueChanged(float value) { OnScrollBarValueChanged(Engine::Axis::X, value); }
    void OnVerticalScrollBarValueChanged(float value) { OnScrollBarValueChanged(Engine::Axis::Y, value); }

    Engine::Ref<UIDragAreaView> _dragArea;
    Engine::Ref<Engine::Rectangle> _viewport; ///< Without a viewport, the object's own rectangle is taken.
    Engine::Ref<Engine::Rectangle> _content;
    /// Everything outside the mask is invisible. Without a mask, all of the content can be seen.
    Engine::Ref<Engine::Rectangle> _mask;
    Engine::Ref<Engine::ScrollBar> _horizontalScrollBar;
    ScrollBarBehaviour _horizontalScrollBarBehaviour = ScrollBarBehaviour::AutoHide;
    Engine::Ref<Engine::ScrollBar> _verticalScrollBar;
    ScrollBarBehaviour _verticalScrollBarBehaviour = ScrollBarBehaviour::AutoHide;
    HorizontalDirection _scrollHorizontalDirection = HorizontalDirection::None;
    VerticalDirection _scrollVerticalDirection = VerticalDirection::TopToBottom;
    /// The seconds in which the content comes back from beyond an end. With 0 it cannot go there.
    float _elasticity = 0.2f;
    float _decelerationRate = 0.4f; ///< The share sqrt(1 - rate²) of the speed is left after a sixtieth of a second.
    bool _elasticSnapOnSmallContentSize = true; ///< Content that the viewport holds as a whole can be pulled too.
    float INERTIA_SPEED_THRESHOLD_SQR = 16.0f; ///< The content stops when it is slower than this.
    /// Beyond an end, the content turns back when it is slower than this.
    float ELASTICITY_SPEED_THRESHOLD_SQR = 16.0f;
    float _dragElasticityOffsetPercent = 0.45f;

    Engine::Subscriptions _subscriptions;
    Engine::Ref<Engine::CanvasGroup> _touches; ///< The group of the content, which can take touches away.
    Engine::Vector2 _prevDragPosition;
    FingerSpeed _fingerSpeed; ///< The speed of the finger, as the content follows it.
    bool _canDrag = false;
    bool _isHeld = false; ///< A finger has stopped the content where it may not rest, and holds it.
    Engine::Vector2 _snapBackDistance;
    Engine::Vector2 _snapBackSwing; ///< The way that the content would go with the speed at the beginning.
    Engine::Vector2 _snapBackTime;
    Engine::Vector2 _snapBackWay; ///< The way that the content has gone so far.
    bool _scrollValueLocked = false;
    bool _inited = false;
};

} // namespace UISystem
