#include <set>

#include "core/data/PlayerData.h"
#include "engine/base/Subscriptions.h"
#include "model/chests/ChestMessages.h"
#include "model/events/Calendar.h"
#include "model/events/DonateDaily.h"
#include "model/events/WheelOfFortune.h"
#include "model/season/SeasonMessages.h"
#include "model/shop/InventoryMessages.h"
#include "screens/events/calendar/FreeCalendarScrollCell.h"
#include "screens/match/InGameController.h"
#include "screens/match/result/MatchResultFlowController.h"
#include "screens/match/result/PostGameController.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "tests/app/ImpatientTest.h"
#include "tests/app/PlayedMatch.h"
#include "ui/widgets/UIButton.h"

using namespace Shared::Messages;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages;
using UISystem::ChestOpenWindowController;
using UISystem::StoreMenuController;

namespace {

/// Counts what is given and what is seen.
class RewardQueueTest : public ImpatientTest {
protected:
    RewardQueueTest()
        : ImpatientTest({.Developers = true, .Events = true, .SeasonPass = true})
    {
        Server.ChangePlayers({{"PlayerSharedRooms", {{"LastUnlockedRoomId", 3}, {"UnlockedRooms", {1, 2, 3}}}},
                              {"PlayerSharedWallet", {{"Gold", 100000}, {"Silver", 100000}}}});
    }
    void SetUp() override
    {
        Engine::Clock::HoldWallClock({2026, 12, 16, 12, 0, 0});
        ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
        Network::NetworkLayer& network = Run.Machine->NetworkLayer();
        GiveBoxes(3);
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
             Run.Menu().OnPracticeStart.Raise(1, "");
             Finger.Wait(2.0f);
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
        Finger.WaitFor(std::string("The reward of ") + name, [&, &rewards = rewards] {
            GoHome();
            return Seen.size() >= rewards;
        });
        GoHome();
        EXPECT_GE(Given, rewards);
        EXPECT_EQ(Seen.size(), Given);
    }
}

TEST_P(RewardQueueTest, AMatchsPrizesComeBeforeABoxThatWasOpenedOnTheWayToIt)
{
    using namespace UISystem;
    SetAnswerTime(3.0f);
    Tap("OpenBtn", "Slot0");
    Run.Menu().ShowRoomMenu();
    Finger.Wait(0.5f);
    UIButton& play = *ClientRun::Find<RoomMenuController>()->GetCurrentRoomPlayButton();
    play.Command().HandleClick(play);
    PlayedMatch match(Run);
    ASSERT_TRUE(match.PlayUntil([&] { return match.Is(PlayedMatch::InGameState::Turn); })) << Log.Text();
    EXPECT_EQ(Given, 1u);
    EXPECT_TRUE(Seen.empty());

    ClientRun::Find<InGameController>()->OnMatchLeave()();
    ASSERT_TRUE(match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    Run.Machine->PlayerData().LastMatchData().ReturnedSilver = 100;
    ASSERT_TRUE(match.Leave()) << Log.Text();
    const auto areFlying = [] { return ClientRun::Find<MatchResultFlowController>() != nullptr; };
    ASSERT_TRUE(Run.Run(areFlying)) << Log.Text();
    Finger.WaitFor("The box", [&] {
        if (!areFlying())
            StepOn(Finger);
        return !Seen.empty();
    });
    EXPECT_FALSE(areFlying()) << "it lies over them";
}
