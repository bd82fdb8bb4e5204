/*
 * Drives the store page of a running client against a test server, and compares what it shows and
 * sells with the player's balances. Open sets the purse, reaches the menu, starts counting the
 * answers to purchases and turns to the page; tests that do without it reach the store on their
 * own. Buttons and Wait find what can be pressed in a section, and Buy finishes a purchase in the
 * window that such a button opened. Answers and GoldInside are filled by the handler from Open, so
 * Buy works only after it.
 */
#include <cstdlib>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "engine/ui/GraphicEffect.h"
#include "model/entities/ChestTemplates.h"
#include "model/entities/Entities.h"
#include "model/shop/InventoryMessages.h"
#include "model/shop/Recommendations.h"
#include "model/shop/SpecialOffers.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ArsenalItemController.h"
#include "screens/arsenal/buy/ConsumableWindows.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/menu/MainMenuController.h"
#include "screens/menu/NavigationMenuController.h"
#include "screens/menu/TopMenuController.h"
#include "screens/shop/BuySilverPopup.h"
#include "screens/shop/RealMoneyPopups.h"
#include "screens/shop/offers/SpecialOfferMMBtn.h"
#include "screens/shop/store/StoreMenuController.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/screens/shop/ScriptedAds.h"
#include "ui/scroll/UIDynamicScrollView.h"

using namespace UISystem;
using Shared::Messages::PurchaseItemResponse;

namespace {

/// Shows the store on the screen.
class StoreTest : public CoreLoopTest {
protected:
    StoreTest()
        : CoreLoopTest({.Events = true})
    {
    }
    void Open(uint64_t gold, bool hasAds = false)
    {
        // The purse is set before the client gets to the menu. Silver starts at 0, so tests can
        // compare it with plain amounts.
        Server.ChangePlayers({{"PlayerSharedWallet", {{"Gold", gold}, {"Silver", 0}}}});
        ASSERT_TRUE(Run.AcceptAgreement());
        // The advertisements have to be replaced before the menu is there, which is why this
        // stands between the two steps.
        if (hasAds)
            ScriptedAds::Install(*Run.Machine);
        ASSERT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
        // Runs for refused purchases too, so Answers counts answers and not goods. If the answer
        // brings no box, the cast gives null and GoldInside goes back to 0, so an earlier box
        // cannot distort the next price.
        Run.Machine->NetworkLayer().RegisterHandler<PurchaseItemResponse>([this](const auto& answer) {
            ++Answers;
            const auto chest = std::dynamic_pointer_cast<Shared::Messages::Entities::ChestItem>(answer->Entity);
            GoldInside = chest ? chest->Gold : 0;
        });
        ShowStore();
    }
    void ShowStore()
    {
        // Gives windows that open by themselves the time to appear, so that they are closed before
        // the page is turned.
        Run.Frames(20);
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        ClientRun::Find<NavigationMenuController>()->ToPage(1);
        ASSERT_TRUE(Run.Run([] { return ClientRun::Find<StoreMenuController>() != nullptr; }));
        Run.Frames(20);
    }

    /// Gives the buttons that can be pressed in a section of the page.
    std::vector<Engine::Button*> Buttons(const std::string& section, std::string_view name = "BtnBuy")
    {
        const auto page = ClientRun::Find<StoreMenuController>();
        std::vector<Engine::Button*> found;
        // The list makes its cells only near the place it shows, so each cell of the section is
        // scrolled to and given two frames before its buttons are read. The list stays at the last
        // of them. A section that is not on the page gives an empty result.
        for (int i = 0; i < page->GetCellsCount(); ++i) {
            if (page->GetCellTypeKeyForIndex(i) != section)
                continue;
            page->LocalView()->UIDynamicScrollView->ScrollToIndex(i, /*animated=*/false);
            Run.Frames(2);
            const UIScrollViewCell* cell = page->LocalView()->UIDynamicScrollView->GetCellForIndex(i);
            for (Engine::Button* button : cell->Owner()->AllOnDescendants<Engine::Button>())
                if (button->IsUsable() && button->Owner()->Name == name)
                    found.push_back(button);
        }
        return found;
    }
    /// Waits for a button until the server has told what is for sale.
    Engine::Button* Wait(const std::string& section, size_t index, std::string_view name = "BtnBuy")
    {
        std::vector<Engine::Button*> buttons;
        // Searches the page again at each poll, since its cells change when the server answers. An
        // index of 2 needs at least three buttons. If they do not come, the failure is recorded
        // and null is returned.
        const bool isThere = Run.Run([&] { return (buttons = Buttons(section, name)).size() > index; });
        EXPECT_TRUE(isThere) << section << " " << Log.Text();
        return isThere ? buttons[index] : nullptr;
    }
    void SeeAllOffers()
    {
        // Turns one tier further at a time, and ends when no section has a usable button for the
        // next one. Each tier is thereby drawn once, which is what the tests that read the log
        // need.
        for (auto next = Buttons("SpecialOffer", "BtnToNextTier"); !next.empty();
             next = Buttons("SpecialOffer", "BtnToNextTier"))
            next.front()->Clicked.Raise();
    }
    void CloseWindows()
    {
        // The frames before let a window that was just asked for appear and be closed too; those
        // after let the page settle.
        Run.Frames(2);
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
        Run.Frames(2);
    }
    uint64_t Gold() const { return Run.Machine->PlayerData().CurrenryGold().Get(); }
    uint64_t Silver() const { return Run.Machine->PlayerData().CurrenrySilver().Get(); }
    int Requests() const { return Server.RequestCount("PurchaseItemRequest"); }

    /// Buys in the window that is open, and gives the price that was paid.
    template <class Window>
    uint64_t Buy(std::string_view button)
    {
        const uint64_t before = Gold();
        // Kept so that only an answer to this purchase ends the wait, and not one that came
        // earlier.
        const int answers = Answers;
        Engine::Button* buy = nullptr;
        EXPECT_TRUE(Run.Run([&] { return (buy = ClientRun::FindButton<Window>(button)) != nullptr; })) << Log.Text();
        buy->Clicked.Raise();
        // Looked at before another frame runs, so the button has to turn gray with the click
        // itself.
        const auto* gray = buy->TargetGraphic()->Owner()->template FindBehaviour<Engine::GrayEffect>();
        EXPECT_TRUE(gray && gray->Factor == 1.0f) << "it looks as if it waits";
        // Waits for both the answer and the new balance, so that GoldInside and Gold() belong to
        // the same purchase.
        EXPECT_TRUE(Run.Run([&] { return Answers > answers && Gold() != before; })) << Log.Text();
        // Gold found in the box is taken out of the sum. With 1000 before, a price of 10 and 3
        // inside, 993 are left, and 1000 + 3 - 993 gives 10.
        return before + GoldInside - Gold();
    }

    ClientRun Run;
    int Answers = 0;
    uint64_t GoldInside = 0; ///< The gold in the box that was bought last.
};

// Takes the first label that begins with a number other than 0; words give 0 and are passed over.
// The reading stops at the first character that is no digit, so "250" gives 250, but "1 000" would
// give 1. Without such a label the answer is 0.
uint64_t PriceOn(const Engine::Button& button)
{
    for (const Engine::Label* label : button.Owner()->AllOnDescendants<Engine::Label>())
        if (const uint64_t price = std::strtoull(label->Text().c_str(), nullptr, 10))
            return price;
    return 0;
}

} // namespace

TEST_F(StoreTest, StaysAtTheOfferThatWasTurnedTo)
{
    Open(1000);
    // Leaves the first tier, so that a way back exists. The purchase that follows is of something
    // else and must not turn the offers back.
    Wait("SpecialOffer", 0, "BtnToNextTier")->Clicked.Raise();
    Wait("Currency", 0)->Clicked.Raise();
    Buy<ShopBuyWindowController>("BuyBtn");
    CloseWindows();
    EXPECT_EQ(Buttons("SpecialOffer", "BtnToPreviousTier").size(), 1u) << "it is the first again";
}

TEST_F(StoreTest, ShowsNoOfferThatTheConfigHasForgotten)
{
    Open(1000);
    // Shows that the offer is there to begin with; otherwise its absence later would prove
    // nothing.
    ASSERT_TRUE(Wait("SpecialOffer", 0, "BtnInfo")) << "it runs for the player";
    auto& groups =
        Client::ConfigLocator::GetTypedConfig<Shared::Messages::SpecialOffer::SpecialOfferGroupConfig>()->GroupTemplate;
    // The first round empties the groups but keeps them, the second removes them too. The
    // reference reaches into the client's own config, so the changes last from one round to the
    // next.
    for (const bool isWhole : {false, true}) {
        SCOPED_TRACE(isWhole ? "nothing is left of it" : "its tiers are gone");
        if (isWhole)
            groups.clear();
        for (const auto& group : groups)
            group->SpecialOffers.clear();
        // Goes through loading again, so that the menu is built from the changed config.
        Run.Machine->SwitchState(CoreLoopState::Loading);
        ASSERT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
        EXPECT_FALSE(ClientRun::Find<MainMenuController>()->LocalView()->SpecialOffer->Owner()->IsActive());
        ShowStore();
        // Silver for sale shows that the server's goods have arrived. Only then does a missing
        // offer mean that it is left out and not merely late.
        ASSERT_TRUE(Wait("Currency", 0));
        EXPECT_TRUE(Buttons("SpecialOffer", "BtnInfo").empty());
    }
}

TEST_F(StoreTest, StandsWithoutTheBoxesThatTheConfigHasForgotten)
{
    using namespace Shared::Messages::Entities;
    ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
    // Emptied after the menu is reached and before the store is shown, so the page has to cope
    // with groups that name no box.
    for (const auto& group :
         Run.Machine->TemplateHolder().GetCastedTemplatesOfType<Templates::ChestGroupTemplate>(EntityType::ChestGroup))
        group->ChestsInRooms.clear();
    ShowStore();
    SeeAllOffers();
    // The log must be free of this text after every tier has been shown.
    EXPECT_EQ(Log.Text().find("created directly"), std::string::npos) << Log.Text();
}

TEST_F(StoreTest, ShowsPacksOfCardsInAnOffer)
{
    ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
    for (const auto& offer : Run.Machine->PlayerData().SpecialOffersData().SpecialOffers()->Running)
        for (const auto& [tier, bundle] : offer->Rewards)
            if (bundle->Items.size() > 1) {
                bundle->Items[0]->EntityId = "card_pack_rare";
                bundle->Items[1]->EntityId = "card_pack_group_epic";
            }
    ShowStore();
    SeeAllOffers();
    EXPECT_EQ(Log.Text().find("created directly"), std::string::npos) << Log.Text();
}

TEST_F(StoreTest, SellsAllThatItShows)
{
    Open(100000);
    for (const char* section : {"Chests", "Currency"}) {
        // The section is turned into a string because comparing two char pointers would compare
        // addresses. Three boxes and six amounts of silver are expected.
        const size_t count = std::string(section) == "Chests" ? 3 : 6;
        for (size_t i = 0; i < count; ++i) {
            SCOPED_TRACE(std::string(section) + std::to_string(i));
            // Asked for again in each round, because a purchase may rebuild the cells and leave an
            // older pointer stale.
            Engine::Button* button = Wait(section, i);
            const uint64_t price = PriceOn(*button);
            const uint64_t silver = Silver();
            button->Clicked.Raise();
            EXPECT_EQ(Buy<ShopBuyWindowController>("BuyBtn"), price);
            // Holds for the boxes as well, so each of them has to contain some silver.
            EXPECT_GT(Silver(), silver);
            CloseWindows();
        }
    }
    for (size_t i = 0; i < 3; ++i) {
        SCOPED_TRACE(i);
        // Three kinds with three packs each make nine purchases, and the window is opened anew for
        // each.
        for (size_t pack = 0; pack < 3; ++pack) {
            Wait("Consumables", i)->Clicked.Raise();
            std::vector<Engine::Button*> packs;
            // All packs in the window have a button of the same name, so they are gathered here
            // and picked by number; Buy would find only one by that name.
            for (Engine::Button* button : ClientRun::Find<ConsumableShopBuyWindowController>()
                                              ->View()
                                              ->Owner()
                                              ->AllOnDescendants<Engine::Button>())
                if (button->IsUsable() && button->Owner()->Name == "BtnBuy")
                    packs.push_back(button);
            ASSERT_EQ(packs.size(), 3u);
            const uint64_t price = PriceOn(*packs[pack]), before = Gold();
            packs[pack]->Clicked.Raise();
            ASSERT_TRUE(Run.Run([&] { return Gold() != before; })) << Log.Text();
            // A pack holds no gold, so the plain difference is its price.
            EXPECT_EQ(before - Gold(), price);
            CloseWindows();
        }

        ASSERT_EQ(Buttons("Cards").size(), 3u);
        Engine::Button* card = Wait("Cards", 0);
        const uint64_t price = PriceOn(*card);
        card->Clicked.Raise();
        EXPECT_EQ(Buy<ArsenalItemController>("BtnBuy"), price);
        const auto& offer = Run.Machine->PlayerData().CardRecommendations().Get()->CurrentRotation[0];
        // One card is bought in each round: a StartCount of 5 must leave 4, 3 and then 2.
        EXPECT_EQ(offer->Count, offer->StartCount - static_cast<int>(i) - 1) << "cards are sold one by one";
        CloseWindows();
    }
}

TEST_F(StoreTest, BoughtSilverIsCountedAsItsCoinsLand)
{
    Open(1000);
    Wait("Currency", 0)->Clicked.Raise();
    Buy<ShopBuyWindowController>("BuyBtn");
    const Engine::Label& counter = *ClientRun::Find<TopMenuController>()->LocalView()->SilverLbl;
    // Starts too high for the last check, so the test also fails if no coin ever arrives.
    int atFirstCoin = 1000;
    // Has to be there directly after the purchase, so that the handler is added before the first
    // coin lands.
    ASSERT_TRUE(ClientRun::Find<ItemFlowController>());
    ClientRun::Find<ItemFlowController>()->OnFlowFirstReachEnd.Add([&] { atFirstCoin = std::stoi(counter.Text()); });
    EXPECT_TRUE(Run.Run([&] { return counter.Text() == "1 000"; })) << counter.Text();
    EXPECT_LT(atFirstCoin, 500);
}

TEST_F(StoreTest, TellsWhatIsMissing)
{
    // One less than the 10 that the first amount of silver costs. The same purse is too small for
    // the booster and the card below.
    Open(9);
    Wait("Currency", 0)->Clicked.Raise();
    ASSERT_TRUE(Run.Press<ShopBuyWindowController>("BuyBtn"));
    EXPECT_TRUE(ClientRun::Find<BuyGoldPopupController>());
    CloseWindows();
    Wait("Consumables", 0)->Clicked.Raise();
    ASSERT_TRUE(Run.Press<ConsumableShopBuyWindowController>("BtnBuy"));
    EXPECT_TRUE(ClientRun::Find<BuyGoldPopupController>());
    CloseWindows();
    Wait("Cards", 0)->Clicked.Raise();
    ASSERT_TRUE(Run.Press<ArsenalItemController>("BtnBuy"));
    EXPECT_TRUE(ClientRun::Find<BuyGoldPopupController>());
    // All three windows have to see the lack themselves and send nothing.
    EXPECT_EQ(Requests(), 0);
    CloseWindows();

    // Missing silver can be had for gold, 100 pieces for each.
    const auto popup = std::make_shared<BuySilverPopupController>(*Run.Machine);
    // At 100 pieces for one gold, 850 takes 9 gold, since 8 would bring only 800. That is all the
    // player has.
    popup->Setup(850);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::Blocker);
    for (const auto& faults : Refusals("BuySilverForGoldRequest")) {
        Server.SetGameFaults(faults);
        ASSERT_TRUE(Run.Press<BuySilverPopupController>("BtnBuy"));
    }
    // A button that is back means that the last refused request was answered. If the faults were
    // lifted earlier, that request might still be granted.
    ASSERT_TRUE(Run.Run([] { return ClientRun::FindButton<BuySilverPopupController>("BtnBuy") != nullptr; }));
    Server.SetGameFaults({});
    ASSERT_TRUE(Run.Press<BuySilverPopupController>("BtnBuy"));
    EXPECT_FALSE(ClientRun::FindButton<BuySilverPopupController>("BtnBuy")) << "once is enough";
    EXPECT_TRUE(Run.Run([&] { return Silver() >= 850; })) << Log.Text();
    EXPECT_LT(Gold(), 9u);
    ASSERT_TRUE(Run.Run([] { return !ClientRun::Find<BuySilverPopupController>(); }));

    // The popup is used again with an amount far beyond what the purse can still pay, so no
    // request may follow.
    popup->Setup(5000);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::Blocker);
    ASSERT_TRUE(Run.Press<BuySilverPopupController>("BtnBuy"));
    EXPECT_TRUE(ClientRun::Find<BuyGoldPopupController>()) << "it says what is missing";
    // Two refusals and one purchase; the last press adds none.
    EXPECT_EQ(Server.RequestCount("BuySilverForGoldRequest"), 3);
}

TEST_F(StoreTest, SilverThatComesLateCountsForWhatThePlayerWantsByThen)
{
    Open(9);
    const auto popup = std::make_shared<BuySilverPopupController>(*Run.Machine);
    const auto show = [&popup](uint64_t missing) {
        popup->Setup(missing);
        WindowsPool::Instance().ShowWindow(popup, WindowLayer::Blocker);
    };
    show(300);
    ASSERT_TRUE(Run.Press<BuySilverPopupController>("BtnBuy"));
    // Hidden while the request is still on its way, so its answer meets a popup that is shown
    // again for another amount.
    popup->HideWindow();
    show(500);
    ASSERT_TRUE(Run.Run([] { return ClientRun::FindButton<BuySilverPopupController>("BtnBuy") != nullptr; }));
    // The first purchase has brought 300 by now, so 200 of the 500 are still missing.
    EXPECT_EQ(popup->LocalView()->LblSilverToBuy->Text(), "200");
    ASSERT_TRUE(Run.Press<BuySilverPopupController>("BtnBuy"));
    ASSERT_TRUE(Run.Run([] { return !ClientRun::Find<BuySilverPopupController>(); })) << Log.Text();
    EXPECT_EQ(Silver(), 500u);
    // Three gold for 300 and two for 200 leave 4 of 9.
    EXPECT_EQ(Gold(), 4u);
}

TEST_F(StoreTest, ADoubleTapBuysOnce)
{
    Open(1000);
    Engine::Button* const silver = Wait("Currency", 0);
    // Raised twice with no frame between, so the second tap comes before the window can cover the
    // page.
    silver->Clicked.Raise();
    silver->Clicked.Raise();
    Engine::Button* buy = nullptr;
    ASSERT_TRUE(Run.Run([&] { return (buy = ClientRun::FindButton<ShopBuyWindowController>("BuyBtn")) != nullptr; }));
    buy->Clicked.Raise();
    EXPECT_FALSE(buy->IsUsable());
    ASSERT_TRUE(Run.Run([&] { return Silver() > 0; }));
    // Time for a second request or answer to show up, if there were one.
    Run.Frames(20);
    EXPECT_EQ(Requests(), 1);
    EXPECT_EQ(Gold(), 990u);
}

TEST_F(StoreTest, ARefusalCostsNothing)
{
    Open(1000);
    Server.SetGameFaults({.FailingRequest = "PurchaseItemRequest"});
    Wait("Currency", 0)->Clicked.Raise();
    ASSERT_TRUE(Run.Press<ShopBuyWindowController>("BuyBtn"));
    // A refusal is answered too, so this wait ends although nothing was bought.
    ASSERT_TRUE(Run.Run([&] { return Answers == 1; }));
    EXPECT_EQ(Gold(), 1000u);
    Server.SetGameFaults({});
    EXPECT_EQ(Buy<ShopBuyWindowController>("BuyBtn"), 10u) << "it can be tried again";
}

TEST_F(StoreTest, ALineCutWhileBuyingCostsNoMoreThanWhatComes)
{
    Open(1000);
    Wait("Currency", 0)->Clicked.Raise();
    ASSERT_TRUE(Run.Press<ShopBuyWindowController>("BuyBtn"));
    // Cut directly after the press, so the test leaves open whether the server has carried out the
    // first purchase. The checks at the end allow both.
    Server.CutLines();
    const int signIns = Server.RequestCount("AuthMessageRequest");
    // The new sign-in is awaited first. Right after the cut the client may still be in the menu,
    // and the wait for that state could end at once.
    ASSERT_TRUE(Run.Run([&] { return Server.RequestCount("AuthMessageRequest") > signIns; })) << Log.Text();
    ASSERT_TRUE(Run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
    Run.Frames(40);
    ShowStore();
    Wait("Currency", 0)->Clicked.Raise();
    ASSERT_TRUE(Run.Press<ShopBuyWindowController>("BuyBtn"));
    ASSERT_TRUE(Run.Run([&] { return Answers > 0 && Silver() > 0; })) << Log.Text();
    // Lets a late answer to either purchase arrive before the sums are compared.
    Run.Frames(100);
    // One purchase leaves 990 gold and 1000 silver, two leave 980 and 2000. Both fit, but gold
    // spent for nothing does not.
    EXPECT_EQ(Silver(), (1000 - Gold()) * 100) << "a thousand for ten each time";
    EXPECT_GE(Gold(), 980u) << "two taps buy no more than two";
}

TEST_F(StoreTest, AnOfferThatRunsOutIsSoldNoMore)
{
    Engine::Clock::HoldWallClock({2026, 12, 18, 12, 0, 0}); // Midnight would bring other cards.
    Open(1000);
    ASSERT_TRUE(Run.RunUntilQuiet()) << Log.Text(); // From here on nobody asks for the offers.
    Wait("Cards", 0)->Clicked.Raise();
    // Takes the cards away on the server only. The client's own list still has the card, so its
    // button can be pressed and the server has to refuse.
    Server.ChangePlayers({{"PlayerSharedRecommendations", {{"CurrentRotation", LocalServer::Json::array()}}}});
    ASSERT_TRUE(Run.Press<ArsenalItemController>("BtnBuy"));
    ASSERT_TRUE(Run.Run([&] { return Answers == 1; })) << Log.Text();
    EXPECT_EQ(Gold(), 1000u);
    EXPECT_TRUE(Run.Run([] { return ClientRun::FindButton<ArsenalItemController>("BtnBuy") != nullptr; }))
        << "the phone does not know yet";

    // Now the client asks for the list again, and the open window has to follow it without being
    // reopened.
    Run.Machine->NetworkLayer().Send(std::make_shared<Shared::Messages::CheckRecommendationsRequest>());
    EXPECT_TRUE(Run.Run([] { return !ClientRun::FindButton<ArsenalItemController>("BtnBuy"); }));
    CloseWindows();
    EXPECT_TRUE(Buttons("Cards").empty());
}

TEST_F(StoreTest, CountsTheLargestBalances)
{
    // The largest value of 64 bits. A double cannot tell it from one that is 10 less, so the last
    // check fails if the balance passes through one.
    Open(UINT64_MAX);
    const auto bar = ClientRun::Find<TopMenuController>()->LocalView();
    EXPECT_EQ(bar->GoldLbl->Text(), "18 446 744 073 709 551 615");
    Wait("Currency", 0)->Clicked.Raise();
    EXPECT_EQ(Buy<ShopBuyWindowController>("BuyBtn"), 10u);
    EXPECT_EQ(bar->GoldLbl->Text(), "18 446 744 073 709 551 605");
}

TEST_F(StoreTest, GivesThingsForAdvertisementsUntilThereAreNoMore)
{
    Open(0, /*hasAds=*/true);
    for (size_t i = 0; i < 3; ++i) { // These offers are a box, silver and gold.
        SCOPED_TRACE(i);
        const uint64_t silver = Silver(), gold = Gold();
        Wait("AdFree", i, "Button")->Clicked.Raise();
        // Which balance grows depends on the offer, so either will do.
        EXPECT_TRUE(Run.Run([&] { return Silver() > silver || Gold() > gold; })) << Log.Text();
        CloseWindows();
    }
    // The round above took one box, and these two make three. The first place then has no button
    // left, while silver and gold keep theirs.
    for (int i = 0; i < 2; ++i) {
        Wait("AdFree", 0, "Button")->Clicked.Raise();
        Run.Frames(20);
        CloseWindows();
    }
    EXPECT_TRUE(Run.Run([&] { return Buttons("AdFree", "Button").size() == 2; })) << "three boxes are enough for now";
}

TEST_F(StoreTest, ShowsItsFirstSectionAtOnceAndTheRestAsItIsScrolledTo)
{
    ASSERT_TRUE(Run.AcceptAgreement());
    // Does not wait for the menu, so that the page is seen before the server's goods fill it.
    ASSERT_TRUE(Run.Run([] { return ClientRun::Find<StoreMenuController>() != nullptr; })) << Log.Text();
    const auto page = ClientRun::Find<StoreMenuController>();
    UIDynamicScrollView& list = *page->LocalView()->UIDynamicScrollView;
    Run.Frames(2);
    EXPECT_TRUE(list.GetCellForIndex(0));
    // With more than four cells the last one lies beyond the screen, which the check for its
    // absence needs.
    ASSERT_TRUE(Run.Run([&] { return page->GetCellsCount() > 4; })) << "the server tells what there is";
    Run.Frames(2);
    EXPECT_TRUE(list.GetCellForIndex(1));
    const int last = page->GetCellsCount() - 1;
    EXPECT_FALSE(list.GetCellForIndex(last));
    list.ScrollToIndex(last, /*animated=*/false);
    Run.Frames(2);
    EXPECT_TRUE(list.GetCellForIndex(last));
}

TEST_F(StoreTest, TheTreasuryGivesItsGoldOnceADay)
{
    Open(0);
    const char* request = "ClaimDonateDailyRewardRequest";
    // The counter holds how many requests were refused so far. Waiting for one more makes sure
    // that the request was sent before the faults change: more than 0 in the first round, more
    // than 1 in the second.
    for (int refusals = 0; const auto& faults : Refusals(request)) {
        Server.SetGameFaults(faults);
        Wait("DonateDaily", 0, "BtnCollect")->Clicked.Raise();
        ASSERT_TRUE(Run.Run([&] { return Server.RequestCount(request) > refusals; }));
        ++refusals;
    }
    Server.SetGameFaults({});
    Wait("DonateDaily", 0, "BtnCollect")->Clicked.Raise();
    // The purse began empty, so exactly 50 also shows that the refused claims paid nothing.
    EXPECT_TRUE(Run.Run([&] { return Gold() == 50; })) << Log.Text();
    CloseWindows();
    EXPECT_TRUE(Buttons("DonateDaily", "BtnCollect").empty());
}
