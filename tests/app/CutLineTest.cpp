#include <algorithm>
#include <filesystem>
#include <set>
#include <tuple>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "model/cheats/CheatMessages.h"
#include "model/chests/ChestMessages.h"
#include "model/chests/WinChests.h"
#include "model/entities/Entities.h"
#include "model/entities/TemplateConfigs.h"
#include "model/match/MatchMessages.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ArsenalItemController.h"
#include "screens/arsenal/ArsenalMenuController.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/arsenal/chests/ChestFreeMMCell.h"
#include "screens/arsenal/chests/ChestMMCell.h"
#include "screens/menu/MainMenuController.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/app/Holdings.h"
#include "tests/app/PlayedMatch.h"
#include "ui/widgets/UIButton.h"
#include "wire/Records.h"

using namespace UISystem;
using Shared::Messages::RewardLine::GetWinChestsRequest;

namespace {

/// An action that the player pays for or gains from, with everything up to the touch that asks the server for it.
struct Deed {
    const char* Name;
    const char* Request;
    void (*Prepare)(ClientRun& run);
    void (*Touch)(ClientRun& run);
};

const Deed DEEDS[] = {
    {"ABoxIsBought", "PurchaseItemRequest",
     [](ClientRun& run) {
         const auto window = std::make_shared<ShopBuyWindowController>(*run.Machine);
         WindowsPool::Instance().ShowWindow(window, WindowLayer::High);
         const auto offer = std::make_shared<ItemCardData::BuyData>();
         offer->CurrencyType = Shared::Messages::CurrencyType::Gold;
         offer->Price = 25;
         window->Setup(run.Machine->TemplateHolder().GetTemplateById("shop_small_chest_room_1"), offer, nullptr, 1,
                       ShopBuyWindowController::PopupState::ShopChestBuy);
     },
     [](ClientRun& run) { EXPECT_TRUE(run.Press<ShopBuyWindowController>("BuyBtn")); }},
    {"ABallIsUpgraded", "UpgradeEntityRequest",
     [](ClientRun&) {
         const auto page = ClientRun::Find<ArsenalMenuController>();
         ASSERT_TRUE(page);
         page->GetItemCard(page->ScrollToBall("power_1"), "power_1")->OnCellClicked.Raise("power_1");
     },
     [](ClientRun& run) { EXPECT_TRUE(run.Press<ArsenalItemController>("BtnUpgrade")); }},
    {"ABoxIsOpened", "ClaimWinChestRewardRequest",
     [](ClientRun& run) {
         Network::NetworkLayer& network = run.Machine->NetworkLayer();
         const auto state = [] { return ClientRun::Find<MainMenuController>()->GetChestMMCell(0)->CurrentState(); };
         network.Send(std::make_shared<Shared::Messages::CheatWinChestRequest>());
         network.Send(std::make_shared<GetWinChestsRequest>());
         ASSERT_TRUE(run.Run([&] { return state() == ChestStatesMM::ReadyToStart; }));
         const auto request = std::make_shared<Shared::Messages::RewardLine::StartWinChestUnlockRequest>();
         request->WinChestId = run.Machine->PlayerData().WinChestList().Get()[0]->Id;
         network.Send(request);
         ASSERT_TRUE(run.Run([&] { return state() == ChestStatesMM::InProgress; }));
         Engine::Clock::HoldWallClock(Engine::Clock::UtcNow() + Engine::TimeSpan::FromHours(24));
         network.Send(std::make_shared<GetWinChestsRequest>());
         ASSERT_TRUE(run.Run([&] { return state() == ChestStatesMM::ReadyToOpen; }));
     },
     [](ClientRun&) {
         Engine::SceneObject& slot = *ClientRun::Find<MainMenuController>()->GetChestMMCell(0)->Owner();
         slot.FindChild("OpenBtn")->FindBehaviour<Engine::Button>()->Clicked.Raise();
     }},
    {"TheFreeBoxIsOpened", "ClaimMainMenuChestRewardRequest",
     [](ClientRun& run) {
         Engine::Clock::HoldWallClock(Engine::Clock::UtcNow() + Engine::TimeSpan::FromHours(24));
         run.Machine->NetworkLayer().Send(
             std::make_shared<Shared::Messages::MainMenuChests::GetMainMenuChestRequest>());
         const auto free = ClientRun::Find<MainMenuController>()->LocalView()->FreeChest;
         ASSERT_TRUE(run.Run([&] { return free->CurrentState() == FreeChestStatesMM::ReadyToOpen; }));
     },
     [](ClientRun&) {
         UIButton* open =
             ClientRun::Find<MainMenuController>()->LocalView()->FreeChest->Owner()->FindOnDescendants<UIButton>();
         ASSERT_TRUE(open && open->Owner()->IsActive());
         open->Command().HandleClick(*open);
     }},
};

enum class Moment { BeforeTheRequest, InPlaceOfTheAnswer, WithTheAnswer, AfterABreakdown, WithTheServer };

/// Plays on a server that can end and start again.
class RestartedServerTest : public CoreLoopTest {
protected:
    RestartedServerTest()
    {
        Restart();
        PlayOn(Server->Address());
    }
    void Restart(const std::string& data = "local_server/data")
    {
        const uint16_t port = Server ? Server->Port() : uint16_t{0};
        Server = nullptr;
        Server = std::make_unique<LocalServer::GameServer>(
            LocalServer::GameServer::Options{.Port = port, .StateFile = _file, .DataFolder = data, .Developers = true});
    }
    /// Starts the server anew, which takes 100 gold in place of 10 for a booster now.
    void RestartWithOtherPrices()
    {
        std::filesystem::copy("local_server/data", _otherData.Path);
        for (const auto& [file, price, newPrice] :
             {std::tuple("/shop.json", "[1, 10], [2, 25]", "[1, 100], [2, 25]"),
              std::tuple("/items.json", "\"GoldCost\": 10", "\"GoldCost\": 100")}) {
            std::string text = Engine::ReadFile(_otherData.Path + file).value();
            ASSERT_NE(text.find(price), std::string::npos) << file;
            Engine::WriteFile(_otherData.Path + file,
                              text.replace(text.find(price), std::string_view(price).size(), newPrice));
        }
        Restart(_otherData.Path);
    }
    /// Gives what the server's file says of the player.
    LocalServer::Json Kept() const
    {
        return LocalServer::Json::parse(Engine::ReadFile(_file).value()).front().at("Components");
    }

private:
    const TemporaryFolder _players;
    const TemporaryFolder _otherData;
    const std::string _file = _players.Path + "/players.json";

protected:
    std::unique_ptr<LocalServer::GameServer> Server;
};

class CutLineTest : public RestartedServerTest, public testing::WithParamInterface<std::tuple<Deed, Moment>> {
protected:
    /// Runs frames as slow as a phone's, so that much arrives between two of them.
    void SlowFrames(int count)
    {
        for (int i = 0; i < count; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(30));
            Run.World.Step(0.03f);
        }
    }
    /// Runs frames until the server has heard what the player did, and the player what came of it.
    template <class Condition>
    void SlowFramesUntil(Condition isHeard)
    {
        const Network::NetworkLayer& network = Run.Machine->NetworkLayer();
        constexpr int MOST = 1000;
        int frames = 0;
        do
            SlowFrames(1);
        while (++frames < MOST && (!isHeard() || !network.IsConected() || network.IsAwaitingAnswer()));
    }
    /// Gives everything that can be paid with, won or raised.
    std::multiset<std::string> Holdings() const
    {
        const Client::IPlayerData& player = Run.Machine->PlayerData();
        auto holdings = HoldingsOf(player);
        for (const auto& chest : player.WinChestList().Get())
            holdings.insert(Wire::ToText(*chest));
        return holdings;
    }

    ClientRun Run;
};

} // namespace

TEST_P(CutLineTest, ThePlayerSeesWhatTheServerHas)
{
    const auto& [deed, moment] = GetParam();
    ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
    Run.Frames(20);
    WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    deed.Prepare(Run);
    SlowFramesUntil([] { return true; }); // The next answer is the deed's.

    const auto before = Holdings();
    int refused = 0;
    const auto requests = [&, &request = deed.Request] { return Server->RequestCount(request) - refused; };
    ASSERT_EQ(requests(), 0);
    if (moment == Moment::AfterABreakdown) {
        Server->SetGameFaults({.ImpossibleRequest = deed.Request});
        deed.Touch(Run);
        SlowFramesUntil([&] { return requests() == 1; });
        refused = 1;
        Server->SetGameFaults({});
    }
    if (moment == Moment::BeforeTheRequest)
        Server->CutLines();
    else if (moment == Moment::InPlaceOfTheAnswer || moment == Moment::WithTheServer)
        Server->SetFaults({.CutAfterAnswers = 0});
    deed.Touch(Run);
    if (moment == Moment::WithTheAnswer || moment == Moment::WithTheServer) {
        while (requests() == 0)
            std::this_thread::yield();
        moment == Moment::WithTheServer ? Restart() : Server->CutLines();
    }
    const auto kept = Kept();
    SlowFramesUntil([&] { return requests() > 0; });
    SlowFrames(20);
    const auto seen = Holdings();
    EXPECT_NE(seen, before) << Log.Text();
    EXPECT_TRUE(moment != Moment::WithTheServer || Kept() == kept) << "asked for again, it comes a second time";
    ASSERT_TRUE(Run.SignInAgain()) << Log.Text();
    Run.Frames(20);
    EXPECT_EQ(seen, Holdings());
}

TEST_F(RestartedServerTest, ABoosterCostsWhatItsButtonSays)
{
    Server->ChangePlayers({{"PlayerSharedWallet", {{"Gold", 500}}}});
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    ASSERT_TRUE(run.RunUntilQuiet());
    const auto gold = [&run] { return run.Machine->PlayerData().CurrenryGold().Get(); };
    const auto price = [] {
        return Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::ConsumableBoostersConfig>()
            ->ConsumablePrematch.front()
            ->GoldCost;
    };
    const auto buy = [&] {
        const auto request = std::make_shared<Shared::Messages::PurchaseItemRequest>();
        request->ShopItemId = "booster_rating_saver_pack_1";
        run.Machine->NetworkLayer().Send(request);
    };
    run.Machine->NetworkLayer().RegisterHandler<Shared::Messages::PurchaseItemResponse>(
        [&](const auto&) { run.Machine->NetworkLayer().Send(std::make_shared<Shared::Messages::ViewRoomRequest>()); });
    EXPECT_EQ(price(), 10);
    run.States.clear();
    Server->SetFaults({.IsAway = true});
    Server->CutLines();
    ASSERT_TRUE(run.Run([&] { return !run.Machine->NetworkLayer().IsConected(); }));
    buy(); // It waits for the line, and meets other prices there.
    RestartWithOtherPrices();
    ASSERT_TRUE(run.Run([&] { return !run.States.empty() && run.States.back() == CoreLoopState::MainMenu; }))
        << Log.Text();
    EXPECT_EQ(gold(), 500u) << "nobody pays a price that he has not seen";
    EXPECT_EQ(Server->RequestCount("ViewRoomRequest"), 1) << "what follows from an answer comes before the new sign-in";
    EXPECT_EQ(price(), 100);
    buy();
    EXPECT_TRUE(run.Run([&] { return gold() != 500; })) << Log.Text();
    EXPECT_EQ(gold(), 400u);
}

TEST_F(RestartedServerTest, NewPricesWaitUntilTheResultOfAMatchIsRead)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    ASSERT_TRUE(run.RunUntilQuiet());
    PlayedMatch match(run);
    ASSERT_TRUE(match.Start()) << Log.Text();
    RestartWithOtherPrices();
    ASSERT_TRUE(match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    run.States.clear();
    ASSERT_TRUE(match.Leave());
    ASSERT_TRUE(run.Run([&] { return run.States.size() >= 4; })) << Log.Text();
    EXPECT_EQ(run.States,
              (std::vector{CoreLoopState::Loading, CoreLoopState::MainMenu, CoreLoopState::Authorization,
                           CoreLoopState::MainMenu}));
}

INSTANTIATE_TEST_SUITE_P(EachMoment, CutLineTest,
                         testing::Combine(testing::ValuesIn(DEEDS),
                                          testing::Values(Moment::BeforeTheRequest, Moment::InPlaceOfTheAnswer,
                                                          Moment::WithTheAnswer, Moment::AfterABreakdown,
                                                          Moment::WithTheServer)),
                         [](const auto& info) {
                             return std::get<0>(info.param).Name
                                 + std::string(Engine::EnumName(std::get<1>(info.param)));
                         });
