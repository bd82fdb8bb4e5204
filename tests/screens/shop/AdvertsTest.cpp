/*
 * Runs a whole client against a test server with scripted advertisements, and checks what the
 * player gets when a video is refused, fails, is closed early or is watched to its end. ReachMenu
 * has to come first, since it puts the ScriptedAds in place. From then on a test sets Ads->Next,
 * presses a button that asks for a video, and calls Ads->End where the video may bring nothing. A
 * watched video is paid by the server's answer, so its reward is waited for with Run.Run or
 * TakeReward and then read from Player().
 */
#include "core/data/PlayerData.h"
#include "model/ads/OneTimeAdOffers.h"
#include "model/cheats/CheatMessages.h"
#include "model/chests/ChestMessages.h"
#include "model/entities/Entities.h"
#include "model/events/WheelOfFortune.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/arsenal/chests/ChestFreeMMCell.h"
#include "screens/arsenal/chests/ChestMMCell.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/events/calendar/FreeCalendarChooseRewardPopup.h"
#include "screens/events/calendar/FreeCalendarWindow.h"
#include "screens/events/wheel/FreeSpinForAdPopup.h"
#include "screens/events/wheel/WheelOfFortuneWindow.h"
#include "screens/menu/MainMenuController.h"
#include "screens/progress/quests/QuestCells.h"
#include "screens/progress/quests/QuestWindowController.h"
#include "screens/shop/AdCinemaWindow.h"
#include "screens/shop/TutorialAdOfferController.h"
#include "screens/shop/offers/SpecialOfferPopups.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/app/PlayedMatch.h"
#include "tests/screens/shop/ScriptedAds.h"
#include "ui/windows/EffectView.h"

using namespace UISystem;
using CompletedState = Shared::Messages::MatchCompleted::CompletedState;
using Shared::Messages::Placements::Configs::PlacementId;

namespace {

/// Gives each test a game with a provider of advertisements.
class AdvertsTest : public CoreLoopTest {
public:
    AdvertsTest()
        : CoreLoopTest({.Developers = true, .Events = true})
    {
    }
    // A failed assert leaves only this method, so tests call it inside ASSERT_NO_FATAL_FAILURE to
    // stop as well.
    void ReachMenu()
    {
        ASSERT_TRUE(Run.AcceptAgreement()) << Log.Text();
        // Stands between the agreement and the menu, so that the menu is built with these
        // advertisements and not with the client's own.
        Ads = ScriptedAds::Install(*Run.Machine);
        ASSERT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
        ASSERT_TRUE(Run.Run([] { return ClientRun::Find<MainMenuController>() != nullptr; }));
        // Windows that open by themselves get 20 frames to appear, so that the next call closes
        // them too and the test begins at a bare menu.
        Run.Frames(20);
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    }
    /// Waits for the box with the reward, and taps it until it is gone.
    bool TakeReward()
    {
        // The second wait raises whichever of the two buttons it finds at each poll, so it gets
        // through a box with one reward or with several, and ends when the window is gone.
        const auto isOpen = [] { return ClientRun::Find<ChestOpenWindowController>() != nullptr; };
        return Run.Run(isOpen) && Run.Run([&] {
            for (const char* name : {"BtnNext", "BtnClose"})
                if (Engine::Button* button = ClientRun::FindButton<ChestOpenWindowController>(name))
                    button->Clicked.Raise();
            return !isOpen();
        });
    }
    const Client::IPlayerData& Player() const { return Run.Machine->PlayerData(); }

    /// Opens a box from the slots, until everything in it was shown.
    bool OpenBox()
    {
        // The cheat gives the player a box on the server. The second request fetches the list of
        // boxes, so that slot 0 can become ReadyToStart.
        const auto request = std::make_shared<Shared::Messages::CheatWinChestRequest>();
        request->RoomId = 1;
        Run.Machine->NetworkLayer().Send(request);
        Run.Machine->NetworkLayer().Send(std::make_shared<Shared::Messages::RewardLine::GetWinChestsRequest>());
        ChestMMCell& slot = *Run.Menu().GetChestMMCell(0);
        if (!Run.Run([&] { return slot.CurrentState() == ChestStatesMM::ReadyToStart; }))
            return false;
        slot.OnChestClicked.Raise(slot);
        // Stops at the page with BtnClose and leaves the window open, because the caller looks for
        // BtnAdWatch there.
        return Run.Press<ShopBuyWindowController>("OpenNowBtn") && Run.Run([] {
            if (Engine::Button* next = ClientRun::FindButton<ChestOpenWindowController>("BtnNext")) {
                EXPECT_FALSE(ClientRun::FindButton<ChestOpenWindowController>("BtnAdWatch")) << "not all was seen";
                next->Clicked.Raise();
            }
            return ClientRun::FindButton<ChestOpenWindowController>("BtnClose") != nullptr;
        });
    }
    int64_t FreeSpins() const { return Player().WheelOfFortuneTickets().Get()->FreeTicket->Count; }
    /// Leaves the wheel when there is nothing more to win for free.
    bool LeaveWheel()
    {
        Run.Menu().ShowWheelOfFortune();
        // A ticket that is left over is played and its reward taken first, so the wheel is closed
        // with no free spin in hand. With a count of 0 it is closed at once.
        if (FreeSpins() > 0 && !(Run.Press<WheelOfFortuneController>("BtnSpin") && TakeReward()))
            return false;
        return Run.Press<WheelOfFortuneController>("BtnClose");
    }
    bool OpenDay()
    {
        ClientRun::Find<MainMenuController>()->ShowFreeCalendarWindow();
        return Run.Press<FreeCalendarWindowController>("Button");
    }
    int64_t CountCards() const
    {
        int64_t cards = 0;
        // An item counts as one card plus its spare ones. A card of a new item adds 1 for the
        // item, and a card of a known item raises CardsCount by 1, so the sum grows by one either
        // way. Things that cannot be upgraded fail the cast and are left out.
        for (const auto& entity : Player().PlayerInventory().Arsenal())
            if (const auto item = std::dynamic_pointer_cast<Shared::Messages::Entities::BaseUpgradeableEntity>(entity))
                cards += 1 + item->CardsCount;
        return cards;
    }
    // Looks only for the wheel and the box; another window on the screen does not change the
    // answer.
    static bool IsMenuOpen()
    {
        return !ClientRun::Find<WheelOfFortuneController>() && !ClientRun::Find<ChestOpenWindowController>();
    }

    ClientRun Run;
    // Empty until ReachMenu has run. The client uses the same object, so a change of Next counts
    // from its next request for a video.
    std::shared_ptr<ScriptedAds> Ads;
};

/// A place that offers a video beside another way on.
struct Offer {
    const char* Name;
    // Brings the player from the menu to the place, and answers whether that worked.
    bool (AdvertsTest::*Reach)();
    Engine::Button* (*Video)();
    bool (*IsWayOpen)(); ///< Answers whether the other way on is open.
    // Reads the amount that the video should raise.
    int64_t (*Owned)(const AdvertsTest&);
    // Exactly how much Owned has to grow after a watched video.
    int64_t Reward;
};

// Keeps the lambdas in the table short. They capture nothing, as they must convert to the plain
// function pointers of Offer.
template <class Window>
Engine::Button* Find(const char* name)
{
    return ClientRun::FindButton<Window>(name);
}

} // namespace

TEST_F(AdvertsTest, EachPlaceGivesWhatItSaysAndHoldsNobodyWithoutAVideo)
{
    // Changed before ReachMenu, so the client already finds this gold when it gets to the menu.
    Server.ChangePlayers({{"PlayerSharedWallet", {{"Gold", 5000}}}});
    ASSERT_NO_FATAL_FAILURE(ReachMenu());
    using Popup = FreeCalendarChooseRewardPopupController;
    // For the calendar the way counts as open only while both buttons are there, so a video
    // without a reward must leave its offer standing too. At the wheel either the menu or the
    // popup's BtnClose will do.
    const Offer offers[] = {
        {"one more card from a box", &AdvertsTest::OpenBox,
         [] { return Find<ChestOpenWindowController>("BtnAdWatch"); }, &AdvertsTest::IsMenuOpen,
         [](const AdvertsTest& test) { return test.CountCards(); }, 1},
        {"the wheel's free spin", &AdvertsTest::LeaveWheel,
         [] { return Find<FreeSpinForAdPopupController>("BtnWatchAd"); },
         [] { return IsMenuOpen() || Find<FreeSpinForAdPopupController>("BtnClose"); },
         [](const AdvertsTest& test) { return test.FreeSpins(); }, 1},
        {"the calendar's better reward", &AdvertsTest::OpenDay, [] { return Find<Popup>("BtnAdReward"); },
         [] { return Find<Popup>("BtnCollect") && Find<Popup>("BtnAdReward"); },
         [](const AdvertsTest& test) { return static_cast<int64_t>(test.Player().CurrenrySilver().Get()); }, 5000},
    };
    using enum ScriptedAds::Way;
    // Watched comes last, so the endings that give nothing are tried while the reward is still to
    // be had.
    for (const auto& [name, reach, video, isWayOpen, owned, reward] : offers)
        for (const ScriptedAds::Way way : {Refused, Failed, Closed, Watched}) {
            SCOPED_TRACE(std::string(name) + ", " + std::string(Engine::EnumName(way)));
            ASSERT_TRUE((this->*reach)()) << Log.Text();
            ASSERT_TRUE(Run.Run([&, &video = video] { return video() != nullptr; })) << Log.Text();
            // Read only now, because the way here changes the amount as well: a box brings its own
            // cards, and the wheel may use up a ticket.
            const int64_t before = owned(*this);
            // Has to be set before the click, since Next is read when the video is asked for.
            Ads->Next = way;
            video()->Clicked.Raise();
            Run.Frames(2);
            // Raises an event for Failed and Closed only. A refused video was never shown, and a
            // watched one ends with the server's answer.
            Ads->End();
            Run.Frames(2);
            // The reward needs an answer from the server and is waited for. The other way on gets
            // no more time than the frames above.
            if (way == Watched)
                EXPECT_TRUE(Run.Run([&, &owned = owned] { return owned(*this) != before; })) << Log.Text();
            else
                EXPECT_TRUE(isWayOpen());
            // With 2000 silver before, the calendar's video must leave 7000, and the other endings
            // 2000.
            EXPECT_EQ(owned(*this), way == Watched ? before + reward : before);
            // Removes what this round left open, since the next one starts from the menu.
            WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        }
    // The wheel's last round was a watched one. It gave a ticket, and the calendar's rounds after
    // it use none.
    EXPECT_TRUE(Run.Run([&] {
        return Player().WheelOfFortuneRewards().Get()->SpinnerType
            == Shared::Messages::WheelOfFortune::SpinnerType::Free;
    })) << "the wheel takes the ticket";
}

TEST_F(AdvertsTest, AMatchsSilverGrowsOrComesBack)
{
    ASSERT_NO_FATAL_FAILURE(ReachMenu());
    PlayedMatch match(Run);
    // Holds for both matches, so the booster's count is what the test varies between them.
    match.DoesThrow = false;
    for (const bool isWon : {false, true}) {
        SCOPED_TRACE(isWon);
        const auto booster = std::make_shared<Shared::Messages::CheatWinOnLooseConsumableRequest>();
        // The bool becomes a count, 0 for the match to be lost and 1 for the one to be won. The
        // check of the state below relies on it.
        booster->Count = isWon;
        Run.Machine->NetworkLayer().Send(booster);
        ASSERT_TRUE(match.Start()) << Log.Text();
        ASSERT_TRUE(match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
        const auto& result = Player().LastMatchData().LastMatchCompleted().Get();
        ASSERT_EQ(result->State, isWon ? CompletedState::Win : CompletedState::Loose);
        // The silver won has to be copied here. After a victory AddSilver is read again once the
        // video is over, and the difference is what the video added.
        const uint64_t silver = Player().CurrenrySilver().Get(), won = result->Rewards->AddSilver;
        // Answers whether the button could be pressed. Each further call thus also shows that the
        // ending before it gave the button back.
        const auto watch = [&, name = isWon ? "BtnMultiplySilver" : "BtnLoseAd"](ScriptedAds::Way way) {
            Ads->Next = way;
            const bool isWatched = Run.Press<PostGameController>(name);
            Run.Frames(20);
            Ads->End();
            return isWatched;
        };
        // None of these endings may block the way to the menu or change the balance. The button
        // that leaves has another name after a victory.
        for (const auto way : {ScriptedAds::Way::Refused, ScriptedAds::Way::Failed, ScriptedAds::Way::Closed}) {
            ASSERT_TRUE(watch(way)) << Log.Text();
            EXPECT_TRUE(Run.Run(
                [&] { return Find<PostGameController>(isWon ? "BtnMainMenuSimplified" : "BtnMainMenu") != nullptr; }));
            EXPECT_EQ(Player().CurrenrySilver().Get(), silver);
        }
        ASSERT_TRUE(watch(ScriptedAds::Way::Watched)) << Log.Text();
        ASSERT_TRUE(match.ReachMenu()) << Log.Text();
        // A defeat brings a fixed 50. A victory brings the growth of AddSilver: from 40 to 80
        // makes 40, which is at least the 20 that the next check asks for.
        const uint64_t added = isWon ? result->Rewards->AddSilver - won : 50;
        EXPECT_GE(added, won / 2);
        EXPECT_EQ(Player().CurrenrySilver().Get(), silver + added);
    }
}

TEST_F(AdvertsTest, TheCinemaGivesOnePlaceAfterTheOther)
{
    Engine::Clock::HoldWallClock({2026, 12, 18, 12, 0, 0}); // Midnight would begin the quests' line anew.
    ASSERT_NO_FATAL_FAILURE(ReachMenu());
    const uint64_t silver = Player().CurrenrySilver().Get(), gold = Player().CurrenryGold().Get();
    const auto window = std::make_shared<AdCinemaWindowController>(*Run.Machine);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
    // Next is still Watched, so each press is paid. The order runs from 0 to 3, and the reward's
    // window must be gone before the next place is pressed.
    for (int place = 0; place < 4; ++place) {
        SCOPED_TRACE(place);
        EXPECT_EQ(Player().AdCinemaData().ActiveAdOrder(), place);
        ASSERT_TRUE(Run.Press<AdCinemaWindowController>("BtnCollect")) << Log.Text();
        ASSERT_TRUE(TakeReward()) << Log.Text();
    }
    EXPECT_FALSE(ClientRun::FindButton<AdCinemaWindowController>("BtnCollect")) << "all are collected";
    // ScriptedAds notes a place only for a watched video, so this shows four videos, all of them
    // for the cinema.
    EXPECT_EQ(Ads->Watched, std::vector(4, PlacementId::Cinema));
    EXPECT_GT(Player().CurrenrySilver().Get(), silver);
    EXPECT_GT(Player().CurrenryGold().Get(), gold);
    window->HideWindow();

    // A player who has watched enough videos finds a reward among the quests.
    const uint64_t before = Player().CurrenrySilver().Get();
    const auto quests = std::make_shared<QuestWindowController>(*Run.Machine);
    // Set before the window is shown, so that it opens at the quests.
    quests->InitialSection = QuestWindowController::SectionType::Quests;
    WindowsPool::Instance().ShowWindow(quests, WindowLayer::High);
    Run.Frames(2);
    const auto rewards = quests->View()->Owner()->AllOnDescendants<QuestAdReward>();
    // Cells that are switched off can be among those found, and a player could not tap them.
    const auto first = std::ranges::find_if(rewards, [](const auto* reward) { return reward->Owner()->IsActive(); });
    ASSERT_NE(first, rewards.end());
    (*first)->Owner()->FindBehaviour<Engine::Button>()->Clicked.Raise();
    ASSERT_TRUE(TakeReward()) << Log.Text();
    EXPECT_EQ(Player().CurrenrySilver().Get(), before + 1000);
}

TEST_F(AdvertsTest, AnOfferIsWatchedOrDeclinedOnce)
{
    ASSERT_NO_FATAL_FAILURE(ReachMenu());
    // Going back to the offer must not count as closing it; only the second, final refusal may
    // raise this, and only once.
    int closed = 0;
    Run.Menu().ShowAdSpecialOffer([&] { ++closed; });
    ASSERT_TRUE(Run.Press<TutorialAdOfferController>("BtnCloseCross"));
    ASSERT_TRUE(Run.Press<OneTimeSpecialOfferCloseController>("BtnBackToPurchase"));
    EXPECT_TRUE(ClientRun::Find<TutorialAdOfferController>());
    ASSERT_TRUE(Run.Press<TutorialAdOfferController>("BtnCloseCross"));
    ASSERT_TRUE(Run.Press<OneTimeSpecialOfferCloseController>("BtnClose"));
    EXPECT_FALSE(ClientRun::Find<TutorialAdOfferController>());
    EXPECT_EQ(closed, 1);

    // No callback is given this time, and the offer still has to close after its reward.
    Run.Menu().ShowAdSpecialOffer({});
    ASSERT_TRUE(Run.Press<TutorialAdOfferController>("BtnWatch"));
    ASSERT_TRUE(TakeReward()) << Log.Text();
    EXPECT_TRUE(Run.Run([] { return !ClientRun::Find<TutorialAdOfferController>(); }));
    const auto offers = Player().PlayerOneTimeAdOffers().Get();
    EXPECT_FALSE(offers->CurrentOffer);

    for (const PlacementId place :
         {PlacementId::TutorialItem, PlacementId::TutorialItem2, PlacementId::TutorialItem3}) {
        SCOPED_TRACE(static_cast<int>(place));
        // Held here, so that this very window can be asked whether it is active after the reward,
        // instead of searching for one of its type.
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
    // Set before the menu is reached, because the button has to be there as soon as the menu is.
    Server.ChangePlayers({{"PlayerSharedStat", {{"ShortStat", {{"TotalMatches", 20}}}}}});
    ASSERT_NO_FATAL_FAILURE(ReachMenu());
    UIButton& button = ClientRun::Find<MainMenuController>()->LocalView()->BtnAdStat->Button();
    ASSERT_TRUE(button.Owner()->IsActive()) << Log.Text();
    button.Command().HandleClick(button);
    ASSERT_TRUE(TakeReward()) << Log.Text();
    // The player now owns a booster, so the offer has to go.
    EXPECT_FALSE(button.Owner()->IsActive());
    EXPECT_TRUE(Player().ConsumablesData().GetFirstThrowConsumable());
}

TEST_F(AdvertsTest, BoxesOfTheHomePageOpenSooner)
{
    ASSERT_NO_FATAL_FAILURE(ReachMenu());
    const auto free = ClientRun::Find<MainMenuController>()->LocalView()->FreeChest;
    ASSERT_TRUE(Run.Run([&] { return free->CurrentState() == FreeChestStatesMM::Ad; })) << Log.Text();
    UIButton& open = *free->Owner()->FindOnDescendants<UIButton>();
    for (const auto way : {ScriptedAds::Way::Refused, ScriptedAds::Way::Failed, ScriptedAds::Way::Closed}) {
        Ads->Next = way;
        open.Command().HandleClick(open);
        Ads->End();
        // No frame runs after End, so the button must be active as soon as the video is over.
        EXPECT_TRUE(open.Owner()->IsActive()) << Engine::EnumName(way);
    }
    Ads->Next = ScriptedAds::Way::Watched;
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
    // Looks the box up at each call, because an answer from the server may replace the list. Index
    // 0 needs a box in the list, which the wait for InProgress ensures.
    const auto unlockTime = [this] { return Player().WinChestList().Get()[0]->UnlockTimeInSeconds; };
    const int32_t before = unlockTime();
    slot.OnChestClicked.Raise(slot);
    ASSERT_TRUE(Run.Press<ShopBuyWindowController>("BtnWatchAd")) << Log.Text();
    // The video takes 30 * 60 = 1800 seconds off: of 10800 there must be 9000 left. Next is still
    // Watched from the free box above.
    EXPECT_TRUE(Run.Run([&] { return unlockTime() == before - 30 * 60; })) << unlockTime();
}
