/*
 * Drives the window that waits for a match, with time moved by hand and the test answering in
 * place of the server. Wait steps the world, the window sends its StartMatchRequest to the router,
 * and the test passes an answer or an error back through the network layer. Found and Cancelled
 * count what the window reports. The fixture already shows the window, so its time runs from the
 * first Wait of a test.
 */
#include "screens/match/rooms/PrepareMatchController.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "model/match/MatchMessages.h"
#include "model/match/ShortPlayerData.h"
#include "model/player/PlayerComponents.h"
#include "model/shop/InventoryMessages.h"
#include "resources/ResourceSystem.h"
#include "screens/arsenal/ShopItemCell.h"
#include "screens/match/rooms/PrepareMatchParts.h"
#include "screens/match/rooms/RegisterRooms.h"
#include "screens/shop/RegisterShop.h"
#include "tests/core/data/TestConfigs.h"
#include "tests/network/TestRouter.h"
#include "tests/screens/match/MatchServices.h"
#include "tests/ui/UiKitTest.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using namespace UISystem;
using namespace Shared::Messages;

namespace {

/// Gives each test a player in the third room, who can pay for boosters. The test takes the server's place.
class PrepareMatchTest : public UiKitTest {
protected:
    // The configs are shared by the tests of this suite: the first constructor builds them, and
    // they are let go after the last test. What one test changes in them, the next would see.
    static void TearDownTestSuite() { Configs.reset(); }

    PrepareMatchTest()
    {
        if (!Configs)
            Configs = std::make_unique<TestConfigs>();
        ResourceSystem::Initialize("", /*reinit=*/true);
        RegisterRooms(World.Classes());
        RegisterShop(World.Classes());
        Files.Files["Assets/Prepare.prefab"] = R"({
            "Name": "PrepareMatchView", "Canvas": {}, "PrepareMatchView": {}, "Children": [
                {"Name": "Consumables", "PrepareMatchConsumables": {"ItemCells": ["A/Cell", "B/Cell", "C/Cell"]}, "Children": [
                    {"Name": "A", "Children": [{"Name": "Cell", "ShopItemCellWithBuy": {}}]},
                    {"Name": "B", "Children": [{"Name": "Cell", "ShopItemCellWithBuy": {}}]},
                    {"Name": "C", "Children": [{"Name": "Cell", "ShopItemCellWithBuy": {}}]}]}]})";
        Files.Files["UIDataCollector"] =
            R"({"Pathes": [{"Type": "PrepareMatchController", "Path": "Assets/Prepare.prefab"}]})";
        Services.TemplateHolder().Setup();
        const auto wallet = std::make_shared<Models::PlayerSharedWallet>();
        wallet->Gold = 10;
        const auto rooms = std::make_shared<Models::PlayerSharedRooms>();
        rooms->LastUnlockedRoomId = 3;
        Services.Player->UpdateComponents({wallet, rooms});
        Services.NetworkLayer().SetRouter(Server);

        Window->SelectedRoomId = 3;
        Window->OnMatchFound.Add([this] { ++Found; });
        Window->OnCancelMatch.Add([this] { ++Cancelled; });
        WindowsPool::Instance().ShowWindow(Window, WindowLayer::High);
    }

    // A destructor's body runs before the members are destroyed, so the window closes while its
    // services and the counters its handlers touch still exist.
    ~PrepareMatchTest() override { Window->HideWindow(); }

    // Time passes in steps of a tenth of a second, and a part of a step counts as a whole one:
    // 0.25 seconds take three steps, at 0, 0.1 and 0.2.
    void Wait(float seconds)
    {
        for (float passed = 0.0f; passed < seconds; passed += 0.1f)
            World.Step(0.1f);
    }
    size_t MatchesAsked() const { return Server->All<StartMatchRequest>().size(); }
    std::vector<ShopItemCellWithBuy*> Boosters() const
    {
        return Window->LocalView()->_consumables->Owner()->AllOnDescendants<ShopItemCellWithBuy>();
    }

    static inline std::unique_ptr<TestConfigs> Configs;
    MatchServices Services;
    const std::shared_ptr<TestRouter> Server = std::make_shared<TestRouter>();
    const std::shared_ptr<PrepareMatchController> Window = std::make_shared<PrepareMatchController>(Services);
    int Found = 0;
    int Cancelled = 0;
};

} // namespace

TEST_F(PrepareMatchTest, ShowsWhoeverWasFoundAndGoesOnOnce)
{
    Wait(3.9f);
    EXPECT_EQ(MatchesAsked(), 0u);
    // The request goes out between 3.9 and 5.7 seconds after the window was shown.
    Wait(1.8f);
    ASSERT_EQ(MatchesAsked(), 1u);
    EXPECT_EQ(Server->All<StartMatchRequest>().front()->RoomID, 3);

    const auto answer = std::make_shared<StartMatchResponse>();
    answer->OpponentPlayerData = std::make_shared<ShortPlayerData>();
    Services.NetworkLayer().OnReceve(answer);
    Wait(3.0f);
    Services.NetworkLayer().OnReceve(answer); // The line broke, and the answer came again.
    EXPECT_EQ(Window->LocalView()->_opponentNick->Owner()->FindOnDescendants<Engine::Label>()->Text(), "Player100324");
    EXPECT_EQ(Found, 0);
    // Now 5.2 seconds have gone by since the first answer but only 2.2 since its repeat, while 3
    // were too few before. So the repeat did not start the count anew.
    Wait(2.2f);
    EXPECT_EQ(Found, 1);
    Wait(6.0f);
    EXPECT_EQ(Found, 1);
}

TEST_F(PrepareMatchTest, WaitsForABoosterWhetherItComesOrNot)
{
    Wait(1.0f);
    const auto boosters = Boosters();
    ASSERT_EQ(boosters.size(), 3u);
    boosters[1]->OnBuyBtnClicked.Raise("booster_rating_multiplyer_pack_1", *boosters[1]);
    const auto purchases = Server->All<PurchaseItemRequest>();
    ASSERT_EQ(purchases.size(), 1u);
    // Nine seconds have passed in all, well beyond the 5.7 by which a match is otherwise asked
    // for, so it is the open purchase that holds the search back.
    Wait(8.0f);
    EXPECT_EQ(MatchesAsked(), 0u);

    // The server broke down at the request, so there is no answer of the usual kind.
    const auto breakDownAt = [&](int32_t requestId) {
        const auto error = std::make_shared<ErrorResponse>();
        error->RequestId = requestId;
        Services.NetworkLayer().OnReceve(error);
        Wait(0.4f);
    };
    // An error with a foreign number, or with the default one, must not be taken for the answer to
    // the purchase. It may neither start the search nor cancel it.
    breakDownAt(purchases.front()->RequestId + 1);
    breakDownAt(DEFAULT_REQUEST_ID);
    EXPECT_EQ(MatchesAsked() + Cancelled, 0u) << "it was something else";
    // The purchase's own number ends the wait: the match is asked for within 0.4 seconds, though
    // no booster came.
    breakDownAt(purchases.front()->RequestId);
    EXPECT_EQ(MatchesAsked(), 1u);
}

TEST_F(PrepareMatchTest, TheCancelledSearchAsksForNobody)
{
    EXPECT_FALSE(Window->LocalView()->_cancelButton->Owner()->IsActiveSelf());
    Press(*Window->LocalView()->_cancelButton);
    EXPECT_EQ(Cancelled, 1);
    Wait(7.0f);
    EXPECT_EQ(MatchesAsked(), 0u);
}

TEST_F(PrepareMatchTest, AMatchThatBeginsAfterItWasCancelledIsPlayed)
{
    Wait(5.8f);
    ASSERT_EQ(MatchesAsked(), 1u);
    const Engine::Ref cancel(*Window->LocalView()->_cancelButton);
    Window->OnCancelMatch.Add([this] { Window->HideWindow(); });
    Press(*cancel);
    ASSERT_FALSE(Window->IsActive());

    const auto answer = std::make_shared<StartMatchResponse>();
    answer->OpponentPlayerData = std::make_shared<ShortPlayerData>();
    // The request went out before the cancel, so its answer brings the closed window back, and the
    // match is played without a second request.
    Services.NetworkLayer().OnReceve(answer);
    EXPECT_TRUE(Window->IsActive()) << "the stake is paid";
    Wait(5.2f);
    EXPECT_EQ(Found, 1);
    EXPECT_EQ(MatchesAsked(), 1u);
}
