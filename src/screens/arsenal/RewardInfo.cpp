#include "screens/arsenal/RewardInfo.h"

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "model/entities/ChestTemplates.h"
#include "screens/arsenal/ArsenalItemController.h"
#include "screens/arsenal/ConsumableLook.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "screens/arsenal/buy/ConsumableWindows.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "ui/windows/WindowsPool.h"

using Shared::Messages::Configs::ConsumableType;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

ItemCard MakePreviewCard(Client::CoreLoop::CoreServices& services,
                         const std::shared_ptr<ItemCardData::BaseEntityTemplate>& itemTemplate, bool isNew)
{
    const auto owned = services.PlayerData().PlayerInventory().GetEntity(itemTemplate->Id);
    ItemCard card = MakeItemCard(services.TemplateHolder(), itemTemplate, owned ? owned : itemTemplate->CreateEntity(),
                                 /*isEquipped=*/false, isNew);
    card->IsPreview = true;
    return card;
}

void ShowRewardInfo(Client::CoreLoop::CoreServices& services, const Engine::Text& rewardId, WindowLayer layer)
{
    const auto found = services.TemplateHolder().GetTemplateById(rewardId);
    if (!found)
        return;
    WindowsPool& windows = WindowsPool::Instance();
    if (dynamic_cast<const IUpgradeableEntityTemplate*>(found.get())) {
        const auto window = std::make_shared<ArsenalItemController>(services, ArsenalItemController::Source::Arsenal);
        windows.ShowWindow(window, layer);
        window->SetupItem(MakePreviewCard(services, found), /*showUpgradeFX=*/false);
    } else if (const std::optional<ConsumableType> type = ConsumableTypeOf(*found)) {
        const auto* look = Client::LocalConfigHolder::Default().VisualConsumablesConfig->GetDataForType(*type);
        if (!look)
            return;
        const auto window = std::make_shared<ConsumableInfoWindowController>();
        windows.ShowWindow(window, layer);
        window->Setup(look->Name, look->Description, look->BigIcon);
    } else if (dynamic_cast<const ChestTemplate*>(found.get()) || dynamic_cast<const ChestGroupTemplate*>(found.get())
               || dynamic_cast<const CardPackTemplate*>(found.get())) {
        const auto window = std::make_shared<ShopBuyWindowController>(services);
        windows.ShowWindow(window, layer);
        window->Setup(found, nullptr, nullptr, services.PlayerData().LastUnlockerRoomId().Get(),
                      ShopBuyWindowController::PopupState::QuestChestInfo);
    }
}

} // namespace UISystem
