/*
 * Takes a player through the lava event: joining it from the menu, the windows after a match, and
 * matches that are played to a win and a loss. The state of the event is put into the server's
 * player before a client signs in, so a late stage is reached without playing up to it. The client
 * remembers which stage it showed last, and the tests set this by hand where the window must
 * appear again.
 */
#include "model/events/LavaEvent.h"
#include "core/data/PlayerData.h"
#include "engine/view/VideoPlayer.h"
#include "lane/ObjectHolder.h"
#include "match/PostGamePopups.h"
#include "screens/events/EventModule.h"
#include "screens/events/lava/LavaEventWindows.h"
#include "screens/menu/MainMenuController.h"
#include "screens/progress/leagues/LeagueInfoPopup.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/app/PlayedMatch.h"

using Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent::LavaEventState;
using namespace UISystem;

namespace {

// The previous stage is one win back but not below zero: 8 wins follow 7, and 0 follows 0.
nlohmann::json Event(const char* state, int wins, int players, int playersBefore)
{
    return {{"State", state},
            {"MaxGames", 8},
            {"PlayerReward", 55},
            {"CurrentStage", {{"GameOrder", wins}, {"Players", players}}},
            {"PreviousStage", {{"GameOrder", std::max(wins - 1, 0)}, {"Players", playersBefore}}}};
}

class LavaEventTest : public CoreLoopTest {
protected:
    LavaEventTest()
        : CoreLoopTest({.Events = true})
    {
    }
};

int StandingPlayers(const ClientRun& run)
{
    int count = 0;
    for (const auto* avatar : run.World.AllBehaviours<LavaEventMainWindowAvatarHolder>())
        count += avatar->Owner()->IsActive();
    return count;
}

} // namespace

TEST_F(LavaEventTest, APlayerJoinsTheLavaEventFromTheHomePage)
{
    // Given before the client exists, so that it signs in with the room already unlocked.
    Server.ChangePlayers({{"PlayerSharedRooms", {{"LastUnlockedRoomId", 3}}}});
    ClientRun run;
    // A fixed noon puts the end of the event a known half day ahead.
    Engine::Clock::HoldWallClock({2026, 12, 28, 12, 0, 0});
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    ASSERT_TRUE(run.Press<MainMenuController>("BtnLavaEvent")) << Log.Text();
    ASSERT_TRUE(run.Press<LavaEventStartWindowController>("BtnStart"));
    ASSERT_TRUE(run.Run([] { return ClientRun::Find<LavaEventMainWindowController>() != nullptr; })) << Log.Text();
    EXPECT_FALSE(ClientRun::Find<LavaEventStartWindowController>());
    EXPECT_EQ(ClientRun::Find<LavaEventMainWindowController>()->LocalView()->_winsLbl->Text(), "0/8");
    // One more player stands hidden behind the others, and falls after the first match.
    EXPECT_EQ(StandingPlayers(run), 16);
    ASSERT_TRUE(run.Press<LavaEventMainWindowController>("BtnCloseCross"));
    EXPECT_EQ(Server.RequestCount("StartLavaEventRequest"), 1);

    // Over midnight the event ends, and nobody has joined the next one yet.
    ASSERT_TRUE(run.Press<MainMenuController>("BtnLavaEvent"));
    ASSERT_TRUE(run.Run([] { return ClientRun::Find<LavaEventMainWindowController>() != nullptr; }));
    // At most about twelve hours remain from the noon set above, and a single step covers them.
    run.World.Step(static_cast<float>((Engine::DateTime(2026, 12, 29) - Engine::Clock::UtcNow()).TotalSeconds()));
    EXPECT_TRUE(run.Run([] { return !ClientRun::Find<LavaEventMainWindowController>(); })) << Log.Text();
    EXPECT_EQ(run.Machine->PlayerData().LavaEvent().Get()->State, LavaEventState::NotStarted);
}

TEST_F(LavaEventTest, AMatchMovesThePlayerOnOverTheLavaOnce)
{
    struct LavaCase {
        const char* Name;
        nlohmann::json Event;
        size_t OtherWinners; ///< The other winners whose pictures are shown. There are none without the window.
        bool IsWon;
        const char* Sharers = ""; ///< The number of winners who share the prize, as the window tells it.
    };
    // The player is not counted among the others: 3 players leave 2, and 31 leave 30, of whom 8
    // have pictures. The blanks around the numbers keep 2 from being found in 12.
    const LavaCase cases[] = {
        {"one stage further", Event("Started", 1, 80, 100), 0, false},
        {"knocked out", Event("Loose", 3, 20, 20), 0, false},
        {"across, with two others", Event("Win", 8, 3, 6), 2, true, " 2 "},
        {"across, with more than have pictures", Event("Win", 8, 31, 40), 8, true, " 30 "},
        {"across alone", Event("Win", 8, 1, 4), 0, true},
    };
    for (const LavaCase& wanted : cases) {
        SCOPED_TRACE(wanted.Name);
        // Each case gets a client of its own, and nothing that an earlier one stored may tell it
        // which stage was shown.
        PlayerStorage::DeleteAll();
        Server.ChangePlayers({{"PlayerSharedLavaEvent", wanted.Event}});
        ClientRun run;
        ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
        run.Frames(20);
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore(); // This closes the menu's own popups.
        // The match before has shown this stage. A fall leaves the player on the same stone.
        const int wins = wanted.Event["CurrentStage"]["GameOrder"];
        // The start at 1 gives 0 and a win at 8 gives 7, one behind, while the fall at 3 gives 3.
        run.Machine->EventModule().SetLastShowedEventStage(wanted.Event["State"] == "Loose" ? wins : wins - 1);
        // Declared before the popups, since their callback holds a reference to it.
        int exits = 0;
        const auto play = [&] {
            return std::make_unique<Gameplay::PostGamePopups>(*run.Machine, Network::CustomNetworkMode::None, 1,
                                                              [&exits] { ++exits; });
        };
        // Held in a variable, because dropping the pointer would destroy the popups while their
        // windows are still to come.
        const auto first = play();
        first->Start(/*shouldSkipInterstitial=*/true);
        ASSERT_TRUE(
            run.Run([] { return ClientRun::FindButton<LavaEventMainWindowController>("BtnClose") != nullptr; }));
        run.Frames(2);
        EXPECT_EQ(ClientRun::Find<LavaEventMainWindowController>()->LocalView()->_castaway->IsPlaying(),
                  wanted.Event["State"] == "Loose");
        ASSERT_TRUE(run.Press<LavaEventMainWindowController>("BtnClose")) << Log.Text();
        if (wanted.IsWon) {
            ASSERT_TRUE(run.Run([] { return ClientRun::Find<LavaEventWinWindowController>() != nullptr; }));
            const LavaEventWinWindowView& view = *ClientRun::Find<LavaEventWinWindowController>()->LocalView();
            size_t shown = 0;
            for (const auto& picture : view._prizeSharePanel->ImgPlayersAvatar)
                shown += picture->Owner()->IsActive();
            EXPECT_EQ(shown, wanted.OtherWinners);
            EXPECT_NE(view._prizeDescriptionLbl->Text().find(wanted.Sharers), std::string::npos);
            EXPECT_EQ(view._prizeGoldLbl->Text(), "55");
            ASSERT_TRUE(run.Press<LavaEventWinWindowController>("BtnClose"));
        }
        EXPECT_TRUE(run.Run([&] { return exits == 1; })) << Log.Text();

        const auto second = play();
        second->Start(/*shouldSkipInterstitial=*/true);
        // No frame runs after Start(), so the exit must come within the call itself.
        EXPECT_EQ(exits, 2) << "the same stage is not shown again";
    }
}

TEST_F(LavaEventTest, IsSurvivedAndLostInMatches)
{
    // After one more match the player is across.
    const nlohmann::json lastStep = Event("Started", 7, 5, 7);
    Server.ChangePlayers({{"PlayerSharedRooms", {{"LastUnlockedRoomId", 3}}}, {"PlayerSharedLavaEvent", lastStep}});
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    const auto& event = run.Machine->PlayerData().LavaEvent();
    for (const bool isWon : {true, false}) {
        SCOPED_TRACE(isWon);
        run.Frames(20);
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        ASSERT_TRUE(PlayedMatch(run).Start()) << Log.Text();
        ASSERT_TRUE(run.Run([&] {
            // Each call tries a throw until the result shows. The throw stands first in the
            // condition because the lost match needs it as well: put after isWon, it would never
            // be made there. The match to be won throws straight and then calls Sleep() on every
            // pin, while the other aims 0.4 aside for 1 ahead.
            if (TryToThrow(run, Engine::Vector3(isWon ? 0.0f : 0.4f, 0.0f, 1.0f)) && isWon)
                for (const auto& pin : run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>()->PinHolder->GetPins())
                    pin->Sleep();
            return PlayedMatch::IsResultShown();
        })) << Log.Text();
        EXPECT_EQ(event.Get()->State, isWon ? LavaEventState::Win : LavaEventState::Loose);
        UIButton& menu = *ClientRun::Find<PostGameController>()->LocalView()->BtnMainMenu;
        menu.Command().HandleClick(menu);
        ASSERT_TRUE(run.Press<LavaEventMainWindowController>("BtnClose")) << Log.Text();
        if (isWon) {
            const uint64_t gold = run.Machine->PlayerData().CurrenryGold().Get();
            // Only a lower bound, as the player may have owned gold before the prize.
            EXPECT_GE(gold, static_cast<uint64_t>(event.Get()->PlayerReward.value()));
            ASSERT_TRUE(run.Press<LavaEventWinWindowController>("BtnClose")) << Log.Text();
        }
        // The league popup need not come, but if it does it is closed here, so that it does not
        // hold up the way to the menu.
        ASSERT_TRUE(run.Run([&] {
            if (const auto league = ClientRun::Find<LeagueInfoPopupController>())
                WindowsPool::Instance().HideWindow(league);
            return run.Machine->CurrentStateType() == CoreLoopState::MainMenu;
        })) << Log.Text();
        if (isWon) {
            // The lost match starts from 7 wins again. The client learns of this by signing in
            // anew, and -1 makes it treat the stage as not yet shown, although the won round
            // showed one.
            Server.ChangePlayers({{"PlayerSharedLavaEvent", lastStep}});
            ASSERT_TRUE(run.SignInAgain());
            run.Machine->EventModule().SetLastShowedEventStage(-1);
        }
    }
    // The last match was lost, so the button leads to the end window, where the castaway plays.
    ASSERT_TRUE(run.Press<MainMenuController>("BtnLavaEvent")) << Log.Text();
    EXPECT_TRUE(run.Run([] {
        const auto end = ClientRun::Find<LavaEventEndWindowController>();
        return end && end->LocalView()->_castaway->IsPlaying();
    })) << Log.Text();
}
