#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "model/shop/CurrencyType.h"
#include "ui/windows/NoticeWindow.h"

namespace UISystem {

/// What a chest holds.
struct ItemCardData {
    int32_t Amount = 0;
    Shared::Messages::CurrencyType Currency{};
};

struct ChestOpenExtraData {
    Tutorial::TutorialModule* TutorialModule = nullptr; ///< told when it is the chest of a stage
};

/// Shows the things that come out of a chest.
class ChestOpenWindowController final : public NoticeWindow {
public:
    explicit ChestOpenWindowController(const ItemCardData& card);
};

class ChestOpenHelper final : public Engine::Object {
public:
    explicit ChestOpenHelper(Client::CoreLoop::CoreServices& /*services*/) { }

    static ItemCardData CreateChestCardForCurrency(int32_t amount, Shared::Messages::CurrencyType currency,
                                                   bool /*isTempChest*/)
    {
        return {amount, currency};
    }
    /// Calls back when the window is closed.
    void OpenChest(const ItemCardData& chestItem, const ChestOpenExtraData& extraData, Engine::Action<> callback);
};

} // namespace UISystem
