#include "local_server/Boxes.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include <gtest/gtest.h>

#include "local_server/Items.h"
#include "tests/local_server/ServedPlayer.h"

using namespace LocalServer;

namespace {

class BoxesTest : public testing::Test, protected ServedPlayer {
protected:
    int CardsOf(const Json& items, const Json& rarity) const
    {
        int cards = 0;
        for (const auto& [id, count] : items.items())
            if (Record(id).value("Rarity", Json()) == rarity && Record(id).contains("LevelParams"))
                cards += count.get<int>();
        return cards;
    }
    /// The mean number of cards, and the shares of boxes with a card that is new to the player and with a booster.
    struct Shares {
        double Cards = 0.0, New = 0.0, Boosters = 0.0;
    };
    Shares Open(const std::string& box, int times)
    {
        Shares shares;
        for (int i = 0; i < times; ++i) {
            bool isNew = false, isBooster = false;
            const Json items = DrawBox(Served, Record(box));
            for (const auto& [id, count] : items.items()) {
                isNew |= IsNewCard(Served, id);
                const bool isCard = Record(id).contains("LevelParams");
                isBooster |= !isCard;
                shares.Cards += isCard ? count.get<double>() / times : 0.0;
            }
            shares.New += isNew ? 1.0 / times : 0.0;
            shares.Boosters += isBooster ? 1.0 / times : 0.0;
        }
        return shares;
    }
};

} // namespace

TEST_F(BoxesTest, HoldWhatTheirWindowsSay)
{
    for (const Json& group : Data.Config("ChestGroupTemplateConfig")["ChestGroupTemplates"])
        for (const Json& place : group["ChestsInRooms"]) {
            const Json& box = Record(place["ChestId"]);
            SCOPED_TRACE(box["Id"]);
            for (int i = 0; i < 10; ++i) {
                const Json items = DrawBox(Served, box);
                for (const Json& cards : box["RarityCards"])
                    ASSERT_EQ(CardsOf(items, cards["Rarity"]), cards["Value"]) << items;
                for (const auto& [id, count] : items.items())
                    ASSERT_LE(Record(id).value("CardRoomTypeId", 0), place["RoomId"]) << id;
            }
        }
}

TEST_F(BoxesTest, PacksAndTheWheelGiveNothingFromLaterTours)
{
    const auto tourOf = [&](const std::string& item) { return Record(item).value("CardRoomTypeId", 0); };
    const Json& wheel = Data.Config("WheelOfFortuneConfig");
    for (const char* spinner : {"FreeSpinner", "PaidSpinner"})
        for (const Json& place : wheel[spinner]["ItemsDropTable"])
            for (const Json& prize : place["ItemsDropTable"])
                EXPECT_LE(tourOf(prize["EntityId"]), place["Room"]) << prize;

    const Json& packs = Data.Config("CardPackTemplateConfig")["CardPacks"];
    const int earliest[] = {1, 3, 5}; // These are the first tours with common, rare and epic balls.
    ASSERT_EQ(packs.size(), std::size(earliest));
    for (const int reached : {1, 4, 12})
        for (size_t i = 0; i < packs.size(); ++i)
            for (int times = 0; times < 20; ++times) {
                Owner.Change("PlayerSharedRooms")["LastUnlockedRoomId"] = reached;
                const Json items = DrawCardPack(Served, packs[i]);
                ASSERT_EQ(CardsOf(items, packs[i]["Rarity"]), packs[i]["RarityCards"][0]["Value"]) << items;
                for (const auto& [id, count] : items.items())
                    ASSERT_LE(tourOf(id), std::max(reached, earliest[i])) << id;
            }
}

TEST_F(BoxesTest, TwoPacksOfSilverTellOfBoth)
{
    const auto silver = [&] { return Owner.See("PlayerSharedWallet")["Silver"].get<int64_t>(); };
    const int64_t before = silver();
    const Json pack = Give(Served, "silver_pack_tier1", 2);
    EXPECT_EQ(pack["SilverAmount"], silver() - before);
}

TEST_F(BoxesTest, HoldMoreWithASponsorAndInAHigherLeague)
{
    const char* box = "shop_medium_chest_room_12";
    constexpr double CARDS = 19.0; ///< The cards in this box.
    Json& arsenal = Owner.Change("PlayerSharedInventory")["Arsenal"];
    for (const Json& row : Record(box)["RarityDropTable"])
        if (!row["EntityId"].get<std::string>().ends_with("_2"))
            arsenal.push_back({{"TemplateId", row["EntityId"]}, {"Level", 1}, {"CardsCount", 0}});
    const Shares plain = Open(box, 2000);
    EXPECT_DOUBLE_EQ(std::round(plain.Cards * 1000), 1000 * CARDS);
    EXPECT_NEAR(plain.New, 0.3, 0.03);
    EXPECT_NEAR(plain.Boosters, 0.1, 0.02);

    Owner.Put({{"$type", "PlayerSharedFameInfo"},
               // This sponsor adds a quarter to both.
               {"Progress", {{{"FameLevel", 10}, {"SelectedSponsor", "sponsor_30"}}}}});
    const Shares signedUp = Open(box, 2000);
    EXPECT_NEAR(signedUp.Cards, 1.25 * CARDS, 0.1);
    EXPECT_NEAR(signedUp.New, 0.55, 0.03);

    const Json& best = Data.Config("LeaguesConfig")["LeagueDescriptions"].back();
    Owner.Put({{"$type", "PlayerSharedLeagues"}, {"CurrentLeagueInfo", {{"LeagueId", best["Id"]}}}});
    EXPECT_NEAR(Open(box, 2000).Cards, CARDS * (1.25 + best["CardsMultiplyer"].get<double>()), 0.1);
}
