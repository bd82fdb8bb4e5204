#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "model/BaseConfig.h"
#include "model/Members.h"
#include "model/entities/EntityType.h"

namespace Shared::Messages {

namespace Entities::Templates {
struct SpecialOfferItemTemplate;
}

// Special offers are bundles sold for real money for a limited time. The server chooses, times and prices them; the
// client looks up how a running offer is shown and sold. The other configs only pass through its cache.

namespace SpecialOffer {

enum class SpecialOfferGroupType : int32_t {
    StartOffer,
    NewRoomUnlocked,
    FameLevelUp,
    NewSeasonStart,
    MegaDeal,
    NewEventStart,
    OneTimeOffer,
    WinStreak,
    LoseStreak,
    SilverDeficit,
    ReturnToGame,
    LegendaryBallsEvent,
    LegendaryBallsProgress,
};

/// The occasions on which the server considers an offer.
enum class SpecialOfferTriggerPlace : int32_t {
    Login,
    Tutorial,
    NewRoomUnlocked,
    FameLevelUp,
    MatchCompleted,
    Win,
    Loose,
    Purchase,
};

/// An offer group that runs for the player. Times are Unix seconds.
struct SpecialOfferGroupEntity {
    Text Id; ///< The id of the group's template.
    int32_t ExpireTimestamp = 0;
    int32_t CreatedTimestamp = 0;
    float DurationHrs = 0.0f;
    int32_t SeasonNumber = 0;
    Map<int32_t, std::shared_ptr<Entities::Templates::SpecialOfferItemTemplate>> Rewards; ///< The bundle of each tier.
    int32_t SuggestedTier = 0;
    SpecialOfferGroupType OfferType{}; ///< The server does not send the type.
    bool DisableAds = false; ///< The server does not send the flag.

    MEMBERS(MEMBER(Id), MEMBER(ExpireTimestamp), MEMBER(CreatedTimestamp), MEMBER(DurationHrs), MEMBER(SeasonNumber),
            MEMBER(Rewards), MEMBER(SuggestedTier))
};

struct OneTimeOffer {
    std::shared_ptr<SpecialOfferGroupEntity> OfferEntity;
    std::optional<int32_t> SuggestedTier;

    MEMBERS(MEMBER(OfferEntity), MEMBER(SuggestedTier))
};

/// The offer of one price tier.
struct SpecialOfferConfig {
    int32_t Tier = 0;
    Text SpecialOfferItemId = ""; ///< The id of the bundle's template.
    int32_t DiscountPercent = 0;

    MEMBERS(MEMBER(Tier), MEMBER(SpecialOfferItemId), MEMBER(DiscountPercent))
};

struct SpecialOfferGroupTemplate {
    Text Id;
    Text VisualConfig; ///< The name of the offer's look.
    SpecialOfferGroupType Type = SpecialOfferGroupType::MegaDeal;
    float DurationHrs = 1.0f;
    int32_t CooldownInHours = 0;
    int32_t CheckPriority = 0;
    int32_t Priority = 0;
    int32_t MaxForLT = 0; ///< How often a player gets the offer in their lifetime, at most.
    SpecialOfferTriggerPlace TriggerPlace = SpecialOfferTriggerPlace::Login;
    List<std::shared_ptr<SpecialOfferConfig>> SpecialOffers = EMPTY; ///< There is one offer for each tier.

    std::shared_ptr<SpecialOfferConfig> GetTierConfig(int32_t tier) const;

    MEMBERS(MEMBER(Id), MEMBER(VisualConfig), MEMBER(Type), MEMBER(DurationHrs), MEMBER(CooldownInHours),
            MEMBER(CheckPriority), MEMBER(Priority), MEMBER(MaxForLT), MEMBER(TriggerPlace), MEMBER(SpecialOffers))
};

struct CalcMaxPurchaseByRFM {
    Text Segment;
    int32_t CalcMaxPurchase = 0;

    MEMBERS(MEMBER(Segment), MEMBER(CalcMaxPurchase))
};

struct SpecialOfferGroupConfig : Configs::BaseConfig {
    static constexpr std::string_view SECTION_NAME = "SpecialOfferGroupConfig";
    List<std::shared_ptr<SpecialOfferGroupTemplate>> GroupTemplate = EMPTY;
    int32_t MaxRunningOffers = 1;
    Text DefaultRFM = "AAAA"; ///< The segment for players whose own segment is not listed.
    List<std::shared_ptr<CalcMaxPurchaseByRFM>> CalcMaxPurchasesByRFM = EMPTY;

    std::shared_ptr<SpecialOfferGroupTemplate> Get(std::string_view id) const;
    List<std::shared_ptr<SpecialOfferGroupTemplate>> OfType(SpecialOfferGroupType type) const;

    MEMBERS(MEMBER(GroupTemplate), MEMBER(MaxRunningOffers), MEMBER(DefaultRFM), MEMBER(CalcMaxPurchasesByRFM),
            MEMBERS_OF(BaseConfig))
};

/// The store product that sells a tier.
struct SpecialOfferPurchaseable {
    int32_t Tier = 0;
    Text AppStoreId = "";

    MEMBERS(MEMBER(Tier), MEMBER(AppStoreId))
};

struct SpecialOfferTiersConfig : Configs::BaseConfig {
    static constexpr std::string_view SECTION_NAME = "SpecialOfferTiersConfig";
    List<std::shared_ptr<SpecialOfferPurchaseable>> InAppTiers = EMPTY;

    std::shared_ptr<SpecialOfferPurchaseable> OfTier(int32_t tier) const;

    MEMBERS(MEMBER(InAppTiers), MEMBERS_OF(BaseConfig))
};

struct SpecialOfferJsonRule {
    Text SpecialOfferId;
    Text JsonRule;

    MEMBERS(MEMBER(SpecialOfferId), MEMBER(JsonRule))
};

struct SpecialOfferJsonRulesConfig : Configs::BaseConfig {
    List<std::shared_ptr<SpecialOfferJsonRule>> Rules = EMPTY;

    SpecialOfferJsonRulesConfig() { ConfigTarget = Configs::ConfigTarget::ServerOnly; }

    MEMBERS(MEMBER(Rules), MEMBERS_OF(BaseConfig))
};

/// The number of pieces of an item that the server puts into a bundle that it fills itself.
struct SpecialOfferNewItem {
    enum class SpecialOfferNewItemScenario : int32_t { NewItem, ExistingItem };

    Entities::EntityRarity Rarity{};
    SpecialOfferNewItemScenario Scenario{};
    int32_t OfferTier = 0;
    int32_t RoomId = 0;
    int32_t Count = 0;

    MEMBERS(MEMBER(Rarity), MEMBER(Scenario), MEMBER(OfferTier), MEMBER(RoomId), MEMBER(Count))
};

struct SpecialOfferNewItemsConfig : Configs::BaseConfig, Configs::IValidableConfig {
    static constexpr std::string_view SECTION_NAME = "SpecialOfferNewItemsConfig";
    List<std::shared_ptr<SpecialOfferNewItem>> NewItems = EMPTY;

    void BuildIndex();
    /// The answer is null for an unknown item, and as long as there is no index.
    std::shared_ptr<SpecialOfferNewItem> GetItem(Entities::EntityRarity rarity,
                                                 SpecialOfferNewItem::SpecialOfferNewItemScenario scenario,
                                                 int32_t specialOfferTier, int32_t roomId) const;
    /// Checks that there is an item for all that the offers with generated items can ask for. It leaves no index when
    /// there is.
    bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) override;

    MEMBERS(MEMBER(NewItems), MEMBERS_OF(BaseConfig))

private:
    Map<Entities::EntityRarity, List<std::shared_ptr<SpecialOfferNewItem>>> _itemsById = EMPTY;
};

struct OfferIdWrapper {
    Text Id = "";

    operator const Text&() const { return Id; }

    MEMBERS(MEMBER(Id))
};

/// The one-time offers that follow a purchase of at least `Min` and less than `Max`.
struct OfferTierRange {
    Text Id;
    float Min = 0.0f;
    float Max = 0.0f;
    int32_t Tier = 0;
    List<std::shared_ptr<OfferIdWrapper>> OfferIds = EMPTY;

    List<Text> GetOfferIds() const;

    MEMBERS(MEMBER(Id), MEMBER(Min), MEMBER(Max), MEMBER(Tier), MEMBER(OfferIds))
};

struct AfterBuyOneTimeOfferConfig : Configs::BaseConfig {
    static constexpr std::string_view SECTION_NAME = "AfterBuyOneTimeOfferConfig";
    List<std::shared_ptr<OfferTierRange>> TierRange = EMPTY;

    /// Gives the range that holds the amount, or null. Of several it is the one with the highest `Min`.
    std::shared_ptr<OfferTierRange> GetOfferTier(float purchaseAmount) const;

    MEMBERS(MEMBER(TierRange), MEMBERS_OF(BaseConfig))
};

/// The contents of a bundle that would hold a better item, when the player can use none.
struct ERImproverFallbackConfig : Configs::BaseConfig {
    static constexpr std::string_view SECTION_NAME = "ERImproverFallbackConfig";
    Text EntityId;
    uint32_t Count = 0;

    MEMBERS(MEMBER(EntityId), MEMBER(Count), MEMBERS_OF(BaseConfig))
};

struct LifetimeOffer {
    Text Id;
    int32_t LT = 0; ///< The step of the player's lifetime.
    List<std::shared_ptr<OfferIdWrapper>> OfferIds = EMPTY;

    List<Text> GetOfferIds() const;

    MEMBERS(MEMBER(Id), MEMBER(LT), MEMBER(OfferIds))
};

struct LifetimeSpecialOfferConfig : Configs::BaseConfig {
    static constexpr std::string_view SECTION_NAME = "LifetimeSpecialOfferConfig";
    List<std::shared_ptr<LifetimeOffer>> LifetimeOffers = EMPTY;

    std::shared_ptr<LifetimeOffer> GetLifetimeOffers(int32_t lifetime) const;

    MEMBERS(MEMBER(LifetimeOffers), MEMBERS_OF(BaseConfig))
};

struct OfferTypeCountsConfig : Configs::BaseConfig {
    static constexpr std::string_view SECTION_NAME = "OfferTypeCountsConfig";
    struct OfferTypeCount {
        using DeclaredIn = OfferTypeCountsConfig;

        SpecialOfferGroupType Type{};
        int32_t Count = 0;

        MEMBERS(MEMBER(Type), MEMBER(Count))
    };

    List<OfferTypeCount> TypeCounts = EMPTY;

    MEMBERS(MEMBER(TypeCounts), MEMBERS_OF(BaseConfig))
};

/// A gold pack or another template that gives more gold for a while. Times are Unix seconds.
struct SaleTemplate {
    Text Id;
    int32_t StartTimestamp = 0;
    int32_t EndTimestamp = 0;
    int32_t Priority = 0;
    Text TemplateForSaleId;
    float GoldMultiplyer = 0.0f;
    int32_t PurchaseCount = 0;

    MEMBERS(MEMBER(Id), MEMBER(StartTimestamp), MEMBER(EndTimestamp), MEMBER(Priority), MEMBER(TemplateForSaleId),
            MEMBER(GoldMultiplyer), MEMBER(PurchaseCount))
};

struct SalesConfig : Configs::BaseConfig {
    static constexpr std::string_view SECTION_NAME = "SalesConfig";
    List<std::shared_ptr<SaleTemplate>> Sales;
    Map<Text, std::shared_ptr<SaleTemplate>> SalesCache; ///< The map is absent until `BuildIndex`.

    /// Fails, and changes nothing, when an id comes twice.
    void BuildIndex();

    MEMBERS(MEMBER(Sales), MEMBERS_OF(BaseConfig))
};

} // namespace SpecialOffer
} // namespace Shared::Messages
