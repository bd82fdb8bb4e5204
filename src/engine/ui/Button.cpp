/*
 * Passes a click on as an event, but only while the control is usable.
 */
#include "engine/ui/Button.h"

namespace Engine {

void Button::OnPointerClick(PointerEvent& /*event*/)
{
    if (IsUsable())
        Clicked.Raise();
}

} // namespace Engine
