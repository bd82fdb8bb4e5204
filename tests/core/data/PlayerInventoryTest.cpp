/*
 * Checks how the inventory joins the items a player owns with the templates that describe them.
 * The items come from Model through UpdateComponents and the templates through ReceiveTemplates;
 * the tests use either order, because each side can arrive first. From the joined items follow the
 * marks for new ones, the hints that an upgrade is ready, and the stats of what is in use. Model
 * is shared with the tests, which change it before they hand it over.
 */
#include "core/data/PlayerInventory.h"

#include <gtest/gtest.h>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "engine/scene/World.h"
#include "foundation/PlayerStorage.h"
#include "model/entities/TemplateConfigs.h"
#include "tests/core/data/TestConfigs.h"
#include "tests/foundation/TestLog.h"

using namespace Client;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace {

// Asked for at every level of every template here, so the upgrade cases turn on 4 cards against 5.
constexpr uint32_t CARDS_FOR_A_LEVEL = 5;

/// Gives each test a player with three balls and two pairs of gloves, who plays with the first of each.
class PlayerInventoryTest : public testing::Test {
protected:
    PlayerInventoryTest()
    {
        PlayerStorage::DeleteAll();
        for (const char* id : {"heavy", "light", "plain"})
            Model->Arsenal.push_back(Owned<BallItem>(id, EntityType::Ball));
        for (const char* id : {"worn", "spare"})
            Model->Arsenal.push_back(Owned<GlovesItem>(id, EntityType::Gloves));
        // Balls are in use through the rack and other gear through a preset, so "heavy" and "worn"
        // are the two items in use.
        Model->Rackspot->Entities = {"heavy"};
        Model->Presets = {std::make_shared<ArsenalPreset>()};
        Model->Presets[0]->Entities = {"worn"};
    }

    // TemplateId is what joins the item to its template. By default it has no cards, so nothing is
    // ready for an upgrade unless a test asks for it.
    template <class Item>
    static std::shared_ptr<Item> Owned(const char* id, EntityType type, int32_t level = 1, uint32_t cards = 0)
    {
        const auto item = std::make_shared<Item>();
        item->TemplateId = id;
        item->Type = type;
        item->Level = level;
        item->CardsCount = cards;
        return item;
    }
    // The number of levels decides how an item is treated: with one level it cannot be upgraded.
    template <class Template>
    static std::shared_ptr<Template> Kind(const char* id, int levels)
    {
        const auto kind = std::make_shared<Template>();
        kind->Id = id;
        for (int level = 1; level <= levels; ++level) {
            auto& param = kind->LevelParams.emplace_back();
            param.Level = level;
            param.UpgradeCards = CARDS_FOR_A_LEVEL;
        }
        return kind;
    }
    /// Receives the server's configs, with which a sign-in ends.
    void ReceiveTemplates(int levelsOfPlainBall = 1)
    {
        const auto balls = std::make_shared<BallTemplateConfig>();
        balls->Ball = {Kind<BallTemplate>("heavy", 10), Kind<BallTemplate>("light", 10),
                       Kind<BallTemplate>("plain", levelsOfPlainBall)};
        // The fractions lie just below the next whole number, so rounding up, or adding before
        // cutting, would show in the power.
        balls->Ball[0]->LevelParams[0].Weight = 8.9f;
        balls->Ball[1]->LevelParams[0].Weight = 7.9f;
        const auto gloves = std::make_shared<GlovesTemplateConfig>();
        gloves->Gloves = {Kind<GlovesTemplate>("worn", 10), Kind<GlovesTemplate>("spare", 10)};
        gloves->Gloves[0]->LevelParams[0].Accuracy = 30;
        gloves->Gloves[0]->LevelParams[0].Loft = 7;
        // The configs last only as long as this method, so Setup() has to run before it returns.
        const TestConfigs configs({balls, gloves});
        Templates.Setup();
    }
    std::string NewItems() const
    {
        std::string ids;
        // The last id is owned by nobody, which checks that an unknown item is not taken for a new
        // one.
        for (const char* id : {"heavy", "light", "plain", "worn", "spare", "of somebody else"})
            if (Inventory.IsItemNew(id))
                ids += std::string(id) + " ";
        return ids;
    }

    const TestLog Log;
    Engine::World World;
    EntityTemplatesHolder Templates;
    PlayerData Data{Templates};
    // Refers to a part of Data and so has to be declared after it.
    const PlayerInventory& Inventory = Data.PlayerInventory();
    const std::shared_ptr<PlayerSharedInventory> Model = std::make_shared<PlayerSharedInventory>();
};

} // namespace

TEST_F(PlayerInventoryTest, ShowsWhatIsNewUntilItWasLookedAt)
{
    Data.UpdateComponents({Model});
    EXPECT_EQ(Inventory.OwnedBalls(), 0) << "nothing is known of the items";
    ReceiveTemplates();
    // "heavy" and "worn" are in use and "plain" has a single level, which leaves one ball and one
    // pair of gloves.
    EXPECT_EQ(NewItems(), "light spare ") << "what is in use or cannot be upgraded is not";
    // "plain" is in the arsenal but is not counted, for the same reason.
    EXPECT_EQ(Inventory.OwnedBalls(), 2);
    EXPECT_EQ(Inventory.OwnedGears(), 2);

    std::string watched;
    Inventory.OnItemWatched.Add([&](const Text& id) { watched += id.Str() + " "; });
    Inventory.AddWatchedItem("light");
    // The second call finds the item already watched and raises no event.
    Inventory.AddWatchedItem("light");
    EXPECT_EQ(watched, "light ");
    EXPECT_FALSE(Inventory.IsAnyBallNew());
    EXPECT_TRUE(Inventory.IsAnyGearNew());

    // The arsenal is not sent again. The new templates alone make the inventory count anew, and
    // with two levels "plain" is now included.
    ReceiveTemplates(/*levelsOfPlainBall=*/2); // This is a later sign-in.
    EXPECT_EQ(Inventory.OwnedBalls(), 3);
}

TEST_F(PlayerInventoryTest, KnowsWhatCanBeUpgraded)
{
    ReceiveTemplates();
    // The template of "light" has 10 levels, so at level 10 even 100 cards make no upgrade ready.
    const struct {
        const char* Name;
        int32_t Level;
        uint32_t Cards;
        bool IsReady;
    } cases[] = {
        {"a card is missing", 1, CARDS_FOR_A_LEVEL - 1, false},
        {"all cards are there", 1, CARDS_FOR_A_LEVEL, true},
        {"the last level", 10, 100, false},
    };
    for (const auto& [name, level, cards, isReady] : cases) {
        SCOPED_TRACE(name);
        Model->Arsenal = {Owned<BallItem>("light", EntityType::Ball, level, cards)};
        Data.UpdateComponents({Model});
        EXPECT_EQ(Inventory.IsAnyBallReadyForUpgrade(), isReady);
        EXPECT_FALSE(Inventory.IsAnyGearReadyForUpgrade());
    }
}

TEST_F(PlayerInventoryTest, CountsAnItemOfAnotherKindThanItsTemplateForNothing)
{
    const auto booster = std::make_shared<ConsumableItem>();
    booster->TemplateId = "heavy";
    // Takes the place of the ball on the rack, while the template of "heavy" still describes a
    // ball. The item is then left out, so the power is 0 instead of 8.
    Model->Arsenal[0] = booster;
    ReceiveTemplates();
    Data.UpdateComponents({Model});
    EXPECT_EQ(Data.PlayerItemStats().PowerStat().Get(), 0);
    EXPECT_FALSE(Inventory.IsAnyBallReadyForUpgrade());
    EXPECT_EQ(Inventory.OwnedBalls(), 1) << "the light one";
    EXPECT_NE(Log.Text().find("The item heavy is of another kind than its template"), std::string::npos);
}

TEST_F(PlayerInventoryTest, PutsTheUpgradedItemInItsPlace)
{
    ReceiveTemplates();
    Data.UpdateComponents({Model});
    uint64_t silverSeen = 0;
    // Reads the silver at the moment the event is raised, which shows whether the wallet was
    // changed before the inventory was told.
    Inventory.OnInventoryUpdated.Add([&] { silverSeen = Data.CurrenrySilver().Get(); });
    const auto upgraded = Owned<BallItem>("heavy", EntityType::Ball, 2);
    Data.UpgradeItem(40, 1, upgraded);
    EXPECT_EQ(silverSeen, 40u) << "the price is paid first";
    // The new object replaces the old one with the same TemplateId: it leads the entities, stands
    // last in the arsenal, and the number of items stays 5.
    EXPECT_EQ(Inventory.GetEntities().front(), upgraded);
    EXPECT_EQ(Inventory.Arsenal().back(), upgraded);
    EXPECT_EQ(Inventory.Arsenal().size(), 5u);

    const auto casted = Inventory.GetCastedInventoryItem<BallItem, BallTemplate>("heavy");
    ASSERT_TRUE(casted);
    EXPECT_EQ(casted->Entity->Level, 2);
    // The id exists but names a ball, so asking for gloves gives nothing. The extra parentheses
    // keep the comma between the template arguments from splitting the macro's argument.
    EXPECT_FALSE((Inventory.GetCastedInventoryItem<GlovesItem, GlovesTemplate>("heavy")));
    // "plain" is included here, although OwnedBalls() leaves out items with a single level.
    EXPECT_EQ((Inventory.GetCastedInvetoryItemsForType<BallItem, BallTemplate>(EntityType::Ball).size()), 3u);
    EXPECT_EQ(Inventory.GetCastedEntitiesForType<GlovesItem>(EntityType::Gloves).size(), 2u);
}

TEST_F(PlayerInventoryTest, AddsUpTheStatsOfWhatIsInUse)
{
    Data.UpdateComponents({Model});
    ReceiveTemplates();
    const PlayerItemStats& stats = Data.PlayerItemStats();
    EXPECT_EQ(stats.PowerStat().Get(), 8) << "whole kilograms of each ball";

    const auto preset = std::make_shared<ArsenalPreset>();
    preset->Entities = {"worn", "worn", "worn", "worn", "worn", "not owned"};
    // The first argument is the index of the preset in use. The empty entry at 0 does no harm.
    Data.SetArsenalPresets(1, {nullptr, preset});
    // Five times 30 gives 150, since a repeated item counts each time. The id that is not owned
    // adds nothing.
    EXPECT_EQ(stats.AccuracyStat().Get(), 150);
    // Accuracy goes into the total as 100 and Loft as 5 times 7. The power of 8 is not part of it.
    EXPECT_EQ(stats.TotalStats().Get(), 100 + 35) << "no stat counts for more than a hundred";

    const auto rack = std::make_shared<RackspotPreset>();
    rack->Entities = {"heavy", "light"};
    Data.SetRackspotPreset(rack);
    // 8.9 and 7.9 are cut to 8 and 7 before they are added; the sum of the weights, 16.8, would
    // have given 16.
    EXPECT_EQ(stats.PowerStat().Get(), 15);
    Data.SetRackspotPreset(nullptr);
    EXPECT_EQ(Inventory.Rackspot(), rack) << "an answer without a rack tells nothing";
}
