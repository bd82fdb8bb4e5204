/*
 * Moves a content rectangle within a viewport, by drags, by bars and by the glide that follows a
 * drag. Places are measured from the viewport's lower left corner, and Excess tells how far the
 * content is from covering the viewport. Drags and late updates use that to stretch, stop or pull
 * back the content, and MoveContent applies the move. TellPosition then brings the bars and
 * listeners up to date.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"

namespace Engine {

namespace {

constexpr float SNAP_BACK_SECONDS = 0.1f; ///< The content comes most of the way back in this time.
constexpr float SLOWEST = 1.0f; ///< Content that is slower than this stands still, in units a second.

/// Tells how far a pull beyond the end moves the content: less and less, and never out of sight.
float Stretched(float excess, float viewport)
{
    const float share = std::abs(excess) / std::max(viewport, 1.0f);
    return std::copysign((1.0f - 1.0f / (share * 0.55f + 1.0f)) * viewport, excess);
}

/// Tells how far a stretch from `low` to `high` must move to cover the one from 0 to `room`. A short one keeps to its
/// start.
float ExcessAlong(float low, float high, float room, bool startsHigh)
{
    if (high - low <= room)
        return startsHigh ? room - high : -low;
    return low > 0.0f ? -low : high < room ? room - high : 0.0f;
}

} // namespace

Rectangle& ScrollView::Viewport() const { return _viewport ? *_viewport : Rectangle::Of(*Owner()); }

Rect ScrollView::ContentArea() const
{
    const Rectangle& viewport = Viewport();
    // The way through world space takes in the scale of the content. Corners 0 and 2 are the lower
    // left and the upper right.
    const std::array<Vector3, 4> corners = _content->WorldCorners();
    const Vector2 start = viewport.Area().Min();
    const auto fromStart = [&](Vector3 corner) {
        return static_cast<Vector2>(viewport.Owner()->ToLocalPoint(corner)) - start;
    };
    return Rect::FromCorners(fromStart(corners[0]), fromStart(corners[2]));
}

Vector2 ScrollView::Excess(Vector2 move) const
{
    const Rect content = ContentArea();
    const Vector2 room = Viewport().Size();
    const Vector2 low = content.Min() + move;
    const Vector2 high = content.Max() + move;
    return {_horizontal ? ExcessAlong(low.x, high.x, room.x, /*startsHigh=*/false) : 0.0f,
            _vertical ? ExcessAlong(low.y, high.y, room.y, /*startsHigh=*/true) : 0.0f};
}

// The position is the hidden share below or left of the viewport. With content 1000 high in a
// viewport of 400, 600 are hidden, and a lower edge at -150 gives 0.25. Where nothing is hidden,
// the answer is the start: left and top.
Vector2 ScrollView::Position() const
{
    if (!_content)
        return {0.0f, 1.0f};
    const Rect content = ContentArea();
    const Vector2 hidden = content.Size() - Viewport().Size();
    return {hidden.x > 0.0f ? Clamp01(-content.x / hidden.x) : 0.0f,
            hidden.y > 0.0f ? Clamp01(-content.y / hidden.y) : 1.0f};
}

void ScrollView::SetPosition(Vector2 position)
{
    if (!_content)
        return;
    // A glide that went on would carry the content away from the place set here.
    _velocity = {};
    const Rect content = ContentArea();
    const Vector2 hidden = content.Size() - Viewport().Size();
    MoveContent({hidden.x > 0.0f ? -position.x * hidden.x - content.x : 0.0f,
                 hidden.y > 0.0f ? -position.y * hidden.y - content.y : 0.0f});
    TellPosition();
}

void ScrollView::MoveContent(Vector2 move)
{
    const Vector2 allowed{_horizontal ? move.x : 0.0f, _vertical ? move.y : 0.0f};
    if (allowed.x != 0.0f || allowed.y != 0.0f)
        _content->SetAnchoredPosition(_content->AnchoredPosition() + allowed);
}

void ScrollView::OnPointerDown(PointerEvent& /*event*/) { _velocity = {}; }

void ScrollView::OnBeginDrag(PointerEvent& event)
{
    const std::optional<Vector2> place = Viewport().FromScreen(event.Position, event.PressCamera.Get());
    _isDragged = _content && place;
    _velocity = {};
    if (_isDragged) {
        _grip = *place;
        _gripContent = _content->AnchoredPosition();
    }
}

void ScrollView::OnDrag(PointerEvent& event)
{
    const std::optional<Vector2> place = Viewport().FromScreen(event.Position, event.PressCamera.Get());
    if (!_isDragged || !place || !_content)
        return;
    // The target is worked out from where the drag began, not from the previous step, so the
    // stretch below applies to the whole pull and does not build up from event to event.
    Vector2 move = _gripContent + *place - _grip - _content->AnchoredPosition();
    const Vector2 excess = Excess(move);
    move += excess;
    // The move now ends at the edge. Excess points back inside, so taking away its stretched form
    // lets the content out again by a smaller amount.
    if (_elastic) {
        const Vector2 room = Viewport().Size();
        move -= {Stretched(excess.x, room.x), Stretched(excess.y, room.y)};
    }
    MoveContent(move);
}

void ScrollView::OnEndDrag(PointerEvent& /*event*/) { _isDragged = false; }

void ScrollView::OnEnabled()
{
    if (_horizontalBar)
        _horizontalBar->Changed.Add({*this, &ScrollView::OnHorizontalBar});
    if (_verticalBar)
        _verticalBar->Changed.Add({*this, &ScrollView::OnVerticalBar});
}

void ScrollView::OnDisabled()
{
    if (_horizontalBar)
        _horizontalBar->Changed.Remove({*this, &ScrollView::OnHorizontalBar});
    if (_verticalBar)
        _verticalBar->Changed.Remove({*this, &ScrollView::OnVerticalBar});
    _isDragged = false;
    _velocity = {};
}

void ScrollView::OnHorizontalBar(float value) { SetPosition({value, Position().y}); }
void ScrollView::OnVerticalBar(float value) { SetPosition({Position().x, value}); }

void ScrollView::OnLateUpdate()
{
    const float seconds = Clock::UnscaledDeltaTime();
    if (!_content || seconds <= 0.0f)
        return;
    if (_isDragged) {
        // The speed of the latest frame is kept, so that the content glides on with it after the
        // release.
        _velocity = (_content->AnchoredPosition() - _lastContent) / seconds;
    } else {
        const Vector2 excess = Excess({});
        // Both factors follow the time that passed, so the motion does not hang on the frame rate.
        // A pull back of 0.1 seconds covers about 63%, whether in one step or in several.
        const float back = 1.0f - std::exp(-seconds / SNAP_BACK_SECONDS);
        const float kept = std::pow(_decelerationRate, seconds);
        const auto step = [&](float& speed, float missing) {
            // Content beyond its end loses its speed and returns, at once when it is not elastic.
            // Less than 0.01 units counts as being there.
            if (std::abs(missing) > 0.01f) {
                speed = 0.0f;
                return _elastic ? missing * back : missing;
            }
            speed = std::abs(speed) < SLOWEST ? 0.0f : speed * kept;
            return speed * seconds;
        };
        Vector2 move{step(_velocity.x, excess.x), step(_velocity.y, excess.y)};
        // The glide itself may lead past the end, so the move is checked again and cut off there.
        if (!_elastic)
            move += Excess(move);
        MoveContent(move);
    }
    _lastContent = _content->AnchoredPosition();
    TellPosition();
}

void ScrollView::TellPosition()
{
    const Vector2 position = Position();
    const Vector2 shown = ContentArea().Size();
    // The bars are set before the test for a change, since the content's size can change while its
    // position stays. They are set silently, because their event would lead back to SetPosition
    // and stop the glide.
    const auto show = [&](ScrollBar* bar, float value, float room, float size) {
        if (!bar)
            return;
        bar->SetSize(size > room ? room / size : 1.0f);
        bar->SetValueSilently(value);
    };
    show(_horizontalBar.Get(), position.x, Viewport().Width(), shown.x);
    show(_verticalBar.Get(), position.y, Viewport().Height(), shown.y);
    if (position == _lastPosition)
        return;
    // The position is stored first, so a listener that sets the same place again does not raise
    // the event anew.
    _lastPosition = position;
    Scrolled.Raise(position);
}

void ScrollView::OnDefault()
{
    if (!Owner()->FindBehaviour<Graphic>())
        Owner()->AddBehaviour<Image>().SetColor({0.0f, 0.0f, 0.0f, 0.25f});
    Owner()->GetOrAddBehaviour<Mask>();
    SceneObject& content = World::Current().Create("Content", Owner());
    Rectangle& rectangle = Rectangle::Of(content);
    // The content hangs from the upper edge: its width follows the parent, and with the pivot at
    // the top a greater height extends downwards.
    rectangle.SetAnchors({0.0f, 1.0f}, {1.0f, 1.0f});
    rectangle.SetPivot({0.5f, 1.0f});
    rectangle.SetAnchoredPosition({});
    rectangle.SetSizeDelta({0.0f, 300.0f});
    _content = rectangle;
}

} // namespace Engine
