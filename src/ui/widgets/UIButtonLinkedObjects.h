#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Fields.h"
#include "ui/widgets/TrackedColors.h"

namespace UISystem {

/// An object beside a button that follows the button's state. It is shown or hidden, coloured, sized, or changed by
/// what is bound to its events.
class UIButtonLinkedObject final : public Engine::Behaviour {
public:
    Engine::Event<> OnSelect;
    Engine::Event<> OnPress;
    Engine::Event<> OnDeselect;
    Engine::Event<> OnDisable;

    void ApplyButtonState(ButtonState state);

    FIELDS(FIELD(_showOnlyOnSelect), FIELD(_changeColor), FIELD(_changeScale), FIELD(_showInStates), OPTIONAL(_style))

private:
    void SetShown(bool isShown);
    void TakeLook(Engine::Color UIButtonStyle::* color, Engine::Vector3 UIButtonStyle::* scale,
                  const Engine::Event<>& event);

    bool _showOnlyOnSelect = false;
    bool _changeColor = false;
    bool _changeScale = false;
    int32_t _showInStates = 0; ///< The flags of `ButtonState`. Without any, the first switch decides.
    std::shared_ptr<UIButtonStyle> _style;
};

/// A part of a button with a style of its own.
class UIButtonStyledLinkedObject final : public Engine::Behaviour {
public:
    void ApplyInitialColor();
    void ApplyColor(ButtonState state);

    FIELDS(OPTIONAL(_style), FIELD(_images), FIELD(_texts), FIELD(_mixColors))

private:
    void Prepare();

    std::shared_ptr<UIButtonStyle> _style;
    Engine::List<Engine::Ref<Engine::Graphic>> _images;
    Engine::List<Engine::Ref<Engine::Graphic>> _texts;
    bool _mixColors = false;

    TrackedColors _colors;
    bool _isInited = false;
};

} // namespace UISystem
