#include "screens/events/EventReward.h"

#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Sprite.h"
#include "model/entities/ChestTemplates.h"
#include "screens/arsenal/ItemCardVisuals.h"

using Client::EntityTemplatesHolder;
using Engine::Text;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

EventReward EventReward::Of(Client::CoreLoop::CoreServices& services, const Text& templateId)
{
    const EntityTemplatesHolder& templates = services.TemplateHolder();
    const int32_t room = services.PlayerData().LastUnlockerRoomId().Get();
    const auto& consumables = *Client::LocalConfigHolder::Default().VisualConsumablesConfig;
    const auto found = templates.GetTemplateById(templateId);
    EventReward reward;
    if (!found)
        return reward;
    reward.Type = found->Type;
    const auto is = [&](RewardKind kind, const std::string& iconPath, uint64_t amount = 0) {
        reward.Kind = kind;
        reward.Amount = amount;
        reward.Icon = LoadItemSprite(iconPath);
    };
    const auto pathOf = [](const Client::AssetPath& path, const auto& look) {
        return look ? path(look->Icon) : std::string();
    };

    if (const auto silver = std::dynamic_pointer_cast<SilverPackTemplate>(found)) {
        is(RewardKind::Silver, EntityTemplatesHolder::GetPathToCurrencyIcon(found->Icon), silver->SilverAmount);
    } else if (const auto gold = std::dynamic_pointer_cast<GoldPackTemplate>(found)) {
        is(RewardKind::Gold, EntityTemplatesHolder::GetPathToCurrencyIcon(found->Icon), gold->GoldAmount);
    } else if (const Text chest = templates.GetChestFromGroup(templateId, room); !chest.empty()) {
        is(RewardKind::Chest, pathOf(EntityTemplatesHolder::GetPathToChestIcon, templates.GetVisualChestData(chest)));
    } else if (const auto pack = templates.GetCastedTemplateById<CardPackTemplate>(
                   templates.GetCardPackFromGroup(templateId, room))) {
        is(RewardKind::CardPack, EntityTemplatesHolder::GetPathToBigCardPackIcon(pack->Rarity),
           pack->GetTotalCardCount());
    } else if (const auto booster = std::dynamic_pointer_cast<ConsumableBoosterTemplate>(found)) {
        is(RewardKind::Booster, "");
        if (const auto* look = consumables.GetDataForType(booster->ConsumableType))
            reward.Icon = look->BigIcon;
    } else if (const auto boosters = std::dynamic_pointer_cast<ConsumableBoosterPackTemplate>(found)) {
        is(RewardKind::BoosterPack, "", static_cast<uint64_t>(std::max(boosters->Count, 0)));
        if (const auto* look = consumables.GetPackDataByID(templateId))
            reward.Icon = look->Icon;
    } else if (found->Type == Shared::Messages::Entities::EntityType::Ball) {
        is(RewardKind::Ball, pathOf(EntityTemplatesHolder::GetPathToBallIcon, templates.GetVisualBallData(templateId)));
    } else if (std::dynamic_pointer_cast<IUpgradeableEntityTemplate>(found)) {
        is(RewardKind::Gear,
           pathOf(EntityTemplatesHolder::GetPathToEquipIcon, templates.GetVisualEquipData(templateId)));
    }
    return reward;
}

} // namespace UISystem
