/*
 * Draws boxes, labels, masks and whole windows, then checks colours at single pixels and how many
 * pixels the graphics chip had to shade. Objects are read from JSON below one canvas, a frame is
 * drawn, and the picture is read back. The counting tests compare the work with the screen's area,
 * so that 1 means each pixel was shaded once. They are skipped, wholly or in part, where the
 * driver cannot count.
 */
#include "engine/ui/Box.h"

#include "engine/picture/Texture.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Mask.h"
#include "engine/ui/UserInterface.h"
#include "engine/view/SeenParts.h"
#include "tests/engine/view/ShadedPixels.h"
#include "tests/engine/view/ViewTest.h"

using namespace Engine;

/// Draws a screen with a tenth of the reference screen's size, so that a unit is a pixel.
struct BoxTest : PictureTest {
    SceneObject* Root = World.Create<Canvas>("Root").Owner();

    // Takes whole pixels counted from the upper left. Adding 0.5 aims at the pixel's middle, and y
    // is turned over because Of counts from the bottom.
    Color Pixel(int x, int y) const
    {
        return Of(*Display->Picture(),
                  {(static_cast<float>(x) + 0.5f) / SIZE, 1.0f - (static_cast<float>(y) + 0.5f) / SIZE});
    }
    SceneObject& Read(std::string_view json) { return *ReadObject(json, "test", *Root); }

    /// Gives how often the graphics chip works out a pixel.
    float Work()
    {
        // Without this frame the count could include work that is done just once.
        Frame(); // The first frame also brings everything to the card.
        return static_cast<float>(CountShadedPixels([this] { Frame(); })) / (SIZE * SIZE);
    }
};

TEST_F(BoxTest, ItsPartsLieWhereAStyleSheetPutsThem)
{
    // Both stops lie at 0.5, so red changes to blue at once in the middle. The inner shadow is
    // moved up by 20 and leaves a green lip at the bottom, and the outer one reaches 30 below the
    // box.
    Files.Files["look"] = R"({
        "Class": "BoxLook", "Colors": ["#FF0000", "#0000FF"], "Stops": [0.5, 0.5], "Radius": 40,
        "Shadows": [{"Y": -20, "Color": "#00FF00", "Inside": true}, {"Y": 30, "Color": "#FFFFFF"}]
    })";
    SceneObject& object = Read(R"({"Rectangle": {"SizeDelta": [100, 100]}, "Box": {"Look": "look"}})");
    Frame();
    // The box is 100 wide around pixel 100 and so covers 50 to 150 both ways. The lip then takes
    // 130 to 150 and the white shadow shows from 150 to 180, which makes 185 black. The corner
    // circle has its middle at 90, 90 and a radius of 40, and pixel 54, 54 is about 50 away from
    // it.
    const struct {
        const char* Name;
        int X, Y;
        const char* Seen;
    } places[] = {
        {"above the middle", 100, 60, "red"},
        {"below the middle", 100, 110, "blue"},
        {"the lip", 100, 140, "green"},
        {"the shadow below", 100, 170, "white"},
        {"the upper left corner", 54, 54, "black"},
        {"beside it", 45, 100, "black"},
        {"beyond the shadow", 100, 185, "black"},
    };
    for (const auto& [name, x, y, seen] : places) {
        SCOPED_TRACE(name);
        EXPECT_EQ(Word(Pixel(x, y)), seen);
    }

    // Values of the box itself come before those of the look. Colours are tinted and turned as a whole.
    Box& box = *object.FindBehaviour<Box>();
    // The style sets only radius and colours. The shadows still come from the look, and a radius
    // of zero counts as a set value that beats the look's 40.
    BoxStyle own;
    own.Radius = 0.0f;
    own.Colors = {Color::GREEN};
    box.SetStyle(own);
    HsvEffect& effect = object.AddBehaviour<HsvEffect>();
    effect.TargetColor = Color::GREEN;
    // A third of the colour circle turns green into blue.
    effect.Hue = 1.0f / 3.0f;
    Frame();
    // This pixel lies in the corner that the look's radius would cut off, so it shows the new
    // radius as well as the new colour.
    EXPECT_EQ(Word(Pixel(52, 52)), "blue");
    EXPECT_EQ(Word(Pixel(100, 140)), "blue") << "the lip too";
    box.SetColor(Color::BLACK);
    Frame();
    EXPECT_EQ(Word(Pixel(100, 100)), "black");
}

TEST_F(BoxTest, AMaskOfItsShapeHasItsRoundCorners)
{
    // A radius of 500 is far more than the box has room for, and the shape ends up as a circle of
    // radius 50. Pixel 60, 60 is about 56 from the middle, inside the square but outside the
    // circle. The red child reaches from 25 to 175, so black at 40, 100 is the mask's doing.
    Read(R"({
        "Rectangle": {"SizeDelta": [100, 100]}, "Box": {"Radius": 500}, "Mask": {"UsesShape": true, "ShowsShape": false},
        "Children": [{"Rectangle": {"SizeDelta": [150, 150]}, "Image": {"Color": "#FF0000"}}]
    })");
    Frame();
    EXPECT_EQ(Word(Pixel(100, 100)), "red");
    EXPECT_EQ(Word(Pixel(60, 60)), "black");
    EXPECT_EQ(Word(Pixel(40, 100)), "black");
}

TEST_F(BoxTest, AtRestItCostsNoWork)
{
    Read(R"({"Box": {"Colors": ["#FF0000"], "Radius": 10, "Shadows": [{"Blur": 20, "Color": "#00FF00"}]}})");
    Frame();
    // The first frame has to build the meshes. The count taken after it must stay the same through
    // a frame in which nothing changed.
    const auto before = UserInterface::Current().Work().Meshes;
    Frame();
    EXPECT_EQ(UserInterface::Current().Work().Meshes, before);
}

TEST_F(BoxTest, OnlyWhatIsSeenIsWorkedOut)
{
    // The limits below mean nothing without a count, so the whole test is skipped.
    if (!CanCountShadedPixels())
        GTEST_SKIP() << "this driver does not count";
    // All windows lie over an opaque backdrop. Edges take some pixels more.
    const struct {
        const char* Name;
        const char* Window;
        float Least, Most; ///< The limits of the work for a pixel.
    } cases[] = {
        {"nothing", "{}", 0.99f, 1.05f},
        {"a panel", R"({"Rectangle": {"SizeDelta": [160, 160]}, "Box": {"Radius": 10}})", 1.0f, 1.25f},
        {"a translucent one", R"({"Rectangle": {"SizeDelta": [160, 160]}, "Box": {"Colors": ["#FFFFFF80"]}})", 1.64f,
         1.85f},
        {"one that fades", R"({"Rectangle": {"SizeDelta": [160, 160]}, "Box": {}, "CanvasGroup": {"Alpha": 0.5}})",
         1.64f, 1.85f},
        {"a turned one", R"({"Rectangle": {"SizeDelta": [100, 100]}, "Box": {}, "Rotation": [0, 0, 45]})", 1.1f, 1.45f},
        {"a turned picture over all", R"({"Rectangle": {"SizeDelta": [160, 160]}, "Box": {}, "Rotation": [0, 0, 9],
             "Children": [{"Rectangle": {"SizeDelta": [500, 500]}, "Image": {}}]})",
         1.0f, 1.1f},
        {"an image that ends in nothing", R"({"Rectangle": {"SizeDelta": [160, 160]}, "Image": {}, "GradientEffect": {
                                              "Gradient": {"Colors": [["#FFF", 0]], "Alphas": [[1, 0], [0, 1]]}}})",
         1.63f, 1.85f},
        {"an image in nine parts", R"({"Rectangle": {"SizeDelta": [160, 160]}, "Image": {"Sprite": "frame",
                                        "Type": "Sliced"}})",
         1.0f, 1.3f},
        {"an outline", R"({"Rectangle": {"SizeDelta": [160, 160]}, "Box": {"Colors": ["#0000"], "LineWidth": 4}})",
         1.05f, 1.4f},
        {"a glow", R"({"Rectangle": {"SizeDelta": [200, 200]},
                       "Box": {"Fill": "Circle", "Colors": ["#FFF8", "#FFF0"], "Stops": [0, 0.35]}})",
         1.19f, 1.5f},
        {"a list that is cut off", R"({"Rectangle": {"SizeDelta": [100, 40]}, "Mask": {}, "Children": [
                                        {"Rectangle": {"SizeDelta": [100, 1000]}, "Box": {"Colors": ["#FFF8"]}}]})",
         1.1f, 1.25f},
        {"rays in a mask", R"({"Rectangle": {"SizeDelta": [100, 40]}, "Mask": {}, "Children": [
                                {"Rectangle": {"SizeDelta": [1000, 1000]}, "Sunburst": {}}]})",
         1.04f, 1.15f},
        {"rays behind a panel", R"({"Rectangle": {"SizeDelta": [1000, 1000]}, "Sunburst": {}, "Children": [
                                     {"Rectangle": {"SizeDelta": [160, 160]}, "Box": {}}]})",
         1.3f, 1.7f},
        {"a round shadow", R"({"Rectangle": {"SizeDelta": [60, 60]},
                               "Box": {"Radius": 30, "Shadows": [{"Blur": 70, "Color": "#F008"}]}})",
         1.7f, 2.0f},
        {"letters", R"({"Rectangle": {"SizeDelta": [200, 200]}, "Label": {"Text": "HHHH", "Size": 60}})", 1.2f, 1.37f},
        {"one whose middle others hide", R"({"Rectangle": {"SizeDelta": [160, 160]}, "Box": {"SeenRim": 10}})", 0.45f,
         0.95f},
        {"one whose material keeps it opaque", R"({"Rectangle": {"SizeDelta": [160, 160]}, "Box": {
                                                   "Material": {"Properties": [{"Name": "_KeepsOpacity"}]}}})",
         1.0f, 1.3f},
        {"a panel behind another",
         R"({"Rectangle": {"SizeDelta": [160, 160]}, "Box": {}, "Children": [{"Rectangle": {"Fill": 0}, "Box": {}}]})",
         1.0f, 1.45f},
    };
    // The part is larger than the picture's 16 by 16 pixels and fills it to the edges, so the
    // sliced image has no clear pixels that would let the backdrop through.
    Files.Files["frame"] = R"({"Border": [4, 4, 4, 4], "Texture": {"Class": "Painting", "Resolution": [16, 16],
                                                                   "Parts": [{"Size": [32, 32]}]}})";
    Root->FindBehaviour<Canvas>()->SetCamera(Eye);
    // This backdrop stays for the whole loop, and each window is read after it and so lies over
    // it.
    Read(R"({"Rectangle": {"Fill": 0}, "Box": {"Colors": ["#00F"]}})");
    for (const auto& [name, window, least, most] : cases) {
        SCOPED_TRACE(name);
        SceneObject& object = Read(window);
        const float pixels = Work();
        EXPECT_GE(pixels, least);
        EXPECT_LE(pixels, most);
        // The next window must be measured over the backdrop alone.
        object.DestroyNow();
    }
}

TEST(SeenParts, LeaveATextThatIsNotOfLettersWhole)
{
    // The mesh is marked as text but consists of a single triangle, so it cannot be taken apart
    // letter by letter. The answer then has to be to draw it whole.
    DrawMesh triangle;
    triangle.IsText = true;
    triangle.Texture = std::make_shared<Texture>(8, 8);
    triangle.Vertices = {{{-1.0f, -1.0f}, {}}, {{0.0f, 1.0f}, {}}, {{1.0f, -1.0f}, {}}};
    triangle.Indices = {0, 1, 2};
    constexpr Rect ALL{-1.0f, -1.0f, 2.0f, 2.0f};
    DrawItem item;
    item.Mesh = &triangle;
    SeenParts seen;
    seen.Begin({200.0f, 200.0f});
    EXPECT_EQ(seen.Look(item, Matrix(), ALL, ALL, /*mayHide=*/false), SeenParts::Answer::Whole);
}

TEST_F(BoxTest, ASharpShadowIsDrawnWithItsLetters)
{
    SceneObject& plain = Read(R"({"Label": {"Text": "I", "Size": 80, "Color": "#FF0000"}})");
    // There is no backdrop here, so the count is that of the letter alone and can serve as the
    // measure for the one with a shadow.
    const float work = CanCountShadedPixels() ? Work() : 0.0f;
    plain.DestroyNow();
    Read(R"({"Label": {"Text": "I", "Size": 80, "Color": "#FF0000", "Shadow": {"Y": 5, "Color": "#0000FF"}}})");
    if (CanCountShadedPixels()) {
        // Drawing the letter a second time for its shadow would roughly double the work. The limit
        // leaves room only for the strip by which the shadow sticks out.
        EXPECT_LT(Work(), 1.3f * work);
    }
    // Where the driver cannot count, Work was not called and this is the first frame with the new
    // label.
    Frame();
    std::string column; // The colours from above, without soft edges.
    // Goes down the middle column through the stem of the letter and notes a colour only when it
    // differs from the last one noted. Mixed colours at the edges match none of the three words
    // and drop out.
    for (int y = 0; y < SIZE; ++y)
        for (const char* word : {"black", "red", "blue"})
            if (Word(Pixel(SIZE / 2, y)) == word && !column.ends_with(word))
                column += std::string(" ") + word;
    EXPECT_EQ(column, " black red blue black");
}

TEST_F(BoxTest, APanelHidesTheRoomBehindIt)
{
    AddSquare({0.0f, 0.0f}, 20.0f, Color::GREEN);
    Camera& windows = AddCamera("Windows");
    // The second camera draws after the first. It sees no layers and clears only the depth, so the
    // room stays visible wherever the canvas leaves it free.
    windows.Order = 1.0f;
    windows.CullingMask = 0;
    windows.Clear = CameraClear::Depth;
    Root->FindBehaviour<Canvas>()->SetCamera(&windows);
    SceneObject& panel = Read(
        R"({"Rectangle": {"SizeDelta": [160, 160]}, "Box": {"Colors": ["#F00"], "Radius": 40}, "CanvasGroup": {}})");
    if (CanCountShadedPixels()) {
        // The panel covers 0.64 of the screen, so drawing the room behind it too would cost about
        // 1.64. At an alpha of 0.99 the room shows through and that full price is due.
        EXPECT_LT(Work(), 1.4f);
        panel.FindBehaviour<CanvasGroup>()->SetAlpha(0.99f);
        EXPECT_GT(Work(), 1.6f);
        panel.FindBehaviour<CanvasGroup>()->SetAlpha(1.0f);
    }
    // These places check that no more of the room is left out than the panel covers. It spans 20
    // to 180, and its upper left corner circle has its middle at 60, 60. Pixel 30, 30 is about 42
    // from there, beyond the radius of 40, and must show the room, while 36, 36 is about 33 away
    // and belongs to the panel.
    for (const auto& [x, y, seen] : {std::tuple{100, 100, "red"},
                                     {23, 100, "red"},
                                     {17, 100, "green"},
                                     {100, 183, "green"},
                                     {30, 30, "green"},
                                     {36, 36, "red"},
                                     {170, 170, "green"}}) {
        Frame();
        EXPECT_EQ(Word(Pixel(x, y)), seen) << x << ' ' << y;
    }
    panel.DestroyNow();
    // The two panels cover 20 to 80 and 120 to 180, with a gap between them. Together they take
    // 0.48 of the screen, so the work would be near 1.48 if neither hid the room.
    Read(R"({"Rectangle": {"SizeDelta": [60, 160], "AnchoredPosition": [-50, 0]}, "Box": {}})");
    Read(R"({"Rectangle": {"SizeDelta": [60, 160], "AnchoredPosition": [50, 0]}, "Box": {}})");
    if (CanCountShadedPixels()) {
        EXPECT_LT(Work(), 1.35f);
    }
}

TEST_F(BoxTest, AStackOfWindowsIsAsDarkAsOne)
{
    Root->FindBehaviour<Canvas>()->SetCamera(Eye);
    Read(R"({"Rectangle": {"Fill": 0}, "Image": {}})");
    // Opens a window with a half black veil over the whole screen and a small white square in the
    // middle, and gives its group so that the test can fade it.
    const auto open = [&] {
        return Read(R"({"Rectangle": {"Fill": 0}, "Box": {"Colors": ["#00000080"]}, "CanvasGroup": {}, "Children": [
                        {"Rectangle": {"SizeDelta": [20, 20]}, "Image": {}}]})")
            .FindBehaviour<CanvasGroup>();
    };
    open();
    Frame();
    EXPECT_EQ(Word(Pixel(20, 20)), "gray");
    CanvasGroup& second = *open();
    // One veil turns white into gray. Two that both counted in full would leave only about a
    // quarter of the light, so the veils must share the darkness at each step of the fade, even
    // when both are fully there.
    for (const float alpha : {0.0f, 0.3f, 0.7f, 1.0f}) {
        SCOPED_TRACE(alpha);
        second.SetAlpha(alpha);
        Frame();
        EXPECT_EQ(Word(Pixel(20, 20)), "gray");
    }
    EXPECT_EQ(Word(Pixel(100, 100)), "white") << "what lies on them";
}
