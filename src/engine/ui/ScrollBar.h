#pragma once

#include "engine/ui/Control.h"

namespace Engine {

/// Towards the value 1.
enum class ScrollDirection : uint8_t { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

/// A handle on a track.
class ScrollBar final : public Control, public IDrag {
public:
    void SetValue(float value); ///< raises the event when it is another
    void SetValueSilently(float value);
    /// Of the handle, as a share of the track.
    float Size() const { return _size; }
    void SetSize(float size);
    void SetDirection(ScrollDirection direction);

    Event<float> Changed;

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEnabled() override;
    void OnAnimated() override;
    void OnDefault() override;

    FIELDS(FIELDS_OF(Control), OPTIONAL(_handle), FIELD(_direction), FIELD(_value), FIELD(_size))

private:
    void PlaceHandle();
    /// Where the pointer is on the track, from the end of value 0.
    float ShareAt(const PointerEvent& event) const;

    Ref<Rectangle> _handle; ///< a child that fills its part of the track
    ScrollDirection _direction = ScrollDirection::LeftToRight;
    float _value = 0.0f;
    float _size = 0.2f;
    float _grip = 0.0f; ///< from the handle's lower end to the pointer, in shares of the track
};

} // namespace Engine
