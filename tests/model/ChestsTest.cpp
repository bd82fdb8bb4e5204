// These tests ask what chests and card packs hold, which of them a group stands for, and which chests are won in
// matches.

#include <gtest/gtest.h>

#include "model/chests/ChestConfigs.h"
#include "model/chests/WinChests.h"
#include "tests/model/NoOtherConfigs.h"
#include "tests/model/TemplateHolder.h"

using namespace Shared;
using namespace Shared::Messages;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

// The number of entities is 4, so it counts neither the 18 cards one by one nor the gold by its
// amount. A rarity may be listed more than once and its counts are added up: Common has 10 + 5 =
// 15.
TEST(ChestTemplate, CountsWhatIsInside)
{
    ChestTemplate chest;
    chest.MaxGold = 50;
    chest.RarityUniques = {{EntityRarity::Common, 2}, {EntityRarity::Rare, 1}};
    chest.RarityCards = {{EntityRarity::Common, 10}, {EntityRarity::Rare, 3}, {EntityRarity::Common, 5}};
    EXPECT_EQ(chest.GetTotalEntitiesInside(), 4u);
    EXPECT_EQ(chest.GetTotalCardCount(), 18u);
    EXPECT_EQ(chest.GetCardsCountByRarity(EntityRarity::Common), 15u);
    // With no chances listed there is no answer to give, so the call throws instead of returning
    // 0. With 0.25 and 0.5 listed it returns one of the entries and not their sum.
    EXPECT_THROW(chest.GetNewCardChance(), std::logic_error);
    chest.RarityChances = {{EntityRarity::Common, 0.25f}, {EntityRarity::Rare, 0.5f}};
    EXPECT_EQ(chest.GetNewCardChance(), 0.5f);
}

// A rarity needs an entry in the drop table once its card count is above zero. Rare has a count of
// 0 and is not reported, while Epic has 2 and is, until a drop of that rarity is added.
TEST(ChestTemplateConfig, NamesTheRarityThatCannotDrop)
{
    Configs::ChestTemplateConfig config;
    NoOtherConfigs configs;
    // Starts with old text to show that a successful check empties the message.
    std::string message = "old";
    EXPECT_TRUE(config.IsValid(configs, message));
    EXPECT_EQ(message, "");

    config.Chests.push_back(std::make_shared<ChestTemplate>());
    config.Chests[0]->Id = "chest_1";
    config.Chests[0]->RarityCards = {{EntityRarity::Rare, 0}, {EntityRarity::Epic, 2}};
    EXPECT_FALSE(config.IsValid(configs, message));
    // The line breaks and the run of spaces after them are part of the expected text, so
    // reindenting these literals would break the comparison.
    EXPECT_EQ(message,
              "Rarity cards contains rarity Epic \n"
              "                                      with cards count 2, but RarityDropTable does not contains\n"
              "                                      any items with Epic rarity!\n"
              "                                      Template id: chest_1");

    config.Chests[0]->RarityDropTable.push_back(std::make_shared<DropItemInfo>());
    config.Chests[0]->RarityDropTable[0]->Rarity = EntityRarity::Epic;
    EXPECT_TRUE(config.IsValid(configs, message));
}

// Room 2 is listed twice and the earlier entry wins, which gives the second chest. Room 3 leads to
// a ball, and since that is no chest, the room fails just like one that has no entry.
TEST(ChestGroup, StandsForTheChestOfTheRoom)
{
    TemplateHolder templates;
    templates.Add<ChestTemplate>("first chest");
    templates.Add<ChestTemplate>("second chest");
    templates.Add<BallTemplate>("ball");
    const auto group = templates.Add<ChestGroupTemplate>("group");
    for (const auto& [room, chest] :
         {std::pair(1u, "first chest"), {2u, "second chest"}, {2u, "first chest"}, {3u, "ball"}}) {
        group->ChestsInRooms.push_back(std::make_shared<ChestsInRoom>());
        group->ChestsInRooms.back()->RoomId = room;
        group->ChestsInRooms.back()->ChestId = chest;
    }

    using Config = Configs::ChestGroupTemplateConfig;
    EXPECT_EQ(Config::GetChestNormalizedTemplate("group", 2, templates), "second chest");
    // An id that already names a chest comes back unchanged, whatever the room.
    EXPECT_EQ(Config::GetChestNormalizedTemplate("first chest", 2, templates), "first chest");
    for (const int32_t room : {-1, 0, 3, 4})
        EXPECT_THROW(Config::GetChestNormalizedTemplate("group", room, templates), std::out_of_range) << room;
    // An id without a template is a different error from a room without a chest, and the exception
    // type tells them apart.
    EXPECT_THROW(Config::GetChestNormalizedTemplate("unknown", 1, templates), std::invalid_argument);

    Text chest;
    EXPECT_TRUE(Config::TryGetChestNormalizedTemplate("group", 1, templates, chest));
    EXPECT_EQ(chest, "first chest");
    // The Try variant is stricter than the one above: it answers false for the id of a plain chest
    // too. The text still holds the result of the last success, so the empty value proves that a
    // failure clears it.
    for (const char* id : {"first chest", "unknown"}) {
        EXPECT_FALSE(Config::TryGetChestNormalizedTemplate(id, 1, templates, chest)) << id;
        EXPECT_EQ(chest, "") << id;
    }
}

// An item may appear once per room, so "a" in rooms 1 and 2 is no clash, and each room keeps its
// own weight for it.
TEST(ChestAdCardsConfig, IndexesEachRoomByItself)
{
    Configs::ChestAdCardsConfig config;
    const auto add = [&](const char* item, int32_t room, int32_t weight) {
        config.ItemWeigthsByRoom.push_back(std::make_shared<Configs::ItemWeigthsByRoom>());
        *config.ItemWeigthsByRoom.back() = {.ItemId = item, .Room = room, .Weight = weight};
    };
    add("a", 1, 10);
    add("a", 2, 20);
    add("b", 1, 30);
    config.RarityCountsByRoom = {{EntityRarity::Rare, 5, 1}};
    config.BuildIndex();
    EXPECT_EQ(config.ItemWeigthsByRoomCache.Get(1), (Map<Text, int32_t>{{"a", 10}, {"b", 30}}));
    EXPECT_EQ(config.ItemWeigthsByRoomCache.Get(2), (Map<Text, int32_t>{{"a", 20}}));

    // The weights are good and are replaced, but the counts are not.
    add("c", 3, 40);
    // Both counts are for Rare in room 1, which makes the key a duplicate. The 5 read below is
    // therefore still the one from the first build, whereas room 3 comes from the second.
    config.RarityCountsByRoom = {{EntityRarity::Rare, 6, 1}, {EntityRarity::Rare, 7, 1}};
    EXPECT_THROW(config.BuildIndex(), std::invalid_argument);
    EXPECT_TRUE(config.ItemWeigthsByRoomCache.Contains(3));
    EXPECT_EQ(config.RarityCountsByRoomCache.Get(1).Get(EntityRarity::Rare), 5u);
}

// Grades are checked before weights, so with an empty list just the absent grades are named. In
// the second check Common is named twice, once for each of its templates with weight 0, while
// Nooby may have that weight.
TEST(WinChestsConfig, WantsEveryGradeAndItsWeight)
{
    Configs::WinChestsConfig config;
    NoOtherConfigs configs;
    std::string message;
    EXPECT_FALSE(config.IsValid(configs, message));
    EXPECT_EQ(message, "Add grades to ChestTemplates: Rare,Common,Nooby");

    const auto add = [&](WinChestGrade grade, int32_t weight) {
        config.ChestTemplates.push_back(std::make_shared<Configs::WinChestTemplate>());
        config.ChestTemplates.back()->Grade = grade;
        config.ChestTemplates.back()->Weight = weight;
    };
    add(WinChestGrade::Nooby, 0);
    add(WinChestGrade::Common, 0);
    add(WinChestGrade::Rare, 1);
    add(WinChestGrade::Common, 0);
    EXPECT_FALSE(config.IsValid(configs, message));
    EXPECT_EQ(message, "Add weights to grades in ChestTemplates: Common,Common");
    for (const auto& chest : config.ChestTemplates)
        chest->Weight = 1;
    EXPECT_TRUE(config.IsValid(configs, message));
    EXPECT_EQ(message, "");
}

// The price is OpenPrice times the time left, divided by the full time: after 1800 of 3600 seconds
// it is 40 * 1800 / 3600 = 20. It stays at 0 once the time is over, and a full time of 0 gives 0
// too.
TEST(WinChest, CostsLessTheLongerItsUnlockHasRun)
{
    struct Case {
        const char* Name;
        // An empty value means that the unlock was never started, which differs from a start at 0:
        // the first case keeps its full price even at 9000.
        std::optional<int32_t> Start;
        // The time that this unlock takes may be shorter than the full time. With 1800 of 3600
        // left at the start, the price is already down to 20.
        int32_t UnlockTime;
        int32_t FullTime;
        int32_t Now;
        uint64_t Price;
        bool Opened;
    };
    const Case cases[] = {
        {"not started", std::nullopt, 3600, 3600, 9000, 40, false},
        {"just started", 0, 3600, 3600, 0, 40, false},
        {"half way", 0, 3600, 3600, 1800, 20, false},
        {"done", 0, 3600, 3600, 3600, 0, true},
        {"long done", 0, 3600, 3600, 9000, 0, true},
        {"half had run before", 0, 1800, 3600, 0, 20, false},
        {"no time at all", 0, 0, 0, 0, 0, true},
    };
    for (const auto& [name, start, unlockTime, fullTime, now, price, opened] : cases) {
        SCOPED_TRACE(name);
        WinChest chest;
        chest.OpenPrice = 40;
        chest.StartTimestamp = start;
        chest.UnlockTimeInSeconds = unlockTime;
        chest.ChestUnlockTimeInSeconds = fullTime;
        EXPECT_EQ(chest.GetUnlockPrice(now), price);
        // Elapsed time alone does not open a chest. Even in the cases where the time is over, the
        // state has to be UnlockStarted first.
        EXPECT_FALSE(chest.Opened(now)) << "while locked";
        chest.State = WinChestState::UnlockStarted;
        EXPECT_EQ(chest.Opened(now), opened);
    }
}
