/*
 * Plays the wheel of fortune and the free calendar in a running client that talks to the tests'
 * local server. SetUp brings the client to a main menu with its extra windows closed; each test
 * then opens a window directly, presses buttons by name and lets frames pass until the player's
 * data or a prize window shows that the answer has come. A successful spin or a collected day
 * leads to the prize window, which is closed before the next step. Days go by when the wall clock
 * is held at a later time, so the order of spinning, closing and moving the clock matters.
 */
#include <cmath>
#include <regex>

#include "core/data/PlayerData.h"
#include "engine/base/TimeHelper.h"
#include "model/entities/Entities.h"
#include "model/entities/Templates.h"
#include "model/events/Calendar.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/events/calendar/FreeCalendarChooseRewardPopup.h"
#include "screens/events/calendar/FreeCalendarWindow.h"
#include "screens/events/wheel/WheelController.h"
#include "screens/events/wheel/WheelOfFortuneWindow.h"
#include "screens/progress/QuestModule.h"
#include "screens/progress/quests/QuestPopup.h"
#include "tests/app/CoreLoopTest.h"
#include "ui/scroll/UIDynamicGridView.h"
#include "ui/widgets/UIButton.h"

using Orvel::Vesk::Serializer::Prototypes::Messages::Calendar::RefreshCalendarRequest;
using UISystem::ChestOpenWindowController;
using UISystem::FreeCalendarChooseRewardPopupController;
using UISystem::FreeCalendarScrollCell;
using UISystem::FreeCalendarWindowController;
using UISystem::WheelOfFortuneController;
using namespace Shared::Messages::WheelOfFortune;

namespace {

class WheelAndCalendarTest : public CoreLoopTest {
protected:
    WheelAndCalendarTest()
        : CoreLoopTest({.Events = true})
    {
    }
    void SetUp() override
    {
        // A failed assertion here leaves only SetUp, but gtest then skips the body of the test, so
        // each test can count on a client in the menu.
        ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
        Run.Frames(20);
        UISystem::WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    }

    template <class Controller>
    std::shared_ptr<Controller> Open()
    {
        // The window goes straight to the High layer, without the way through the menu's buttons.
        // Two frames pass before it is handed out, so that a test meets it after its first
        // updates.
        const auto window = std::make_shared<Controller>(*Run.Machine);
        UISystem::WindowsPool::Instance().ShowWindow(window, UISystem::WindowLayer::High);
        Run.Frames(2);
        return window;
    }
    /// Waits for the prize and closes it.
    bool CloseReward()
    {
        // When no prize comes, this returns before the second search, whose result is used without
        // a check.
        if (!Run.Run([] { return ClientRun::Find<ChestOpenWindowController>() != nullptr; }))
            return false;
        ClientRun::Find<ChestOpenWindowController>()->HideWindow();
        return true;
    }

    // A member of the derived class is built after the base and destroyed before it, so the client
    // is gone before anything that CoreLoopTest holds.
    ClientRun Run;
};

} // namespace

TEST_F(WheelAndCalendarTest, TheWheelStopsAtWhatTheServerGave)
{
    Engine::Text given;
    // Notes the reward named in the server's answer. The place of the wheel is compared with this,
    // not with what the client made of it.
    Run.Machine->NetworkLayer().RegisterHandler<Requests::SpinSpinnerResponse>(
        [&given](const auto& answer) { given = answer->Reward->TemplateId; });
    const Client::IPlayerData& player = Run.Machine->PlayerData();
    const auto window = Open<WheelOfFortuneController>();
    uint64_t missing = 0;
    window->OnNotEnoughGoldToSpin.Add([&missing](uint64_t gold) { missing = gold; });
    // Also the expected order of the wheels: the day's free spin first, then paid ones for as long
    // as the loop goes on.
    for (const SpinnerType type : {SpinnerType::Free, SpinnerType::Paid, SpinnerType::Paid, SpinnerType::Paid}) {
        // Taken before the spin, because the item must be looked up in the wheel that was turning
        // and not in the one that follows it.
        const auto contents = player.WheelOfFortuneRewards().Get();
        ASSERT_EQ(contents->SpinnerType, type);
        const uint64_t gold = player.CurrenryGold().Get();
        ASSERT_TRUE(Run.Press<WheelOfFortuneController>("BtnSpin"));
        EXPECT_FALSE(ClientRun::FindButton<WheelOfFortuneController>("BtnSpin")) << "one spin at a time";
        EXPECT_FALSE(ClientRun::FindButton<WheelOfFortuneController>("BtnClose"));
        ASSERT_TRUE(Run.Run([] { return ClientRun::Find<ChestOpenWindowController>() != nullptr; }));
        Run.Frames(2);
        EXPECT_EQ(window->LocalView()->ObjPaidWhirl->IsActive(), type == SpinnerType::Paid)
            << "the next wheel comes after the prize";
        ASSERT_TRUE(CloseReward());
        // Ten items share the circle, 36 degrees each. Full turns are dropped first: 1188 degrees
        // leave 108, which is item 3. Rounding allows for a small error, and the last modulo
        // brings 350 degrees, rounded up to 10, back to item 0.
        const auto index =
            static_cast<size_t>(std::lround(std::fmod(window->LocalView()->Wheel->TurnedAngle(), 360.0f) / 36.0f) % 10);
        EXPECT_EQ(contents->Items[index]->EntityId, given);
        // A prize of gold, or a chest, can change the gold by itself, so the price of 30 is
        // checked only for other prizes: 500 before the spin must be 470 after it.
        const bool isGoldWon = std::regex_search(given.Str(), std::regex("gold|chest"));
        if (type == SpinnerType::Paid && !isGoldWon) {
            EXPECT_EQ(player.CurrenryGold().Get(), gold - 30) << "a ticket has its price";
        }
        // After the free spin this waits for the paid wheel to arrive. The frames after it give
        // the window time to show that wheel before the next press.
        ASSERT_TRUE(Run.Run([&] { return player.WheelOfFortuneRewards().Get()->SpinnerType == SpinnerType::Paid; }));
        Run.Frames(5);
    }
    // The callback would have left the missing amount here if a paid spin had been refused for
    // want of gold.
    EXPECT_EQ(missing, 0u);
}

TEST_F(WheelAndCalendarTest, QuickTapsOnThePrizeBuyNoOtherSpin)
{
    const auto window = Open<WheelOfFortuneController>();
    Engine::SceneObject& spin = *window->LocalView()->BtnSpin->Owner();
    // The place is worked out while the button can still be pressed. The taps below go to this
    // point of the screen, whatever lies there by then.
    const Engine::Vector2 place =
        Engine::WorldToScreenPoint(Engine::Canvas::Of(spin)->Camera(), Engine::Rectangle::Of(spin).WorldCenter());
    const uint64_t gold = Run.Machine->PlayerData().CurrenryGold().Get();
    ASSERT_TRUE(Run.Press<WheelOfFortuneController>("BtnSpin"));
    const auto isWon = [] { return ClientRun::Find<ChestOpenWindowController>() != nullptr; };
    ASSERT_TRUE(Run.Run(isWon));
    // Taps until 20 of them have ended without a prize on the screen, or 200 in all. If the fifth
    // tap closes the prize, it is the first of the 20 and the loop ends after the 24th. A prize
    // that never closes uses up all 200 and fails the next check.
    for (int taps = 0, tapsBeyond = 0; taps < 200 && tapsBeyond < 20; ++taps, tapsBeyond += !isWon()) {
        Engine::Input::BeginTouch(1, place);
        Run.Frames(2);
        Engine::Input::EndTouch(1);
        Run.Frames(3);
    }
    EXPECT_FALSE(isWon());
    // Not an equality, since the prize itself may be gold. It only must not become less.
    EXPECT_GE(Run.Machine->PlayerData().CurrenryGold().Get(), gold);
    EXPECT_EQ(Server.RequestCount("BuySpinnerTicketRequest"), 0);
    EXPECT_TRUE(Run.Run([] { return ClientRun::FindButton<WheelOfFortuneController>("BtnSpin") != nullptr; }));
}

TEST_F(WheelAndCalendarTest, NoQuestTellsWhatATurningWheelWillGive)
{
    Open<WheelOfFortuneController>();
    ASSERT_TRUE(Run.Press<WheelOfFortuneController>("BtnSpin"));
    Run.Machine->QuestModule().TESTQuestPopup("Open boxes", 0, 1, 2);
    const auto isTold = [] { return ClientRun::Find<UISystem::QuestPopupController>() != nullptr; };
    const auto isWon = [] { return ClientRun::Find<ChestOpenWindowController>() != nullptr; };
    // Stops at whichever window comes first. The prize has to be there at that point, and the
    // quest has to follow later: it is put off, not dropped.
    EXPECT_TRUE(Run.Run([&] { return isTold() || isWon(); })) << Log.Text();
    EXPECT_TRUE(isWon());
    EXPECT_TRUE(Run.Run(isTold));
}

TEST_F(WheelAndCalendarTest, ANewDayBringsItsFreeSpinToAnOpenMenu)
{
    const Client::IPlayerData& player = Run.Machine->PlayerData();
    const auto type = [&] { return player.WheelOfFortuneRewards().Get()->SpinnerType; };
    Open<WheelOfFortuneController>();
    ASSERT_TRUE(Run.Press<WheelOfFortuneController>("BtnSpin"));
    ASSERT_TRUE(CloseReward());
    // The free spin must be used up first, or the wait for a free one below would be met at once
    // by today's.
    ASSERT_TRUE(Run.Run([&] { return type() == SpinnerType::Paid; }));
    UISystem::WindowsPool::Instance().CloseAllWindowsExceptMetaCore();

    // The start of the next day: from 14:20 today this gives 00:00 tomorrow, and the clock is then
    // held three seconds past it.
    const auto midnight = Engine::DateTime(Engine::Clock::UtcNow().Date() + Engine::TimeSpan::FromDays(1));
    Engine::Clock::HoldWallClock(midnight + Engine::TimeSpan::FromSeconds(3));
    // The wall clock and the time of the world are moved separately. This step lets 86400 seconds
    // pass for whatever counts in the world's time.
    Run.World.Step(24 * 3600.0f);
    EXPECT_TRUE(Run.Run([&] { return type() == SpinnerType::Free; })) << Log.Text();
    EXPECT_GT(player.LavaEvent().Get()->EndTimestamp, TimeHelper::UnixNow()) << "the next way over the lava is open";
}

TEST_F(WheelAndCalendarTest, WhoBoughtATicketSpinsWithItAfterMidnight)
{
    const Client::IPlayerData& player = Run.Machine->PlayerData();
    const auto window = Open<WheelOfFortuneController>();
    ASSERT_TRUE(Run.Press<WheelOfFortuneController>("BtnSpin"));
    ASSERT_TRUE(CloseReward());
    ASSERT_TRUE(Run.Run([&] { return player.WheelOfFortuneRewards().Get()->SpinnerType == SpinnerType::Paid; }));
    Run.Frames(5);
    Engine::Text given;
    Run.Machine->NetworkLayer().RegisterHandler<Requests::SpinSpinnerResponse>(
        [&given](const auto& answer) { given = answer->Reward->TemplateId; });
    // The wheel as it was before midnight. The prize must come from it, although the day changes
    // before the button is pressed.
    const auto shown = player.WheelOfFortuneRewards().Get();

    Engine::Clock::HoldWallClock(Engine::Clock::UtcNow() + Engine::TimeSpan::FromDays(1));
    ASSERT_TRUE(Run.Press<WheelOfFortuneController>("BtnSpin"));
    ASSERT_TRUE(CloseReward());
    const auto index =
        static_cast<size_t>(std::lround(std::fmod(window->LocalView()->Wheel->TurnedAngle(), 360.0f) / 36.0f) % 10);
    EXPECT_EQ(shown->Items[index]->EntityId, given);
    // A count of 1 shows that the spin used the bought ticket and left the free one alone.
    EXPECT_EQ(player.WheelOfFortuneTickets().Get()->FreeTicket->Count, 1) << "the new day's is still there";
}

TEST_F(WheelAndCalendarTest, ARefusedSpinGivesTheButtonsBack)
{
    // The fault has to be in place before the press, so that the first spin already meets it.
    Server.SetGameFaults({.FailingRequest = "SpinSpinnerRequest"});
    const auto window = Open<WheelOfFortuneController>();
    ASSERT_TRUE(Run.Press<WheelOfFortuneController>("BtnSpin"));
    EXPECT_TRUE(Run.Run([] { return ClientRun::FindButton<WheelOfFortuneController>("BtnSpin") != nullptr; }));
    // An exact comparison: the wheel may have made whole turns, as 720 degrees leave 0, but must
    // not rest anywhere between.
    EXPECT_EQ(std::fmod(window->LocalView()->Wheel->TurnedAngle(), 360.0f), 0.0f) << "it stops where it began";
}

TEST_F(WheelAndCalendarTest, EachDayGivesItsRewardOnce)
{
    const Client::FreeCalendarData& calendar = Run.Machine->PlayerData().FreeCalendarData();
    const auto window = Open<FreeCalendarWindowController>();
    // Asks the grid for the cell at each use, so no pointer to a cell is kept while the days
    // change.
    const auto cellOf = [&](size_t day) {
        return dynamic_cast<FreeCalendarScrollCell*>(
            window->LocalView()->CellGrid->GetCellForIndex(static_cast<int>(day)));
    };
    ASSERT_GE(calendar.Rewards().size(), 7u);
    for (size_t day = 0; day < 7; ++day) {
        SCOPED_TRACE(day);
        // The click is raised on the button itself, so no touch has to reach the cell.
        cellOf(day)->Owner()->FindChild("Button")->FindBehaviour<Engine::Button>()->Clicked.Raise();
        ASSERT_TRUE(Run.Press<FreeCalendarChooseRewardPopupController>("BtnCollect"));
        EXPECT_FALSE(
            ClientRun::Find<FreeCalendarChooseRewardPopupController>()->LocalView()->AdCell->Owner()->IsActive())
            << "nobody can watch a video for it";
        ASSERT_TRUE(Run.Run([&] { return calendar.Rewards()[day]->Claimed; }));
        ASSERT_TRUE(Run.Run([] { return ClientRun::Find<ChestOpenWindowController>() != nullptr; }));
        const auto reward = ClientRun::Find<ChestOpenWindowController>();
        reward->HideWindow();
        // The test raises the closing event by hand, and the popup must be gone right after it,
        // with no frame between.
        reward->OnChestWindowClosed.Raise(false);
        EXPECT_FALSE(ClientRun::Find<FreeCalendarChooseRewardPopupController>()) << "it closes with its reward";

        // The next day must wait for midnight.
        EXPECT_GT(calendar.RefreshTimestamp(), 0);
        EXPECT_TRUE(cellOf(day + 1)->Owner()->FindChild("TimerPanel")->IsActive());
        // Each round moves the clock one day further. The request then fetches the calendar for
        // that day, and a timestamp below 1 means that nothing is left to wait for, so the next
        // cell can be collected.
        Engine::Clock::HoldWallClock(Engine::Clock::UtcNow() + Engine::TimeSpan::FromDays(1));
        Run.Machine->NetworkLayer().Send(std::make_shared<RefreshCalendarRequest>());
        ASSERT_TRUE(Run.Run([&] { return calendar.RefreshTimestamp() < 1; }));
        Run.Frames(2);
    }
}
