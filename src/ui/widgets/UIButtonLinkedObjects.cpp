/*
 * Carries the state of a button over to other objects in two ways. UIButtonLinkedObject switches,
 * colours and sizes its own object and then raises the event of the state.
 * UIButtonStyledLinkedObject colours the graphics in its lists through TrackedColors, which it
 * fills once, at the first call that needs it.
 */
#include "ui/widgets/UIButtonLinkedObjects.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"

namespace UISystem {

void UIButtonLinkedObject::ApplyButtonState(ButtonState state)
{
    switch (state) {
    // A press leaves the visibility alone, so a mark that is shown on a selected button stays
    // there under the finger.
    case ButtonState::Pressed:
        TakeLook(&UIButtonStyle::PressedColor, &UIButtonStyle::PressedScale, OnPress);
        break;
    case ButtonState::Disabled:
        SetShown(false);
        TakeLook(&UIButtonStyle::DisabledColor, &UIButtonStyle::DisabledScale, OnDisable);
        break;
    case ButtonState::Selected:
        SetShown(true);
        TakeLook(&UIButtonStyle::SelectedColor, &UIButtonStyle::SelectedScale, OnSelect);
        break;
    // Locked and None come here too, and look like Normal.
    default:
        SetShown(false);
        TakeLook(&UIButtonStyle::NormalColor, &UIButtonStyle::NormalScale, OnDeselect);
        break;
    }
    // This comes last and overrules SetShown. With the flags 5, for Normal and Selected, the state
    // Selected gives 4 & 5 = 4 and shows the object, while Pressed gives 2 & 5 = 0 and hides it.
    if (_showInStates != 0)
        Owner()->SetActive((static_cast<int32_t>(state) & _showInStates) != 0);
}

void UIButtonLinkedObject::SetShown(bool isShown)
{
    if (_showOnlyOnSelect)
        Owner()->SetActive(isShown);
}

void UIButtonLinkedObject::TakeLook(Engine::Color UIButtonStyle::* color, Engine::Vector3 UIButtonStyle::* scale,
                                    const Engine::Event<>& event)
{
    auto* graphic = _style && _changeColor ? Owner()->FindBehaviour<Engine::Graphic>() : nullptr;
    if (graphic)
        graphic->SetColor((*_style).*color);
    if (_style && _changeScale)
        Owner()->SetLocalScale((*_style).*scale);
    // The event is raised even when there is no style and nothing was coloured or sized.
    event.Raise();
}

// --- With a style of its own

void UIButtonStyledLinkedObject::Prepare()
{
    if (_isInited)
        return;
    _isInited = true;
    if (!_style)
        _style = UIButtonStyle::DefaultStyle();
    for (const auto* graphics : {&_images, &_texts})
        for (const auto& graphic : *graphics)
            if (graphic)
                _colors.Add(*graphic);
}

void UIButtonStyledLinkedObject::ApplyInitialColor()
{
    Prepare();
    _colors.Restore();
}

void UIButtonStyledLinkedObject::ApplyColor(ButtonState state)
{
    Prepare();
    // The look is a copy, so changing its text colour leaves the shared style as it was.
    UIButtonStyle::Look look = _style->LookOf(state);
    // In these two states the texts keep their own colours, tinted like the pictures.
    if (state == ButtonState::Selected || state == ButtonState::Normal)
        look.TextColor = look.Color;
    _colors.Show(look, _mixColors);
}

} // namespace UISystem
