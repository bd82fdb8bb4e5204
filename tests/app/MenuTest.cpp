/*
 * Checks the main menu and its pages: which windows come up and in which order, what a page costs
 * while nothing happens, and how the menu fits different screens. Windows come in a row after
 * sign-in, so most tests first call `GoOnToTheMenu`, which repeats `GoOn` until no window is in
 * the way. Changes to the server's player data reach the client with its next sign-in, and so they
 * are made before the client starts or before `SignInAgain`.
 */
#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"
#include "engine/ui/UserInterface.h"
#include "engine/view/Camera.h"
#include "model/fame/FameProgress.h"
#include "model/fame/Sponsors.h"
#include "model/match/MatchMessages.h"
#include "screens/events/activities/NewStepUnlockedPopup.h"
#include "screens/events/activities/SponsorActivitiesMenuController.h"
#include "screens/events/sponsors/SponsorSelectWindow.h"
#include "screens/events/sponsors/SponsorWindow.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "screens/menu/MainMenuController.h"
#include "screens/menu/MenuPopups.h"
#include "screens/menu/NavigationMenuController.h"
#include "screens/menu/UnitMainMenuAnimator.h"
#include "tests/app/CoreLoopTest.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseView.h"

using UISystem::WindowsPool;

namespace {

/// Runs on a server that has offers, leagues and events for everybody.
class EventfulTest : public CoreLoopTest {
protected:
    // The events are chosen when the fixture is built, so they are in place before a test makes
    // its first client.
    EventfulTest()
        : CoreLoopTest({.Events = true})
    {
    }
};

/// Presses the way on that the topmost window offers, once there is one, and gives the window's name. The answer is
/// empty when the player is left alone with the menu.
std::string GoOn(ClientRun& run)
{
    // The first two are names of buttons, the third is the text on one. Each is compared with
    // both, so a new window needs an entry here only if it uses neither.
    constexpr const char* WAYS[] = {"BtnClose", "BtnSign", "YES, I'M SURE"};
    std::shared_ptr<UISystem::BaseController> window;
    Engine::Button* button = nullptr;
    bool isAtRest = false;
    // Looks again in each frame until a button is found or the menu is at rest. A window without a
    // view, or with buttons that are not usable yet, is simply waited for.
    run.Run([&] {
        window = WindowsPool::Instance().FocusedWindow().Get();
        // The menu's own pages carry this interface, which tells them from windows that lie above
        // them.
        isAtRest = dynamic_cast<const UISystem::IMetaCoreController*>(window.get()) != nullptr;
        if (isAtRest || !window->View())
            return isAtRest;
        // The search does not stop at a match, so with several usable ones the last in the tree is
        // pressed.
        for (Engine::Button* candidate : window->View()->Owner()->AllOnDescendants<Engine::Button>()) {
            const auto* label = candidate->Owner()->FindOnDescendants<Engine::Label>();
            for (const char* way : WAYS)
                if (candidate->IsUsable() && (candidate->Owner()->Name == way || (label && label->Text() == way)))
                    button = candidate;
        }
        return button != nullptr;
    });
    // Neither is set when the wait has run out, and the message then names the window that holds
    // the player. The empty answer that follows also ends the loop in `GoOnToTheMenu`.
    EXPECT_TRUE(button || isAtRest) << Engine::TypeNameOf(*window) << " cannot be closed";
    if (!button)
        return {};
    button->Clicked.Raise();
    // The click may close the window, but the shared pointer still holds it, so its type can be
    // read here.
    return std::string(Engine::TypeNameOf(*window));
}

/// Goes on through all windows that come, until the menu is at rest, and gives their names.
std::vector<std::string> GoOnToTheMenu(ClientRun& run)
{
    // The last entry is empty when the menu has come to rest, so a list of n entries names n - 1
    // windows.
    std::vector<std::string> seen;
    do {
        // Gives the next window time to come. Without the pause the menu could seem at rest
        // between two windows.
        run.Frames(20);
        seen.push_back(GoOn(run));
    } while (!seen.back().empty() && seen.size() < 20);
    EXPECT_LT(seen.size(), 20u) << "the menu never comes to rest";
    return seen;
}

/// Tells the client of a victory, as the server does.
void WinMatch(ClientRun& run)
{
    // Only the client's record of its last match is filled; the server takes no part. The 20
    // followers are the prize that the menu then has to show.
    const auto result = std::make_shared<Shared::Messages::MatchCompleted>();
    result->MatchId = Shared::Guid::Create();
    result->State = Shared::Messages::MatchCompleted::CompletedState::Win;
    result->Rewards = std::make_shared<Shared::Messages::MatchRewardsData>();
    result->Rewards->AddFollowers = 20;
    run.Machine->PlayerData().LastMatchData().SetLastMatchCompleted(result);
}

// The names of the tabs' buttons. Home stands last, so a loop over them ends there.
constexpr const char* PAGES[] = {"Leagues", "Shop", "Arsenal", "Towers", "Home"};

} // namespace

// Follows a new player from the first level of fame to a signed sponsor, then checks that each
// hint appears when it should and does not come back.
TEST_F(EventfulTest, ShowsWhatIsNewOneAfterTheOther)
{
    // The first match brings followers enough to open the first towers.
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"Followers", 12}}}}}});
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    const std::vector<std::string> seen = GoOnToTheMenu(run);
    EXPECT_EQ(std::ranges::count(seen, "LeagueInfoPopupController"), 0) << "leagues open with the second room";

    // The level of fame comes first, and leads to a contract.
    const std::vector<std::string> contract{"NewFameLevelWindowController", "SponsorSelectWindowController",
                                            "BaseAlertWindowController", "SponsorSelectedWindowController"};
    // The list must be longer than the four windows, if only by the empty entry at its end. This
    // also keeps the range below inside the list.
    ASSERT_GT(seen.size(), contract.size());
    EXPECT_EQ(std::vector(seen.begin(), seen.begin() + 4), contract);
    const auto fame = run.Machine->PlayerData().FameInfo().Get();
    // `GoOn` presses no card, so the contract is signed with the sponsor that the window had
    // chosen by itself.
    EXPECT_EQ(fame->GetCurrent()->SelectedSponsor, "sponsor_1");

    // The menu points at the sponsors once; their road still shows itself at its first visit.
    EXPECT_TRUE(run.Run([&] { return run.Machine->PlayerData().GetAttribute("FirstSponsorLevelAquired") != nullptr; }));
    EXPECT_FALSE(run.Machine->PlayerData().GetAttribute("FirstShowSponsorActivities"));
    const auto tabs = ClientRun::Find<UISystem::NavigationMenuController>();
    // The hand shows on Home while the towers have not been visited. After the visit to Towers it
    // must be gone from Home, which is why Home stands here twice.
    for (const auto& [page, isPointedFrom] :
         {std::pair{"Shop", false}, {"Home", true}, {"Towers", false}, {"Home", false}}) {
        ASSERT_TRUE(run.Press<UISystem::NavigationMenuController>(page));
        run.Frames(20);
        EXPECT_EQ(tabs->LocalView()->PressHand->Owner()->IsActive(), isPointedFrom) << page;
    }

    // With more followers than before the sponsor has new towers, and the way there is shown once.
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"Followers", 200}}}}}});
    // The client knows the 200 followers only after this. It then finds them to be more than the
    // 12 it had before, and the popup comes.
    ASSERT_TRUE(run.SignInAgain()) << Log.Text();
    ASSERT_TRUE(run.Press<UISystem::NewStepUnlockedPopupController>("BtnOk")) << Log.Text();
    const auto activities = ClientRun::Find<UISystem::SponsorActivitiesMenuController>();
    EXPECT_TRUE(run.Run([&] { return activities->IsPageActive(); }));
    // Nothing has changed on the server since the last time, so the popup must stay away.
    ASSERT_TRUE(run.SignInAgain()) << Log.Text();
    run.Frames(20);
    EXPECT_FALSE(ClientRun::Find<UISystem::NewStepUnlockedPopupController>());
}

// Signs the sponsor on the second card, not the one chosen beforehand, so a list that always shows
// the first would be noticed.
TEST_F(EventfulTest, TheListOfSponsorsShowsTheOneWhoWasSigned)
{
    using namespace UISystem;
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"Followers", 12}}}}}});
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    ASSERT_TRUE(run.Press<NewFameLevelWindowController>("BtnClose")) << Log.Text();
    ASSERT_TRUE(run.Press<SponsorSelectWindowController>("BtnCard2")) << Log.Text();
    GoOnToTheMenu(run);
    ASSERT_TRUE(run.Press<NavigationMenuController>("Towers"));
    ASSERT_TRUE(run.Press<SponsorActivitiesMenuController>("BtnSponsor")) << Log.Text();
    ASSERT_TRUE(run.Run([] { return ClientRun::Find<SponsorWindowController>() != nullptr; }));
    run.Frames(20);
    int count = 0;
    // Each label with the sponsor's name adds 1. A count of 0 means that he is missing, and 2 that
    // he is listed twice.
    for (const auto* label :
         ClientRun::Find<SponsorWindowController>()->View()->Owner()->AllOnDescendants<Engine::Label>())
        count += label->Text() == "Sunny Donuts";
    EXPECT_EQ(count, 1);
}

TEST_F(EventfulTest, AContractWithoutAnySponsorHoldsNobody)
{
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"Followers", 12}}}}}});
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    // Done after the configs have been loaded and before the first window is passed, so the
    // contract's window opens with nothing to offer. If it held the player or came again, the
    // count would not be 1.
    Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::SponsorsConfig>()->SponsorsTemplates.clear();
    EXPECT_EQ(std::ranges::count(GoOnToTheMenu(run), "SponsorSelectWindowController"), 1);
}

// Counts layouts and set texts on each page once its windows are closed and its movements have had
// 60 frames to end.
TEST_F(EventfulTest, APageAtRestIsNeitherLaidOutNorSet)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    GoOnToTheMenu(run);
    int count = 0;
    for (const char* page : PAGES) {
        if (!ClientRun::FindButton<UISystem::NavigationMenuController>(page))
            continue; // This window is not open to a new player.
        run.Press<UISystem::NavigationMenuController>(page);
        GoOnToTheMenu(run);
        run.Frames(60);
        // A clock may tick in one of these moments, but not in each.
        int64_t least = std::numeric_limits<int64_t>::max();
        // Takes the least of five samples of 3 frames. Work of 0, 1, 0, 0, 0 gives 0 and passes,
        // while a page that works all the time has at least 1 in each sample and fails.
        for (int i = 0; i < 5; ++i) {
            const Engine::UiWork before = Engine::UserInterface::Current().Work();
            run.Frames(3);
            const Engine::UiWork after = Engine::UserInterface::Current().Work();
            least = std::min(least, after.Layouts - before.Layouts + after.Texts - before.Texts);
        }
        EXPECT_EQ(least, 0) << page;
        ++count;
    }
    // Pages without a button are skipped above, so this makes sure that enough of them were
    // measured.
    EXPECT_GE(count, 4);
}

// Compares heights on the screen for three phones, one of them with a notch: the bowler's feet
// must be above the play button, and a point 1.45 above them below the button for the road of
// fame.
TEST_F(CoreLoopTest, TheBowlerStandsBetweenTheBarsAndTheButtonsOfEachScreen)
{
    using Engine::Screen;
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    GoOnToTheMenu(run);
    const auto* bowler = run.World.FindBehaviour<UISystem::UnitMainMenuAnimator>();
    ASSERT_TRUE(bowler);
    // Gives the height on the screen of one corner of a button. Corner 0 is at its foot and corner
    // 1 at its top, on the left side.
    const auto edgeOf = [&](const char* button, int corner) {
        Engine::SceneObject& object = *ClientRun::FindButton<UISystem::MainMenuController>(button)->Owner();
        const Engine::Vector3 place = Engine::Rectangle::Find(object)->WorldCorners()[corner];
        return Engine::WorldToScreenPoint(Engine::Canvas::Of(object)->Camera(), place).y;
    };
    struct Phone {
        int Width, Height;
        float Notch;
    };
    for (const auto& [width, height, notch] : {Phone{1080, 1920, 0}, Phone{1080, 2340, 140}, Phone{1536, 2048, 0}}) {
        Screen::SetSize(width, height);
        // The notch takes its full height at the top and 0.66 of it at the bottom. With 140 on
        // 2340 the area starts at 92.4 and is 2107.6 high, so it ends at 2200.
        Screen::SetSafeArea({0.0f, notch * 0.66f, Screen::Size().x, Screen::Size().y - notch * 1.66f});
        run.Frames(5);
        const auto heightOf = [&](float metres) {
            const Engine::Vector3 place = bowler->Owner()->Position() + Engine::Vector3{0.0f, metres, 0.0f};
            return Engine::Camera::Main()->WorldToScreenPoint(place).y;
        };
        EXPECT_GT(heightOf(0.0f), edgeOf("BtnPlay", 1)) << height;
        EXPECT_LT(heightOf(1.45f), edgeOf("BtnFameRoadmap", 0)) << height;
    }
    // The size belongs to the whole process, and the loop leaves it at 1536 by 2048, so it is set
    // back for the tests that follow.
    Screen::SetSize(1080, 1920);
}

// The check is the end of each round: the client is destroyed there, after a different number of
// frames, and must come down whether the prizes have not started, are on their way or have
// arrived.
TEST_F(EventfulTest, TheGameMayBeClosedWhileAMatchsPrizesFly)
{
    for (const int frames : {0, 5, 20, 40, 60}) {
        SCOPED_TRACE(frames);
        ClientRun run;
        ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
        GoOnToTheMenu(run);
        WinMatch(run);
        // The menu has to be entered anew after the victory, since it shows the prizes when the
        // player comes back to it.
        run.Machine->SwitchState(CoreLoopState::Loading);
        ASSERT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
        run.Frames(frames);
    }
}

TEST_F(CoreLoopTest, TheMenuTakesNoTouchesWhileAMatchsPrizesFly)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    GoOnToTheMenu(run);
    WinMatch(run);
    bool isOver = false;
    // The menu calls this when the show is over, which ends the loop of taps below.
    run.Menu().ShowLastMatchReward([&] { isOver = true; });

    // Touches the screen where the button is, since raising the button's event would pass by
    // whatever holds touches back. A room menu afterwards means that the touch went through.
    const auto tapPlay = [&] {
        run.Tap(*run.Menu().GetPlayButton()->Owner());
        return ClientRun::Find<UISystem::RoomMenuController>() != nullptr;
    };
    int taps = 0;
    for (; !isOver && taps < 100; ++taps)
        EXPECT_FALSE(tapPlay());
    // Without this the test would pass even if the show ended at once and hardly any tap had been
    // tried.
    EXPECT_GT(taps, 5);
    EXPECT_TRUE(tapPlay());
}

// Opens all pages twice over, with two kinds of gaps in the server's answers. The faults are set
// before the client starts, so its first loading meets them too.
TEST_F(EventfulTest, EachPageOpensWhateverTheServersListsLack)
{
    using Faults = LocalServer::GameServer::GameFaults;
    for (const Faults& faults : {Faults{.EmptyLists = true}, Faults{.EmptyRecords = true}}) {
        SCOPED_TRACE(faults.EmptyLists ? "all records" : "one record");
        Server.SetGameFaults(faults);
        ClientRun run;
        ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
        GoOnToTheMenu(run);
        for (const char* page : PAGES) {
            EXPECT_TRUE(run.Press<UISystem::NavigationMenuController>(page)) << page;
            GoOnToTheMenu(run);
        }
        // An error that the client catches and logs would not stop the presses above, so the log
        // is searched as well.
        EXPECT_EQ(Log.Text().find("Exception"), std::string::npos) << Log.Text();
    }
}
