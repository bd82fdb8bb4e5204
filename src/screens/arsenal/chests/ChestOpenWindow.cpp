#include "screens/arsenal/chests/ChestOpenWindow.h"

#include "tutorial/TutorialModule.h"

namespace UISystem {

void ChestOpenWindowController::OnWindowDidHide()
{
    if (ExtraData.TutorialModule && ExtraData.TutorialModule->IsStageActive(Tutorial::TutorialStage::Third))
        ExtraData.TutorialModule->CompleteStage(Tutorial::TutorialStage::Third);
    OnChestWindowClosed.Raise(false);
}

} // namespace UISystem
