/*
 * Starts the client against the local server and checks the usual way to the main menu, then that
 * a second start reuses the configs of the first.
 */
#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/loop/MonoCoreLoop.h"
#include "tests/core/loop/CoreLoopTest.h"

using namespace UISystem;

TEST_F(CoreLoopTest, ComesFromTheStartToTheMainMenu)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    EXPECT_EQ(run.States, (std::vector{CoreLoopState::Authorization, CoreLoopState::MainMenu}));
    // The state changes before its scene has loaded, so the scene is waited for.
    ASSERT_TRUE(run.Run([&] { return run.World.FindScene("MainMenuVisualScene") != nullptr; }));

    EXPECT_TRUE(run.Machine->PlayerData().IsAuthorized().Get());
    EXPECT_FALSE(run.Machine->PlayerData().PlayerId().Get().empty());
    EXPECT_TRUE(run.Machine->TemplateHolder().GetTemplateById("newbie_1"));
    EXPECT_EQ(PlayerStorage::GetInt(Client::Vocabulary::SESSION_ORDER_VALUE), 0);
    EXPECT_EQ(Server.RequestCount("ConfigListRequest"), 1);
}

TEST_F(CoreLoopTest, FetchesNoConfigAgain)
{
    for (int start = 0; start < 2; ++start) {
        // Each pass builds and destroys a whole client, while the server and the stored values
        // live on. That is why the session order goes from 0 to 1.
        ClientRun run;
        ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
        EXPECT_EQ(PlayerStorage::GetInt(Client::Vocabulary::SESSION_ORDER_VALUE), start);
    }
    // Both starts ask what configs there are, but only the first has to download them.
    EXPECT_EQ(Server.RequestCount("ConfigAnnounceRequest"), 2);
    EXPECT_EQ(Server.RequestCount("ConfigListRequest"), 1);
}
