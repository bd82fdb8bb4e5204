/*
 * Checks the leagues from the data to the screen: which tables are asked for and kept, how places
 * become rows, how the player's row climbs after a match, and when a promotion is shown. Most
 * tests take the server's place with a TestRouter, which records the requests, and then choose
 * which answer comes, when, and with which error. An answer belongs to a request by its id, so
 * MakeTable is given the id of a recorded request. SetLeagues changes the player's data as an
 * update would, and popups are shown through the real WindowsPool.
 */
#include "engine/ui/Label.h"
#include "match/PostGamePopups.h"
#include "model/cheats/CheatMessages.h"
#include "model/leagues/LeagueMessages.h"
#include "model/leagues/LeagueSeason.h"
#include "model/leagues/LeaguesConfig.h"
#include "model/match/MatchMessages.h"
#include "model/match/ShortPlayerData.h"
#include "model/session/TestingMessages.h"
#include "screens/menu/TopMenuController.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/leagues/LeagueBody.h"
#include "screens/progress/leagues/LeagueInfoPopup.h"
#include "screens/progress/leagues/LeagueMenuController.h"
#include "screens/progress/leagues/LeaguePromotionModule.h"
#include "screens/progress/leagues/NewLeaguePopup.h"
#include "tests/screens/progress/ProgressTest.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/windows/InfoPopup.h"
#include "ui/windows/ServiceWindows.h"
#include "ui/windows/UIWindowAnimator.h"

using namespace Shared::Messages::Leagues;
using namespace UISystem;
using Client::LeagueModule;
using Engine::Text;
using Shared::Messages::FindBy;
using Shared::Messages::LeagueChanges;
using Shared::Messages::Configs::LeagueDescription;
using Shared::Messages::Configs::LeaguesConfig;
using Shared::Messages::Models::PlayerSharedLeagues;

namespace {

// The version tells one season of a league from another. The reward stays null unless it is asked
// for, so a test that sets Claimed must pass hasReward.
std::shared_ptr<LeagueInfo> MakeInfo(const char* league, int32_t version, bool hasReward = false)
{
    auto info = std::make_shared<LeagueInfo>();
    info->LeagueId = league;
    info->VersionInfo = std::make_shared<LeagueVersionInfo>();
    info->VersionInfo->Version = version;
    if (hasReward)
        info->Reward = std::make_shared<Orvel::Vesk::Leagues::Contract::Requests::LeagueReward>();
    return info;
}

class LeaguesTest : public ProgressTest {
protected:
    // Leaving out the second argument makes a player who has no past season, with a null
    // PreviousLeagueInfo.
    void SetLeagues(std::shared_ptr<LeagueInfo> current, std::shared_ptr<LeagueInfo> previous = nullptr)
    {
        const auto leagues = std::make_shared<PlayerSharedLeagues>();
        leagues->CurrentLeagueInfo = std::move(current);
        leagues->PreviousLeagueInfo = std::move(previous);
        Change(leagues);
    }
    // Gives a reference into the shared config, so a test can change the ranges or MaxPlayers in
    // place. The id must exist there, as the result is dereferenced at once.
    LeagueDescription& League(const char* id)
    {
        return *Client::ConfigLocator::GetTypedConfig<LeaguesConfig>()->GetById(id);
    }
    /// Makes a table with this number of players. The test's own player has a place from 0 on, and the others are "0",
    /// "1" and so on.
    std::shared_ptr<GetRatingResponse> MakeTable(int32_t requestId, int players, int place = -1)
    {
        auto answer = std::make_shared<GetRatingResponse>(requestId);
        for (int i = 0; i < players; ++i) {
            const auto slot = std::make_shared<RatingSlot>();
            slot->Profile = std::make_shared<Shared::Messages::ShortPlayerData>();
            // The number of a slot is also its id. With the player at place 2 the ids run "0",
            // "1", the player's own, "3". At the default place of -1 the player is not in the
            // table.
            slot->Profile->PlayerId = i == place ? Services().PlayerData().PlayerId().Get() : Text(std::to_string(i));
            slot->Profile->Nick = "old name";
            // The silver falls by 100 from place to place, so the slots are already in order:
            // three players have 300, 200 and 100.
            slot->SoftCount = 100 * (players - i);
            answer->Slots.push_back(slot);
        }
        return answer;
    }
    /// Fills the table of the current season.
    void FillTable(TestRouter& router, int players, int place)
    {
        // The check makes the module ask for its tables. The loop then answers all recorded
        // requests for the current season, older ones too, which does no harm because the module
        // keeps the table of its latest request.
        Services().LeagueModule().CheckLeagues();
        for (const auto& request : router.All<GetRatingRequest>())
            if (request->RatingKind == RatingKind::Current)
                Receive(MakeTable(request->RequestId, players, place));
    }
    std::shared_ptr<LeagueInfoPopupController> OpenPopup()
    {
        const auto popup = std::make_shared<LeagueInfoPopupController>(Services());
        WindowsPool::Instance().ShowWindow(popup, WindowLayer::High);
        return popup;
    }
    static UIDynamicScrollView& ListOf(const LeagueInfoPopupController& popup)
    {
        return *popup.LocalView()->LeagueBody->Owner()->FindOnDescendants<UIDynamicScrollView>();
    }
};

} // namespace

TEST_F(LeaguesTest, AWonSeasonTakesThePlayerUpOnce)
{
    const auto silver = std::make_shared<AddLeagueSoftCheatRequest>();
    silver->SoftCount = 1'000'000;
    Ask(silver);
    const auto warp = std::make_shared<Shared::Messages::Testing::WarpTimeRequest>();
    warp->TimeSpanString = "8.00:00:00";
    Ask(warp);
    ASSERT_TRUE(Run->SignInAgain()) << Log.Text();

    std::vector<std::string> seen;
    // Notes the type of a window and hides it. For null it gives false, so that the chain of ||
    // below goes on to the next kind and handles one window at a time.
    const auto see = [&](auto window) {
        if (!window)
            return false;
        seen.emplace_back(Engine::TypeNameOf(*window));
        window->HideWindow();
        return true;
    };
    Run->Run([&] {
        if (ClientRun::Find<ChestOpenWindowController>()) {
            seen.emplace_back("Chest");
            // The silver counter is switched off by hand before the box is closed. Were the coins
            // to start flying on closing, the object would be active again.
            Engine::SceneObject& coins = *ClientRun::Find<TopMenuController>()->LocalView()->SilverFlow->Owner();
            coins.SetActive(false);
            CloseChest();
            EXPECT_FALSE(coins.IsActive()) << "they would fly over the new league";
        } else {
            see(ClientRun::Find<LeagueInfoPopupController>()) || see(ClientRun::Find<NewLeaguePopupController>());
        }
        // Four windows are awaited. Their order is compared afterwards, so a wrong or repeated
        // window shows up by its name.
        return seen.size() >= 4;
    });
    EXPECT_EQ(seen,
              (std::vector<std::string>{"LeagueInfoPopupController", "Chest", "NewLeaguePopupController",
                                        "LeagueInfoPopupController"}))
        << Log.Text();
    const auto& leagues = Services().PlayerData().Leagues().Get();
    EXPECT_EQ(leagues->CurrentLeagueInfo->LeagueId, "league_2");
    EXPECT_TRUE(leagues->PreviousLeagueInfo->Reward->Claimed);

    // A second sign-in finds the reward claimed. The number of promotion requests, counted over
    // both sign-ins, must therefore still be one.
    ASSERT_TRUE(Run->SignInAgain());
    Run->Frames(40);
    CloseWindows();
    EXPECT_EQ(Server.RequestCount("PromoteLeagueRequest"), 1);
}

TEST_F(LeaguesTest, ThePromotionIsForThoseWhoRoseOrStayedOnTop)
{
    struct Case {
        const char* Previous;
        const char* Current;
        bool IsClaimed;
        bool IsDue;
    };
    Client::LeaguePromotionModule promotion(Services());
    // A rise from league_3 to league_4 is due until its reward is claimed. A fall is not due, nor
    // is staying in league_3, but staying in league_8 is, as there is nothing above it. A past
    // league with an unknown id gives no promotion either.
    for (const auto& [previous, current, isClaimed, isDue] : {Case{"league_3", "league_4", false, true},
                                                              {"league_3", "league_4", true, false},
                                                              {"league_4", "league_3", false, false},
                                                              {"league_3", "league_3", false, false},
                                                              {"league_8", "league_8", false, true},
                                                              {"gone", "league_8", false, false}}) {
        const auto before = MakeInfo(previous, 1, /*hasReward=*/true);
        before->Reward->Claimed = isClaimed;
        SetLeagues(MakeInfo(current, 2), before);
        EXPECT_EQ(promotion.ShouldShowLeaguePromotion(), isDue) << previous << " to " << current;
    }
    // Without a past season there is nothing to compare, and no promotion is due.
    SetLeagues(MakeInfo("league_3", 2));
    EXPECT_FALSE(promotion.ShouldShowLeaguePromotion());
}

TEST_F(LeaguesTest, APromotionWithoutAnAnswerHoldsNobody)
{
    SetLeagues(MakeInfo("league_4", 2), MakeInfo("league_3", 1, /*hasReward=*/true));
    const TestRouter& router = TakeTheServersPlace();
    Client::LeaguePromotionModule promotion(Services());
    int ends = 0;
    promotion.OnLeaguePromotionEnded.Add([&ends] { ++ends; });
    promotion.ShowLeaguePromotion();
    ASSERT_TRUE(ClientRun::Find<TransparentBlockerWindowController>());
    // Twelve seconds pass without an answer. By then the blocker must be gone and the end told
    // once, or the player would be stuck in the menu.
    for (int second = 0; second < 12; ++second)
        Run->World.Step(1.0f);
    EXPECT_FALSE(ClientRun::Find<TransparentBlockerWindowController>());
    EXPECT_EQ(ends, 1) << "the menu goes on";

    // The answer comes late, while another window is open. The league popup has to wait until that
    // window is hidden.
    const auto other = std::make_shared<InfoPopupController>();
    WindowsPool::Instance().ShowWindow(other, WindowLayer::High);
    Receive(std::make_shared<PromoteLeagueResponse>(router.All<PromoteLeagueRequest>().back()->RequestId));
    Run->Frames(10);
    EXPECT_FALSE(ClientRun::Find<LeagueInfoPopupController>());
    other->HideWindow();
    Run->Frames(10);
    EXPECT_TRUE(ClientRun::Find<LeagueInfoPopupController>()) << "seen late, and where nothing else is seen";
}

TEST_F(LeaguesTest, TheWaitingBallLeavesWhenTheTableComes)
{
    SetLeagues(MakeInfo("league_1", 1));
    TestRouter& router = TakeTheServersPlace();
    const auto popup = OpenPopup();
    const auto* waiting = popup->LocalView()->LeagueBody->Owner()->FindChild("ObjWaiting");
    ASSERT_TRUE(waiting);
    EXPECT_TRUE(waiting->IsActive());
    ASSERT_TRUE(Run->Press<LeagueInfoPopupController>("BtnLeagues"));
    EXPECT_FALSE(waiting->IsActive()) << "the leagues are known";
    // The table arrives while the list of leagues is shown. Going back to the players must not
    // bring the waiting ball into sight again.
    FillTable(router, 5, 0);
    ASSERT_TRUE(Run->Press<LeagueInfoPopupController>("BtnPlayers"));
    EXPECT_FALSE(waiting->IsActive());
}

TEST_F(LeaguesTest, ASeasonThatEndsWhileTheMenuIsOpenBringsTheNextTables)
{
    SetLeagues(MakeInfo("league_1", 1));
    TestRouter& router = TakeTheServersPlace();
    FillTable(router, 1, 0);
    const auto popup = OpenPopup();
    // Counts the cells from the top until an index has none. This gives the length of a table
    // short enough to have all its rows built, as the tables here are.
    const auto rows = [&] {
        int count = 0;
        while (ListOf(*popup).GetCellForIndex(count))
            ++count;
        return count;
    };
    const int rowsBefore = rows();

    const size_t asked = router.All<GetRatingRequest>().size();
    SetLeagues(MakeInfo("league_2", 2), MakeInfo("league_1", 1, /*hasReward=*/true));
    const auto requests = router.All<GetRatingRequest>();
    // A new season asks for two tables, the current one and the one that has just ended.
    ASSERT_EQ(requests.size(), asked + 2);
    // The new table gets two players and the old one a single player, so the number of rows tells
    // which of them is shown.
    for (size_t i = asked; i < requests.size(); ++i)
        Receive(MakeTable(requests[i]->RequestId, requests[i]->RatingKind == RatingKind::Current ? 2 : 1, 0));
    EXPECT_GT(rows(), rowsBefore) << "the open table is the new season's";
    popup->ShowPreviousLeagueLayout();
    EXPECT_EQ(rows(), rowsBefore);
}

TEST_F(LeaguesTest, ARefusedPromotionIsForgotten)
{
    SetLeagues(MakeInfo("league_4", 2), MakeInfo("league_3", 1, /*hasReward=*/true));
    const TestRouter& router = TakeTheServersPlace();
    // Answers the latest promotion request. The id is looked up at each call, so the answer must
    // be made after the ShowLeaguePromotion that it belongs to.
    const auto answer = [&router](bool isRefused) {
        auto message = std::make_shared<PromoteLeagueResponse>(router.All<PromoteLeagueRequest>().back()->RequestId);
        if (isRefused)
            message->Error = std::make_shared<Shared::Messages::BaseError>(Shared::Messages::ErrorType::AlreadyGiven);
        return message;
    };
    {
        // Both modules live in this scope and end with it, as they would when the player leaves
        // the menu.
        Client::LeaguePromotionModule firstVisit(Services());
        firstVisit.ShowLeaguePromotion();
        EXPECT_TRUE(ClientRun::Find<TransparentBlockerWindowController>()) << "no match starts meanwhile";
        Receive(answer(/*isRefused=*/true));
        EXPECT_FALSE(ClientRun::Find<TransparentBlockerWindowController>());
        Client::LeaguePromotionModule secondVisit(Services());
        // The refusal must leave nothing behind that would keep a second module from showing the
        // promotion.
        secondVisit.ShowLeaguePromotion();
        Receive(answer(/*isRefused=*/false));
        // The answer holds no rewards, so hiding this popup leads straight to the new league, with
        // no box in between.
        const auto popups = WindowsPool::Instance().GetActiveController<LeagueInfoPopupController>();
        ASSERT_TRUE(popups);
        popups->HideWindow();
        EXPECT_TRUE(ClientRun::Find<NewLeaguePopupController>()) << "without a reward there is no box";
        CloseWindows();
        // This request is still open when the scope ends, so its answer finds no module to show
        // it.
        secondVisit.ShowLeaguePromotion(); // The player leaves the menu.
    }
    Receive(answer(/*isRefused=*/false));
    EXPECT_FALSE(ClientRun::Find<LeagueInfoPopupController>());
    Client::LeaguePromotionModule thirdVisit(Services());
    // No answer is sent after this call: the popup can appear at once only because the earlier
    // answer was kept.
    thirdVisit.ShowLeaguePromotion();
    EXPECT_TRUE(ClientRun::Find<LeagueInfoPopupController>()) << "what came meanwhile is seen at once";
}

TEST_F(LeaguesTest, KeepsTheTableOfTheLatestRequestOnly)
{
    LeagueModule& module = Services().LeagueModule();
    SetLeagues(MakeInfo("league_2", 7), MakeInfo("league_1", 6));
    TestRouter& router = TakeTheServersPlace();
    // Each check asks for the current table and then the previous one. Requests 0 and 1 belong to
    // the first check, 2 and 3 to the second, and the second pair replaces the first.
    module.CheckLeagues();
    module.CheckLeagues();
    const auto requests = router.All<GetRatingRequest>();
    ASSERT_EQ(requests.size(), 4u);
    EXPECT_EQ(requests[0]->PageSize, League("league_2").MaxPlayers);
    EXPECT_FALSE(module.CurrentLeagueRatingUpdated.Get());

    // This answers a request that a later one has replaced, so its five players must not be
    // counted.
    Receive(MakeTable(requests[0]->RequestId, 5));
    EXPECT_EQ(module.GetLeaguePlayerCount("league_2", 7), 0);
    // A refusal with the right id does not count as an update either. The same request can still
    // be answered with a table further down.
    const auto refusal = MakeTable(requests[2]->RequestId, 0);
    refusal->Error = std::make_shared<Shared::Messages::BaseError>(Shared::Messages::ErrorType::MetagameException);
    Receive(refusal);
    EXPECT_FALSE(module.CurrentLeagueRatingUpdated.Get());
    Receive(MakeTable(requests[3]->RequestId, 4, 2));
    EXPECT_TRUE(module.PreviousLeagueRatingUpdated.Get()) << "the other table has nothing to do with it";
    Receive(MakeTable(requests[2]->RequestId, 3, 1));
    EXPECT_TRUE(module.CurrentLeagueRatingUpdated.Get());

    EXPECT_EQ(module.GetLeaguePlayerCount("league_2", 7), 3);
    EXPECT_EQ(module.GetLeaguePlayerCount("league_1", 6), 4);
    EXPECT_EQ(module.GetLeaguePlayerCount("league_1", 7), 0) << "another season";
    const Text& player = Services().PlayerData().PlayerId().Get();
    // The player was put at place 2 of the previous table. An id that is not in the table gives
    // -1.
    EXPECT_EQ(module.GetLeagueRatingSlotIndexForPlayerId("league_1", 6, player), 2);
    EXPECT_EQ(module.GetLeagueRatingSlotIndexForPlayerId("league_1", 6, "nobody"), -1);
    // The table has three slots, 0 to 2, so the indexes just outside on both sides give null.
    EXPECT_FALSE(module.GetLeagueRatingSlotByIndex("league_2", 7, -1));
    EXPECT_FALSE(module.GetLeagueRatingSlotByIndex("league_2", 7, 3));
    // A new name is seen at once in tables whose season still runs.
    EXPECT_EQ(module.GetLeagueRatingSlotByIndex("league_2", 7, 1)->Profile->Nick, Services().PlayerData().Nick().Get());
    EXPECT_EQ(module.GetLeagueRatingSlotByIndex("league_1", 6, 2)->Profile->Nick, "old name");
}

TEST_F(LeaguesTest, AnArrivalKeepsTheTablesThatHaveJustCome)
{
    LeagueModule& module = Services().LeagueModule();
    SetLeagues(MakeInfo("league_2", 7), MakeInfo("league_1", 6));
    TestRouter& router = TakeTheServersPlace();
    module.CheckLeagues();
    for (const auto& request : router.All<GetRatingRequest>())
        Receive(MakeTable(request->RequestId, 3));
    // Both tables have just come, so this check sends nothing and the count stays at two.
    module.CheckOldLeagues();
    EXPECT_EQ(router.All<GetRatingRequest>().size(), 2u);
    // After a long frame the tables count as old, and the next check asks for both again, which
    // makes four requests.
    Run->LongFrame();
    module.CheckOldLeagues();
    EXPECT_EQ(router.All<GetRatingRequest>().size(), 4u);
}

TEST_F(LeaguesTest, PutsHeadingsBetweenThePlaces)
{
    // Rows is the number of players plus the headings. PlacesAndRows pairs a place in the table
    // with the row where it is shown, both from 0 on.
    struct Case {
        int Promotion, Demotion, Rows;
        std::vector<std::pair<int, int>> PlacesAndRows;
        std::vector<int> Headings;
    };
    TestRouter& router = TakeTheServersPlace();
    SetLeagues(MakeInfo("league_2", 7));
    FillTable(router, 30, 0);
    LeaguePlayerDataProvider provider(Services());
    // A heading moves all places below it down by one row. With ranges 5 and 25, place 4 keeps row
    // 4, row 5 is a heading, place 5 gets row 6, and place 25 stands below two headings in row 27.
    // A range of -1 gives no heading, while 0 puts one above the first place. Place -1 stays -1.
    for (const auto& [promotion, demotion, rows, places, headings] :
         {Case{5, 25, 32, {{0, 0}, {4, 4}, {5, 6}, {24, 25}, {25, 27}, {29, 31}, {-1, -1}}, {5, 26}},
          {-1, 20, 31, {{0, 0}, {19, 19}, {20, 21}}, {20}},
          {10, -1, 31, {{9, 9}, {10, 11}, {29, 30}}, {10}},
          {0, -1, 31, {{0, 1}}, {0}},
          {-1, -1, 30, {{0, 0}, {29, 29}}, {}}}) {
        SCOPED_TRACE(testing::Message() << promotion << " rise, from " << demotion << " on they fall");
        // The ranges are written to the config before Init, so that the provider lays out its rows
        // by them.
        League("league_2").PromotionRange = promotion;
        League("league_2").DemotionRange = demotion;
        provider.Init("league_2", 7);
        EXPECT_EQ(provider.GetCellsCount(), rows);
        for (const auto& [place, row] : places)
            EXPECT_EQ(provider.GetActualCellIndex(place), row) << place;
        std::vector<int> found;
        for (int row = 0; row < rows; ++row)
            if (provider.GetCellTypeKeyForIndex(row) == "PlayerZone")
                found.push_back(row);
        EXPECT_EQ(found, headings);
    }
}

TEST_F(LeaguesTest, ThePlayerRisesPastTheOthersAfterAMatch)
{
    TestRouter& router = TakeTheServersPlace();
    SetLeagues(MakeInfo("league_1", 7));
    // Without a heading for the promotion, the upper rows have the same numbers as the places,
    // which the checks below rely on.
    League("league_1").PromotionRange = -1;
    FillTable(router, 10, 2);
    const auto popup = OpenPopup();
    UIDynamicScrollView& list = ListOf(*popup);
    const auto rankOf = [&](int row) {
        const auto& cell = dynamic_cast<LeaguePlayerCell&>(*list.GetCellForIndex(row));
        return cell.PlayerId().Str();
    };
    const std::string player = Services().PlayerData().PlayerId().Get();
    const auto changes = std::make_shared<LeagueChanges>();
    // Chart positions count from 1 and rows from 0: the player climbs from position 6, row 5, to
    // position 3, row 2.
    changes->CurrentChartPosition = 3;
    changes->LastChartPosition = 6;
    changes->TotalEarned = 12345;

    // The table stays as it was while the window opens.
    popup->RunPlayerProgress(changes);
    // The table already has the player in row 2, but the popup first shows the old order. With the
    // player back in row 5 the others close up, and the player with id "3" stands in row 2.
    EXPECT_EQ(rankOf(5), player);
    EXPECT_EQ(rankOf(2), "3");
    Engine::SceneObject& blocker = *popup->LocalView()->Blocker;
    // The blocker becomes active when the move begins. From then on the list has its final order,
    // and what moves is the content of the cells.
    ASSERT_TRUE(Run->Run([&] { return blocker.IsActive(); }));
    EXPECT_EQ(rankOf(2), player);
    auto& cell = dynamic_cast<LeaguePlayerCell&>(*list.GetCellForIndex(2));
    EXPECT_NE(cell.GetContent().Owner()->Parent(), cell.Owner()) << "it moves above the list";
    Run->Frames(12);
    EXPECT_FALSE(blocker.IsActive());
    // The content must return to its own cell, or the cell would scroll without it.
    EXPECT_EQ(cell.GetContent().Owner()->Parent(), cell.Owner());
    EXPECT_EQ(cell.EarnedSoft(), 12345);
    EXPECT_EQ(cell.GetContent().Owner()->LocalScale(), Engine::Vector3::ONE);

    // A popup that is closed in the middle leaves whole rows behind for the next one.
    popup->LocalView()->LeagueBody->RunPlayerProgress(changes, &blocker);
    // Two frames are too few for the move, which took up to twelve above, so the popup is closed
    // in its middle.
    Run->Frames(2);
    popup->HideWindow();
    EXPECT_FALSE(blocker.IsActive());
    const auto next = OpenPopup();
    Run->Frames(10);
    for (int row = 0; row < 6; ++row) {
        const auto& again = dynamic_cast<LeaguePlayerCell&>(*ListOf(*next).GetCellForIndex(row));
        EXPECT_EQ(again.GetContent().Owner()->Parent(), again.Owner());
    }
    next->HideWindow();
}

TEST_F(LeaguesTest, AMatchShowsTheTableToWhoHasClimbed)
{
    using Completed = Shared::Messages::MatchCompleted;
    TestRouter& router = TakeTheServersPlace();
    SetLeagues(MakeInfo("league_1", 7));
    FillTable(router, 10, 2);
    struct Case {
        Completed::CompletedState State;
        int32_t Before, After;
        bool IsShown;
    };
    using enum Completed::CompletedState;
    int exits = 0;
    // Stores a match result and starts the popups that follow a match. The caller owns them and
    // decides when they end. The counter is cleared before Start, since Start calls the exit at
    // once when there is nothing to show.
    const auto endMatch = [&](Completed::CompletedState state, int32_t before, int32_t after) {
        const auto result = std::make_shared<Completed>();
        result->State = state;
        result->LeagueChanges = std::make_shared<LeagueChanges>();
        result->LeagueChanges->LastChartPosition = before;
        result->LeagueChanges->CurrentChartPosition = after;
        Services().PlayerData().LastMatchData().SetLastMatchCompleted(result);
        exits = 0;
        auto popups = std::make_unique<Gameplay::PostGamePopups>(Services(), Network::CustomNetworkMode::None,
                                                                 /*lastUnlockedRoom=*/3, [&exits] { ++exits; });
        popups->Start(/*shouldSkipInterstitial=*/true);
        return popups;
    };
    // A smaller position is a better one, so 6 to 3 is a climb. Staying at 3, falling to 4 and
    // climbing in a lost match show no table.
    for (const auto& [state, before, after, isShown] :
         {Case{Win, 6, 3, true}, {Win, 3, 3, false}, {Win, 3, 4, false}, {Loose, 6, 3, false}}) {
        const auto popups = endMatch(state, before, after);
        const auto table = ClientRun::Find<LeagueInfoPopupController>();
        EXPECT_EQ(table != nullptr, isShown) << before << " to " << after;
        // An open table holds the exit back until it is hidden. Without a table the exit has been
        // called already, and in both cases it is called once.
        EXPECT_EQ(exits, isShown ? 0 : 1);
        if (table)
            table->HideWindow();
        EXPECT_EQ(exits, 1) << "the menu comes when it is closed";
    }

    // The popups are destroyed while their table is still open. Hiding it later must not call the
    // exit, whose owner may be gone.
    endMatch(Win, 6, 3).reset(); // The line was lost.
    const auto table = ClientRun::Find<LeagueInfoPopupController>();
    ASSERT_TRUE(table);
    table->HideWindow();
    EXPECT_EQ(exits, 0);
}

TEST_F(LeaguesTest, OneLongFrameEndsTheMoveOnce)
{
    TestRouter& router = TakeTheServersPlace();
    SetLeagues(MakeInfo("league_1", 7));
    FillTable(router, 10, 1);
    const auto popup = OpenPopup();
    Run->Frames(20);
    LeaguePlayerDataProvider provider(Services());
    provider.Init("league_1", 7);
    // The test drives a mover of its own over the popup's list, so that the move starts exactly
    // when it is told to and not when a window has opened.
    LeaguePlayerCellMover mover(provider, ListOf(*popup), *popup->LocalView()->Owner());
    int ends = 0;
    mover.OnAnimationEnded.Add([&] { ++ends; });
    LeagueChanges changes;
    changes.CurrentChartPosition = 2;
    changes.LastChartPosition = 5;
    // The move starts right after a frame of three seconds. However much of that time it takes in,
    // the end must be told once and the blocker released.
    Run->World.Step(3.0f); // A phone call takes this time.
    mover.RunPlayerMoveAnimation(changes, popup->LocalView()->Blocker.Get());
    Run->Frames(5);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(popup->LocalView()->Blocker->IsActive());

    // The table has ten players, so neither row exists. The move still has to report its end and
    // release the blocker, or the window would stay blocked.
    changes.CurrentChartPosition = 800; // Nobody sees this row.
    changes.LastChartPosition = 900;
    mover.RunPlayerMoveAnimation(changes, popup->LocalView()->Blocker.Get());
    Run->Frames(5);
    EXPECT_EQ(ends, 2);
    EXPECT_FALSE(popup->LocalView()->Blocker->IsActive());
    popup->HideWindow();
}

TEST_F(LeaguesTest, TenThousandPlayersScrollLikeTen)
{
    TestRouter& router = TakeTheServersPlace();
    SetLeagues(MakeInfo("league_1", 7));
    const auto popup = OpenPopup();
    std::vector<size_t> rows;
    for (const int players : {30, 10'000}) {
        // The module asks for a page of MaxPlayers slots, so the limit is raised along with the
        // size of the table.
        League("league_1").MaxPlayers = players;
        // The player gets the last place but one. The list opens there, which is why the very last
        // row must have a cell.
        FillTable(router, players, players - 2);
        Run->Frames(15);
        UIDynamicScrollView& list = ListOf(*popup);
        // This counts the cells that exist in the scene, not the places in the table.
        rows.push_back(list.Owner()->AllOnDescendants<LeaguePlayerCell>().size());
        EXPECT_TRUE(list.GetCellForIndex(players - 1)) << "the list opens at the player";
        // From the top of the list the player's row lies far below, so the copy has to stand at
        // the lower edge, where the anchor's y is 0.
        list.ScrollToIndex(0, /*animated=*/false);
        Run->Frames(2);
        EXPECT_TRUE(list.GetCellForIndex(0));
        // A copy of the player's row stays in sight, on the side where the row is.
        const auto* copy = popup->LocalView()->LeagueBody->Owner()->FindChild("Pinned/PlayerCell");
        EXPECT_TRUE(copy->IsActive());
        EXPECT_EQ(copy->FindBehaviour<Engine::Rectangle>()->AnchorMin().y, 0.0f);
    }
    // Two spare cells are allowed for a different position in the list. Beyond that, the number of
    // cells must not grow with the number of players.
    EXPECT_LE(rows[1], rows[0] + 2);
    popup->HideWindow();
}

TEST_F(LeaguesTest, ThePageOpensWithTheSecondRoom)
{
    LeagueModule& module = Services().LeagueModule();
    using enum LeagueModule::LeagueAppearanceState;
    EXPECT_EQ(module.LeagueAppearance(), Unlocked) << "the menu says that there is something new";
    const auto rooms = std::make_shared<Shared::Messages::Models::PlayerSharedRooms>();
    // With one room unlocked the page can be visited, but its lock stays and the visit does not
    // count as having seen the leagues.
    rooms->LastUnlockedRoomId = 1;
    Change(rooms);
    const auto page = ClientRun::Find<LeagueMenuController>();
    ASSERT_TRUE(page);
    page->SetPageActive(true);
    page->OnPageFocus();
    EXPECT_TRUE(page->LocalView()->InitialLock->IsActive());
    EXPECT_EQ(module.LeagueAppearance(), Unlocked);

    const auto more = std::make_shared<Shared::Messages::Models::PlayerSharedRooms>();
    more->LastUnlockedRoomId = 2;
    Change(more);
    // The page is left and entered again. With the second room unlocked, this visit removes the
    // lock and turns the state from Unlocked to Opened.
    page->SetPageActive(false);
    page->SetPageActive(true);
    page->OnPageFocus();
    EXPECT_FALSE(page->LocalView()->InitialLock->IsActive());
    EXPECT_EQ(module.LeagueAppearance(), Opened);
}
