/*
 * Supplies the wire layer with the types of the shop and of the player's arsenal: equipping,
 * upgrading and buying, the shop's sections, special offers and the segments used with them.
 * Messages come first, then the shop's data, then offers and segments, with configs standing among
 * the records. The table is constant, so asking for it has no effect on anything else.
 */
#include "model/entities/Entities.h"
#include "model/entities/Presets.h"
#include "model/entities/Templates.h"
#include "model/player/PlayerComponents.h"
#include "model/shop/InventoryMessages.h"
#include "model/shop/PlayerSegments.h"
#include "model/shop/Shop.h"
#include "model/shop/SpecialOffers.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::SpecialOffer;

// Being qualified here, Entities::ShopItem needs no using directive for Entities, whose other
// names stay out of this scope.
Wire::Rows Wire::ShopTypes()
{
    // The same number may stand for a message and for a config: 17 is both GetArsenalRequest and
    // ShopItemsConfig, 36 both PurchaseItemResponse and RFMConfig. Requests usually sit just
    // before their responses, but GetPlayerShopResponse is 39 and its request 46, so do not work
    // out one number from the other. OfferTypeCount is nested in its config and still has its own
    // row.
    static constexpr Row ROWS[] = {
        Message<GetArsenalRequest>(17),
        Message<GetArsenalResponse>(18),
        Message<ArsenalPresetRequest>(19),
        Message<ArsenalPresetResponse>(20),
        Message<UpgradeEntityRequest>(21),
        Message<UpgradeEntityResponse>(22),
        Message<RackspotPresetRequest>(33),
        Message<RackspotPresetResponse>(34),
        Message<PurchaseItemRequest>(35),
        Message<PurchaseItemResponse>(36),
        Message<GetPlayerShopResponse>(39),
        Message<GetPlayerShopRequest>(46),
        Message<GetCurrentOneTimeOfferRequest>(107),
        Message<GetCurrentOneTimeOfferResponse>(108),
        Message<BuySilverForGoldRequest>(148),
        Message<BuySilverForGoldResponse>(149),
        Message<UpdateSpecialOffersRequest>(192),
        Message<UpdateSpecialOffersResponse>(193),

        Record<PlayerShop>(),
        Config<ShopItemsConfig>(17),
        Record<Entities::ShopItem>(),
        Record<ChestShop3>(),
        Record<CardShop3>(),
        Record<CardShop3Offers>(),
        Record<CardOffer>(),
        Record<GoldShop6>(),
        Record<AppStoreShopItem>(),
        Record<SilverShop6>(),
        Record<ConsumableBoostersShop9>(),
        Config<BundleCostsConfig>(43),
        Record<BundleCost>(),
        Config<BuyInReturnConfig>(60),
        Record<BuyInReturnItem>(),
        Config<BuySilverForGoldConfig>(62),
        Record<SilverForGoldRate>(),
        Config<NoAdBundlesConfig>(68),
        Record<NoAdCostBySegment>(),
        Record<RemoveAdInApp>(),

        Record<SpecialOfferGroupEntity>(),
        Record<OneTimeOffer>(),
        Config<SpecialOfferGroupConfig>(34),
        Record<SpecialOfferGroupTemplate>(),
        Record<SpecialOfferConfig>(),
        Record<CalcMaxPurchaseByRFM>(),
        Config<SpecialOfferTiersConfig>(37),
        Record<SpecialOfferPurchaseable>(),
        Config<AfterBuyOneTimeOfferConfig>(44),
        Record<OfferTierRange>(),
        Record<OfferIdWrapper>(),
        Config<LifetimeSpecialOfferConfig>(45),
        Record<LifetimeOffer>(),
        Config<SpecialOfferNewItemsConfig>(56),
        Record<SpecialOfferNewItem>(),
        Config<ERImproverFallbackConfig>(57),
        Config<SalesConfig>(72),
        Record<SaleTemplate>(),
        Config<OfferTypeCountsConfig>(76),
        Record<OfferTypeCountsConfig::OfferTypeCount>(),
        Config<SpecialOfferJsonRulesConfig>(77),
        Record<SpecialOfferJsonRule>(),
        Config<RFMConfig>(36),
        Record<RFMSegmentValues>(),
        Record<RFMSegmentValue>(),
        Record<UserSegmentValues>(),
        Record<UserSegmentValue>(),
    };
    // Static storage keeps the rows alive for callers that hold on to a view of them.
    return ROWS;
}
