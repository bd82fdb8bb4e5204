/*
 * Breaks the connection while each window of a table is open over the menu, and checks that the
 * menu still works afterwards. One MenuRun serves all the cases. For each window the line is first
 * cut for a moment, so that the client signs in again and the window stays, and then for so long
 * that the game starts over and the window goes. After either break expectAnswers sends a request,
 * closes the windows and taps another tab, which also clears the menu for the next step.
 */
#include "core/data/PlayerData.h"
#include "model/chests/ChestMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ArsenalBallEquipController.h"
#include "screens/arsenal/ArsenalItemController.h"
#include "screens/arsenal/buy/ConsumableWindows.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/events/calendar/FreeCalendarWindow.h"
#include "screens/events/lava/LavaEventWindows.h"
#include "screens/events/sponsors/SponsorSelectWindow.h"
#include "screens/events/wheel/WheelOfFortuneWindow.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "screens/menu/MenuPopups.h"
#include "screens/profile/ChangeAvatarWindowController.h"
#include "screens/profile/ChangeNameWindowController.h"
#include "screens/profile/ProfileMenuController.h"
#include "screens/progress/leagues/LeagueInfoPopup.h"
#include "screens/progress/quests/QuestWindowController.h"
#include "screens/shop/AdCinemaWindow.h"
#include "screens/shop/BuySilverPopup.h"
#include "screens/shop/DonateDailyRulesWindow.h"
#include "screens/shop/RealMoneyPopups.h"
#include "screens/system/ServicePopups.h"
#include "screens/system/SettingsController.h"
#include "screens/system/SettingsPopups.h"
#include "tests/screens/menu/MenuRun.h"
#include "ui/windows/EffectView.h"

using namespace UISystem;
using Shared::Messages::RewardLine::GetWinChestsRequest;

namespace {

// Lets one table hold windows with different constructors. The choice is made at compile time: a
// window that can be built from the services gets them, and the others are built without
// arguments. A window that needs more, such as a name, has its own lambda in the table.
template <class Window>
std::shared_ptr<BaseController> Make(Client::CoreLoop::CoreServices& services)
{
    if constexpr (std::is_constructible_v<Window, Client::CoreLoop::CoreServices&>)
        return std::make_shared<Window>(services);
    else
        return std::make_shared<Window>();
}

struct WindowCase {
    const char* Name;
    // This is a plain function pointer, so the lambdas in the table must capture nothing.
    std::shared_ptr<BaseController> (*Make)(Client::CoreLoop::CoreServices& services);
};

/// These windows can be open over the menu.
const WindowCase WINDOWS[] = {
    {"settings",
     [](auto& services) -> std::shared_ptr<BaseController> {
         return std::make_shared<SettingsController>(services, /*inMetaState=*/true);
     }},
    {"the game's pages", &Make<SocialPopupController>},
    {"privacy", &Make<PrivacyPopupController>},
    {"the end of an account", &Make<DeleteAccountConfirmationController>},
    {"a restored account", &Make<UpdateInfoPopupController>},
    {"profile", &Make<ProfileMenuController>},
    {"name",
     [](auto& services) -> std::shared_ptr<BaseController> {
         return std::make_shared<ChangeNameWindowController>("Kim", services);
     }},
    {"picture", &Make<ChangeAvatarWindowController>},
    {"lanes", &Make<RoomMenuController>},
    {"quests", &Make<QuestWindowController>},
    {"leagues", &Make<LeagueInfoPopupController>},
    {"wheel", &Make<WheelOfFortuneController>},
    {"calendar", &Make<FreeCalendarWindowController>},
    {"lava", &Make<LavaEventStartWindowController>},
    {"sponsors", &Make<SponsorSelectWindowController>},
    {"cinema", &Make<AdCinemaWindowController>},
    {"a thing for sale", &Make<ShopBuyWindowController>},
    {"boosters for sale", &Make<ConsumableShopBuyWindowController>},
    {"no silver", &Make<BuySilverPopupController>},
    {"no gold", &Make<BuyGoldPopupController>},
    {"treasury", &Make<DonateDailyRulesWindowController>},
    {"ball",
     [](auto& services) -> std::shared_ptr<BaseController> {
         return std::make_shared<ArsenalItemController>(services, ArsenalItemController::Source::Arsenal);
     }},
    {"rack", &Make<ArsenalBallEquipController>},
    {"a word in the store", &Make<RateUsPopupController>},
    {"the players' chat", &Make<DiscordJoinPopupController>},
};

} // namespace

TEST_F(CoreLoopTest, TheMenuAnswersWhereverTheLineBreaks)
{
    MenuRun run;
    ASSERT_TRUE(run.ReachMenu()) << Log.Text();
    const auto expectAnswers = [&] {
        // The count is taken before sending, so that earlier requests of the same kind are not
        // mistaken for this one.
        const int answered = Server.RequestCount("GetWinChestsRequest");
        run.Machine->NetworkLayer().Send(std::make_shared<GetWinChestsRequest>());
        EXPECT_TRUE(run.Run([&] { return Server.RequestCount("GetWinChestsRequest") > answered; })) << Log.Text();
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        // The next of five tabs, counted round: from 4 it goes to 0. It differs from the chosen
        // one, so a menu that ignores the tap fails the check.
        const int page = (MenuRun::ChosenTab() + 1) % 5;
        run.Tap(MenuRun::TabPlace(page));
        run.Rest();
        EXPECT_EQ(MenuRun::ChosenTab(), page);
    };
    for (const WindowCase& wanted : WINDOWS) {
        SCOPED_TRACE(wanted.Name);
        // The line breaks for a moment, which the player hardly sees.
        const auto window = wanted.Make(*run.Machine);
        // The same object is shown twice in each case, so a window must also be able to open again
        // after it was closed.
        WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
        run.Frames(2);
        // A higher count of sign-ins tells that the client noticed the cut and connected again.
        // Without that wait the checks below could run before the break has had any effect.
        const int signIns = Server.RequestCount("AuthMessageRequest");
        Server.CutLines();
        ASSERT_TRUE(run.Run([&] { return Server.RequestCount("AuthMessageRequest") > signIns; })) << Log.Text();
        EXPECT_TRUE(window->IsActive());
        expectAnswers();
        // It was expectAnswers that closed the window, not the break.
        EXPECT_FALSE(window->IsActive());

        // The line stays broken until the game has to begin anew.
        WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
        run.Frames(2);
        ASSERT_TRUE(run.SignInAgain()) << Log.Text();
        ASSERT_TRUE(run.Run([] { return ClientRun::Find<NavigationMenuController>() != nullptr; }));
        run.Rest();
        // Nothing was closed by hand since the break, so starting over must have closed the
        // window.
        EXPECT_FALSE(window->IsActive());
        expectAnswers();
    }
}
