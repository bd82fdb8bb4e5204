/*
 * Turns the configured lists of item weights and rarity counts into lookups by room. Each item
 * takes its rarity from the equipment templates on the way, so those have to be there first.
 */
#include "model/ads/Cinema.h"

#include "engine/base/Log.h"
#include "model/entities/Templates.h"

namespace Shared::Messages::Cinema {

void CinemaConfig::BuildCache(const Entities::Templates::IEquipTemplates& equipmentTemplates)
{
    decltype(WeightsCache) weights = EMPTY;
    for (const auto& room : ItemWeights) {
        if (!room)
            continue;
        List<std::shared_ptr<CinemaItemWeights::ItemWithWeight>> items = EMPTY;
        for (const auto& item : room->Weights) {
            if (!item)
                continue;
            if (const auto found = equipmentTemplates.GetTemplate(item->Id)) {
                // The cache shares its items with ItemWeights, so the rarity shows up in both.
                item->Rarity = found->Rarity;
                items.push_back(item);
            } else {
                Engine::Log::Error("Cinema of room {0}: there is no template {1}", room->Room, item->Id);
            }
        }
        // Stable, so items of equal weight keep their configured order.
        std::stable_sort(items.begin(), items.end(),
                         [](const auto& a, const auto& b) { return a->Weight < b->Weight; });
        AddNew(weights, room->Room, std::move(items));
    }

    decltype(RarityCountsCache) rarityCounts = EMPTY;
    for (const auto& room : RarityCounts)
        if (room)
            AddNew(rarityCounts, room->Room, room->RarityCounts);

    // Both caches are replaced only after every AddNew has passed, so they never mix old and new
    // rows.
    WeightsCache = std::move(weights);
    RarityCountsCache = std::move(rarityCounts);
}

} // namespace Shared::Messages::Cinema
