#pragma once

#include <string_view>

#include "model/cheats/CheatMessages.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/shop/store/StoreMenuController.h"
#include "tests/app/CoreLoopTest.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"

/// Touches one thing after the other on a slow line, and waits for no answer.
class ImpatientTest : public CoreLoopTest, public testing::WithParamInterface<float> {
protected:
    using CoreLoopTest::CoreLoopTest;

    /// Fills the first slots with boxes that were won long ago. The next list of them tells the phone.
    void GiveBoxes(int count)
    {
        Run.Machine->NetworkLayer().Send(std::make_shared<Shared::Messages::CheatWinChestRequest>());
        ASSERT_TRUE(Run.Run([&] { return Server.RequestCount("CheatWinChestRequest") == 1; }));
        LocalServer::Json boxes = LocalServer::Json::array();
        for (int slot = 0; slot < count; ++slot)
            boxes.push_back({{"Id", "box" + std::to_string(slot)},
                             {"Order", slot},
                             {"RoomId", 1},
                             {"RewardTemplateId", "win_rare_chest_room_1"},
                             {"UnlockTimeInSeconds", 60},
                             {"ChestUnlockTimeInSeconds", 60},
                             {"OpenPrice", 10},
                             {"Grade", "Common"},
                             {"State", "UnlockStarted"},
                             {"StartTimestamp", 1000},
                             {"StartTime", 1000}});
        Server.ChangePlayers({{"PlayerSharedWinChests", {{"Chests", boxes}}}});
    }
    /// Leaves the menu, as for a match, and lets it come anew.
    void Arrive()
    {
        Run.Machine->SwitchState(CoreLoopState::Loading);
        ASSERT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    }
    /// Steps past whatever has opened, to the first page.
    void GoHome()
    {
        Finger.WaitFor("The first page", [&] {
            Finger.Wait(1.0f);
            if (const Engine::Control* home = Finger.Find("Home"))
                Finger.Tap(*home);
            return !StepOn(Finger);
        });
    }
    void OpenStore(UISystem::StoreMenuController::SectionType section)
    {
        ClientRun::Find<UISystem::StoreMenuController>()->ScrollToSectionOnActive(section);
        Tap("Shop");
        Finger.Wait(1.0f);
    }

    /// Answers whether the button has noticed the finger. Windows spring open, and a box may come in between.
    bool Press(const Engine::Control& control)
    {
        const auto isPressed = std::make_shared<bool>(false);
        control.Owner()->FindBehaviour<Engine::Button>()->Clicked.Add([isPressed] { *isPressed = true; });
        Finger.Tap(control);
        return *isPressed;
    }
    /// Presses the first button that can be reached and fits. Whoever meets a box on the way opens it first.
    template <class Fits>
    void PressFirst(std::string_view what, Fits fits)
    {
        constexpr int PATIENCE = 60; // The number of frames after which a window that has opened by itself is closed.
        Finger.WaitFor(what, [&, looks = 0]() mutable {
            if (ClientRun::Find<UISystem::ChestOpenWindowController>() || ++looks % PATIENCE == 0)
                StepOn(Finger);
            for (const auto* button : Run.World.AllBehaviours<Engine::Button>())
                if (fits(*button->Owner()) && Player::CanReach(*button))
                    return Press(*button);
            return false;
        });
        Finger.Wait(0.1f);
    }
    /// Presses a button by its name, within an object whose name begins as told.
    void Tap(std::string_view name, std::string_view place = "")
    {
        PressFirst(name, [&](const Engine::SceneObject& button) { return IsNamed(button, name, place); });
    }
    static bool IsNamed(const Engine::SceneObject& object, std::string_view name, std::string_view place)
    {
        const Engine::SceneObject* around = &object;
        while (around && !around->Name.starts_with(place))
            around = around->Parent();
        return object.Name == name && around;
    }

    /// However busy the machine is, the game does not take a slow server for a silent one.
    ClientRun Run{{.Answer = std::chrono::hours(1)}};
    Player Finger{Run.World, ""};
};
