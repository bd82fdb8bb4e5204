/*
 * Checks who may start practice in the window that offers a choice of pin layouts: a player who
 * can watch a video or one with the season pass. The tests shape the player through SetPlacement
 * or BuySeasonPass and the videos through Services.Ads, open the window with Show, then look at
 * the play button or press it. What the window starts is gathered in Started, which is compared
 * with the expected room and layout.
 */
#include "engine/ui/Label.h"
#include "model/match/PinLayouts.h"
#include "model/match/Rooms.h"
#include "model/season/SeasonPass.h"
#include "resources/ResourceSystem.h"
#include "screens/match/rooms/RegisterRooms.h"
#include "screens/match/rooms/SelectPinLayoutPopupController.h"
#include "tests/core/data/TestConfigs.h"
#include "tests/screens/match/MatchServices.h"
#include "tests/ui/UiKitTest.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using namespace UISystem;
using namespace Shared::Messages;
using Placements::Configs::PlacementId;

namespace {

// Room 4 is the one that Show sets up. Its first layout, classic, is what the window picks until
// another tab is pressed.
std::shared_ptr<Configs::RoomsConfig> TwoRacks()
{
    auto rooms = std::make_shared<Configs::RoomsConfig>();
    const auto room = std::make_shared<Configs::RoomGame>();
    room->RoomId = 4;
    for (const char* id : {"classic", "wall"}) {
        room->PinLayouts.push_back(std::make_shared<Configs::RoomPinLayout>());
        room->PinLayouts.back()->LayoutID = id;
    }
    rooms->RoomsGame = {room};
    return rooms;
}

class PinLayoutChoiceTest : public UiKitTest {
protected:
    PinLayoutChoiceTest()
    {
        ResourceSystem::Initialize("", /*reinit=*/true);
        RegisterRooms(World.Classes());
        Files.Files["Assets/Choice.prefab"] =
            R"({"Name": "SelectPinLayoutPopupView", "Canvas": {}, "SelectPinLayoutPopupView": {}})";
        Files.Files["UIDataCollector"] =
            R"({"Pathes": [{"Type": "SelectPinLayoutPopupController", "Path": "Assets/Choice.prefab"}]})";
        // Each start adds the room and the layout to the string: 4 and wall give 4wall, and a
        // second start would make it 4wall4wall.
        Window->OnPracticePlayClick.Add(
            [this](int32_t room, const Engine::Text& layout) { Started += std::to_string(room) + layout.Str(); });
    }

    void SetPlacement(int32_t showsLeft)
    {
        const auto placement = std::make_shared<Placements::Placement>();
        placement->Id = PlacementId::Practice;
        placement->ShowsLeft = showsLeft;
        const auto placements = std::make_shared<Models::PlayerSharedPlacements>();
        placements->Placements = {placement};
        Services.Player->UpdateComponents({placements});
    }
    void BuySeasonPass()
    {
        const auto line = std::make_shared<Models::PlayerSharedRewardLine>();
        line->CurrentSeason = std::make_shared<RewardLine::SeasonVersion>();
        line->CurrentSeason->PaidRewardLineUnlocked = true;
        Services.Player->UpdateComponents({line});
    }
    // The window is shown before Setup, and the view is taken last. The reference is good only as
    // long as the window keeps that view.
    SelectPinLayoutPopupView& Show()
    {
        WindowsPool::Instance().ShowWindow(Window, WindowLayer::High);
        Window->Setup(4);
        return *Window->LocalView();
    }

    // Members are built in this order. Window takes Services in its constructor, so it has to stay
    // below it.
    TestConfigs Configs{{TwoRacks()}};
    MatchServices Services;
    std::shared_ptr<SelectPinLayoutPopupController> Window = std::make_shared<SelectPinLayoutPopupController>(Services);
    std::string Started;
};

} // namespace

TEST_F(PinLayoutChoiceTest, WithoutPassOrVideoNobodyPractises)
{
    Services.Ads->IsOpen = false;
    // One show is left, yet no video can be had while the service is closed, so the button stays
    // off.
    SetPlacement(1);
    SelectPinLayoutPopupView& view = Show();
    EXPECT_FALSE(view._btnPlay->Enable());
    EXPECT_TRUE(view._objSeasonPassHolder->IsActiveSelf());

    Services.Ads->IsOpen = true;
    // The open window hears that a video has loaded and turns the button on without being shown
    // again.
    Services.Ads->AdForPlacementLoaded.Raise(PlacementId::Practice);
    EXPECT_TRUE(view._btnPlay->Enable());
    SetPlacement(0);
    EXPECT_FALSE(view._btnPlay->Enable()) << "all videos of the day were watched";
}

TEST_F(PinLayoutChoiceTest, AVideoOpensTheChosenRackOnce)
{
    SetPlacement(5);
    SelectPinLayoutPopupView& view = Show();
    EXPECT_EQ(view._pinLayoutTabHolder->SelectedPinLayoutId(), "classic");
    const auto tabs = view._pinLayoutTabHolder->Owner()->AllOnDescendants<SelectPinLayoutTab>();
    for (SelectPinLayoutTab* tab : tabs)
        if (tab->PinLayoutId() == "wall")
            Press(tab->Button());
    Press(*view._btnPlay);
    // The second press must start nothing more.
    Press(*view._btnPlay);
    EXPECT_EQ(Started, "4wall");
}

TEST_F(PinLayoutChoiceTest, ThePassNeedsNoVideo)
{
    Services.Ads->IsOpen = false;
    SelectPinLayoutPopupView& view = Show();
    BuySeasonPass(); // The season pass is bought while the window is open.
    EXPECT_FALSE(view._objSeasonPassHolder->IsActiveSelf());
    Press(*view._btnPlay);
    EXPECT_EQ(Started, "4classic");
    EXPECT_TRUE(Services.Ads->Payloads.empty());
}
