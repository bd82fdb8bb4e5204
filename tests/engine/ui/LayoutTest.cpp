/*
 * Builds small panels from JSON, lets their layouts arrange them and compares the places and sizes
 * with numbers worked out by hand. Arranging happens within Frame or at once in
 * Layout::RebuildNow, so a test makes a change, runs one of the two and then measures. PlaceOf
 * counts y upward, so what hangs from the top of a panel has the greater y.
 */
#include "engine/ui/Layout.h"

#include "engine/ui/Label.h"
#include "tests/engine/ui/UiTest.h"

using namespace Engine;

namespace {

/// Measures itself when its layout is complete, and counts how often that was.
struct Follower final : Behaviour, ILayoutListener {
    int Times = 0;
    float Width = 0.0f;
    void OnLayoutDone() override
    {
        ++Times;
        // Read inside the callback, so a call made before the width was settled would leave a
        // wrong value here.
        Width = Rectangle::Of(*Owner()).Width();
    }
};

/// Gives the object's lower left corner, seen from that of its parent, and its size.
Rect PlaceOf(SceneObject& object)
{
    const Rectangle& rectangle = Rectangle::Of(object);
    const Vector2 corner = static_cast<Vector2>(object.LocalPosition()) + rectangle.Area().Min();
    // Both corners are measured from the parent's pivot, so their difference depends on neither
    // pivot.
    const Vector2 start = corner - rectangle.Parent()->Area().Min();
    return {start.x, start.y, rectangle.Width(), rectangle.Height()};
}

} // namespace

TEST_F(UiTest, LinesShareTheRoom)
{
    struct Case {
        const char* Name;
        const char* Layout;
        float Width;
        // With 310 of width and a spacing of 10 the first child gets its preferred 100 and the
        // second 310 - 100 - 10 = 200. Heights hang from the top edge: 100 - 60 gives y = 40.
        // Padding runs left, bottom, right, top, so "edges" leaves 200 - 5 - 7 - 100 = 88 for the
        // second child.
        std::vector<Rect> Places;
    };
    // The row has two children: one of 50 that prefers 100, and one that takes what is left.
    const Case cases[] = {
        {"what all prefer", R"({"HorizontalLayout": {"Spacing": 10}})", 310, {{0, 40, 100, 60}, {110, 80, 200, 20}}},
        {"too little room", R"({"HorizontalLayout": {}})", 75, {{0, 40, 75, 60}, {75, 80, 0, 20}}},
        {"edges", R"({"HorizontalLayout": {"Padding": [5, 6, 7, 8]}})", 200, {{5, 32, 100, 60}, {105, 72, 88, 20}}},
        {"turned round", R"({"HorizontalLayout": {"Reversed": true}})", 200, {{100, 40, 100, 60}, {0, 80, 100, 20}}},
        {"a column", R"({"VerticalLayout": {}})", 200, {{0, 40, 100, 60}, {0, 20, 200, 20}}},
        {"own sizes",
         R"({"HorizontalLayout": {"SetsWidth": false, "SetsHeight": false, "Alignment": [1, 0]}})",
         300,
         {{200, 0, 50, 30}, {250, 0, 50, 30}}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        SceneObject& panel = Read(c.Layout);
        Rectangle::Of(panel).SetSize({c.Width, 100});
        const auto add = [&](Vector2 min, Vector2 preferred, Vector2 flexible) -> SceneObject& {
            auto& element = World.Create<LayoutElement>("Item", &panel);
            element.SetMinSize(min);
            element.SetPreferredSize(preferred);
            element.SetFlexibleSize(flexible);
            // This size shows only in "own sizes", where the layout sets neither width nor height.
            Rectangle::Of(*element.Owner()).SetSize({50, 30});
            return *element.Owner();
        };
        SceneObject& first = add({50, 20}, {100, 60}, {-1, -1});
        SceneObject& second = add({-1, -1}, {-1, 20}, {1, -1});
        // Neither the inactive child nor the ignored one may take room or spacing: 100 + 10 + 200
        // already fills the 310 of the first case.
        SceneObject& off = add({10, 10}, {10, 10}, {-1, -1});
        off.SetActive(false);
        add({10, 10}, {10, 10}, {-1, -1}).FindBehaviour<LayoutElement>()->SetIgnored(true);
        Frame();
        EXPECT_EQ(PlaceOf(first), c.Places[0]);
        EXPECT_EQ(PlaceOf(second), c.Places[1]);
    }
}

TEST_F(UiTest, GridsFillRows)
{
    SceneObject& panel = Read(R"({"GridLayout": {"CellSize": [40, 30], "Spacing": [5, 10]}, "ContentFitter": {}})");
    // Three cells need 3 * 40 + 2 * 5 = 130 of the 135, and a fourth would need 175. Five cells
    // make two rows, so the fitter raises the height from 10 to 2 * 30 + 10 = 70.
    Rectangle::Of(panel).SetSize({135, 10});
    for (int i = 0; i < 5; ++i)
        Rectangle::Of(World.Create("Cell", &panel));
    Frame();
    EXPECT_EQ(Rectangle::Of(panel).Height(), 70) << "three a row, two rows";
    EXPECT_EQ(PlaceOf(*panel.Children()[2]), (Rect{90, 40, 40, 30}));
    EXPECT_EQ(PlaceOf(*panel.Children()[3]), (Rect{0, 0, 40, 30}));
}

TEST_F(UiTest, APanelFitsTheTextInIt)
{
    SceneObject& panel = Read(R"({
        "VerticalLayout": {"Padding": [10, 10, 10, 10]}, "ContentFitter": {}, "Children": [
            {"Name": "Title", "Label": {"Text": "A title", "FontSize": 40}},
            {"Name": "Row", "HorizontalLayout": {}, "Children": [{"Name": "Text", "Label": {"FontSize": 20}}]}]})");
    Rectangle::Of(panel).SetSize({300, 0});
    Follower& follower = panel.Children()[1]->AddBehaviour<Follower>();
    auto& label = *panel.Children()[1]->Children()[0]->FindBehaviour<Label>();
    Frame();
    // The label in the row is still empty, yet must count as one line, since "Short" has to give
    // the same height at the end.
    const float oneLine = Rectangle::Of(panel).Height();
    label.SetText("So many words that they cannot all stand in one line of this panel");
    Frame();
    const float lines = std::round((Rectangle::Of(panel).Height() - oneLine) / label.TextSize(1000).y) + 1;
    EXPECT_GE(lines, 2);
    EXPECT_EQ(label.Rectangle().Height(), label.TextSize(280).y);
    // One call for each of the two frames, although the height of the text depends on a width that
    // the same layout settles.
    EXPECT_EQ(follower.Times, 2);
    EXPECT_EQ(follower.Width, 280);

    label.SetText("Short");
    Layout::RebuildNow(panel);
    EXPECT_EQ(Rectangle::Of(panel).Height(), oneLine) << "inside the call";
}

TEST_F(UiTest, LayoutsFollowTheirChildren)
{
    SceneObject& panel = Read(R"({"VerticalLayout": {"SetsHeight": false}})");
    Rectangle::Of(panel).SetSize({100, 500});
    std::vector<SceneObject*> items;
    for (int i = 0; i < 3; ++i)
        items.push_back(Rectangle::Of(World.Create("Item", &panel)).Owner());
    const auto tops = [&] {
        Frame();
        std::vector<float> found;
        for (SceneObject* item : items)
            found.push_back(500 - PlaceOf(*item).Max().y);
        return found;
    };
    EXPECT_EQ(tops(), (std::vector<float>{0, 100, 200}));
    items[0]->MakeLastSibling();
    EXPECT_EQ(tops(), (std::vector<float>{200, 0, 100}));
    items[1]->SetActive(false);
    // The inactive item keeps its last top of 0 while the other two close up. The answers stand in
    // the order of items, not of the siblings.
    EXPECT_EQ(tops(), (std::vector<float>{100, 0, 0}));

    const int64_t layouts = UserInterface::Current().Work().Layouts;
    World.Create("Elsewhere");
    Frame(3);
    EXPECT_EQ(UserInterface::Current().Work().Layouts, layouts);
}

TEST_F(UiTest, FittersKeepProportions)
{
    SceneObject& panel = *Make("Panel", {0, 0, 400, 200}).Owner();
    // Aspect is width over height. Inside 400 by 200 the height is the limit, 200 * 1.5 = 300;
    // around it the width is, because 300 would not cover 400. HeightFromWidth keeps the item's
    // own width of 100.
    for (const auto& [mode, size] :
         std::vector<std::pair<std::string, Vector2>>{{"InsideParent", {300, 200}},
                                                      {"AroundParent", {400, 400 / 1.5f}},
                                                      {"HeightFromWidth", {100, 100 / 1.5f}}}) {
        SCOPED_TRACE(mode);
        SceneObject& item = *ReadObject(R"({"AspectFitter": {"Aspect": 1.5, "Mode": ")" + mode + "\"}}", "test", panel);
        Frame();
        EXPECT_EQ(Rectangle::Of(item).Size(), size);
    }
}
