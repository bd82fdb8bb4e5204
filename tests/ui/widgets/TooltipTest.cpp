/*
 * Checks where a tooltip puts its panel and what opens and closes it. The first test moves one
 * anchor about a screen of 1000 x 2000 and compares the tooltip's tip, panel and arrow after a
 * frame of layout. The second taps a button and asks the WindowsPool whether a TooltipController
 * is active.
 */
#include "engine/scene/ObjectFile.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Input.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Screen.h"
#include "tests/ui/UiKitTest.h"
#include "ui/widgets/TooltipButton.h"
#include "ui/widgets/TooltipWindow.h"
#include "ui/windows/WindowsPool.h"

using namespace UISystem;
using Engine::Input;
using Engine::Rectangle;
using Engine::Vector2;
using Side = TooltipPositionSide;

namespace {

class TooltipTest : public UiKitTest {
protected:
    TooltipTest()
    {
        Input::Reset();
        Engine::Screen::SetSize(1000, 2000);
        World.Step(0.02f);
    }
};

TEST_F(TooltipTest, KeepsItsPanelOnTheScreen)
{
    Engine::SceneObject& object = *Engine::ReadObject(
        R"({"Name": "Tooltip", "Rectangle": {"SizeDelta": [0, 0]}, "TooltipPosition": {}, "Children": [
            {"Name": "Arrow", "Rectangle": {"Pivot": [0.5, 1], "SizeDelta": [60, 40]}},
            {"Name": "Panel", "VerticalLayout": {}, "ContentFitter": {}, "Children": [
                {"Name": "Text", "Rectangle": {}, "LayoutElement": {"PreferredSize": [100, 200]}}]}]})",
        "test", *Panel->Owner());
    const Rectangle& arrow = *Rectangle::Find(object.FindChild("Arrow"));
    const Rectangle& panel = *Rectangle::Find(object.FindChild("Panel"));
    Rectangle& anchor = Rectangle::Of(World.Create("Anchor", Panel->Owner()));

    // The anchor has 100 x 100 units, on a screen whose middle is the origin.
    struct {
        const char* Name;
        Vector2 Anchor;
        Side Preferred;
        float Width;
        // Tip counts from the middle of the screen, Panel from the tip to the panel's centre.
        // Below the anchor that is 40 for the arrow and half of the height of 200, so -140; to the
        // right, 40 and half the width, so 290 at a width of 500.
        Vector2 Tip, Panel;
        // The turn follows the side where the panel ends up: 0 below, 90 to the right, 180 above,
        // 270 to the left.
        float ArrowDegrees;
    } cases[] = {
        {"below", {0, 0}, Side::Bottom, 500, {0, -28}, {0, -140}, 0},
        {"no room below", {0, -900}, Side::Bottom, 500, {0, -872}, {0, 140}, 180},
        {"no room above", {0, 900}, Side::Top, 300, {-28, 900}, {-190, -22}, 270},
        {"at the left edge", {-480, 0}, Side::Bottom, 500, {-428, -28}, {200, -140}, 0},
        {"at the right edge", {480, 0}, Side::Top, 500, {428, 28}, {-200, 140}, 180},
        {"no room to the left", {-300, 0}, Side::Left, 500, {-272, 0}, {290, 0}, 90},
        {"too wide for the screen", {0, 0}, Side::Top, 980, {0, 0}, {0, 140}, 180},
    };
    // Where it fits, the panel keeps 22 units from the screen's edge: at the left edge its centre
    // is at -428 + 200 = -228, and half of 500 further left is -478. Where the preferred side has
    // no room another is taken: below an anchor at -900 the panel would reach -1168.
    for (const auto& [name, place, preferred, width, tip, panelPlace, degrees] : cases) {
        SCOPED_TRACE(name);
        anchor.SetAnchoredPosition(place);
        object.FindBehaviour<TooltipPosition>()->SetAnchorAndWidth(&anchor, width, preferred, nullptr);
        World.Step(0.02f);
        EXPECT_EQ(panel.Size(), (Vector2{width, 200.0f}));
        const Vector2 foundTip = Rectangle::Of(object).AnchoredPosition();
        EXPECT_NEAR(foundTip.x, tip.x, 0.01f);
        EXPECT_NEAR(foundTip.y, tip.y, 0.01f);
        EXPECT_NEAR(panel.AnchoredPosition().x, panelPlace.x, 0.01f);
        EXPECT_NEAR(panel.AnchoredPosition().y, panelPlace.y, 0.01f);
        EXPECT_NEAR(arrow.Owner()->LocalRotation().Euler().z, degrees, 0.01f);
    }
}

TEST_F(TooltipTest, OpensOnATapAndClosesWithTheNextTouch)
{
    Files.Files["UIDataCollector"] =
        R"({"Pathes": [{"Type": "TooltipController", "Path": "Assets/TooltipView.prefab"}]})";
    Files.Files["Assets/TooltipView.prefab"] = R"({"Name": "TooltipView", "Canvas": {}, "TooltipView": {}})";
    const auto makeButton = [this](float y) {
        Engine::SceneObject& object = World.Create("Hint", Panel->Owner());
        object.AddBehaviour<Engine::Graphic>();
        Rectangle::Of(object).SetAnchoredPosition({0.0f, y});
        auto& button = object.AddBehaviour<TooltipButton>();
        button.Title = "Rating";
        return &button;
    };
    TooltipButton* button = makeButton(0.0f);
    TooltipButton* other = makeButton(500.0f);
    World.Step(0.02f);
    const auto touch = [this](Vector2 place) {
        Input::BeginTouch(1, place);
        World.Step(0.02f);
        Input::EndTouch(1);
        World.Step(0.02f);
    };
    const auto isOpen = [] { return WindowsPool::Instance().GetActiveController<TooltipController>() != nullptr; };

    // The first button is in the middle of the screen; the other is 500 units off and is not hit.
    touch({500.0f, 1000.0f});
    World.Step(0.3f);
    EXPECT_TRUE(isOpen());
    touch({10.0f, 10.0f});
    // The two frames of the touch are not enough to close it; that happens within the next 0.2 s.
    EXPECT_TRUE(isOpen());
    World.Step(0.1f);
    World.Step(0.1f);
    EXPECT_FALSE(isOpen());

    touch({500.0f, 1000.0f});
    // Hiding a button closes the tooltip at once if that button opened it, and leaves it open
    // otherwise.
    other->Owner()->SetActive(false);
    EXPECT_TRUE(isOpen());
    button->Owner()->SetActive(false);
    EXPECT_FALSE(isOpen());
}

} // namespace
