/*
 * Wins boxes in matches, on the season pass and in leagues, opens them one after the other in the
 * running client, and compares the player's holdings with those after a new sign-in. The reward is
 * caught from the server's response by an additional handler, and OpenedBox::Watch gets it to
 * compare with what is on the screen. Each box has to be watched to its end before the next is
 * asked for, as all of them share one visit.
 */
#include "model/cheats/CheatMessages.h"
#include "model/chests/ChestMessages.h"
#include "model/chests/WinChests.h"
#include "model/entities/Entities.h"
#include "model/leagues/LeagueMessages.h"
#include "model/season/SeasonPass.h"
#include "model/session/TestingMessages.h"
#include "screens/progress/QuestModule.h"
#include "screens/progress/leagues/LeagueInfoPopup.h"
#include "screens/progress/leagues/NewLeaguePopup.h"
#include "tests/app/Holdings.h"
#include "tests/app/OpenedBox.h"
#include "tests/screens/progress/ProgressTest.h"

using namespace Shared::Messages;
using namespace UISystem;
using Entities::ChestItem;

namespace {

/// Opens boxes of all kinds, one after the other in one visit.
class BoxesTest : public ProgressTest {
protected:
    // The number of match boxes and of league weeks, and the least number of boxes that the season
    // pass must give.
    static constexpr int OF_EACH_KIND = 5;

    // Sends a request through ask and gives the box from its answer, or null if no answer came or
    // its reward is no ChestItem. The handler is registered before asking so that no answer is
    // missed. It is removed before returning because it writes to a local variable.
    template <class Answer, class Request>
    std::shared_ptr<ChestItem> Claim(Request ask)
    {
        std::shared_ptr<ChestItem> reward;
        const Engine::Action<const std::shared_ptr<Answer>&> onAnswer([&](const std::shared_ptr<Answer>& answer) {
            reward = std::dynamic_pointer_cast<ChestItem>(answer->Reward);
        });
        Services().NetworkLayer().RegisterHandler<Answer>(onAnswer);
        ask();
        Settle();
        Services().NetworkLayer().UnRegisterHandler<Answer>(onAnswer);
        return reward;
    }

    // The holdings are taken before the new sign-in, which loads the player's data afresh. A
    // reward that the client has added wrongly shows up as a difference.
    void ExpectWhatTheServerHas()
    {
        const auto seen = HoldingsOf(Services().PlayerData());
        ASSERT_TRUE(Run->SignInAgain()) << Log.Text();
        EXPECT_EQ(seen, HoldingsOf(Services().PlayerData()));
    }
};

} // namespace

TEST_F(BoxesTest, StayClosedUntilTheyAreTappedAndHoldWhatTheServerGave)
{
    const auto gold = std::make_shared<CheatGoldRequest>();
    gold->AddGold = 10'000;
    Ask(gold);
    for (int box = 0; box < OF_EACH_KIND; ++box) {
        SCOPED_TRACE("won in a match " + std::to_string(box));
        Ask(std::make_shared<CheatWinChestRequest>());
        Ask(std::make_shared<RewardLine::GetWinChestsRequest>());
        const auto request = std::make_shared<RewardLine::UnlockChestWithHardRequest>();
        // The first entry is read unchecked, so the win and the request for the list must both
        // come before this line.
        request->WinChestId = Services().PlayerData().WinChestList().Get()[0]->Id;
        ASSERT_NO_FATAL_FAILURE(OpenedBox::Watch(
            *Run, Claim<RewardLine::UnlockChestWithHardResponse>([&] { Services().NetworkLayer().Send(request); })));
    }

    const auto points = std::make_shared<CheatRewardPointsRequest>();
    points->AddRewardPoints = 100'000;
    Ask(points);
    Ask(std::make_shared<CheatPaidSeasonPassRequest>());
    int boxes = 0;
    // Levels 1 to 59 are claimed on both rows, which makes 118 claims. Not each of them has to
    // give a box.
    for (int level = 1; level < 60; ++level)
        for (const auto claim :
             {&Client::QuestModule::ClaimSeasonPassFreeReward, &Client::QuestModule::ClaimSeasonPassPaidReward}) {
            SCOPED_TRACE("season " + std::to_string(level));
            const auto reward =
                Claim<RewardLine::GetSeasonPassRewardResponse>([&] { (Services().QuestModule().*claim)(level); });
            // Other rewards arrive here as null, and a box without a template counts as none.
            // Their windows are closed so that they do not cover the next box.
            if (!reward || reward->TemplateId.empty()) {
                CloseWindows();
                continue;
            }
            ++boxes;
            ASSERT_NO_FATAL_FAILURE(OpenedBox::Watch(*Run, reward));
        }
    // Without this check the loop would also pass if no claim had given a box.
    EXPECT_GE(boxes, OF_EACH_KIND);
    ExpectWhatTheServerHas();
}

TEST_F(BoxesTest, OfLeaguesToo)
{
    std::shared_ptr<ChestItem> reward;
    // This handler stays registered through all the weeks, because the promotion is answered after
    // a sign-in and not after a call that Claim could wrap.
    const Engine::Action<const std::shared_ptr<Leagues::PromoteLeagueResponse>&> onAnswer([&](const auto& answer) {
        reward = answer->Rewards.empty() ? nullptr : std::dynamic_pointer_cast<ChestItem>(answer->Rewards.front());
    });
    Services().NetworkLayer().RegisterHandler<Leagues::PromoteLeagueResponse>(onAnswer);
    for (int week = 0; week < OF_EACH_KIND; ++week) {
        SCOPED_TRACE(week);
        const auto silver = std::make_shared<Leagues::AddLeagueSoftCheatRequest>();
        silver->SoftCount = 10'000'000;
        Ask(silver);
        const auto warp = std::make_shared<Testing::WarpTimeRequest>();
        // Eight days are longer than a week, so the season in which the silver was earned is over
        // at the next sign-in.
        warp->TimeSpanString = "8.00:00:00";
        Ask(warp);
        ASSERT_TRUE(Run->SignInAgain()) << Log.Text();
        // The condition is asked again and again: it puts away the league popup that comes first,
        // until the window of the box is there.
        ASSERT_TRUE(Run->Run([] {
            if (const auto popup = ClientRun::Find<LeagueInfoPopupController>())
                popup->HideWindow();
            return ClientRun::Find<ChestOpenWindowController>() != nullptr;
        })) << Log.Text();
        ASSERT_NO_FATAL_FAILURE(OpenedBox::Watch(*Run, reward));
        CloseWindows();
    }
    ExpectWhatTheServerHas();
    // The handler refers to local variables, so it has to go before the test ends.
    Services().NetworkLayer().UnRegisterHandler<Leagues::PromoteLeagueResponse>(onAnswer);
}
