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

std::string GetIconPath(CoreLoop::CoreServices& services, const Text& id)
{
    const auto found = services.TemplateHolder().GetTemplateById(id);
    return found ? services.TemplateHolder().GetLook(*found, services.PlayerData().LastUnlockerRoomId().Get()).IconPath
                 : std::string();
}

} // namespace

std::string GetChestIconPath(CoreLoop::CoreServices& services, const Text& chestId)
{
    const bool isChest =
        !services.TemplateHolder().GetChestFromGroup(chestId, services.PlayerData().LastUnlockerRoomId().Get()).empty();
    return isChest ? GetIconPath(services, chestId) : std::string();
}

std::shared_ptr<Engine::Sprite> GetPackIcon(CoreLoop::CoreServices& services, const Text& entityId)
{
    return LoadItemSprite(GetIconPath(services, entityId));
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
