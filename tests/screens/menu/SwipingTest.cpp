/*
 * Plays touches on the main menu and checks the result once the pages have come to rest: how many
 * pages cover the screen, and which tab is selected. Places are shares of the screen from its
 * upper left corner, so a finger that moves towards a smaller x brings the page with the next
 * higher index. Each test builds its own MenuRun, which also resets the input, and reaches the
 * menu before the first touch. Rest comes between a touch and a check of the tab, because a page
 * in motion is not yet in place.
 */
#include "engine/base/Random.h"
#include "model/chests/ChestMessages.h"
#include "network/NetworkLayer.h"
#include "screens/progress/leagues/LeagueMenuController.h"
#include "tests/screens/menu/MenuRun.h"

using Engine::Vector2;
using Shared::Messages::RewardLine::GetWinChestsRequest;

TEST_F(CoreLoopTest, TheMenuSurvivesFastFarAndFrequentSwipes)
{
    MenuRun run;
    ASSERT_TRUE(run.ReachMenu()) << Log.Text();
    ASSERT_EQ(MenuRun::ChosenTab(), UISystem::MetaMenuHolder::DEFAULT_MENU_PAGE_INDEX);

    // The fixed seed gives the same moves in each run, so a round that fails can be played again.
    Engine::Random random(11);
    for (int round = 0; round < 60; ++round) {
        SCOPED_TRACE(round);
        for (int i = random.Between(1, 6); i > 0; --i) {
            const Vector2 from{random.Value(), random.Range(0.05f, 0.99f)};
            // Four of the eight values have no case of their own, so about half of the moves are
            // free swipes.
            switch (random.Below(8)) {
            case 0:
                run.Tap(MenuRun::TabPlace(random.Below(5)));
                break;
            case 1: // The finger leaves a tab before it is lifted.
                run.Swipe(MenuRun::TabPlace(random.Below(5)), {random.Value(), 0.5f}, 2);
                break;
            case 2:
                run.Menu().ShowRoomMenu();
                break;
            case 3:
                run.Machine->NetworkLayer().Send(std::make_shared<GetWinChestsRequest>());
                break;
            default: // The finger also goes far beyond the screen.
                run.Swipe(from, {random.Range(-2.0f, 3.0f), from.y}, random.Between(1, 12));
            }
        }
        // The random moves may have opened windows, which are closed before the pages are counted
        // and a tab is tapped.
        UISystem::WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        run.Rest();
        ASSERT_EQ(run.PagesInPlace(), 1) << Log.Text();
        const int page = MenuRun::ChosenTab();
        ASSERT_GE(page, 0);
        // The tap goes two tabs on and wraps round, from page 4 to (4 + 2) % 5 = 1. The target
        // differs from the page at hand, so a tap that does nothing is noticed.
        run.Tap(MenuRun::TabPlace((page + 2) % 5));
        run.Rest();
        ASSERT_EQ(MenuRun::ChosenTab(), (page + 2) % 5) << "from page " << page;
    }
}

TEST_F(CoreLoopTest, AFingerLiftedBesideATabLeavesThePagesFree)
{
    MenuRun run;
    ASSERT_TRUE(run.ReachMenu()) << Log.Text();
    // TabPlace(0) is {0.1, 0.96}, so the finger goes straight up and is lifted away from the tab.
    // This is no tap, and page 2 stays chosen.
    run.Swipe(MenuRun::TabPlace(0), {0.1f, 0.5f}, 5);
    run.Rest();
    ASSERT_EQ(MenuRun::ChosenTab(), 2);
    // An ordinary swipe afterwards must still move one page on, from 2 to 3.
    run.Swipe({0.9f, 0.4f}, {0.2f, 0.4f}, 10);
    run.Rest();
    EXPECT_EQ(MenuRun::ChosenTab(), 3);
}

TEST_F(CoreLoopTest, EveryPageLeadsToTheNextWhereverAFingerStarts)
{
    MenuRun run;
    ASSERT_TRUE(run.ReachMenu()) << Log.Text();
    for (const float height : {0.3f, 0.55f, 0.8f}) {
        run.Tap(MenuRun::TabPlace(0));
        run.Rest();
        for (const auto* leagues : run.World.AllBehaviours<UISystem::LeagueMenuView>())
            leagues->InitialLock->SetActive(false); // The leagues' table stands below the lock.
        for (int page = 0; page < 4; ++page) {
            // From the second turn on, this checks the page that the swipe of the turn before has
            // reached.
            ASSERT_EQ(MenuRun::ChosenTab(), page) << "at height " << height;
            run.Swipe({0.8f, height}, {0.2f, height}, 8);
            run.Rest();
        }
    }
}

TEST_F(CoreLoopTest, TheMenuComesBackWholeWhenTheLineBreaksUnderAFinger)
{
    MenuRun run;
    ASSERT_TRUE(run.ReachMenu()) << Log.Text();
    // The touch is played by hand because Swipe would lift the finger, which has to stay down
    // while the connection breaks.
    Engine::Input::BeginTouch(1, MenuRun::Pixel({0.8f, 0.4f}));
    run.World.Step(1.0f / 60.0f);
    Engine::Input::MoveTouch(1, MenuRun::Pixel({0.3f, 0.4f}));
    run.World.Step(1.0f / 60.0f);
    // The finger has moved from 0.8 to 0.3, half the width, so no page has its centre within a
    // hundredth of a width of the middle.
    ASSERT_EQ(run.PagesInPlace(), 0) << "half way to the next page";

    run.Machine->NetworkLayer().Disconnect();
    ASSERT_TRUE(run.RunUntil(CoreLoopState::Authorization)) << Log.Text();
    // The finger moves on and is lifted while the client is away from the menu, so the end of the
    // touch meets other screens than its beginning.
    Engine::Input::MoveTouch(1, MenuRun::Pixel({0.1f, 0.4f}));
    run.Frames(1);
    Engine::Input::EndTouch(1);
    ASSERT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    // The state alone does not prove that the menu's controller exists, so the test waits for it
    // before it looks at pages and tabs.
    ASSERT_TRUE(run.Run([] { return ClientRun::Find<UISystem::NavigationMenuController>() != nullptr; }));
    run.Rest();
    EXPECT_EQ(run.PagesInPlace(), 1);
    EXPECT_EQ(MenuRun::ChosenTab(), UISystem::MetaMenuHolder::DEFAULT_MENU_PAGE_INDEX);
    run.Swipe({0.8f, 0.4f}, {0.2f, 0.4f}, 8);
    run.Rest();
    EXPECT_EQ(MenuRun::ChosenTab(), UISystem::MetaMenuHolder::DEFAULT_MENU_PAGE_INDEX + 1);
}
