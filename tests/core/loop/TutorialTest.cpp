#include "core/loop/Migration.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "physics/PinHolder.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/match/result/PostGameController.h"
#include "screens/meta/MainMenuController.h"
#include "tests/core/loop/CoreLoopTest.h"
#include "tests/core/loop/TryToThrow.h"
#include "tutorial/TutorialModule.h"
#include "tutorial/guide/ComixUI.h"
#include "tutorial/guide/InGameTutorialController.h"
#include "tutorial/guide/MetaTutorialWindowController.h"

using Tutorial::TutorialStage;

namespace {

class NewPlayerTest : public CoreLoopTest {
protected:
    NewPlayerTest()
        : CoreLoopTest({.Tutorial = true})
    {
    }
};

/// Taps the hints away and throws as soon as one may: in these directions first, and then at the first pin that stands.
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
    lane->Ball->SwitchFreeze(false); // as the slingshot lets go of it
    lane->Ball->SwitchForAim(false);
    hud->SlingshotModule().OnBallThrow.Raise(way.Normalized());
}

void Tap(ClientRun& run, Engine::Vector2 place)
{
    const Engine::Vector2 screen = Engine::Screen::Size();
    Engine::Input::BeginTouch(1, {place.x * screen.x, place.y * screen.y});
    run.Frames(1);
    Engine::Input::EndTouch(1);
    run.Frames(1);
}

/// Does whatever the game asks of a new player at the moment.
void GoOn(ClientRun& run)
{
    std::vector<Engine::Vector3> ways;
    FollowTheCoach(run, ways);
    TryToThrow(run);
    if (const auto* comic = run.Machine->GetCastedRootObject<Tutorial::ComixUI>())
        comic->BtnSkip->Command().HandleClick(*comic->BtnSkip);
    for (const char* button : {"BtnTutorialCompleteClose", "BtnTrySpin"})
        if (Engine::Button* offered = ClientRun::FindButton<UISystem::MetaTutorialWindowController>(button))
            offered->Clicked.Raise();
    if (const auto result = ClientRun::Find<UISystem::PostGameController>();
        result && result->LocalView()->BtnMainMenu->Enable())
        result->LocalView()->BtnMainMenu->Command().HandleClick(*result->LocalView()->BtnMainMenu);
    else if (Engine::Button* collect = ClientRun::FindButton<UISystem::ChestOpenWindowController>("BtnClose"))
        collect->Clicked.Raise();
    else if (ClientRun::Find<UISystem::ChestOpenWindowController>())
        Tap(run, {0.5f, 0.2f});
    else if (const auto* light = run.World.FindBehaviour<Tutorial::TutorialRectBlocker>();
             light && light->Owner()->IsActive()) {
        const auto& area = Engine::Rectangle::Of(*light->Owner());
        Tap(run, (area.AnchorMin() + area.AnchorMax()) * 0.5f);
    } else if (run.Machine->TutorialModule().IsStageActive(TutorialStage::Seven)
               && ClientRun::Find<UISystem::MainMenuController>()) {
        // The game was killed before the first box was opened: it waits in its slot.
        UISystem::ChestMMCell* slot = ClientRun::Find<UISystem::MainMenuController>()->GetChestMMCell(0);
        if (slot && slot->CurrentState() == UISystem::ChestStatesMM::ReadyToOpen)
            slot->OnChestClicked.Raise(*slot);
    }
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
    ASSERT_TRUE(run.Run([&] {
        FollowTheCoach(run, ways);
        return run.Machine->CurrentStateType() == CoreLoopState::MainMenu;
    })) << Log.Text();
    EXPECT_TRUE(tutorial.IsStageActive(TutorialStage::Third));
    EXPECT_TRUE(run.World.FindScene("ComixScene"));
}

TEST_F(NewPlayerTest, IsNotLockedOutWhereTheServerBreaksDown)
{
    for (const char* request : {"GiveTutorialWinChestRequest", "StartWinChestUnlockRequest"}) {
        SCOPED_TRACE(request);
        PlayerStorage::DeleteAll();
        PlayerStorage::SetInt(Client::Migration::DATA_VERSION_KEY, Client::Migration::DATA_VERSION);
        PlayerStorage::SetString("LastTutorialStep", "Fifth");
        Server.SetGameFaults({.ImpossibleRequest = request});
        ClientRun run;
        ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
        const auto& tutorial = run.Machine->TutorialModule();
        EXPECT_TRUE(tutorial.IsStageActive(TutorialStage::Six));
        EXPECT_TRUE(run.Run([&] {
            GoOn(run);
            return tutorial.IsStageCompleted(TutorialStage::Six);
        })) << Log.Text();
        EXPECT_GT(Server.RequestCount(request), 0);
        EXPECT_FALSE(ClientRun::Find<UISystem::MetaTutorialWindowController>());
    }
}

TEST_F(NewPlayerTest, ComesToTheEndOfTheTutorialThoughTheGameIsKilledAfterEachStage)
{
    for (auto stage = TutorialStage::First; stage < TutorialStage::Last;) {
        SCOPED_TRACE(Engine::EnumName(stage));
        ClientRun run;
        Engine::Clock::HoldWallClock(Engine::Clock::UtcNow()); // a box opens after seconds of the game
        ASSERT_TRUE(run.AcceptAgreement());
        const auto& tutorial = run.Machine->TutorialModule();
        ASSERT_TRUE(run.Run([&] {
            GoOn(run);
            return tutorial.IsStageCompleted(stage);
        })) << Log.Text();
        stage = tutorial.CurrentTutorialStage();
    }
}
