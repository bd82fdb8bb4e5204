/*
 * Scrolls the page's list and checks how far its head gives way. The fixture builds the page from
 * text, lets a frame pass and prepares the mover, which finds its partners by the paths written
 * beside it. Each case begins a drag, shifts the list's content, compares the progress and the
 * upper edges of the parts, then raises the scroll stop and follows the progress frame by frame.
 * Progress is the scrolled distance over the head's height of 200, and stays at 1 beyond that.
 */
#include "screens/arsenal/ArsenalScrollTabMover.h"

#include "engine/scene/ObjectFile.h"
#include "engine/ui/Rectangle.h"
#include "screens/arsenal/RegisterArsenal.h"
#include "tests/ui/UiKitTest.h"
#include "ui/scroll/UIScrollView.h"

using namespace UISystem;
using Engine::Rectangle;

namespace {

/// Gives each test a page 1000 high, whose head is 200 high and ends where the list begins.
class ArsenalScrollTabMoverTest : public UiKitTest {
protected:
    ArsenalScrollTabMoverTest()
    {
        // The classes have to be registered before the text is read, as it names its behaviours by
        // class.
        RegisterArsenal(World.Classes());
        Page = Engine::ReadObject(R"({
            "Name": "Page", "Rectangle": {"Width": 1000, "Height": 1000}, "Children": [
                {"Name": "Head", "Rectangle": [0, 300, 1000, 200],
                 "ArsenalScrollTabMover": {
                     "ScrollContent": "../List/Content", "ScrollBack": "../Back", "Tabs": "../Tabs",
                     "Scroll": "../List", "DragArea": "../List", "EquipRateHolder": "../EquipRate"}},
                {"Name": "EquipRate", "Rectangle": [100, 130, 800, 80]},
                {"Name": "Back", "Rectangle": {"Left": 0, "Right": 0, "Top": 400, "Bottom": 0}},
                {"Name": "Tabs", "Rectangle": [0, 400, 1000, 100]},
                {"Name": "List", "Rectangle": {"Left": 0, "Right": 0, "Top": 500, "Bottom": 0}, "UIScrollView": {}}]})",
                                  "Page", *Panel->Owner());
        Head = Page->FindChild("Head")->FindBehaviour<ArsenalScrollTabMover>();
        List = Page->FindChild("List")->FindBehaviour<UIScrollView>();
        World.Step(0.02f);
        Head->Prepare();
    }
    /// Gives the distance from the page's upper edge.
    float TopOf(const char* part) const
    {
        const Rectangle& rectangle = Rectangle::Of(*Page->FindChild(part));
        // World y grows upwards, so the part's upper edge is subtracted from the page's.
        return Rectangle::Of(*Page).WorldArea().Max().y - rectangle.WorldArea().Max().y;
    }
    void Scroll(float distance)
    {
        Rectangle& content = Rectangle::Of(*Page->FindChild("List/Content"));
        // A greater anchored y moves the content up: 40 takes its upper edge from 500 to 460.
        content.SetAnchoredY(content.AnchoredY() + distance);
        World.Step(0.02f);
    }

    Engine::SceneObject* Page;
    ArsenalScrollTabMover* Head;
    UIScrollView* List;
};

} // namespace

TEST_F(ArsenalScrollTabMoverTest, GivesWayToTheListAndNeverRestsHalfWay)
{
    struct Case {
        float Scrolled, Progress;
        std::vector<float> Snap; ///< The progress frame by frame, once the list stands.
    };
    // The snaps fit a step of 0.4 of the way left, but at least 0.05: 0.5 goes to 0.3, 0.18 and
    // 0.108, then by 0.05 to 0.058 and 0.008, and ends at 0. From 0.9 the way leads to 1.
    const Case cases[] = {
        {0.0f, 0.0f, {0.0f}},
        {40.0f, 0.2f, {0.12f, 0.07f, 0.02f, 0.0f}},
        {100.0f, 0.5f, {0.3f, 0.18f, 0.108f, 0.058f, 0.008f, 0.0f}},
        {180.0f, 0.9f, {0.95f, 1.0f, 1.0f}},
        {700.0f, 1.0f, {1.0f}},
    };
    for (const auto& [scrolled, progress, snap] : cases) {
        SCOPED_TRACE(scrolled);
        Engine::PointerEvent event;
        Page->FindChild("List")->FindBehaviour<UIDragAreaView>()->BeginDragEvent.Raise(event);
        Scroll(scrolled);
        EXPECT_NEAR(Head->MoveProgress(), progress, 0.001f);
        EXPECT_NEAR(TopOf("Tabs"), 400.0f - 200.0f * progress, 0.1f);
        EXPECT_NEAR(TopOf("Back"), 400.0f - 200.0f * progress, 0.1f);
        EXPECT_NEAR(TopOf("EquipRate"), 130.0f - 15.0f * progress, 0.1f);
        EXPECT_NEAR(TopOf("List/Content"), 500.0f - scrolled, 0.1f) << "it stays under the finger";
        List->OnScrollStop.Raise();
        for (const float step : snap) {
            World.Step(0.02f);
            EXPECT_NEAR(Head->MoveProgress(), step, 0.001f);
        }
        // The content goes back before the mover is prepared again, so that the next case starts
        // from an unscrolled list.
        Rectangle::Of(*Page->FindChild("List/Content")).SetAnchoredY(0.0f);
        Head->Prepare();
    }
}
