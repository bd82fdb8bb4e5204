#pragma once

#include "engine/ui/Control.h"

namespace Engine {

/// The direction towards the value 1.
enum class ScrollDirection : uint8_t { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

/// A handle that the player moves on a track.
class ScrollBar final : public Control, public IDrag {
public:
    void SetValue(float value); ///< Raises the event when the value is another.
    void SetValueSilently(float value);
    /// Gives the size of the handle, as a share of the track.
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
    /// Gives the pointer's place on the track, from the end of value 0.
    float ShareAt(const PointerEvent& event) const;

    Ref<Rectangle> _handle; ///< The handle is a child that fills its part of the track.
    ScrollDirection _direction = ScrollDirection::LeftToRight;
    float _value = 0.0f;
    float _size = 0.2f;
    float _grip = 0.0f; ///< The distance from the handle's lower end to the pointer, in shares of the track.
};

} // namespace Engine
