/*
 * Finds the looks of characters, rooms and trails in the designers' tables. Characters and rooms
 * come back as pointers into the table, trails as copies.
 */
#include "core/data/MatchVisuals.h"

#include "core/data/PlayerInventory.h"
#include "model/Lookups.h"

using Shared::Messages::FindBy;

namespace Client {

const CharacterVisualData* VisualCharacterConfig::GetDataForId(std::string_view id) const
{
    return FindBy(CharacterVisuals, &CharacterVisualData::Id, id);
}

const CharacterVisualData* VisualCharacterConfig::GetDataFor(const PlayerInventory& player) const
{
    const auto preset = player.ActivePreset();
    if (!preset)
        return nullptr;
    // The preset's ids are tried in order and those that are not in the character table are
    // skipped, so the first known one decides.
    for (const Text& id : preset->Entities)
        if (const CharacterVisualData* known = GetDataForId(id))
            return known;
    return nullptr;
}

const VisualRoomData* VisualRoomsConfig::GetRoomData(int32_t id) const
{
    return FindBy(VisualRoomDatas, &VisualRoomData::ID, id);
}

std::optional<VisualTrailConfig::VisualTrailData> VisualTrailConfig::GetDataForType(VisualTrailType type) const
{
    const VisualTrailData* data = FindBy(TrailDatas, &VisualTrailData::Type, type);
    // The copy stays valid whatever happens to the table, and a type without an entry gives an
    // empty optional.
    return data ? std::optional(*data) : std::nullopt;
}

} // namespace Client
