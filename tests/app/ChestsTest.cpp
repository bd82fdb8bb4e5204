#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/Progress.h"
#include "integrations/AdIntegration.h"
#include "model/cheats/CheatMessages.h"
#include "model/chests/ChestMessages.h"
#include "model/entities/Entities.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/arsenal/ShopItemCell.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/menu/MainMenuController.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/app/PlayedMatch.h"
#include "ui/widgets/UIButton.h"

using Client::PlacementId;
using UISystem::ChestOpenHelper;
using UISystem::ChestOpenWindowController;
using UISystem::ChestStatesMM;

namespace {

class ChestsTest : public CheatingTest {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
        Run.Frames(20);
        UISystem::WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    }

    template <class Request>
    void Send(const Request& request = {})
    {
        Run.Machine->NetworkLayer().Send(std::make_shared<Request>(request));
    }
    static UISystem::ChestMMCell& Slot() { return *ClientRun::Find<UISystem::MainMenuController>()->GetChestMMCell(0); }
    bool WaitForSlot(ChestStatesMM state)
    {
        return Run.Run([&] { return Slot().CurrentState() == state; });
    }
    /// Touches the slot as the player's finger does.
    static void TapSlot() { Slot().Owner()->FindChild("OpenBtn")->FindBehaviour<Engine::Button>()->Clicked.Raise(); }

    static bool IsOpen() { return ClientRun::Find<ChestOpenWindowController>() != nullptr; }

    /// Taps through a reward, each time when everything has come to rest. Gives the items of the cards that flew by,
    /// with "" for a tile.
    std::vector<std::string> Watch()
    {
        std::vector<std::string> seen;
        for (int taps = 0; taps < 20 && IsOpen(); ++taps) {
            Run.Frames(24);
            if (ClientRun::FindButton<ChestOpenWindowController>("BtnClose")) {
                Run.Press<ChestOpenWindowController>("BtnClose");
                break;
            }
            const auto window = ClientRun::Find<ChestOpenWindowController>();
            const auto* card = window->LocalView()->FlyCardBehaviour->Owner()->FindChild("Turning/ItemCard");
            if (card->IsActive()) {
                const auto* face = card->FindBehaviour<UISystem::ChestOpenItemCard>();
                seen.push_back(face->isShopChell ? "" : face->ItemCardView->ItemId().Str());
            }
            Run.Press<ChestOpenWindowController>("BtnNext");
        }
        return seen;
    }

    ClientRun Run;
};

} // namespace

TEST_F(ChestsTest, GivesWhatWasInAWonBoxOnceItsTimeHasRun)
{
    using namespace Shared::Messages::RewardLine;
    using UISystem::ShopBuyWindowController;
    std::shared_ptr<Shared::Messages::Entities::ChestItem> reward;
    Run.Machine->NetworkLayer().RegisterHandler<ClaimWinChestRewardResponse>([&reward](const auto& answer) {
        reward = std::dynamic_pointer_cast<Shared::Messages::Entities::ChestItem>(answer->Reward);
    });
    const Client::IPlayerData& player = Run.Machine->PlayerData();
    const uint64_t silver = player.CurrenrySilver().Get(), gold = player.CurrenryGold().Get();
    ASSERT_EQ(Slot().CurrentState(), ChestStatesMM::Empty);

    Send<Shared::Messages::CheatWinChestRequest>();
    Send<GetWinChestsRequest>();
    ASSERT_TRUE(WaitForSlot(ChestStatesMM::ReadyToStart));
    TapSlot();
    ASSERT_TRUE(Run.Press<ShopBuyWindowController>("StartUnlockingBtn"));
    EXPECT_EQ(Slot().CurrentState(), ChestStatesMM::InProgress) << "before the server has answered";
    ASSERT_TRUE(Run.Run([&] { return player.WinChestList().Get()[0]->StartTimestamp.has_value(); }));
    TapSlot();
    const auto window = ClientRun::Find<ShopBuyWindowController>();
    ASSERT_TRUE(window) << "it can still be opened for gold";
    const auto price = [&] { return std::stoi(window->LocalView()->OpenNowPriceTxt->Text()); };
    const int first = price();
    for (int i = 0; i < 6; ++i)
        Run.LongFrame();
    EXPECT_LT(price(), first) << "for less, the longer it has waited";
    window->HideWindow();

    Engine::Clock::HoldWallClock(Engine::Clock::UtcNow() + Engine::TimeSpan::FromHours(24));
    Send<GetWinChestsRequest>();
    ASSERT_TRUE(WaitForSlot(ChestStatesMM::ReadyToOpen));
    TapSlot();
    EXPECT_EQ(Slot().CurrentState(), ChestStatesMM::Empty);
    ASSERT_TRUE(Run.Run([] { return IsOpen(); }));
    Watch();
    ASSERT_TRUE(reward);
    EXPECT_EQ(player.CurrenrySilver().Get(), silver + reward->Silver);
    EXPECT_EQ(player.CurrenryGold().Get(), gold + reward->Gold);
    EXPECT_FALSE(reward->Items.empty());
    for (const auto& [id, count] : reward->Items)
        EXPECT_TRUE(player.PlayerInventory().IsEntityOwned(id)
                    || Run.Machine->TemplateHolder().GetTemplateById(id)->Type
                        >= Shared::Messages::Entities::EntityType::ConsumableBoosterPack)
            << id.Str();
    EXPECT_EQ(Slot().CurrentState(), ChestStatesMM::Empty);
}

TEST_F(ChestsTest, ABoxThatTheServerNoLongerHasLeavesItsSlot)
{
    using namespace Shared::Messages::RewardLine;
    Send<Shared::Messages::CheatWinChestRequest>();
    Send<GetWinChestsRequest>();
    ASSERT_TRUE(WaitForSlot(ChestStatesMM::ReadyToStart));
    TapSlot();
    ASSERT_TRUE(Run.Press<UISystem::ShopBuyWindowController>("StartUnlockingBtn"));
    ASSERT_TRUE(Run.RunUntilQuiet());
    Engine::Clock::HoldWallClock(Engine::Clock::UtcNow() + Engine::TimeSpan::FromHours(24));
    Send<GetWinChestsRequest>();
    ASSERT_TRUE(WaitForSlot(ChestStatesMM::ReadyToOpen));

    // It was opened on the player's other phone.
    Server.ChangePlayers({{"PlayerSharedWinChests", {{"Chests", LocalServer::Json::array()}}}});
    TapSlot();
    ASSERT_TRUE(Run.RunUntilQuiet());
    EXPECT_EQ(Slot().CurrentState(), ChestStatesMM::Empty);
}

TEST_F(ChestsTest, AResultsBoxWithoutASlotIsBoughtAfterTheServerBrokeDownToo)
{
    for (int slot = 0; slot < Game::Constants::MAX_WIN_CHEST_SLOT_COUNT; ++slot)
        Send<Shared::Messages::CheatWinChestRequest>();
    Shared::Messages::CheatWinOnLooseConsumableRequest victory;
    victory.Count = 1;
    Send(victory);
    PlayedMatch match(Run);
    match.DoesThrow = false;
    ASSERT_TRUE(match.Start()) << Log.Text();
    ASSERT_TRUE(match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();

    const auto bought = [&] { return Server.RequestCount("UnlockChestWithHardRequest"); };
    Server.SetGameFaults({.ImpossibleRequest = "UnlockChestWithHardRequest"});
    ASSERT_TRUE(Run.Press<UISystem::PostGameController>("BtnUnlockChestNow")) << Log.Text();
    ASSERT_TRUE(Run.Run([&] { return bought() == 1; }));
    Server.SetGameFaults({});
    ASSERT_TRUE(Run.Press<UISystem::PostGameController>("BtnUnlockChestNow"));
    ASSERT_TRUE(Run.Run([] { return IsOpen(); })) << Log.Text();
    EXPECT_FALSE(Watch().empty());
    EXPECT_TRUE(match.ReachMenu()) << Log.Text();
}

TEST_F(ChestsTest, ShowsEachThingThenAllAndCallsBackOnce)
{
    const auto chest = ChestOpenHelper::CreateChest(
        {{"power_7", 4}, {"booster_rating_saver_pack_1", 1}, {"no such item", 1}, {"gloves_1", 2}},
        /*silver=*/300, /*gold=*/5);
    chest->TemplateId = "win_rare_chest_room_1";
    int closed = 0;
    for (const int visit : {1, 2}) {
        SCOPED_TRACE(visit);
        ChestOpenHelper(*Run.Machine).OpenChest(chest, [&closed] { ++closed; });
        ASSERT_TRUE(IsOpen());
        Run.Frames(40);
        EXPECT_TRUE(ClientRun::WasHeard("Sounds/ChestFallDown"));
        EXPECT_TRUE(ClientRun::WasHeard("Sounds/ChestJump")) << "until it is opened";
        // A missing item leaves the card as it was.
        EXPECT_EQ(Watch(), (std::vector<std::string>{"power_7", "power_7", "gloves_1", "", "", ""}));
        EXPECT_FALSE(IsOpen());
        EXPECT_EQ(closed, visit);
    }
}

TEST_F(ChestsTest, TellsHowManyBoostersCome)
{
    const auto boosters =
        ChestOpenHelper::CreateChest({{"booster_ball_blaster", 2}, {"booster_rating_saver_pack_2", 2}}, 0, 0);
    ChestOpenHelper(*Run.Machine).OpenChest(boosters, Engine::Action<>());
    Run.Frames(24);
    std::string counts;
    for (const auto* label :
         ClientRun::Find<ChestOpenWindowController>()->LocalView()->Owner()->AllOnDescendants<Engine::Label>())
        counts += label->Text() + '|';
    EXPECT_NE(counts.find("<b>x2</b>"), std::string::npos) << counts;
    EXPECT_NE(counts.find("<b>x6</b>"), std::string::npos) << counts << "two packs of three";
}

TEST_F(ChestsTest, NoFrameIsTooLongForIt)
{
    using Shared::Messages::RewardLine::GetWinChestsRequest;
    // The box is ready while the game sees nothing, and its list arrives in the same frame.
    Send<Shared::Messages::CheatWinChestRequest>();
    Send<GetWinChestsRequest>();
    ASSERT_TRUE(WaitForSlot(ChestStatesMM::ReadyToStart));
    TapSlot();
    ASSERT_TRUE(Run.Press<UISystem::ShopBuyWindowController>("StartUnlockingBtn"));
    ASSERT_TRUE(Run.Run([&] { return Run.Machine->PlayerData().WinChestList().Get()[0]->StartTimestamp.has_value(); }));
    for (int i = 0; i < 200 && Slot().CurrentState() != ChestStatesMM::ReadyToOpen; ++i)
        Run.LongFrame();
    ASSERT_TRUE(WaitForSlot(ChestStatesMM::ReadyToOpen)) << Log.Text();
    TapSlot();
    ASSERT_TRUE(Run.Run([] { return IsOpen(); })) << Log.Text();
    for (int taps = 0; taps < 40 && IsOpen(); ++taps) {
        Run.LongFrame();
        for (const char* button : {"BtnClose", "BtnNext"})
            if (Engine::Button* found = ClientRun::FindButton<ChestOpenWindowController>(button)) {
                found->Clicked.Raise();
                break;
            }
    }
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(Server.RequestCount("ClaimWinChestRewardRequest"), 1);
}

TEST_F(ChestsTest, ShowsASingleRewardWithoutABox)
{
    int closed = 0;
    ChestOpenHelper(*Run.Machine)
        .OpenChests({ChestOpenHelper::CreateChest({}, 700, 0), ChestOpenHelper::CreateChest("power_2", 1)},
                    [&closed] { ++closed; });
    EXPECT_EQ(Watch(), (std::vector<std::string>{"", "power_2"}));
    EXPECT_EQ(closed, 1);
}

TEST_F(ChestsTest, WaitsForTheCardOfAnAdvertisement)
{
    auto& ads = Run.Machine->AdIntegration();
    for (const bool isRewarded : {true, false}) {
        SCOPED_TRACE(isRewarded);
        int closed = 0;
        ChestOpenHelper(*Run.Machine).OpenChest(ChestOpenHelper::CreateChest({}, 700, 0), [&closed] { ++closed; });
        const auto window = ClientRun::Find<ChestOpenWindowController>();
        window->HideWindow();
        window->OnChestWindowClosed.Raise(true);
        const auto ball = std::make_shared<Shared::Messages::Entities::BallItem>();
        ball->TemplateId = "power_2";
        ads.AdRewardForPlacementReceived.Raise(PlacementId::AdMMChest, ball);
        ads.AdRewardForPlacementFailed.Raise(PlacementId::AdMMChest);
        EXPECT_FALSE(IsOpen());
        EXPECT_EQ(closed, 0);
        if (isRewarded) {
            ads.AdRewardForPlacementReceived.Raise(PlacementId::ChestExtraCard, ball);
            EXPECT_EQ(Watch(), std::vector<std::string>{"power_2"});
        } else {
            ads.AdRewardForPlacementFailed.Raise(PlacementId::ChestExtraCard);
        }
        EXPECT_FALSE(IsOpen());
        EXPECT_EQ(closed, 1);
    }
}
