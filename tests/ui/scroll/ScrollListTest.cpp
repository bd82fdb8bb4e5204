#include "ui/scroll/UIDynamicScrollView.h"

#include <cmath>
#include <map>

#include "engine/base/Random.h"
#include "engine/scene/ObjectFile.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "tests/ui/UiKitTest.h"
#include "ui/scroll/UIDynamicGridView.h"

using namespace UISystem;
using Engine::Input;
using Engine::Rectangle;
using Engine::Ref;
using Engine::SceneObject;
using Engine::Vector2;

namespace {

constexpr float FRAME = 1.0f / 60.0f;

/// Gives each test a list of 1000 by 1000 in the lower half of the screen, a pixel a unit, and feeds it rows of 100.
class ScrollListTest : public UiKitTest,
                       public Engine::Object,
                       public IScrollViewDataSource,
                       public IScrollViewDelegate {
protected:
    ScrollListTest()
    {
        Input::Reset();
        Engine::Screen::SetSize(1000, 2000);
        World.Step(FRAME);
    }
    ~ScrollListTest() override { Input::Reset(); }

    template <class List = UIDynamicScrollView>
    void Open(std::string_view className, const std::string& fields = {})
    {
        SceneObject& object = *Engine::ReadObject(
            Engine::Format(R"({"Name": "List", "Rectangle": {"AnchorMin": [0, 0], "AnchorMax": [0, 0], "Pivot": [0, 0],
                               "AnchoredPosition": [0, 0], "SizeDelta": [1000, 1000]},
                               "{0}": {"CellPrefabs": [{"Key": "row", "PrefabPath": "row"}]{1}}})",
                           className, fields),
            "test", *Panel->Owner());
        List_ = object.FindBehaviour<UIDynamicScrollView>();
        ASSERT_TRUE(List_);
        List_->SetPool(Pool);
        List_->OnScrollStop.Add([this] { ++Stops; });
        List_->Setup(*this, *this);
        List_->ResetScroll();
    }

    /// Gives the cell's lower left corner, seen from that of the list.
    Vector2 CornerOf(int index) const
    {
        const UIScrollViewCell* cell = List_->GetCellForIndex(index);
        EXPECT_TRUE(cell) << index;
        return cell ? Rectangle::Of(*cell->Owner()).WorldArea().Min() : Vector2{-1e6f, -1e6f};
    }
    /// Gives how far a list that runs down is scrolled.
    float Scrolled() const { return CornerOf(List_->Index()).y - 900.0f + static_cast<float>(List_->Index()) * 100.0f; }

    void Frames(int count, float seconds = FRAME)
    {
        for (int i = 0; i < count; ++i)
            World.Step(seconds);
    }
    /// Drags with a finger that moves on by `step` in each frame.
    void Drag(Vector2 from, Vector2 step, int frames)
    {
        Input::BeginTouch(1, from);
        Frames(1);
        for (int i = 1; i <= frames; ++i) {
            Input::MoveTouch(1, from + step * static_cast<float>(i));
            Frames(1);
        }
    }
    void Lift()
    {
        Input::EndTouch(1);
        Frames(1);
    }

    int GetCellsCount() override { return Count; }
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override { Shown[&cell] = index; }
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell& /*cell*/, int /*index*/, Vector2 /*parent*/) override
    {
        return RowSize;
    }
    void CellWillDraw(UIScrollViewCell& cell) override
    {
        cell.Handlers.Add(cell.OnVisibilityChanged, [this](UIScrollViewCell&) { ++Heard; });
    }
    void TableReloaded() override { ++Reloads; }

    /// Makes rows with a button, and counts them.
    struct RowPool final : Engine::Object, IScrollViewPool {
        SceneObject* Spawn(std::string_view /*path*/) override
        {
            if (!Free.empty()) {
                SceneObject* object = Free.back();
                Free.pop_back();
                return object;
            }
            ++Made;
            auto& cell = Engine::World::Current().Create<UIScrollViewCell>("Row");
            Rectangle::Of(*cell.Owner()).SetSizeDelta({1000.0f, 100.0f});
            cell.Owner()->AddBehaviour<Engine::Graphic>();
            cell.Owner()->AddBehaviour<Engine::Button>().Clicked.Add([this] { ++Clicks; });
            cell.Owner()->SetActive(false);
            return cell.Owner();
        }
        void Despawn(SceneObject* object) override
        {
            object->SetActive(false);
            object->SetParent(nullptr, Engine::Keep::LocalPlacement);
            Free.push_back(object);
        }
        std::vector<SceneObject*> Free;
        int Made = 0;
        int Clicks = 0;
    };

    RowPool Pool;
    UIDynamicScrollView* List_ = nullptr;
    int Count = 100;
    std::optional<Vector2> RowSize;
    std::map<const UIScrollViewCell*, int> Shown;
    int Heard = 0; ///< The events that came from cells.
    int Reloads = 0;
    int Stops = 0;
};

TEST_F(ScrollListTest, HoldsNoMoreRowsThanTheScreenAndAFewBeyondIt)
{
    Count = 10'000;
    Open("UIDynamicScrollView");
    for (int index : {0, 5'000, 9'999, 3}) {
        List_->ScrollToIndex(index, false);
        for (int i = List_->Index(); List_->GetCellForIndex(i); ++i)
            EXPECT_EQ(Shown[List_->GetCellForIndex(i)], i);
    }
    Drag({500, 100}, {0, 80}, 10);
    Lift();
    Frames(200);
    EXPECT_LE(Pool.Made, 10 + 2 * 2 + 1);
    EXPECT_GT(List_->Index(), 5);
}

TEST_F(ScrollListTest, HearsOnlyOfCellsThatAreInIt)
{
    Open("UIDynamicScrollView");
    const auto turnVisible = [](SceneObject& row) {
        auto& cell = *row.FindBehaviour<UIScrollViewCell>();
        cell.SetVisible(!cell.IsVisible());
    };
    Heard = 0;
    turnVisible(*List_->GetCellForIndex(0)->Owner());
    EXPECT_EQ(Heard, 1);
    List_->Clear();
    Heard = 0;
    ASSERT_FALSE(Pool.Free.empty());
    for (SceneObject* row : Pool.Free)
        turnVisible(*row);
    EXPECT_EQ(Heard, 0);
}

TEST_F(ScrollListTest, PutsACellAtTheBeginningAndNeverLeavesItsEnds)
{
    struct Case {
        const char* Name;
        int Count;
        int Index;
        float Offset;
        float Scrolled;
    };
    for (const auto& [name, count, index, offset, scrolled] : {
             Case{"a row", 100, 3, 0.0f, 330.0f + 20.0f},
             Case{"with an offset down", 100, 5, -150.0f, 550.0f + 20.0f - 150.0f},
             Case{"with an offset up", 100, 5, 30.0f, 550.0f + 20.0f + 30.0f},
             Case{"the first, with the padding", 100, 0, 0.0f, 0.0f},
             Case{"one of the last", 100, 98, 0.0f, 20.0f + 100 * 110.0f - 10.0f + 40.0f - 1000.0f},
             Case{"beyond the last", 100, 500, 0.0f, 20.0f + 100 * 110.0f - 10.0f + 40.0f - 1000.0f},
             Case{"in a short list", 4, 3, 0.0f, 0.0f},
         }) {
        SCOPED_TRACE(name);
        Count = count;
        Open("UIDynamicScrollView", R"(, "Spacing": 10, "LeftTopPadding": [0, 20], "RightBottomPadding": [0, 40])");
        Reloads = 0;
        List_->ScrollToIndexWithOffset(index, {0.0f, offset}, false);
        EXPECT_EQ(Reloads, 1);
        const int head = List_->Index();
        EXPECT_NEAR(CornerOf(head).y, 900.0f - 20.0f - static_cast<float>(head) * 110.0f + scrolled, 0.01f);
        List_->Owner()->DestroyNow();
    }
}

TEST_F(ScrollListTest, AnAnimatedScrollSlowsDownAndEndsOnItsRow)
{
    struct Case {
        int Index;
        int Frames;
    };
    for (const auto& [index, frames] : {Case{10, 20}, Case{1, 9}}) {
        Open("UIDynamicScrollView");
        Stops = 0;
        List_->ScrollToIndex(index, true);
        Frames(frames - 1);
        EXPECT_EQ(Stops, 0) << index;
        Frames(3);
        EXPECT_EQ(Stops, 1) << index;
        EXPECT_NEAR(Scrolled(), static_cast<float>(index) * 100.0f, 0.01f);
        List_->Owner()->DestroyNow();
    }
}

TEST_F(ScrollListTest, FollowsTheFingerAndRollsOut)
{
    Open("UIDynamicScrollView");
    Drag({500, 200}, {0, 20}, 10);
    EXPECT_NEAR(Scrolled(), 200.0f, 0.5f);
    Lift();
    EXPECT_NEAR(Scrolled(), 200.0f + 20.0f * 0.91652f, 0.5f) << "8.35 % slower each frame";
    Frames(100);
    EXPECT_EQ(Stops, 1);
    EXPECT_GT(Scrolled(), 350.0f);

    // The finger trembles as it leaves the screen.
    List_->ScrollToIndex(0, false);
    Drag({500, 200}, {0, 40}, 10);
    Input::MoveTouch(1, {500, 590});
    Frames(1);
    Lift();
    Frames(100);
    EXPECT_GT(Scrolled(), 600.0f);

    // A finger that stood still before it is lifted lets the list lie.
    const float before = Scrolled();
    Drag({500, 200}, {0, 20}, 10);
    Frames(6);
    Lift();
    Frames(100);
    EXPECT_NEAR(Scrolled(), before + 200.0f, 0.5f);
}

TEST_F(ScrollListTest, RollsAsFarInFramesOfAnyLength)
{
    std::vector<float> places;
    for (const float seconds : {1.0f / 120.0f, FRAME, 1.0f / 20.0f, 1.0f}) {
        Open("UIDynamicScrollView");
        Drag({500, 100}, {0, 50}, 10);
        Input::EndTouch(1);
        for (float time = 0.0f; time < 2.0f; time += seconds)
            World.Step(seconds);
        places.push_back(Scrolled());
        List_->Owner()->DestroyNow();
    }
    for (const float place : places)
        EXPECT_NEAR(place, places[1], 20.0f);
}

TEST_F(ScrollListTest, GivesWayBeyondItsEndsAndComesBack)
{
    Open("UIDynamicScrollView");
    Drag({500, 900}, {0, -40}, 20);
    EXPECT_LT(Scrolled(), -300.0f);
    EXPECT_GT(Scrolled(), -450.0f);
    Frames(6);
    Lift();
    Frames(14);
    EXPECT_NEAR(Scrolled(), 0.0f, 0.01f);
    EXPECT_EQ(Stops, 1);
    List_->Owner()->DestroyNow();

    Open("UIDynamicScrollView", R"(, "Elasticity": 0)");
    Stops = 0;
    Drag({500, 900}, {0, -40}, 20);
    EXPECT_NEAR(Scrolled(), 0.0f, 0.01f);
    List_->ScrollToIndex(3, false);
    Lift();
    Frames(1);
    EXPECT_NEAR(Scrolled(), 300.0f, 0.01f) << "whoever scrolls it takes it from the finger";
}

TEST_F(ScrollListTest, ATouchStopsItAndPressesNothing)
{
    Open("UIDynamicScrollView", R"(, "INERTIA_SPEED_THRESHOLD_SQR": 1)"); // The game's lists have this threshold.
    const auto tap = [&] {
        Input::BeginTouch(1, {500, 500});
        Frames(1);
        Input::MoveTouch(1, {503, 504});
        Frames(1);
        Lift();
    };
    tap();
    EXPECT_EQ(Pool.Clicks, 1);
    EXPECT_NEAR(Scrolled(), 0.0f, 0.01f) << "a tap is no drag";

    Drag({500, 100}, {0, 50}, 10);
    Lift();
    Frames(3);
    Input::BeginTouch(1, {500, 500});
    Frames(1);
    const float stopped = Scrolled();
    EXPECT_EQ(Stops, 1);
    Frames(2);
    Lift();
    EXPECT_EQ(Scrolled(), stopped);
    EXPECT_EQ(Pool.Clicks, 1);
    tap();
    EXPECT_EQ(Pool.Clicks, 2);

    Drag({500, 100}, {0, 50}, 5);
    Input::BeginTouch(2, {200, 600});
    Frames(1);
    Input::EndTouch(2);
    Frames(1);
    EXPECT_EQ(Pool.Clicks, 2) << "a palm while it is dragged";
    Lift();

    Drag({500, 100}, {0, 50}, 5);
    Lift();
    float before = Scrolled();
    for (Frames(1); std::abs(Scrolled() - before) > 2.5f; Frames(1))
        before = Scrolled();
    EXPECT_NE(Scrolled(), before);
    tap();
    EXPECT_EQ(Pool.Clicks, 3) << "it seemed to stand";
}

TEST_F(ScrollListTest, IsDraggedByAStripThatStandsOnIt)
{
    Open("UIDynamicScrollView");
    SceneObject& strip = *Engine::ReadObject(
        R"({"Rectangle": {"Fill": 0}, "Image": {}, "UIDragAreaView": {"AllowedDragDirection": "Horizontal"},
            "ScrollView": {"Horizontal": true, "Vertical": false, "Content": "Content"},
            "Children": [{"Name": "Content", "Rectangle": [0, 0, 3000, 100]}]})",
        "test", *List_->GetCellForIndex(5)->Owner());
    const Rectangle& content = *Rectangle::Find(*strip.FindChild("Content"));
    Drag({500, 450}, {3, 30}, 5);
    EXPECT_GT(Scrolled(), 100.0f);
    Lift();
    List_->ScrollToIndex(0, false);

    const float before = content.WorldArea().x;
    Drag({500, 450}, {-30, 3}, 5);
    EXPECT_LT(content.WorldArea().x, before - 100.0f);
    EXPECT_NEAR(Scrolled(), 0.0f, 0.01f);
    Lift();
}

TEST_F(ScrollListTest, ItsBarTakesItFromItsOwnMotion)
{
    Open("UIDynamicScrollView", R"(, "VerticalScrollBar": "Bar"},
                                    "Children": [{"Name": "Bar", "ScrollBar": {}}], "CanvasGroup": {)");
    List_->ScrollToIndex(90, true);
    Frames(2);
    auto& bar = *List_->Owner()->FindChild("Bar")->FindBehaviour<Engine::ScrollBar>();
    bar.SetValue(0.5f);
    Frames(5);
    EXPECT_NEAR(Scrolled(), 4500.0f, 0.5f);
    List_->ResetScroll();
    EXPECT_EQ(bar.Changed.Count(), 1U);
}

TEST_F(ScrollListTest, StaysWhereItIsWhenItsSizeChanges)
{
    Open("UIDynamicScrollView");
    List_->ScrollToIndex(40, false);
    Rectangle::Of(*List_->Owner()).SetSizeDelta({1000.0f, 600.0f});
    EXPECT_NEAR(CornerOf(40).y, 500.0f, 0.01f);
    EXPECT_FALSE(List_->GetCellForIndex(50));
}

TEST_F(ScrollListTest, RowsComeAndGoUnderTheFinger)
{
    Open("UIDynamicScrollView");
    List_->ScrollToIndex(40, false);
    Drag({500, 300}, {0, 25}, 5);
    Count = 60;
    List_->ReloadLayout();
    EXPECT_NEAR(Scrolled(), 4125.0f, 0.5f);
    for (int i = 1; i <= 5; ++i) {
        Input::MoveTouch(1, {500.0f, 425.0f + 25.0f * static_cast<float>(i)});
        Frames(1);
    }
    EXPECT_NEAR(Scrolled(), 4250.0f, 0.5f) << "still in its hold";
    Lift();
    Count = 20;
    List_->ReloadData();
    Frames(100);
    EXPECT_NEAR(Scrolled(), 1000.0f, 0.01f) << "the end came nearer as it rolled";
    Count = 0;
    List_->ReloadLayout();
    Frames(1);
    EXPECT_EQ(List_->Index(), -1);
    Count = 20;
    List_->ReloadLayout();
    EXPECT_NEAR(Scrolled(), 0.0f, 0.01f);
}

TEST_F(ScrollListTest, RestsWithinItsEndsWhateverFingersAndDataDo)
{
    Open("UIDynamicScrollView", R"(, "Spacing": 10, "LeftTopPadding": [0, 20])");
    Engine::Random random(5);
    for (int round = 0; round < 300; ++round) {
        SCOPED_TRACE(round);
        for (int i = random.Between(1, 12); i > 0; --i) {
            const int finger = random.Between(1, 2);
            const Vector2 place{random.Range(0.0f, 1000.0f), random.Range(-200.0f, 1200.0f)};
            switch (random.Below(14)) {
            case 0:
                List_->ScrollToIndex(random.Between(-3, 200), random.Below(2) == 0);
                break;
            case 1:
                Count = random.Below(4) == 0 ? 0 : random.Between(1, 150);
                List_->ReloadData();
                break;
            case 2:
                ++Count;
                List_->InsertCell(random.Below(Count));
                break;
            case 3:
                Rectangle::Of(*List_->Owner()).SetSizeDelta({1000.0f, random.Range(300.0f, 1200.0f)});
                break;
            case 4:
                List_->Owner()->SetActive(random.Below(3) != 0);
                break;
            case 5:
                Input::CancelTouch(finger);
                break;
            case 6:
            case 7:
                Input::EndTouch(finger);
                break;
            case 8:
            case 9:
                Input::BeginTouch(finger, place);
                break;
            default:
                Input::MoveTouch(finger, place);
            }
            Frames(random.Between(0, 5), random.Range(0.001f, 0.1f));
        }
        Input::EndTouch(1);
        Input::EndTouch(2);
        List_->Owner()->SetActive(true);
        Frames(200);

        const float height = Rectangle::Of(*List_->Owner()).Height();
        const float length = 20.0f + static_cast<float>(Count) * 110.0f - 10.0f;
        if (Count == 0) {
            ASSERT_EQ(List_->Index(), -1);
            continue;
        }
        const int head = List_->Index();
        const float scrolled = CornerOf(head).y + 100.0f - height + 20.0f + static_cast<float>(head) * 110.0f;
        ASSERT_GE(scrolled, -0.1f);
        ASSERT_LE(scrolled, std::max(length - height, 0.0f) + 0.1f);
        const int firstSeen = static_cast<int>((scrolled - 20.0f) / 110.0f);
        for (int i = firstSeen; i < Count && static_cast<float>(i) * 110.0f + 20.0f < scrolled + height; ++i) {
            ASSERT_TRUE(List_->GetCellForIndex(i)) << i;
            ASSERT_EQ(Shown[List_->GetCellForIndex(i)], i);
        }
    }
    EXPECT_LE(Pool.Made, 20);
}

TEST_F(ScrollListTest, ComesBackToWhereItStood)
{
    Open("UIDynamicScrollView", R"(, "Spacing": 10)");
    List_->ScrollToIndexWithOffset(40, {0.0f, 37.0f}, false);
    const float place = CornerOf(40).y;
    const auto state = List_->GetScrollState();
    List_->ResetScroll();
    List_->ApplyScrollState(state);
    EXPECT_NEAR(CornerOf(40).y, place, 0.01f);
}

TEST_F(ScrollListTest, ANewCellPushesItselfIntoTheBeginning)
{
    Open("UIDynamicScrollView");
    Count = 101;
    List_->InsertCell(0);
    EXPECT_NEAR(CornerOf(1).y, 900.0f, 0.01f) << "nothing jumps";
    Frames(100);
    EXPECT_NEAR(CornerOf(0).y, 900.0f, 0.01f);

    List_->ScrollToIndex(50, false);
    Count = 102;
    List_->InsertCell(3);
    Frames(10);
    EXPECT_NEAR(CornerOf(51).y, 900.0f, 0.01f);
}

/// Gives each test pages 600 wide, 100 apart, of which the first rests at 200.
class PagesTest : public ScrollListTest {
protected:
    struct Page final : UIScrollViewCell {
        void UpdatePageProgress(float progress) override { Progress = progress; }
        float Progress = 100.0f;
    };
    struct PagePool final : Engine::Object, IScrollViewPool {
        SceneObject* Spawn(std::string_view /*path*/) override
        {
            auto& cell = Engine::World::Current().Create<Page>("Page");
            Rectangle::Of(*cell.Owner()).SetSizeDelta({600.0f, 900.0f});
            cell.Owner()->SetActive(false);
            return cell.Owner();
        }
        void Despawn(SceneObject* object) override { object->Destroy(); }
    };

    PagesTest()
    {
        Open("UIDynamicScrollView", R"(, "Spacing": 100, "CellSnapping": true, "LeftTopPadding": [30, 0],
                                        "ScrollHorizontalDirection": "LeftToRight", "ScrollVerticalDirection": "None")");
        List_->SetPool(Pages);
        List_->ResetScroll();
    }

    PagePool Pages;
};

TEST_F(PagesTest, RestInTheMiddleAndKnowHowFarTheyAreFromIt)
{
    const auto progress = [&](int index) { return static_cast<Page*>(List_->GetCellForIndex(index))->Progress; };
    EXPECT_NEAR(CornerOf(0).x, 200.0f, 0.01f);
    EXPECT_NEAR(progress(0), 0.0f, 0.001f);
    EXPECT_NEAR(progress(1), 1.0f, 0.001f);

    Drag({700, 500}, {-40, 0}, 10);
    EXPECT_EQ(List_->CurrentPageIndex(), 1);
    Frames(6);
    Lift();
    Frames(20);
    EXPECT_NEAR(CornerOf(1).x, 200.0f, 0.01f);
    EXPECT_NEAR(progress(0), -1.0f, 0.001f);
    List_->ScrollToIndex(99, false);
    EXPECT_NEAR(CornerOf(99).x, 200.0f, 0.01f);
    EXPECT_EQ(List_->CurrentPageIndex(), 99);
}

TEST_F(PagesTest, GoOnWithAFlickAndBackWithoutOne)
{
    struct Case {
        const char* Name;
        float Step; ///< The way of the finger in each of five frames.
        int Page;
    };
    for (const auto& [name, step, page] : {
             Case{"slow", -5.0f, 5},
             Case{"a flick", -15.0f, 6},
             Case{"a flick back", 15.0f, 4},
             Case{"a throw", -90.0f, 7},
         }) {
        SCOPED_TRACE(name);
        List_->ScrollToIndex(5, false);
        Stops = 0;
        Drag({500, 500}, {step, 0}, 5);
        const float speed = CornerOf(5).x;
        Lift();
        EXPECT_NEAR(CornerOf(5).x - speed, step, std::abs(step) * 0.5f + 5.0f) << "as fast as the finger";
        Frames(15);
        EXPECT_NEAR(CornerOf(page).x, 200.0f, 0.01f);
        EXPECT_EQ(Stops, 1);
    }
}

TEST_F(PagesTest, StandBetweenTwoPlacesOnlyWhileTheyAreHeld)
{
    Drag({800, 500}, {-30, 0}, 5);
    Lift();
    Frames(4);
    Input::BeginTouch(1, {500, 500});
    Frames(1);
    const float held = CornerOf(0).x;
    Frames(30);
    EXPECT_EQ(CornerOf(0).x, held);
    EXPECT_LT(held, 100.0f);
    EXPECT_EQ(Stops, 0);
    Lift();
    Frames(15);
    EXPECT_NEAR(CornerOf(List_->CurrentPageIndex()).x, 200.0f, 0.01f);
    EXPECT_EQ(Stops, 1);
}

TEST_F(ScrollListTest, CellsRunEachWay)
{
    struct Case {
        const char* Fields;
        Vector2 First;
        Vector2 Step;
    };
    RowSize = Vector2{100.0f, 100.0f};
    for (const auto& [fields, first, step] : {
             Case{R"("ScrollVerticalDirection": "BottomToTop")", {0, 0}, {0, 100}},
             Case{R"("ScrollVerticalDirection": "None", "ScrollHorizontalDirection": "LeftToRight")",
                  {0, 450},
                  {100, 0}},
             Case{R"("ScrollVerticalDirection": "None", "ScrollHorizontalDirection": "RightToLeft")",
                  {0, 450},
                  {-100, 0}},
         }) {
        SCOPED_TRACE(fields);
        Open("UIDynamicScrollView", std::string(", \"IsCellDirectionInverted\": true, ") + fields);
        EXPECT_EQ(CornerOf(0), first);
        EXPECT_EQ(CornerOf(1) - CornerOf(0), step);
        EXPECT_EQ(Shown[List_->GetCellForIndex(0)], 99);
        List_->Owner()->DestroyNow();
    }
}

TEST_F(ScrollListTest, AGridFillsRowsAndShowsThemTogether)
{
    Count = 42;
    RowSize = Vector2{200.0f, 100.0f};
    Open<UIDynamicGridView>("UIDynamicGridView", R"(, "GridSize": 4, "Spacing": 10)");
    const Vector2 first = CornerOf(0);
    EXPECT_EQ(CornerOf(1) - first, (Vector2{210.0f, 0.0f}));
    EXPECT_EQ(CornerOf(6) - first, (Vector2{420.0f, -110.0f}));
    List_->ScrollToIndex(5, false);
    EXPECT_NEAR(CornerOf(4).y, first.y, 0.01f);
    EXPECT_NEAR(CornerOf(7).y, first.y, 0.01f);
    List_->ScrollToIndex(41, false);
    EXPECT_EQ(List_->Index() % 4, 0);
    EXPECT_NEAR(CornerOf(41).y, 0.0f, 0.01f);
}

TEST_F(ScrollListTest, OutlivesTheScreenThatFedIt)
{
    struct Source final : Engine::Object, IScrollViewDataSource {
        int GetCellsCount() override { return 5; }
        void UpdateCellAtIndex(UIScrollViewCell& /*cell*/, int /*index*/) override { }
    };
    Open("UIDynamicScrollView");
    {
        Source source;
        List_->Setup(nullptr, source);
        List_->ResetScroll();
        EXPECT_TRUE(List_->GetCellForIndex(4));
    }
    List_->Owner()->SetActive(false);
    List_->Owner()->SetActive(true);
    EXPECT_FALSE(List_->GetCellForIndex(0));
}

} // namespace
