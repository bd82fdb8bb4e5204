/*
 * Hides the back button, pointer and panel once the window has its view.
 */
#include "tutorial/InGameTutorialController.h"

namespace UISystem {

void InGameTutorialController::OnWindowDidShow()
{
    BaseController::OnWindowDidShow();
    SwitchBackButton(false);
    SwitchReleasePointer(false);
    Panel().HidePanel();
}

} // namespace UISystem
