/*
 * Runs the client against the test server and checks what the main menu shows: counters that run
 * up, the invitation to the chat, the free box and the boxes in the slots. A test changes the
 * server's player if it needs to, reaches the menu through MenuRun, then presses buttons or hands
 * answers to the network layer, and waits with run.Run until a condition holds. Sums are compared
 * as the texts on the screen, so their format, such as 9 000, matters too.
 */
#include <set>

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "engine/device/Application.h"
#include "foundation/Director.h"
#include "model/cheats/CheatMessages.h"
#include "model/chests/ChestMessages.h"
#include "model/events/RewardableEvents.h"
#include "model/match/MatchMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/arsenal/chests/ChestFreeMMCell.h"
#include "screens/arsenal/chests/ChestMMCell.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/menu/DiscordJoinHelper.h"
#include "screens/menu/MainMenuController.h"
#include "screens/menu/MenuPopups.h"
#include "screens/menu/TopMenuController.h"
#include "screens/progress/quests/QuestWindowController.h"
#include "tests/app/OpenedBox.h"
#include "tests/screens/menu/MenuRun.h"
#include "ui/windows/EffectView.h"
#include "ui/windows/ServiceWindows.h"
#include "ui/windows/UIUtils.h"

using Shared::Messages::MatchCompleted;
using Shared::Messages::RewardLine::GetWinChestsRequest;
using State = MatchCompleted::CompletedState;
using namespace UISystem;

namespace {

// Silver cannot be negative here, but the rating can, as with -20 after a defeat.
std::shared_ptr<MatchCompleted> Match(State state, uint64_t silver, int32_t rating, int32_t followers)
{
    auto match = std::make_shared<MatchCompleted>();
    match->RequestId = 5;
    match->MatchId = decltype(match->MatchId)::Create();
    match->State = state;
    match->Rewards = std::make_shared<Shared::Messages::MatchRewardsData>();
    match->Rewards->AddSilver = silver;
    match->Rewards->AddRating = rating;
    match->Rewards->AddFollowers = followers;
    return match;
}

struct Counters {
    std::string Rating, Silver;

    // The top menu has to be open, so a test that leaves the menu waits for its return before it
    // reads the counters.
    static Counters Shown()
    {
        const TopMenuView& view = *ClientRun::Find<TopMenuController>()->LocalView();
        return {view.RatingLbl->Text(), view.SilverLbl->Text()};
    }
    friend bool operator==(const Counters&, const Counters&) = default;
};

} // namespace

TEST_F(CoreLoopTest, PrizesFlyOnlyToCountersThatAreSeen)
{
    MenuRun run;
    ASSERT_TRUE(run.ReachMenu()) << Log.Text();
    const auto bar = ClientRun::Find<TopMenuController>();
    Engine::SceneObject& flow = *bar->LocalView()->SilverFlow->Owner();
    // The flow is switched off by hand, so that finding it active later shows that FlyIn has
    // turned it on.
    flow.SetActive(false);
    const auto season = std::make_shared<QuestWindowController>(*run.Machine);
    WindowsPool::Instance().ShowWindow(season, WindowLayer::High);
    run.Frames(20);
    // The quest window lies over the counters, so nothing may fly. The same call works once that
    // window is hidden.
    bar->FlyIn(/*silver=*/100, /*gold=*/0);
    EXPECT_FALSE(flow.IsActive());
    season->HideWindow();
    bar->FlyIn(/*silver=*/100, /*gold=*/0);
    EXPECT_TRUE(flow.IsActive());
}

TEST_F(CoreLoopTest, MoneyReachesTheCountersAsItsBoxIsClosed)
{
    Server.ChangePlayers({{"PlayerSharedWallet", {{"Silver", 9000}}}});
    MenuRun run;
    ASSERT_TRUE(run.ReachMenu()) << Log.Text();
    uint64_t silver = 9000;
    for (const int request : {1001, 1002}) {
        auto wallet = std::make_shared<Shared::Messages::Models::PlayerSharedWallet>();
        // The wallet carries the new total and not the gain: 9500 in the first answer, 10000 in
        // the second.
        wallet->Silver = silver += 500;
        auto answer = std::make_shared<Shared::Messages::MainMenuChests::ClaimMainMenuChestRewardResponse>();
        answer->RequestId = request;
        answer->ChangedComponents = {wallet};
        answer->Reward = ChestOpenHelper::CreateChestCardForCurrency(500, Shared::Messages::CurrencyType::Silver,
                                                                     /*withTempChest=*/false);
        // Both answers arrive before a box is closed, so the client has the final total early. The
        // counter still has to stop at 9 500 for the first box.
        run.Machine->NetworkLayer().OnReceve(answer);
    }
    std::vector<std::string> shown;
    // Presses the button whenever a box offers it and notes a sum only when it differs from the
    // last one. The first pass finds the list empty and adds to it, so back() has something to
    // return.
    ASSERT_TRUE(run.Run([&] {
        if (Engine::Button* next = ClientRun::FindButton<ChestOpenWindowController>("BtnNext"))
            next->Clicked.Raise();
        if (const std::string sum = Counters::Shown().Silver; shown.empty() || shown.back() != sum)
            shown.push_back(sum);
        return shown.back() == "10 000";
    })) << testing::PrintToString(shown);
    EXPECT_EQ(shown.front(), "9 000");
    EXPECT_TRUE(std::ranges::find(shown, "9 500") != shown.end()) << "one box after the other";
    // Length is compared before text, since by text alone 10 000 would come before 9 000. A
    // counter that ran backwards would break the order.
    EXPECT_TRUE(std::ranges::is_sorted(shown, {}, [](const std::string& sum) { return std::pair(sum.size(), sum); }))
        << testing::PrintToString(shown);
}

TEST_F(CoreLoopTest, CountersRunUpWhenTheLastMatchsRewardsArrive)
{
    Server.ChangePlayers({{"PlayerSharedInfo", {{"Rating", 500}}}, {"PlayerSharedWallet", {{"Silver", 9000}}}});
    MenuRun run;
    ASSERT_TRUE(run.ReachMenu()) << Log.Text();
    const Counters now = Counters::Shown();
    ASSERT_EQ(now, (Counters{"500", "9 000"}));

    struct MatchCase {
        const char* Name;
        std::shared_ptr<MatchCompleted> Match;
        uint64_t ReturnedSilver;
        Counters Before;
    };
    // Before is what the counters start from, the present sums less the gains: 500 - 30 is 470 and
    // 9000 - 2000 is 7000. Gains greater than the sums give 0, not a negative number. Lost rating
    // is not run down, so it starts at 500 and not at 520. Silver bought back counts as a gain:
    // 9000 - 1500 is 7500.
    const MatchCase cases[] = {
        {"won", Match(State::Win, 2000, 30, 40), 0, {"470", "7 000"}},
        {"won without followers: nothing flies", Match(State::Win, 2000, 30, 0), 0, {"470", "7 000"}},
        {"won more than there is", Match(State::Win, 20000, 900, 40), 0, {"0", "0"}},
        {"lost", Match(State::Loose, 0, -20, 5), 0, now},
        {"lost, and the stake bought back", Match(State::Loose, 0, -20, 0), 1500, {"500", "7 500"}},
    };
    for (const MatchCase& wanted : cases) {
        SCOPED_TRACE(wanted.Name);
        Client::LastMatchData& last = run.Machine->PlayerData().LastMatchData();
        last.SetLastMatchCompleted(wanted.Match);
        last.ReturnedSilver = wanted.ReturnedSilver;
        run.Machine->SwitchState(CoreLoopState::Loading);
        // The old menu has to go first, or its counters, which already stand at the final sums,
        // would be read as those of the new one.
        ASSERT_TRUE(run.Run([&] { return ClientRun::Find<TopMenuController>() == nullptr; }));
        ASSERT_TRUE(run.Run([&] { return ClientRun::Find<TopMenuController>() != nullptr; })) << Log.Text();
        const Counters first = Counters::Shown();
        // Counters to which nothing flies are right at once.
        const bool flies = wanted.Match->Rewards->AddFollowers > 0 || wanted.ReturnedSilver > 0;
        EXPECT_EQ(first, flies ? wanted.Before : now);
        std::set<std::string> silver;
        EXPECT_TRUE(run.Run([&] {
            silver.insert(Counters::Shown().Silver);
            return Counters::Shown() == now;
        })) << Counters::Shown().Silver;
        // More than two different texts mean that at least one lay between the start and the end.
        // Going straight from 7 000 to 9 000 would give only two.
        EXPECT_TRUE(first.Silver == now.Silver || silver.size() > 2) << "it jumps";
    }
}

TEST_F(CoreLoopTest, JoiningThePlayersChatIsRewardedOnce)
{
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"TotalMatches", 11}}}}}});
    MenuRun run;
    ASSERT_TRUE(run.ReachMenu()) << Log.Text();
    Client::DiscordJoinHelper helper(*run.Machine);
    EXPECT_FALSE(helper.CanShowPopupOrReward()) << "without a match";
    Client::LastMatchData& last = run.Machine->PlayerData().LastMatchData();
    last.SetLastMatchCompleted(Match(State::Loose, 0, 0, 0));
    EXPECT_FALSE(helper.CanShowPopupOrReward()) << "after a defeat";
    last.SetLastMatchCompleted(Match(State::Win, 0, 0, 0));
    ASSERT_TRUE(helper.CanShowPopupOrReward());

    std::vector<std::string> opened;
    // Takes the place of opening the address and notes it instead. It refers to a local list, so
    // it is reset right after the button was pressed.
    Engine::App().AddressOpener = [&](const std::string& address) {
        opened.push_back(address);
        return true;
    };
    helper.StartDiscordFlow({});
    ASSERT_TRUE(run.Press<DiscordJoinPopupController>("BtnJoin"));
    Engine::App().AddressOpener = {};
    EXPECT_EQ(opened.size(), 1u);
    // Raising true stands for leaving the game and false for coming back. Only the return may
    // report the event and ask for the reward.
    Director::Instance().OnApplicationPauseChanged.Raise(true);
    run.Frames(5);
    EXPECT_EQ(Server.RequestCount("OnRewardableEventRequest"), 0) << "the player is still there";
    // The fault is set before the player returns, as the return sends the request that must fail.
    Server.SetGameFaults({.ImpossibleRequest = "GetEventRewardRequest"});
    Director::Instance().OnApplicationPauseChanged.Raise(false);
    ASSERT_TRUE(run.Run([&] { return Server.RequestCount("GetEventRewardRequest") == 1; })) << Log.Text();
    EXPECT_TRUE(run.Run([] { return !ClientRun::Find<WaitingWindowController>(); })) << "the server has broken down";
    EXPECT_EQ(Server.RequestCount("OnRewardableEventRequest"), 1);

    Server.SetGameFaults({});
    // The failed attempt gave nothing, so a fresh helper still has the reward to offer.
    Client::DiscordJoinHelper nextVisit(*run.Machine);
    ASSERT_TRUE(nextVisit.CanShowPopupOrReward());
    OpenedBox::Reward box;
    using Rewarded = Orvel::Vesk::Serializer::Prototypes::Messages::RewardableEvents::GetEventRewardResponse;
    // The handler is registered before the flow starts, so that the answer cannot pass unseen. It
    // keeps the first reward for the check of the opened box.
    run.Machine->NetworkLayer().RegisterHandler<Rewarded>([&box](const auto& answer) {
        box = std::dynamic_pointer_cast<Shared::Messages::Entities::ChestItem>(answer->Rewards.front());
    });
    nextVisit.StartDiscordFlow({});
    // An ASSERT inside a helper function leaves only that function, so this macro is needed to end
    // the test as well.
    ASSERT_NO_FATAL_FAILURE(OpenedBox::Watch(run, box)) << "as the invitation says";
    EXPECT_FALSE(helper.CanShowPopupOrReward()) << "given, and not offered again";
}

TEST_F(CoreLoopTest, ClosingTheInvitationLetsTheMenuGoOn)
{
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"TotalMatches", 14}}}}}});
    MenuRun run;
    ASSERT_TRUE(run.ReachMenu()) << Log.Text();
    run.Machine->PlayerData().LastMatchData().SetLastMatchCompleted(Match(State::Loose, 0, 0, 0));
    Client::DiscordJoinHelper helper(*run.Machine);
    int ended = 0;
    // Closing the invitation without joining has to call the given function, and just once, or
    // whatever waits for it would not go on.
    helper.StartDiscordFlow([&] { ++ended; });
    ASSERT_TRUE(run.Press<DiscordJoinPopupController>("BtnClose"));
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(helper.CanShowPopupOrReward()) << "it comes once";
}

TEST_F(CoreLoopTest, TheFreeBoxShowsNoTimeThatTheServerHasNotTold)
{
    MenuRun run;
    // Half a second of delay leaves a time in which the menu can be up while the server has not
    // yet told about the box.
    run.SlowDown(Server, {.Least = 0.5f, .Most = 0.5f});
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    ASSERT_TRUE(run.Run([] { return ClientRun::Find<MainMenuController>() != nullptr; }));
    const ChestFreeMMCell& box = *ClientRun::Find<MainMenuController>()->LocalView()->FreeChest;
    const Engine::SceneObject& time = *box.Owner()->FindChild("Waiting/Plate/TimerText");
    const auto isTimeWrong = [&] { return time.IsActive() && time.FindBehaviour<Engine::Label>()->Text() == "0h 00m"; };
    // The wait ends at the first of two events, the wrong time on the screen or a box that is
    // ready. The check below tells which it was.
    EXPECT_TRUE(run.Run([&] { return isTimeWrong() || box.CurrentState() == FreeChestStatesMM::ReadyToOpen; }));
    EXPECT_FALSE(isTimeWrong());
}

TEST_F(CheatingTest, AWonBoxIsUnlockedAndOpenedFromItsSlot)
{
    MenuRun run;
    ASSERT_TRUE(run.ReachMenu()) << Log.Text();
    // Two boxes fill slots 0 and 1, so that the second can show how it is held back while the
    // first is being unlocked.
    for (int i = 0; i < 2; ++i) {
        const auto request = std::make_shared<Shared::Messages::CheatWinChestRequest>();
        request->RoomId = 1;
        run.Machine->NetworkLayer().Send(request);
    }
    run.Machine->NetworkLayer().Send(std::make_shared<GetWinChestsRequest>());
    const auto stateOf = [&](int slot) { return run.Menu().GetChestMMCell(slot)->CurrentState(); };
    ASSERT_TRUE(run.Run([&] { return stateOf(1) == ChestStatesMM::ReadyToStart; })) << Log.Text();
    EXPECT_EQ(stateOf(2), ChestStatesMM::Empty);
    // Asking for slot 4 gives null, while an empty slot such as 2 still has its cell.
    EXPECT_FALSE(run.Menu().GetChestMMCell(4));

    run.Menu().GetChestMMCell(0)->OnChestClicked.Raise(*run.Menu().GetChestMMCell(0));
    ASSERT_TRUE(run.Press<ShopBuyWindowController>("StartUnlockingBtn"));
    const auto timer = run.Menu().GetChestMMCell(0)->Owner()->FindChild("ChestMMTag/TimerText");
    EXPECT_NE(timer->FindBehaviour<Engine::Label>()->Text(), "0h 00m") << "before the server has answered, too";
    // One box is unlocked at a time: while slot 0 is in progress, slot 1 goes from ready to
    // locked. It becomes ready again once slot 0 has been emptied.
    EXPECT_TRUE(
        run.Run([&] { return stateOf(0) == ChestStatesMM::InProgress && stateOf(1) == ChestStatesMM::Locked; }));

    run.Menu().GetChestMMCell(0)->OnChestClicked.Raise(*run.Menu().GetChestMMCell(0));
    ASSERT_TRUE(run.Press<ShopBuyWindowController>("OpenNowBtn"));
    EXPECT_TRUE(run.Run([] { return ClientRun::Find<ChestOpenWindowController>() != nullptr; })) << Log.Text();
    EXPECT_TRUE(
        run.Run([&] { return stateOf(0) == ChestStatesMM::Empty && stateOf(1) == ChestStatesMM::ReadyToStart; }));
}
