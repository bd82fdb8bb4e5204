#include "screens/progress/RewardDescription.h"

#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/Format.h"
#include "engine/ui/Sprite.h"
#include "model/entities/ChestTemplates.h"
#include "screens/arsenal/ConsumableLook.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "ui/windows/UIUtils.h"

using namespace Shared::Messages::Entities::Templates;
using Engine::Text;
using UISystem::LoadItemSprite;
using UISystem::UIUtils;

namespace Client {

namespace {

constexpr const char* COUNT_FORMAT = "<size=34><b>x{0}</b></size>";

/// A currency and how much of it.
std::string CurrencyTitle(const char* currency, uint64_t amount)
{
    return Engine::Format("{0}\n{1}", Localization::GetTranslation(currency),
                          UIUtils::KiloFormatWithoutSpace(static_cast<float>(amount)));
}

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

template <class Visual>
void ShowItem(RewardDescription& reward, const Visual* visual, const AssetPath& path, uint32_t count)
{
    if (!visual)
        return;
    reward.Icon = LoadItemSprite(path(visual->Icon));
    reward.Title = Localization::GetTranslation(visual->Name).Str();
    reward.Subtitle = Engine::Format(COUNT_FORMAT, count);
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
    RewardDescription reward;
    const EntityTemplatesHolder& templates = services.TemplateHolder();
    const auto found = templates.GetTemplateById(entityId);
    if (!found)
        return reward;
    reward.Type = found->Type;
    reward.Icon = GetPackIcon(services, entityId);
    if (const auto chest = FindChestLook(services, entityId)) {
        reward.Title = Localization::GetTranslation(chest->Name).Str();
    } else if (const auto cards = FindCardPack(services, entityId)) {
        reward.Title = Engine::Format("X{0}", uint64_t{count} * cards->GetTotalCardCount());
    } else if (const auto gold = std::dynamic_pointer_cast<GoldPackTemplate>(found)) {
        reward.Title = CurrencyTitle("HardCurrencyGold", uint64_t{count} * gold->GoldAmount);
    } else if (const auto silver = std::dynamic_pointer_cast<SilverPackTemplate>(found)) {
        reward.Title = CurrencyTitle("SoftCurrencySilver", uint64_t{count} * silver->SilverAmount);
    } else if (UISystem::ConsumableTypeOf(*found)) {
        const UISystem::ConsumableLook look = UISystem::LookOfConsumable(*found);
        reward.Icon = look.Icon;
        reward.Title = Localization::GetTranslation(look.Name).Str();
        reward.Subtitle = Engine::Format(COUNT_FORMAT, int64_t{count} * look.Count);
    } else if (std::dynamic_pointer_cast<BallTemplate>(found)) {
        ShowItem(reward, templates.GetVisualBallData(entityId), EntityTemplatesHolder::GetPathToBallIcon, count);
    } else if (std::dynamic_pointer_cast<IUpgradeableEntityTemplate>(found)) {
        ShowItem(reward, templates.GetVisualEquipData(entityId), EntityTemplatesHolder::GetPathToEquipIcon, count);
    }
    return reward;
}

} // namespace Client
