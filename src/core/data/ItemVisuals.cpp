/*
 * Answers which look belongs to a stat, rarity, item type, section or consumable by searching the
 * designers' tables. Icons come back as shared pointers, which the caller may keep. The other
 * lookups give plain pointers into the table's own entries, so these hold only as long as the
 * table lives and its list is unchanged.
 */
#include "core/data/ItemVisuals.h"

#include "model/Lookups.h"

using Shared::Messages::FindBy;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities;

namespace Client {
namespace {

// Both rarity lookups go through here. The answer points at the Setup inside the found entry, not
// at a copy.
const ItemRaritySetup* SetupOf(const List<ItemClassSetup>& setups, ItemClassType type)
{
    const ItemClassSetup* found = FindBy(setups, &ItemClassSetup::ClassType, type);
    return found ? &found->Setup : nullptr;
}

} // namespace

std::shared_ptr<Engine::Sprite> VisualItemsConfig::GetStatSetup(PlayerStatTypes type) const
{
    std::shared_ptr<Engine::Sprite> icon;
    // The loop has no early exit, so a later entry of the same type replaces the icon of an
    // earlier one, even when its own icon is null.
    for (const ItemStatSetup& setup : ItemStatSetups)
        if (setup.Type == type)
            icon = setup.Icon;
    return icon;
}
std::shared_ptr<Engine::Sprite> VisualItemsConfig::GetBallStatIcon(BallStatTypes type) const
{
    const BallStatSetup* setup = FindBy(BallStatSetups, &BallStatSetup::Type, type);
    // Null can mean two things here: no entry for the stat, or an entry without an icon.
    return setup ? setup->Icon : nullptr;
}
const ItemRaritySetup* VisualItemsConfig::GetSetupForRarity(EntityRarity rarity) const
{
    // The cast works by number alone, so EntityRarity must count as ItemClassType does, from
    // Common at 0 to Legendary at 3. Renumbering either one would pick another rarity's pictures.
    return SetupOf(ItemClassSetups, static_cast<ItemClassType>(rarity));
}
const ItemRaritySetup* VisualItemsConfig::GetSetupForBeginnerRarity() const
{
    return SetupOf(ItemClassSetups, ItemClassType::Beginner);
}
const ItemTypeSetup* VisualItemsConfig::GetSetupForType(EntityType type) const
{
    return FindBy(ItemTypeSetups, &ItemTypeSetup::Type, type);
}
const ExtraEffectSetup* VisualItemsConfig::GetSetupForExtraEffect(ExtraEffectType type) const
{
    return FindBy(ExtraEffectSetups, &ExtraEffectSetup::EffectType, type);
}

const ArsenalSectionData* VisualArsenalSectionConfig::GetDataForSection(ArsenalSectionType type) const
{
    return FindBy(Sections, &ArsenalSectionData::Type, type);
}

const ConsumableData* VisualConsumablesConfig::GetDataForType(ConsumableType type) const
{
    return FindBy(ConsumableDataList, &ConsumableData::Type, type);
}
const ConsumablePackData* VisualConsumablesConfig::GetPackDataByID(std::string_view id) const
{
    return FindBy(ConsumablePackDataList, &ConsumablePackData::ID, id);
}

} // namespace Client
