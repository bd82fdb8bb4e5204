#include <vector>

#include "core/data/PlayerData.h"
#include "engine/device/Application.h"
#include "model/match/MatchMessages.h"
#include "network/NetworkLayer.h"
#include "screens/system/AuthorizationWindowController.h"
#include "screens/system/BaseAlertWindowController.h"
#include "screens/system/ServicePopups.h"
#include "tests/app/CoreLoopTest.h"
#include "ui/widgets/UIProgressBarView.h"

using namespace UISystem;

TEST_F(CoreLoopTest, SurvivesABrokenLineAtEveryStep)
{
    // These answers cover the sign-in, the requests at once after it, the exchange of configs, and a little beyond.
    for (int answers = 0; answers < 10; ++answers) {
        SCOPED_TRACE(answers);
        Server.SetFaults({.CutAfterAnswers = answers});
        ClientRun run;
        EXPECT_TRUE(run.ReachMainMenu()) << Log.Text();
    }
}

TEST_F(CoreLoopTest, WaitsForNoAnswerForEver)
{
    for (const char* request : {"AuthMessageRequest", "GetPlayerTokensRequest", "ConfigAnnounceRequest",
                                "ConfigListRequest", "GetWinChestsRequest"}) {
        SCOPED_TRACE(request);
        Engine::DeleteFolder(Engine::Folders().Persistent + "/LocalConfig");
        Server.SetGameFaults({.UnansweredRequest = request});
        const int chests = Server.RequestCount("GetMainMenuChestRequest");
        ClientRun run({.Answer = std::chrono::seconds(1)});
        ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
        EXPECT_TRUE(run.Run([&] { return Server.RequestCount("GetMainMenuChestRequest") > chests; }))
            << "requests of the menu wait behind it";
    }
}

TEST_F(CoreLoopTest, SaysSoWhileTheServerCannotBeReached)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    const auto isToldOf = [] { return ClientRun::Find<ReconnectWindowController>() != nullptr; };
    EXPECT_FALSE(isToldOf());
    Server.SetFaults({.RefuseSockets = true});
    run.Machine->NetworkLayer().Disconnect();
    ASSERT_TRUE(run.Run(isToldOf)) << Log.Text();

    // The sign-in starts over and over.
    const size_t states = run.States.size();
    float shown = 0.0f;
    ASSERT_TRUE(run.Run([&] {
        const auto window = ClientRun::Find<AuthorizationWindowController>();
        const float progress = window ? window->LocalView()->LoadingBar->Progress() : shown;
        EXPECT_GE(progress, shown) << "a bar never runs back";
        shown = progress;
        EXPECT_TRUE(isToldOf());
        return run.States.size() > states + 5;
    }));
    EXPECT_GT(shown, 0.0f);

    Server.SetFaults({});
    ASSERT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    EXPECT_FALSE(isToldOf());
}

TEST_F(CoreLoopTest, FollowsAServerThatMovesWhileTheLineIsAway)
{
    ClientRun run({.Approval = std::chrono::milliseconds(100)});
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    Server.SetFaults({.IsAway = true});
    Server.CutLines();
    ASSERT_TRUE(run.Run([&] { return !run.Machine->NetworkLayer().IsConected(); }));
    run.Frames(10); // The connection has leave to come back to the old address.
    const size_t states = run.States.size();
    run.Machine->NetworkLayer().Send(std::make_shared<Shared::Messages::ViewRoomRequest>());
    const LocalServer::GameServer next;
    ProjectConfiguration::Instance().PlayOn(next.Address());
    EXPECT_TRUE(run.Run([&] { return next.RequestCount("ViewRoomRequest") == 1; })) << Log.Text();
    EXPECT_EQ(run.States.size(), states) << "the player signs in anew";
}

TEST_F(CoreLoopTest, WaitsInPlaceForAServerThatIsBusyAsItStartsAgain)
{
    PlayOn(Server.Address(), VersionFile());
    ClientRun run({.VersionFilePause = std::chrono::milliseconds(1), .Notice = std::chrono::milliseconds(1)});
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    const size_t states = run.States.size();
    Server.SetFaults({.VersionStatus = 503});
    Server.CutLines();
    ASSERT_TRUE(run.Run([] { return ClientRun::Find<ReconnectWindowController>() != nullptr; })) << Log.Text();
    run.Machine->NetworkLayer().Send(std::make_shared<Shared::Messages::ViewRoomRequest>());
    run.Frames(100);
    EXPECT_TRUE(ClientRun::Find<ReconnectWindowController>()) << "the player reads what the game waits for";
    Server.SetFaults({});
    EXPECT_TRUE(run.Run([&] { return Server.RequestCount("ViewRoomRequest") == 1; })) << Log.Text();
    EXPECT_EQ(run.States.size(), states) << "the player signs in anew";
}

TEST_F(CoreLoopTest, SignsInAnewWhenTheServerTakesNobodyBack)
{
    ClientRun run({.Approval = std::chrono::milliseconds(100)});
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    Server.SetGameFaults({.ImpossibleRequest = "AuthMessageRequest"});
    Server.CutLines();
    EXPECT_TRUE(run.RunUntil(CoreLoopState::Authorization)) << Log.Text();
}

TEST_F(CoreLoopTest, TellsOnceThatTheAccountIsBlocked)
{
    Server.SetGameFaults({.RefuseSignIn = "cheater"});
    ClientRun run;
    ASSERT_TRUE(run.AcceptAgreement());
    ASSERT_TRUE(run.Run([&] { return ClientRun::Find<BaseAlertWindowController>() != nullptr; })) << Log.Text();
    const auto alert = ClientRun::Find<BaseAlertWindowController>();
    // The server ends the line, and the client tries again.
    ASSERT_TRUE(run.Run([&] { return Server.RequestCount("AuthMessageRequest") > 4; })) << Log.Text();
    run.Frames(10);
    EXPECT_EQ(ClientRun::Find<BaseAlertWindowController>(), alert) << "one for all tries";

    Engine::App().OpenedAddresses.clear();
    Engine::App().AddressOpener = [](const std::string&) { return true; };
    WindowsPool::Instance().ShowWindow(alert, alert->Layer());
    EXPECT_TRUE(run.Press<BaseAlertWindowController>("Support")) << "shown twice, it keeps its buttons";
    ASSERT_EQ(Engine::App().OpenedAddresses.size(), 1u);
    EXPECT_TRUE(Engine::App().OpenedAddresses[0].starts_with("mailto:"));

    Server.SetGameFaults({});
    EXPECT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
}

TEST_F(CoreLoopTest, LeadsAnOutdatedClientToTheStore)
{
    Server.SetFaults({.Versions = {"2.0.0"}});
    ClientRun run;
    ASSERT_TRUE(run.AcceptAgreement());
    Engine::App().OpenedAddresses.clear();
    Engine::App().AddressOpener = [](const std::string&) { return true; };
    EXPECT_TRUE(run.Press<BaseAlertWindowController>("Update")) << Log.Text();
    EXPECT_EQ(Engine::App().OpenedAddresses.size(), 1u);
    EXPECT_EQ(run.Machine->CurrentStateType(), CoreLoopState::Authorization);
}

TEST_F(CoreLoopTest, LetsNobodyInWhileTheLanesArePolished)
{
    PlayOn(Server.Address(), VersionFile());
    Server.SetFaults({.Maintenance = "Back at 14:00"});
    {
        ClientRun run;
        ASSERT_TRUE(run.AcceptAgreement());
        ASSERT_TRUE(run.Run([] { return ClientRun::Find<MaintenancePopupController>() != nullptr; })) << Log.Text();
        EXPECT_EQ(ClientRun::Find<MaintenancePopupController>()->LocalView()->LblTitle->Text(), "Back at 14:00");
        run.Frames(40);
        EXPECT_EQ(Server.RequestCount("AuthMessageRequest"), 0);
        EXPECT_EQ(run.Machine->CurrentStateType(), CoreLoopState::Authorization);
    }
    Server.SetFaults({});
    ClientRun run;
    EXPECT_TRUE(run.ReachMainMenu()) << Log.Text();
}

TEST_F(CoreLoopTest, WaitsForABusyServer)
{
    Server.SetFaults({.VersionStatus = 503});
    ClientRun run;
    ASSERT_TRUE(run.AcceptAgreement());
    ASSERT_TRUE(run.Run([&] { return ClientRun::Find<ServerBusyPopupController>() != nullptr; })) << Log.Text();
    const size_t states = run.States.size();
    run.Frames(14 * 20); // The button waits for 15 seconds.
    EXPECT_FALSE(ClientRun::FindButton<ServerBusyPopupController>("BtnReconnect"));
    EXPECT_EQ(run.States.size(), states);

    // Another scene takes the window with it, but not the way back.
    run.World.LoadScene("Init");
    run.Frames(2);
    EXPECT_TRUE(ClientRun::Find<ServerBusyPopupController>());

    Server.SetFaults({});
    EXPECT_TRUE(run.Press<ServerBusyPopupController>("BtnReconnect"));
    EXPECT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
}

TEST_F(CoreLoopTest, WhatTheLinesLossTellsOutlivesTheLoadingBar)
{
    ClientRun run({.Notice = std::chrono::milliseconds(1)});
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    const auto isToldOf = [] {
        return ClientRun::Find<ServerBusyPopupController>() || ClientRun::Find<ReconnectWindowController>();
    };
    for (const LocalServer::Faults& faults :
         {LocalServer::Faults{.VersionStatus = 503}, LocalServer::Faults{.RefuseSockets = true}})
        for (int frames = 0; frames < 12; ++frames) {
            SCOPED_TRACE(frames);
            run.Machine->SwitchState(CoreLoopState::Loading);
            run.Frames(frames);
            Server.SetFaults(faults);
            Server.CutLines();
            ASSERT_TRUE(run.Run(isToldOf)) << Log.Text();
            for (int later = 0; later < 40; ++later) {
                run.Frames(1);
                ASSERT_TRUE(isToldOf()) << later;
            }

            Server.SetFaults({});
            ASSERT_TRUE(run.Run([&] {
                if (Engine::Button* way = ClientRun::FindButton<ServerBusyPopupController>("BtnReconnect"))
                    way->Clicked.Raise();
                return !isToldOf() && run.Machine->CurrentStateType() == CoreLoopState::MainMenu;
            })) << Log.Text();
        }
}

TEST_F(CoreLoopTest, LivesWithConfigsThatCannotBeRead)
{
    Server.SetGameFaults({.BrokenConfig = "RoomsConfig"});
    EXPECT_TRUE(ClientRun().ReachMainMenu()) << Log.Text();

    Server.SetGameFaults({});
    const std::string cache = Engine::Folders().Persistent + "/LocalConfig";
    for (const std::string& file : Engine::FilesIn(cache))
        Engine::WriteFile(file, "\xc1 damaged");
    EXPECT_TRUE(ClientRun().ReachMainMenu()) << Log.Text();
}

TEST_F(CoreLoopTest, AsksThePublishersServiceUntilItAnswers)
{
    Client::QuickSDKIntegration::Instance().FailuresToCome = 5;
    EXPECT_TRUE(ClientRun().ReachMainMenu()) << Log.Text();
    EXPECT_EQ(Client::QuickSDKIntegration::Instance().FailuresToCome, 0);
}

TEST_F(CoreLoopTest, SignsInAgainWhereverTheWayBackToTheMenuBreaks)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    const auto loadedScenes = [&run] {
        std::string names;
        for (const auto& scene : run.World.Scenes())
            names += scene->IsLoaded() ? scene->Name() + " " : "";
        return names;
    };
    for (int frames = 0; frames < 12; ++frames) {
        SCOPED_TRACE(frames);
        run.Machine->SwitchState(CoreLoopState::Loading);
        run.Frames(frames);
        const int signIns = Server.RequestCount("AuthMessageRequest");
        run.Machine->NetworkLayer().Disconnect();
        ASSERT_TRUE(run.RunUntil(CoreLoopState::Authorization));
        ASSERT_TRUE(run.Run([] { return ClientRun::Find<AuthorizationWindowController>() != nullptr; }));
        run.Frames(1);
        EXPECT_EQ(loadedScenes(), "Athorization ") << "its backdrop, and nothing before it";
        ASSERT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
        ASSERT_TRUE(run.Run([&] { return run.World.FindScene("MainMenuVisualScene") != nullptr; }));
        run.Frames(2);
        EXPECT_EQ(loadedScenes().find("Athorization"), std::string::npos) << loadedScenes();
        EXPECT_EQ(Server.RequestCount("AuthMessageRequest"), signIns + 1);
        // A scene that was half loaded when the line broke would hold up the next one.
        const auto next = run.World.LoadScene("MatchLoading", Engine::LoadMode::Additive);
        run.Frames(2);
        EXPECT_TRUE(next->IsDone());
    }
}

TEST_F(CoreLoopTest, SignsInAgainFromTheMenu)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    run.Machine->NetworkLayer().Disconnect();
    ASSERT_TRUE(run.RunUntil(CoreLoopState::Authorization));
    EXPECT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    EXPECT_EQ(run.Machine->MainMenuEnterCount, 2);
    EXPECT_FALSE(run.Machine->IsFirstLoad);
}
