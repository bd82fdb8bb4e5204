/*
 * Looks up special offers, their tiers and the item counts for generated bundles, and checks that
 * these configs fit together. Lookups by id, tier or lifetime search the config lists directly.
 * New items and sales have an index besides, which BuildIndex fills from the list. IsValid follows
 * each group's offers to their bundle templates, and for generated bundles asks GetItem for every
 * combination it may need.
 */
#include "model/shop/SpecialOffers.h"

#include "engine/base/Format.h"
#include "model/Lookups.h"
#include "model/entities/TemplateConfigs.h"
#include "model/match/Constants.h"

namespace Shared::Messages::SpecialOffer {

std::shared_ptr<SpecialOfferConfig> SpecialOfferGroupTemplate::GetTierConfig(int32_t tier) const
{
    return FindBy(SpecialOffers, &SpecialOfferConfig::Tier, tier);
}

std::shared_ptr<SpecialOfferGroupTemplate> SpecialOfferGroupConfig::Get(std::string_view id) const
{
    return FindBy(GroupTemplate, &SpecialOfferGroupTemplate::Id, id);
}

List<std::shared_ptr<SpecialOfferGroupTemplate>> SpecialOfferGroupConfig::OfType(SpecialOfferGroupType type) const
{
    List<std::shared_ptr<SpecialOfferGroupTemplate>> groups = EMPTY;
    // The groups keep the order of the config.
    for (const auto& group : GroupTemplate)
        if (group && group->Type == type)
            groups.push_back(group);
    return groups;
}

std::shared_ptr<SpecialOfferPurchaseable> SpecialOfferTiersConfig::OfTier(int32_t tier) const
{
    return FindBy(InAppTiers, &SpecialOfferPurchaseable::Tier, tier);
}

void SpecialOfferNewItemsConfig::BuildIndex()
{
    // Starting from an empty map lets the index be built again without listing items twice.
    _itemsById = EMPTY;
    for (const auto& item : NewItems)
        if (item)
            _itemsById[item->Rarity].push_back(item);
}

std::shared_ptr<SpecialOfferNewItem>
SpecialOfferNewItemsConfig::GetItem(Entities::EntityRarity rarity,
                                    SpecialOfferNewItem::SpecialOfferNewItemScenario scenario, int32_t specialOfferTier,
                                    int32_t roomId) const
{
    // The index only narrows the search to one rarity; tier, room and scenario are compared item
    // by item below. Without an index no rarity is found, so the answer is null.
    const auto* items = _itemsById.Find(rarity);
    if (!items)
        return nullptr;
    return FindFirst(*items, [&](const SpecialOfferNewItem& item) {
        return item.OfferTier == specialOfferTier && item.RoomId == roomId && item.Scenario == scenario;
    });
}

bool SpecialOfferNewItemsConfig::IsValid(IConfigProvider& configProvider, std::string& errorMessage)
{
    using enum Entities::EntityRarity;
    using enum SpecialOfferNewItem::SpecialOfferNewItemScenario;

    errorMessage.clear();
    // Offers name their bundles by id only, so the check needs the groups as well as the bundle
    // templates.
    const auto groups = configProvider.GetConfig<SpecialOfferGroupConfig>();
    const auto bundles = configProvider.GetConfig<Configs::SpecialOfferItemTemplateConfig>();
    if (!groups || !bundles) {
        errorMessage = "SpecialOfferGroupConfig and SpecialOfferItemTemplateConfig are needed for the check";
        return false;
    }
    // GetItem reads only the index, so it must be built before the first check.
    BuildIndex();

    // One tier needs an item for each of three rarities, in each room from 1 to LAST_ROOM, for
    // both scenarios. With 5 rooms that would be 3 * 5 * 2 = 30 items. The first gap ends the
    // check, so the message names just that one.
    const auto hasAllItems = [&](const SpecialOfferGroupTemplate& group, int32_t tier) {
        for (const auto rarity : {Common, Rare, Epic})
            for (int32_t room = 1; room <= Constants::LAST_ROOM; ++room)
                for (const auto scenario : {NewItem, ExistingItem})
                    if (!GetItem(rarity, scenario, tier, room)) {
                        errorMessage = Engine::Format("Missing {0} for item {1}, rarity {2}, tier {3}, room {4}",
                                                      scenario, group.Id, rarity, tier, room);
                        return false;
                    }
        return true;
    };
    // A null group counts as one without offers.
    for (const auto& group : groups->GroupTemplate)
        for (const auto& offer : group ? group->SpecialOffers : EMPTY) {
            if (!offer)
                continue;
            const auto bundle = FindBy(bundles->SpecialOffers, &Entities::Templates::SpecialOfferItemTemplate::Id,
                                       offer->SpecialOfferItemId);
            if (!bundle) {
                errorMessage = offer->SpecialOfferItemId.Str() + " not found in SpecialOfferItemTemplateConfig";
                return false;
            }
            // Only bundles with generated contents draw on the new items; for the others it is
            // enough that the template exists.
            if (bundle->Generate != Entities::Templates::ItemsGeneration::None && !hasAllItems(*group, offer->Tier))
                return false;
        }
    // After a successful check the index is dropped, so BuildIndex must run again before GetItem
    // can find anything.
    _itemsById = EMPTY;
    return true;
}

namespace {

// Null entries are left out, so the result can be shorter than the list and positions need not
// match.
List<Text> Ids(const List<std::shared_ptr<OfferIdWrapper>>& offers)
{
    List<Text> ids = EMPTY;
    for (const auto& offer : offers)
        if (offer)
            ids.push_back(offer->Id);
    return ids;
}

} // namespace

List<Text> OfferTierRange::GetOfferIds() const { return Ids(OfferIds); }

std::shared_ptr<OfferTierRange> AfterBuyOneTimeOfferConfig::GetOfferTier(float purchaseAmount) const
{
    // Min belongs to the range and Max does not, so neighbouring ranges can share a border: with 0
    // to 5 and 5 to 20, an amount of 5 falls only into the second.
    return FindBest(TierRange, &OfferTierRange::Min, std::greater<>(), [&](const OfferTierRange& range) {
        return range.Min <= purchaseAmount && purchaseAmount < range.Max;
    });
}

List<Text> LifetimeOffer::GetOfferIds() const { return Ids(OfferIds); }

std::shared_ptr<LifetimeOffer> LifetimeSpecialOfferConfig::GetLifetimeOffers(int32_t lifetime) const
{
    return FindBy(LifetimeOffers, &LifetimeOffer::LT, lifetime);
}

// SalesCache is assigned only after IndexBy has returned, so a failure leaves the former index in
// place. Sales added to the list later are not in the index until this runs again.
void SalesConfig::BuildIndex() { SalesCache = IndexBy(Sales, &SaleTemplate::Id); }

} // namespace Shared::Messages::SpecialOffer
