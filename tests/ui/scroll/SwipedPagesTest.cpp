/*
 * Swipes through five pages with simulated touches and checks where they come to rest. The fixture
 * builds the pages from JSON on a screen 1000 units wide and starts the control on page 2. Frames
 * moves the world and the control on together, and Swipe and Lift go through it. Results come from
 * Ended, which collects the page indices that the control announces, and from the places of the
 * Roots on the screen. Swipe leaves the finger down, so Lift has to come before the next touch.
 */
#include <memory>

#include "engine/scene/ObjectFile.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "foundation/Director.h"
#include "tests/ui/UiKitTest.h"
#include "ui/scroll/UISwipedPage.h"
#include "ui/scroll/UISwipedPageControl.h"

using namespace UISystem;
using Engine::Input;
using Engine::Rectangle;
using Engine::Vector2;

namespace {

constexpr float FRAME = 1.0f / 60.0f;

/// Gives each test five pages as wide as the screen.
class SwipedPagesTest : public UiKitTest, public Engine::Object {
protected:
    SwipedPagesTest()
    {
        // Input is reached through static calls and outlives the fixture, so a touch left down
        // would carry over into the next test.
        Input::Reset();
        Engine::Screen::SetSize(1000, 2000);
        World.Step(FRAME);
        std::vector<Engine::Ref<UISwipedPage>> pages;
        for (int i = 0; i < 5; ++i) {
            Engine::SceneObject& object = *Engine::ReadObject(
                R"({"Rectangle": {"AnchorMin": [0, 0], "AnchorMax": [1, 1], "SizeDelta": [0, 0]},
                    "UIDragAreaView": {"AllowedDragDirection": "Horizontal"},
                    "UISwipedPage": {"DragAreaView": ".", "ScrolledRoot": "Root"},
                    "Children": [{"Name": "Root", "Rectangle": {"AnchorMin": [0, 0], "AnchorMax": [1, 1],
                                                                "SizeDelta": [0, 0]}}]})",
                "test", *Panel->Owner());
            pages.emplace_back(object.FindBehaviour<UISwipedPage>());
            Roots.push_back(Rectangle::Find(object.FindChild("Root")));
        }
        Control.OnPageAnimationEnded.Add([this](int page) { Ended.push_back(page); });
        Control.Setup(pages, 2);
        // Setup may announce a page by itself; these frames let it settle, and the clearing keeps
        // its index out of what a test compares.
        Frames(2);
        Ended.clear();
    }
    ~SwipedPagesTest() override { Input::Reset(); }

    void Frames(int count)
    {
        for (int i = 0; i < count; ++i) {
            World.Step(FRAME);
            Control.Update(FRAME);
        }
    }
    /// Swipes over a distance in page widths within a number of frames. The finger stays down.
    void Swipe(float progress, int frames)
    {
        // Starts near the edge that the finger moves away from, which leaves 950 units of room:
        // -0.6 goes from 950 to 350.
        const Vector2 start{progress > 0.0f ? 50.0f : 950.0f, 1000.0f};
        Input::BeginTouch(1, start);
        Frames(1);
        for (int i = 1; i <= frames; ++i) {
            Input::MoveTouch(
                1, start + Vector2{1000.0f * progress * static_cast<float>(i) / static_cast<float>(frames), 0.0f});
            Frames(1);
        }
    }
    void Lift()
    {
        Input::EndTouch(1);
        Frames(1);
    }
    /// Gives the page's distance from the screen's left edge, in page widths.
    float PlaceOf(size_t page) const { return Roots[page]->WorldArea().x / 1000.0f; }

    UISwipedPageControl Control;
    std::vector<Rectangle*> Roots;
    std::vector<int> Ended;
};

TEST_F(SwipedPagesTest, GoOnToTheNextPageOrBack)
{
    struct Case {
        const char* Name;
        int From;
        float Progress;
        int Frames;
        float Seen; ///< The place of the page that the swipe comes from.
        int To;
    };
    // The first two go equally far, at 0.4 and 2.4 pages a second, so speed alone makes the
    // difference. Beyond the first or last page the row follows at three tenths of the finger's
    // way: 0.5 gives 0.15 and 0.8 gives 0.24, and even a fast swipe ends where it began.
    for (const auto& [name, from, progress, frames, seen, to] : {
             Case{"slow and short", 2, -0.4f, 60, -0.4f, 2},
             Case{"short but fast", 2, -0.4f, 10, -0.4f, 3},
             Case{"slow and far", 2, 0.6f, 60, 0.6f, 1},
             Case{"beyond the first", 0, 0.5f, 60, 0.15f, 0},
             Case{"beyond the first, fast", 0, 0.8f, 5, 0.24f, 0},
             Case{"beyond the last, fast", 4, -0.8f, 5, -0.24f, 4},
         }) {
        SCOPED_TRACE(name);
        Control.ScrollToPageIndex(from);
        Frames(60);
        Ended.clear();
        Swipe(progress, frames);
        EXPECT_NEAR(PlaceOf(static_cast<size_t>(from)), seen, 0.01f) << "but for what a finger may stray";
        Lift();
        Frames(60);
        EXPECT_EQ(Ended, std::vector{to});
        EXPECT_NEAR(PlaceOf(static_cast<size_t>(to)), 0.0f, 0.001f);
        EXPECT_NEAR(PlaceOf(0), static_cast<float>(-to), 0.001f);
    }
}

TEST_F(SwipedPagesTest, GoWhereTheFingerWentAtLast)
{
    // The finger goes far to the next page, and then quickly back.
    Swipe(-0.6f, 10);
    // Goes from 350 back to 550, at 3 pages a second. The finger still ends 0.4 of a page left of
    // its start, but the last direction decides, and page 2 stays.
    for (int i = 1; i <= 4; ++i) {
        Input::MoveTouch(1, {350.0f + 50.0f * static_cast<float>(i), 1000.0f});
        Frames(1);
    }
    Lift();
    Frames(60);
    EXPECT_EQ(Ended, std::vector{2});

    // The finger moves slowly, and then with a flick.
    Ended.clear();
    Swipe(-0.1f, 60);
    // Goes on from 850 to 690, at 2.4 pages a second. The whole way is just 0.26 of a page, and
    // the slow first second must not drag the speed down.
    for (int i = 1; i <= 4; ++i) {
        Input::MoveTouch(1, {850.0f - 40.0f * static_cast<float>(i), 1000.0f});
        Frames(1);
    }
    Lift();
    Frames(60);
    EXPECT_EQ(Ended, std::vector{3});
}

TEST_F(SwipedPagesTest, GoOnWithAFlickThatLastsAFrameOrTwo)
{
    Engine::ReadObject(R"({"Rectangle": {"Width": 300, "Height": 300},
                           "UIDragAreaView": {"AllowedDragDirection": "Vertical"}})",
                       "test", *Roots[2]->Owner());
    for (const float x : {900.0f, 500.0f}) // The swipes begin beside a list and on it.
        for (const int framesBefore : {0, 1}) {
            SCOPED_TRACE(x);
            Control.ScrollToPageIndex(2);
            Frames(60);
            Input::BeginTouch(1, {x, 1000.0f});
            // With 0 no frame runs here, so touch, move and lift all fall into the single frame in
            // Lift. With 1 the touch has a frame for itself and the other two share the next.
            Frames(framesBefore);
            Input::MoveTouch(1, {x - 300.0f, 1000.0f});
            Lift();
            Frames(60);
            EXPECT_EQ(Control.CurrentPageIndex(), 3);
        }
}

TEST_F(SwipedPagesTest, NeverLeaveTheFirstAndTheLast)
{
    // A page that is far away can tell of a drag longer than all pages.
    UISwipedPage& page = *Roots[0]->Owner()->Parent()->FindBehaviour<UISwipedPage>();
    for (const auto& [progress, last] : {std::pair{-7.3f, 4}, std::pair{9.0f, 0}}) {
        // Raises the page's events by hand, since a finger on a screen one page wide cannot travel
        // 7.3 pages. The control has to hold the result within 0 to 4.
        page.OnMoveStarted.Raise();
        page.OnMoved.Raise(progress);
        page.OnMoveEnded.Raise(progress, progress);
        Frames(120);
        EXPECT_EQ(Control.CurrentPageIndex(), last);
        EXPECT_NEAR(PlaceOf(static_cast<size_t>(last)), 0.0f, 0.001f);
    }
    Control.ScrollToPageIndex(17);
    Frames(120);
    EXPECT_EQ(Control.CurrentPageIndex(), 4);
}

TEST_F(SwipedPagesTest, ATabIsAsFastAsItIsFarAndAFingerTakesOver)
{
    Control.ScrollToPageIndex(4);
    Frames(1);
    // For two pages the row sets off at about 8.57 page widths a second, which is 0.143 widths in
    // one frame.
    EXPECT_NEAR(PlaceOf(2), -8.571429f / 60.0f, 0.001f);
    Frames(6);
    const float place = PlaceOf(2);
    // The finger lands soon after the scrolling began. Swipe takes two frames, one to touch and
    // one to move, and in them the page may go at most 0.3 widths further left.
    Swipe(0.1f, 1);
    EXPECT_GT(PlaceOf(2), place - 0.3f);
    Lift();
    Control.LockPageControl();
    Frames(60);
    // Asks for the page instead of assuming one, as the short swipe broke into the scrolling.
    const int page = Control.CurrentPageIndex();
    Swipe(0.5f, 5);
    EXPECT_NEAR(PlaceOf(static_cast<size_t>(page)), 0.0f, 0.001f) << "locked";
    Lift();
}

TEST_F(SwipedPagesTest, StayInTheirPlacesOnAScreenThatGetsWiderOrNarrower)
{
    Control.ScrollToPageIndex(3);
    Frames(60);
    for (const int width : {1600, 700}) {
        Engine::Screen::SetSize(width, 2000);
        Frames(1);
        // Measures in units, because PlaceOf counts on a width of 1000. At 1600 page 0 belongs at
        // -4800 and page 4 at 1600.
        for (int page = 0; page < 5; ++page)
            EXPECT_NEAR(Roots[static_cast<size_t>(page)]->WorldArea().x, static_cast<float>((page - 3) * width), 0.1f);
    }
}

TEST_F(SwipedPagesTest, APageThatIsClosedUnderTheFingerDoesNotHoldTheOthers)
{
    Swipe(-0.3f, 10);
    // Closes the page in the middle of the drag; no lift follows, so the control has to get free
    // without one.
    Roots[2]->Owner()->Parent()->SetActive(false);
    Frames(60);
    Control.ScrollToPageIndex(0);
    Frames(60);
    EXPECT_EQ(Control.CurrentPageIndex(), 0);
}

TEST_F(SwipedPagesTest, FollowAFingerThatSlipsOntoWhatLiesOverThem)
{
    Engine::ReadObject(R"({"Rectangle": {"Left": 0, "Right": 0, "Bottom": 0, "Height": 200}, "Image": {}})", "test",
                       *Panel->Owner());
    Input::BeginTouch(1, {900, 250});
    Frames(1);
    // The image covers the lowest 200 units. The finger sinks from 250 to 150 and reaches its edge
    // at the fifth move, yet the page has to follow the full 600 units.
    for (int i = 1; i <= 10; ++i) {
        Input::MoveTouch(1, {900.0f - 60.0f * static_cast<float>(i), 250.0f - 10.0f * static_cast<float>(i)});
        Frames(1);
    }
    EXPECT_NEAR(PlaceOf(2), -0.6f, 0.02f);
    Lift();
    Frames(60);
    EXPECT_EQ(Ended, std::vector{3});
}

TEST_F(SwipedPagesTest, AreSwipedThroughAListThatStandsOnThem)
{
    Engine::SceneObject& list = *Engine::ReadObject(
        R"({"Rectangle": {"AnchorMin": [0, 0], "AnchorMax": [1, 1], "SizeDelta": [0, 0]},
            "UIDragAreaView": {"AllowedDragDirection": "Vertical"}})",
        "test", *Roots[2]->Owner());
    int drags = 0;
    list.FindBehaviour<UIDragAreaView>()->DragEvent.Add([&](Engine::PointerEvent&) { ++drags; });
    Swipe(-0.6f, 20);
    EXPECT_EQ(drags, 0);
    EXPECT_NEAR(PlaceOf(2), -0.6f, 0.02f);
    Lift();
    Frames(60);
    EXPECT_EQ(Ended, std::vector{3});

    Control.ScrollToPageIndex(2);
    Frames(60);
    Input::BeginTouch(1, {500, 500});
    Frames(1);
    // 5 units sideways against 100 along the list: now the list gets the drag and the page does
    // not move.
    Input::MoveTouch(1, {505, 600});
    Frames(1);
    Lift();
    EXPECT_EQ(drags, 1);
    EXPECT_NEAR(PlaceOf(2), 0.0f, 0.001f);
}

} // namespace
