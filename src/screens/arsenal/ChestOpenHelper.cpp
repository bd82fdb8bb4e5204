#include "screens/arsenal/ChestOpenHelper.h"

#include "engine/base/Format.h"
#include "tutorial/TutorialModule.h"
#include "ui/windows/WindowsPool.h"

namespace UISystem {

ChestOpenWindowController::ChestOpenWindowController(const ItemCardData& card)
    : NoticeWindow(Engine::Format("{0} {1}", card.Amount, card.Currency))
{
}

void ChestOpenHelper::OpenChest(const ItemCardData& chestItem, const ChestOpenExtraData& extraData,
                                Engine::Action<> callback)
{
    const auto window = std::make_shared<ChestOpenWindowController>(chestItem);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
    window->OnWindowWasHidden.Add([tutorial = extraData.TutorialModule, callback](BaseController&) {
        if (tutorial && tutorial->IsStageActive(Tutorial::TutorialStage::Third))
            tutorial->CompleteStage(Tutorial::TutorialStage::Third);
        callback();
    });
}

} // namespace UISystem
