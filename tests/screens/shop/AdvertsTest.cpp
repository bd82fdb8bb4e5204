#include "core/data/PlayerData.h"
#include "model/ads/OneTimeAdOffers.h"
#include "model/cheats/CheatMessages.h"
#include "model/chests/ChestMessages.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/arsenal/chests/ChestFreeMMCell.h"
#include "screens/arsenal/chests/ChestMMCell.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/menu/MainMenuController.h"
#include "screens/shop/AdCinemaWindow.h"
#include "screens/shop/TutorialAdOfferController.h"
#include "screens/shop/offers/SpecialOfferPopups.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/screens/shop/ScriptedAds.h"

using namespace UISystem;
using Shared::Messages::Placements::Configs::PlacementId;

namespace {

/// Somebody has connected a provider of advertisements.
class AdvertsTest : public CoreLoopTest {
protected:
    AdvertsTest()
        : CoreLoopTest({.Developers = true, .Events = true})
    {
    }
    void ReachMenu()
    {
        ASSERT_TRUE(Run.AcceptAgreement()) << Log.Text();
        Ads = ScriptedAds::Install(*Run.Machine);
        ASSERT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
        ASSERT_TRUE(Run.Run([] { return ClientRun::Find<MainMenuController>() != nullptr; }));
        Run.Frames(20);
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    }
    /// The box with what was given comes, and is tapped until it is gone.
    bool TakeReward()
    {
        const auto isOpen = [] { return ClientRun::Find<ChestOpenWindowController>() != nullptr; };
        return Run.Run(isOpen) && Run.Run([&] {
            for (const char* name : {"BtnNext", "BtnClose"})
                if (Engine::Button* button = ClientRun::FindButton<ChestOpenWindowController>(name))
                    button->Clicked.Raise();
            return !isOpen();
        });
    }
    const Client::IPlayerData& Player() const { return Run.Machine->PlayerData(); }

    ClientRun Run;
    std::shared_ptr<ScriptedAds> Ads;
};

} // namespace

TEST_F(AdvertsTest, TheCinemaGivesOnePlaceAfterTheOther)
{
    ASSERT_NO_FATAL_FAILURE(ReachMenu());
    const uint64_t silver = Player().CurrenrySilver().Get(), gold = Player().CurrenryGold().Get();
    const auto window = std::make_shared<AdCinemaWindowController>(*Run.Machine);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    for (int place = 0; place < 4; ++place) {
        SCOPED_TRACE(place);
        EXPECT_EQ(Player().AdCinemaData().ActiveAdOrder(), place);
        ASSERT_TRUE(Run.Press<AdCinemaWindowController>("BtnCollect")) << Log.Text();
        ASSERT_TRUE(TakeReward()) << Log.Text();
    }
    EXPECT_FALSE(ClientRun::FindButton<AdCinemaWindowController>("BtnCollect")) << "all are collected";
    EXPECT_EQ(Ads->Watched, std::vector(4, PlacementId::Cinema));
    EXPECT_GT(Player().CurrenrySilver().Get(), silver);
    EXPECT_GT(Player().CurrenryGold().Get(), gold);
}

TEST_F(AdvertsTest, AnOfferIsWatchedOrDeclinedOnce)
{
    ASSERT_NO_FATAL_FAILURE(ReachMenu());
    int closed = 0;
    Run.Menu().ShowAdSpecialOffer([&] { ++closed; });
    ASSERT_TRUE(Run.Press<TutorialAdOfferController>("BtnCloseCross"));
    ASSERT_TRUE(Run.Press<OneTimeSpecialOfferCloseController>("BtnBackToPurchase"));
    EXPECT_TRUE(ClientRun::Find<TutorialAdOfferController>());
    ASSERT_TRUE(Run.Press<TutorialAdOfferController>("BtnCloseCross"));
    ASSERT_TRUE(Run.Press<OneTimeSpecialOfferCloseController>("BtnClose"));
    EXPECT_FALSE(ClientRun::Find<TutorialAdOfferController>());
    EXPECT_EQ(closed, 1);

    Run.Menu().ShowAdSpecialOffer({});
    ASSERT_TRUE(Run.Press<TutorialAdOfferController>("BtnWatch"));
    ASSERT_TRUE(TakeReward()) << Log.Text();
    EXPECT_TRUE(Run.Run([] { return !ClientRun::Find<TutorialAdOfferController>(); }));
    const auto offers = Player().PlayerOneTimeAdOffers().Get();
    EXPECT_FALSE(offers->CurrentOffer);

    for (const PlacementId place :
         {PlacementId::TutorialItem, PlacementId::TutorialItem2, PlacementId::TutorialItem3}) {
        SCOPED_TRACE(static_cast<int>(place));
        const auto window = std::make_shared<TutorialAdOfferController>(*Run.Machine);
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
        window->SetupForPlacement(place);
        ASSERT_TRUE(Run.Press<TutorialAdOfferController>("BtnWatch"));
        ASSERT_TRUE(TakeReward()) << Log.Text();
        EXPECT_TRUE(Run.Run([&] { return !window->IsActive(); }));
    }
}

TEST_F(AdvertsTest, ABoosterCanBeHadOnTheHomePageUntilThereIsOne)
{
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"TotalMatches", 20}}}}}});
    ASSERT_NO_FATAL_FAILURE(ReachMenu());
    UIButton& button = ClientRun::Find<MainMenuController>()->LocalView()->BtnAdStat->Button();
    ASSERT_TRUE(button.Owner()->IsActive()) << Log.Text();
    button.Command().HandleClick(button);
    ASSERT_TRUE(TakeReward()) << Log.Text();
    EXPECT_FALSE(button.Owner()->IsActive());
    EXPECT_TRUE(Player().ConsumablesData().GetFirstThrowConsumable());
}

TEST_F(AdvertsTest, BoxesOfTheHomePageOpenSooner)
{
    ASSERT_NO_FATAL_FAILURE(ReachMenu());
    const auto free = ClientRun::Find<MainMenuController>()->LocalView()->FreeChest;
    ASSERT_TRUE(Run.Run([&] { return free->CurrentState() == FreeChestStatesMM::Ad; })) << Log.Text();
    UIButton& open = *free->Owner()->FindOnDescendants<UIButton>();
    open.Command().HandleClick(open);
    EXPECT_TRUE(TakeReward()) << Log.Text();

    const auto request = std::make_shared<Shared::Messages::CheatWinChestRequest>();
    request->RoomId = 1;
    Run.Machine->NetworkLayer().Send(request);
    Run.Machine->NetworkLayer().Send(std::make_shared<Shared::Messages::RewardLine::GetWinChestsRequest>());
    ChestMMCell& slot = *Run.Menu().GetChestMMCell(0);
    ASSERT_TRUE(Run.Run([&] { return slot.CurrentState() == ChestStatesMM::ReadyToStart; })) << Log.Text();
    slot.OnChestClicked.Raise(slot);
    ASSERT_TRUE(Run.Press<ShopBuyWindowController>("StartUnlockingBtn"));
    ASSERT_TRUE(Run.Run([&] { return slot.CurrentState() == ChestStatesMM::InProgress; }));
    const auto unlockTime = [this] { return Player().WinChestList().Get()[0]->UnlockTimeInSeconds; };
    const int32_t before = unlockTime();
    slot.OnChestClicked.Raise(slot);
    ASSERT_TRUE(Run.Press<ShopBuyWindowController>("BtnWatchAd")) << Log.Text();
    EXPECT_TRUE(Run.Run([&] { return unlockTime() == before - 30 * 60; })) << unlockTime();
}
