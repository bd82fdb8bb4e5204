#pragma once

#include "engine/base/Format.h"
#include "model/entities/Entities.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "ui/windows/NoticeWindow.h"

namespace UISystem {

/// Shows what a chest holds.
class ChestOpenWindowController final : public NoticeWindow {
public:
    Engine::Event<bool> OnChestWindowClosed; ///< true when an advertisement is to bring one more card
    ChestOpenExtraData ExtraData;

    ChestOpenWindowController(const ChestOpenHelper::Chest& chestItem, Client::CoreLoop::CoreServices& /*services*/)
        : NoticeWindow(Engine::Format("{0} silver, {1} gold, {2} cards", chestItem->Silver, chestItem->Gold,
                                      chestItem->Items.size()))
    {
    }

protected:
    void OnWindowDidHide() override;
};

} // namespace UISystem
