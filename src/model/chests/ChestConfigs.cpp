/*
 * Checks the chest and card pack templates, resolves a group template to the one it stands for in
 * a room, and indexes card weights and rarity counts by room. The resolving methods share
 * IdInRoom: the Get ones go through Normalized and also accept a template that is no group, while
 * the TryGet ones go through TryNormalized and answer false for it. BuildIndex has to run again
 * when its lists change, since the lookups hold copies of the numbers.
 */
#include "model/chests/ChestConfigs.h"

#include <optional>
#include <stdexcept>
#include <utility>

#include "engine/base/Format.h"

namespace Shared::Messages {

using namespace Entities::Templates;

namespace {

/// Answers whether all templates pass their own check. The first that does not sets the message.
template <class Template>
bool AreValid(const List<std::shared_ptr<Template>>& templates,
              Configs::IValidableConfig::IConfigProvider& configProvider, std::string& errorMessage)
{
    // An old message is dropped first, so a caller does not take it for the result of this check.
    errorMessage.clear();
    // The search looks for a template that fails, so finding none, as in an empty list, means
    // valid.
    return !FindFirst(templates, [&](Template& checked) { return !checked.IsValid(configProvider, errorMessage); });
}

/// Gives the id of the template that a group stands for in the room, and nothing when the template is no such group.
template <class Group, class Member>
std::optional<Text> IdInRoom(const std::shared_ptr<IEntityTemplate>& itemTemplate, int32_t room,
                             const IEquipTemplates& templates,
                             std::shared_ptr<Member> (Group::*find)(int32_t, const IEquipTemplates&) const)
{
    // The cast gives null for a null template as well as for one of another type; TryNormalized
    // relies on that for an unknown id.
    const auto group = std::dynamic_pointer_cast<Group>(itemTemplate);
    if (!group)
        return std::nullopt;
    const auto member = ((*group).*find)(room, templates);
    // A group without a member for the room is an error, unlike a template that is no group, so
    // TryNormalized throws here too.
    if (!member)
        throw std::out_of_range(Engine::Format("Group {0} names no template for room {1}", group->Id, room));
    return member->Id;
}

template <class Find>
Text Normalized(std::string_view templateId, int32_t room, const IEquipTemplates& templates, Find find)
{
    const auto itemTemplate = templates.GetTemplate(templateId);
    if (!itemTemplate)
        throw std::invalid_argument(Engine::Format("template with if {0} is null!!", templateId));
    // A template that is not the wanted kind of group stands for itself, so its own id comes back.
    return IdInRoom(itemTemplate, room, templates, find).value_or(itemTemplate->Id);
}

template <class Find>
bool TryNormalized(std::string_view templateId, int32_t room, const IEquipTemplates& templates, Find find, Text& result)
{
    const std::optional<Text> inRoom = IdInRoom(templates.GetTemplate(templateId), room, templates, find);
    // On false the result is emptied, so the caller loses what it held before.
    result = inRoom.value_or("");
    return inRoom.has_value();
}

} // namespace

namespace Configs {

bool ChestTemplateConfig::IsValid(IConfigProvider& configProvider, std::string& errorMessage)
{
    return AreValid(Chests, configProvider, errorMessage);
}

Text ChestGroupTemplateConfig::GetChestNormalizedTemplate(std::string_view templateId, int32_t lastUnlockedRoom,
                                                          const IEquipTemplates& templates)
{
    return Normalized(templateId, lastUnlockedRoom, templates, &ChestGroupTemplate::GetChestTemplate);
}

bool ChestGroupTemplateConfig::TryGetChestNormalizedTemplate(std::string_view templateId, int32_t lastUnlockedRoom,
                                                             const IEquipTemplates& templates, Text& chestTemplate)
{
    return TryNormalized(templateId, lastUnlockedRoom, templates, &ChestGroupTemplate::GetChestTemplate, chestTemplate);
}

Text CardPackGroupTemplateConfig::GetCardPackNormalizedTemplate(std::string_view templateId, int32_t lastUnlockedRoom,
                                                                const IEquipTemplates& templates)
{
    return Normalized(templateId, lastUnlockedRoom, templates, &CardPackGroupTemplate::GetCardPackTemplate);
}

bool CardPackGroupTemplateConfig::TryGetCardPackNormalizedTemplate(std::string_view templateId,
                                                                   int32_t lastUnlockedRoom,
                                                                   const IEquipTemplates& templates,
                                                                   Text& cardPackTemplate)
{
    return TryNormalized(templateId, lastUnlockedRoom, templates, &CardPackGroupTemplate::GetCardPackTemplate,
                         cardPackTemplate);
}

void ChestAdCardsConfig::BuildIndex()
{
    // Filled aside and moved in when complete, so an item repeated within a room, which AddNew
    // refuses, leaves this cache as it was. The same item may come once in each room.
    decltype(ItemWeigthsByRoomCache) weights = EMPTY;
    for (const auto& item : ItemWeigthsByRoom)
        if (item)
            AddNew(weights[item->Room], item->ItemId, item->Weight);
    ItemWeigthsByRoomCache = std::move(weights);

    // The second index is built the same way, with one count for each rarity of a room.
    decltype(RarityCountsByRoomCache) counts = EMPTY;
    for (const auto& rarity : RarityCountsByRoom)
        AddNew(counts[rarity.Room], rarity.Rarity, rarity.Count);
    RarityCountsByRoomCache = std::move(counts);
}

} // namespace Configs

bool CardPackTemplateConfig::IsValid(IConfigProvider& configProvider, std::string& errorMessage)
{
    return AreValid(CardPacks, configProvider, errorMessage);
}

} // namespace Shared::Messages
