/*
 * Checks that a purchase window charges once, and only for what the server has granted. Each test
 * shows its window and hands it to Buy with the name of its button and a function that sets the
 * window up. Buy then goes through a price that is too high, the refusals and the real purchase,
 * changing the price in the shared Offer between them.
 */
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "screens/arsenal/buy/ConsumableWindows.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "tests/app/CoreLoopTest.h"

using Shared::Messages::CurrencyType;
using UISystem::ItemCardData;
using UISystem::WindowsPool;

namespace {

/// Puts each test's player in front of a window that sells one thing for gold.
class PurchaseTest : public CoreLoopTest {
protected:
    PurchaseTest() { Offer->CurrencyType = CurrencyType::Gold; }

    uint64_t Gold() const { return Run.Machine->PlayerData().CurrenryGold().Get(); }
    std::shared_ptr<ItemCardData::BaseEntityTemplate> Template(const char* id) const
    {
        return Run.Machine->TemplateHolder().GetTemplateById(id);
    }

    /// Buys an item that is first too dear, is then refused in both ways, and is at last bought by a player who taps
    /// twice.
    template <class Window, class Show>
    void Buy(const std::shared_ptr<Window>& window, const char* button, const Show& show)
    {
        uint64_t missing = 0;
        window->OnNotEnoughCurrency.Add([&](CurrencyType, uint64_t needed) { missing = needed; });
        // One more than the player owns, so exactly 1 is missing. With UINT64_MAX - 1 gold the sum
        // is UINT64_MAX, which just does not wrap to 0.
        Offer->Price = Gold() + 1;
        show();
        ASSERT_TRUE(Run.Press<Window>(button)) << Log.Text();
        EXPECT_EQ(missing, 1u);
        // The client has to notice the lack by itself, without asking the server.
        EXPECT_EQ(Server.RequestCount("PurchaseItemRequest"), 0);

        Offer->Price = 25;
        show();
        for (const auto& refusal : Refusals("PurchaseItemRequest")) {
            Server.SetGameFaults(refusal);
            ASSERT_TRUE(Run.Press<Window>(button));
            EXPECT_FALSE(ClientRun::FindButton<Window>(button)) << "until the answer";
            // The button has to come back after a refusal, or the next round could not press it.
            ASSERT_TRUE(Run.Run([&] { return ClientRun::FindButton<Window>(button) != nullptr; }));
        }
        Server.SetGameFaults({});

        const uint64_t before = Gold();
        ASSERT_TRUE(Run.Press<Window>(button));
        EXPECT_FALSE(ClientRun::FindButton<Window>(button));
        ASSERT_TRUE(Run.Run([] { return ClientRun::Find<UISystem::ChestOpenWindowController>() != nullptr; }))
            << Log.Text();
        // Not compared with 25, since a box can hold gold of its own.
        EXPECT_LT(Gold(), before);
        // Two refusals and one purchase; the attempt that was too dear sent nothing.
        EXPECT_EQ(Server.RequestCount("PurchaseItemRequest"), 3);
    }

    ClientRun Run;
    // The windows are given this very object, so a new price needs only a change here and another
    // setup.
    const std::shared_ptr<ItemCardData::BuyData> Offer = std::make_shared<ItemCardData::BuyData>();
};

} // namespace

TEST_F(PurchaseTest, ABoxIsPaidOnceAndOpens)
{
    // The player is so rich that the next price is the largest there can be.
    Server.ChangePlayers({{"PlayerSharedWallet", {{"Gold", UINT64_MAX - 1}}}});
    ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
    Run.Frames(20);
    using Window = UISystem::ShopBuyWindowController;
    const auto window = std::make_shared<Window>(*Run.Machine);
    WindowsPool::Instance().ShowWindow(window, UISystem::WindowLayer::High);
    Buy(window, "BuyBtn", [&] {
        window->Setup(Template("shop_small_chest_room_1"), Offer, nullptr, 1, Window::PopupState::ShopChestBuy);
    });
}

TEST_F(PurchaseTest, APackOfBoostersIsPaidOnceAndShown)
{
    ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
    Run.Frames(20);
    const auto window = std::make_shared<UISystem::ConsumableShopBuyWindowController>(*Run.Machine);
    WindowsPool::Instance().ShowWindow(window, UISystem::WindowLayer::High);
    const auto card = std::make_shared<ItemCardData>(Template("booster_ball_blaster_pack_2"), nullptr);
    // The card is made without purchase data and gets the test's own, so that Buy decides its
    // price.
    card->ItemBuyData = Offer;
    Buy(window, "BtnBuy", [&] { window->Setup({card}, "booster_ball_blaster", "", nullptr); });
}
