#include "core/data/PlayerData.h"
#include "engine/ui/GraphicEffect.h"
#include "model/entities/Presets.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ArsenalBallEquipController.h"
#include "screens/arsenal/ArsenalItemController.h"
#include "screens/arsenal/ArsenalMenuController.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/arsenal/chests/ChestMMCell.h"
#include "screens/events/lava/LavaEventWindows.h"
#include "screens/events/wheel/WheelController.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/QuestModule.h"
#include "screens/system/BaseAlertWindowController.h"
#include "tests/app/ImpatientTest.h"
#include "ui/windows/InfoPopup.h"

using namespace UISystem;

namespace {

/// Looks at what waits for the server, in each frame until the answer is there.
class SlowLineTest : public ImpatientTest {
protected:
    SlowLineTest()
        : ImpatientTest({.Developers = true, .Events = true, .SeasonPass = true})
    {
        LocalServer::Json items = LocalServer::Json::array();
        const auto add = [&](const char* kind, const char* type, std::initializer_list<const char*> ids) {
            for (const char* id : ids)
                items.push_back({{"$type", kind}, {"Type", type}, {"TemplateId", id}, {"Level", 1}, {"CardsCount", 0}});
        };
        add("BallItem", "Ball",
            {"newbie_1", "newbie_2", "newbie_3", "newbie_4", "newbie_5", "newbie_6", "power_1", "spin_1"});
        add("GlovesItem", "Gloves", {"gloves_1", "gloves_2"});
        add("ShoesItem", "Shoes", {"shoes_1", "shoes_2"});
        add("Character", "Character", {"character_1"});
        add("AccessoryItem", "Accessory", {"medallions_1"});
        add("WorkoutItem", "Workout", {"workout_1"});
        add("GlassesItem", "Glasses", {"glasses_1"});
        Server.ChangePlayers({{"PlayerSharedInventory", {{"Arsenal", items}}},
                              {"PlayerSharedRooms", {{"LastUnlockedRoomId", 3}, {"UnlockedRooms", {1, 2, 3}}}},
                              {"PlayerSharedWallet", {{"Gold", 100000}, {"Silver", 100000}}}});
    }
    void SetUp() override
    {
        Engine::Clock::HoldWallClock({2026, 12, 16, 12, 0, 0});
        Run.SlowDown(Server, {.Least = GetParam(), .Most = GetParam()});
        ASSERT_TRUE(Run.ReachMainMenu()) << Log.Text();
    }

    /// Finds what there is to be seen, or gives null.
    template <class Kind = Engine::Rectangle>
    Kind* See(std::string_view name, std::string_view place = "")
    {
        for (Kind* thing : Run.World.AllBehaviours<Kind>())
            if (thing->Owner()->IsActive() && IsNamed(*thing->Owner(), name, place))
                return thing;
        return nullptr;
    }
    bool IsGray(std::string_view button, std::string_view place = "")
    {
        const auto* found = See<Engine::Button>(button, place);
        return found && IsGray(*found->TargetGraphic()->Owner());
    }
    static bool IsGray(const Engine::SceneObject& picture)
    {
        const auto* gray = picture.FindBehaviour<Engine::GrayEffect>();
        return gray && gray->Factor == 1.0f;
    }
    /// Answers whether no such thing is seen in its colours.
    bool IsNowhereBright(std::string_view name, std::string_view place)
    {
        return std::ranges::none_of(Run.World.AllBehaviours<Engine::Rectangle>(), [&](const auto* thing) {
            return thing->Owner()->IsActive() && IsNamed(*thing->Owner(), name, place) && !IsGray(*thing->Owner());
        });
    }
    template <class Window>
    static bool IsOpen()
    {
        return ClientRun::Find<Window>() != nullptr;
    }

    const Client::IPlayerData& Data() const { return Run.Machine->PlayerData(); }
    uint64_t Gold() const { return Data().CurrenryGold().Get(); }
    bool IsEquipped(std::string_view item) const
    {
        const auto holds = [&](const Engine::List<Engine::Text>& ids) {
            return std::ranges::any_of(ids, [&](const Engine::Text& id) { return id == item; });
        };
        const Client::PlayerInventory& inventory = Data().PlayerInventory();
        return holds(inventory.ActivePreset()->Entities) || holds(inventory.Rackspot()->Entities);
    }
    /// Leaves the window of the item before, and presses the button in that of this one.
    void Equip(const char* item, bool isBall)
    {
        ArsenalMenuController& arsenal = Run.Menu().GetArsenalController();
        if (const Engine::Control* cross = Finger.Find("BtnCloseCross"))
            Finger.Tap(*cross);
        isBall ? arsenal.SwitchToBallSection() : arsenal.SwitchToEquipSection();
        const ItemCardView* card =
            arsenal.GetItemCard(isBall ? arsenal.ScrollToBall(item) : arsenal.ScrollToEquip(item), item);
        ASSERT_TRUE(card) << item;
        PressFirst(item, [&](const Engine::SceneObject& button) { return button.Parent() == card->Owner(); });
        Tap("BtnEquip", "ArsenalItemView");
    }
    void PutIntoRack(const char* ball, const char* slot)
    {
        Equip(ball, /*isBall=*/true);
        Tap("BtnCell", slot);
    }
};

INSTANTIATE_TEST_SUITE_P(SecondsOfAnAnswer, SlowLineTest, testing::Values(0.25f, 0.8f));

} // namespace

TEST_P(SlowLineTest, ShowsWhatWaitsAndForgetsNothing)
{
    using Section = StoreMenuController::SectionType;
    struct Wait {
        const char* Name;
        std::function<void()> Touch;
        std::function<bool()> IsRight; ///< This has to hold in each frame from then on.
        std::function<bool()> IsOver;
    };
    uint64_t gold = 0;
    const auto hasStore = [] {
        const auto page = ClientRun::Find<StoreMenuController>();
        return page && page->GetCellsCount() > 1;
    };
    const Wait waits[] = {
        {"the store after signing in", [] {}, [&] { return hasStore() || See("ObjWaiting", "StoreMenu"); }, hasStore},
        {"the league's table",
         [&] {
             WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
             Tap("Leagues");
         },
         [&] {
             const bool isComplete = Run.Machine->LeagueModule().CurrentLeagueRatingUpdated.Get();
             return !See("ObjWaiting", "LeagueMenu") == isComplete;
         },
         [&] { return !See("ObjWaiting", "LeagueMenu"); }},
        {"a box that was opened on the way to a match, while older lists of boxes are on their way",
         [&] {
             GoHome();
             GiveBoxes(4);
             Arrive();
             Tap("OpenBtn", "Slot0");
             Tap("BtnPlay", "MainMenu");
         },
         [&] {
             return See<ChestMMCell>("Slot0")->CurrentState() == ChestStatesMM::Empty
                 && !IsOpen<BaseAlertWindowController>(); // The slots are not full.
         },
         [&] { return IsOpen<ChestOpenWindowController>() && !Run.Machine->NetworkLayer().IsAwaitingAnswer(); }},
        {"two pieces of gear, one after the other",
         [&] {
             GoHome();
             Tap("Arsenal");
             Equip("gloves_2", /*isBall=*/false);
             Equip("shoes_2", /*isBall=*/false);
         },
         [&] { return IsEquipped("shoes_2") || IsOpen<ArsenalItemController>(); },
         [&] { return IsEquipped("gloves_2") && IsEquipped("shoes_2") && !IsOpen<ArsenalItemController>(); }},
        {"gear that the server refuses",
         [&] {
             Server.SetGameFaults({.FailingRequest = "ArsenalPresetRequest"});
             Equip("gloves_1", /*isBall=*/false);
         },
         [&] { return IsEquipped("gloves_2"); }, &IsOpen<InfoPopupController>},
        {"two pieces of gear, and the way out of the menu",
         [&] {
             Server.SetGameFaults({});
             Equip("gloves_1", /*isBall=*/false);
             Equip("shoes_1", /*isBall=*/false);
             Arrive();
         },
         [] { return true; }, [&] { return IsEquipped("gloves_1") && IsEquipped("shoes_1"); }},
        {"two balls, one after the other",
         [&] {
             GoHome();
             Tap("Arsenal");
             PutIntoRack("power_1", "Card0");
             Tap("BtnClose", "ArsenalBallEquip");
             PutIntoRack("spin_1", "Card1");
         },
         [&] { return IsEquipped("spin_1") || IsOpen<ArsenalBallEquipController>(); },
         [&] { return IsEquipped("power_1") && IsEquipped("spin_1") && !IsOpen<ArsenalBallEquipController>(); }},
        {"boosters",
         [&] {
             OpenStore(Section::Consumables);
             Tap("BtnBuy", "Consumables");
             gold = Gold();
             Tap("BtnBuy", "ConsumableShopBuy");
         },
         [&] { return Gold() < gold || IsGray("BtnBuy", "ConsumableShopBuy"); }, [&] { return Gold() < gold; }},
        {"the treasury's gold",
         [&] {
             GoHome();
             OpenStore(Section::DonateDaily);
             gold = Gold();
             Tap("BtnCollect");
         },
         [&] { return Gold() > gold ? !See("ImgCellBadge") : IsGray("BtnCollect"); },
         &IsOpen<ChestOpenWindowController>},
        {"the treasury, which is seen again",
         [&] {
             GoHome();
             OpenStore(Section::DonateDaily);
         },
         [&] { return !See("ImgCellBadge"); }, [&] { return See("ObjDailyRewardCollected") != nullptr; }},
        {"a reward of the season",
         [&] {
             GoHome();
             Tap("Btn_Quest");
             Tap("BtnSeasonPassSection");
             Tap("BtnFreePrize");
         },
         [&] { return !Run.Machine->QuestModule().IsClaiming() || IsNowhereBright("CollectButton", "SeasonPassCell"); },
         &IsOpen<ChestOpenWindowController>},
        {"the free box",
         [&] {
             GoHome();
             Run.World.Step(4 * 3600.0f);
             GoHome();
             Arrive();
             Tap("OpenBtn", "FreeChest");
         },
         [&] { return IsNowhereBright("Free", "FreeChest"); }, &IsOpen<ChestOpenWindowController>},
        {"the wheel",
         [&] {
             GoHome();
             Tap("BtnWheel");
             Tap("BtnSpin");
         },
         [&] { return See<WheelOfFortune::WheelController>("Wheel")->TurnedAngle() > 0.0f; },
         &IsOpen<ChestOpenWindowController>},
        {"the way over the lava, which is left for a match",
         [&] {
             GoHome();
             Tap("BtnLavaEvent");
             Tap("BtnStart", "LavaEventStart");
             Tap("BtnClose", "LavaEventStart");
             Tap("BtnPlay", "MainMenu");
             Tap("Button", "BtnPlay");
         },
         [&] { return !IsOpen<LavaEventMainWindowController>(); },
         [&] { return Run.Machine->CurrentStateType() != CoreLoopState::MainMenu; }},
    };
    for (const auto& [name, touch, isRight, isOver] : waits) {
        SCOPED_TRACE(name);
        touch();
        int wrongFrames = 0;
        Finger.WaitFor(name, [&, &isRight = isRight, &isOver = isOver] {
            Finger.Wait(Player::FRAME);
            wrongFrames += !isRight();
            return isOver();
        });
        EXPECT_EQ(wrongFrames, 0);
    }
}
