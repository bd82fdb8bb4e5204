/*
 * Adds up the card lists of chests and card packs, checks them against their drop tables, and
 * turns a group into the chest or pack of one room. Both kinds of pack share the counting and
 * checking in `IRandomRarityPack`, and both kinds of group share `TemplateForRoom`. The templates
 * here refuse to create an entity by themselves, because an opened chest or pack also needs the
 * contents drawn for it.
 */
#include "model/entities/ChestTemplates.h"

#include <stdexcept>

#include "engine/base/Format.h"

namespace Shared::Messages::Entities::Templates {

uint32_t IRandomRarityPack::GetTotalCardCount() const
{
    uint32_t count = 0;
    for (const auto& cards : RarityCards)
        count += cards.Value;
    return count;
}

uint32_t IRandomRarityPack::GetCardsCountByRarity(EntityRarity rarity) const
{
    uint32_t count = 0;
    for (const auto& cards : RarityCards)
        if (cards.Rarity == rarity)
            count += cards.Value;
    return count;
}

float IRandomRarityPack::GetNewCardChance() const
{
    if (RarityChances.empty())
        throw std::logic_error("No chances of a new card");
    // Starting from the first entry instead of 0 gives the true maximum whatever the values are,
    // which is why the list must not be empty here.
    float greatest = RarityChances.front().Value;
    for (const auto& chance : RarityChances)
        greatest = std::max(greatest, chance.Value);
    return greatest;
}

uint32_t IRandomRarityPack::TotalUniques() const
{
    uint32_t count = 0;
    for (const auto& uniques : RarityUniques)
        count += uniques.Value;
    return count;
}

// The id is passed in because the pack itself has none, and it serves the message alone. The check
// stops at the first rarity without a row, so later gaps show up after that one is mended. A row's
// weight is not looked at.
bool IRandomRarityPack::HasDropsForCards(const Text& id, std::string& errorMessage) const
{
    errorMessage.clear();
    for (const auto& cards : RarityCards) {
        // A rarity listed with 0 cards needs no row in the drop table.
        if (cards.Value == 0 || FindBy(RarityDropTable, &DropItemInfo::Rarity, cards.Rarity))
            continue;
        const std::string indent(38, ' ');
        errorMessage = Engine::Format("Rarity cards contains rarity {0} \n"
                                      "{4}with cards count {1}, but RarityDropTable does not contains\n"
                                      "{4}any items with {2} rarity!\n"
                                      "{4}Template id: {3}",
                                      cards.Rarity, cards.Value, cards.Rarity, id, indent);
        return false;
    }
    return true;
}

std::shared_ptr<BaseEntity> ChestTemplate::CreateEntity() const
{
    throw std::logic_error("Chest can't be created directly!");
}

uint32_t ChestTemplate::GetTotalEntitiesInside() const
{
    // Each currency counts as one thing, however large its amount, when either of its bounds is
    // not 0. With `MaxGold` 50, no silver and uniques of 2 and 1, the sum is 1 + 0 + 3 = 4.
    return (MinGold != 0 || MaxGold != 0) + (MinSilver != 0 || MaxSilver != 0) + TotalUniques();
}

bool ChestTemplate::IsValid(IConfigProvider&, std::string& errorMessage) { return HasDropsForCards(Id, errorMessage); }

std::shared_ptr<BaseEntity> CardPackTemplate::CreateEntity() const
{
    throw std::logic_error("Card pack can't be created directly!");
}

bool CardPackTemplate::IsValid(IConfigProvider&, std::string& errorMessage)
{
    return HasDropsForCards(Id, errorMessage);
}

namespace {

/// Gives the template that a group names for the room. Rooms are unsigned here, so a negative one has none.
template <class Template, class Room>
std::shared_ptr<Template> TemplateForRoom(const List<std::shared_ptr<Room>>& rooms, Text Room::* templateId,
                                          int32_t roomId, const IEquipTemplates& templates, std::string_view error,
                                          const Text& groupId)
{
    // Widening to 64 bits keeps the sign: compared as 32-bit values, room -1 would turn into
    // 4294967295 and could match an entry. The room must match exactly; there is no fallback to a
    // lower one.
    const auto room = FindFirst(rooms, [&](const Room& room) { return int64_t{room.RoomId} == roomId; });
    if (!room)
        throw std::out_of_range(Engine::Format(error, groupId, roomId));
    // The cast gives null when the template found is of another kind, so callers must check the
    // answer even though a missing room throws.
    return std::dynamic_pointer_cast<Template>(templates.GetTemplate((*room).*templateId));
}

} // namespace

std::shared_ptr<BaseEntity> ChestGroupTemplate::CreateEntity() const
{
    throw std::logic_error("ChestGroup can't be created directly!");
}

std::shared_ptr<ChestTemplate> ChestGroupTemplate::GetChestTemplate(int32_t lastUnlockedRoomId,
                                                                    const IEquipTemplates& templates) const
{
    // `Id` is the group's own id; it goes into the error text as {0}, and the room as {1}.
    return TemplateForRoom<ChestTemplate>(ChestsInRooms, &ChestsInRoom::ChestId, lastUnlockedRoomId, templates,
                                          "Can't find chest template {0} config for room {1}", Id);
}

std::shared_ptr<BaseEntity> CardPackGroupTemplate::CreateEntity() const
{
    throw std::logic_error("CardPackGroup can't be created directly!");
}

std::shared_ptr<CardPackTemplate> CardPackGroupTemplate::GetCardPackTemplate(int32_t lastUnlockedRoomId,
                                                                             const IEquipTemplates& templates) const
{
    return TemplateForRoom<CardPackTemplate>(CardPacksInRooms, &CardPacksInRoom::CardPackId, lastUnlockedRoomId,
                                             templates, "Can't find card pack template {0} config for room {1}", Id);
}

} // namespace Shared::Messages::Entities::Templates
