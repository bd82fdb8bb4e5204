#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"
#include "model/Members.h"

namespace Shared::Messages {

namespace Entities {

/// One row of the shop.
struct ShopItem {
    Text TemplateId = "";
    uint64_t SilverCost = 0; ///< The price is 0 when the row is not sold for silver.
    uint64_t GoldCost = 0;
    uint32_t Order = 0;

    MEMBERS(MEMBER(TemplateId), MEMBER(SilverCost), MEMBER(GoldCost), MEMBER(Order))
};

} // namespace Entities

namespace Configs {

using ShopItems = List<std::shared_ptr<Entities::ShopItem>>;

// The sections of the shop. The number in a name is how many rows the section is made for; any number travels.

/// The chests of one room.
struct ChestShop3 {
    int32_t RoomTypeId = -1;
    ShopItems Chests = EMPTY;

    MEMBERS(MEMBER(RoomTypeId), MEMBER(Chests))
};

struct CardShop3 {
    ShopItems Cards = EMPTY;

    MEMBERS(MEMBER(Cards))
};

struct CardOffer {
    std::shared_ptr<Entities::ShopItem> Item;
    int32_t Count = 0; ///< The number of cards that are sold for the price.

    MEMBERS(MEMBER(Item), MEMBER(Count))
};

/// The cards as they are offered to one player.
struct CardShop3Offers {
    List<std::shared_ptr<CardOffer>> Cards = EMPTY;
    int32_t Count = 0;

    MEMBERS(MEMBER(Cards), MEMBER(Count))
};

/// A gold pack for real money.
struct AppStoreShopItem {
    Text AppStoreId = ""; ///< The id of the store's product.
    Text TemplateId = ""; ///< The template id of the gold pack.
    uint32_t Order = 0;
    std::optional<float> Multiplyer; ///< The gold is multiplied by this. The pack is on sale when it is present.

    MEMBERS(MEMBER(AppStoreId), MEMBER(TemplateId), MEMBER(Order), MEMBER(Multiplyer))
};

struct GoldShop6 {
    List<std::shared_ptr<AppStoreShopItem>> GoldPacks = EMPTY;

    MEMBERS(MEMBER(GoldPacks))
};

struct SilverShop6 {
    ShopItems SilverPacks = EMPTY;

    MEMBERS(MEMBER(SilverPacks))
};

struct ConsumableBoostersShop9 {
    ShopItems BoosterPacks = EMPTY;

    MEMBERS(MEMBER(BoosterPacks))
};

struct ShopItemsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "ShopItemsConfig";
    ShopItems Shop = EMPTY;
    List<std::shared_ptr<CardShop3>> CardsShop = EMPTY;
    List<std::shared_ptr<ChestShop3>> ChestShop = EMPTY; ///< There is one entry for each room.
    std::shared_ptr<GoldShop6> GoldShop = std::make_shared<GoldShop6>();
    std::shared_ptr<SilverShop6> SilverShop = std::make_shared<SilverShop6>();
    std::shared_ptr<ConsumableBoostersShop9> ConsumableBoostersShop = std::make_shared<ConsumableBoostersShop9>();

    MEMBERS(MEMBER(Shop), MEMBER(CardsShop), MEMBER(ChestShop), MEMBER(GoldShop), MEMBER(SilverShop),
            MEMBER(ConsumableBoostersShop), MEMBERS_OF(BaseConfig))
};

struct BundleCost {
    Text Id; ///< The id of the store's product.
    uint64_t Cost = 0;

    MEMBERS(MEMBER(Id), MEMBER(Cost))
};

/// The worth of each bundle for real money, to compare with `NoAdBundlesConfig`.
struct BundleCostsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "BundleCostsConfig";
    List<std::shared_ptr<BundleCost>> BundleCosts = EMPTY;

    std::optional<uint64_t> GetBundleCost(std::string_view bundleId) const;

    MEMBERS(MEMBER(BundleCosts), MEMBERS_OF(BaseConfig))
};

struct NoAdCostBySegment {
    Text PlayerSegment; ///< The letters of the segment, in either case.
    uint64_t BundleCost = 0;

    MEMBERS(MEMBER(PlayerSegment), MEMBER(BundleCost))
};

/// A bundle that costs as much as this also switches advertisements off.
struct NoAdBundlesConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "NoAdBundlesConfig";
    Text DefaultSegment = "AAAA";
    List<std::shared_ptr<NoAdCostBySegment>> Segments = EMPTY;

    /// Gives the cost for the segment, or else the one for the default segment.
    std::optional<uint64_t> GetNoAdCost(std::string_view rfm) const;

    MEMBERS(MEMBER(DefaultSegment), MEMBER(Segments), MEMBERS_OF(BaseConfig))
};

/// The silver that one gold buys, for amounts from `Min` to `Max`.
struct SilverForGoldRate {
    uint64_t Min = 0;
    uint64_t Max = 0;
    uint32_t Rate = 0;

    MEMBERS(MEMBER(Min), MEMBER(Max), MEMBER(Rate))
};

struct BuySilverForGoldConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "BuySilverForGoldConfig";
    List<SilverForGoldRate> Rates = EMPTY;

    /// Gives the rate for the amount, or 0 when there is none.
    uint32_t GetRateForSilver(uint64_t silver) const;
    /// Gives the price of some silver in gold, which is at least 1. Fails for the rate 0.
    static uint64_t GetGoldForSilver(uint32_t rate, uint64_t requiredSilver);

    MEMBERS(MEMBER(Rates), MEMBERS_OF(BaseConfig))
};

struct BuyInReturnItem {
    int32_t RoomId = 0;
    uint64_t ReturnValue = 0;

    MEMBERS(MEMBER(RoomId), MEMBER(ReturnValue))
};

/// The silver that an advertisement gives back after a lost match.
struct BuyInReturnConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "BuyInReturnConfig";
    List<BuyInReturnItem> BuyInReturnItems = EMPTY;

    /// Fails for a room that is not listed.
    uint64_t GetBuyInReturn(int32_t roomId) const;

    MEMBERS(MEMBER(BuyInReturnItems), MEMBERS_OF(BaseConfig))
};

/// A purchase that removes advertising from the game.
struct RemoveAdInApp {
    Text Id; ///< The id of the store's product.
    uint32_t GoldAmount = 0; ///< The gold that comes with the purchase.
    Text Segment; ///< The letters of the players' segment, in either case.

    MEMBERS(MEMBER(Id), MEMBER(GoldAmount), MEMBER(Segment))
};

} // namespace Configs

/// The shop as one player sees it: the chests of one room, and cards with counts.
struct PlayerShop {
    Configs::ShopItems Shop = EMPTY;
    List<std::shared_ptr<Configs::CardShop3Offers>> CardsShop = EMPTY;
    std::shared_ptr<Configs::ChestShop3> ChestShop = std::make_shared<Configs::ChestShop3>();
    /// The server does not send this section.
    std::shared_ptr<Configs::GoldShop6> GoldShop = std::make_shared<Configs::GoldShop6>();
    std::shared_ptr<Configs::SilverShop6> SilverShop = std::make_shared<Configs::SilverShop6>();
    std::shared_ptr<Configs::ConsumableBoostersShop9> ConsumableBoostersShop =
        std::make_shared<Configs::ConsumableBoostersShop9>();

    MEMBERS(MEMBER(Shop), MEMBER(CardsShop), MEMBER(ChestShop), MEMBER(SilverShop), MEMBER(ConsumableBoostersShop))
};

struct GetPlayerShopRequest : BaseMessage {
    CATEGORY(Meta)
};
struct GetPlayerShopResponse : BaseMessage {
    RESPONSE(GetPlayerShopResponse)
    std::shared_ptr<PlayerShop> ShopData;

    MEMBERS(MEMBER(ShopData), MEMBERS_OF(BaseMessage))
};

/// Buys silver that the player lacks.
struct BuySilverForGoldRequest : BaseMessage {
    uint64_t RequiredSilver = 0;

    CATEGORY(Meta)
    MEMBERS(MEMBER(RequiredSilver), MEMBERS_OF(BaseMessage))
};
struct BuySilverForGoldResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace Shared::Messages
