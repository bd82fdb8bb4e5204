/*
 * Checks the draw list that the user interface makes of its objects: which items it holds, in what
 * order, and with which meshes, tints and clips. Draw brings the list up to date by itself, so a
 * test can change an object and look at the result without a Frame between. Frame is called where
 * time must pass or where the work of a frame is measured. For that, Work gives running counts,
 * and the difference between two readings is what a change has cost.
 */
#include <cmath>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/ui/UiTweens.h"
#include "tests/engine/ui/UiTest.h"

using namespace Engine;

namespace {

// The list belongs to the user interface and is refilled by each call, so a reference kept from an
// earlier call shows the new state.
const DrawList& Draw() { return UserInterface::Current().Draw(); }

/// Gives the area of all triangles of a mesh.
float AreaOf(const DrawMesh& mesh)
{
    float area = 0.0f;
    // Adding to i instead of subtracting from the size keeps an empty mesh from wrapping around;
    // it has the area 0.
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3) {
        const Vector2 a = mesh.Vertices[mesh.Indices[i]].Position;
        const Vector2 b = mesh.Vertices[mesh.Indices[i + 1]].Position - a;
        const Vector2 c = mesh.Vertices[mesh.Indices[i + 2]].Position - a;
        // Half the cross product of two sides is the triangle's area. The absolute value makes the
        // direction of the corners unimportant, and triangles that overlap count twice.
        area += std::abs(b.x * c.y - b.y * c.x) * 0.5f;
    }
    return area;
}

} // namespace

TEST_F(UiTest, AFrameWithoutChangesCostsNoWork)
{
    for (int i = 0; i < 1000; ++i) {
        Make("Image", {static_cast<float>(i % 50), static_cast<float>(i / 50), 10, 10});
        Make<Label>("Label", {0, 0, 100, 20}).SetText("Label " + std::to_string(i));
    }
    SceneObject& list = Read(R"({"VerticalLayout": {}, "Children": [{"Name": "A", "Label": {"Text": "a"}}]})");
    Frame(2);
    // These are 1000 images, 1000 labels and the label in the list.
    EXPECT_GE(Draw().Items.size(), 2001u);

    // The reading is a copy. A reference would move along with the counters and make the checks
    // below pass whatever happens.
    const UiWork before = UserInterface::Current().Work();
    Frame(10);
    Draw();
    const UiWork after = UserInterface::Current().Work();
    EXPECT_EQ(after.Orders, before.Orders);
    EXPECT_EQ(after.Layouts, before.Layouts);
    EXPECT_EQ(after.Texts, before.Texts);
    EXPECT_EQ(after.Meshes, before.Meshes);

    list.Children()[0]->FindBehaviour<Label>()->SetText("b");
    Frame();
    // One changed text costs one layout and one mesh, however many other graphics there are.
    EXPECT_EQ(UserInterface::Current().Work().Layouts, before.Layouts + 1);
    EXPECT_EQ(UserInterface::Current().Work().Meshes, before.Meshes + 1);
}

TEST_F(UiTest, AHiddenPictureLetsGoOfTheTextureThatIsTakenFromIt)
{
    auto& picture = Make<RawImage>("Picture", {0, 0, 100, 100});
    picture.SetTexture(std::make_shared<Texture>(10, 10));
    // The weak pointer does not keep the texture alive, so it tells whether anything else still
    // does.
    const std::weak_ptr<Texture> texture = picture.Texture();
    Frame();
    EXPECT_EQ(Draw().Items.size(), 1u);
    picture.Owner()->SetActive(false);
    // No Frame or Draw follows, so neither the picture nor the last draw list may hold on to the
    // texture until then.
    picture.SetTexture(nullptr);
    EXPECT_TRUE(texture.expired());
}

TEST_F(UiTest, AWindowLeavesItsImageForAMoment)
{
    SceneObject& window = *Make("Window", {0, 0, 1000, 2000}).Owner();
    Make("Panel", {100, 100, 200, 200}, &window).Owner()->AddBehaviour<Mask>();
    const SceneObject& panel = *window.Children()[0];
    Make("Text", {0, 0, 200, 200}, window.Children()[0]);
    Make("Other", {500, 500, 10, 10});
    Frame();
    // The image must be taken before the window is destroyed, as it needs the window's graphics.
    // It lives on without them.
    UserInterface::Current().LeaveImage(window, {panel.FindBehaviour<Rectangle>()});
    window.DestroyNow();

    Frame(2);
    const DrawList& list = Draw();
    // The window, its panel and its text are still drawn as an image, together with the other
    // object, and they come last.
    ASSERT_EQ(list.Items.size(), 4u);
    const DrawItem& text = list.Items.back();
    EXPECT_GT(text.Tint.a, 0.0f);
    EXPECT_LT(text.Tint.a, 1.0f);
    // The panel reaches from 100 to 300, so the text's corner at 100 moves towards 200. The clip
    // stays in the panel's own units and shrinks with it.
    EXPECT_GT(text.ToWorld.Position().x, 100.0f) << "it shrinks towards the panel's middle";
    EXPECT_EQ(list.Clips[text.Clip].Area, (Rect{0, 0, 200, 200}));
    Frame(8);
    EXPECT_EQ(Draw().Items.size(), 1u);
}

TEST_F(UiTest, WhatABackdropHidesCostsNothingUntilItIsSeen)
{
    auto& clock = Make<Label>("Clock", {0, 0, 500, 100});
    struct Case {
        const char* Name;
        // Changes a backdrop that would hide the clock, mostly in one way through which the clock
        // could be seen again.
        void (*Change)(Image& backdrop);
        bool Hides;
    };
    const Case cases[] = {
        {"as it stands", [](Image&) {}, true},
        {"translucent", [](Image& backdrop) { backdrop.SetAlpha(0.99f); }, false},
        {"fading", [](Image& backdrop) { backdrop.Owner()->AddBehaviour<CanvasGroup>().SetAlpha(0.5f); }, false},
        {"on its way", [](Image& backdrop) { backdrop.Owner()->AddBehaviour<CanvasGroup>().SetShift({0.0f, -10.0f}); },
         false},
        {"too small", [](Image& backdrop) { backdrop.Rectangle().SetSizeDelta({-2.0f, 0.0f}); }, false},
        {"larger than needed", [](Image& backdrop) { backdrop.Rectangle().SetSizeDelta({300.0f, 0.0f}); }, true},
        {"turned", [](Image& backdrop) { backdrop.Owner()->SetRotation(Quaternion::FromEuler({0, 0, 9})); }, false},
        {"with a look of its own", [](Image& backdrop) { backdrop.Owner()->AddBehaviour<TransitionEffect>(); }, false},
        {"behind", [](Image& backdrop) { backdrop.Owner()->SetSiblingIndex(0); }, false},
    };
    int minute = 0;
    for (const auto& [name, change, hides] : cases) {
        SCOPED_TRACE(name);
        auto& backdrop = Make("Backdrop", {});
        backdrop.Rectangle().Stretch();
        change(backdrop);
        Frame();
        // Read after a Frame, so that the work for the new backdrop itself is not counted.
        const UiWork before = UserInterface::Current().Work();
        clock.SetText("Minute " + std::to_string(++minute));
        Frame();
        // A hidden clock takes its new text but does not set it, and it has no item either, which
        // leaves the backdrop alone in the list.
        EXPECT_EQ(UserInterface::Current().Work().Texts == before.Texts, hides);
        EXPECT_EQ(Draw().Items.size(), hides ? 1u : 2u);

        backdrop.Owner()->DestroyNow();
        EXPECT_EQ(Draw().Items.size(), 1u);
        // The clock must catch up on the text it put off. "Minute 1" has seven letters of four
        // corners each, and the blank has none. This holds up to "Minute 9", so a tenth case would
        // need another number here.
        EXPECT_EQ(Draw().Items[0].Mesh->Vertices.size(), 4u * 7u) << "with its latest text";
    }
}

TEST_F(UiTest, GroupsAndMasksReachWhatIsBelowThem)
{
    SceneObject& panel = *Make("Panel", {100, 100, 200, 200}).Owner();
    auto& group = panel.AddBehaviour<CanvasGroup>();
    group.SetAlpha(0.5f);
    auto& mask = panel.AddBehaviour<Mask>();
    Image& inside = Make("Inside", {0, 0, 500, 500}, &panel);
    inside.SetColor({1, 0, 0, 0.5f});
    inside.Owner()->AddBehaviour<Mask>();
    Make("Innermost", {0, 0, 10, 10}, inside.Owner());

    const DrawList& list = Draw();
    ASSERT_EQ(list.Items.size(), 3u);
    EXPECT_EQ(list.Items[0].Clip, -1) << "a mask does not cut itself";
    // Alphas multiply on the way down: 0.5 of the group times 0.5 of the image is 0.25.
    EXPECT_EQ(list.Items[1].Tint, (Color{1, 0, 0, 0.25f}));
    ASSERT_EQ(list.Clips.size(), 2u);
    EXPECT_EQ(list.Items[1].Clip, 0);
    // The innermost image is cut by both masks: its own clip is that of the image around it, which
    // names the panel's clip as the outer one.
    EXPECT_EQ(list.Clips[list.Items[2].Clip].Outer, 0);
    EXPECT_EQ(list.Clips[0].Area, (Rect{0, 0, 200, 200}));
    EXPECT_EQ(list.Clips[0].Shape, nullptr);

    mask.SetUsesShape(true);
    mask.SetShowsShape(false);
    // Refills the list that the reference above points to. The panel itself is no longer drawn but
    // still cuts what is inside it.
    Draw();
    EXPECT_EQ(list.Items.size(), 2u);
    EXPECT_NE(list.Clips[0].Shape, nullptr);
    group.SetAlpha(0.0f);
    EXPECT_TRUE(Draw().Items.empty());
}

TEST_F(UiTest, CanvasesAreDrawnInTheirOrder)
{
    // Writes the draw order as letters made from the x position, so 0 is a, 1 is b and 3 is d. The
    // objects must therefore stand at whole numbers.
    const auto order = [&] {
        std::string line;
        for (const DrawItem& item : Draw().Items)
            line += static_cast<char>('a' + static_cast<int>(item.ToWorld.Position().x));
        return line;
    };
    Make("a", {0, 0, 10, 10});
    SceneObject& b = *Make("b", {1, 0, 10, 10}).Owner();
    Make("c", {2, 0, 10, 10});
    auto& canvas = b.AddBehaviour<Canvas>();
    EXPECT_EQ(order(), "abc");
    canvas.SetSortingOrder(-1);
    EXPECT_EQ(order(), "abc") << "only when it is to have a place of its own";
    canvas.SetOverridesSorting(true);
    EXPECT_EQ(order(), "bac");
    canvas.SetSortingLayer("HiddenUI");
    EXPECT_EQ(order(), "ac");
    canvas.SetSortingLayer("UI");
    canvas.SetEnabled(false);
    EXPECT_EQ(order(), "ac");

    // Without a canvas an image stands in the world, where cameras see it.
    auto& sign = World.Create<Image>("Sign");
    sign.Owner()->SetPosition({3, 0, 5});
    EXPECT_EQ(order(), "dac");
    // The image in the world is drawn before the interface, although it was made last.
    EXPECT_FALSE(Draw().Items[0].OnScreen);
}

TEST_F(UiTest, AnImageWhosePictureIsMissingShowsNothing)
{
    Image& image = *Read(R"({"Image": {}})").FindBehaviour<Image>();
    EXPECT_EQ(Draw().Items.size(), 1u) << "a plain surface";
    // Setting no sprite is not the same as never naming one: the latter draws a plain surface, the
    // former nothing.
    image.SetSprite(nullptr);
    EXPECT_TRUE(Draw().Items.empty());
}

TEST_F(UiTest, ImagesShowTheirSpriteAsTheirTypeSays)
{
    auto sprite = std::make_shared<Sprite>(std::make_shared<Texture>(100, 50));
    sprite->Border = {10, 10, 10, 10};
    struct Case {
        const char* Name;
        const char* Fields;
        // Four corners make one piece. Sliced has 3 by 3 pieces and so 36; tiled repeats the 100
        // by 50 picture 3 times across and 6 times up, 18 pieces with 72 corners.
        size_t Corners;
        // The rectangle measures 300 by 300. A picture twice as wide as high fills 300 by 150 of
        // it when it keeps its proportions, and a fill amount above 1 counts as 1.
        float Area;
    };
    const Case cases[] = {
        {"simple", R"({"Type": "Simple"})", 4, 300 * 300},
        {"with its proportions", R"({"Type": "Simple", "KeepsAspect": true})", 4, 300 * 150},
        {"sliced", R"({"Type": "Sliced"})", 36, 300 * 300},
        {"tiled", R"({"Type": "Tiled"})", 72, 300 * 300},
        {"filled sideways", R"({"Type": "Filled", "FillAmount": 0.25})", 4, 75 * 300},
        {"filled too much", R"({"Type": "Filled", "FillAmount": 1.5})", 4, 300 * 300},
        {"a quarter around the middle", R"({"Type": "Filled", "FillMethod": "Radial360", "FillOrigin": "Top",
                                            "FillAmount": 0.25})",
         4, 150 * 150},
        {"half around a side", R"({"Type": "Filled", "FillMethod": "Radial180", "FillAmount": 0.5})", 4, 300 * 150},
        {"half around a corner", R"({"Type": "Filled", "FillMethod": "Radial90", "FillAmount": 0.5})", 3, 300 * 150},
        {"nothing", R"({"Type": "Filled", "FillMethod": "Radial360", "FillAmount": 0})", 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        SceneObject& object = Read(std::string(R"({"Image": )") + c.Fields + "}");
        Rectangle::Of(object).SetSize({300, 300});
        object.FindBehaviour<Image>()->SetSprite(sprite);
        // Even the case that shows nothing has an item with its texture; just its mesh is empty.
        const DrawMesh& mesh = *Draw().Items.at(0).Mesh;
        EXPECT_EQ(mesh.Texture, sprite->Texture);
        EXPECT_NEAR(AreaOf(mesh), c.Area, 1);
        EXPECT_EQ(mesh.Vertices.size(), c.Corners);
        // Without this the next case would find the old image as the first item.
        object.DestroyNow();
    }
}

TEST_F(UiTest, APictureWithoutBordersKeepsItsProportionsWhenNoTypeIsNamed)
{
    SceneObject& object = Read(R"({"Image": {"KeepsAspect": true}})");
    Rectangle::Of(object).SetSize({300, 300});
    object.FindBehaviour<Image>()->SetSprite(std::make_shared<Sprite>(std::make_shared<Texture>(100, 50)));
    EXPECT_NEAR(AreaOf(*Draw().Items.at(0).Mesh), 300 * 150, 1);
}

TEST_F(UiTest, ABrokenPictureIsSaidOnceAndStillSeen)
{
    Files.Files["broken.png"] = "no picture";
    SceneObject& object = Read(R"({"Image": {"Sprite": "broken.png"}})");
    EXPECT_EQ(Logged, std::vector<std::string>{"broken.png is no Sprite"});
    // A file that cannot be read still gives a sprite, so the image does not vanish as it does
    // with a null one.
    ASSERT_TRUE(object.FindBehaviour<Image>()->Sprite());
    EXPECT_GT(AreaOf(*Draw().Items.at(0).Mesh), 0);
}

TEST_F(UiTest, EffectsChangeHowAGraphicLooks)
{
    Image& image = Make("Image", {0, 0, 100, 100});
    EXPECT_EQ(Draw().Items[0].Look, nullptr);
    auto& hsv = image.Owner()->AddBehaviour<HsvEffect>();
    hsv.Hue = 0.279f;
    auto& shine = image.Owner()->AddBehaviour<ShineEffect>();
    shine.Duration = 0.4f;
    shine.InitialDelay = 0.1f;
    // Both effects write into the same look. The fields are set directly, and the next Draw reads
    // them.
    EXPECT_EQ(Draw().Items[0].Look->HsvShift.x, 0.279f);
    EXPECT_LT(Draw().Items[0].Look->ShinePlace, 0);
    shine.Play();
    // A frame lasts 0.02 seconds, so 0.3 have passed. Less the delay of 0.1, that is 0.2 of 0.4,
    // or half of the way. A negative place means that no shine is seen.
    Frame(15);
    EXPECT_NEAR(Draw().Items[0].Look->ShinePlace, 0.5f, 0.01f);
    shine.Stop();
    EXPECT_LT(Draw().Items[0].Look->ShinePlace, 0);

    auto& gradient = image.Owner()->AddBehaviour<GradientEffect>();
    gradient.SetGradient({{{Color::RED, 0}, {Color::BLUE, 0.5f}, {Color::RED, 1}}, {}});
    gradient.SetRotation(90);
    const DrawMesh& mesh = *Draw().Items[0].Mesh;
    EXPECT_NEAR(AreaOf(mesh), 100 * 100, 1);
    int blue = 0;
    for (const DrawVertex& vertex : mesh.Vertices) {
        // Turned by 90 degrees the gradient runs along the height, with blue at 50. A plain quad
        // has no corners there, so the mesh must be cut in the middle, without changing its area.
        const bool isMiddle = std::abs(vertex.Position.y - 50) < 0.01f;
        EXPECT_EQ(vertex.Color, Color32(isMiddle ? Color::BLUE : Color::RED));
        blue += isMiddle;
    }
    EXPECT_GE(blue, 2);
    gradient.SetEnabled(false);
    EXPECT_EQ(Draw().Items[0].Mesh->Vertices.size(), 4u);
}

TEST_F(UiTest, AMaterialFadesFromWhatItIs)
{
    const auto plain = std::make_shared<Material>("Custom/Lane");
    // This is a copy, so its colour does not reach the plain material.
    const auto red = std::make_shared<Material>(*plain);
    red->SetColor(Material::MAIN_COLOR, {1.0f, 0.0f, 0.0f, 0.5f});
    FadeTo(plain, 0.0f, 0.1f)->SetEase(Ease::Linear);
    FadeTo(red, 1.0f, 0.1f)->SetEase(Ease::Linear);
    Frame(4);
    // Four frames are 0.08 of 0.1 seconds, or 0.8 of the way: from 1 to 0 that gives 0.2, and from
    // 0.5 to 1 it gives 0.9. The other parts of the colour stay.
    EXPECT_EQ(plain->Color(), (Color{1.0f, 1.0f, 1.0f, 0.2f}));
    EXPECT_EQ(red->Color(), (Color{1.0f, 0.0f, 0.0f, 0.9f}));
}
