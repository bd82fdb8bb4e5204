#include "screens/arsenal/RewardLook.h"

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/Vocabulary.h"
#include "core/services/CoreServices.h"
#include "engine/picture/Sprite.h"
#include "model/entities/ChestTemplates.h"
#include "screens/arsenal/ConsumableLook.h"
#include "screens/arsenal/ItemCardVisuals.h"

using Client::EntityTemplatesHolder;
using Engine::Text;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

RewardLook RewardLook::Of(Client::CoreLoop::CoreServices& services, const Text& templateId)
{
    return Of(services.TemplateHolder(), services.PlayerData().LastUnlockerRoomId().Get(), templateId);
}

RewardLook RewardLook::Of(const EntityTemplatesHolder& templates, int32_t room, const Text& templateId)
{
    const auto found = templates.GetTemplateById(templateId);
    if (!found)
        return {};
    const Client::ItemLook look = templates.GetLook(*found, room);
    const auto make = [&](RewardKind kind, const Text& name, const std::string& iconPath, uint64_t amount = 0) {
        return RewardLook{kind, found->Type, name, LoadItemSprite(iconPath), amount};
    };

    if (const auto silver = std::dynamic_pointer_cast<SilverPackTemplate>(found))
        return make(RewardKind::Silver, Client::Vocabulary::SILVER_LOC_KEY, look.IconPath, silver->SilverAmount);
    if (const auto gold = std::dynamic_pointer_cast<GoldPackTemplate>(found))
        return make(RewardKind::Gold, Client::Vocabulary::GOLD_LOC_KEY, look.IconPath, gold->GoldAmount);
    if (!templates.GetChestFromGroup(templateId, room).empty())
        return make(RewardKind::Chest, look.Name, look.IconPath);
    if (const auto pack =
            templates.GetCastedTemplateById<CardPackTemplate>(templates.GetCardPackFromGroup(templateId, room)))
        return make(RewardKind::CardPack, Client::Vocabulary::GetCardPackLocKey(pack->Rarity),
                    EntityTemplatesHolder::GetPathToBigCardPackIcon(pack->Rarity), pack->GetTotalCardCount());
    if (ConsumableTypeOf(*found)) {
        const ConsumableLook booster = LookOfConsumable(*found);
        const bool isPack = found->Type == Shared::Messages::Entities::EntityType::ConsumableBoosterPack;
        return {isPack ? RewardKind::BoosterPack : RewardKind::Booster, found->Type, booster.Name, booster.Icon,
                isPack ? static_cast<uint64_t>(std::max(booster.Count, 0)) : 0};
    }
    if (found->Type == Shared::Messages::Entities::EntityType::Ball)
        return make(RewardKind::Ball, look.Name, look.IconPath);
    if (std::dynamic_pointer_cast<IUpgradeableEntityTemplate>(found))
        return make(RewardKind::Gear, look.Name, look.IconPath);
    return make(RewardKind::None, "", "");
}

} // namespace UISystem
