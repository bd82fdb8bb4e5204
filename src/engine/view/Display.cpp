/*
 * Keeps the one drawing surface and fills it each frame. The screen is a render texture of the
 * window's size, so cameras and the interface draw into it first, and Present copies it to the
 * window afterwards. In a frame ReadEvents comes first, as it refits the texture, then Draw runs
 * in the world's draw phase, then Present. Draw asks the interface for its list, leaves out
 * cameras that later ones cover, paints the rest in order with their image effects, and puts the
 * interface on top.
 */
#include "engine/view/Display.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cassert>

#include "engine/base/Backwards.h"
#include "engine/device/Device.h"
#include "engine/scene/World.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Screen.h"
#include "engine/ui/UserInterface.h"
#include "engine/view/Camera.h"
#include "engine/view/Graphics.h"
#include "engine/view/gl/Context.h"
#include "engine/view/gl/GpuTarget.h"
#include "engine/view/gl/ScenePainter.h"

namespace Engine {

namespace {

Display* current = nullptr;

// A camera hides the earlier ones when it draws to the screen, its viewport reaches all four
// edges, and it fills its background, be it by sky, by colour or by a cover of its own in the
// list. A viewport from 0 to 0.5 leaves half of the screen open, so it hides nothing here.
bool HidesOthers(const Camera& camera, const std::vector<DrawCover>& covers)
{
    const Rect& part = camera.Viewport;
    return !camera.Target && part.x <= 0.0f && part.y <= 0.0f && part.x + part.width >= 1.0f
        && part.y + part.height >= 1.0f
        && (camera.Clear == CameraClear::Sky || camera.Clear == CameraClear::Color || FindCover(covers, &camera));
}

/// Gives the cameras in the order in which they draw: those with a picture of their own, and those on the screen that
/// nothing hides.
std::vector<Camera*> SeenCameras(const std::vector<DrawCover>& covers)
{
    std::vector<Camera*> cameras = Camera::All(), seen;
    // A cover that belongs to no camera hides all screen cameras from the start. The walk then
    // goes from the last camera to the first, and the flag changes after the test, so the hiding
    // camera itself is kept. With screen cameras A, B and C, where B fills the screen, C and B
    // stay and A is dropped. Inserting at the front restores the drawing order.
    bool isHidden = FindCover(covers, nullptr) != nullptr;
    for (Camera* camera : Backwards(cameras)) {
        if (camera->Target || !isHidden)
            seen.insert(seen.begin(), camera);
        isHidden = isHidden || HidesOthers(*camera, covers);
    }
    return seen;
}

/// Gives the behaviour as an image effect, or null unless it is one that runs.
IImageEffect* FindEffect(Behaviour* behaviour)
{
    return behaviour->IsRunning() ? dynamic_cast<IImageEffect*>(behaviour) : nullptr;
}

void TellDevice()
{
    const auto text = [](GLenum what) { return std::string(reinterpret_cast<const char*>(glGetString(what))); };
    Device().GraphicsName = text(GL_RENDERER);
    Device().GraphicsVersion = text(GL_VERSION);
    Device().GraphicsApi = GraphicsApi::OpenGlCore;
    Device().SupportsEtc2Textures = epoxy_has_gl_extension("GL_ARB_ES3_compatibility");
}

} // namespace

std::unique_ptr<Display> Display::OpenWindow(const std::string& title, int width, int height)
{
    auto context = OpenWindowContext(title, width, height);
    // The constructor is private, so make_unique cannot reach it.
    return context ? std::unique_ptr<Display>(new Display(std::move(context))) : nullptr;
}

std::unique_ptr<Display> Display::OpenHidden(int width, int height)
{
    auto context = OpenHiddenContext(width, height);
    return context ? std::unique_ptr<Display>(new Display(std::move(context))) : nullptr;
}

Display* Display::Current() { return current; }

Display::Display(std::unique_ptr<IContext> context)
    : _context(std::move(context))
{
    // The order matters: the context must have begun before the painter is made, glGetString
    // answers or a target is fitted. Draw joins the frame last, when all that it uses exists.
    assert(!current);
    current = this;
    BeginGlContext();
    _painter = std::make_unique<ScenePainter>();
    TellDevice();
    FitScreen();
    if (World::HasCurrent())
        World::Current().At(FramePhase::Draw).Add({*this, &Display::Draw});
}

Display::~Display()
{
    if (World::HasCurrent())
        World::Current().At(FramePhase::Draw).Remove({*this, &Display::Draw});
    // The painter and the screen go while the context still lives, as they hold things made in it.
    // The context itself is a member and goes after this body.
    _painter = nullptr;
    _screen = nullptr;
    EndGlContext();
    current = nullptr;
}

void Display::FitScreen()
{
    const Vector2Int size = _context->Size();
    if (_screen && Vector2Int{_screen->Width(), _screen->Height()} == size)
        return;
    _screen = std::make_shared<RenderTexture>(size.x, size.y);
    // The size is read back from the target, so that Screen tells the size that is really drawn.
    Screen::SetSize(_screen->Width(), _screen->Height());
}

void Display::ReadEvents()
{
    _context->ReadEvents();
    FitScreen();
}

bool Display::IsSeen(const Camera& camera)
{
    const std::vector<Camera*> seen = SeenCameras(UserInterface::Current().Covers());
    return std::ranges::find(seen, &camera) != seen.end();
}

void Display::Draw()
{
    Graphics::Clear(*_screen, Color::BLACK);
    const DrawList& graphics = UserInterface::Current().Draw();
    const std::vector<Camera*> cameras = SeenCameras(graphics.Covers);
    std::vector<Rect> hidden; // The areas that cameras hide from those before them, the last camera's first.
    std::vector<size_t> hiddenByLater(cameras.size());
    // Each camera needs the areas hidden by those after it, but not its own. Going backwards, the
    // count before a camera adds its parts marks where the later ones' areas end. If the last of
    // three cameras adds 2 areas and the middle one 1, the counts are 3, 2 and 0.
    for (size_t i = cameras.size(); i-- > 0;) {
        hiddenByLater[i] = hidden.size();
        if (!cameras[i]->Target && cameras[i]->Viewport == Rect{0.0f, 0.0f, 1.0f, 1.0f})
            UserInterface::Current().Order().AddHiddenParts(*cameras[i], hidden);
    }
    for (size_t i = 0; i < cameras.size(); ++i) {
        // The counts fall or stay equal from camera to camera, so this just cuts the list and
        // never adds empty areas.
        hidden.resize(hiddenByLater[i]);
        DrawCamera(*cameras[i], graphics, hidden);
    }
    _painter->DrawOnScreen(graphics, *_screen);
}

void Display::DrawCamera(Camera& camera) { DrawCamera(camera, UserInterface::Current().Draw(), {}); }

void Display::DrawCamera(Camera& camera, const DrawList& graphics, const std::vector<Rect>& hidden)
{
    const std::shared_ptr<RenderTexture> target = camera.Target ? camera.Target : _screen;
    // The list is a copy, as an effect may change the object's own.
    const std::vector<Behaviour*> behaviours = camera.Owner()->Behaviours();
    // Hidden parts may be left out only if nobody else reads the picture. A target of its own, a
    // depth texture or an image effect may use any pixel, so then all of it is painted.
    const bool isWholeUsed =
        target != _screen || camera.DrawsDepthTexture || std::ranges::any_of(behaviours, FindEffect);
    _painter->Draw(camera, graphics, *target, isWholeUsed ? std::vector<Rect>() : hidden);
    for (Behaviour* behaviour : behaviours) {
        IImageEffect* effect = FindEffect(behaviour);
        if (!effect)
            continue;
        // An effect cannot read the picture that it draws into, so it gets a copy. Each effect
        // thus works on the result of the one before. The copy returns to the free targets at the
        // end of each round, where the next effect finds it again.
        const auto source = Graphics::Temporary(target->Width(), target->Height(), target->Made());
        Graphics::Blit(*target, *source);
        effect->OnRenderImage(*source, *target);
    }
}

void Display::Present()
{
    const GLint width = _screen->Width(), height = _screen->Height();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, TargetOnCard(*_screen).LatestBuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    _context->Present();
}

std::shared_ptr<Texture> Display::Picture() const
{
    const auto picture = Graphics::Read(*_screen);
    // The picture is made opaque, as a screen has no opacity of its own.
    std::vector<uint8_t>& pixels = picture->ChangePixels();
    for (size_t i = 3; i < pixels.size(); i += 4)
        pixels[i] = 255;
    return picture;
}

} // namespace Engine
