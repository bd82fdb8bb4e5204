/*
 * Scrolls a content rectangle inside a viewport by finger, by its own momentum and by scroll bars.
 * Limits and stretching are calculated in scrolled units, which grow from the content's start
 * towards its end, and Forward turns them into screen directions and back. A drag moves the
 * content at once and leaves its speed behind; OnUpdate then rolls it out axis by axis and brings
 * it back from beyond an end. Init must first anchor and measure the content, since limits and
 * bars depend on its size.
 */
#include "ui/scroll/UIScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "ui/scroll/FramesASecond.h"

using Engine::Axis;
using Engine::PointerEvent;
using Engine::Rectangle;
using Engine::ScrollBar;
using Engine::Vector2;

namespace UISystem {

namespace {

constexpr float SAME_PLACE = 0.01f; ///< Places nearer than this, in units, are the same.

// The divisor equals u² + (1 - u)², at least 0.5, so it is never zero. 0.25 gives 0.1, 0.5 gives
// 0.5 and 0.75 gives 0.9.
float EaseQuadInOut(float u) { return u * u / (2.0f * (u * u - u) + 1.0f); }

} // namespace

float UIScrollView::Forward(Axis axis) const
{
    if (axis == Axis::X)
        switch (_scrollHorizontalDirection) {
        case HorizontalDirection::None:
            return 0.0f;
        case HorizontalDirection::LeftToRight:
            return 1.0f;
        case HorizontalDirection::RightToLeft:
            return -1.0f;
        }
    switch (_scrollVerticalDirection) {
    case VerticalDirection::None:
        return 0.0f;
    case VerticalDirection::TopToBottom:
        return -1.0f;
    case VerticalDirection::BottomToTop:
        return 1.0f;
    }
    return 0.0f;
}

float UIScrollView::Scrolled(Axis axis) const
{
    // Content that begins at the top has Forward -1, so an anchored y of 50 means that it is
    // scrolled by 50. An axis that does not move gives 0.
    return _content ? -Forward(axis) * Of(_content->AnchoredPosition(), axis) : 0.0f;
}

void UIScrollView::SetScrolled(Axis axis, float scrolled)
{
    if (!_content)
        return;
    Vector2 position = _content->AnchoredPosition();
    Of(position, axis) = -Forward(axis) * scrolled;
    _content->SetAnchoredPosition(position);
}

// --- From the first frame to the last

void UIScrollView::Init()
{
    if (_inited)
        return;
    Subscribe();
    // Clear zeroes the sizes and sets the anchors, so it must come before the measuring.
    Clear();
    UpdateInternalLayout();
    _inited = true;
    OnInternalLayoutUpdated();
}

void UIScrollView::Reinit()
{
    Clear();
    _inited = false;
    Init();
}

void UIScrollView::OnDisabled()
{
    _subscriptions.Clear();
    Clear();
    _inited = false;
}

void UIScrollView::OnSizeChanged()
{
    if (!_inited)
        return;
    UpdateInternalLayout();
    OnInternalLayoutUpdated();
}

void UIScrollView::Subscribe()
{
    // Reinit comes here without OnDisabled; old subscriptions left in place would handle each
    // event twice.
    _subscriptions.Clear();
    if (_dragArea) {
        _subscriptions.Add(_dragArea->PointerDownEvent, {*this, &UIScrollView::OnTouched});
        _subscriptions.Add(_dragArea->PointerUpEvent, {*this, &UIScrollView::OnReleased});
        _subscriptions.Add(_dragArea->BeginDragEvent, {*this, &UIScrollView::OnBeginDrag});
        _subscriptions.Add(_dragArea->DragEvent, {*this, &UIScrollView::OnDrag});
        _subscriptions.Add(_dragArea->EndDragEvent, {*this, &UIScrollView::OnEndDrag});
    }
    if (_horizontalScrollBar)
        _subscriptions.Add(_horizontalScrollBar->Changed, {*this, &UIScrollView::OnHorizontalScrollBarValueChanged});
    if (_verticalScrollBar)
        _subscriptions.Add(_verticalScrollBar->Changed, {*this, &UIScrollView::OnVerticalScrollBarValueChanged});
}

void UIScrollView::StopMotion()
{
    _isDragInProgress = false;
    _canDrag = false;
    _isHeld = false;
    _postDragUpdateInProgress = {};
    _snapBackUpdateInProgress = {};
    _dragSpeed = {};
    UpdateTouches();
}

void UIScrollView::Clear()
{
    StopMotion();
    _totalContentSize = {};
    _totalScrollableSize = {};
    for (const Axis axis : AXES)
        if (ScrollBar* bar = Bar(axis)) {
            bar->SetValueSilently(0.0f);
            bar->Owner()->SetActive(false);
        }
    if (!_content)
        return;

    // The content lies at the edge where it begins, and fills the viewport across.
    const Vector2 size = _content->Size();
    Vector2 sizeDelta;
    Vector2 anchorMin;
    Vector2 anchorMax{1.0f, 1.0f};
    Vector2 pivot{0.5f, 0.5f};
    for (const Axis axis : AXES) {
        const float forward = Forward(axis);
        if (forward == 0.0f)
            continue;
        // Equal anchors give no size of their own, so the size delta must carry the whole size.
        // With TopToBottom, forward is -1 and all three become 1, the top edge.
        Of(anchorMin, axis) = Of(anchorMax, axis) = Of(pivot, axis) = forward > 0.0f ? 0.0f : 1.0f;
        Of(sizeDelta, axis) = Of(size, axis);
        if (ScrollBar* bar = Bar(axis))
            bar->SetDirection(axis == Axis::X      ? forward > 0.0f ? Engine::ScrollDirection::LeftToRight
                                                                    : Engine::ScrollDirection::RightToLeft
                                  : forward > 0.0f ? Engine::ScrollDirection::BottomToTop
                                                   : Engine::ScrollDirection::TopToBottom);
    }
    _content->SetPivot(pivot);
    _content->SetAnchors(anchorMin, anchorMax);
    _content->SetSizeDelta(sizeDelta);
    _content->SetAnchoredPosition({});
}

void UIScrollView::UpdateInternalLayout()
{
    CacheTotalSize();
    SetupScrollBar();
}

void UIScrollView::CacheTotalSize() { _totalContentSize = _content ? _content->Size() : Vector2(); }

// --- The finger

Vector2 UIScrollView::PlaceOf(Vector2 screenPoint, const PointerEvent& event) const
{
    return Viewport().FromScreen(screenPoint, event.PressCamera.Get()).value_or(Vector2());
}

void UIScrollView::OnTouched(PointerEvent& /*event*/)
{
    // The qualified call passes over overrides: only rolling out and snapping back count here.
    if (!UIScrollView::ShouldUpdateScrollManualy())
        return;
    StopMotion();
    // Beyond an end or between two pages, the content only stands as long as it is held.
    _isHeld = std::ranges::any_of(AXES, [this](Axis axis) { return std::abs(DistanceToRest(axis)) > SAME_PLACE; });
    if (!_isHeld)
        HandleScrollStop();
}

void UIScrollView::OnReleased(PointerEvent& /*event*/)
{
    // A drag that began meanwhile has cleared the flag through StopMotion, and then OnEndDrag
    // starts the motion instead.
    if (!std::exchange(_isHeld, false))
        return;
    for (const Axis axis : AXES)
        StartSnapBack(axis);
    UpdateTouches();
}

bool UIScrollView::ShouldStartDrag(const PointerEvent& event) const
{
    if (!_content)
        return false;
    const std::optional<Vector2> place = _content->FromScreen(event.PressPosition, event.PressCamera.Get());
    if (!place)
        return false;
    const Engine::Rect area = _content->Area();
    const Vector2 viewport = Viewport().Size();
    for (const Axis axis : AXES) {
        if (Forward(axis) == 0.0f)
            continue;
        const float start = Of(area.Min(), axis);
        if (Of(*place, axis) < start || Of(*place, axis) > start + Of(area.Size(), axis))
            return false;
        if (Of(_totalContentSize, axis) < Of(viewport, axis) && !(_elasticSnapOnSmallContentSize && _elasticity > 0.0f))
            return false;
    }
    return true;
}

void UIScrollView::OnBeginDrag(PointerEvent& event)
{
    _canDrag = ShouldStartDrag(event);
    // The finger's way in this very frame counts too.
    _prevDragPosition = event.Position - event.Delta;
}

void UIScrollView::OnDrag(PointerEvent& event)
{
    if (!_canDrag)
        return;
    if (!_isDragInProgress) {
        OnScrollStart.Raise();
        if (!_canDrag)
            return; // Somebody who heard of the start has closed the list.
        OnDragBegan();
        ShowScrollBars(/*isMoving=*/true);
    }
    // Both places are measured from where the viewport is now, as some screens move it while the list is dragged.
    const Vector2 way = PlaceOf(event.Position, event) - PlaceOf(_prevDragPosition, event);
    _prevDragPosition = event.Position;

    // Forward turns the finger's way into scrolled units and the result back. Between the ends, a
    // finger going up by 10 scrolls by 10 with TopToBottom, and one going left by 10 does so with
    // LeftToRight.
    Vector2 move;
    for (const Axis axis : AXES)
        if (const float forward = Forward(axis); forward != 0.0f)
            Of(move, axis) = -forward * StretchedWay(axis, -forward * Of(way, axis));
    // The stretched move is recorded, not the finger's own way, so the content goes on with the
    // speed at which it was seen to move.
    _fingerSpeed.Add(move);
    UpdateContentPosition(move);
    UpdateScrollState();
    OnDragUpdate();
}

void UIScrollView::OnEndDrag(PointerEvent& /*event*/)
{
    _canDrag = false;
    if (!_isDragInProgress)
        return;
    OnScrollDragEnd.Raise();
    // A listener may have ended the drag through StopMotion, for example with Clear, and then
    // nothing may start to roll.
    if (!std::exchange(_isDragInProgress, false))
        return;
    _dragSpeed = _fingerSpeed.Value();
    // Even a finger that stood still starts the rolling: the first step finds the speed too low
    // and leaves the rest to StartSnapBack.
    _postDragUpdateInProgress = GetStripedOrtho(true);
    UpdateTouches();
}

void UIScrollView::OnDragBegan()
{
    StopMotion();
    _canDrag = true;
    _isDragInProgress = true;
    _fingerSpeed.Reset();
    UpdateTouches();
}

void UIScrollView::UpdateTouches()
{
    // While the content moves, a touch stops it. Neither that touch nor a second finger must press what happens to pass
    // under it. Content that creeps seems to stand, and can be pressed.
    constexpr float CREEPING = 3.0f;
    const bool isRolling = _postDragUpdateInProgress.IsAny() && _dragSpeed.SqrLength() > CREEPING * CREEPING;
    const bool isMoving = _isDragInProgress || isRolling || _snapBackUpdateInProgress.IsAny();
    if (!_touches && _content && isMoving)
        _touches = _content->Owner()->GetOrAddBehaviour<Engine::CanvasGroup>();
    if (_touches)
        _touches->SetTakesHits(!isMoving);
}

// --- Its own motion

UIScrollView::Limits UIScrollView::ScrollLimits(Axis axis) const
{
    // Content of 1000 in a viewport of 600 gives 0 to 400. Smaller content gives 0 to 0, so each
    // displacement counts as overshoot.
    return {0.0f, std::max(Of(_totalContentSize, axis) - Of(Viewport().Size(), axis), 0.0f)};
}

float UIScrollView::Overshoot(Axis axis, float scrolled) const
{
    const Limits limits = ScrollLimits(axis);
    return scrolled < limits.Start ? scrolled - limits.Start : std::max(scrolled - limits.End, 0.0f);
}

float UIScrollView::MaxOvershoot(Axis axis) const
{
    // At least 1, because StretchedWay and UpdateInertia divide by it.
    return std::max(Of(Viewport().Size(), axis) * _dragElasticityOffsetPercent, 1.0f);
}

float UIScrollView::StretchedWay(Axis axis, float way) const
{
    const float scrolled = Scrolled(axis);
    const float before = Overshoot(axis, scrolled);
    // Without a rubber band, the way is cut at the limit: 30 from a place of 390, with the end at
    // 400, leaves 10.
    if (_elasticity <= 0.0f)
        return way - Overshoot(axis, scrolled + way);
    // The further the content is beyond the end, the less it follows: each pull keeps the share that is left of the way
    // to the furthest place. This is calculated for the whole pull, so that it does not matter in how many frames it
    // comes.
    constexpr float ALMOST_ALL = 0.999f;
    const float furthest = MaxOvershoot(axis);
    const float stretched = std::min(std::abs(before) / furthest, ALMOST_ALL);
    // The logarithm turns the visible overshoot back into the pull behind it, and the exponential
    // below stretches the sum anew. With a furthest of 270, a pull of 100 shows about 84, and
    // another 100 brings it to about 141, as a single pull of 200 would. The cap keeps the
    // logarithm finite.
    const float pulled = std::copysign(-furthest * std::log(1.0f - stretched), before);
    const float place = scrolled - before + pulled + way;
    const float after = Overshoot(axis, place);
    return place - after + std::copysign(furthest * (1.0f - std::exp(-std::abs(after) / furthest)), after) - scrolled;
}

bool UIScrollView::ShouldUpdateScrollManualy() const
{
    return _postDragUpdateInProgress.IsAny() || _snapBackUpdateInProgress.IsAny();
}

// A frame that counts as 2.4 makes steps of 1, 1 and about 0.4. The loop ends early once no axis
// moves, and a tiny remainder is dropped.
void UIScrollView::OnUpdate()
{
    if (_isDragInProgress || !ShouldUpdateScrollManualy())
        return;
    // A long frame is made of several steps, so that it takes the content where short ones would.
    for (float frames = Engine::Clock::UnscaledDeltaTime() * FRAMES_A_SECOND;
         frames > 0.001f && ShouldUpdateScrollManualy(); frames -= 1.0f)
        PreContenUpdate(std::min(frames, 1.0f));
    UpdateScrollState();
    PostContentUpdate();
    UpdateTouches();
    if (!ShouldUpdateScrollManualy())
        HandleScrollStop();
}

void UIScrollView::PreContenUpdate(float frames)
{
    // Each axis has its own phase: one may still roll while the other goes back. StartSnapBack
    // changes the flags, so the second branch takes over with the next step.
    Vector2 move;
    for (const Axis axis : AXES) {
        if (_postDragUpdateInProgress[axis])
            Of(move, axis) = UpdateInertia(axis, frames);
        else if (_snapBackUpdateInProgress[axis])
            Of(move, axis) = UpdateSnapBack(axis, frames);
    }
    UpdateContentPosition(move);
}

float UIScrollView::Slowing(float frames) const
{
    // With a rate of 0.4, about 0.917 of the speed is left after one frame. As this is a power,
    // two half steps leave the same as a whole one.
    return std::pow(std::sqrt(1.0f - _decelerationRate * _decelerationRate), frames);
}

float UIScrollView::RollOut(Axis axis) const
{
    const float slowing = Slowing(1.0f);
    // UpdateInertia slows before it moves, so the ways add up to speed * (s + s² + ...) = speed *
    // s / (1 - s). A speed of 20 at a rate of 0.4 gives about 220. Without slowing the sum has no
    // end, and 0 is given.
    return slowing < 1.0f ? Speed(axis) * slowing / (1.0f - slowing) : 0.0f;
}

float UIScrollView::UpdateInertia(Axis axis, float frames)
{
    const float forward = Forward(axis);
    if (forward == 0.0f) {
        // GetStripedOrtho may have set the flag for an axis that does not move; left set, it would
        // keep the motion from ending.
        _postDragUpdateInProgress[axis] = false;
        return 0.0f;
    }
    float& speed = Of(_dragSpeed, axis);
    speed *= Slowing(frames);
    const float way = -forward * speed * frames;
    const float move = StretchedWay(axis, way);
    const float overshoot = Overshoot(axis, Scrolled(axis) + move);
    // The unstretched way is tested, since without elasticity the cut move ends exactly at the
    // limit and would not seem to be beyond it.
    const bool isBeyond = std::abs(Overshoot(axis, Scrolled(axis) + way)) > SAME_PLACE;
    if (isBeyond && _elasticity <= 0.0f) {
        _postDragUpdateInProgress[axis] = false;
        speed = 0.0f;
        return -forward * move;
    }
    // The band brakes too: halfway to the furthest place, a whole frame halves the speed, and at
    // the furthest place nothing is left of it.
    if (isBeyond)
        speed *= std::pow(1.0f - std::min(std::abs(overshoot) / MaxOvershoot(axis), 1.0f), frames);
    if (speed * speed < (isBeyond ? ELASTICITY_SPEED_THRESHOLD_SQR : INERTIA_SPEED_THRESHOLD_SQR)) {
        // StartSnapBack takes over the speed that is left. Where the content may rest, it starts
        // nothing, and the axis is done.
        StartSnapBack(axis);
        return 0.0f;
    }
    return -forward * move;
}

float UIScrollView::DistanceToRest(Axis axis) const { return -Overshoot(axis, Scrolled(axis)); }

void UIScrollView::StartSnapBack(Axis axis)
{
    const float distance = DistanceToRest(axis);
    const float swing = Speed(axis) * FRAMES_A_SECOND * _elasticity;
    _postDragUpdateInProgress[axis] = false;
    _snapBackUpdateInProgress[axis] = std::abs(distance) > SAME_PLACE;
    Of(_dragSpeed, axis) = 0.0f;
    Of(_snapBackDistance, axis) = distance;
    // Only a swing towards the place of rest is kept, up to twice the distance. A distance of -50
    // allows -100 to 0, so speed leading outwards is lost.
    Of(_snapBackSwing, axis) = std::clamp(swing, std::min(2.0f * distance, 0.0f), std::max(2.0f * distance, 0.0f));
    Of(_snapBackTime, axis) = 0.0f;
    Of(_snapBackWay, axis) = 0.0f;
}

float UIScrollView::UpdateSnapBack(Axis axis, float frames)
{
    float& time = Of(_snapBackTime, axis);
    time += frames / FRAMES_A_SECOND;
    // With an elasticity of 0 this is false at once; u is then 1, and nothing is divided by zero.
    _snapBackUpdateInProgress[axis] = time < _elasticity;
    const float u = time < _elasticity ? time / _elasticity : 1.0f;
    // The content begins with the speed that it had, and stands in the end.
    const float way =
        Of(_snapBackDistance, axis) * EaseQuadInOut(u) + Of(_snapBackSwing, axis) * u * (1.0f - u) * (1.0f - u);
    // The move is the difference to the last step's way. In the final step u is 1 and the swing
    // term vanishes, so the way is the whole distance.
    return -Forward(axis) * (way - std::exchange(Of(_snapBackWay, axis), way));
}

void UIScrollView::HandleScrollStop()
{
    ShowScrollBars(/*isMoving=*/false);
    OnScrollStop.Raise();
}

void UIScrollView::UpdateContentPosition(Vector2 move)
{
    if (_content && (move.x != 0.0f || move.y != 0.0f))
        _content->SetAnchoredPosition(_content->AnchoredPosition() + move);
}

void UIScrollView::UpdateScrollState()
{
    if (!CanUpdateScrollState())
        return;
    // While this is set, CanUpdateScrollState refuses by default, so a PreScrollStateUpdate that
    // leads back here does not run in circles.
    _scrollValueLocked = true;
    PreScrollStateUpdate();
    UpdateScrollBar();
    _scrollValueLocked = false;
}

// --- Its bars

ScrollBar* UIScrollView::Bar(Axis axis) const
{
    return axis == Axis::X ? _horizontalScrollBar.Get() : _verticalScrollBar.Get();
}

UIScrollView::ScrollBarBehaviour UIScrollView::BarBehaviour(Axis axis) const
{
    return axis == Axis::X ? _horizontalScrollBarBehaviour : _verticalScrollBarBehaviour;
}

void UIScrollView::SetupScrollBar()
{
    const Vector2 viewport = Viewport().Size();
    _totalScrollableSize = _totalContentSize - viewport;
    for (const Axis axis : AXES)
        if (ScrollBar* bar = Bar(axis)) {
            const float total = Of(_totalContentSize, axis);
            // 600 of 1000 gives 0.6. Empty or fully visible content gives 1, which ShowScrollBars
            // takes as nothing to scroll.
            bar->SetSize(total > 0.0f ? std::min(Of(viewport, axis) / total, 1.0f) : 1.0f);
        }
    ShowScrollBars(_isDragInProgress || ShouldUpdateScrollManualy());
}

void UIScrollView::ShowScrollBars(bool isMoving)
{
    for (const Axis axis : AXES)
        if (ScrollBar* bar = Bar(axis))
            bar->Owner()->SetActive(Forward(axis) != 0.0f && bar->Size() < 1.0f
                                    && (isMoving || BarBehaviour(axis) == ScrollBarBehaviour::Permanent));
}

void UIScrollView::UpdateScrollBar()
{
    for (const Axis axis : AXES)
        if (ScrollBar* bar = Bar(axis); bar && Of(_totalScrollableSize, axis) > 0.0f)
            bar->SetValueSilently(GetScrollBarOffset(axis) / Of(_totalScrollableSize, axis));
}

void UIScrollView::OnScrollBarValueChanged(Axis axis, float value)
{
    StopMotion();
    // The value is a share of the scrollable size: 0.5 of 400, with 100 already scrolled, gives a
    // way of 100. The rubber band plays no part here.
    const float way = value * Of(_totalScrollableSize, axis) - GetScrollBarOffset(axis);
    Vector2 move;
    Of(move, axis) = -Forward(axis) * way;
    UpdateContentPosition(move);
    UpdateScrollState();
    PostContentUpdate();
}

void UIScrollView::OnDefault()
{
    _dragArea = Owner()->FindBehaviour<UIDragAreaView>();
    if (!_dragArea) {
        _dragArea = Owner()->AddBehaviour<UIDragAreaView>();
        _dragArea->OnDefault();
    }
    Owner()->GetOrAddBehaviour<Engine::Mask>();
    _mask = Rectangle::Of(*Owner());
    _content = Rectangle::Of(Engine::World::Current().Create("Content", Owner()));
    _content->Stretch();
}

} // namespace UISystem
