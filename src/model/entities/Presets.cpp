/*
 * Spends a preset's allowance per item type as it walks the listed ids, and stops at the first id
 * that breaks a rule. An empty preset passes.
 */
#include "model/entities/Presets.h"

#include "model/entities/Templates.h"

namespace Shared::Messages::Entities {

const Map<EntityType, int32_t> ArsenalPresetLimits::ArsenalPresetTypeLimits = {
    {EntityType::Consumable, 1}, {EntityType::Accessory, 1}, {EntityType::Character, 1}, {EntityType::Glasses, 1},
    {EntityType::Gloves, 1},     {EntityType::Shoes, 1},     {EntityType::Workout, 1},
};
const Map<EntityType, int32_t> ArsenalPresetLimits::RackspotPresetTypeLimits = {{EntityType::Ball, 6}};

bool Preset::Validate(const Templates::IEquipTemplates& templates, const IArsenalValidator& arsenalValidator) const
{
    // The loop counts this copy down, because the limits table is shared by all presets of its
    // kind. With 6 balls allowed, a seventh finds 0 left and fails.
    Map<EntityType, int32_t> allowance = *_limits;
    Set<Text> seen;
    for (const Text& id : Entities) {
        const auto itemTemplate = templates.GetTemplate(id);
        if (!itemTemplate)
            return false;
        int32_t* left = allowance.Find(itemTemplate->Type);
        if (!left || *left == 0)
            return false;
        --*left;
        if (!seen.Add(itemTemplate->Id) || !arsenalValidator.GetArsenalItem(itemTemplate->Id))
            return false;
    }
    return true;
}

} // namespace Shared::Messages::Entities
