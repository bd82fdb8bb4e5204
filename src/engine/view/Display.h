#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Object.h"

namespace Engine {

class Camera;
class IContext;
class RenderTexture;
class ScenePainter;
class Texture;
struct DrawList;
struct Rect;

/// Draws each frame of the current world: in a window, or unseen for pictures and tests. There is one at a time.
/// Without one the world runs all the same, and nothing is drawn.
class Display final : public Object {
public:
    /// Opens a window. The answer is null, with one line in the log, when this machine has no screen to open it on.
    static std::unique_ptr<Display> OpenWindow(const std::string& title, int width, int height);
    /// Opens an unseen display, which needs no screen. The answer is null, with one line in the log, when this machine
    /// cannot draw at all.
    static std::unique_ptr<Display> OpenHidden(int width, int height);
    /// Gives the current display, or null when nothing is drawn.
    static Display* Current();

    ~Display();

    /// Tells Input.h, Screen.h, the world and the application what the player did since the last call. It is called
    /// before each frame.
    void ReadEvents();
    /// Answers whether anything on the screen is what this camera sees now, or will be when this frame is drawn. Things
    /// that are drawn only for such a camera may be left out otherwise.
    static bool IsSeen(const Camera& camera);
    /// Draws the pictures of all cameras. Each frame does so in its turn.
    void Draw();
    /// Draws the picture of one camera now.
    void DrawCamera(Camera& camera);
    /// Brings the drawn picture to the window. It is called after each frame.
    void Present();

    /// Gives the latest picture, as pixels.
    std::shared_ptr<Texture> Picture() const;

    ScenePainter& Painter() { return *_painter; }

private:
    explicit Display(std::unique_ptr<IContext> context);
    /// Draws a camera's picture but for the parts, given as shares of it, that others will hide.
    void DrawCamera(Camera& camera, const DrawList& graphics, const std::vector<Rect>& hidden);
    void FitScreen();

    std::unique_ptr<IContext> _context;
    std::unique_ptr<ScenePainter> _painter;
    std::shared_ptr<RenderTexture> _screen;
};

} // namespace Engine
