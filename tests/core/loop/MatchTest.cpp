/*
 * Follows the client through its states around a match: one that is over when the client returns,
 * a practice match played on the phone, and the first match of a new player. `ClientRun` records
 * the states it passes, and the tests compare that whole path and not just where it ends.
 */
#include "core/data/PlayerData.h"
#include "core/loop/states/MetaMenuState.h"
#include "network/NetworkLayer.h"
#include "screens/meta/MetaMenuHolder.h"
#include "tests/core/loop/CoreLoopTest.h"
#include "tutorial/TutorialModule.h"

using Client::CoreLoop::MetaMenuState;

namespace {

UISystem::MetaMenuHolder& MenuOf(ClientRun& run)
{
    // Works only while the main menu is the current state; in another state the cast to a
    // reference throws `std::bad_cast`.
    return dynamic_cast<MetaMenuState&>(*run.Machine->CoreLoopState()).Menu();
}

class NewPlayerTest : public CoreLoopTest {
protected:
    NewPlayerTest() : CoreLoopTest({.Tutorial = true}) {}
};

} // namespace

TEST_F(CoreLoopTest, GoesBackToTheMenuFromAMatchThatNoLongerIs)
{
    // Has to happen before the run starts, so that signing in finds the player still marked as
    // being in a match.
    Server.ChangePlayers({{"PlayerSharedState", {{"LogicState", 1}}}});
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    EXPECT_EQ(run.States, (std::vector{CoreLoopState::Authorization, CoreLoopState::MatchLoading,
                                       CoreLoopState::Loading, CoreLoopState::MainMenu}));
}

TEST_F(CoreLoopTest, PlaysPracticeWithoutTheServer)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    run.Frames(20);
    // Raises the menu's own event, as pressing the practice button would, with room 1.
    MenuOf(run).OnPracticeStart.Raise(1, "");
    ASSERT_TRUE(run.RunUntil(CoreLoopState::Game)) << Log.Text();
    EXPECT_EQ(run.Machine->PlayerData().LastMatchData().LastPlayedRoomId, 1);
    EXPECT_TRUE(run.World.FindScene("Game"));
    EXPECT_EQ(Server.RequestCount("MatchSyncRequest"), 0);

    // The line breaks during the match.
    run.Machine->NetworkLayer().Disconnect();
    // Practice needs no server for its turns, yet a lost connection still ends it and the client
    // signs in again.
    ASSERT_TRUE(run.RunUntil(CoreLoopState::Authorization));
    EXPECT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    EXPECT_FALSE(run.World.FindScene("Game"));
}

TEST_F(NewPlayerTest, BeginsWithTheTutorialsMatch)
{
    using Tutorial::TutorialStage;
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    EXPECT_EQ(run.States, (std::vector{CoreLoopState::Authorization, CoreLoopState::MatchLoading,
                                       CoreLoopState::TutorialGame, CoreLoopState::Loading, CoreLoopState::MainMenu}));
    EXPECT_EQ(run.Machine->TutorialModule().CurrentTutorialStage(), TutorialStage::Third);
    EXPECT_TRUE(run.World.FindScene("ComixScene"));
}
