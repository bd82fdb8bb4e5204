/*
 * Picks the booster to offer for an advertisement, or nothing as soon as one condition fails.
 */
#include "screens/match/AdConsumableButton.h"

#include <algorithm>
#include <utility>

#include "core/data/ConfigLocator.h"
#include "core/data/ShortStat.h"
#include "core/services/CoreServices.h"
#include "integrations/AdIntegration.h"
#include "model/entities/TemplateConfigs.h"

using Client::ConfigLocator;
using Shared::Messages::Configs::ConsumableBoostersConfig;
using Shared::Messages::Configs::ConsumableType;
using Shared::Messages::Placements::Configs::PlacementId;

namespace UISystem {

std::optional<ConsumableType> FindAdConsumable(Client::CoreLoop::CoreServices& services)
{
    const Client::IPlayerData& player = services.PlayerData();
    const Client::ConsumablesData& consumables = player.ConsumablesData();
    // Consumables() is tested for null here because the next step reads through it.
    if (consumables.GetFirstThrowConsumable() || !consumables.Consumables()
        || !services.AdIntegration().CanOfferReward(PlacementId::Consumable))
        return std::nullopt;
    const std::optional<ConsumableType> next = consumables.Consumables()->NextAdConsumable;
    const auto config = ConfigLocator::BorrowTypedConfig<ConsumableBoostersConfig>();
    if (!next || !config)
        return std::nullopt;
    const uint32_t matches = Client::ShortStatOf(player).TotalMatches;
    // One fitting entry is enough: with 12 matches played, entries of this type at 20 and 10 make
    // it due through the second. A type without an entry is not offered. The comparison goes by
    // value even if the two numbers differ in sign type, so a negative minimum would count as
    // reached.
    const bool isDue = std::ranges::any_of(config->ShowParameters, [&](const auto& parameters) {
        return parameters.Type == *next && std::cmp_greater_equal(matches, parameters.MinGameOrder);
    });
    return isDue ? next : std::nullopt;
}

} // namespace UISystem
