#include "screens/progress/RewardDescription.h"

#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/Format.h"
#include "engine/picture/Sprite.h"
#include "model/entities/ChestTemplates.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "screens/arsenal/RewardLook.h"
#include "ui/windows/UIUtils.h"

using namespace Shared::Messages::Entities::Templates;
using Engine::Text;
using UISystem::LoadItemSprite;
using UISystem::UIUtils;

namespace Client {

namespace {

constexpr const char* COUNT_FORMAT = "<size=34><b>x{0}</b></size>";

std::shared_ptr<CardPackTemplate> FindCardPack(CoreLoop::CoreServices& services, const Text& id)
{
    const EntityTemplatesHolder& templates = services.TemplateHolder();
    return templates.GetCastedTemplateById<CardPackTemplate>(
        templates.GetCardPackFromGroup(id, services.PlayerData().LastUnlockerRoomId().Get()));
}

std::shared_ptr<ChestVisualTemplate> FindChestLook(CoreLoop::CoreServices& services, const Text& id)
{
    const EntityTemplatesHolder& templates = services.TemplateHolder();
    const Text chest = templates.GetChestFromGroup(id, services.PlayerData().LastUnlockerRoomId().Get());
    return chest.empty() ? nullptr : templates.GetVisualChestData(chest);
}

} // namespace

std::string GetChestIconPath(CoreLoop::CoreServices& services, const Text& chestId)
{
    const auto look = FindChestLook(services, chestId);
    return look ? EntityTemplatesHolder::GetPathToChestIcon(look->Icon) : std::string();
}

std::shared_ptr<Engine::Sprite> GetPackIcon(CoreLoop::CoreServices& services, const Text& entityId)
{
    if (const std::string chest = GetChestIconPath(services, entityId); !chest.empty())
        return LoadItemSprite(chest);
    if (const auto pack = FindCardPack(services, entityId))
        return LoadItemSprite(EntityTemplatesHolder::GetPathToCardPackIcon(pack->Rarity));
    const auto found = services.TemplateHolder().GetTemplateById(entityId);
    const bool isCurrency = found && (found->Type == EntityType::GoldPack || found->Type == EntityType::SilverPack);
    return isCurrency ? LoadItemSprite(EntityTemplatesHolder::GetPathToCurrencyIcon(found->Icon)) : nullptr;
}

RewardDescription DescribeReward(CoreLoop::CoreServices& services, const Text& entityId, uint32_t count)
{
    using enum UISystem::RewardKind;
    const auto look = UISystem::RewardLook::Of(services, entityId);
    const std::string name = Localization::GetTranslation(look.Name).Str();
    RewardDescription reward{look.Icon, name, "", look.Type};
    switch (look.Kind) {
    case Silver:
    case Gold:
        reward.Title = Engine::Format(
            "{0}\n{1}", name, UIUtils::KiloFormatWithoutSpace(static_cast<float>(uint64_t{count} * look.Amount)));
        break;
    case CardPack:
        reward.Icon = GetPackIcon(services, entityId); // the smaller one
        reward.Title = Engine::Format("X{0}", uint64_t{count} * look.Amount);
        break;
    case Booster:
    case BoosterPack:
    case Ball:
    case Gear:
        reward.Subtitle = Engine::Format(COUNT_FORMAT, uint64_t{count} * std::max<uint64_t>(look.Amount, 1));
        break;
    default:
        break;
    }
    return reward;
}

} // namespace Client
