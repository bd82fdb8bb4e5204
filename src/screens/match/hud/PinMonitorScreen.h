#pragma once

#include <string_view>

#include "engine/base/Color.h"
#include "engine/base/List.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Graphic;
class Label;
class Rectangle;
} // namespace Engine

namespace UISystem {

/// A diagram of the pin deck, which shows the pins and whether they still stand.
class PinMonitorScreen final : public Engine::Behaviour {
public:
    void SwitchState(bool isEnabled);
    /// The name is a key of the texts.
    void SetupPinLayout(std::string_view pinLayoutName, std::string_view pinLayout, bool isPlayer);
    /// Shows the pins that stand, by their places in the layout. Without a list, all of them stand.
    void SetupPins(const Engine::List<int32_t>& upIndices);

    FIELDS(FIELD(_pins, 10), FIELD(_pinRootRT), OPTIONAL(_lblPinLayout), FIELD(_downPinColor), OPTIONAL(_backgroundImg),
           OPTIONAL(_imgTransparentBack))

private:
    Engine::List<Engine::Ref<Engine::Graphic>> _pins;
    Engine::Ref<Engine::Rectangle> _pinRootRT;
    Engine::Ref<Engine::Label> _lblPinLayout;
    Engine::Color _downPinColor = Engine::Color::FromBytes(58, 20, 103);
    Engine::Ref<Engine::Graphic> _backgroundImg;
    Engine::Ref<Engine::Graphic> _imgTransparentBack;
};

} // namespace UISystem
