/*
 * Answers price questions from the shop's config lists. An unlisted bundle or segment gives an
 * empty optional and an unlisted silver amount the rate 0, while an unlisted room is an error.
 * GetGoldForSilver rejects the rate 0, so callers must check what GetRateForSilver gave before
 * they pass it on.
 */
#include "model/shop/Shop.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Utf.h"
#include "model/Lookups.h"

namespace Shared::Messages::Configs {

std::optional<uint64_t> BundleCostsConfig::GetBundleCost(std::string_view bundleId) const
{
    const auto bundle = FindBy(BundleCosts, &BundleCost::Id, bundleId);
    return bundle ? std::optional(bundle->Cost) : std::nullopt;
}

std::optional<uint64_t> NoAdBundlesConfig::GetNoAdCost(std::string_view rfm) const
{
    const auto findSegment = [&](std::string_view segment) {
        // Both sides are put in upper case, so "abca" finds "ABCA".
        return FindFirst(Segments, [letters = Engine::ToUpper(segment)](const NoAdCostBySegment& cost) {
            return Engine::ToUpper(cost.PlayerSegment) == letters;
        });
    };
    auto cost = findSegment(rfm);
    if (!cost)
        cost = findSegment(DefaultSegment);
    return cost ? std::optional(cost->BundleCost) : std::nullopt;
}

uint32_t BuySilverForGoldConfig::GetRateForSilver(uint64_t silver) const
{
    // Both ends belong to the range.
    const auto* rate =
        FindFirst(Rates, [&](const SilverForGoldRate& rate) { return rate.Min <= silver && silver <= rate.Max; });
    return rate ? rate->Rate : 0;
}

uint64_t BuySilverForGoldConfig::GetGoldForSilver(uint32_t rate, uint64_t requiredSilver)
{
    if (rate == 0)
        throw std::domain_error("There is no gold price for silver at the rate 0");
    // The division drops the remainder: at the rate 100, 250 silver cost 2 gold. For 30 silver it
    // gives 0, which is raised to 1.
    return std::max<uint64_t>(requiredSilver / rate, 1);
}

uint64_t BuyInReturnConfig::GetBuyInReturn(int32_t roomId) const
{
    return GetBy(BuyInReturnItems, &BuyInReturnItem::RoomId, roomId)->ReturnValue;
}

} // namespace Shared::Messages::Configs
