#include <chrono>

#include "app/states/MatchState.h"
#include "core/data/PlayerData.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Screen.h"
#include "lane/ObjectHolder.h"
#include "match/pve/PVEGameStateMachine.h"
#include "model/fame/FameMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/events/PlayerFame.h"
#include "screens/events/towers/PVEInGameController.h"
#include "screens/events/towers/PVEIngameTowerController.h"
#include "screens/events/towers/PVEPostgameLastChanceController.h"
#include "screens/system/ServicePopups.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/app/OpenedBox.h"
#include "tests/screens/shop/ScriptedAds.h"

using namespace UISystem;

namespace {

constexpr const char* TOWER = "tower_1_1_1";
constexpr const char* STEP = "fame_1_1";

class TowerTest : public CoreLoopTest {
protected:
    TowerTest()
        : CoreLoopTest({.Events = true})
    {
        // The clock is held, so that a floor takes seconds of game time.
        Engine::Clock::HoldWallClock(Engine::Clock::UtcNow());
    }

    /// Goes into the tower, until its first floor can be played.
    void Enter(const std::string& tower = TOWER, const std::string& step = STEP)
    {
        if (!Ads) {
            ASSERT_TRUE(Player.AcceptAgreement()) << Log.Text();
            Ads = ScriptedAds::Install(*Player.Machine);
            Ads->IsOpen = false;
        }
        ASSERT_TRUE(Player.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
        Player.Frames(20);
        Player.Menu().OnPVELevelStart.Raise(1, step, tower);
        ASSERT_TRUE(Player.Run(&IsTowerShown)) << Log.Text();
        ASSERT_TRUE(Player.Run([&] { return MayThrow(); })) << Log.Text();
    }
    static bool IsTowerShown() { return ClientRun::Find<PVEIngameTowerController>() != nullptr; }

    const Gameplay::ObjectHolder* Lane() { return Player.Machine->GetCastedRootObject<Gameplay::ObjectHolder>(); }
    bool MayThrow()
    {
        const auto hud = ClientRun::Find<PVEInGameController>();
        return hud && Lane() && !IsTowerShown() && hud->SlingshotModule().Owner()->IsActive()
            && hud->BallSelectMenu().Owner()->IsActive() && Lane()->Ball->ThrowForce() == Engine::Vector3();
    }

    /// Makes the same throw again and again until `isDone` says so. The answer is false when that never comes.
    template <class Condition>
    bool ThrowUntil(Condition isDone, bool isPerfect)
    {
        return Player.Run([&] {
            if (isDone())
                return true;
            if (!MayThrow())
                return false;
            const auto hud = ClientRun::Find<PVEInGameController>();
            hud->BallSelectMenu().SelectBall(0);
            hud->SlingshotModule().OnBallThrow.Raise(isPerfect ? Engine::Vector3::FORWARD
                                                               : Engine::Vector3(0.4f, 0.0f, 1.0f).Normalized());
            if (Lane()->Ball->ThrowForce() == Engine::Vector3())
                return false;
            if (isPerfect)
                for (const auto& pin : Lane()->PinHolder->GetPins())
                    pin->Sleep();
            ++Throws;
            return false;
        });
    }

    static bool IsPrizeShown()
    {
        const auto window = ClientRun::Find<PVEIngameTowerController>();
        return window && window->LocalView()->_btnCollect->Enable()
            && window->LocalView()->_objButtonHolder->Owner()->IsActive();
    }
    static void Collect()
    {
        UIButton& collect = *ClientRun::Find<PVEIngameTowerController>()->LocalView()->_btnCollect;
        collect.Command().HandleClick(collect);
        collect.Command().HandleClick(collect);
    }

    /// Opens the box of the first victory, and goes back to the menu.
    bool TakeBox()
    {
        return Player.Run([] { return ClientRun::Find<ChestOpenWindowController>() != nullptr; }) && Player.Run([&] {
            for (const char* button : {"BtnClose", "BtnNext"})
                if (Engine::Button* found = ClientRun::FindButton<ChestOpenWindowController>(button))
                    return found->Clicked.Raise(), false;
            return Player.Machine->CurrentStateType() == CoreLoopState::MainMenu;
        });
    }

    /// Leaves as if the player had said that he is sure.
    static void Leave()
    {
        const Engine::Action<> leave = ClientRun::Find<PVEInGameController>()->OnMatchLeave();
        leave();
    }

    int32_t CountRequests(const char* name) { return Server.RequestCount(name); }

    /// Answers whether the player can still go on after a video that brings nothing.
    template <class Window>
    bool IsOpenAfter(ScriptedAds::Way way, const char* video, const char* wayOn)
    {
        Ads->Next = way;
        const bool isPressed = Player.Press<Window>(video);
        Ads->End();
        Player.Frames(2);
        return isPressed && ClientRun::FindButton<Window>(wayOn);
    }

    /// The connection asks several times a second whether it may come back.
    ClientRun Player{{.Notice = std::chrono::milliseconds(100), .Approval = std::chrono::milliseconds(100)}};
    std::shared_ptr<ScriptedAds> Ads; ///< These advertisements are closed at first.
    int Throws = 0;
};

} // namespace

TEST_F(TowerTest, IsLostBoughtBackClimbedAndWon)
{
    Server.ChangePlayers(
        {{"PlayerSharedWallet", {{"Gold", 50}}}, {"PlayerSharedStat", {{"ShortStat", {{"Followers", 12}}}}}});
    Enter();

    // One floor is won, and the next lost.
    ASSERT_TRUE(ThrowUntil(&IsTowerShown, /*isPerfect=*/true)) << Log.Text();
    EXPECT_EQ(Throws, 1) << "all its pins were gone";
    const auto lastChance = [] { return ClientRun::Find<PVEPostgameLastChanceController>() != nullptr; };
    ASSERT_TRUE(ThrowUntil(lastChance, /*isPerfect=*/false)) << Log.Text();
    EXPECT_EQ(Throws, 1 + 3) << "the floor allows three";
    EXPECT_EQ(CountRequests("OnPveLooseRequest"), 1);

    // The floor is played again for gold, from where the player fell. Who waits for that cannot give up as well.
    Player.SlowDown(Server, {.Least = 0.8f, .Most = 0.8f});
    const auto view = ClientRun::Find<PVEPostgameLastChanceController>()->LocalView();
    ASSERT_TRUE(Player.Run([&] {
        Player.Tap(*view->_btnRestart->Owner());
        return !view->_btnRestart->Enable();
    }));
    Player.Tap(*view->_btnRestart->Owner());
    Player.Tap(*view->_btnGiveup->Owner());
    ASSERT_TRUE(Player.Run([&] { return MayThrow(); })) << Log.Text();
    EXPECT_EQ(CountRequests("PurchaseSaveProgressRequest"), 1) << "a second tap pays nothing";
    EXPECT_EQ(Player.Machine->PlayerData().CurrenryGold().Get(), 30u);

    Throws = 0;
    ASSERT_TRUE(ThrowUntil(&IsPrizeShown, /*isPerfect=*/true)) << Log.Text();
    EXPECT_EQ(Throws, 2) << "the first floor is still won";
    EXPECT_TRUE(ClientRun::WasHeard("Sounds/PVEWinFX"));
    Collect();
    ASSERT_TRUE(TakeBox()) << Log.Text();
    EXPECT_EQ(CountRequests("GetPveLevelRewardRequest"), 1);
    const auto step = Client::PlayerFame::FindStep(Player.Machine->PlayerData(), 1, STEP);
    EXPECT_TRUE(Client::PlayerFame::IsTowerWon(step, TOWER));
    EXPECT_FALSE(Player.Machine->NetworkLayer().GetRouter()) << "the server answers the next match";
    EXPECT_FALSE(Player.World.FindScene("GamePVE"));
}

TEST_F(TowerTest, LosesNothingHoweverLongTheLineIsAway)
{
    const auto waitForLine = [this] {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(1);
        ASSERT_TRUE(Player.Run([&] { return std::chrono::steady_clock::now() > end; }));
        Server.SetFaults({.VersionStatus = 503}); // It is busy at first.
        Player.Frames(100);
        Server.SetFaults({});
    };
    Server.ChangePlayers(
        {{"PlayerSharedWallet", {{"Gold", 50}}}, {"PlayerSharedStat", {{"ShortStat", {{"Followers", 12}}}}}});
    Enter();
    ASSERT_TRUE(ThrowUntil([] { return ClientRun::Find<PVEPostgameLastChanceController>() != nullptr; },
                           /*isPerfect=*/false))
        << Log.Text();
    const size_t states = Player.States.size();
    Server.SetFaults({.IsAway = true, .CutAfterAnswers = 0});
    ASSERT_TRUE(Player.Press<PVEPostgameLastChanceController>("BtnRestart"));
    ASSERT_TRUE(Player.Run([&] { return CountRequests("PurchaseSaveProgressRequest") == 1; }));
    ASSERT_TRUE(Player.Run([] { return ClientRun::Find<ReconnectWindowController>() != nullptr; }));
    EXPECT_GT(ClientRun::Find<ReconnectWindowController>()->Layer(),
              ClientRun::Find<PVEPostgameLastChanceController>()->Layer())
        << "the player reads what he waits for";
    ASSERT_NO_FATAL_FAILURE(waitForLine());
    ASSERT_TRUE(Player.Run([&] { return MayThrow(); })) << Log.Text();
    EXPECT_EQ(Player.Machine->PlayerData().CurrenryGold().Get(), 30u) << "it is bought back once";

    Server.SetFaults({.IsAway = true});
    Server.CutLines();
    ASSERT_TRUE(ThrowUntil(&IsPrizeShown, /*isPerfect=*/true)) << Log.Text();
    Collect();
    ASSERT_NO_FATAL_FAILURE(waitForLine());
    ASSERT_TRUE(Player.Run([&] { return !Player.Machine->NetworkLayer().IsAwaitingAnswer(); })) << Log.Text();
    Player.Machine->NetworkLayer().OnConfigVersionChanged.Raise(/*isMajorVersionChanged=*/true);
    Player.Frames(20);
    EXPECT_EQ(Player.States.size(), states) << "the climb is not left, nor for new configs";
    EXPECT_TRUE(TakeBox()) << Log.Text();
}

TEST_F(TowerTest, EachHasABoxThatStaysClosedUntilItIsTapped)
{
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"Followers", 400}}}}}});
    OpenedBox::Reward reward;
    Player.Machine->NetworkLayer().RegisterHandler<Shared::Messages::Fame::GetPveLevelRewardResponse>(
        [&reward](const auto& answer) {
            reward = std::dynamic_pointer_cast<Shared::Messages::Entities::ChestItem>(answer->AddedEntity);
        });
    for (const char* place : {"1_1_1", "1_1_2", "1_1_3", "1_2_1", "1_2_2"}) {
        SCOPED_TRACE(place);
        Enter("tower_" + std::string(place), "fame_" + std::string(place, 3));
        ASSERT_TRUE(ThrowUntil(&IsPrizeShown, /*isPerfect=*/true)) << Log.Text();
        Collect();
        ASSERT_NO_FATAL_FAILURE(OpenedBox::Watch(Player, reward));
    }
    ASSERT_TRUE(Player.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    const auto& player = Player.Machine->PlayerData();
    const auto silver = player.CurrenrySilver().Get(), gold = player.CurrenryGold().Get();
    ASSERT_TRUE(Player.SignInAgain()) << Log.Text();
    EXPECT_EQ(player.CurrenrySilver().Get(), silver);
    EXPECT_EQ(player.CurrenryGold().Get(), gold);
}

TEST_F(TowerTest, HasVideosThatHelpAndHoldNobody)
{
    using enum ScriptedAds::Way;
    using Tower = PVEIngameTowerController;
    using LastChance = PVEPostgameLastChanceController;
    const auto isLost = [] { return ClientRun::Find<LastChance>() != nullptr; };
    const auto silver = [this] { return Player.Machine->PlayerData().CurrenrySilver().Get(); };
    const auto loseTheThirdFloor = [&] {
        Enter();
        Ads->IsOpen = true;
        const int first = Throws;
        return ThrowUntil([&] { return Throws == first + 2 && MayThrow(); }, /*isPerfect=*/true)
            && ThrowUntil(isLost, /*isPerfect=*/false);
    };

    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"Followers", 12}}}}}});
    // The player gives up, and a video makes up for some of the loss.
    ASSERT_TRUE(loseTheThirdFloor()) << Log.Text();
    EXPECT_TRUE(IsOpenAfter<LastChance>(Closed, "BtnRestartForAd", "BtnRestartForAd"));
    EXPECT_TRUE(IsOpenAfter<LastChance>(Refused, "BtnRestartForAd", "BtnRestart")) << "for gold";
    ASSERT_TRUE(Player.Press<LastChance>("BtnGiveup"));
    const uint64_t before = silver();
    for (const ScriptedAds::Way way : {Refused, Failed, Closed})
        EXPECT_TRUE(IsOpenAfter<Tower>(way, "BtnLoseAdReward", "BtnContinue")) << Engine::EnumName(way);
    Ads->Next = Watched;
    ASSERT_TRUE(Player.Press<Tower>("BtnLoseAdReward"));
    EXPECT_TRUE(Player.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    EXPECT_GT(silver(), before);

    // The player goes on after a video, and wins.
    ASSERT_TRUE(loseTheThirdFloor()) << Log.Text();
    ASSERT_TRUE(Player.Press<LastChance>("BtnRestartForAd"));
    ASSERT_TRUE(ThrowUntil(&IsPrizeShown, /*isPerfect=*/true)) << Log.Text();
    EXPECT_FALSE(ClientRun::FindButton<Tower>("BtnAdReward")) << "the first victory has its own reward";
    Collect();
    ASSERT_TRUE(TakeBox()) << Log.Text();

    // The player wins again, and a video doubles the silver.
    const uint64_t poorer = silver();
    Enter();
    ASSERT_TRUE(ThrowUntil(&IsPrizeShown, /*isPerfect=*/true)) << Log.Text();
    const uint64_t prize = std::stoul(ClientRun::Find<Tower>()->LocalView()->_lblSilver->Text());
    EXPECT_TRUE(Player.Run([&] { return silver() == poorer + prize; })) << Log.Text();
    for (const ScriptedAds::Way way : {Refused, Failed, Closed})
        EXPECT_TRUE(IsOpenAfter<Tower>(way, "BtnAdReward", "BtnCollect")) << Engine::EnumName(way);
    Ads->Next = Watched;
    ASSERT_TRUE(Player.Press<Tower>("BtnAdReward"));
    EXPECT_TRUE(Player.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    EXPECT_EQ(silver(), poorer + 2 * prize);
}

TEST_F(TowerTest, ItsRocketFliesOutOfThePictureOfSmallPhones)
{
    const Engine::Vector2 screen = Engine::Screen::Size();
    Engine::Screen::SetSize(540, 1200);
    Enter();
    const auto isPaid = [] {
        const auto tower = ClientRun::Find<PVEIngameTowerController>();
        return tower && tower->LocalView()->_objSilverHolder->Owner()->IsActive()
            && tower->LocalView()->_objSilverHolder->Alpha() == 1.0f;
    };
    EXPECT_TRUE(ThrowUntil(isPaid, /*isPerfect=*/true)) << Log.Text();
    const auto view = ClientRun::Find<PVEIngameTowerController>()->LocalView();
    EXPECT_TRUE(view->_fX_PVETowerTop->IsActive());
    EXPECT_GT(view->_fX_PVETowerTop->LocalPosition().y, Engine::Rectangle::Of(*view->Owner()).Height() / 2.0f);
    Engine::Screen::SetSize(static_cast<int>(screen.x), static_cast<int>(screen.y));
}

TEST_F(TowerTest, EndsAlsoWhenTheServerKnowsNoReward)
{
    Server.SetGameFaults({.ImpossibleRequest = "GetPveLevelRewardRequest"});
    Enter();
    ASSERT_TRUE(ThrowUntil(&IsPrizeShown, /*isPerfect=*/true)) << Log.Text();
    Collect();
    EXPECT_TRUE(Player.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
}

TEST_F(TowerTest, NoFrameIsTooLongForIt)
{
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"Followers", 12}}}}}});
    Enter();
    Player.LongFrame();
    const auto isRolling = [&] { return Lane() && Lane()->Ball->ThrowForce() != Engine::Vector3(); };
    ASSERT_TRUE(ThrowUntil(isRolling, /*isPerfect=*/true)) << Log.Text();
    Player.LongFrame();
    ASSERT_TRUE(ThrowUntil(&IsTowerShown, /*isPerfect=*/true)) << Log.Text();
    Player.LongFrame();
    ASSERT_TRUE(ThrowUntil(&IsPrizeShown, /*isPerfect=*/true)) << Log.Text();
    EXPECT_EQ(Throws, 3) << "one for each floor";
    Player.LongFrame();
    Collect();
    Player.LongFrame();
    ASSERT_TRUE(TakeBox()) << Log.Text();
    EXPECT_EQ(CountRequests("GetPveLevelRewardRequest"), 1);
}

TEST_F(TowerTest, IsLeftInTheMiddleOfAThrow)
{
    Enter();
    const auto isRolling = [&] { return Lane() && Lane()->Ball->ThrowForce() != Engine::Vector3(); };
    ASSERT_TRUE(ThrowUntil(isRolling, /*isPerfect=*/false)) << Log.Text();
    Leave();
    ASSERT_TRUE(Player.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    EXPECT_EQ(CountRequests("OnPveLooseRequest"), 0) << "who leaves has not lost";
}

TEST_F(TowerTest, IsLeftBetweenTheThrows)
{
    Enter();
    ASSERT_TRUE(ThrowUntil(&IsTowerShown, /*isPerfect=*/true)) << Log.Text();
    Player.Frames(60); // The question was open since the throw.
    ASSERT_TRUE(IsTowerShown());
    Leave();
    ASSERT_TRUE(Player.RunUntil(CoreLoopState::MainMenu)) << Log.Text();

    // The player leaves another time while the lane is introduced.
    Player.Frames(20);
    Player.Menu().OnPVELevelStart.Raise(1, STEP, TOWER);
    ASSERT_TRUE(Player.Run([] { return ClientRun::Find<PVEInGameController>() != nullptr; })) << Log.Text();
    Leave();
    ASSERT_TRUE(Player.Run(&IsTowerShown)) << Log.Text();
    EXPECT_FALSE(ClientRun::Find<PVEInGameController>()) << "it shows the end, not the start";
    ASSERT_TRUE(Player.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
}

TEST_F(TowerTest, StaysWonWhenThePlayerLeavesTooLate)
{
    Enter();
    const auto& state = dynamic_cast<Client::CoreLoop::MatchState&>(*Player.Machine->CoreLoopState());
    const auto isOver = [&] { return state.Match()->CurrentStateType() == Gameplay::InGameState::End; };
    ASSERT_TRUE(ThrowUntil(isOver, /*isPerfect=*/true)) << Log.Text();
    Leave();
    EXPECT_TRUE(Player.Run(&IsPrizeShown)) << Log.Text();
}

TEST_F(TowerTest, IsNotEnteredWhenNobodyKnowsIt)
{
    ASSERT_TRUE(Player.ReachMainMenu()) << Log.Text();
    Player.Frames(20);
    Player.Menu().OnPVELevelStart.Raise(1, "", "no tower");
    EXPECT_EQ(Player.Machine->CurrentStateType(), CoreLoopState::MainMenu);
    Player.Machine->SwitchState(CoreLoopState::PVEGame);
    EXPECT_TRUE(Player.RunUntil(CoreLoopState::Loading)) << "without a router";
    EXPECT_TRUE(Player.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
}
