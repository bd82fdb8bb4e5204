#pragma once

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "model/season/SeasonMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/network/TestRouter.h"
#include "ui/widgets/UIButton.h"

/// Gives each test a player in the main menu of a game with seasons and leagues, in the third room and with a sponsor.
class ProgressTest : public CoreLoopTest {
protected:
    explicit ProgressTest(const std::string& dataFolder = "local_server/data")
        : CoreLoopTest({.DataFolder = dataFolder, .Developers = true, .Events = true})
    {
        const LocalServer::Json level{{"FameLevel", 1}, {"SelectedSponsor", "sponsor_1"}};
        Server.ChangePlayers({{"PlayerSharedRooms", {{"LastUnlockedRoomId", 3}, {"UnlockedRooms", {1, 2, 3}}}},
                              {"PlayerSharedFameInfo", {{"Progress", LocalServer::Json::array({level})}}}});
    }

    void SetUp() override
    {
        Run = std::make_unique<ClientRun>();
        ASSERT_TRUE(Run->ReachMainMenu()) << Log.Text();
        Settle();
        CloseWindows();
        Settle(); // The menu sends more requests when the windows are closed.
    }
    void TearDown() override { Run.reset(); }

    /// Closes the windows that open by themselves, one after the other.
    void CloseWindows()
    {
        for (int i = 0; i < 8; ++i) {
            UISystem::WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
            Run->Frames(3);
        }
    }
    /// Puts the test in the server's place from here on.
    TestRouter& TakeTheServersPlace()
    {
        const auto router = std::make_shared<TestRouter>();
        Services().NetworkLayer().SetRouter(router);
        return *router;
    }
    template <class Answer>
    void Receive(const std::shared_ptr<Answer>& answer)
    {
        Services().NetworkLayer().OnReceve(answer);
    }
    /// Changes a component of the player, as an answer does.
    template <class Component>
    void Change(const std::shared_ptr<Component>& component)
    {
        const_cast<Client::PlayerData&>(Services().PlayerData()).UpdateComponents({component});
    }
    /// Sends a request, and waits until it and all before it are answered.
    void Ask(const std::shared_ptr<Shared::Messages::BaseMessage>& request)
    {
        Services().NetworkLayer().Send(request);
        Settle();
    }
    void Settle()
    {
        using namespace Shared::Messages::RewardLine;
        const auto last = std::make_shared<GetSeasonPassRequest>();
        bool isAnswered = false;
        const Engine::Action<const std::shared_ptr<GetSeasonPassResponse>&> onAnswer(
            [&](const std::shared_ptr<GetSeasonPassResponse>& answer) {
                isAnswered |= answer->RequestId == last->RequestId;
            });
        Services().NetworkLayer().RegisterHandler<GetSeasonPassResponse>(onAnswer);
        Services().NetworkLayer().Send(last);
        EXPECT_TRUE(Run->Run([&] { return isAnswered && !Services().NetworkLayer().IsAwaitingAnswer(); }))
            << Log.Text();
        Services().NetworkLayer().UnRegisterHandler<GetSeasonPassResponse>(onAnswer);
    }

    static void Press(UISystem::UIButton& button) { button.Command().HandleClick(button); }
    /// Waits for the box and closes it, as if the player had seen everything that came out of it.
    bool CloseChest()
    {
        using Window = UISystem::ChestOpenWindowController;
        if (!Run->Run([] { return ClientRun::Find<Window>() != nullptr; }))
            return false;
        const auto window = ClientRun::Find<Window>();
        window->HideWindow();
        window->OnChestWindowClosed.Raise(false);
        return true;
    }

    Client::CoreLoop::CoreServices& Services() const { return *Run->Machine; }

    std::unique_ptr<ClientRun> Run;
};
