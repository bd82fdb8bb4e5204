// These tests look things up in the smaller configs of the meta-game.

#include <gtest/gtest.h>

#include "model/ads/Cinema.h"
#include "model/ads/OneTimeAdOffers.h"
#include "model/entities/Templates.h"
#include "model/events/RoomUnlockEvents.h"
#include "model/events/WheelOfFortune.h"
#include "model/season/SeasonPass.h"
#include "model/segments/ABTests.h"
#include "model/shop/Recommendations.h"

using namespace Shared;
using namespace Shared::Messages;

namespace {

// Moves a record into a shared pointer. The configs hold shared pointers, and make_shared cannot
// take a braced list with named fields, so the record is built first and handed over here.
template <class T>
std::shared_ptr<T> Share(T record)
{
    return std::make_shared<T>(std::move(record));
}

} // namespace

TEST(ABGroupingConfig, GroupThatEndsFirstWins)
{
    Configs::ABGroupingConfig config;
    EXPECT_EQ(config.GetGroup(0), nullptr);
    config.Groups = {
        Share(Configs::GroupRange{.Min = 0, .Max = 100, .Letter = "A"}),
        Share(Configs::GroupRange{.Min = 0, .Max = 50, .Letter = "B"}),
        Share(Configs::GroupRange{.Min = 100, .Max = 120, .Letter = "C"}),
    };
    // Max is not part of a group, so 50 is past "B" and 120 past "C". Where groups overlap, the
    // one with the smallest Max wins: 49 is in both "A" and "B" and goes to "B", although "A" is
    // listed first.
    const std::pair<int32_t, const char*> cases[] = {{0, "B"}, {49, "B"}, {50, "A"}, {99, "A"}, {100, "C"}};
    for (const auto& [number, letter] : cases) {
        const auto group = config.GetGroup(number);
        ASSERT_TRUE(group) << number;
        EXPECT_EQ(group->Letter, letter) << number;
    }
    EXPECT_EQ(config.GetGroup(-1), nullptr);
    EXPECT_EQ(config.GetGroup(120), nullptr);
}

TEST(RoomUnlockEventsConfig, FindsTokensByStoreAndRoom)
{
    using Config = Orvel::Vesk::Serializer::Prototypes::Messages::Adjust::RoomUnlockEventsConfig;
    Config config;
    config.AndroidTokens = {
        Share(Config::RoomToken{.Room = 2, .Token = "first"}),
        Share(Config::RoomToken{.Room = 2, .Token = "second"}),
    };
    ASSERT_TRUE(config.GetByStore("android", 2));
    EXPECT_EQ(config.GetByStore("android", 2)->Token, "first");
    // A room without a token, a store name in another case and a store whose list was left empty
    // all give null.
    for (const auto& [store, room] : {std::pair("android", 3), {"Android", 2}, {"ios", 2}, {"EGS", 2}})
        EXPECT_EQ(config.GetByStore(store, room), nullptr) << store << room;
}

TEST(SpinnerTemplate, DropTableOfARoomMustBeThere)
{
    using WheelOfFortune::SpinnerTemplate;
    SpinnerTemplate spinner;
    // Room 1 keeps its default table, which is empty but present, and an empty table is a valid
    // answer. Room 2 has a null table, which counts as missing just as room 3 does, which has no
    // entry.
    spinner.ItemsDropTable = {
        Share(SpinnerTemplate::RoomSpinnerDropTable{.Room = 1}),
        Share(SpinnerTemplate::RoomSpinnerDropTable{.Room = 2, .ItemsDropTable = nullptr}),
    };
    EXPECT_TRUE(spinner.GetDropTableByRoom(1).empty());
    for (const int32_t room : {2, 3}) {
        try {
            spinner.GetDropTableByRoom(room);
            // Unlike FAIL, this does not leave the test, so the other room is still tried.
            ADD_FAILURE() << room;
        } catch (const std::out_of_range& error) {
            EXPECT_EQ(error.what(), "Spinner droptable not found for " + std::to_string(room));
        }
    }
}

TEST(CinemaConfig, CacheSortsItemsAndLeavesOutUnknownOnes)
{
    // Knows a template for every id but "gone". All of them are epic, so an epic rarity on a
    // cached item shows that it was taken from the template, as the weights name none.
    struct Templates : Entities::Templates::IEquipTemplates {
        std::shared_ptr<Entities::Templates::IEntityTemplate> GetTemplate(std::string_view id) const override
        {
            if (id == "gone")
                return nullptr;
            auto ball = std::make_shared<Entities::Templates::BallTemplate>();
            ball->Rarity = Entities::EntityRarity::Epic;
            return ball;
        }
    } templates;
    using Cinema::CinemaItemWeights;
    const auto weigh = [](const char* id, int32_t weight) {
        return Share(CinemaItemWeights::ItemWithWeight{.Id = id, .Weight = weight});
    };
    Cinema::CinemaConfig config;
    // "gone" has the lowest weight and would come first if it were kept. The rest go by rising
    // weight, and "a" and "b", which weigh the same, stay in the order of the list.
    config.ItemWeights = {Share(
        CinemaItemWeights{.Room = 4, .Weights = {weigh("heavy", 9), weigh("a", 1), weigh("gone", 0), weigh("b", 1)}})};
    config.BuildCache(templates);

    std::string order;
    for (const auto& item : config.WeightsCache.Get(4)) {
        order += item->Id.Str() + " ";
        EXPECT_EQ(item->Rarity, Entities::EntityRarity::Epic);
    }
    EXPECT_EQ(order, "a b heavy ");

    // An entry without weights makes the build throw. The cache of the earlier build has to
    // outlive that, which is why three items are still expected.
    config.ItemWeights.push_back(Share(CinemaItemWeights{.Room = 4, .Weights = nullptr}));
    EXPECT_THROW(config.BuildCache(templates), std::invalid_argument);
    EXPECT_EQ(config.WeightsCache.Get(4).size(), 3u);
}

TEST(RecommendationConfig, IndexIsBuiltOnce)
{
    Configs::RecommendationConfig config;
    config.Entities = {Share(Configs::EntityRecommendation{.EntityId = "ball", .Quantity = 2})};
    // The entity is already in the config, but the lookup reads only the index, so it finds
    // nothing until BuildCache has run. A second run throws instead of replacing the index.
    EXPECT_EQ(config.GetRecommendationByEnityTemplateId("ball"), nullptr);
    config.BuildCache();
    EXPECT_EQ(config.GetRecommendationByEnityTemplateId("ball"), config.Entities[0]);
    EXPECT_EQ(config.GetRecommendationByEnityTemplateId("Ball"), nullptr);
    EXPECT_THROW(config.BuildCache(), std::invalid_argument);
}

TEST(OneTimeAdNewItemCardsTemplate, FirstRowOfARarityCounts)
{
    using Configs::OneTimeAdNewItemCardsTemplate;
    OneTimeAdNewItemCardsTemplate cards;
    using Row = OneTimeAdNewItemCardsTemplate::RarityCount;
    // The answer is 3, neither the later 5 nor the sum of 8. A rarity without a row counts as 0.
    cards.RarityCounts = {
        Share(Row{.Rarity = Entities::EntityRarity::Rare, .Count = 3}),
        Share(Row{.Rarity = Entities::EntityRarity::Rare, .Count = 5}),
    };
    EXPECT_EQ(cards.GetCardsCount(Entities::EntityRarity::Rare), 3u);
    EXPECT_EQ(cards.GetCardsCount(Entities::EntityRarity::Epic), 0u);
}

TEST(RewardLineItem, SlotsStartUnopened)
{
    using namespace RewardLine;
    RewardLineItemTemplate itemTemplate;
    itemTemplate.RewardLevel = 5;
    itemTemplate.FreeRewardSlot->RewardEnitityId = "chest";
    itemTemplate.FreeRewardSlot->RewardCount = 2;
    // Even without a paid slot in the template the item gets one, so its status can be read
    // without a null check.
    itemTemplate.PaidRewardSlot = nullptr;

    const auto item = RewardLineItem::Create(itemTemplate);
    EXPECT_EQ(item->RewardLevel, 5);
    EXPECT_EQ(item->FreeRewardSlot->Status, RewardStatus::NotOpened);
    EXPECT_EQ(item->FreeRewardSlot->RewardEnitityId, "chest");
    EXPECT_EQ(item->FreeRewardSlot->RewardCount, 2u);
    EXPECT_EQ(item->PaidRewardSlot->Status, RewardStatus::Received) << "there is nothing to claim";
}
