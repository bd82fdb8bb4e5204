#include "foundation/Console.h"

#include <atomic>
#include <map>
#include <set>
#include <system_error>

#include "core/data/GameParameters.h"
#include "core/data/PlayerData.h"
#include "core/local_match/ReplayHelper.h"
#include "devtools/ExperimentIngameStepController.h"
#include "devtools/TestReplayController.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/TextInput.h"
#include "foundation/Director.h"
#include "lane/ObjectHolder.h"
#include "model/cheats/CheatMessages.h"
#include "model/season/SeasonPass.h"
#include "network/NetworkLayer.h"
#include "screens/match/InGameController.h"
#include "tests/app/CoreLoopTest.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"

using namespace Shared::Messages;

namespace {

void Enter(const std::string& line) { Director::Instance().Console().HandleCommandExecution(line); }

bool OpenTestMatches(ClientRun& run)
{
    run.Frames(20);
    Enter("ShowTestReplayWindow");
    return run.Run([] { return ClientRun::FindButton<UISystem::TestReplayController>("Btn_Test") != nullptr; });
}

/// Keeps the client's messages away from the server.
class SentMessages final : public Network::INetworkRouter {
public:
    std::vector<Network::MessagePtr> All;

    bool RouteSendedMessage(const Network::MessagePtr& message) override
    {
        All.push_back(message);
        return true;
    }
    bool RouteRecevedMessage(const Network::MessagePtr& /*message*/) override { return false; }
    void SetMatchModule(std::shared_ptr<Orvel::Match::IMatchModule> /*matchModule*/) override { }
    void SetNetworkReceiver(Network::INetworkReceiver* /*receiver*/) override { }
    Network::CustomNetworkMode CustomMode() const override { return Network::CustomNetworkMode::Debug; }

    /// Gives the message that this line of the console sends, or null unless it is a single message of this class.
    template <class Message>
    std::shared_ptr<Message> Of(const std::string& line)
    {
        All.clear();
        Enter(line);
        return All.size() == 1 ? std::dynamic_pointer_cast<Message>(All.front()) : nullptr;
    }
};

/// Tests the console with leagues and sponsors, which some commands change.
class ConsoleTest : public CoreLoopTest {
protected:
    ConsoleTest()
        : CoreLoopTest({.Developers = true, .Events = true})
    {
    }
};

/// The list that the console shows.
struct CommandList final : Console::IOverlay {
    std::shared_ptr<Console::Commands> Commands;

    void Setup(std::shared_ptr<Console::Commands> commands, std::shared_ptr<Console::Messages> /*messages*/,
               Engine::Action<const std::string&> /*onCommand*/) override
    {
        Commands = std::move(commands);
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
    const Client::IPlayerData& player = run.Machine->PlayerData();
    Enter("CheatSeasonPass season_2"); // It comes first, as the season before leaves some gold.
    ASSERT_TRUE(run.Run([&] { return player.RewardLine().Get()->CurrentSeason->Id == "season_2"; }));
    const uint64_t gold = player.CurrenryGold().Get();
    for (const auto& [line, request] : COMMANDS) {
        const int before = Server.RequestCount(request);
        Enter(line);
        EXPECT_TRUE(run.Run([&, &request = request] { return Server.RequestCount(request) > before; })) << line;
    }
    EXPECT_TRUE(run.Run([&] { return player.CurrenryGold().Get() == gold + 5; }));
    EXPECT_EQ(player.Stats().Get()->ShortStat->TotalMatches, 5u);
    EXPECT_EQ(run.Machine->CurrentStateType(), CoreLoopState::MainMenu) << Log.Text();

    const int followers = Server.RequestCount("CheatFollowersRequest");
    Enter("DDOS");
    EXPECT_TRUE(run.Run([&] { return Server.RequestCount("CheatFollowersRequest") == followers + 30; }));

    Enter("ClearAccount");
    EXPECT_TRUE(run.RunUntil(CoreLoopState::Authorization)) << Log.Text();
}

TEST_F(ConsoleTest, RunsEveryCommandOfItsList)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    CommandList list;
    Console::OverlayProvider = [&list](Engine::SceneObject&) { return &list; };
    run.Machine->SetupConsole();
    Client::QuickSDKIntegration::Instance().Setup(run.Machine->PlayerData());
    ASSERT_TRUE(run.SignInAgain()) << "The menu brings commands of its own";
    run.Frames(20);
    const Console::Commands commands = *list.Commands;
    EXPECT_GE(commands.size(), 80u);

    // These commands come last. They end the visit to the menu, or delete what the others need.
    const std::set<std::string> last{"ClearAccount", "reconnect", "silentReconnect", "TestWebSocketException"};
    const std::map<std::string, std::string> words{{"OfferTier", "ABCD"},           {"UpdateDailyQuests", "Default"},
                                                   {"UpdateWeeklyQuests", "1"},     {"CheatSeasonPass", "season_2"},
                                                   {"CheatRoomGameOrder", "3:5"},   {"CheatOffer", "offer_once"},
                                                   {"Cheat Full Upgrade", "all"},   {"SetDateOfJoin", "14.04.2024"},
                                                   {"SetCustomLeague", "league_2"}, {"WarpServerTime", "00:00:01"}};
    std::atomic<int> refusals = 0; // The network's threads log too.
    const Engine::Log::Listener count = [&refusals](const std::string& text, const std::string&, Engine::LogType) {
        refusals += text == "Invalid argument count!";
    };
    Engine::Log::AddListener(count);
    for (const auto& command : commands) {
        SCOPED_TRACE(command->Id);
        if (last.contains(command->Id))
            continue;
        const auto word = words.find(command->Id);
        const bool takesWord = command->Format() != command->Id;
        refusals = 0;
        Enter(command->Id);
        EXPECT_EQ(refusals, takesWord);
        run.Frames(1);
        Enter(command->Id + " ?");
        run.Frames(1);
        Enter(command->Id + ' ' + (word == words.end() ? std::string("1") : word->second));
        run.Frames(2);
        EXPECT_TRUE(!command->ToString || !command->ToString().empty());
        for (int windows = 0; windows < 20 && TopWindow(); ++windows) {
            TopWindow()->HideWindow();
            run.Frames(1);
        }
    }
    Engine::Log::RemoveListener(count);
    EXPECT_EQ(run.Machine->CurrentStateType(), CoreLoopState::MainMenu);
    EXPECT_THROW(Enter("TestWebSocketException"), std::system_error);
    for (const char* id : {"silentReconnect", "reconnect", "ClearAccount"}) {
        run.States.clear();
        Enter(id);
        run.Frames(20);
        EXPECT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << id << Log.Text();
    }
}

TEST_F(ConsoleTest, ReadsTheArguments)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    const auto sent = std::make_shared<SentMessages>();
    run.Machine->NetworkLayer().SetRouter(sent);

    const auto gold = sent->Of<CheatGoldRequest>("AddGold -1");
    ASSERT_TRUE(gold);
    EXPECT_EQ(gold->AddGold, UINT64_MAX);
    const auto tiers = sent->Of<CheatSpecialOffersTierRequest>("OfferTier ABCDE");
    ASSERT_TRUE(tiers);
    EXPECT_EQ(tiers->RecencyTier.Str() + tiers->FrequencyTier.Str() + tiers->MonetizeTier.Str() + tiers->PTier.Str(),
              "ABCD");
    const auto quests = sent->Of<CheatQuestsExpireRequest>("UpdateWeeklyQuests premium");
    ASSERT_TRUE(quests);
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
    EXPECT_EQ(joined->Timestamp, 1'713'052'800);
    for (const auto& [word, type] : {std::pair("0", Configs::ConsumableType::FirstThrowFocus),
                                     {"2", Configs::ConsumableType::FirstThrowLuck},
                                     {"7", Configs::ConsumableType::FirstThrowFocus}}) {
        const auto next = sent->Of<CheatNextAdConsumableRequest>(std::string("CheatFirstThrowConsumable ") + word);
        ASSERT_TRUE(next);
        EXPECT_EQ(next->ConsumableType, type) << word;
    }

    for (const char* line :
         {"AddGold", "AddGold five", "OfferTier ABC", "UpdateDailyQuests best", "CheatRoomGameOrder 13:5",
          "CheatRoomGameOrder 0:5", "CheatRoomGameOrder 3:-1", "CheatRoomGameOrder 3", "CheatRoomGameOrder 3:5:7",
          "CheatRoomGameOrder a:5", "CheatOffer", "Cheat Full Upgrade", "Cheat", "AddGolden 5"}) {
        sent->All.clear();
        Enter(line);
        EXPECT_TRUE(sent->All.empty()) << line;
    }

    Enter("PlayerSpeed 150");
    EXPECT_EQ(run.Machine->PlayerData().PlayerItemStats().SpeedStat().Get(), 100);
    Enter("Toss -3");
    EXPECT_EQ(run.Machine->PlayerData().PlayerIngameModel().Loft.Get(), 0);
    Enter("Trajectory 250");
    EXPECT_FLOAT_EQ(run.Machine->PlayerData().BallModel().Trajectory.Get(), 2.5f);
    Enter("AimOPS 2.5");
    EXPECT_FLOAT_EQ(Client::GameParameters::Default().AimProgressToOverpower, 1.0f);
}

TEST_F(ConsoleTest, PlaysTestMatchesFromTheirWindow)
{
    using Window = UISystem::TestReplayController;
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    const auto stored = ReplayHelper::LoadRecordedReplay(ReplayHelper::TUTORIAL_SECOND_STAGE_SLINGSHOT_REPLAY_FOLDER);
    ASSERT_TRUE(stored);
    ReplayHelper::SaveRecordedReplay(*stored);
    ASSERT_TRUE(OpenTestMatches(run));
    const bool& isOpponentSkipped = Client::GameParameters::Default().SkipOpponentReplay;
    EXPECT_TRUE(run.Press<Window>("BtnSkipOpponent") && isOpponentSkipped);
    EXPECT_TRUE(run.Press<Window>("Watch opponent replays") && !isOpponentSkipped);
    ClientRun::Find<Window>()->LocalView()->RoomIDInputField->SetText("2");
    ClientRun::Find<Window>()->LocalView()->Dropdown->SetIndex(1);
    EXPECT_TRUE(run.Press<Window>("Btn_Test"));
    ASSERT_TRUE(run.RunUntil(CoreLoopState::Game)) << Log.Text();
    EXPECT_EQ(Server.RequestCount("MatchSyncRequest"), 0);
    EXPECT_EQ(run.Machine->PlayerData().LastMatchData().LastPlayedRoomId, stored->MatchData->MetaData->RoomId);
    ReplayHelper::DeleteAllReplays();
    EXPECT_TRUE(run.SignInAgain());

    ASSERT_TRUE(OpenTestMatches(run));
    EXPECT_TRUE(run.Press<Window>("BtnPlayExperiment"));
    EXPECT_EQ(run.Machine->CurrentStateType(), CoreLoopState::MainMenu) << "none is chosen";
    ClientRun::Find<Window>()->LocalView()->ExperimentDropdown->SetIndex(4);
    EXPECT_TRUE(run.Press<Window>("BtnPlayExperiment"));
    EXPECT_TRUE(run.RunUntil(CoreLoopState::ExperimentGame)) << Log.Text();
}

TEST_F(ConsoleTest, ExperimentsChangeHowPinsAndTheirBoxBounceAndPutItBack)
{
    using Window = UISystem::TestReplayController;
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    ASSERT_TRUE(OpenTestMatches(run));
    ClientRun::Find<Window>()->LocalView()->ExperimentDropdown->SetIndex(
        static_cast<int>(Client::ExperimentStage::TestBackWallAndWallBounciness));
    EXPECT_TRUE(run.Press<Window>("BtnPlayExperiment"));
    ASSERT_TRUE(run.RunUntil(CoreLoopState::ExperimentGame)) << Log.Text();

    const auto* box = run.Machine->GetCastedRootObject<Client::ExperimentSceneHolder>();
    const auto* lane = run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>();
    ASSERT_TRUE(box && lane);
    const auto pins = lane->PinTopMaterial;
    const auto sides = box->PMATPinBox;
    const auto back = box->PMATPinBoxBack;
    const float wall = box->GOPinBoxBackWall->Position().z;
    const auto bounces = [&] {
        return Engine::Format("pins {0} sides {1} back {2}", pins->Bounciness, sides->Bounciness, back->Bounciness);
    };
    const std::string before = bounces();

    std::string throws;
    Player player(run.World, "");
    const auto isOver = [&] { return run.Machine->CurrentStateType() != CoreLoopState::ExperimentGame; };
    const auto isThrown = [&] { return lane->Ball->ThrowForce() != Engine::Vector3(); };
    const auto canThrow = [&] {
        const auto hud = ClientRun::Find<UISystem::InGameController>();
        return hud && hud->SlingshotModule().Owner()->IsActive() && !isThrown();
    };
    for (;;) {
        player.WaitFor("The next throw", [&] { return isOver() || canThrow(); });
        if (isOver())
            break;
        throws += Engine::Format("{0} wall {1:0.00}\n", bounces(), box->GOPinBoxBackWall->Position().z - wall);
        player.Wait(1.0f); // The camera takes this time to come.
        ASSERT_TRUE(LetBallGo(player, ""));
        player.WaitFor("The throw", isThrown);
    }
    EXPECT_EQ(throws, R"(pins 0.7 sides 0.9 back 0.0001 wall 0.00
pins 0.7 sides 0.9 back 0.0001 wall -0.06
pins 0.7 sides 0.9 back 0.0001 wall -0.11
pins 0.7 sides 0.9 back 0.0001 wall -0.17
pins 1 sides 0.9 back 0.0001 wall 0.00
pins 1 sides 0.9 back 0.0001 wall -0.06
pins 1 sides 0.9 back 0.0001 wall -0.11
pins 1 sides 0.9 back 0.0001 wall -0.17
pins 0.7 sides 1 back 0.2001 wall 0.00
pins 0.7 sides 1 back 0.2001 wall -0.06
pins 0.7 sides 1 back 0.2001 wall -0.11
pins 0.7 sides 1 back 0.2001 wall -0.17
pins 1 sides 1 back 0.2001 wall 0.00
pins 1 sides 1 back 0.2001 wall -0.06
pins 1 sides 1 back 0.2001 wall -0.11
pins 1 sides 1 back 0.2001 wall -0.17
)");
    EXPECT_EQ(bounces(), before) << "in other matches";
}
