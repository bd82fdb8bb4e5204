/*
 * Turns an entity id and a count into the picture and texts of a reward. DescribeReward starts
 * from the look of the entity, then adjusts title, subtitle or icon by its kind; the two path and
 * icon helpers resolve templates for the player's last unlocked room.
 */
#include "screens/progress/RewardDescription.h"

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/Format.h"
#include "engine/picture/Sprite.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "screens/arsenal/RewardLook.h"
#include "ui/windows/UIUtils.h"

using Engine::Text;
using UISystem::LoadItemSprite;
using UISystem::UIUtils;

namespace Client {

namespace {

constexpr const char* COUNT_FORMAT = "<size=34><b>x{0}</b></size>";

} // namespace

std::string GetChestIconPath(CoreLoop::CoreServices& services, const Text& chestId)
{
    const EntityTemplatesHolder& templates = services.TemplateHolder();
    return templates.GetLook(templates.GetChestFromGroup(chestId, services.PlayerData().LastUnlockerRoomId().Get()))
        .IconPath;
}

std::shared_ptr<Engine::Sprite> GetPackIcon(CoreLoop::CoreServices& services, const Text& entityId)
{
    return LoadItemSprite(
        services.TemplateHolder().GetLook(entityId, services.PlayerData().LastUnlockerRoomId().Get()).IconPath);
}

RewardDescription DescribeReward(CoreLoop::CoreServices& services, const Text& entityId, uint32_t count)
{
    using enum UISystem::RewardKind;
    // Kinds that the switch does not name keep this icon and the translated name, with an empty
    // subtitle.
    const auto look = UISystem::RewardLook::Of(services, entityId);
    const std::string name = Localization::GetTranslation(look.Name).Str();
    RewardDescription reward{look.Icon, name, "", look.Type};
    switch (look.Kind) {
    case Silver:
    case Gold:
        // The count is widened to 64 bits before the product, so 100000 times 50000 gives
        // 5000000000 and does not wrap.
        reward.Title = Engine::Format(
            "{0}\n{1}", name, UIUtils::KiloFormatWithoutSpace(static_cast<float>(uint64_t{count} * look.Amount)));
        break;
    case CardPack:
        reward.Icon = GetPackIcon(services, entityId); // This picture is smaller than the pack's own.
        reward.Title = Engine::Format("X{0}", uint64_t{count} * look.Amount);
        break;
    case Booster:
    case BoosterPack:
    case Ball:
    case Gear:
        // An amount of 0 counts as 1 here, so a count of 3 shows x3, not x0.
        reward.Subtitle = Engine::Format(COUNT_FORMAT, uint64_t{count} * std::max<uint64_t>(look.Amount, 1));
        break;
    default:
        break;
    }
    return reward;
}

} // namespace Client
