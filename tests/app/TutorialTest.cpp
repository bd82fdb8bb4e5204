#include "app/Migration.h"
#include "core/data/PlayerData.h"
#include "core/tutorial/ContextLessons.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "lane/ObjectHolder.h"
#include "lane/PinHolder.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/match/InGameController.h"
#include "screens/menu/MainMenuController.h"
#include "screens/menu/TopMenuController.h"
#include "screens/system/SettingsController.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/lane/ServerTuning.h"
#include "tools/tour/Pupil.h"
#include "tools/tour/Tour.h"
#include "tutorial/ContextTutorialController.h"
#include "tutorial/InGameTutorialController.h"
#include "tutorial/MetaTutorialWindowController.h"
#include "tutorial/TutorialRectMask.h"

using Tutorial::TutorialStage;

namespace {

class NewPlayerTest : public CoreLoopTest {
protected:
    NewPlayerTest()
        : CoreLoopTest({.Tutorial = true})
    {
    }
};

/// Taps the hints away and throws as soon as the player may: in these directions first, and then at the first pin that
/// stands.
void FollowTheCoach(ClientRun& run, std::vector<Engine::Vector3>& ways)
{
    const auto coach = ClientRun::Find<UISystem::InGameTutorialController>();
    const auto hud = ClientRun::Find<UISystem::InGameController>();
    const auto* lane = run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>();
    if (!coach || !coach->LocalView() || !hud || !lane)
        return;
    if (Engine::Button* tap = ClientRun::FindButton<UISystem::InGameTutorialController>("BtnClose"))
        tap->Clicked.Raise();
    if (!hud->SlingshotModule().Owner()->IsActive() || !coach->LocalView()->ObjPanel->Owner()->IsActive()
        || ClientRun::FindButton<UISystem::InGameTutorialController>("BtnClose")
        || lane->Ball->ThrowForce() != Engine::Vector3())
        return;
    const auto pins = lane->PinHolder->GetPinsUpIndices();
    if (pins.empty())
        return;
    Engine::Vector3 way =
        lane->PinHolder->GetPins()[static_cast<size_t>(pins[0])]->Owner()->Position() - lane->Ball->Owner()->Position();
    if (!ways.empty()) {
        way = ways.front();
        ways.erase(ways.begin());
    }
    way.y = 0.0f;
    lane->Ball->SwitchFreeze(false); // The slingshot lets go of the ball in the same way.
    lane->Ball->SwitchForAim(false);
    hud->SlingshotModule().OnBallThrow.Raise(way.Normalized());
}

} // namespace

TEST_F(NewPlayerTest, LearnsToThrowAndToAimInTheTutorialsMatch)
{
    using Tutorial::TutorialStage;
    ClientRun run;
    ASSERT_TRUE(run.AcceptAgreement() && run.RunUntil(CoreLoopState::TutorialGame)) << Log.Text();
    const auto& tutorial = run.Machine->TutorialModule();

    // The first throw counts whatever it brings, the second only when it fells the pin that stands.
    std::vector<Engine::Vector3> ways{Engine::Vector3::RIGHT, Engine::Vector3::FORWARD};
    ASSERT_TRUE(run.Run([&] {
        FollowTheCoach(run, ways);
        return ways.empty();
    })) << Log.Text();
    EXPECT_TRUE(tutorial.IsStageActive(TutorialStage::Second));

    // A player who has missed is told when to let go.
    Player player(run.World, "");
    const auto coach = ClientRun::Find<UISystem::InGameTutorialController>();
    const auto waitForNextTry = [&] {
        player.WaitFor("The throw", [&] { return !coach->Panel().Owner()->IsActive(); });
        player.WaitFor("The next try", [&] { return coach->Panel().Owner()->IsActive(); });
        player.Wait(3.0f); // After this time the camera has come back.
    };
    waitForNextTry();
    bool isTold = false;
    const auto& speed = ClientRun::Find<UISystem::InGameController>()->SlingshotModule().SpeedProgress();
    Engine::Subscriptions pull;
    Bind(pull, speed, [&](const float& progress) {
        isTold |= progress > 0.0f && coach->LocalView()->OjbReleasePointer->Owner()->IsActive();
    });
    EXPECT_TRUE(LetBallGo(player, ""));
    EXPECT_TRUE(isTold);

    // A player who has missed twice finds the aim set.
    waitForNextTry();
    EXPECT_TRUE(run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>()->PinMark->IsActive()) << "where to?";
    EXPECT_TRUE(LetBallGo(player, ""));
    ASSERT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    EXPECT_TRUE(tutorial.IsStageActive(TutorialStage::Third));
    EXPECT_TRUE(run.World.FindScene("ComixScene"));
    ASSERT_TRUE(run.SignInAgain()) << Log.Text();
    EXPECT_TRUE(run.World.FindScene("ComixScene")) << "the menu would be seen before it";
}

TEST_F(NewPlayerTest, LearnsThatHalfASpinDoesAndIsHelpedAfterTwoMisses)
{
    struct Case {
        const char* Name;
        float Slide; ///< The slide before the first throw, as a share of half the pad.
        int Throws;
    };
    for (const auto& [name, slide, throws] : {Case{"half", 0.37f, 1}, Case{"full", 1.0f, 1}, Case{"little", 0.2f, 3}}) {
        SCOPED_TRACE(name);
        const LocalServer::GameServer server({.Tutorial = true}); // This server knows nobody yet.
        PlayOn(server.Address());
        PlayerStorage::DeleteAll();
        PlayerStorage::SetInt(Client::Migration::DATA_VERSION_KEY, Client::Migration::DATA_VERSION);
        PlayerStorage::SetString("LastTutorialStep", "Seven");
        ClientRun run;
        Player player(run.World, "");
        SignIn(player);
        player.Tap("BtnTrySpin");
        const auto findPad = [&] {
            const auto* hud = run.World.FindBehaviour<Gameplay::SlingshotModule>();
            return hud ? hud->Owner()->FindChild("ControlHolder/TwistControl") : nullptr;
        };
        player.WaitFor("The pad", [&] { return findPad() && findPad()->IsActive(); });
        player.Wait(1.0f);
        ASSERT_TRUE(run.Press<UISystem::InGameController>("SettingsBtn"));
        EXPECT_FALSE(ClientRun::FindButton<UISystem::SettingsController>("BtnLeaveMatch")) << "leads nowhere";
        ASSERT_TRUE(run.Press<UISystem::SettingsController>("BtnClose"));
        const auto corners = Engine::Rectangle::Of(*findPad()).WorldCorners();
        const auto onPad = [&](float share) {
            return Engine::WorldToScreenPoint(Engine::Canvas::Of(*findPad())->Camera(),
                                              Lerp(corners[0], corners[2], 0.5f + share * 0.5f));
        };
        player.Drag(onPad(0.0f), onPad(slide));
        player.Lift();
        const auto& tutorial = run.Machine->TutorialModule();
        const auto coach = ClientRun::Find<UISystem::InGameTutorialController>();
        int count = 0;
        while (!tutorial.IsStageCompleted(TutorialStage::Eight)) {
            player.WaitFor("The next throw", [&] { return LetBallGo(player, ""); });
            ++count;
            player.WaitFor("The ball", [&] { return !coach->Panel().Owner()->IsActive(); });
            player.WaitFor("What it brings", [&] {
                return tutorial.IsStageCompleted(TutorialStage::Eight) || coach->Panel().Owner()->IsActive();
            });
        }
        EXPECT_EQ(count, throws);
    }
}

TEST_F(NewPlayerTest, CanTapOnlyWhatTheLightIsOn)
{
    Engine::Clock::Reset();
    Engine::World world;
    RegisterGameClasses(world.Classes());
    InstallResources(world);
    Engine::SceneObject& screen = world.Create("Screen");
    screen.AddBehaviour<Engine::Canvas>();
    screen.AddBehaviour<Engine::Graphic>(); // The screen takes taps too, like a page that can be swiped.
    screen.AddBehaviour<Engine::Button>();
    const auto addButton = [&](float x, int& taps) -> Engine::Rectangle& {
        Engine::SceneObject& object = world.Create("Button", &screen);
        object.AddBehaviour<Engine::Graphic>().Rectangle().SetAnchoredPosition({x, 0.0f});
        object.AddBehaviour<Engine::Button>().Clicked.Add([&taps] { ++taps; });
        return Engine::Rectangle::Of(object);
    };
    int taps = 0, tapsInTheDark = 0;
    Engine::Rectangle& target = addButton(0.0f, taps);
    addButton(300.0f, tapsInTheDark);
    auto& mask = *Instantiate(*world.Content().LoadTemplate("UI/Blocks/TutorialRectMask"), &screen)
                      .FindBehaviour<Tutorial::TutorialRectMask>();
    const auto* frame = mask.Owner()->FindChild("ObjFrameSelection/Frame1")->FindBehaviour<Engine::Graphic>();
    const auto wait = [&](int frames) {
        while (frames-- > 0)
            world.Step(0.1f);
    };
    const auto tap = [&](float x) {
        Engine::Input::BeginTouch(1, Engine::Screen::Size() * 0.5f + Engine::Vector2{x, 0.0f});
        world.Step(0.0f);
        Engine::Input::EndTouch(1);
        world.Step(0.0f);
    };

    using Side = Tutorial::TutorialRectMask::TooltipPosition;
    mask.RunShowAnimation("Here", Side::Top, target, /*showHand=*/true, /*unlockDelay=*/1.0f);
    wait(12);
    tap(0.0f);
    EXPECT_EQ(taps, 0) << "before its time";
    wait(8);
    EXPECT_FLOAT_EQ(frame->Color().a, 1.0f);
    tap(300.0f);
    EXPECT_FLOAT_EQ(frame->Color().a, 0.0f) << "the light shows itself again";
    EXPECT_FALSE(mask.IsTapped());
    tap(target.Width() * 0.5f + 8.0f);
    EXPECT_FALSE(mask.IsTapped()) << "beside the control, in its light";
    tap(0.0f);
    EXPECT_TRUE(mask.IsTapped());
    EXPECT_EQ(taps, 1);
    mask.BlockInputs();
    tap(0.0f);
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(tapsInTheDark, 0);

    mask.RunShowAnimation("Here", Side::Top, target, /*showHand=*/true, /*unlockDelay=*/0.0f);
    wait(12);
    EXPECT_EQ(mask.LockedTime(), 0.0f);
    target.SetAnchoredPosition({Engine::Screen::Size().x, 0.0f});
    wait(12);
    EXPECT_GT(mask.LockedTime(), 1.0f) << "nobody can tap what lies beside the screen";
    target.SetAnchoredPosition({});
    wait(1);
    EXPECT_EQ(mask.LockedTime(), 0.0f);
    target.Owner()->AddBehaviour<UISystem::BaseView>();
    Engine::SceneObject& window = world.Create("Window", &screen);
    window.AddBehaviour<Engine::Graphic>();
    window.SetSiblingIndex(2); // The window lies over the buttons.
    wait(12);
    EXPECT_GT(mask.LockedTime(), 1.0f) << "nor what lies under a window";
}

TEST_F(NewPlayerTest, IsNotLockedOutWhereTheServerBreaksDown)
{
    const std::pair<TutorialStage, const char*> cases[] = {
        {TutorialStage::Six, "GiveTutorialWinChestRequest"}, {TutorialStage::Six, "StartWinChestUnlockRequest"},
        {TutorialStage::Last, "UpgradeEntityRequest"},       {TutorialStage::Last, "RackspotPresetRequest"},
        {TutorialStage::Last, "ArsenalPresetRequest"},
    };
    for (const auto& [stage, request] : cases) {
        SCOPED_TRACE(request);
        const bool isInArsenal = stage == TutorialStage::Last;
        PlayerStorage::DeleteAll();
        PlayerStorage::SetInt(Client::Migration::DATA_VERSION_KEY, Client::Migration::DATA_VERSION);
        PlayerStorage::SetString("LastTutorialStep", isInArsenal ? "Eight" : "Fifth");
        Server.SetGameFaults({.ImpossibleRequest = request});
        ClientRun run;
        ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
        Engine::Clock::HoldWallClock(Engine::Clock::UtcNow()); // A box opens after seconds of the game.
        const auto& tutorial = run.Machine->TutorialModule();
        EXPECT_TRUE(tutorial.IsStageActive(stage));
        Player player(run.World, "");
        Pupil pupil(player);
        do
            pupil.TakeLesson();
        while (isInArsenal && !Tutorial::ContextLessons::AreOver());
        EXPECT_TRUE(isInArsenal || tutorial.IsStageCompleted(TutorialStage::Six));
        EXPECT_TRUE(run.Run([&, &request = request] { return Server.RequestCount(request) > 0; }));
        EXPECT_FALSE(ClientRun::Find<UISystem::MetaTutorialWindowController>());
    }
}

TEST_F(NewPlayerTest, SeesTheSilverOfTheFirstBoxArrive)
{
    PlayerStorage::SetInt(Client::Migration::DATA_VERSION_KEY, Client::Migration::DATA_VERSION);
    PlayerStorage::SetString("LastTutorialStep", "Second");
    ClientRun run;
    Player player(run.World, "");
    SignIn(player);
    std::vector<std::string> shown;
    const auto look = [&] {
        const auto bar = ClientRun::Find<UISystem::TopMenuController>();
        if (bar && (shown.empty() || shown.back() != bar->LocalView()->SilverLbl->Text()))
            shown.push_back(bar->LocalView()->SilverLbl->Text());
        return !shown.empty() && shown.back() == "1 400";
    };
    Pupil(player).TakeLesson(look);
    player.WaitFor("The silver", look);
    EXPECT_EQ(shown.front(), "0");
    EXPECT_GT(shown.size(), 3u) << "it jumps";
}

TEST_F(NewPlayerTest, IsLedToTheArsenalOnlyWhenTheBoxIsClosed)
{
    PlayerStorage::SetInt(Client::Migration::DATA_VERSION_KEY, Client::Migration::DATA_VERSION);
    PlayerStorage::SetString("LastTutorialStep", "Eight");
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    Engine::Clock::HoldWallClock(Engine::Clock::UtcNow()); // A box opens after seconds of the game.
    Player player(run.World, "");
    const auto isOpen = [] { return ClientRun::Find<UISystem::ChestOpenWindowController>() != nullptr; };
    bool wasOpen = false;
    Pupil(player).TakeLesson([&] {
        // The player swiped on while the server was slow, and the page comes to rest under the box.
        if (!std::exchange(wasOpen, isOpen()) && wasOpen)
            ClientRun::Find<UISystem::MainMenuController>()->OnPageFocus();
        return false;
    });
    EXPECT_TRUE(ClientRun::Find<UISystem::ContextTutorialController>());
    EXPECT_FALSE(isOpen());
    EXPECT_FALSE(ClientRun::Find<UISystem::TopMenuController>()->IsCounting()) << "its coins fly over the lesson";
}

TEST_F(NewPlayerTest, ComesToTheLastLessonByTouchesAloneThoughTheGameIsKilledAtEachResultAndPopup)
{
    constexpr uint64_t GIFT = 1400; // The coach gives this silver.
    const auto& lane = ServerConfig("RoomsConfig")["RoomsGame"][0];
    Engine::DateTime now = Engine::Clock::UtcNow();
    std::set<std::string> popups;
    bool hasPlayed = false, hasPlayedTwice = false;
    while (!Tutorial::ContextLessons::AreOver()) {
        ClientRun run;
        Engine::Clock::HoldWallClock(now); // A box opens after seconds of the game.
        Player player(run.World, "");
        SignIn(player);
        const auto& tutorial = run.Machine->TutorialModule();
        const Client::IPlayerData& data = run.Machine->PlayerData();
        const bool hasRead = tutorial.IsComicRead();
        Pupil(player).TakeLesson([&] {
            hasPlayedTwice |= hasPlayed && tutorial.IsStageActive(TutorialStage::Fifth);
            const auto window = TopWindow();
            if (!window)
                return false;
            std::string popup(Engine::EnumName(tutorial.CurrentTutorialStage()));
            const UISystem::BaseController& shown = *window;
            popup += typeid(shown).name();
            for (const char* button : {"BtnContinue", "BtnTutorialCompleteClose", "BtnTrySpin"})
                popup += player.Find(button) ? button : "";
            return popups.insert(popup).second;
        });
        EXPECT_FALSE(hasRead && run.World.FindScene("ComixScene")) << "is told twice";
        hasPlayed |= data.LastMatchData().LastMatchCompleted().Get() != nullptr;
        if (tutorial.IsStageActive(TutorialStage::Six) && !data.WinChestList().Get().empty()) {
            EXPECT_EQ(data.CurrenrySilver().Get(), GIFT + lane["WinSilver"].get<uint64_t>());
            EXPECT_EQ(data.Rating().Get(), lane["WinRating"]) << "as the lane promises";
        }
        now = Engine::Clock::UtcNow();
    }
    EXPECT_TRUE(hasPlayed && !hasPlayedTwice);
}
