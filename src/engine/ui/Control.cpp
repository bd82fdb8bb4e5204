/*
 * Turns pointer events into two flags, pressed and inside, and shows the outcome as a tint on the
 * target graphic. Whatever changes a flag or the setting calls `ShowState` afterwards, as nothing
 * else here updates the tint.
 */
#include "engine/ui/Control.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace Engine {

void Control::SetInteractable(bool interactable)
{
    _interactable = interactable;
    ShowState();
}

bool Control::IsUsable() const { return _interactable && IsRunning() && CanvasGroup::IsInteractable(*Owner()); }

void Control::ShowState()
{
    if (!_targetGraphic)
        return;
    // A press that slides off the control loses its tint, and gets it back when the pointer
    // returns before it is let go.
    const bool isPressed = _isPressed && _isPointerInside && _interactable;
    _targetGraphic->_controlTint = !_interactable ? _disabledTint : isPressed ? _pressedTint : Color::WHITE;
}

void Control::OnPointerDown(PointerEvent& /*event*/)
{
    // On a control that cannot be used, a press clears both flags, so no pressed tint appears.
    _isPressed = _isPointerInside = IsUsable();
    ShowState();
}

void Control::OnPointerUp(PointerEvent& /*event*/)
{
    _isPressed = false;
    ShowState();
}

void Control::OnPointerEnter(PointerEvent& /*event*/)
{
    _isPointerInside = true;
    ShowState();
}

void Control::OnPointerExit(PointerEvent& /*event*/)
{
    _isPointerInside = false;
    ShowState();
}

void Control::OnCreated()
{
    // A graphic that was set beforehand is kept.
    if (!_targetGraphic)
        _targetGraphic = Owner()->FindBehaviour<Graphic>();
}

void Control::OnEnabled() { ShowState(); }

void Control::OnDisabled()
{
    _isPressed = false;
    ShowState();
}

void Control::OnAnimated() { ShowState(); }

void Control::OnDefault()
{
    if (!Owner()->FindBehaviour<Graphic>())
        Owner()->AddBehaviour<Image>();
}

} // namespace Engine
