/*
 * Checks grabbing and blurring the screen, fitting a camera to the screen's width, and moving a
 * texture. The grabbing tests draw two plain colours side by side on a hidden display and read
 * single pixels back, so a wrong camera, area or strength of blur shows as a wrong colour. They
 * stop at once with the log's text if no display can be opened. The blur shaders are read from the
 * project's content folder, so the working directory has to be its root.
 */
#include "foundation/view/unused/CameraTools.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/device/Files.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Content.h"
#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"
#include "engine/ui/RegisterUi.h"
#include "engine/ui/Screen.h"
#include "engine/view/Camera.h"
#include "engine/view/Display.h"
#include "engine/view/RegisterView.h"
#include "engine/view/Renderer.h"
#include "foundation/view/RegisterFoundationView.h"
#include "foundation/view/unused/Panner.h"
#include "tests/foundation/TestLog.h"

using namespace Engine;
using namespace Toolbox::CameraTools;

namespace {

constexpr int SIZE = 64;

/// Gives each test two cameras side by side, one of which sees nothing but red, the other nothing but blue.
class ScreenGrabberTest : public testing::Test {
protected:
    // The cameras are made while the members are set up, so the world and the display have to be
    // declared before them.
    ScreenGrabberTest()
        : left(MakeCamera(0.0f, Color::RED))
        , right(MakeCamera(0.5f, Color::BLUE))
    {
        world.Content().SetSource(&content);
    }

    Camera& MakeCamera(float x, Color background)
    {
        auto& camera = world.Create<Camera>("Camera");
        camera.Clear = CameraClear::Color;
        camera.Background = background;
        // The viewport is given in shares of the screen: half the width from x on, and the full
        // height. With 64 pixels the border lies between columns 31 and 32.
        camera.Viewport = {x, 0.0f, 0.5f, 1.0f};
        return camera;
    }

    /// Gives the colour of a pixel half way up.
    static Color At(const Texture& image, int x)
    {
        // Pixels are stored row by row with four bytes each: x = 3 in row 32 starts at byte (32 *
        // 64 + 3) * 4 = 8204. An image without pixels makes at() throw.
        const uint8_t* pixel = &image.Pixels().at(static_cast<size_t>(SIZE / 2 * SIZE + x) * 4);
        return Color::FromBytes(pixel[0], pixel[1], pixel[2], pixel[3]);
    }

    TestLog log;
    MemoryContent content;
    World world;
    const std::unique_ptr<Display> display = Display::OpenHidden(SIZE, SIZE);
    Camera& left;
    Camera& right;
};

} // namespace

TEST_F(ScreenGrabberTest, TakesWhatTheCamerasSee)
{
    ASSERT_TRUE(display) << log.Text();
    const auto both = ScreenGrabber::Grab(SIZE, SIZE);
    EXPECT_EQ(At(*both, 3), Color::RED);
    EXPECT_EQ(At(*both, SIZE - 3), Color::BLUE);
    // The image is reused, so the red of the first grab must be gone from the left half, which the
    // right camera does not cover.
    ScreenGrabber::Grab(right, *both);
    EXPECT_NE(At(*both, 3), Color::RED);
    EXPECT_EQ(At(*both, SIZE - 3), Color::BLUE);
    EXPECT_FALSE(right.Target) << "it goes on drawing on the screen";
}

TEST_F(ScreenGrabberTest, BlursWithTheShadersOfTheContent)
{
    ASSERT_TRUE(display) << log.Text();
    Texture image(SIZE, SIZE);
    ScreenGrabber::GrabWithBlur(image, 1.0f, 1);
    // Emptiness is asked first because At() would throw on an image without pixels. The content
    // has no shaders yet, so a hint in the log is expected instead of a picture.
    EXPECT_TRUE(image.Pixels().empty() || At(image, 3) != Color::RED);
    EXPECT_TRUE(log.Text().starts_with("<b>[]</b> <i>ScreenGrabber  You should move ")) << log.Text();

    for (const char* name : {"shaders/Custom/SH_VerticalBlur", "shaders/Custom/SH_HorisontalBlur"})
        content.Files[name] = ReadFile("content/BuiltIn/" + std::string(name) + ".glsl").value();
    // Without a round of blur the last red column stays pure red, which proves that the mixing
    // below comes from the blur.
    ScreenGrabber::GrabWithBlur(image, 1.0f, 0);
    EXPECT_EQ(At(image, SIZE / 2 - 1), Color::RED);
    ScreenGrabber::GrabWithBlur(image, 1.0f, 2);
    EXPECT_EQ(At(image, 3), Color::RED);
    // On both sides of the border about half of each colour is left, while column 3 is too far
    // away to take in any blue.
    EXPECT_NEAR(At(image, SIZE / 2 - 1).r, 0.55f, 0.1f);
    EXPECT_NEAR(At(image, SIZE / 2).b, 0.55f, 0.1f);
}

TEST(ViewResizer, FillsTheWidthOfTheScreen)
{
    const World world;
    Screen::SetSize(1000, 2000);
    auto& camera = World::Current().Create<Camera>("Camera");
    // 500 pixels at 100 per unit are 5 units across. The screen is twice as high as wide, so 10
    // units are seen from top to bottom, and the orthographic size is half of that.
    ViewResizer::Resize(camera, 500.0f, 100.0f);
    EXPECT_EQ(camera.OrthographicSize, 5.0f);
}

TEST(Panner, MovesTheTextureOfItsOwnRenderer)
{
    Clock::Reset();
    World world;
    // The classes have to be registered before the object is read, as the text names them.
    RegisterUi(world.Classes());
    RegisterView(world.Classes());
    RegisterFoundationView(world.Classes());
    SceneObject& water = *ReadObject(
        R"({"Name": "Water", "Panner": {"Speed": [1, -2]}, "MeshRenderer": {"Materials": [{"Shader": "Unlit"}]}})",
        "test", world.ActiveScene());
    auto& renderer = *water.FindBehaviour<Renderer>();
    // Kept to show that the panner moves the renderer's own material: moving the shared one would
    // shift every object that uses it.
    const std::shared_ptr<Material> shared = renderer.SharedMaterial();
    world.Step(0.1f);
    const Vector2 offset = renderer.OwnMaterial()->TextureOffset();
    // Speed times time: 1 * 0.1 and -2 * 0.1.
    EXPECT_NEAR(offset.x, 0.1f, 0.01f);
    EXPECT_NEAR(offset.y, -0.2f, 0.02f);
    EXPECT_EQ(shared->TextureOffset(), Vector2());

    // Once textures are named, those move and the main one stays where it was.
    water.FindBehaviour<Toolbox::Rendering::Panner>()->TextureNames = {"_GlossTex"};
    world.Step(0.1f);
    EXPECT_EQ(renderer.OwnMaterial()->TextureOffset(), offset);
    EXPECT_GT(renderer.OwnMaterial()->TextureOffset("_GlossTex").x, 0.0f);
}
