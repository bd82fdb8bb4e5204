#include <algorithm>
#include <array>
#include <map>
#include <set>

#include <gtest/gtest.h>

#include "local_server/Items.h"
#include "local_server/Rivals.h"
#include "tests/local_server/ServedPlayer.h"

using namespace LocalServer;

namespace {

/// Checks that the game is worth playing and saving for. `bench/local_server/Economy.cpp` prints the figures.
class EconomyTest : public testing::Test, protected ServedPlayer {
protected:
    const Json& Rooms() const { return Data.Config("RoomsConfig")["RoomsGame"]; }
    int64_t Has(const char* currency) const { return Owner.See("PlayerSharedWallet")[currency]; }
};

} // namespace

TEST_F(EconomyTest, EachTourIsWorthMoreThanTheOneBefore)
{
    // The worth of a room to somebody who wins every second match, without what the followers bring.
    const auto worthOf = [](const Json& room) {
        const auto of = [&](const char* member) { return room[member].get<int>(); };
        return std::array{of("WinSilver") - 2 * of("BuyInSilver"), of("WinRating") - of("LooseRating"),
                          of("WinRewardPoins") + of("LooseRewardPoints"), of("BuyInSilver"), of("EnterRating")};
    };
    for (size_t i = 1; i < Rooms().size(); ++i) {
        SCOPED_TRACE(Rooms()[i]["RoomId"]);
        const auto before = worthOf(Rooms()[i - 1]), now = worthOf(Rooms()[i]);
        EXPECT_GE(now[0], before[0]);
        for (size_t part = 1; part < now.size(); ++part)
            EXPECT_GT(now[part], before[part]) << part;
    }
    for (const Json& item : Data.Config("BuyInReturnConfig")["BuyInReturnItems"])
        EXPECT_EQ(2 * item["ReturnValue"].get<int>(), Find(Rooms(), "RoomId", item["RoomId"])["BuyInSilver"]);
}

TEST_F(EconomyTest, NobodyMeetsBeginnersWhereMuchIsWon)
{
    for (const int rating : {0, 9000})
        for (const int room : {1, 12}) {
            ServedPlayer player;
            Begin(player.Served, /*isNewcomer=*/false);
            player.Owner.Change("PlayerSharedRooms")["UnlockedRooms"] = {room};
            player.Owner.Change("PlayerSharedInfo")["Rating"] = rating;
            const Json answer = player.Ask(MatchAnswers(), "StartMatchRequest", {{"RoomID", room}});
            const int lowest =
                std::max(rating, (2 * rating + Find(Rooms(), "RoomId", room)["EnterRating"].get<int>()) / 3);
            EXPECT_GE(answer["OpponentPlayerData"]["Rating"], lowest) << rating << " in tour " << room;
            EXPECT_LE(answer["OpponentPlayerData"]["Rating"], lowest + 30) << rating << " in tour " << room;
        }
}

TEST_F(EconomyTest, AllRivalsComeByBeforeOneReturnsWithTheSameFace)
{
    Begin(Served, /*isNewcomer=*/false);
    Served.PlayRival = [](const auto&, const auto&, auto&) { };
    std::map<std::string, Json> faces;
    const size_t names = Data.Config("ReplayGameOptions")["FallbackReplays"]["Bots"].size();
    for (size_t match = 0; match < 2 * names; ++match) {
        Owner.Change("PlayerSharedWallet")["Silver"] = 1000;
        Owner.Match = nullptr;
        const Json rival = Ask(MatchAnswers(), "StartMatchRequest", {{"RoomID", 1}})["OpponentPlayerData"];
        const auto [known, isNew] = faces.emplace(rival["Nick"], rival["Avatar"]);
        EXPECT_EQ(isNew, match < names) << known->first << " in match " << match;
        EXPECT_EQ(known->second, rival["Avatar"]) << known->first;
    }
}

TEST_F(EconomyTest, TheJournalTellsOfDeedsThatTheProfileHolds)
{
    const std::map<std::string, const char*> stats{{"achievement_Strikes", "TotalStrikes"},
                                                   {"achievement_Spares", "TotalSpares"},
                                                   {"achievement_GamesWon", "TotalWins"},
                                                   {"achievement_Pins", "DownedPins"},
                                                   {"achievement_WinStreak", "LongestWinStreak"}};
    const Json& achievements = Data.Config("GlobalAchievementsConfig")["AchievementTemplates"];
    Begin(Served, /*isNewcomer=*/false);
    for (int day = 0; day < 40; ++day, Served.Now += DAY) {
        const Json feed = Ask(ProgressAnswers(), "GetProfileFeedRequest")["Feed"];
        EXPECT_EQ(feed.size(), stats.size());
        for (const Json& news : feed) {
            const Json& target =
                Find(achievements, "Id", news["AchievementId"])["Condition"]["AchivementTargetCounter"];
            EXPECT_GE(news["Profile"]["Stat"][stats.at(news["AchievementId"])], target)
                << news["AchievementId"] << " of " << news["Profile"]["Nick"];
        }
    }
}

TEST_F(EconomyTest, ABoosterCostsTheSameBeforeAMatchAndInTheShop)
{
    const Json& packs = Data.Config("ShopItemsConfig")["ConsumableBoostersShop"]["BoosterPacks"];
    for (const Json& offer : Data.Config("ConsumableBoostersConfig")["ConsumablePrematch"])
        EXPECT_EQ(offer["GoldCost"], Find(packs, "TemplateId", offer["Id"])["GoldCost"]) << offer["Id"];
}

TEST_F(EconomyTest, ATowersLastChanceCostsWhatThePhoneKnows)
{
    Owner.Change("PlayerSharedWallet")["Gold"] = 50;
    Owner.Notes()["SaveProgressCost"] = 7;
    Served.KnowsPrices = false;
    EXPECT_EQ(Ask(ProgressAnswers(), "PurchaseSaveProgressRequest"), Json({{"Saved", true}}));
    EXPECT_EQ(Has("Gold"), 43);
}

TEST_F(EconomyTest, ThePaidWheelTakesMoreGoldThanItGives)
{
    const Json& wheel = Data.Config("WheelOfFortuneConfig")["PaidSpinner"];
    for (const Json& place : wheel["ItemsDropTable"]) {
        double gold = 0.0, weights = 0.0;
        for (const Json& prize : place["ItemsDropTable"]) {
            const Json& record = Record(prize["EntityId"]);
            const double weight = prize["Weight"];
            gold += weight * (record.value("GoldAmount", 0) * prize["Count"].get<int>() + record.value("MaxGold", 0));
            weights += weight;
        }
        EXPECT_LT(gold / weights, wheel["GoldPrice"].get<double>() / 3) << "tour " << place["Room"];
    }
}

TEST_F(EconomyTest, MoreSilverIsNeverCheaper)
{
    int64_t paid = 0;
    for (const int silver : {1, 99, 100, 5000, 9999, 10000, 100000, 1000000}) {
        Owner.Change("PlayerSharedWallet")["Gold"] = 100000;
        Ask(ItemAnswers(), "BuySilverForGoldRequest", {{"RequiredSilver", silver}});
        EXPECT_GE(100000 - Has("Gold"), paid) << silver;
        paid = 100000 - Has("Gold");
    }
}

TEST_F(EconomyTest, LargerBoxesHoldAtLeastAsMuchForTheirGold)
{
    for (const Json& room : Data.Config("ShopItemsConfig")["ChestShop"]) {
        std::map<std::string, double> before;
        for (const Json& offer : room["Chests"]) {
            const Json& box = Record(offer["TemplateId"]);
            std::map<std::string, double> held;
            for (const char* currency : {"MinSilver", "MaxSilver", "MaxGold"})
                held[currency] = box[currency];
            for (const Json& cards : box["RarityCards"])
                held[cards["Rarity"]] = cards["Value"];
            for (auto& [what, amount] : held) {
                amount /= offer["GoldCost"].get<double>();
                EXPECT_GE(amount, before[what]) << what << " in " << box["Id"];
            }
            before = held;
        }
    }
}

TEST_F(EconomyTest, NoDayOfTheCalendarIsBoughtForLessGoldThanItHolds)
{
    Begin(Served, /*isNewcomer=*/false);
    for (const Json& day : Data.Config("RewardsCalendarConfig")["Rewards"]) {
        Owner.Change("PlayerSharedWallet")["Gold"] = 1000;
        Ask(EventAnswers(), "BuyAdCalendarRewardRequest");
        EXPECT_LE(Has("Gold"), 1000) << day["Day"];
        Served.Now += DAY;
    }
}

TEST_F(EconomyTest, SellsNoMoreLevelsOfTheSeasonThanAreLeft)
{
    Begin(Served, /*isNewcomer=*/false);
    const Json& levels = Data.Config("RewardLevelConfig")["RewardLevelTemplates"];
    for (const int left : {0, 2, 5}) {
        const Json& reached = levels.at(levels.size() - 1 - static_cast<size_t>(left));
        const Json& season = Owner.See("PlayerSharedRewardLine")["CurrentSeason"];
        AddRewardPoints(Served, reached["RewardPoints"].get<int>() - season["RewardPoints"].get<int>());
        for (const Json& tier : Data.Config("RewardLevelConfig")["SeasonPassLevelUnlockTiers"]) {
            const Player before = Owner;
            const bool isSold = [&] {
                try {
                    Ask(ProgressAnswers(), "BuyRewardLevelsRequest", {{"Tier", tier["Tier"]}});
                    return true;
                } catch (const Refusal&) {
                    return false;
                }
            }();
            EXPECT_EQ(isSold, tier["LevelsCount"] <= left) << tier["LevelsCount"] << " of " << left;
            Owner = before;
        }
    }
}

TEST_F(EconomyTest, OneVictoryAWeekLiftsNobodyAboveTheSecondLeague)
{
    Served.Now = MONDAY;
    Begin(Served, /*isNewcomer=*/false);
    Json info = Owner.See("PlayerSharedLeagues")["CurrentLeagueInfo"];
    info["SoftCount"] = Rooms().back()["WinSilver"].get<int>() + Rooms().back()["BuyInSilver"].get<int>() / 4;
    for (const Json& league : Data.Config("LeaguesConfig")["LeagueDescriptions"]) {
        if (league["Order"] == 1)
            continue;
        int risen = 0;
        constexpr int WEEKS = 20;
        for (int week = 0; week < WEEKS; ++week) {
            info["LeagueId"] = league["Id"];
            info["VersionInfo"]["Version"] = week;
            Served.Now = info["VersionInfo"]["ExpireTimestamp"];
            const int place = PlaceInLeague(Served, info);
            EXPECT_GT(place, 1) << league["Id"];
            risen += place <= league["PromotionRange"];
        }
        EXPECT_LE(risen, WEEKS / 10) << league["Id"];
    }
}

TEST_F(EconomyTest, NobodyBuysOrFindsCardsThatAreGoodForNothing)
{
    Owner.Change("PlayerSharedRooms")["LastUnlockedRoomId"] = 12;
    CompleteArsenal();
    const auto offers = [&]() -> const Json& {
        Owner.Change("PlayerSharedRecommendations") = {{"ExpireTimestamp", 0}};
        RenewRecommendations(Served);
        return Owner.See("PlayerSharedRecommendations")["CurrentRotation"];
    };
    Owner.Put({{"$type", "PlayerSharedRecommendations"}});
    EXPECT_TRUE(offers().empty()) << offers();
    const int64_t before = Has("Silver");
    const Json full = Give(Served, "shop_big_chest_room_12");
    for (const auto& [id, count] : full["Items"].items())
        EXPECT_FALSE(Record(id).contains("LevelParams")) << id;
    EXPECT_GT(full["Silver"], Record("shop_big_chest_room_12")["MaxSilver"]) << "cards are paid for";
    EXPECT_EQ(Has("Silver") - before, full["Silver"]);

    Json& lacking = Find(Owner.Change("PlayerSharedInventory")["Arsenal"], "TemplateId", "power_2");
    lacking["Level"] = 9;
    lacking["CardsCount"] = 87;
    ASSERT_EQ(offers().size(), 1u);
    EXPECT_EQ(offers()[0]["EntityId"], "power_2");
    EXPECT_EQ(offers()[0]["Count"], 3) << "no more than the last level needs";
    EXPECT_EQ(Give(Served, "shop_big_chest_room_12")["Items"]["power_2"], 3);
    EXPECT_EQ(Owner.See("PlayerSharedRecommendations")["CurrentRotation"][0]["Count"], 0) << "the box held the last";
}

TEST_F(EconomyTest, NoPrizeIsACardThatIsGoodForNothing)
{
    Served.Now = MONDAY;
    Begin(Served, /*isNewcomer=*/false);
    CompleteArsenal();
    Owner.Change("PlayerSharedRooms")["LastUnlockedRoomId"] = 12;
    Owner.Change("PlayerSharedWheelOfFortuneTickets")["PaidTicket"]["Count"] = 100;
    const Json arsenal = Owner.See("PlayerSharedInventory")["Arsenal"];
    for (int spin = 0; spin < 100; ++spin)
        Ask(EventAnswers(), "SpinSpinnerRequest");
    for (size_t day = 0; day < Data.Config("RewardsCalendarConfig")["Rewards"].size(); ++day, Served.Now += DAY)
        Ask(EventAnswers(), "ClaimFreeCalendarRewardRequest");
    AddRewardPoints(Served, 1'000'000);
    const Json season = Owner.See("PlayerSharedRewardLine")["CurrentSeason"];
    for (const Json& level : season["RewardLine"])
        Ask(ProgressAnswers(), "GetSeasonPassRewardRequest",
            {{"SeasonId", season["Id"]}, {"RewardLevel", level["RewardLevel"]}, {"RewardLineType", "Free"}});
    EXPECT_EQ(Owner.See("PlayerSharedInventory")["Arsenal"], arsenal);

    Json& lacking = Find(Owner.Change("PlayerSharedInventory")["Arsenal"], "TemplateId", "power_2");
    lacking["Level"] = 9;
    lacking["CardsCount"] = 87;
    const int64_t before = Has("Silver");
    const Json prize = Give(Served, "power_2", 5);
    EXPECT_EQ(prize["Items"], Json({{"power_2", 3}}));
    EXPECT_EQ(prize["Silver"], 200);
    EXPECT_EQ(Has("Silver") - before, 200);
}

TEST_F(EconomyTest, AnEndedSeasonTellsWhatHasComeOfIt)
{
    Served.Now = MONDAY;
    Begin(Served, /*isNewcomer=*/false);
    CompleteArsenal();
    Json& lacking = Find(Owner.Change("PlayerSharedInventory")["Arsenal"], "TemplateId", "power_2");
    lacking["Level"] = 9;
    lacking["CardsCount"] = 87;
    Json& season = Owner.Change("PlayerSharedRewardLine")["CurrentSeason"];
    Json& line = season["RewardLine"];
    line.erase(line.begin() + 2, line.end());
    line[0]["FreeRewardSlot"] = {{"Status", "NotReceived"}, {"RewardEnitityId", "power_2"}, {"RewardCount", 5}};
    line[1]["FreeRewardSlot"] = {{"Status", "NotReceived"}, {"RewardEnitityId", "power_1"}, {"RewardCount", 5}};
    Served.Now = season["ExpireTimestamp"].get<int64_t>() + 1;
    const int64_t before = Has("Silver");
    Renew(Served);

    const Json told = Owner.See("PlayerSharedRewardLine")["PreviousSeason"]["RewardLine"];
    ASSERT_EQ(told.size(), 3u) << told;
    EXPECT_EQ(told[0]["FreeRewardSlot"]["RewardCount"], 3) << "the cards that the last level lacked";
    EXPECT_EQ(told[1]["FreeRewardSlot"]["Status"], "Received");
    EXPECT_EQ(told[2]["FreeRewardSlot"]["RewardEnitityId"], "silver_coin");
    EXPECT_EQ(told[2]["FreeRewardSlot"]["RewardCount"], Has("Silver") - before);
    EXPECT_GT(Has("Silver"), before);
}

TEST_F(EconomyTest, AnUpdateOfTheGameTakesNoLevelOfTheSeasonAway)
{
    Begin(Served, /*isNewcomer=*/false);
    Json& season = Owner.Change("PlayerSharedRewardLine")["CurrentSeason"];
    season["Level"] = 9;
    season["RewardPoints"] = 1; // Levels cost more now.
    Renew(Served);
    AddRewardPoints(Served, 1);
    EXPECT_EQ(Owner.See("PlayerSharedRewardLine")["CurrentSeason"]["Level"], 9);
}

TEST_F(EconomyTest, ASeasonThatADeveloperEndsLeavesItsRewards)
{
    Served.Now = MONDAY;
    Begin(Served, /*isNewcomer=*/false);
    Owner.Change("PlayerSharedRewardLine")["CurrentSeason"]["RewardLine"][0]["FreeRewardSlot"] = {
        {"Status", "NotReceived"}, {"RewardEnitityId", "silver_coin"}, {"RewardCount", 70}};
    const int64_t before = Has("Silver");
    Ask(CheatAnswers(), "CheatRewardLineSeasonRequest", {{"SeasonId", "season_2"}});
    EXPECT_EQ(Has("Silver"), before + 70);
    EXPECT_EQ(Owner.See("PlayerSharedRewardLine")["CurrentSeason"]["Id"], "season_2");
}

TEST_F(EconomyTest, BoxesOpenInTimeThoughTheClockWasSetBack)
{
    Served.Now = MONDAY;
    Begin(Served, /*isNewcomer=*/false);
    const Json won = AddWinChest(Served, "Common", /*room=*/1);
    const Json request{{"WinChestId", won["Id"]}};
    Ask(ItemAnswers(), "StartWinChestUnlockRequest", request);
    Ask(ItemAnswers(), "GetMainMenuChestRequest");
    Served.Now -= DAY;
    Renew(Served);
    Served.Now += won["UnlockTimeInSeconds"].get<int64_t>();
    EXPECT_NO_THROW(Ask(ItemAnswers(), "ClaimWinChestRewardRequest", request));
    EXPECT_NO_THROW(Ask(ItemAnswers(), "ClaimMainMenuChestRewardRequest"));
}

TEST_F(EconomyTest, AClockThatWasWrongCostsNoDay)
{
    constexpr int NEVER = 0, DAYS = 35;
    Answers answers = EventAnswers();
    answers.merge(ProgressAnswers());
    // Gives how often each request was granted in these days, and the number of quests.
    const auto play = [&answers](int daysWrong) {
        ServedPlayer player;
        std::map<std::string, int> granted;
        std::set<Json> quests;
        const auto visit = [&](int day) {
            player.Served.Now = MONDAY + day * DAY;
            Renew(player.Served);
            EXPECT_LE(player.Owner.See("PlayerSharedFameInfo")["GoldInfo"]["LastGainedTimestamp"], player.Served.Now)
                << "phones would not offer the gold of the day";
            for (const char* request : {"SpinSpinnerRequest", "ClaimFreeCalendarRewardRequest", "StartLavaEventRequest",
                                        "ClaimDonateDailyRewardRequest", "GainDailyPVEGoldRequest"})
                try {
                    player.Ask(answers, request);
                    ++granted[request];
                } catch (const Refusal&) {
                }
            for (const Json& quest : player.Owner.See("PlayerSharedQuests")["Quests"])
                quests.insert(quest["Id"]);
        };
        player.Served.Now = MONDAY;
        Begin(player.Served, /*isNewcomer=*/false);
        if (daysWrong != NEVER)
            visit(daysWrong);
        granted.clear();
        quests.clear();
        for (int day = 0; day < DAYS; ++day)
            visit(day);
        granted["quests"] = static_cast<int>(quests.size());
        return granted;
    };
    const auto usual = play(NEVER);
    EXPECT_EQ(usual.at("SpinSpinnerRequest"), DAYS);
    for (const int daysWrong : {3, 400, -400})
        EXPECT_EQ(play(daysWrong), usual) << daysWrong;
}

TEST_F(EconomyTest, AClockThatHasLostTheTimeEndsNothing)
{
    constexpr int64_t YEAR_2000 = 946684800;
    Served.Now = MONDAY;
    Begin(Served, /*isNewcomer=*/false);
    AddRewardPoints(Served, 3000);
    AddLeagueSilver(Served, 500);
    Count(Served, "Pins", 10);
    const Json before = Owner.State();
    for (const int64_t now : {YEAR_2000, MONDAY}) {
        Served.Now = now;
        Renew(Served);
    }
    EXPECT_EQ(Owner.State(), before) << "of the season, the league, the quests and all else";
}

TEST_F(EconomyTest, TheWheelStopsWhereItsWeightsLeadIt)
{
    GameData data("local_server/data");
    Json& wheel = const_cast<Json&>(data.Config("WheelOfFortuneConfig"))["FreeSpinner"];
    for (Json& prize : wheel["ItemsDropTable"][0]["ItemsDropTable"])
        prize["Weight"] = prize["EntityId"] == "gold_pack_tier1" ? 1 : 0;
    Call call{data, Owner, Request, MONDAY, TimeWarp, Random, /*Events=*/true, /*SeasonPass=*/false, {}};
    for (int day = 0; day < 20; ++day, call.Now += DAY)
        EXPECT_EQ(EventAnswers().at("SpinSpinnerRequest")(call)["Reward"]["TemplateId"], "gold_pack_tier1");
}
