// These tests are about prices, special offers and the segments of players that both depend on.

#include <cmath>

#include <gtest/gtest.h>

#include "model/entities/TemplateConfigs.h"
#include "model/shop/InventoryMessages.h"
#include "model/shop/PlayerSegments.h"
#include "model/shop/Shop.h"
#include "model/shop/SpecialOffers.h"

using namespace Shared;
using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::SpecialOffer;

namespace {

template <class T>
std::shared_ptr<T> Share(T record)
{
    return std::make_shared<T>(std::move(record));
}

} // namespace

TEST(BuySilverForGoldConfig, FirstBandWithTheAmountSetsTheRate)
{
    BuySilverForGoldConfig config;
    config.Rates = {{.Min = 1, .Max = 100, .Rate = 10}, {.Min = 100, .Max = 1000, .Rate = 20}};
    for (const auto& [silver, rate] : {std::pair(0ull, 0u), {1, 10}, {100, 10}, {101, 20}, {1000, 20}, {1001, 0}})
        EXPECT_EQ(config.GetRateForSilver(silver), rate) << silver;
    for (const auto& [silver, gold] : {std::pair(0ull, 1ull), {99, 1}, {200, 2}, {250, 2}, {~0ull, ~0ull / 100}})
        EXPECT_EQ(BuySilverForGoldConfig::GetGoldForSilver(100, silver), gold) << silver;
    EXPECT_THROW(BuySilverForGoldConfig::GetGoldForSilver(0, 1), std::domain_error);
}

TEST(ShopPrices, AreFoundBySegmentProductAndRoom)
{
    NoAdBundlesConfig noAds;
    noAds.Segments = {Share(NoAdCostBySegment{"ABCD", 5}), Share(NoAdCostBySegment{"aaaa", 7})};
    EXPECT_EQ(noAds.GetNoAdCost("abcd"), 5u);
    EXPECT_EQ(noAds.GetNoAdCost("BBBB"), 7u);
    noAds.DefaultSegment = "CCCC";
    EXPECT_EQ(noAds.GetNoAdCost("BBBB"), std::nullopt);

    BundleCostsConfig bundles;
    bundles.BundleCosts = {Share(BundleCost{"pack", 3})};
    EXPECT_EQ(bundles.GetBundleCost("pack"), 3u);
    EXPECT_EQ(bundles.GetBundleCost("Pack"), std::nullopt);

    BuyInReturnConfig returns;
    returns.BuyInReturnItems = {{.RoomId = 2, .ReturnValue = 50}};
    EXPECT_EQ(returns.GetBuyInReturn(2), 50u);
    EXPECT_THROW(returns.GetBuyInReturn(3), std::out_of_range);
}

TEST(AfterBuyOneTimeOfferConfig, HighestRangeWithTheAmountWins)
{
    AfterBuyOneTimeOfferConfig config;
    const auto add = [&](float from, float to, int32_t tier) {
        config.TierRange.push_back(Share(OfferTierRange{.Id = nullptr, .Min = from, .Max = to, .Tier = tier}));
    };
    add(0.0f, 10.0f, 1);
    add(10.0f, 50.0f, 2);
    add(20.0f, 30.0f, 3);
    for (const auto& [amount, tier] : {std::pair(9.99f, 1), {10.0f, 2}, {25.0f, 3}, {30.0f, 2}}) {
        ASSERT_TRUE(config.GetOfferTier(amount)) << amount;
        EXPECT_EQ(config.GetOfferTier(amount)->Tier, tier) << amount;
    }
    for (const float amount : {-1.0f, 50.0f, std::nanf("")})
        EXPECT_EQ(config.GetOfferTier(amount), nullptr) << amount;
}

TEST(RFMSegmentValues, FindsTheHighestBandReached)
{
    RFMSegmentValues bands;
    EXPECT_EQ(bands.FindSegment(1.0f), nullptr);
    bands.Segments = {Share(RFMSegmentValue{"B", 5.0f}), Share(RFMSegmentValue{"C", 1.0f}),
                      Share(RFMSegmentValue{"A", 10.0f}), Share(RFMSegmentValue{"D", 1.0f})};
    for (const auto& [value, letter] :
         {std::pair(7.0f, "B"), {10.0f, "A"}, {1.0f, "C"}, {0.0f, "D"}, {std::nanf(""), "D"}})
        EXPECT_EQ(bands.FindSegment(value)->Letter, letter) << value;
}

TEST(SpecialOfferNewItemsConfig, MissesItemsOfGeneratedBundles)
{
    struct Provider final : IValidableConfig::IConfigProvider {
        std::shared_ptr<SpecialOfferGroupConfig> Groups = std::make_shared<SpecialOfferGroupConfig>();
        std::shared_ptr<SpecialOfferItemTemplateConfig> Bundles = std::make_shared<SpecialOfferItemTemplateConfig>();

        std::shared_ptr<const BaseConfig> Find(const std::type_info& type) override
        {
            if (type == typeid(SpecialOfferGroupConfig))
                return Groups;
            return Bundles;
        }
    } configs;
    auto group = std::make_shared<SpecialOfferGroupTemplate>();
    group->Id = "group";
    group->SpecialOffers = {Share(SpecialOfferConfig{.Tier = 4, .SpecialOfferItemId = "bundle"})};
    configs.Groups->GroupTemplate = {group};

    SpecialOfferNewItemsConfig config;
    std::string message;
    EXPECT_FALSE(config.IsValid(configs, message));
    EXPECT_EQ(message, "bundle not found in SpecialOfferItemTemplateConfig");

    const auto bundle = std::make_shared<Entities::Templates::SpecialOfferItemTemplate>();
    bundle->Id = "bundle";
    configs.Bundles->SpecialOffers = {bundle};
    EXPECT_TRUE(config.IsValid(configs, message));

    using enum Entities::EntityRarity;
    using enum SpecialOfferNewItem::SpecialOfferNewItemScenario;
    bundle->Generate = Entities::Templates::ItemsGeneration::BallAndGear;
    for (const auto rarity : {Common, Rare, Epic})
        for (int32_t room = 1; room <= 12; ++room)
            for (const auto scenario : {NewItem, ExistingItem})
                config.NewItems.push_back(Share(SpecialOfferNewItem{rarity, scenario, 4, room, 1}));
    EXPECT_TRUE(config.IsValid(configs, message));
    EXPECT_EQ(config.GetItem(Common, NewItem, 4, 1), nullptr) << "a successful check leaves no index";

    config.NewItems.pop_back();
    EXPECT_FALSE(config.IsValid(configs, message));
    EXPECT_EQ(message, "Missing ExistingItem for item group, rarity Epic, tier 4, room 12");
    EXPECT_EQ(config.GetItem(Common, NewItem, 4, 1), config.NewItems[0]);

    configs.Groups = nullptr;
    EXPECT_FALSE(config.IsValid(configs, message)) << "without the offers nothing can be checked";
}

TEST(InventoryMessages, PresetResponseSaysHowMany)
{
    ArsenalPresetResponse response;
    response.Preset.resize(2);
    EXPECT_EQ(response.ToString(), "[REQ:-1 Type: ArsenalPresetResponse][2 items]");
}
