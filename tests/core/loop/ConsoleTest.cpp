/*
 * Types lines into the client's console and checks what they cause. One test runs against the
 * local server and waits until it has seen the request that belongs to each command. The other
 * swaps in `SentMessages`, a router that swallows messages, to read the exact fields a line
 * produces and to see that malformed lines send nothing. Both need a `ClientRun` that has reached
 * the main menu, since the console belongs to the running client.
 */
#include "foundation/Console.h"

#include "core/data/GameParameters.h"
#include "core/data/PlayerData.h"
#include "foundation/Director.h"
#include "model/cheats/CheatMessages.h"
#include "model/season/SeasonPass.h"
#include "network/NetworkLayer.h"
#include "tests/core/loop/CoreLoopTest.h"

using namespace Shared::Messages;

namespace {

// Goes through the global `Director`, so a client must be running when this is called.
void Enter(const std::string& line) { Director::Instance().Console().HandleCommandExecution(line); }

/// Keeps what the client sends from the server.
class SentMessages final : public Network::INetworkRouter {
public:
    std::vector<Network::MessagePtr> All;

    bool RouteSendedMessage(const Network::MessagePtr& message) override
    {
        All.push_back(message);
        // True marks the message as handled here, so it does not go on to the server.
        return true;
    }
    bool RouteRecevedMessage(const Network::MessagePtr& /*message*/) override { return false; }
    void SetMatchModule(std::shared_ptr<Orvel::Match::IMatchModule> /*matchModule*/) override { }
    void SetNetworkReceiver(Network::INetworkReceiver* /*receiver*/) override { }
    Network::CustomNetworkMode CustomMode() const override { return Network::CustomNetworkMode::Debug; }

    /// What the line sends; null unless it is one message of this class.
    template <class Message>
    std::shared_ptr<Message> Of(const std::string& line)
    {
        // Clearing first ties the result to this line alone. Two messages give null just as none
        // does, so a command that sends twice is noticed.
        All.clear();
        Enter(line);
        return All.size() == 1 ? std::dynamic_pointer_cast<Message>(All.front()) : nullptr;
    }
};

/// With leagues and sponsors, which some commands change.
class ConsoleTest : public CoreLoopTest {
protected:
    ConsoleTest()
        : CoreLoopTest({.Events = true})
    {
    }
};

} // namespace

TEST_F(ConsoleTest, HasTheServerAnswerEachCommand)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    constexpr std::pair<const char*, const char*> COMMANDS[] = {
        {"AddRating 5", "CheatRatingRequest"},
        {"AddSilver 5", "CheatSilverRequest"},
        {"AddGold 5", "CheatGoldRequest"},
        {"AddFollowers 5", "CheatFollowersRequest"},
        {"AddChest 1", "CheatWinChestRequest"},
        {"AddSeasonPassPoints 5", "CheatRewardPointsRequest"},
        {"OfferTier ABCD", "CheatSpecialOffersTierRequest"},
        {"UpdateOfferCards", "CheatRecommendationsTimerRequest"},
        {"UpdateDailyQuests default", "CheatQuestsExpireRequest"},
        {"UpdateWeeklyQuests 1", "CheatQuestsExpireRequest"},
        {"AddLeagueSoftCheat 5", "AddLeagueSoftCheatRequest"},
        {"CheatFakeViews", "SendFakeProfileViewRequest"},
        {"CheatSeasonPass season_2", "CheatRewardLineSeasonRequest"},
        {"CheatFreeSpin", "CheatSkipFreeSpinTimerRequest"},
        {"CheatRemoveSponsor", "RemoveSponsorCheatRequest"},
        {"RandomizeProfileStats", "CheatRandomizeProfileRequest"},
        {"CheatFirstThrowConsumable 2", "CheatNextAdConsumableRequest"},
        {"CheatGlobalGameOrder 5", "CheatGlobalGameOrderRequest"},
        {"CheatRoomGameOrder 3:5", "CheatRoomGameOrderRequest"},
        {"CheatRefreshAdCinema", "CheatRefreshCinemaRequest"},
        {"CheatRefreshLavaEvent", "CheatResetLavaEventRequest"},
        {"AddWinBoosters 2", "CheatWinOnLooseConsumableRequest"},
        {"resetAds", "CheatResetAdPlacementsRequest"},
        {"adCalendarNextDay", "CheatCalendarNextDayRequest"},
        {"DonateDailyNextDay", "CheatDonateDailyDaySkipRequest"},
        {"CheatOffer offer_once", "CheatOfferRequest"},
        {"Cheat Full Upgrade ball", "CheatFullUpgradeRequest"},
        {"SetDateOfJoinToday", "CheatDateOfJoinRequest"},
        {"SetDateOfJoin 14.04.2024", "CheatDateOfJoinRequest"},
        {"ResetLastOfferTimer", "CheatLastOfferTimerRequest"},
        {"SetCustomLeague league_2", "SetLeagueCheatRequest"},
        {"WarpServerTime 00:00:01", "WarpTimeRequest"},
        {"ResetWarpedServerTime", "ResetWarpTimeRequest"},
    };
    // Taken before the commands run, because the check after the loop measures the change that
    // "AddGold 5" makes.
    const uint64_t gold = run.Machine->PlayerData().CurrenryGold().Get();
    for (const auto& [line, request] : COMMANDS) {
        // Compares with the count just before the line, since several commands share a request:
        // both quest commands send `CheatQuestsExpireRequest`, so a plain "at least one" would let
        // the second pass unsent.
        const int before = Server.RequestCount(request);
        Enter(line);
        // The request leaves some frames after the line is entered, so the client runs until the
        // server has counted it. A failure names its line and the loop goes on with the rest.
        EXPECT_TRUE(run.Run([&] { return Server.RequestCount(request) > before; })) << line;
    }
    const Client::IPlayerData& player = run.Machine->PlayerData();
    // A request that was counted may still be unanswered, so the balance is waited for too.
    EXPECT_TRUE(run.Run([&] { return player.CurrenryGold().Get() == gold + 5; }));
    EXPECT_EQ(player.RewardLine().Get()->CurrentSeason->Id, "season_2");
    EXPECT_GE(player.Stats().Get()->ShortStat->TotalMatches, 10u);
    // None of the commands may throw the client out of the menu, for example through an error.
    EXPECT_EQ(run.Machine->CurrentStateType(), CoreLoopState::MainMenu) << Log.Text();

    const int followers = Server.RequestCount("CheatFollowersRequest");
    Enter("DDOS");
    // This one line sends the followers request 30 times, so the count is compared with its value
    // just before.
    EXPECT_TRUE(run.Run([&] { return Server.RequestCount("CheatFollowersRequest") == followers + 30; }));

    // Has to come last, because it sends the client back to authorization and ends the session
    // used above.
    Enter("ClearAccount");
    EXPECT_TRUE(run.RunUntil(CoreLoopState::Authorization)) << Log.Text();
}

TEST_F(ConsoleTest, ReadsTheArguments)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    const auto sent = std::make_shared<SentMessages>();
    // Swapped in only now, because signing in and reaching the menu need the real server's
    // answers.
    run.Machine->NetworkLayer().SetRouter(sent);

    const auto gold = sent->Of<CheatGoldRequest>("AddGold -1");
    ASSERT_TRUE(gold);
    // The field is an unsigned 64-bit number, so -1 wraps round to the largest value, 2^64 - 1,
    // and is still sent.
    EXPECT_EQ(gold->AddGold, UINT64_MAX);
    const auto tiers = sent->Of<CheatSpecialOffersTierRequest>("OfferTier ABCDE");
    ASSERT_TRUE(tiers);
    // One letter goes to each of the four tiers in order, and the fifth, "E", is dropped. Fewer
    // than four are refused, as "OfferTier ABC" shows below.
    EXPECT_EQ(tiers->RecencyTier.Str() + tiers->FrequencyTier.Str() + tiers->MonetizeTier.Str() + tiers->PTier.Str(),
              "ABCD");
    const auto quests = sent->Of<CheatQuestsExpireRequest>("UpdateWeeklyQuests premium");
    ASSERT_TRUE(quests);
    // The word gives the type of quest, while the duration comes from which of the two commands
    // was used.
    EXPECT_EQ(quests->QuestType, Quests::QuestType::Premium);
    EXPECT_EQ(quests->QuestDurationType, Quests::QuestDurationType::WeeklyQuest);
    const auto order = sent->Of<CheatRoomGameOrderRequest>("CheatRoomGameOrder 3:5");
    ASSERT_TRUE(order);
    EXPECT_EQ(std::pair(order->Room, order->GameOrder), std::pair(3, 5));
    const auto upgrade = sent->Of<CheatFullUpgradeRequest>("Cheat Full Upgrade gear");
    ASSERT_TRUE(upgrade);
    EXPECT_EQ(upgrade->Type, "gear");
    const auto joined = sent->Of<SpecialOffer::CheatDateOfJoinRequest>("SetDateOfJoin 14.04.2024");
    ASSERT_TRUE(joined);
    // The date is read as day, month, year and means midnight UTC: 19,827 days after 1 January
    // 1970, times 86,400 seconds.
    EXPECT_EQ(joined->Timestamp, 1'713'052'800);
    // The number selects the consumable. 7 lies outside the choices and gives the same one as 0
    // instead of being refused.
    for (const auto& [word, type] : {std::pair("0", Configs::ConsumableType::FirstThrowFocus),
                                     {"2", Configs::ConsumableType::FirstThrowLuck},
                                     {"7", Configs::ConsumableType::FirstThrowFocus}}) {
        const auto next = sent->Of<CheatNextAdConsumableRequest>(std::string("CheatFirstThrowConsumable ") + word);
        ASSERT_TRUE(next);
        EXPECT_EQ(next->ConsumableType, type) << word;
    }

    // Lines that must send nothing: missing or non-numeric arguments, too few letters, unknown
    // words, rooms 0 and 13, a negative order, and too few or too many parts around the colon.
    // "AddGolden" shows that a command must match as a whole word and not just by its beginning.
    for (const char* line :
         {"AddGold", "AddGold five", "OfferTier ABC", "UpdateDailyQuests best", "CheatRoomGameOrder 13:5",
          "CheatRoomGameOrder 0:5", "CheatRoomGameOrder 3:-1", "CheatRoomGameOrder 3", "CheatRoomGameOrder 3:5:7",
          "CheatRoomGameOrder a:5", "CheatOffer", "Cheat Full Upgrade", "Cheat", "AddGolden 5"}) {
        sent->All.clear();
        Enter(line);
        EXPECT_TRUE(sent->All.empty()) << line;
    }

    // These commands change values on the client itself, so the result is read from its models.
    // Out-of-range input is pulled to the nearest limit: 150 becomes 100 and -3 becomes 0.
    Enter("PlayerSpeed 150");
    EXPECT_EQ(run.Machine->PlayerData().PlayerItemStats().SpeedStat().Get(), 100);
    Enter("Toss -3");
    EXPECT_EQ(run.Machine->PlayerData().PlayerIngameModel().Loft.Get(), 0);
    Enter("Trajectory 250");
    // The argument is a percentage, so 250 is stored as 2.5 and is not cut off at 1.
    EXPECT_FLOAT_EQ(run.Machine->PlayerData().BallModel().Trajectory.Get(), 2.5f);
    Enter("AimOPS 2.5");
    EXPECT_FLOAT_EQ(Client::GameParameters::Default().AimProgressToOverpower, 1.0f);
}
