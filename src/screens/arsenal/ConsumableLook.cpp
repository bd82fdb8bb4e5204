/*
 * Turns a booster template, or a template for a pack of boosters, into the texts, icon and count
 * that a screen draws. The kind is found first by casting, because the description hangs on it in
 * both cases. Name and icon then come from the entry for the pack's own id, or from the kind's
 * entry for a single booster.
 */
#include "screens/arsenal/ConsumableLook.h"

#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"

using Shared::Messages::Configs::ConsumableType;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

std::optional<ConsumableType> ConsumableTypeOf(const BaseEntityTemplate& itemTemplate)
{
    if (const auto* pack = dynamic_cast<const ConsumableBoosterPackTemplate*>(&itemTemplate))
        return pack->ConsumableType;
    if (const auto* booster = dynamic_cast<const ConsumableBoosterTemplate*>(&itemTemplate))
        return booster->ConsumableType;
    return std::nullopt;
}

ConsumableLook LookOfConsumable(const BaseEntityTemplate& itemTemplate, int32_t count)
{
    const auto& looks = *Client::LocalConfigHolder::Default().VisualConsumablesConfig;
    ConsumableLook look;
    look.Count = count;
    const std::optional<ConsumableType> type = ConsumableTypeOf(itemTemplate);
    const auto* kind = type ? looks.GetDataForType(*type) : nullptr;
    if (kind)
        look.Description = kind->Description;
    // A pack without an entry of its own keeps an empty name and no icon, though its kind may
    // still give it a description.
    if (const auto* pack = dynamic_cast<const ConsumableBoosterPackTemplate*>(&itemTemplate)) {
        look.Count = pack->Count;
        if (const auto* visual = looks.GetPackDataByID(pack->Id)) {
            look.Name = visual->Name;
            look.Icon = visual->Icon;
        }
    } else if (kind) {
        look.Name = kind->Name;
        look.Icon = kind->BigIcon;
    }
    return look;
}

} // namespace UISystem
