/*
 * Checks the figures an item card derives from a template and the player's own item. The helpers
 * make both under one id, with level values that are plain multiples of the level, so that an
 * expected figure shows which level it was read from. The tests go from matching pairs to
 * templates without levels, items of another kind, levels beyond the template's, and copies made
 * after an upgrade.
 */
#include "screens/arsenal/ItemCardData.h"

#include <gtest/gtest.h>

#include "engine/scene/World.h"
#include "model/entities/ChestTemplates.h"
#include "tests/foundation/TestLog.h"

using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;
using UISystem::ItemCardData;

namespace {

/// Makes a template whose levels each cost their number times 1000 silver and 10 cards, and are worth their number
/// times 100.
template <class Template>
std::shared_ptr<Template> Kind(int levels)
{
    const auto kind = std::make_shared<Template>();
    kind->Id = "kind";
    kind->CardRoomTypeId = 4;
    for (int level = 1; level <= levels; ++level) {
        auto& param = kind->LevelParams.emplace_back();
        param.Level = level;
        param.UpgradeCards = static_cast<uint32_t>(level * 10);
        param.UpgradeSilver = static_cast<uint32_t>(level * 1000);
        param.EquipRate = static_cast<uint32_t>(level * 100);
        param.Charisma = level;
    }
    return kind;
}

// Makes the player's side of a card. The template id is the one Kind gives, and the level is not
// checked against the template, which lets a test ask for a level that does not exist.
template <class Item>
std::shared_ptr<Item> Owned(int level, uint32_t cards)
{
    const auto item = std::make_shared<Item>();
    item->TemplateId = "kind";
    item->Level = level;
    item->CardsCount = cards;
    return item;
}

class ItemCardDataTest : public testing::Test {
protected:
    // Log is declared before World, so it is there first and outlives it.
    TestLog Log;
    Engine::World World;
};

} // namespace

TEST_F(ItemCardDataTest, TellsTheNextLevelsPriceAndGain)
{
    struct Case {
        const char* Name;
        int Levels, Level; ///< A level of 0 stands for an item that is not owned.
        uint32_t Cards;
        int Current, Max, CardsNeeded;
        uint64_t Cost, Rate, Gain, MaxRate;
        bool IsReady;
    };
    // Price and gain come from the level after the current one: at level 3 that is level 4, with
    // 40 cards, 4000 silver and 400 - 300 = 100 of gain. At the last level the price stays that of
    // the level itself, the gain is 0, and no number of cards makes the card ready. An item that
    // is not owned counts as level 1, so its price is that of level 2.
    const Case cases[] = {
        {"half way", 5, 3, 39, 3, 5, 40, 4000, 300, 100, 500, false},
        {"with enough cards", 5, 3, 40, 3, 5, 40, 4000, 300, 100, 500, true},
        {"at the end", 5, 5, 99, 5, 5, 50, 5000, 500, 0, 500, false},
        {"not owned", 5, 0, 0, 1, 5, 20, 2000, 100, 100, 500, false},
        {"of one level", 1, 1, 20, 1, 1, 10, 1000, 100, 0, 100, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        const ItemCardData card(Kind<BallTemplate>(c.Levels), c.Level ? Owned<BallItem>(c.Level, c.Cards) : nullptr,
                                "red");
        EXPECT_EQ(card.IsItemOwned, c.Level != 0);
        EXPECT_EQ(card.CurrentLevel, c.Current);
        EXPECT_EQ(card.MaxLevel, c.Max);
        EXPECT_EQ(card.CardToUpgrade, c.CardsNeeded);
        EXPECT_EQ(card.UpgradeCost, c.Cost);
        EXPECT_EQ(card.EquipRate, c.Rate);
        EXPECT_EQ(card.UpdateEquipRate, c.Gain);
        EXPECT_EQ(card.MaxLvlEquipRate, c.MaxRate);
        EXPECT_EQ(card.IsReadyToUpgrade(), c.IsReady);
        EXPECT_EQ(card.IsBeginnerItem(), c.Levels == 1);
        EXPECT_EQ(card.UnlockLevel, 4);
        EXPECT_EQ(card.IconPath, "Assets/AssetBundles/Textures/Items/Balls/ItmIcons/red.png");
    }
}

TEST_F(ItemCardDataTest, WhatHasNoLevelsOnlyHasAPicture)
{
    // The owned item is left out of account here: a chest has no levels, so the card says it is
    // not owned although an item was given.
    const ItemCardData chest(std::make_shared<ChestTemplate>(), Owned<BallItem>(3, 3), "win");
    EXPECT_EQ(chest.IconPath, "Assets/AssetBundles/Textures/Items/Chests/ItmIcons/win.png");
    EXPECT_FALSE(chest.IsItemOwned);
    EXPECT_TRUE(chest.IsBeginnerItem());
    EXPECT_TRUE(chest.IsMaxLevel());

    // For this template not even the given icon name leads to a path.
    const ItemCardData card(std::make_shared<CardTemplate>(), nullptr, "any");
    EXPECT_TRUE(card.IconPath.empty());
}

TEST_F(ItemCardDataTest, AnItemOfAnotherKindIsReportedAndShowsNoLevel)
{
    // The item still counts as owned, but its level 3 and the template's 5 levels are both dropped
    // for 1.
    const ItemCardData card(Kind<CharacterTemplate>(5), Owned<GlovesItem>(3, 3));
    EXPECT_TRUE(card.IsItemOwned);
    EXPECT_EQ(card.CurrentLevel, 1);
    EXPECT_EQ(card.MaxLevel, 1);
    EXPECT_NE(Log.Text().find("!!!!!!!!!! kind"), std::string::npos) << Log.Text();

    // An item whose level the templates do not know is reported too.
    const ItemCardData lost(Kind<GlovesTemplate>(5), Owned<GlovesItem>(8, 0));
    EXPECT_EQ(lost.UpgradeCost, 0u);
    EXPECT_NE(Log.Text().find("level 8"), std::string::npos) << Log.Text();
}

TEST_F(ItemCardDataTest, ACopyAfterAnUpgradeKeepsItsTexts)
{
    ItemCardData card(Kind<GlovesTemplate>(5), Owned<GlovesItem>(1, 20), "wool", /*isEquipped=*/true);
    card.Name = "gloves";
    card.CardIdForUpgrade = "card";
    card.AppearanceRoomId = 3;
    // The copy takes its level from the new item and its texts, icon and equipped mark from the
    // old card. The appearance room is not carried over and falls back to 0.
    const auto upgraded = card.CloneWith(Owned<GlovesItem>(2, 0));
    EXPECT_EQ(upgraded->CurrentLevel, 2);
    EXPECT_EQ(upgraded->Name, "gloves");
    EXPECT_EQ(upgraded->IconPath, card.IconPath);
    EXPECT_EQ(upgraded->CardIdForUpgrade, "card");
    EXPECT_TRUE(upgraded->IsEquipped);
    EXPECT_EQ(upgraded->AppearanceRoomId, 0);

    // At level 1 the next level costs 2000 silver and 20 cards, which the item has. The second
    // amount cannot make up for a missing silver piece.
    EXPECT_TRUE(card.IsEnoughToUpgrade(2000, 0));
    EXPECT_FALSE(card.IsEnoughToUpgrade(1999, 5000));
}
