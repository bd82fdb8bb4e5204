/*
 * Keeps a value and a handle size, both from 0 to 1, and shows them through the handle's anchors.
 * The setters all end in PlaceHandle, which lays out the handle. A press notes where the pointer
 * holds the handle, and a drag reverses the layout to get a value from the pointer's place.
 */
#include "engine/ui/ScrollBar.h"

#include "engine/scene/World.h"
#include "engine/ui/Image.h"

namespace Engine {

void ScrollBar::SetValue(float value)
{
    // The comparison follows the clamping, so pushing further at an end raises nothing.
    const float before = _value;
    SetValueSilently(value);
    if (_value != before)
        Changed.Raise(_value);
}

void ScrollBar::SetValueSilently(float value)
{
    _value = Clamp01(value);
    PlaceHandle();
}

void ScrollBar::SetSize(float size)
{
    _size = Clamp01(size);
    PlaceHandle();
}

void ScrollBar::SetDirection(ScrollDirection direction)
{
    _direction = direction;
    PlaceHandle();
}

void ScrollBar::PlaceHandle()
{
    if (!_handle)
        return;
    // Both tests rely on the enum, where the two horizontal directions come first.
    const bool isReversed = _direction == ScrollDirection::RightToLeft || _direction == ScrollDirection::TopToBottom;
    const bool isHorizontal = _direction <= ScrollDirection::RightToLeft;
    // The handle's low end has only the free part of the track to move in. With size 0.2 and value
    // 0.5 it is at 0.4, and the handle reaches to 0.6.
    const float low = (isReversed ? 1.0f - _value : _value) * (1.0f - _size);
    _handle->SetAnchors(isHorizontal ? Vector2{low, 0.0f} : Vector2{0.0f, low},
                        isHorizontal ? Vector2{low + _size, 1.0f} : Vector2{1.0f, low + _size});
    _handle->SetAnchoredPosition({});
    _handle->SetSizeDelta({});
}

// A pointer that misses the track's plane counts as its middle. The share may lie outside 0 to 1,
// as SetValueSilently clamps the value made from it.
float ScrollBar::ShareAt(const PointerEvent& event) const
{
    const Rectangle& track = Rectangle::Of(*Owner());
    const Rect area = track.Area();
    const Vector2 place =
        track.FromScreen(event.Position, event.PressCamera.Get()).value_or(area.Center()) - area.Min();
    switch (_direction) {
    case ScrollDirection::LeftToRight:
        return place.x / area.width;
    case ScrollDirection::RightToLeft:
        return 1.0f - place.x / area.width;
    case ScrollDirection::BottomToTop:
        return place.y / area.height;
    case ScrollDirection::TopToBottom:
        return 1.0f - place.y / area.height;
    }
    return 0.0f;
}

void ScrollBar::OnPointerDown(PointerEvent& event)
{
    Control::OnPointerDown(event);
    if (!IsUsable())
        return;
    const float share = ShareAt(event);
    const float low = _value * (1.0f - _size);
    if (share >= low && share <= low + _size) {
        _grip = share - low;
        return;
    }
    // When the press is beside the handle, the handle's middle comes to the pointer.
    _grip = _size * 0.5f;
    OnDrag(event);
}

void ScrollBar::OnDrag(PointerEvent& event)
{
    // A handle that fills the track has no way to go, and the division would be by zero.
    if (IsUsable() && _size < 1.0f)
        SetValue((ShareAt(event) - _grip) / (1.0f - _size));
}

void ScrollBar::OnEnabled()
{
    Control::OnEnabled();
    PlaceHandle();
}

void ScrollBar::OnAnimated()
{
    Control::OnAnimated();
    PlaceHandle();
}

void ScrollBar::OnDefault()
{
    Control::OnDefault();
    Owner()->FindBehaviour<Graphic>()->SetColor(Color::FromBytes(40, 44, 60));
    auto& handle = World::Current().Create<Image>("Handle", Owner());
    handle.SetColor(Color::FromBytes(190, 200, 220));
    _handle = handle.Rectangle();
}

} // namespace Engine
