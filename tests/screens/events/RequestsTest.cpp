/*
 * Plays the server for the windows that send requests, and checks that each stays usable after a
 * failure and acts once on a success. Check holds the common course: press, refuse, press, break
 * down, press, succeed, with old and repeated answers mixed in. The single test takes the windows
 * one after another in the same client run, so each part closes its windows before the next
 * begins. Between the checks it leaves requests unanswered, or answers them after their window is
 * gone.
 */
#include <functional>

#include "core/data/EntityTemplatesHolder.h"
#include "model/entities/Entities.h"
#include "model/events/Calendar.h"
#include "model/events/LavaEvent.h"
#include "model/events/WheelOfFortune.h"
#include "model/fame/FameMessages.h"
#include "screens/events/activities/SponsorActivitiesMenuController.h"
#include "screens/events/calendar/FreeCalendarChooseRewardPopup.h"
#include "screens/events/lava/LavaEventWindows.h"
#include "screens/events/sponsors/SponsorSelectWindow.h"
#include "screens/events/towers/PVEMatchModule.h"
#include "screens/events/towers/PVEPostgameLastChanceController.h"
#include "screens/events/wheel/WheelOfFortuneWindow.h"
#include "screens/menu/MainMenuController.h"
#include "screens/system/BaseAlertWindowController.h"
#include "tests/screens/progress/ProgressTest.h"

using namespace UISystem;
using namespace Shared::Messages;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages;
using Shared::Messages::WheelOfFortune::SpinnerType;
using namespace Shared::Messages::WheelOfFortune::Requests;

namespace {

/// Puts the test in the place of a server that refuses, breaks down, answers late or twice.
class EventRequestsTest : public ProgressTest {
protected:
    using Press = std::function<bool()>;

    void SetUp() override
    {
        ProgressTest::SetUp();
        Server = &TakeTheServersPlace();
    }

    template <class Window>
    static Press Button(const char* name)
    {
        // The button is looked up at each press and not when the press is made, as the window may
        // be shown later or anew. A press tells whether there was a button to click.
        return [name] {
            Engine::Button* button = ClientRun::FindButton<Window>(name);
            if (button)
                button->Clicked.Raise();
            return button != nullptr;
        };
    }
    template <class Window>
    static void Show(const std::shared_ptr<Window>& window)
    {
        WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    }

    /// Checks that the player may try again whatever goes wrong, and that a success counts once.
    template <class Request, class Answer>
    void Check(const char* name, const Press& press, const std::function<void(Answer&)>& succeed = {})
    {
        SCOPED_TRACE(name);
        // Answers the latest request of this type by its id, so it may be called only after a
        // press has sent one.
        const auto answer = [&] { return std::make_shared<Answer>(Server->All<Request>().back()->RequestId); };
        size_t asked = 0;
        const auto ask = [&] {
            bool isPressed = false;
            // Once a press has succeeded, isPressed keeps the condition from pressing again,
            // however often it is evaluated. The one extra press is the deliberate one below.
            EXPECT_TRUE(Run->Run([&] { return isPressed = isPressed || press(); })) << "the button is usable";
            press(); // The player is impatient.
            // Two presses have to add exactly one request, or the player would pay twice for being
            // impatient.
            EXPECT_EQ(Server->All<Request>().size(), ++asked);
        };
        // First failure: an answer of the expected type that carries an error.
        ask();
        const auto refusal = answer();
        refusal->Error = std::make_shared<BaseError>(ErrorType::MetagameException);
        Receive(refusal);
        Run->Frames(2);

        // Second failure: a general error response, which is tied to the request by its id alone.
        ask();
        Receive(std::make_shared<ErrorResponse>(Server->All<Request>().back()->RequestId));
        Run->Frames(2);

        ask();
        // Its id is that of the first request while the third is pending, so it must not be taken
        // for the answer to the third.
        Receive(refusal); // The refusal of the first request comes once more.
        const auto success = answer();
        if (succeed)
            succeed(*success);
        Receive(success);
        // Counted after the first success, since a success may itself send a request, as a bought
        // ticket does with its spin. From here on the number must stand still.
        const size_t all = Server->Asked.size();
        Receive(success);
        EXPECT_EQ(Server->Asked.size(), all) << "an answer that comes twice costs nothing";
        EXPECT_EQ(Server->All<Request>().size(), asked);
    }

    TestRouter* Server = nullptr;
};

} // namespace

TEST_F(EventRequestsTest, LeaveNoScreenBlockedAndPayNothingTwice)
{
    // Both the spin and the calendar answers have a Reward, so one generic function fills either.
    const auto reward = [](auto& answer) {
        const auto silver = std::make_shared<Entities::SilverPackItem>();
        silver->TemplateId = "silver_pack_tier1";
        answer.Reward = silver;
    };

    const auto wheel = std::make_shared<WheelOfFortuneController>(Services());
    Show(wheel);
    Check<SpinSpinnerRequest, SpinSpinnerResponse>("a free spin", Button<WheelOfFortuneController>("BtnSpin"), reward);
    wheel->HideWindow();
    CloseWindows();

    // The changed tickets and the paid contents are put in place before the wheel is shown again.
    // The same button then asks for a ticket and no longer for a free spin.
    const auto tickets = std::make_shared<Models::PlayerSharedWheelOfFortuneTickets>();
    Change(tickets);
    const auto contents = std::make_shared<GetSpinnerItemsResponse>();
    contents->SpinnerType = SpinnerType::Paid;
    Receive(contents);
    Show(wheel);
    const size_t spins = Server->All<SpinSpinnerRequest>().size();
    Check<BuySpinnerTicketRequest, BuySpinnerTicketResponse>("a ticket", Button<WheelOfFortuneController>("BtnSpin"));
    // Check presses six times and succeeds once, and the success is what sends the spin. That spin
    // is still unanswered, which is why the window cannot be closed next.
    EXPECT_EQ(Server->All<SpinSpinnerRequest>().size(), spins + 1) << "a ticket is one spin";
    EXPECT_FALSE(Button<WheelOfFortuneController>("BtnClose")());
    // After 220 frames without an answer the window lets the player go.
    Run->Frames(11 * 20);
    EXPECT_TRUE(Button<WheelOfFortuneController>("BtnClose")()) << "the answer does not come";
    EXPECT_FALSE(ClientRun::Find<WheelOfFortuneController>());
    // The answer to the abandoned spin arrives when its window is closed, so handling it must not
    // depend on the window.
    const auto late = std::make_shared<SpinSpinnerResponse>(Server->All<SpinSpinnerRequest>().back()->RequestId);
    reward(*late);
    Receive(late);

    const auto calendar = std::make_shared<FreeCalendarChooseRewardPopupController>(Services());
    Show(calendar);
    // The popup needs a reward of the calendar to collect, so the player data must hold at least
    // one.
    calendar->Setup(Services().PlayerData().FreeCalendarData().Rewards().front());
    Check<Calendar::ClaimFreeCalendarRewardRequest, Calendar::ClaimFreeCalendarRewardResponse>(
        "a day of the calendar", Button<FreeCalendarChooseRewardPopupController>("BtnCollect"), reward);
    CloseWindows();

    const auto sponsors = std::make_shared<SponsorSelectWindowController>(Services());
    int signings = 0, delays = 0;
    sponsors->OnSigneed.Add([&] { ++signings; });
    sponsors->OnPutOff.Add([&] { ++delays; });
    Show(sponsors);
    EXPECT_FALSE(Button<SponsorSelectWindowController>("BtnClose")()) << "a sponsor is to be chosen";
    // Signing takes two buttons, and the second belongs to the alert that the first brings up. If
    // either is not there the press counts as failed and Check tries again.
    Check<Fame::SelectSponsorRequest, Fame::SelectSponsorResponse>("a contract", [&] {
        return Button<SponsorSelectWindowController>("BtnSign")()
            && Button<BaseAlertWindowController>("YES, I'M SURE")();
    });
    // Three requests were sent and the success came twice, yet the signing is told once.
    EXPECT_EQ(signings, 1);
    // The same button was not usable before Check. Pressing it now is told as putting off the
    // choice.
    EXPECT_TRUE(Button<SponsorSelectWindowController>("BtnClose")()) << "when the server will have none";
    EXPECT_EQ(delays, 1);
    CloseWindows();
    // Shown again, the window is locked while its request is pending, and opens after 220 frames
    // of silence.
    Show(sponsors);
    EXPECT_TRUE(Button<SponsorSelectWindowController>("BtnSign")());
    EXPECT_TRUE(Button<BaseAlertWindowController>("YES, I'M SURE")());
    EXPECT_FALSE(Button<SponsorSelectWindowController>("BtnClose")());
    Run->Frames(11 * 20);
    EXPECT_TRUE(Button<SponsorSelectWindowController>("BtnClose")()) << "the answer does not come";
    CloseWindows();

    ASSERT_TRUE(Button<MainMenuController>("BtnLavaEvent")()) << Log.Text();
    Check<LavaEvent::StartLavaEventRequest, LavaEvent::StartLavaEventResponse>(
        "the way over the lava", Button<LavaEventStartWindowController>("BtnStart"));
    EXPECT_TRUE(ClientRun::Find<LavaEventMainWindowController>());
    CloseWindows();
    ASSERT_TRUE(Button<MainMenuController>("BtnLavaEvent")());
    ASSERT_TRUE(Button<LavaEventStartWindowController>("BtnStart")());
    // The window is closed while the request is pending, so the success below must not bring up
    // the main window over whatever the player does by then.
    CloseWindows();
    Receive(std::make_shared<LavaEvent::StartLavaEventResponse>(
        Server->All<LavaEvent::StartLavaEventRequest>().back()->RequestId));
    EXPECT_FALSE(ClientRun::Find<LavaEventMainWindowController>()) << "the player may look for an opponent by now";

    Run->Menu().SwitchToActivities(/*hideOtherWindows=*/true);
    Run->Frames(20);
    // No function to fill the answer is given, so the success goes out as it was constructed.
    Check<Fame::GainDailyPVEGoldRequest, Fame::GainDailyPVEGoldResponse>(
        "the day's gold", Button<SponsorActivitiesMenuController>("BtnFreeGold"));
    CloseWindows();

    Gameplay::PVEMatchModule match(Services().PlayerData());
    const auto tower = std::make_shared<Configs::PVELevel>();
    // One floor without any settings is enough here, as no ball is thrown.
    tower->Frames.push_back(std::make_shared<Configs::PVEFrame>());
    match.Setup(1, "step", tower, /*isFirstPlay=*/true, Gameplay::HSVTowerType::Blue);
    const auto lastChance = std::make_shared<PVEPostgameLastChanceController>(Services(), match, "Out of shots!");
    int restarts = 0;
    const Engine::Action<> onRestart([&] { ++restarts; });
    lastChance->OnRestart = onRestart;
    Show(lastChance);
    // The answer has to say that the progress was saved, besides carrying no error.
    Check<Fame::PurchaseSaveProgressRequest, Fame::PurchaseSaveProgressResponse>(
        "a last chance", Button<PVEPostgameLastChanceController>("BtnRestart"),
        [](auto& answer) { answer.Saved = true; });
    // The two failures before the success must not restart the floor.
    EXPECT_EQ(restarts, 1);

    Show(lastChance);
    EXPECT_TRUE(Button<PVEPostgameLastChanceController>("BtnRestart")());
    Run->Frames(11 * 20);
    // Unlike the wheel and the sponsors, this window does not give way after the same 220 frames,
    // since giving up could lose a tower that has been paid for.
    EXPECT_FALSE(Button<PVEPostgameLastChanceController>("BtnGiveup")()) << "who pays keeps the tower";
}
