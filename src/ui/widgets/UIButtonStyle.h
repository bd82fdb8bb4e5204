#pragma once

#include <memory>

#include "engine/base/Color.h"
#include "engine/scene/Fields.h"

namespace UISystem {

/// The state of a button, which has one at a time. The values are flags, so that a part of a button can name the states
/// in which it is seen.
enum class ButtonState : int32_t { None = 0, Normal = 1, Pressed = 2, Selected = 4, Locked = 8, Disabled = 16 };

/// The colours and sizes of a button in its states.
class UIButtonStyle final : public Engine::Asset {
public:
    /// Texts with this colour take the colour of the pictures.
    static constexpr Engine::Color EmptyColor{0.0f, 0.0f, 0.0f, 0.0f};
    /// Gives the style of buttons that have none of their own. It is never null.
    static std::shared_ptr<UIButtonStyle> DefaultStyle();

    struct Look {
        Engine::Color Color = Engine::Color::WHITE;
        Engine::Color TextColor = EmptyColor;
        bool HasTextColor() const;
    };
    Look LookOf(ButtonState state) const;

    Engine::Color SelectedColor, PressedColor, NormalColor, LockedColor, DisabledColor;
    Engine::Color SelectedTextColor = EmptyColor;
    Engine::Color PressedTextColor = EmptyColor;
    Engine::Color NormalTextColor = EmptyColor;
    Engine::Color LockedTextColor = EmptyColor;
    Engine::Color DisabledTextColor = EmptyColor;
    Engine::Vector3 SelectedScale = Engine::Vector3::ONE;
    Engine::Vector3 NormalScale = Engine::Vector3::ONE;
    Engine::Vector3 PressedScale = Engine::Vector3::ONE;
    Engine::Vector3 DisabledScale = Engine::Vector3::ONE;

    UIButtonStyle()
        : SelectedColor(Engine::Color::WHITE)
        , PressedColor(Engine::Color::WHITE)
        , NormalColor(Engine::Color::WHITE)
        , LockedColor(Engine::Color::WHITE)
        , DisabledColor(Engine::Color::WHITE)
    {
    }

    FIELDS(FIELD(SelectedColor), FIELD(PressedColor), FIELD(NormalColor), FIELD(LockedColor), FIELD(DisabledColor),
           FIELD(SelectedTextColor), FIELD(PressedTextColor), FIELD(NormalTextColor), FIELD(LockedTextColor),
           FIELD(DisabledTextColor), FIELD(SelectedScale), FIELD(NormalScale), FIELD(PressedScale),
           FIELD(DisabledScale))
};

} // namespace UISystem
