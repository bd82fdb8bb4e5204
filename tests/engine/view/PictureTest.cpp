/*
 * Draws small scenes and compares the colours at chosen places with what light, layers, masks,
 * materials, shaders, videos and files should give. Most tests put squares or other meshes before
 * one camera, change one thing, and let At fetch a colour again, so the order of changes and looks
 * matters. A few tests need no display and check buffers and meshes directly. Contents come from a
 * table of files in memory, where a test can also leave broken ones.
 */
#include "engine/view/Picture.h"

#include <optional>

#include "engine/motion/ParticleSystem.h"
#include "engine/picture/PackedPicture.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/view/Graphics.h"
#include "engine/view/Light.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/Painting.h"
#include "engine/view/ParticleRenderer.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/view/VideoPlayer.h"
#include "engine/view/gl/GpuTexture.h"
#include "tests/engine/view/ViewTest.h"

using namespace Engine;

TEST_F(PictureTest, ABallShinesInTheSunAndThrowsItsShadowOnTheFloor)
{
    Files.Files["ball"] = R"({"Parts": [{"Form": "Ball", "Size": [2, 2, 2]}]})";
    Files.Files["floor"] = R"({"Parts": [{"Form": "Floor", "Size": [9, 0, 9]}]})";
    // Makes a renderer whose mesh comes from the file of the same name.
    const auto add = [&](const char* mesh, Vector3 place) -> MeshRenderer& {
        auto& renderer = World.Create<MeshRenderer>(mesh);
        renderer.Mesh = World.Content().Load<Mesh>(mesh);
        renderer.Owner()->SetPosition(place);
        return renderer;
    };
    add("ball", {0.0f, 2.0f, 0.0f}).OwnMaterial()->SetColor(Material::MAIN_COLOR, Color::RED);
    add("floor", {}).CastsShadows = false;
    auto& sun = World.Create<Light>("Sun");
    sun.CastsShadows = true;
    sun.Owner()->SetRotation(Quaternion::FromEuler({90.0f, 0.0f, 0.0f})); // The sun shines straight down.
    // The camera looks from above at an angle: the shadow lies below the ball, and the floor goes on beside it.
    Eye->Owner()->SetRotation(Quaternion::FromEuler({45.0f, 0.0f, 0.0f}));
    Eye->Owner()->SetPosition({0.0f, 10.0f, -10.0f});

    // Seen at 45 degrees, a height of 2 appears as 2 times cos 45, about 1.4, above the middle of
    // the picture. The ball with its radius of 1 ends at about 0.4, so the middle shows bare floor
    // right under it. The place 3 to the side is beyond the shadow.
    const Color ball = At({0.0f, 1.8f}), shadow = At({0.0f, 0.0f}), floor = At({3.0f, 0.0f});
    EXPECT_GT(ball.r, ball.g * 2.0f);
    EXPECT_LT(shadow.Grayscale(), floor.Grayscale() * 0.8f);
    sun.CastsShadows = false;
    // Light from the sun falls on the flat floor alike everywhere. Without shadows both places
    // must therefore have exactly the same colour, which shows that nothing else made the middle
    // dark.
    EXPECT_EQ(At({0.0f, 0.0f}), floor);
}

TEST_F(PictureTest, AShadowIsThatOfTheMeshThatIsThereNow)
{
    // Emplacing anew destroys the old mesh and builds the next one in the same storage. A shadow
    // kept by the mesh's address alone would be taken for that of the new one.
    std::optional<Mesh> place; // The next mesh lies in memory where the one before lay.
    const auto put = [&](size_t corners) {
        const auto box = BoxOf({2.0f, 0.1f, 2.0f});
        place.emplace().Vertices = box->Vertices;
        place->Triangles = box->Triangles;
        // All 36 corners make the twelve triangles of the box, and zero leaves a mesh that has
        // vertices but nothing to draw.
        place->Triangles[0].resize(corners);
        place->Change();
    };
    put(36);
    auto& caster = World.Create<MeshRenderer>("Caster");
    // This shared pointer points at the mesh without owning it. The renderer thus goes on pointing
    // at the same address when the mesh there is replaced.
    caster.Mesh = std::shared_ptr<Mesh>(std::shared_ptr<void>(), &*place);
    caster.Owner()->SetPosition({0.0f, 2.0f, 0.0f});
    auto& floor = World.Create<MeshRenderer>("Floor");
    floor.Mesh = BoxOf({9.0f, 0.1f, 9.0f});
    floor.CastsShadows = false;
    auto& sun = World.Create<Light>("Sun");
    sun.CastsShadows = true;
    sun.Owner()->SetRotation(Quaternion::FromEuler({90.0f, 0.0f, 0.0f})); // The sun shines straight down.
    Eye->Owner()->SetRotation(Quaternion::FromEuler({45.0f, 0.0f, 0.0f}));
    Eye->Owner()->SetPosition({0.0f, 10.0f, -10.0f});

    const Color shadow = At({0.0f, 0.0f});
    // The caster has no triangles now, so the floor under it must become brighter.
    put(0);
    EXPECT_GT(At({0.0f, 0.0f}).Grayscale(), shadow.Grayscale() * 1.25f);
}

TEST_F(PictureTest, AThingIsLitByTheLampsBesideItHoweverManyShineElsewhere)
{
    const auto addLamp = [&](Vector3 place, Color color) {
        auto& lamp = World.Create<Light>("Lamp");
        lamp.Kind = LightKind::Lamp;
        lamp.Color = color;
        lamp.Range = 4.0f;
        lamp.Owner()->SetPosition(place);
        return &lamp;
    };
    MeshRenderer& square = AddSquare({}, 2.0f, Color::WHITE);
    // The square needs a material that reacts to light, or no lamp would change its colour.
    square.SetSharedMaterial(std::make_shared<Material>("Lit"));
    // These lamps are 300 m away with a range of 4 m. They add no light, but must not take the
    // places of lamps that do reach the square.
    for (int i = 0; i < 20; ++i)
        addLamp({0.0f, -300.0f, 0.0f}, Color::WHITE);
    const Color dark = At({});
    Light& near = *addLamp({0.0f, 0.0f, -1.0f}, {1, 0, 0});
    const Color lit = At({});
    EXPECT_GT(lit.r, dark.r + 0.2f);
    // The near lamp is purely red, so blue has to stay as it was.
    EXPECT_NEAR(lit.b, dark.b, 0.01f);

    // Where more lamps reach a thing than a program takes, the brightest are seen.
    near.Owner()->SetActive(false);
    // At 3.9 m with a range of 4 m, each blue lamp just reaches the square and is faint. The red
    // one at 1 m must still be among those that are chosen, with the red part of the colour as
    // before.
    for (int i = 0; i < 20; ++i)
        addLamp({0.0f, 0.0f, -3.9f}, {0, 0, 1});
    near.Owner()->SetActive(true);
    EXPECT_NEAR(At({}).r, lit.r, 0.01f);
}

TEST_F(PictureTest, TheOutlineOfABallIsSoftWithAndWithoutSamples)
{
    auto& ball = World.Create<MeshRenderer>("Ball");
    ball.Mesh = std::make_shared<Mesh>();
    ball.Mesh->Parts.emplace_back().Form = MeshForm::Ball;
    ball.Mesh->Parts[0].Size = {2.0f, 2.0f, 2.0f};
    // The mesh is put together by hand and not loaded, so the test itself calls what turns the
    // parts into triangles.
    ball.Mesh->OnLoaded();
    ball.OwnMaterial()->SetColor("_EmissionColor", Color::WHITE);
    // The circumference is about 3.14 times 40, near 126, and 120 is close enough for the wide
    // limits below.
    constexpr int OUTLINE = 40 * 3; // The ball is 40 pixels wide.
    for (const int samples : {1, 4}) {
        Graphics::Costs.Samples = samples;
        Frame();
        const auto picture = Display->Picture();
        int between = 0;
        // Each pixel has four bytes and only red is looked at. The ball glows white on black, so
        // values between 20 and 200 lie on the soft edge. Between 40 and 240 of them are expected:
        // a hard edge would give too few and a blurred one too many.
        for (size_t i = 0; i < picture->Pixels().size(); i += 4)
            between += picture->Pixels()[i] > 20 && picture->Pixels()[i] < 200;
        EXPECT_GT(between, OUTLINE / 3) << samples << " samples";
        EXPECT_LT(between, OUTLINE * 2) << samples << " samples";
    }
    // The costs are static and would change the tests that follow. Failed expectations above do
    // not end the test, so this line is still reached.
    Graphics::Costs = {};
}

TEST_F(PictureTest, CamerasSeeTheirLayersInTheirPartOfTheScreen)
{
    AddSquare({0.0f, 0.0f}, 2.0f, Color::RED);
    // This square fills the whole view but lies on layer 9, which the first camera leaves out.
    // Black at 3, 3 shows that it really is left out.
    AddSquare({0.0f, 0.0f}, 20.0f, Color::GREEN).Owner()->Layer = 9;
    Eye->CullingMask = ~LayerMask(9);
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "red");
    EXPECT_EQ(Word(At({3.0f, 3.0f})), "black");

    Camera& second = AddCamera("Second");
    second.Order = 1.0f;
    second.CullingMask = LayerMask(9);
    // The second camera gets the upper right quarter. The place 3, 3 lies in it, and -0.5, -0.5
    // does not and keeps what the first camera drew.
    second.Viewport = {0.5f, 0.5f, 0.5f, 0.5f};
    EXPECT_EQ(Word(At({3.0f, 3.0f})), "green");
    EXPECT_EQ(Word(At({-0.5f, -0.5f})), "red");

    second.Viewport = {0.0f, 0.0f, 1.0f, 1.0f};
    // Seeing no layers and clearing only the depth, the second camera must leave the colours of
    // the first one alone, now over the whole screen.
    second.CullingMask = 0;
    second.Clear = CameraClear::Depth;
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "red") << "draws over what is there";
}

TEST_F(PictureTest, SortingPutsMeshesBetweenGraphics)
{
    SceneObject& canvas = *World.Create<Canvas>("Canvas").Owner();
    canvas.FindBehaviour<Canvas>()->SetCamera(Eye);
    canvas.FindBehaviour<Canvas>()->SetSortingOrder(10);
    auto& image = World.Create<Image>("Image", &canvas);
    image.SetColor(Color::BLUE);
    MeshRenderer& square = AddSquare({0.0f, 0.0f}, 1.0f, Color::RED);
    square.Owner()->SetPosition({0.0f, 0.0f, 5.0f});
    square.SetSortingLayer("UI");

    struct Case {
        int Order;
        const char* Layer;
        const char* Seen;
    };
    // Against the canvas of order 10, the square is behind at 9 and in front at 10, so at equal
    // order it covers the image. In the last case its order is the highest, but its layer lies
    // behind and decides first.
    for (const auto& [order, layer, seen] : {Case{9, "UI", "blue"}, {10, "UI", "red"}, {11, "HiddenUI", "blue"}}) {
        square.SetSortingOrder(order);
        square.SetSortingLayer(layer);
        EXPECT_EQ(Word(At({0.0f, 0.0f})), seen) << order << layer;
    }
}

TEST_F(PictureTest, MasksCutGraphicsOffByRectangleAndByShape)
{
    Files.Files["disc"] = R"({"Texture": {"Class": "Painting", "Resolution": [64, 64], "Parts": [{"Shape": "Disc"}]}})";
    SceneObject& screen = *World.Create<Canvas>("Canvas").Owner();
    const auto add = [&](const char* name, SceneObject& parent, float size, Color color) -> Image& {
        auto& image = World.Create<Image>(name, &parent);
        image.SetColor(color);
        image.Rectangle().SetSizeDelta({size, size});
        return image;
    };
    Image& round = add("Round", screen, 100.0f, Color::WHITE);
    round.SetSprite(World.Content().Load<Sprite>("disc"));
    auto& mask = round.Owner()->AddBehaviour<Mask>();
    add("Inside", *round.Owner(), 200.0f, Color::RED);

    // The mask is 100 pixels wide, which is 5 units, so it reaches 2.5 from the middle. The corner
    // is inside that square but about 3.25 from the middle, outside the disc. The red child
    // reaches 5 and would cover all three places if it were not cut.
    constexpr Vector2 MIDDLE{0.0f, 0.0f}, CORNER{2.3f, 2.3f}, OUTSIDE{4.0f, 0.0f};
    // Without its shape the mask cuts by the rectangle, so the corner of the disc's square is
    // still filled.
    EXPECT_EQ(Word(At(CORNER)), "red");
    EXPECT_EQ(Word(At(OUTSIDE)), "black");
    mask.SetUsesShape(true);
    EXPECT_EQ(Word(At(MIDDLE)), "red");
    EXPECT_EQ(Word(At(CORNER)), "black");
}

TEST_F(PictureTest, LinesSpritesParticlesAndTextsAreSeen)
{
    auto& line = World.Create<LineRenderer>("Line");
    line.SetPositions({{-4.0f, 4.0f, 0.0f}, {4.0f, 4.0f, 0.0f}});
    line.Width = Curve::Constant(1.0f);
    line.SetColors(Color::RED, Color::BLUE);
    EXPECT_GT(At({-3.5f, 4.0f}).r, 0.8f);
    EXPECT_GT(At({3.5f, 4.0f}).b, 0.8f);
    EXPECT_EQ(Word(At({0.0f, 3.0f})), "black");

    auto& sprite = World.Create<SpriteRenderer>("Sprite");
    sprite.Sprite = std::make_shared<Sprite>(std::make_shared<Texture>(100, 100));
    sprite.Color = Color::GREEN;
    // A picture of 100 pixels is one unit wide and reaches 0.5 from the middle, so 0.4 is on it
    // and 0.6 is not.
    EXPECT_EQ(Word(At({0.4f, 0.4f})), "green");
    EXPECT_EQ(Word(At({0.6f, 0.4f})), "black");

    auto& sparks = World.Create<ParticleSystem>("Sparks");
    sparks.Owner()->AddBehaviour<ParticleRenderer>();
    sparks.Owner()->SetPosition({0.0f, -3.0f});
    sparks.StartColor = Color::RED;
    // One particle at time zero is enough, as it appears where the system stands.
    sparks.Bursts = {{0.0f, 1}};
    EXPECT_EQ(Word(At({0.0f, -3.0f})), "red");

    auto& label = World.Create<Label>("Label", World.Create<Canvas>("Canvas").Owner());
    label.SetText("<b>\u2588</b>"); // This letter is a full block.
    // The block now covers the middle, where the sprite was checked, so the label comes last.
    label.SetFontSize(100.0f);
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "white");
}

TEST_F(PictureTest, MaterialsActWhereTheyAreShared)
{
    MeshRenderer& left = AddSquare({-2.0f, 0.0f}, 1.0f, Color::RED);
    MeshRenderer& right = AddSquare({2.0f, 0.0f}, 1.0f, Color::RED);
    right.SetSharedMaterial(left.SharedMaterial());
    // The change is made through the left square and looked for on the right one, since both hold
    // the same material.
    left.SharedMaterial()->SetColor(Material::MAIN_COLOR, Color::GREEN);
    EXPECT_EQ(Word(At({2.0f, 0.0f})), "green");

    // Asking for an own material parts the right square from the left. From then on its shared
    // material is that own one, as the next line checks, and the left square keeps its green.
    right.OwnMaterial()->SetColor(Material::MAIN_COLOR, Color::BLUE);
    EXPECT_EQ(right.OwnMaterial(), right.SharedMaterial());
    EXPECT_EQ(Word(At({2.0f, 0.0f})), "blue");
    EXPECT_EQ(Word(At({-2.0f, 0.0f})), "green");

    MeshRenderer& copy = Instantiate(right);
    // The copy must get a material of its own too, or white would also appear on the square it was
    // copied from.
    copy.OwnMaterial()->SetColor(Material::MAIN_COLOR, Color::WHITE);
    copy.Owner()->SetPosition({0.0f, 2.0f});
    EXPECT_EQ(Word(At({2.0f, 0.0f})), "blue");
    EXPECT_EQ(Word(At({0.0f, 2.0f})), "white");

    // Half transparent red over the black background gives half the red, so alpha has to work on a
    // material that was opaque before.
    left.SharedMaterial()->SetColor(Material::MAIN_COLOR, Color::RED.WithAlpha(0.5f));
    EXPECT_EQ(Word(At({-2.0f, 0.0f})), "dark red");
}

namespace {

/// Shows the picture through a shader of the content.
struct Effect final : Behaviour, IImageEffect {
    Material Look{"Swap"};
    int Pass = 0;
    int Frames = 0;

    void OnRenderImage(RenderTexture& source, RenderTexture& destination) override
    {
        Graphics::Blit(source, destination, &Look, Pass);
        ++Frames;
    }
};

} // namespace

TEST_F(PictureTest, ImageEffectsDrawThroughShadersOfTheContent)
{
    // The lines before the first mark belong to both passes, and the marks split the rest into
    // pass 0 and pass 1. Pass 0 reorders the channels, so red, which is 1, 0, 0, 1, becomes 0, 0,
    // 1, 1, which is blue. The value given to _Dim holds until the material sets its own.
    Files.Files["shaders/Swap"] = "uniform float _Dim = 1.0;\n"
                                  "vec4 seen() { return texture(_MainTex, uv) * _Dim; }\n"
                                  "#pass\n"
                                  "void main() { fragment = seen().gbra; }\n"
                                  "#pass\n"
                                  "void main() { fragment = seen(); }\n";
    EXPECT_TRUE(Graphics::HasShader("Swap"));
    EXPECT_FALSE(Graphics::HasShader("Swop"));
    AddSquare({0.0f, 0.0f}, 4.0f, Color::RED);
    auto& effect = Eye->Owner()->AddBehaviour<Effect>();
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "blue");
    effect.Pass = 1;
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "red");
    effect.Look.SetFloat("_Dim", 0.5f);
    // The material's 0.5 replaces the 1.0 that stands in the shader.
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "dark red");
    const int frames = effect.Frames;
    Camera& later = AddCamera("Later");
    // This camera sees nothing but clears the screen, so whatever Eye draws would be lost. The
    // unchanged count shows that its drawing was left out and not just covered.
    later.CullingMask = 0;
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "black");
    EXPECT_EQ(effect.Frames, frames) << "nothing is drawn that another camera clears";
    later.SetEnabled(false);
    effect.SetEnabled(false);
    // With the effect off, the plain picture comes to the screen without passing through the
    // shader.
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "red");
}

TEST_F(PictureTest, CamerasRestWhileABackdropHidesWhatTheySee)
{
    AddSquare({0.0f, 0.0f}, 4.0f, Color::RED);
    const auto& effect = Eye->Owner()->AddBehaviour<Effect>();
    Camera& windows = AddCamera("Windows");
    windows.Order = 1.0f;
    windows.CullingMask = 0;
    // Only the depth is cleared, so the room would show through wherever the backdrop does not
    // hide it. That makes the backdrop the only reason for Eye to rest.
    windows.Clear = CameraClear::Depth;
    auto& canvas = World.Create<Canvas>("Canvas");
    canvas.SetCamera(&windows);
    auto& backdrop = World.Create<Image>("Backdrop", canvas.Owner());
    backdrop.Rectangle().Stretch();
    // Draws, and gives the colour with a note if Eye took part, which the effect's count tells. It
    // also checks that IsSeen gives the same answer as what was really drawn.
    const auto drawn = [&] {
        const int before = effect.Frames;
        const std::string seen = Word(At({0.0f, 0.0f}));
        EXPECT_EQ(Display::IsSeen(*Eye), effect.Frames > before);
        return effect.Frames > before ? seen + " over the room" : seen;
    };

    backdrop.SetColor(Color::BLUE);
    EXPECT_EQ(drawn(), "blue");
    // An alpha of zero makes the backdrop invisible though it still covers the screen, so the room
    // has to be drawn.
    backdrop.SetColor({1.0f, 0.0f, 1.0f, 0.0f});
    EXPECT_EQ(drawn(), "red over the room");
    backdrop.SetColor(Color::WHITE);
    EXPECT_EQ(drawn(), "white");
    backdrop.SetSprite(std::make_shared<Sprite>(std::make_shared<Texture>(8, 8)));
    Frame(); // A picture is known to be opaque once it was drawn.
    EXPECT_EQ(drawn(), "white");
    canvas.SetEnabled(false);
    // Eye must be drawn in the very frame in which the cover is gone, or one frame would show an
    // empty room.
    EXPECT_EQ(drawn(), "red over the room") << "from the first frame on";
}

TEST_F(PictureTest, WhatACameraDrewIsAPictureForOthers)
{
    AddSquare({0.0f, 0.0f}, 20.0f, Color::GREEN).Owner()->Layer = 9;
    // Only the inner camera sees the green square. Green on the screen can then only come by way
    // of its picture.
    Eye->CullingMask = ~LayerMask(9);
    Camera& inner = AddCamera("Inner");
    inner.CullingMask = LayerMask(9);
    inner.Target = std::make_shared<RenderTexture>(32, 32);
    MeshRenderer& screen = AddSquare({0.0f, 0.0f}, 2.0f, Color::WHITE);
    screen.SharedMaterial()->SetTexture(Material::MAIN_TEXTURE, inner.Target);
    // The target has to hold a picture before the square that shows it is drawn. With a frame
    // ahead, it does not matter which camera comes first.
    Frame();
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "green");
    EXPECT_EQ(Word(Of(*Graphics::Read(*inner.Target), {0.5f, 0.5f})), "green");
    EXPECT_EQ(Word(Of(*Graphics::ReadScreen(), {0.5f, 0.5f})), "green");

    // A camera that is switched off draws nothing by itself, and now it sees no layers either. The
    // target turns black only through the call to Render.
    inner.SetEnabled(false);
    inner.CullingMask = 0;
    inner.Render();
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "black") << "drawn by hand";
}

TEST_F(PictureTest, WhatNobodyDrawsLeavesTheCardUntilItIsSeenAgain)
{
    const auto picture = std::make_shared<Texture>(1, 1);
    MeshRenderer& square = AddSquare({0.0f, 0.0f}, 2.0f, Color::RED);
    square.SharedMaterial()->SetTexture(Material::MAIN_TEXTURE, picture);
    // Uploaded is set only once the picture was drawn, so this may be called only after that.
    const auto isOnCard = [&] { return static_cast<const GpuTexture*>(picture->Uploaded.get())->Texture.IsGood(); };
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "red");
    Graphics::ForgetUnused();
    // Forgetting must spare what the last frame used, or visible pictures would be sent to the
    // card again and again.
    EXPECT_TRUE(isOnCard()) << "it was just drawn";

    square.Owner()->SetActive(false);
    Frame();
    Graphics::ForgetUnused();
    EXPECT_FALSE(isOnCard());
    square.Owner()->SetActive(true);
    // The texture still has its pixels in memory and goes to the card a second time, without the
    // test doing anything for it.
    EXPECT_EQ(Word(At({0.0f, 0.0f})), "red");
}

TEST_F(PictureTest, AVideoShowsItsPicturesOneAfterTheOther)
{
    Files.Files["clip"] = R"({"PicturesPerSecond": 10, "Pictures": [
        {"Class": "Painting", "Parts": [{"Color": "#FF0000"}]}, {"Class": "Painting", "Parts": [{"Color": "#0000FF"}]}
    ]})";
    auto& player = World.Create<VideoPlayer>("Player");
    player.SetClip(World.Content().Load<VideoClip>("clip"));
    int prepared = 0, finished = 0;
    player.Prepared.Add([&](VideoPlayer&) { ++prepared; });
    player.Finished.Add([&](VideoPlayer&) { ++finished; });
    // The target is handed over once, before anything is prepared. It has to stay the same object
    // when the clip is changed further down.
    AddSquare({}, 2.0f, Color::WHITE).SharedMaterial()->SetTexture(Material::MAIN_TEXTURE, player.Target());

    player.Prepare();
    // Preparing is not done within the call. It takes a frame, and only then is the event sent.
    EXPECT_FALSE(player.IsPrepared());
    Frame();
    EXPECT_TRUE(player.IsPrepared());
    player.Play();
    EXPECT_EQ(Word(At({})), "red");
    // At ten pictures per second each one lasts 0.1 s. This step leads to the blue one, and the
    // next reaches the end at 0.2 s.
    Frame(0.1f);
    EXPECT_EQ(Word(At({})), "blue");
    Frame(0.1f);
    Frame();
    EXPECT_FALSE(player.IsPlaying());
    // Playing a clip that is already prepared must not announce it again, and the frames after the
    // end must not send the second event twice.
    EXPECT_EQ(prepared, 1);
    EXPECT_EQ(finished, 1);

    player.SetClip(World.Content().Load<VideoClip>("clip"));
    // This time nothing was prepared beforehand, and the first picture must be there at once all
    // the same.
    player.Play();
    EXPECT_EQ(Word(At({})), "red") << "is seen while the rest is prepared";
}

TEST_F(PictureTest, AFilmOnAStageGoesOnUntilItIsStopped)
{
    // The stage stands 300 m below the scene, so its camera sees nothing of it and shows its green
    // background.
    Files.Files["stage.prefab"] = R"({"Name": "Stage", "Position": [0, -300, 0], "Children": [
        {"Name": "Camera", "Camera": {"Clear": "Color", "Background": "#00FF00"}}
    ]})";
    Files.Files["clip"] = R"({"Stage": "stage.prefab"})";
    auto& player = World.Create<VideoPlayer>("Player");
    player.SetClip(World.Content().Load<VideoClip>("clip"));
    AddSquare({}, 2.0f, Color::WHITE).SharedMaterial()->SetTexture(Material::MAIN_TEXTURE, player.Target());

    player.Play();
    // Unlike a clip made of pictures, a stage has no last picture, so it must still be playing
    // after 30 s.
    for (int i = 0; i < 3; ++i)
        Frame(10.0f);
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_EQ(Word(At({})), "green");
    player.Stop();
    // Playing put the stage into the world, and stopping has to take it out again.
    EXPECT_EQ(World.FindObject("Stage"), nullptr);
}

TEST_F(PictureTest, BrokenFilesGiveOneLineAndAPlaceholder)
{
    const std::string whole = EncodePicture(Texture(8, 8));
    const std::string packed = PackedPicture::Pack({8, 8}, *PixelsOf(Texture(8, 8)));
    // One file is cut in the middle and the other lacks just its last three bytes, so reading must
    // notice even a small loss at the end.
    Files.Files["half.png"] = whole.substr(0, whole.size() / 2);
    Files.Files["half packed.png"] = packed.substr(0, packed.size() - 3);
    Files.Files["text.png"] = "no picture";
    Files.Files["mesh"] = "\x01\x02";
    Files.Files["mesh.json"] = R"({"Parts": [)";
    Files.Files["shaders/Broken"] = "void main() { fragment = nothing; }";

    MeshRenderer& square = AddSquare({0.0f, 0.0f}, 4.0f, Color::WHITE);
    // Gives the colour after a frame of its own. It empties the log, so lines have to be counted
    // before it is called.
    const auto seen = [&] {
        Logged.clear();
        Frame();
        return Word(At({0.02f, 0.02f}));
    };
    for (const char* picture : {"half.png", "half packed.png", "text.png"}) {
        Logged.clear();
        square.SharedMaterial()->SetTexture(Material::MAIN_TEXTURE, World.Content().Load<Texture>(picture));
        const Color color = At({0.1f, 0.1f});
        // The placeholder mixes two colours and the place may hit either. Red and blue are both 1
        // in magenta and in white, so their sum is 2 in both cases.
        EXPECT_EQ(color.r + color.b, 2.0f) << picture << ": magenta and white";
        // Loading and drawing together may give one line only, not another for each frame.
        EXPECT_EQ(Logged.size(), 1u) << picture;
    }
    // The placeholder texture has magenta in it too and must be gone before the colour of the
    // placeholder mesh is checked.
    square.SharedMaterial()->SetTexture(Material::MAIN_TEXTURE, nullptr);
    for (const char* mesh : {"mesh", "mesh.json"}) {
        Logged.clear();
        square.Mesh = World.Content().Load<Mesh>(mesh);
        ASSERT_TRUE(square.Mesh);
        EXPECT_EQ(Logged.size(), 1u) << mesh;
        EXPECT_EQ(seen(), "magenta") << mesh;
    }
    Logged.clear();
    square.SharedMaterial()->Shader = "Broken";
    // The shader uses a name that is not declared and cannot be built. The square must still be
    // visible, and the failure is told once.
    EXPECT_NE(Word(At({0.0f, 0.0f})), "black");
    EXPECT_EQ(Logged.size(), 1u);
}

TEST_F(PictureTest, PicturesGoThroughFilesUnchanged)
{
    // Marble changes from pixel to pixel, so a mistake in the order or the values of the bytes
    // would show, which a plain colour could hide.
    Painting painting;
    painting.Resolution = {40.0f, 20.0f};
    PaintPart marble;
    marble.Pattern = PaintPattern::Marble;
    marble.Color = Color::RED;
    marble.OtherColor = Color::BLUE;
    painting.Parts = {marble};
    painting.OnLoaded();
    for (const std::string& file : {EncodePicture(painting), PackedPicture::Pack({40, 20}, painting.Paint())}) {
        Texture read;
        ASSERT_TRUE(read.Read(file));
        EXPECT_EQ(read.Width(), 40);
        // Equal pixels also settle the height: 3200 bytes at 40 pixels of 4 bytes a row make 20
        // rows.
        EXPECT_EQ(PixelsOf(read), painting.Paint());
    }
    // Twenty bytes are five pixels in a column one pixel wide, the narrowest picture there is.
    // Small, large and repeated values and a fully clear pixel must all come back as they were.
    const std::vector<uint8_t> narrow{1, 2, 3, 4, 250, 251, 252, 253, 9, 9, 9, 9, 0, 0, 0, 0, 7, 7, 7, 7};
    EXPECT_EQ(PackedPicture::Unpack(PackedPicture::Pack({1, 5}, narrow)), narrow);
}

TEST_F(WorldTest, NothingNeedsADisplay)
{
    // This test runs without a display. Calls that draw have to return quietly, and reading still
    // gives a picture of the right size, with 30 times 20 times 4 bytes of zero.
    auto target = Graphics::Temporary(30, 20);
    Graphics::Blit(Texture(4, 4), *target);
    Eye->Render();
    World.Create<MeshRenderer>("Mesh").OwnMaterial()->SetFloat("_Power", 1.0f);
    Frame();
    EXPECT_FALSE(Graphics::IsDrawing());
    const auto picture = Graphics::Read(*target);
    EXPECT_EQ(picture->Width(), 30);
    EXPECT_EQ(picture->Pixels(), std::vector<uint8_t>(30 * 20 * 4));
    // Only the address is kept. Once the target is given back, asking for the same size must lend
    // the very same one again.
    const RenderTexture* used = target.get();
    target = nullptr;
    EXPECT_EQ(Graphics::Temporary(30, 20).get(), used) << "given back and lent again";
}

TEST_F(WorldTest, FromAfarAMeshHasFewerTrianglesAndTheSameOutline)
{
    Files.Files["ball"] = R"({"Parts": [{"Form": "Ball", "Size": [2, 2, 2], "Smoothness": 64}]})";
    const auto ball = World.Content().Load<Mesh>("ball");
    size_t corners = ball->Vertices.size();
    // Close up, the mesh itself is given and not a copy with as many triangles.
    EXPECT_EQ(&ball->SeenAt(1000.0f), ball.get());
    // The number is how many pixels a metre takes, so half a pixel is 0.01 m at 50 and 0.1 m at 5.
    // Each step must have fewer than half the vertices of the one before, which is why the count
    // is carried along.
    for (const float pixels : {50.0f, 5.0f}) {
        const Mesh seen = ball->SeenAt(pixels).Built();
        EXPECT_LT(seen.Vertices.size() * 2, corners);
        corners = seen.Vertices.size();
        // The ball has a radius of 1. Corners may lie a little outside it, but by less than half a
        // pixel.
        for (const MeshVertex& corner : seen.Vertices)
            ASSERT_LT((corner.Position.Length() - 1.0f) * pixels, 0.5f) << pixels;
        for (const auto& triangles : seen.Triangles)
            for (size_t i = 0; i < triangles.size(); i += 3) {
                // A straight edge between two corners lies deepest inside the ball at its middle.
                // The first edge of each triangle is tried there.
                const Vector3 edge =
                    (seen.Vertices[triangles[i]].Position + seen.Vertices[triangles[i + 1]].Position) * 0.5f;
                ASSERT_LT((1.0f - edge.Length()) * pixels, 0.5f) << pixels;
            }
    }
}

TEST_F(PictureTest, PaintingsShowSignsWithWhatLiesBehindThem)
{
    Files.Files["sign"] = R"({"Class": "Painting", "Resolution": [64, 64], "Parts": [{
        "Shape": "Sign", "Sign": "stop", "Size": [40, 40], "Color": "#FF0000", "Outline": 4, "OutlineColor": "#0000FF",
        "ShadowDown": 8, "ShadowColor": "#00FF00"
    }]})";
    // The file names its class, so the loaded texture can be turned back into a painting. The
    // pointer is empty if something else was loaded.
    const auto painting = std::dynamic_pointer_cast<Painting>(World.Content().Load<Texture>("sign"));
    ASSERT_TRUE(painting);
    Texture picture;
    picture.SetPixels(64, 64, TextureFormat::Color, painting->Paint());
    // Takes pixels counted down from the top, while Of counts from the bottom in parts of the
    // whole. The middle at 32 gives 0.5, and 44 gives about 0.31.
    const auto at = [&](float down) { return Of(picture, {0.5f, 1.0f - down / 64.0f}); };
    // Going down from the middle leads from the sign through its outline to the shadow that sticks
    // out below. Near the top nothing is painted, so alpha is zero there.
    EXPECT_EQ(Word(at(32)), "red");
    EXPECT_EQ(Word(at(44)), "blue");
    EXPECT_EQ(Word(at(50)), "green");
    EXPECT_EQ(at(4).a, 0.0f);
}

TEST_F(PictureTest, AGlobesSkinMeetsItselfAroundTheBall)
{
    Painting skin;
    skin.Resolution = {128.0f, 64.0f};
    PaintPart& paint = skin.Parts.emplace_back();
    paint.Shape = PaintShape::Globe;
    paint.Pattern = PaintPattern::Marble;
    paint.Color = Color::BLACK;
    paint.OtherColor = Color::WHITE;
    skin.OnLoaded();
    const auto pixels = skin.Paint();
    const auto red = [&](int x, int y) { return static_cast<int>(pixels[static_cast<size_t>(y * 128 + x) * 4]); };
    // Three sums over all rows. Columns 0 and 127 are neighbours once the skin is around the ball,
    // 63 and 64 are neighbours anyway, and 0 and 64 are half a turn apart.
    int seam = 0, within = 0, across = 0;
    for (int y = 0; y < 64; ++y) {
        seam += std::abs(red(0, y) - red(127, y));
        within += std::abs(red(64, y) - red(63, y));
        across += std::abs(red(0, y) - red(64, y));
    }
    // The step at the seam may be a few times an ordinary step, plus one for each of the 64 rows
    // so that a very smooth pattern does not fail.
    EXPECT_LT(seam, 4 * within + 64);
    // A skin of one colour would pass the check above. The pattern must therefore differ clearly
    // between places far apart.
    EXPECT_GT(across, 2 * seam);
}
