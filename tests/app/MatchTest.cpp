/*
 * Runs the whole client, from sign-in through menus and matches and back, against a game server
 * held by the fixture. Tests press buttons, raise the menu's events or send requests, then let
 * frames pass until a condition on the core loop's state, a window or a request count holds. Tests
 * on `CoreLoopTest` make their own `ClientRun`, so they can change the server first; those on
 * `MainMenuTest` work with the fixture's `Run` and begin in the menu. Faults and player data set
 * on the server hold for the requests that follow, so the order of these steps matters.
 */
#include "app/states/MatchState.h"
#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/Lane.h"
#include "core/tutorial/TutorialModule.h"
#include "devtools/ExperimentModule.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"
#include "engine/ui/UserInterface.h"
#include "lane/ObjectHolder.h"
#include "match/GameStateMachine.h"
#include "model/match/MatchMessages.h"
#include "model/match/Rooms.h"
#include "model/player/PlayerComponents.h"
#include "network/NetworkLayer.h"
#include "resources/ResourceSystem.h"
#include "screens/arsenal/ArsenalBallEquipController.h"
#include "screens/arsenal/ArsenalMenuController.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/match/InGameController.h"
#include "screens/match/result/PostGameController.h"
#include "screens/match/rooms/PrepareMatchController.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "screens/system/BaseAlertWindowController.h"
#include "screens/system/SettingsController.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/app/TryToThrow.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/widgets/UIButton.h"

namespace {

/// Starts a match against another player in the first room.
void StartMatch(ClientRun& run, const LocalServer::GameServer& server)
{
    // Taken before sending, so that the wait below ends with this request and not with one from an
    // earlier match. In a second match on the same server it is 1 here, and the wait lasts until
    // the count is 2.
    const int earlier = server.RequestCount("StartMatchRequest");
    const auto request = std::make_shared<Shared::Messages::StartMatchRequest>();
    request->RoomID = 1;
    run.Machine->NetworkLayer().Send(request);
    ASSERT_TRUE(run.Run([&] { return server.RequestCount("StartMatchRequest") > earlier; }));
    // The menu's event comes only after the server has counted the request, because the client
    // then goes for a match that the server must already know.
    run.Menu().OnMatchStart.Raise();
    ASSERT_TRUE(run.RunUntil(CoreLoopState::Game));
}

/// Expects that the score sheet does no work for throws that it shows already, as each turn tells it all throws so far.
void ExpectSheetToStayAsItIs(ClientRun& run)
{
    // The pointer cast gives null outside a match and is used on the next line, so this helper may
    // be called only while the match state is the current one.
    const auto* state = dynamic_cast<Client::CoreLoop::MatchState*>(run.Machine->CoreLoopState());
    auto& match = dynamic_cast<Gameplay::GameStateMachine&>(*state->Match());
    Engine::UserInterface& ui = Engine::UserInterface::Current();
    // A step of no time lets the interface finish work that is still waiting, without moving the
    // match on. Without it that work would count against the sheet.
    run.World.Step(0.0f);
    // A copy of the counters, to be compared with those after the second step.
    const Engine::UiWork before = ui.Work();
    ClientRun::Find<UISystem::InGameController>()->FrameMonitor().SetThrowInfos(
        match.ClientMatchModule().GetMatchFrameInfos(), match.LocalPlayerId().Str());
    run.World.Step(0.0f);
    EXPECT_EQ(ui.Work().Layouts, before.Layouts);
    EXPECT_EQ(ui.Work().Texts, before.Texts);
}

/// Leaves the match by its settings.
void LeaveMatch(ClientRun& run)
{
    // Each press opens the window that holds the next button, so the three must stay in this
    // order. `ASSERT_TRUE` needs a function that returns nothing, which is why the helper gives no
    // result.
    ASSERT_TRUE(run.Press<UISystem::InGameController>("SettingsBtn"));
    ASSERT_TRUE(run.Press<UISystem::SettingsController>("BtnLeaveMatch"));
    ASSERT_TRUE(run.Press<UISystem::BaseAlertWindowController>("Leave"));
}

} // namespace

// Takes the way a player takes: room menu, play button, match, settings, result. Every refusal of
// the start is tried first on the same button, which shows that a refused start leaves the menu
// usable.
TEST_F(CoreLoopTest, GoesFromTheMenuByALaneIntoAMatchAndLeavesIt)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    run.Frames(20); // The menu's scene is there after these frames.
    run.Menu().ShowRoomMenu();
    run.Frames(5);
    const auto rooms = ClientRun::Find<UISystem::RoomMenuController>();
    ASSERT_TRUE(rooms) << Log.Text();
    UISystem::UIButton* play = rooms->GetCurrentRoomPlayButton();
    ASSERT_TRUE(play) << Log.Text();
    // After each refusal an alert must come up and the window that prepares a match must not. The
    // alert is closed with OK, so that the next round finds its own.
    for (const auto& fault : Refusals("StartMatchRequest")) {
        Server.SetGameFaults(fault);
        play->Command().HandleClick(*play);
        ASSERT_TRUE(run.Press<UISystem::BaseAlertWindowController>("OK")) << "nobody is free to play\n" << Log.Text();
        EXPECT_FALSE(ClientRun::Find<UISystem::PrepareMatchController>());
    }
    // Takes back the last refusal, or the click below would meet it again.
    Server.SetGameFaults({});
    play->Command().HandleClick(*play);
    ASSERT_TRUE(run.RunUntil(CoreLoopState::Game)) << Log.Text();

    LeaveMatch(run);
    EXPECT_FALSE(ClientRun::Find<UISystem::SettingsController>());
    EXPECT_TRUE(run.Run([] { return ClientRun::Find<UISystem::PostGameController>() != nullptr; })) << Log.Text();
}

// Leaves a match early with a given number of victories and compares the words and the picture of
// the next box with those expected.
TEST_F(CoreLoopTest, ALostMatchShowsTheBoxThatTheNextVictoryBrings)
{
    struct Case {
        int Victories;
        const char* Box;
        const char* Words;
    };
    // The box depends on the victories so far. With 2 the next victory is the third and brings the
    // newbie chest; with 3 it is the fourth and brings the common one.
    for (const auto& [victories, box, words] : {Case{2, "win_newbie_chest", "Win a match to get it"},
                                                Case{3, "win_common_chest", "Win this or a better one"}}) {
        // Must come before the client starts, since it learns the player's victories from the
        // server. Each case has a client of its own for the same reason.
        Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"TotalWins", victories}}}}}});
        ClientRun run;
        ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
        run.Frames(20); // The menu's scene is there after these frames.
        StartMatch(run, Server);
        LeaveMatch(run);
        ASSERT_TRUE(run.Run([] { return ClientRun::Find<UISystem::PostGameController>() != nullptr; })) << Log.Text();
        const UISystem::PostGameView& view = *ClientRun::Find<UISystem::PostGameController>()->LocalView();
        // The result window is there before its words are. The label stays empty for some frames,
        // and reading it at once would compare an empty text.
        ASSERT_TRUE(run.Run([&] { return !view.LblNextChest->Text().empty(); })) << "the server has judged it";
        EXPECT_EQ(view.LblNextChest->Text(), words);
        const auto picture = ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(
            Client::EntityTemplatesHolder::GetPathToChestIcon(box));
        // Checked by itself, because a picture that is missing on both sides would pass the
        // comparison below.
        EXPECT_TRUE(picture);
        EXPECT_EQ(view.NextChestImg->Sprite(), picture);
        ASSERT_TRUE(run.Press<UISystem::PostGameController>("BtnMainMenu")) << Log.Text();
        ASSERT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    }
}

// An experiment runs in the same game screen as a match and is left by the same three buttons, but
// it ends in the menu without a press on a result window.
TEST_F(MainMenuTest, GoesFromAnExperimentBackToTheMenu)
{
    // The stage has to be active before the event is raised, since the event itself says nothing
    // about an experiment.
    Run.Machine->ExperimentModule().ActivateState(Client::ExperimentStage::TestBounciness);
    Run.Menu().OnMatchStart.Raise();
    ASSERT_TRUE(Run.Press<UISystem::InGameController>("SettingsBtn")) << Log.Text();
    ASSERT_TRUE(Run.Press<UISystem::SettingsController>("BtnLeaveMatch")) << Log.Text();
    ASSERT_TRUE(Run.Press<UISystem::BaseAlertWindowController>("Leave")) << Log.Text();
    EXPECT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
}

// Covers the page on which the room menu opens, its count of rooms when the client has looks for
// fewer than the server offers, and the event for a player with too little silver.
TEST_F(MainMenuTest, OffersTheDearestLaneThatThePlayerCanPay)
{
    // Gives the player this silver and these rooms, opens the room menu and returns it after two
    // frames. The result is empty if the menu did not come.
    const auto open = [&](uint64_t silver, std::initializer_list<int32_t> unlocked) {
        using namespace Shared::Messages::Models;
        const auto wallet = std::make_shared<PlayerSharedWallet>();
        wallet->Silver = silver;
        const auto rooms = std::make_shared<PlayerSharedRooms>();
        rooms->UnlockedRooms = unlocked;
        // The machine hands out its player data as const, so the cast is needed to write to it.
        // The change is made in the client alone; the server is not told.
        const_cast<Client::PlayerData&>(Run.Machine->PlayerData()).UpdateComponents({wallet, rooms});
        Run.Menu().ShowRoomMenu();
        Run.Frames(2);
        return ClientRun::Find<UISystem::RoomMenuController>();
    };
    struct Case {
        const char* Name;
        uint64_t Silver;
        std::initializer_list<int32_t> Unlocked;
        int Room;
    };
    // The cases stand on both sides of a price. Room 3 is offered for 400 silver and no longer for
    // 399, where the menu falls back to room 2. In the first case silver is plentiful, so the
    // locks alone decide, and room 3 is passed over for the unlocked room 4.
    const Case cases[] = {
        {"the dearer ones are locked", 100000, {1, 2, 4}, 4},
        {"exactly enough", 400, {1, 2, 3, 4}, 3},
        {"one piece less", 399, {1, 2, 3, 4}, 2},
        {"poor", 99, {1, 2, 3}, 1},
    };
    for (const auto& [name, silver, unlocked, room] : cases) {
        SCOPED_TRACE(name);
        const auto menu = open(silver, unlocked);
        ASSERT_TRUE(menu) << Log.Text();
        // Pages count from 0 and rooms from 1, so page 2 is room 3.
        EXPECT_EQ(menu->LocalView()->_roomScroll->CurrentPageIndex() + 1, room);
        // Closes the menu, so that the next case opens it anew and the page is chosen again.
        menu->HideWindow();
    }

    // The server is ahead of this version by a room.
    auto& looks = Client::LocalConfigHolder::Default().VisualRoomsConfig->VisualRoomDatas.Items();
    // `looks` refers to the client's own list, while this is a copy from which the list is
    // restored below.
    const auto allRooms = looks;
    looks.pop_back();
    // The menu must show only rooms that it has looks for: one cell fewer than the full list.
    EXPECT_EQ(open(99, {1})->GetCellsCount(), static_cast<int>(allRooms.size()) - 1);
    ClientRun::Find<UISystem::RoomMenuController>()->HideWindow();
    // The steps below need the full list again.
    looks = allRooms;

    // A player who cannot pay is told how much is missing.
    const auto menu = open(99, {1});
    // The event reports the gap, not the price. With 99 silver and 1 missing, the first room costs
    // 100.
    uint64_t missing = 0;
    menu->OnNotEnoughSilverToPlayRoom.Add([&missing](uint64_t silver) { missing = silver; });
    menu->GetCurrentRoomPlayButton()->Command().HandleClick(*menu->GetCurrentRoomPlayButton());
    EXPECT_EQ(missing, 1u);
    EXPECT_FALSE(ClientRun::Find<UISystem::PrepareMatchController>());
}

// Breaks the line twice. The first time the server still has the match and the client must return
// to it; the second time the server fails the sync and the client must end in the menu.
TEST_F(CoreLoopTest, TakesThePlayerBackIntoARunningMatch)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    const auto request = std::make_shared<Shared::Messages::StartMatchRequest>();
    request->RoomID = 1;
    // The request goes out without the menu's event, so the client itself has not set off for the
    // match. When it reaches the game below, it was led there after the break.
    run.Machine->NetworkLayer().Send(request);
    // The line may break only after the server has the request, or there would be no match to come
    // back to.
    ASSERT_TRUE(run.Run([&] { return Server.RequestCount("StartMatchRequest") == 1; }));
    run.Machine->NetworkLayer().Disconnect();
    EXPECT_TRUE(run.RunUntil(CoreLoopState::Game)) << Log.Text();

    // The server knows nothing of the match any more.
    Server.SetGameFaults({.FailingRequest = "MatchSyncRequest"});
    run.Machine->NetworkLayer().Disconnect();
    EXPECT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    // The last entry is the menu, so these two are the states before it: the client tried to load
    // the match, failed, and went through loading to the menu.
    EXPECT_EQ(run.States[run.States.size() - 3], CoreLoopState::MatchLoading);
    EXPECT_EQ(run.States[run.States.size() - 2], CoreLoopState::Loading);
}

// Makes one request after another impossible, in the order in which a starting client sends them,
// and ends with the one that a match needs.
TEST_F(CoreLoopTest, ComesBackWhereTheServerBreaksDown)
{
    ClientRun run;
    ASSERT_TRUE(run.AcceptAgreement());
    for (const char* request : {"ConfigAnnounceRequest", "ConfigListRequest"}) {
        // Read before the fault is set. From 0, for example, the wait lasts until the count is 2:
        // the first try met the fault, and the second shows that the client did not give up.
        const int before = Server.RequestCount(request);
        Server.SetGameFaults({.ImpossibleRequest = request});
        EXPECT_TRUE(run.Run([&] { return Server.RequestCount(request) > before + 1; })) << request;
    }
    // Replaces the fault of the loop, so the start can now go through to the menu. Only the way
    // into a match is still blocked.
    Server.SetGameFaults({.ImpossibleRequest = "MatchSyncRequest"});
    ASSERT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    run.Frames(20);
    run.Menu().OnMatchStart.Raise();
    EXPECT_TRUE(run.RunUntil(CoreLoopState::Loading)) << Log.Text();
    EXPECT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
}

// A practice match must run with no request for a match sync. When the line breaks, the client
// signs in again and goes to the menu, not back into the practice.
TEST_F(MainMenuTest, PlaysPracticeWithoutTheServer)
{
    Run.Menu().OnPracticeStart.Raise(1, "");
    ASSERT_TRUE(Run.RunUntil(CoreLoopState::Game)) << Log.Text();
    EXPECT_EQ(Run.Machine->PlayerData().LastMatchData().LastPlayedRoomId, 1);
    EXPECT_TRUE(Run.World.FindScene("Game"));
    EXPECT_TRUE(Run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>()) << "the scene says what is where";
    EXPECT_EQ(Server.RequestCount("MatchSyncRequest"), 0);

    // The line breaks during the match.
    Run.Machine->NetworkLayer().Disconnect();
    ASSERT_TRUE(Run.RunUntil(CoreLoopState::Authorization));
    EXPECT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    // The lane and the practice's router must both be gone by now; a router left behind would
    // still stand between the client and the server in the next match.
    EXPECT_FALSE(Run.World.FindScene("Game"));
    EXPECT_FALSE(Run.Machine->NetworkLayer().GetRouter()) << "the server answers the next match";
}

// Two things could linger and spoil a match against players: a practice match that failed to load,
// and an experiment that was chosen but never begun. A normal match must start after both.
TEST_F(MainMenuTest, PlaysAgainstPlayersAfterAMatchThatCouldNotBegin)
{
    constexpr int ROOM_OF_A_LATER_VERSION = 99;
    // The practice fails for want of such a room, so the client passes through loading back to the
    // menu and never reaches the game.
    Run.Menu().OnPracticeStart.Raise(ROOM_OF_A_LATER_VERSION, "");
    ASSERT_TRUE(Run.RunUntil(CoreLoopState::Loading)) << Log.Text();
    ASSERT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();

    Run.Frames(20);
    Run.Machine->ExperimentModule().ActivateState(Client::ExperimentStage::TestBounciness);
    ASSERT_TRUE(Run.SignInAgain()) << Log.Text();

    Run.Frames(20);
    StartMatch(Run, Server);
}

// Plays until the client returns to the menu by itself, with a throw in each frame that allows
// one.
TEST_F(MainMenuTest, PlaysAPracticeMatchFromTheFirstThrowToTheMenu)
{
    Run.Menu().OnPracticeStart.Raise(1, "");
    ASSERT_TRUE(Run.RunUntil(CoreLoopState::Game)) << Log.Text();

    int throws = 0;
    EXPECT_TRUE(Run.Run([&] {
        // Tried at each check of the condition; it is true only when a ball was really thrown, and
        // so adds 1 to the count.
        const bool isThrown = TryToThrow(Run);
        throws += isThrown;
        if (isThrown && throws == 3)
            ExpectSheetToStayAsItIs(Run);
        return Run.Machine->CurrentStateType() == CoreLoopState::MainMenu;
    })) << Log.Text();
    EXPECT_GE(throws, 3);
    // Two throws at most in each of the first two frames and three in the last make 2 + 2 + 3 = 7.
    // The lower bound of three also proves that the check of the score sheet has run.
    EXPECT_LE(throws, 7) << "three frames, the last with its bonus";
}

// Empties the room's curve from power to mass before the throw, and expects the ball to knock down
// at least one pin all the same.
TEST_F(MainMenuTest, TheBallFellsPinsInARoomThatGivesItNoWeight)
{
    Run.Menu().OnPracticeStart.Raise(1, "");
    ASSERT_TRUE(Run.RunUntil(CoreLoopState::Game)) << Log.Text();
    const auto* state = dynamic_cast<Client::CoreLoop::MatchState*>(Run.Machine->CoreLoopState());
    dynamic_cast<Gameplay::GameStateMachine&>(*state->Match()).RoomData().PowerToBallMass->Keys.clear();
    ASSERT_TRUE(Run.Run([&] { return TryToThrow(Run); })) << Log.Text();
    Run.Frames(80); // The ball is in the pit, and the pins still lie.
    EXPECT_LT(Run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>()->PinHolder->PinsUpCount(), 10);
}

// Throws by touches on the screen, where the other tests use `TryToThrow`, and so covers the way
// from the finger to the ball. Afterwards it leaves the match at whatever point the throw has
// reached.
TEST_F(CoreLoopTest, ThrowsWithAFingerAndKnocksPinsDown)
{
    ClientRun run;
    // The input is shared by the whole process, so touches from an earlier test must be cleared
    // before this client starts.
    Engine::Input::Reset();
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    run.Frames(20);
    run.Menu().OnPracticeStart.Raise(1, "");
    const auto mayThrow = [] {
        const auto hud = ClientRun::Find<UISystem::InGameController>();
        return hud && hud->SlingshotModule().Owner()->IsActive();
    };
    ASSERT_TRUE(run.Run(mayThrow)) << Log.Text();
    const auto hud = ClientRun::Find<UISystem::InGameController>();
    const auto& lane = *run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>();
    run.Frames(20);
    hud->BallSelectMenu().SelectBall(0);
    run.Frames(40);

    // Turns a point above the middle of the lane into a place on the screen, so the drag follows
    // the camera and does not depend on the screen's size.
    const auto onScreen = [&](float z) {
        return static_cast<Engine::Vector2>(lane.InGameCamera->WorldToScreenPoint({0.0f, 0.1f, z}));
    };
    Engine::Input::BeginTouch(1, onScreen(0.0f));
    run.Frames(1);
    // Pulls the finger back in 12 steps of 0.06, which is 0.72 in all. A frame after each step
    // lets the client see a drag and not one jump.
    for (int step = 1; step <= 12; ++step) {
        Engine::Input::MoveTouch(1, onScreen(-0.06f * static_cast<float>(step)));
        run.Frames(1);
    }
    EXPECT_EQ(hud->SlingshotModule().Mode().Get(), Gameplay::SlingshotMode::Aim);
    const auto& slingshot = hud->SlingshotModule();
    const auto isStraight = [&] { return Angle(slingshot.ThrowForce(), slingshot.AimDirection()) < 0.5f; };
    // Waits for a moment when the throw would go where the aim points, for at most 600 / 120 = 5
    // seconds. The finger is lifted after that in either case.
    for (int frame = 0; frame < 600 && !isStraight(); ++frame)
        run.World.Step(1.0f / 120.0f); // The aim swings meanwhile.
    Engine::Input::EndTouch(1);
    // Ends with the first fallen pin or with the end of the match. The holder is gone once the
    // match is over, so it has to be tested before its pins are counted.
    run.Run([&] { return !lane.PinHolder || lane.PinHolder->PinsUpCount() < 10; });
    EXPECT_TRUE(lane.PinHolder) << "the match is over, and nothing was hit\n" << Log.Text();
    run.Machine->SwitchState(CoreLoopState::Loading);
    EXPECT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << "in the middle of a throw";
}

// Compares, on three shapes of screen, the lowest part of the open sheet with the top of the ball.
// The sheet must end above it, so that a finger can reach the ball.
TEST_F(MainMenuTest, TheOpenScoreSheetLeavesTheBallFree)
{
    Run.Menu().OnPracticeStart.Raise(1, "");
    const auto hud = [] { return ClientRun::Find<UISystem::InGameController>(); };
    ASSERT_TRUE(Run.Run([&] { return hud() && hud()->SlingshotModule().Owner()->IsActive(); })) << Log.Text();
    Engine::SceneObject& sheet = *hud()->FrameMonitor().Animator().Owner();
    Run.Tap(*sheet.FindChild("BtnSwitch"));
    Run.Frames(40);
    const auto& lane = *Run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>();
    for (const auto& [width, height] : {std::pair{1080, 2340}, {1536, 2048}, {1080, 1920}}) {
        Engine::Screen::SetSize(width, height);
        Run.Frames(5);
        // The ball's top is taken as 0.23 above the lane at its start. Heights on the screen grow
        // upwards, so the sheet's foot needs the greater one.
        const float ballTop = lane.InGameCamera->WorldToScreenPoint({0.0f, 0.23f, 0.0f}).y;
        Engine::SceneObject& followers = *sheet.FindChild("FamePointModule"); // They are the lowest part.
        const Engine::Vector3 foot = Engine::Rectangle::Of(followers).WorldCorners()[0];
        EXPECT_GT(Engine::WorldToScreenPoint(Engine::Canvas::Of(followers)->Camera(), foot).y, ballTop) << height;
    }
}

// Follows one ball through a refused upgrade, a slow one, the rack and a throw. The levels in the
// player's data and on the open card are read separately, because they may differ while another
// ball is shown.
TEST_F(CoreLoopTest, ThrowsTheBallThatWasUpgradedAndEquipped)
{
    using Shared::Messages::Entities::BallItem;
    using UISystem::ArsenalBallEquipController;
    using UISystem::ArsenalItemController;
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    run.Frames(20);
    const auto& player = run.Machine->PlayerData();
    // Looks the ball up at each call, so it shows the level of that moment. The player must own
    // the ball, as the result is used unchecked.
    const auto levelOf = [&](const char* ball) {
        return player.PlayerInventory().GetCastedEntity<BallItem>(ball)->Level;
    };
    const auto page = ClientRun::Find<UISystem::ArsenalMenuController>();
    ASSERT_TRUE(page) << Log.Text();
    const auto tap = [&](const char* ball) {
        UISystem::ItemCardView* card = page->GetItemCard(page->ScrollToBall(ball), ball);
        ASSERT_TRUE(card) << ball;
        card->OnCellClicked.Raise(ball);
    };
    const auto shownLevel = [] {
        return ClientRun::Find<ArsenalItemController>()->LocalView()->ItemCard->Data()->CurrentLevel;
    };

    // The server refuses, and the player may try again. Then it takes its time, and he taps twice and goes on.
    tap("power_1");
    Server.SetGameFaults({.FailingRequest = "UpgradeEntityRequest"});
    ASSERT_TRUE(run.Press<ArsenalItemController>("BtnUpgrade"));
    // The button disappears with the press and comes back with the refusal, so one upgrade cannot
    // be asked for twice at a time.
    EXPECT_FALSE(ClientRun::FindButton<ArsenalItemController>("BtnUpgrade")) << "until the answer";
    ASSERT_TRUE(run.Run([] { return ClientRun::FindButton<ArsenalItemController>("BtnUpgrade") != nullptr; }));
    EXPECT_EQ(levelOf("power_1"), 1);
    Server.SetGameFaults({});
    // Taken after the refusal, so the difference below holds the price of one upgrade only: 1000.
    const uint64_t silver = player.CurrenrySilver().Get();
    ASSERT_TRUE(run.Press<ArsenalItemController>("BtnUpgrade"));
    ASSERT_TRUE(run.Press<ArsenalItemController>("BtnCloseCross"));
    // Opens the same card again while the answer is still on its way. The new window must know of
    // the waiting upgrade too.
    tap("power_1");
    EXPECT_FALSE(ClientRun::FindButton<ArsenalItemController>("BtnUpgrade")) << "it would buy the next level as well";
    ASSERT_TRUE(run.Press<ArsenalItemController>("BtnCloseCross"));
    // Another ball's card is open when the answer arrives, and it must go on showing its own
    // level.
    tap("spin_1");
    ASSERT_TRUE(run.Run([&] { return levelOf("power_1") == 2; })) << Log.Text();
    run.Frames(5);
    EXPECT_EQ(player.CurrenrySilver().Get(), silver - 1000);
    EXPECT_EQ(shownLevel(), 1) << "the answer was for another ball";

    ASSERT_TRUE(run.Press<ArsenalItemController>("BtnCloseCross"));
    tap("power_1");
    EXPECT_EQ(shownLevel(), 2);
    ASSERT_TRUE(run.Press<ArsenalItemController>("BtnEquip"));
    const auto rack = ClientRun::Find<ArsenalBallEquipController>();
    ASSERT_TRUE(rack && rack->GetPresetCardForId("newbie_1"));
    // Picks the place to fill: `power_1` takes the place of this ball and must then be the first
    // in the rack.
    rack->GetPresetCardForId("newbie_1")->OnCellClicked.Raise("newbie_1");
    ASSERT_TRUE(run.Run([&] { return !rack->IsActive(); })) << "it closes with the answer";
    EXPECT_EQ(player.PlayerInventory().Rackspot()->Entities[0], "power_1");

    StartMatch(run, Server);
    bool isThrown = false;
    // The flag stops further throws if the condition is asked again after the first one.
    ASSERT_TRUE(run.Run([&] { return isThrown || (isThrown = TryToThrow(run)); })) << Log.Text();
    EXPECT_EQ(player.BallModel().TemplateId.Get(), "power_1");
    const auto* params = run.Machine->TemplateHolder()
                             .GetCastedTemplateById<Shared::Messages::Entities::Templates::BallTemplate>("power_1")
                             ->GetLevelParam(2);
    // Level 2 is the upgraded one. Luck may add spin to it, so its value is the least that the
    // ball may have.
    EXPECT_GE(player.BallModel().MaxSpin.Get(), params->Spin) << "and more with luck";
}

// Enters an experiment directly with an empty sync answer, so that the speed and the ball's place
// have to come from the client itself.
TEST_F(CoreLoopTest, PlaysAnExperimentOnItsOwnTerms)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    run.World.LoadScene("Game", Engine::LoadMode::Additive);
    // Searches anew at each call and gives null until the lane's objects are there. It therefore
    // serves as a condition to wait for and needs no pointer kept between frames.
    const auto ball = [&]() -> Gameplay::Ball* {
        const auto* objects = run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>();
        return objects ? objects->Ball.Get() : nullptr;
    };
    ASSERT_TRUE(run.Run(ball)) << Log.Text();
    // Moves the ball away from its start, so that finding it there later proves that the
    // experiment has placed it.
    ball()->Owner()->SetPosition({5.0f, 5.0f, 5.0f});
    run.Machine->SwitchStateWithParameters(CoreLoopState::ExperimentGame,
                                           std::make_shared<Shared::Messages::MatchSyncResponse>());
    EXPECT_EQ(run.Machine->CurrentStateType(), CoreLoopState::ExperimentGame);
    EXPECT_TRUE(run.Run([] { return ClientRun::Find<UISystem::InGameController>() != nullptr; })) << Log.Text();
    // The lane that throws are predicted on is loaded first.
    EXPECT_TRUE(run.Run([&] { return ball()->Owner()->Position() == Game::Constants::BallPosition; }));
    EXPECT_GT(run.Machine->PlayerData().PlayerIngameModel().Speed.Get(), 0.0f) << "the configs say how fast";
    run.Frames(20);

    // Leaves from the middle of the experiment; the scene that the test loaded itself must be gone
    // as well.
    run.Machine->SwitchState(CoreLoopState::Loading);
    EXPECT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    EXPECT_FALSE(run.World.FindScene("Game"));
}
