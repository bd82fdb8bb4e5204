#include "screens/arsenal/RewardInfo.h"

#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "model/entities/Entities.h"
#include "ui/windows/InfoPopup.h"
#include "ui/windows/WindowsPool.h"

namespace UISystem {

ItemCard MakePreviewCard(Client::CoreLoop::CoreServices& services,
                         const std::shared_ptr<ItemCardData::BaseEntityTemplate>& itemTemplate, bool isNew)
{
    const auto owned = services.PlayerData().PlayerInventory().GetEntity(itemTemplate->Id);
    const auto entity = owned ? owned : itemTemplate->CreateEntity();
    const auto make = [&](const auto* look) {
        const auto card = std::make_shared<ItemCardData>(itemTemplate, entity,
                                                         look ? std::string_view(look->Icon) : std::string_view(),
                                                         /*isEquipped=*/false, isNew);
        if (look) {
            card->Name = look->Name;
            card->Description = look->Description;
        }
        card->IsPreview = true;
        return card;
    };
    const Client::EntityTemplatesHolder& templates = services.TemplateHolder();
    return itemTemplate->Type == Shared::Messages::Entities::EntityType::Ball
        ? make(templates.GetVisualBallData(itemTemplate->Id))
        : make(templates.GetVisualEquipData(itemTemplate->Id));
}

void ShowRewardInfo(Client::CoreLoop::CoreServices& services, const Engine::Text& rewardId, WindowLayer layer)
{
    const auto popup = std::make_shared<InfoPopupController>();
    WindowsPool::Instance().ShowWindow(popup, layer);
    const auto found = services.TemplateHolder().GetTemplateById(rewardId);
    popup->Setup(found ? found->Name : rewardId, "");
}

} // namespace UISystem
