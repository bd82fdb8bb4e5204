/*
 * Checks how a rectangle's size and place follow from its anchors, pivot, offsets and parent, and
 * how the same values come out of JSON. The first tests set values through the API and read back
 * areas; those on canvases use the screen of 1000 by 2000 or TestCamera as the outermost measure.
 * The last ones read short forms and templates, where a fault in the JSON ends up in the log.
 * Places count from the lower left, with y upward.
 */
#include "engine/ui/Rectangle.h"

#include "engine/picture/BaseCamera.h"
#include "engine/ui/Label.h"
#include "tests/engine/ui/UiTest.h"

using namespace Engine;

namespace {

/// A camera that looks along z from 10 m, at an area 1 m high and half as wide.
struct TestCamera final : BaseCamera {
    Vector3 WorldToScreenPoint(Vector3 place) const override
    {
        // Local x from -0.25 to 0.25 and y from -0.5 to 0.5 cover the screen: (0.25, -0.5) becomes
        // (1000, 0) on 1000 by 2000.
        const Vector3 local = Owner()->ToLocalPoint(place);
        return {(local.x * 2.0f + 0.5f) * Screen::Size().x, (local.y + 0.5f) * Screen::Size().y, local.z};
    }
    Ray ScreenPointToRay(Vector2 point) const override
    {
        // The reverse of WorldToScreenPoint: (1000, 0) gives (0.25, -0.5) again. The rays are all
        // parallel, so the distance of a plane does not change the size seen on it.
        const Vector3 local{(point.x / Screen::Size().x - 0.5f) * 0.5f, point.y / Screen::Size().y - 0.5f, 0.0f};
        return {Owner()->ToWorldPoint(local), Owner()->Forward()};
    }
};

} // namespace

TEST_F(UiTest, SizeAndPlaceFollowFromAnchorsPivotAndTheParent)
{
    struct Case {
        const char* Name;
        // The size is the parent's size times the span of the anchors, plus SizeDelta. For
        // "stretched one way" that is 400 * 0.5 + 6 = 206 by 0 + 50. Its pivot stands 3 to the
        // right of the lower left anchor at x = -100, hence -97.
        Vector2 AnchorMin, AnchorMax, Pivot, Position, SizeDelta;
        Rect Area; ///< The area in the rectangle's own space.
        Vector2 LocalPlace; ///< The place of the pivot, from the middle of the parent.
    };
    const Case cases[] = {
        {"in the middle", {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {10, 20}, {100, 50}, {-50, -25, 100, 50}, {10, 20}},
        {"in a corner", {1, 1}, {1, 1}, {1, 1}, {-5, -7}, {30, 40}, {-30, -40, 30, 40}, {195, 93}},
        {"stretched with edges", {0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-20, -10}, {-190, -95, 380, 190}, {0, 0}},
        {"stretched one way", {0.25f, 0}, {0.75f, 0}, {0, 0}, {3, 4}, {6, 50}, {0, 0, 206, 50}, {-97, -96}},
    };
    SceneObject& panel = *Make("Panel", {100, 300, 400, 200}).Owner();
    // Local positions count from the parent's pivot, so this makes LocalPlace count from the
    // middle.
    Rectangle::Of(panel).SetPivot({0.5f, 0.5f});
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        Rectangle& rectangle = Rectangle::Of(World.Create("Child", &panel));
        // The order of these calls does not matter, as no call makes up for a later one.
        rectangle.SetSizeDelta(c.SizeDelta);
        rectangle.SetAnchoredPosition(c.Position);
        rectangle.SetPivot(c.Pivot);
        rectangle.SetAnchorMax(c.AnchorMax);
        rectangle.SetAnchorMin(c.AnchorMin);
        EXPECT_EQ(rectangle.Area(), c.Area);
        EXPECT_EQ(static_cast<Vector2>(rectangle.Owner()->LocalPosition()), c.LocalPlace);
        // The setters for pivot and anchors came later and must have left this value as it was
        // written.
        EXPECT_EQ(rectangle.AnchoredPosition(), c.Position);
    }
}

TEST_F(UiTest, RectanglesFollowTheirObjectsAndTheOtherWayRound)
{
    SceneObject& panel = *Make("Panel", {0, 0, 400, 200}).Owner();
    Rectangle& child = Rectangle::Of(World.Create("Child", &panel));
    child.SetAnchors({0, 0}, {1, 0.5f});

    child.Owner()->SetLocalPosition({250, 80, 3});
    // The anchors span 400 by 100 with their middle at (200, 50), so (250, 80) is (50, 30) away
    // from it.
    EXPECT_EQ(child.AnchoredPosition(), (Vector2{50, 30}));
    Rectangle::Of(panel).SetSize({600, 400});
    // The child keeps its SizeDelta of 100 by 100: 600 + 100 and 400 * 0.5 + 100. Its place moves
    // with the middle of the anchors, now (300, 100), while z stays.
    EXPECT_EQ(child.Size(), (Vector2{700, 300}));
    EXPECT_EQ(child.Owner()->LocalPosition(), (Vector3{350, 130, 3}));

    child.SetOffsetMin({10, 20});
    child.SetOffsetMax({-30, -40});
    // SizeDelta is the upper offset less the lower one: -30 - 10 and -40 - 20.
    EXPECT_EQ(child.SizeDelta(), (Vector2{-40, -60}));
    EXPECT_EQ(child.WorldArea(), (Rect{10, 20, 560, 140}));

    // With another parent the child keeps either its place in the world or its values.
    SceneObject& other = *Make("Other", {100, 100, 50, 50}).Owner();
    const Vector3 place = child.Owner()->Position();
    // Without a second argument the place in the world is kept, so the anchored position has to
    // change instead.
    child.Owner()->SetParent(&other);
    EXPECT_EQ(child.Owner()->Position(), place);
    child.SetAnchoredPosition({1, 2});
    child.Owner()->SetParent(&panel, Keep::LocalPlacement);
    EXPECT_EQ(child.AnchoredPosition(), (Vector2{1, 2}));
}

TEST_F(UiTest, ObjectsThatWereNeverActiveHaveTheirPlace)
{
    SceneObject& panel = *Make("Panel", {0, 0, 400, 200}).Owner();
    // Switched off before the child exists, so the child is never active and its size cannot
    // depend on being activated.
    panel.SetActive(false);
    Rectangle& child = Rectangle::Of(World.Create("Child", &panel));
    child.Stretch();
    EXPECT_EQ(child.Size(), (Vector2{400, 200}));
    Rectangle::Of(panel).SetSize({500, 100});
    EXPECT_EQ(child.Size(), (Vector2{500, 100}));

    SceneObject& copy = Instantiate(panel, Root);
    EXPECT_EQ(Rectangle::Of(*copy.Children()[0]).Size(), (Vector2{500, 100}));
}

TEST_F(UiTest, ACanvasThatGoesBelowAnotherHasItsOwnSizeAgain)
{
    SceneObject& view = *World.Create<Canvas>("View").Owner();
    Rectangle& rectangle = Rectangle::Of(view);
    EXPECT_EQ(rectangle.Size(), (Vector2{1000, 2000}));
    for (const Keep keep : {Keep::WorldPlacement, Keep::LocalPlacement}) {
        view.SetParent(Root, keep);
        // Below another canvas it is an ordinary rectangle of 100 by 100 in the middle: 500 - 50
        // and 1000 - 50.
        EXPECT_EQ(rectangle.WorldArea(), (Rect{450, 950, 100, 100}));
        view.SetParent(nullptr, keep);
        EXPECT_EQ(rectangle.WorldArea(), (Rect{0, 0, 1000, 2000}));
    }
}

TEST_F(UiTest, CanvasesCoverTheScreenOrWhatTheirCameraSees)
{
    Frame();
    EXPECT_EQ(Rectangle::Of(*Root).WorldArea(), (Rect{0, 0, 1000, 2000}));

    auto& scaler = Root->AddBehaviour<CanvasScaler>();
    scaler.SetReferenceResolution({500, 500});
    // The scale follows the width here, 1000 / 500 = 2. With a match of 1 it follows the height,
    // 2000 / 500 = 4, which gives 250 by 500.
    EXPECT_EQ(Rectangle::Of(*Root).Size(), (Vector2{500, 1000}));
    scaler.SetMatch(1.0f);
    EXPECT_EQ(Rectangle::Of(*Root).Size(), (Vector2{250, 500}));

    SceneObject& eye = World.Create("Eye");
    eye.SetPosition({0, 5, 0});
    Canvas& canvas = *Root->FindBehaviour<Canvas>();
    canvas.SetPlaneDistance(10.0f);
    canvas.SetCamera(&eye.AddBehaviour<TestCamera>());
    EXPECT_EQ(Root->Position(), (Vector3{0, 5, 10}));
    EXPECT_EQ(Rectangle::Of(*Root).Size(), (Vector2{250, 500}));
    // The canvas keeps its 250 by 500 units but is scaled to the 0.5 by 1 m that the camera sees,
    // around the height of 5.
    EXPECT_EQ(Rectangle::Of(*Root).WorldArea(), (Rect{-0.25f, 4.5f, 0.5f, 1.0f}));

    const std::optional<Vector2> place = Rectangle::Of(*Root).FromScreen({1000, 0}, canvas.Camera());
    ASSERT_TRUE(place);
    // The lower right corner of the screen, measured from the middle of the canvas: half of 250
    // and half of 500.
    EXPECT_NEAR(place->x, 125, 0.01f);
    EXPECT_NEAR(place->y, -250, 0.01f);
}

TEST_F(UiTest, ShortFormsPlaceRectangles)
{
    const struct {
        const char* Written;
        // The list is left, top, width, height, so y = 2000 - 40 - 110 = 1850. Fill runs left,
        // top, right, bottom. A negative Right or Top reaches beyond the edge: 1000 + 20 - 100 =
        // 920. Without an edge the rectangle is centred, and X and Y move it from there.
        Rect Placed; ///< The area on the screen of 1000 by 2000, from its lower left corner.
    } cases[] = {
        {"[24, 40, 300, 110]", {24, 1850, 300, 110}},
        {R"({"Fill": 0})", {0, 0, 1000, 2000}},
        {R"({"Fill": [10, 20, 30, 40]})", {10, 40, 960, 1940}},
        {R"({"Left": 24, "Right": 26, "Top": 20, "Height": 100})", {24, 1880, 950, 100}},
        {R"({"Right": -20, "Top": -30, "Width": 100, "Height": 100, "Pivot": [0, 1]})", {920, 1930, 100, 100}},
        {R"({"Bottom": 40, "Width": 600, "Height": 124})", {200, 40, 600, 124}},
        {R"({"X": 100, "Y": -100, "Width": 200, "Height": 200})", {500, 800, 200, 200}},
        {R"({"AnchorMin": [0, 0], "AnchorMax": [0, 0], "SizeDelta": [10, 10]})", {-5, -5, 10, 10}},
    };
    for (const auto& [written, placed] : cases) {
        SCOPED_TRACE(written);
        const Engine::Rectangle& made = Rectangle::Of(Read(std::string(R"({"Rectangle": )") + written + "}"));
        EXPECT_EQ(made.WorldArea(), placed);
    }

    // A change of one side of a template's rectangle leaves the other sides alone.
    Files.Files["row"] = R"({"Rectangle": {"Left": 0, "Right": 0, "Top": 0, "Height": 50}})";
    const SceneObject& row = Read(R"({"Template": "row", "Rectangle": {"Height": 80}})");
    // The width still comes from the template's Left and Right, and only the height is replaced.
    EXPECT_EQ(Rectangle::Find(const_cast<SceneObject&>(row))->Size(), (Vector2{1000, 80}));

    EXPECT_EQ(Read(R"({"Label": "SHOP"})").FindBehaviour<Label>()->Text(), "SHOP");
    // The message is evaluated only when the check fails, so Logged[0] is read only if there is an
    // entry. Starting from an empty log lets the count below stand for the two faulty rectangles
    // alone.
    EXPECT_TRUE(Logged.empty()) << Logged[0];
    Read(R"({"Name": "Bad", "Rectangle": "Left"})");
    Read(R"({"Name": "Bad", "Rectangle": {"Left": "wide"}})");
    EXPECT_EQ(Logged.size(), 2u);
}

TEST_F(UiTest, ATemplatesOtherPivotLeavesItsChildrenInTheirPlace)
{
    Files.Files["panel"] = R"({"Name": "Panel", "Rectangle": {"SizeDelta": [200, 100]},
        "Children": [{"Rectangle": [10, 20, 30, 40]}]})";
    Files.Files["window"] = R"({"Rectangle": {"Fill": 0}, "Children": [
        {"Template": "panel", "Rectangle": {"AnchorMin": [0, 0], "AnchorMax": [0, 0], "Pivot": [0, 0]}}]})";
    SceneObject& panel = *Instantiate(*World.Content().LoadTemplate("window"), Root).FindChild("Panel");
    EXPECT_EQ(Rectangle::Of(panel).WorldArea(), (Rect{0, 0, 200, 100}));
    // In the 100 high panel the child stands at y = 100 - 20 - 40 = 40. Had it kept the local
    // place worked out for a pivot in the middle, its corner would now be at (-90, -10).
    EXPECT_EQ(Rectangle::Of(*panel.Children()[0]).WorldArea(), (Rect{10, 40, 30, 40}));
}
