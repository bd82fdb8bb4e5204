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
    /// Where the content begins and where it goes on to. `None`: it does not move along this axis.
    enum class HorizontalDirection { None = -1, LeftToRight, RightToLeft };
    enum class VerticalDirection { None = -1, TopToBottom, BottomToTop };

    Engine::UniqueEvent<> OnScrollStart; ///< a finger began to move it
    Engine::UniqueEvent<> OnScrollDragEnd; ///< the finger let go
    Engine::UniqueEvent<> OnScrollStop; ///< it stands

    HorizontalDirection ScrollHorizontalDirection() const { return _scrollHorizontalDirection; }
    VerticalDirection ScrollVerticalDirection() const { return _scrollVerticalDirection; }
    /// Take full effect with the next `Clear`.
    void SetScrollHorizontalDirection(HorizontalDirection direction) { _scrollHorizontalDirection = direction; }
    void SetScrollVerticalDirection(VerticalDirection direction) { _scrollVerticalDirection = direction; }
    /// How far it can be pulled beyond an end, as a share of the viewport.
    float DragElasticityOffsetPercent() const { return _dragElasticityOffsetPercent; }
    void SetDragElasticityOffsetPercent(float percent) { _dragElasticityOffsetPercent = percent; }

    /// Back to the start, without any motion.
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

    /// How far the content may be scrolled from where it begins, in units.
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
    /// On the screen, towards the content's end: 1 or -1, and 0 for an axis that does not move.
    float Forward(Engine::Axis axis) const;

    Engine::Rectangle& Viewport() const { return _viewport ? *_viewport : Engine::Rectangle::Of(*Owner()); }
    /// Null without one.
    Engine::Rectangle* Content() const { return _content.Get(); }
    Engine::Rectangle* Mask() const { return _mask.Get(); }
    /// From where the content begins.
    float Scrolled(Engine::Axis axis) const;
    void SetScrolled(Engine::Axis axis, float scrolled);
    /// Ends each motion without a word.
    virtual void StopMotion();

    void Init();
    void Reinit();
    bool IsInited() const { return _inited; }
    /// Has cells and bars show where the content is.
    void UpdateScrollState();

    /// Measures everything anew.
    virtual void UpdateInternalLayout();
    virtual void OnInternalLayoutUpdated() { UpdateScrollState(); }
    virtual void CacheTotalSize();
    virtual OrthoBool GetStripedOrtho(bool value) const { return {value, value}; }
    /// Whether it moves by itself.
    virtual bool ShouldUpdateScrollManualy() const;
    /// One step of its own motion, of so many sixtieths of a second, at most one.
    virtual void PreContenUpdate(float frames);
    virtual void PostContentUpdate() { }
    virtual bool CanUpdateScrollState() const { return !_scrollValueLocked; }
    virtual void PreScrollStateUpdate() { }
    virtual void OnDragUpdate() { }
    virtual void UpdateContentPosition(Engine::Vector2 move);
    virtual Limits ScrollLimits(Engine::Axis axis) const;
    /// How far the content must still be scrolled to a place where it may rest.
    virtual float DistanceToRest(Engine::Axis axis) const;
    /// Has it go there, on from the speed that it has.
    void StartSnapBack(Engine::Axis axis);
    /// How far it is scrolled in a sixtieth of a second.
    float Speed(Engine::Axis axis) const { return -Forward(axis) * Of(_dragSpeed, axis); }
    /// How far it would still roll.
    float RollOut(Engine::Axis axis) const;
    /// From the start of everything that there is to see.
    virtual float GetScrollBarOffset(Engine::Axis axis) const { return Scrolled(axis); }

    Engine::Vector2 _totalContentSize;
    Engine::Vector2 _totalScrollableSize; ///< of it, what the viewport does not hold
    OrthoBool _postDragUpdateInProgress; ///< it rolls out
    OrthoBool _snapBackUpdateInProgress; ///< it goes to where it may rest
    bool _isDragInProgress = false;
    Engine::Vector2 _dragSpeed; ///< of the content

private:
    void Subscribe();

    void OnTouched(Engine::PointerEvent& event);
    void OnReleased(Engine::PointerEvent& event);
    void OnBeginDrag(Engine::PointerEvent& event);
    void OnDrag(Engine::PointerEvent& event);
    void OnEndDrag(Engine::PointerEvent& event);
    void OnDragBegan();
    bool ShouldStartDrag(const Engine::PointerEvent& event) const;
    /// In the viewport's units.
    Engine::Vector2 PlaceOf(Engine::Vector2 screenPoint, const Engine::PointerEvent& event) const;

    float Overshoot(Engine::Axis axis, float scrolled) const;
    /// How far a finger or a swing takes it that would take it this far without the rubber band.
    float StretchedWay(Engine::Axis axis, float way) const;
    float MaxOvershoot(Engine::Axis axis) const;
    /// What is left of its speed after so long.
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
    Engine::Ref<Engine::Rectangle> _viewport; ///< none: its own
    Engine::Ref<Engine::Rectangle> _content;
    Engine::Ref<Engine::Rectangle> _mask; ///< what lies outside cannot be seen; none: everything can
    Engine::Ref<Engine::ScrollBar> _horizontalScrollBar;
    ScrollBarBehaviour _horizontalScrollBarBehaviour = ScrollBarBehaviour::AutoHide;
    Engine::Ref<Engine::ScrollBar> _verticalScrollBar;
    ScrollBarBehaviour _verticalScrollBarBehaviour = ScrollBarBehaviour::AutoHide;
    HorizontalDirection _scrollHorizontalDirection = HorizontalDirection::None;
    VerticalDirection _scrollVerticalDirection = VerticalDirection::TopToBottom;
    float _elasticity = 0.2f; ///< seconds in which it comes back from beyond an end; 0: it cannot go there
    float _decelerationRate = 0.4f; ///< of the speed, sqrt(1 - rate²) is left after a sixtieth of a second
    bool _elasticSnapOnSmallContentSize = true; ///< also what the viewport holds whole can be pulled
    float INERTIA_SPEED_THRESHOLD_SQR = 16.0f; ///< slower than this it stops
    float ELASTICITY_SPEED_THRESHOLD_SQR = 16.0f; ///< the same beyond an end, where it turns
    float _dragElasticityOffsetPercent = 0.45f;

    Engine::Subscriptions _subscriptions;
    Engine::Ref<Engine::CanvasGroup> _touches; ///< of the content
    Engine::Vector2 _prevDragPosition;
    FingerSpeed _fingerSpeed; ///< as the content follows it
    bool _canDrag = false;
    bool _isHeld = false; ///< by a finger that stopped it where it may not rest
    Engine::Vector2 _snapBackDistance;
    Engine::Vector2 _snapBackSwing; ///< how far the speed that it began with would take it
    Engine::Vector2 _snapBackTime;
    Engine::Vector2 _snapBackWay; ///< that it has come
    bool _scrollValueLocked = false;
    bool _inited = false;
};

} // namespace UISystem
