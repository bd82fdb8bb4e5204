/*
 * Closes the notices that the main menu opens one by one and checks that they come to an end. Each
 * round waits 20 frames for the next window, and the loop stops when none appears.
 */
#include "core/data/PlayerData.h"
#include "tests/core/loop/CoreLoopTest.h"
#include "ui/windows/NoticeWindow.h"

using UISystem::NoticeWindow;

namespace {

/// The server has offers, leagues and events for everybody.
class EventfulTest : public CoreLoopTest {
protected:
    EventfulTest()
        : CoreLoopTest({.Events = true})
    {
    }
};

} // namespace

TEST_F(EventfulTest, ShowsWhatIsNewOneAfterTheOther)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    std::vector<std::string> seen;
    const auto isOpen = [&] { return ClientRun::Find<NoticeWindow>() != nullptr; };
    // The limit of ten keeps a notice that reopens forever from hanging the test; reaching it is
    // reported as a failure below.
    while (seen.size() < 10) {
        run.Frames(20);
        if (!isOpen())
            break;
        seen.emplace_back(Engine::TypeNameOf(*ClientRun::Find<NoticeWindow>()));
        // Must succeed, or the same open window would be counted again in the next round.
        ASSERT_TRUE(run.Press<NoticeWindow>(NoticeWindow::CLOSE_BUTTON));
    }
    EXPECT_FALSE(seen.empty());
    EXPECT_LT(seen.size(), 10u) << "the menu never comes to rest";
    EXPECT_EQ(std::ranges::count(seen, "LeagueInfoPopupController"), 0) << "leagues open with the second room";
}
