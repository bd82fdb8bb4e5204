/*
 * Renders cameras into temporary targets and copies the pixels into a texture, and fits an
 * orthographic camera to a width. The Grab overloads all end in FillSharp and the GrabWithBlur
 * overloads in FillBlurred; they differ only in where the cameras and the texture come from.
 * Within these, Draw makes the picture, Through sends it through a material into another target,
 * and Fill reads the result back. The image's own width and height set the size of every target on
 * the way.
 */
#include "foundation/view/unused/CameraTools.h"

#include <utility>

#include "engine/ui/Screen.h"
#include "engine/view/Camera.h"
#include "engine/view/Graphics.h"
#include "foundation/Logger.h"

using Engine::Camera;
using Engine::Graphics;
using Engine::Material;
using Engine::Texture;

namespace Toolbox::CameraTools {

namespace {

using Target = std::shared_ptr<Engine::RenderTexture>;

constexpr const char* VERTICAL_BLUR = "Custom/SH_VerticalBlur";
constexpr const char* HORIZONTAL_BLUR = "Custom/SH_HorisontalBlur";
constexpr const char* BLUR_STRENGTH = "_Blur";

// The cameras draw in the order of the list into one target, which is cleared once before the
// first, so later cameras lie over earlier ones. The pointers must not be null.
Target Draw(const ScreenGrabber::Cameras& cameras, const Texture& image)
{
    const Target target = Graphics::Temporary(image.Width(), image.Height());
    Graphics::Clear(*target, Engine::Color::CLEAR);
    for (Camera* camera : cameras) {
        // The camera's own target is kept and put back after the render, so that the camera goes
        // on drawing where it did before.
        const Target own = std::exchange(camera->Target, target);
        camera->Render();
        camera->Target = own;
    }
    return target;
}

void Fill(Texture& image, const Target& target)
{
    image.SetPixels(image.Width(), image.Height(), Engine::TextureFormat::Color, Graphics::Read(*target)->Pixels());
}

// A pass reads one target while it writes another, so each needs a new one of the same size.
Target Through(const Target& target, const Material& material)
{
    const Target next = Graphics::Temporary(target->Width(), target->Height());
    Graphics::Blit(*target, *next, &material);
    return next;
}

void FillSharp(const ScreenGrabber::Cameras& cameras, Texture& image) { Fill(image, Draw(cameras, image)); }

void FillBlurred(const ScreenGrabber::Cameras& cameras, Texture& image, float strength, int iterations)
{
    // Checked before anything is drawn, so a given image keeps its pixels, and the overloads that
    // make a new texture return it unfilled.
    if (!Graphics::HasShader(VERTICAL_BLUR) || !Graphics::HasShader(HORIZONTAL_BLUR)) {
        Debugging::Logger::LogWarning({},
                                      "ScreenGrabber  You should move 'Custom/SH_VerticalBlur' and "
                                      "'Custom/SH_HorisontalBlur' shaders to 'Resources' folder");
        return;
    }
    Material vertical(VERTICAL_BLUR);
    Material horizontal(HORIZONTAL_BLUR);
    vertical.SetFloat(BLUR_STRENGTH, strength);
    horizontal.SetFloat(BLUR_STRENGTH, strength);
    Target target = Draw(cameras, image);
    // Each round makes two passes, vertical and then horizontal: 3 iterations take 6 passes. With
    // zero or fewer the picture stays sharp. Assigning the result lets go of the target from the
    // round before.
    for (int i = 0; i < iterations; ++i)
        target = Through(Through(target, vertical), horizontal);
    Fill(image, target);
}

ScreenGrabber::Image MakeImage(int width, int height) { return std::make_shared<Texture>(width, height); }

} // namespace

ScreenGrabber::Image ScreenGrabber::Grab(int width, int height) { return Grab(Camera::All(), width, height); }

ScreenGrabber::Image ScreenGrabber::Grab(Camera& camera, int width, int height)
{
    // A list of one camera leads to the overload that does the work.
    return Grab(Cameras{&camera}, width, height);
}

ScreenGrabber::Image ScreenGrabber::Grab(const Cameras& cameras, int width, int height)
{
    const Image image = MakeImage(width, height);
    FillSharp(cameras, *image);
    return image;
}

void ScreenGrabber::Grab(Texture& image) { FillSharp(Camera::All(), image); }

void ScreenGrabber::Grab(Camera& camera, Texture& image) { FillSharp({&camera}, image); }

ScreenGrabber::Image ScreenGrabber::GrabWithBlur(int width, int height, float strength, int iterations)
{
    return GrabWithBlur(Camera::All(), width, height, strength, iterations);
}

ScreenGrabber::Image ScreenGrabber::GrabWithBlur(Camera& camera, int width, int height, float strength, int iterations)
{
    return GrabWithBlur(Cameras{&camera}, width, height, strength, iterations);
}

ScreenGrabber::Image ScreenGrabber::GrabWithBlur(const Cameras& cameras, int width, int height, float strength,
                                                 int iterations)
{
    const Image image = MakeImage(width, height);
    FillBlurred(cameras, *image, strength, iterations);
    return image;
}

void ScreenGrabber::GrabWithBlur(Texture& image, float strength, int iterations)
{
    FillBlurred(Camera::All(), image, strength, iterations);
}

void ScreenGrabber::GrabWithBlur(Camera& camera, Texture& image, float strength, int iterations)
{
    FillBlurred({&camera}, image, strength, iterations);
}

void ViewResizer::Resize(Camera& camera, float targetWidth, float pixelsPerUnit)
{
    const Engine::Vector2 screen = Engine::Screen::Size();
    // The orthographic size is half the visible height in units. For art 1080 wide, a screen of
    // 540 by 960 and 100 pixels per unit, this is 2 * 4.8 = 9.6: the view is 19.2 units high and
    // 10.8 wide, which is 1080 pixels of art.
    camera.OrthographicSize = targetWidth / screen.x * (screen.y * 0.5f / pixelsPerUnit);
}

} // namespace Toolbox::CameraTools
