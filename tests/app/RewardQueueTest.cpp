#include <set>

#include "core/data/PlayerData.h"
#include "engine/base/Subscriptions.h"
#include "model/cheats/CheatMessages.h"
#include "model/chests/ChestMessages.h"
#include "model/events/Calendar.h"
#include "model/events/DonateDaily.h"
#include "model/events/WheelOfFortune.h"
#include "model/season/SeasonMessages.h"
#include "model/shop/InventoryMessages.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/events/calendar/FreeCalendarScrollCell.h"
#include "screens/shop/store/StoreMenuController.h"
#include "tests/app/CoreLoopTest.h"
#include "tools/tour/Player.h"
#include "tools/tour/Tour.h"

using namespace Shared::Messages;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages;
using UISystem::ChestOpenWindowController;
using UISystem::StoreMenuController;

namespace {

using Json = LocalServer::Json;

/// Makes a box that was won long ago.
Json ReadyBox(int slot)
{
    return {{"Id", "box" + std::to_string(slot)},
            {"Order", slot},
            {"RoomId", 1},
            {"RewardTemplateId", "win_rare_chest_room_1"},
            {"UnlockTimeInSeconds", 60},
            {"ChestUnlockTimeInSeconds", 60},
            {"OpenPrice", 10},
            {"Grade", "Common"},
            {"State", "UnlockStarted"},
            {"StartTimestamp", 1000},
            {"StartTime", 1000}};
}

/// Touches one thing after the other, and waits for no answer.
class RewardQueueTest : public CoreLoopTest, public testing::WithParamInterface<float> {
protected:
    RewardQueueTest()
        : CoreLoopTest({.Developers = true, .Events = true, .SeasonPass = true})
    {
        Server.ChangePlayers({{"PlayerSharedRooms", {{"LastUnlockedRoomId", 3}, {"UnlockedRooms", {1, 2, 3}}}},
                              {"PlayerSharedWallet", {{"Gold", 100000}, {"Silver", 100000}}}});
    }
    void SetUp() override
    {
        Engine::Clock::HoldWallClock({2026, 12, 16, 12, 0, 0});
        ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
        Network::NetworkLayer& network = Run.Machine->NetworkLayer();
        network.Send(std::make_shared<CheatWinChestRequest>());
        ASSERT_TRUE(Run.Run([&] { return Server.RequestCount("CheatWinChestRequest") == 1; }));
        Server.ChangePlayers({{"PlayerSharedWinChests", {{"Chests", {ReadyBox(0), ReadyBox(1), ReadyBox(2)}}}}});
        network.Ask<RewardLine::GetWinChestsRequest>();
        GoHome();
        SetAnswerTime(GetParam());
        Count<RewardLine::ClaimWinChestRewardResponse, RewardLine::GetSeasonPassRewardResponse,
              MainMenuChests::ClaimMainMenuChestRewardResponse, WheelOfFortune::Requests::SpinSpinnerResponse,
              Calendar::ClaimFreeCalendarRewardResponse, DonateDaily::ClaimDonateDailyRewardResponse,
              PurchaseItemResponse>();
        Bind(_subscriptions, UISystem::WindowsPool::Instance().FocusedWindow(), [this](const auto& window) {
            if (std::dynamic_pointer_cast<ChestOpenWindowController>(window))
                Seen.insert(window);
        });
    }

    void SetAnswerTime(float seconds) { Run.SlowDown(Server, {.Least = seconds, .Most = seconds}); }
    template <class... Answers>
    void Count()
    {
        (Run.Machine->NetworkLayer().RegisterHandler<Answers>([this](const auto& answer) { Given += !answer->Error; }),
         ...);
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
        constexpr int PATIENCE = 60; // After so many frames, a window that has opened by itself is closed.
        Finger.WaitFor(what, [&, looks = 0]() mutable {
            if (ClientRun::Find<ChestOpenWindowController>() || ++looks % PATIENCE == 0)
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
        PressFirst(name, [&](const Engine::SceneObject& button) {
            const Engine::SceneObject* above = &button;
            while (above && !above->Name.starts_with(place))
                above = above->Parent();
            return button.Name == name && above;
        });
    }
    void OpenStore(StoreMenuController::SectionType section)
    {
        ClientRun::Find<StoreMenuController>()->ScrollToSectionOnActive(section);
        Tap("Shop");
        Finger.Wait(1.0f);
    }
    /// Leaves the menu, as for a match, and lets it come anew.
    void Arrive()
    {
        Run.Machine->SwitchState(CoreLoopState::Loading);
        ASSERT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    }

    /// However busy the machine is, the game does not take a slow server for a silent one.
    ClientRun Run{{.Answer = std::chrono::hours(1)}};
    Player Finger{Run.World, ""};
    size_t Given = 0; ///< The things that the server has given.
    std::set<UISystem::WindowsPool::Window> Seen; ///< The boxes that were seen.

private:
    Engine::Subscriptions _subscriptions;
};

INSTANTIATE_TEST_SUITE_P(SecondsOfAnAnswer, RewardQueueTest, testing::Values(0.25f, 0.8f));

} // namespace

TEST_P(RewardQueueTest, ShowsEachThingOnceWhereverThePlayerIsWhenTheAnswerComes)
{
    using enum StoreMenuController::SectionType;
    struct Story {
        const char* Name;
        size_t Rewards;
        std::function<void()> Play;
    };
    const Story stories[] = {
        {"two boxes", 2,
         [&] {
             Tap("OpenBtn", "Slot0");
             Tap("OpenBtn", "Slot1");
         }},
        {"a box, then the way to a match", 1,
         [&] {
             Tap("OpenBtn", "Slot2");
             Tap("BtnPlay");
             Finger.Wait(0.5f);
             Arrive();
         }},
        {"the free box as soon as the menu is there", 1,
         [&] {
             Run.World.Step(4 * 3600.0f);
             GoHome();
             Arrive();
             Tap("OpenBtn", "FreeChest");
         }},
        {"a box and a booster of the store", 2,
         [&] {
             OpenStore(Consumables);
             Tap("BtnBuy", "Chests");
             Tap("BuyBtn");
             Tap("BtnClose", "ShopBuyWindowView");
             Tap("BtnBuy", "Consumables");
             Tap("BtnBuy", "ConsumableShopBuyWindowView");
         }},
        {"a card of the store, whose window is closed", 1,
         [&] {
             OpenStore(Cards);
             Tap("BtnBuy", "Cards");
             Tap("BtnBuy", "ArsenalItemView");
             Tap("BtnCloseCross", "ArsenalItemView");
         }},
        {"the treasury's gold, then another page", 1,
         [&] {
             OpenStore(DonateDaily);
             Tap("BtnCollect");
             Tap("Home");
         }},
        {"two rewards of the season, and a look at the quests between", 2,
         [&] {
             Tap("Btn_Quest");
             Tap("BtnSeasonPassSection");
             Tap("BtnFreePrize");
             Tap("BtnQuestsSection");
             Tap("BtnSeasonPassSection");
             Tap("BtnPremiumPrize");
         }},
        {"the calendar, which is closed", 1,
         [&] {
             Tap("BtnFreeCalendar");
             PressFirst("The calendar's day", [](const Engine::SceneObject& button) {
                 const auto* day = button.FindOnAncestors<UISystem::FreeCalendarScrollCell>();
                 return day && day->Owner()->FindChild("ReadyPanel")->IsActive();
             });
             Tap("BtnCollect", "FreeCalendarChooseRewardPopupView");
             Tap("BtnCloseCross");
         }},
        {"the wheel, which turns when the menu is left", 1,
         [&] {
             Tap("BtnWheel");
             Tap("BtnSpin");
             Arrive();
         }},
        {"the next day's wheel, left by the cross that comes when the answer is late", 1,
         [&] {
             // A question that is on the line is asked no second time, and its answer would be of the day before.
             Finger.WaitFor("A silent line", [&] { return !Run.Machine->NetworkLayer().IsAwaitingAnswer(); });
             Run.World.Step(24 * 3600.0f);
             Finger.WaitFor("The day's free spin", [&] {
                 GoHome();
                 return Run.Machine->PlayerData().WheelOfFortuneRewards().Get()->SpinnerType
                     == WheelOfFortune::SpinnerType::Free;
             });
             Tap("BtnWheel");
             SetAnswerTime(30.0f);
             Tap("BtnSpin");
             Finger.Tap("BtnClose");
             SetAnswerTime(GetParam());
         }},
    };
    for (const auto& [name, rewards, play] : stories) {
        SCOPED_TRACE(name);
        Seen.clear();
        Given = 0;
        play();
        Finger.WaitFor(std::string("The reward of ") + name, [&] {
            GoHome();
            return Seen.size() >= rewards;
        });
        GoHome();
        EXPECT_GE(Given, rewards);
        EXPECT_EQ(Seen.size(), Given);
    }
}
