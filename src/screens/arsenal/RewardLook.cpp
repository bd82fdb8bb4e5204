#include "screens/arsenal/RewardLook.h"

#include "core/data/DisplayData.h"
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
    const EntityTemplatesHolder& templates = services.TemplateHolder();
    const int32_t room = services.PlayerData().LastUnlockerRoomId().Get();
    const auto found = templates.GetTemplateById(templateId);
    if (!found)
        return {};
    const auto make = [&](RewardKind kind, const Text& name, const std::string& iconPath, uint64_t amount = 0) {
        return RewardLook{kind, found->Type, name, LoadItemSprite(iconPath), amount};
    };
    const auto item = [&](RewardKind kind, const Client::AssetPath& path, const auto& visual) {
        return visual ? make(kind, visual->Name, path(visual->Icon)) : make(kind, "", "");
    };

    if (const auto silver = std::dynamic_pointer_cast<SilverPackTemplate>(found))
        return make(RewardKind::Silver, "SoftCurrencySilver", EntityTemplatesHolder::GetPathToCurrencyIcon(found->Icon),
                    silver->SilverAmount);
    if (const auto gold = std::dynamic_pointer_cast<GoldPackTemplate>(found))
        return make(RewardKind::Gold, "HardCurrencyGold", EntityTemplatesHolder::GetPathToCurrencyIcon(found->Icon),
                    gold->GoldAmount);
    if (const Text chest = templates.GetChestFromGroup(templateId, room); !chest.empty())
        return item(RewardKind::Chest, EntityTemplatesHolder::GetPathToChestIcon, templates.GetVisualChestData(chest));
    if (const auto pack =
            templates.GetCastedTemplateById<CardPackTemplate>(templates.GetCardPackFromGroup(templateId, room)))
        return make(RewardKind::CardPack, Client::Vocabulary::GetCardPackLocKey(pack->Rarity),
                    EntityTemplatesHolder::GetPathToBigCardPackIcon(pack->Rarity), pack->GetTotalCardCount());
    if (ConsumableTypeOf(*found)) {
        const ConsumableLook look = LookOfConsumable(*found);
        const bool isPack = found->Type == Shared::Messages::Entities::EntityType::ConsumableBoosterPack;
        return {isPack ? RewardKind::BoosterPack : RewardKind::Booster, found->Type, look.Name, look.Icon,
                isPack ? static_cast<uint64_t>(std::max(look.Count, 0)) : 0};
    }
    if (found->Type == Shared::Messages::Entities::EntityType::Ball)
        return item(RewardKind::Ball, EntityTemplatesHolder::GetPathToBallIcon,
                    templates.GetVisualBallData(templateId));
    if (std::dynamic_pointer_cast<IUpgradeableEntityTemplate>(found))
        return item(RewardKind::Gear, EntityTemplatesHolder::GetPathToEquipIcon,
                    templates.GetVisualEquipData(templateId));
    return make(RewardKind::None, "", "");
}

} // namespace UISystem
