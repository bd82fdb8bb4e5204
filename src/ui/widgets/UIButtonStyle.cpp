/*
 * Gives the colours that belong to a button's state, and a default style for buttons without one.
 */
#include "ui/widgets/UIButtonStyle.h"

#include <cmath>

#include "resources/LoadedAsset.h"

using Engine::Color;

namespace UISystem {

std::shared_ptr<UIButtonStyle> UIButtonStyle::DefaultStyle()
{
    if (auto style = LoadFromContent<UIButtonStyle>("Styles/ButtonStyleDefault"))
        return style;
    // The plain style is made once and shared, so a change to it would show on all its users.
    static const auto plain = std::make_shared<UIButtonStyle>();
    return plain;
}

bool UIButtonStyle::Look::HasTextColor() const
{
    // The four channels are measured as one length. EmptyColor gives 0 and counts as no colour,
    // while opaque black gives 1 and counts as one.
    return std::hypot(std::hypot(TextColor.r, TextColor.g), std::hypot(TextColor.b, TextColor.a)) >= 1e-5f;
}

UIButtonStyle::Look UIButtonStyle::LookOf(ButtonState state) const
{
    switch (state) {
    case ButtonState::Normal:
        return {NormalColor, NormalTextColor};
    case ButtonState::Pressed:
        return {PressedColor, PressedTextColor};
    case ButtonState::Selected:
        return {SelectedColor, SelectedTextColor};
    case ButtonState::Locked:
        return {LockedColor, LockedTextColor};
    case ButtonState::Disabled:
        return {DisabledColor, DisabledTextColor};
    case ButtonState::None:
        break;
    }
    // None gets white pictures and no text colour.
    return {};
}

} // namespace UISystem
