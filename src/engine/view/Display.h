#pragma once

#include <memory>
#include <string>

#include "engine/base/Object.h"

namespace Engine {

class Camera;
class IContext;
class RenderTexture;
class ScenePainter;
class Texture;
struct DrawList;
struct Rect;

/// Draws each frame of the current world: in a window, or unseen for pictures and tests. There is one at a time;
/// without one the world runs all the same, and nothing is drawn.
class Display final : public Object {
public:
    /// Null, with one line in the log, when this machine has no screen to open a window on.
    static std::unique_ptr<Display> OpenWindow(const std::string& title, int width, int height);
    /// Needs no screen. Null, with one line in the log, when this machine cannot draw at all.
    static std::unique_ptr<Display> OpenHidden(int width, int height);
    /// Null when nothing is drawn.
    static Display* Current();

    ~Display();

    /// Tells what the player did since the last call to Input.h, Screen.h, the world and the application. Before each
    /// frame.
    void ReadEvents();
    /// Whether anything on the screen is what this camera sees now, or will be when this frame is drawn. Whoever draws
    /// something only for its sake may leave it out where not.
    static bool IsSeen(const Camera& camera);
    /// Draws what the cameras see. Each frame does so in its turn.
    void Draw();
    /// What one of them sees, now.
    void DrawCamera(Camera& camera);
    /// Brings what was drawn to the window. After each frame.
    void Present();

    /// What was drawn last, as pixels.
    std::shared_ptr<Texture> Picture() const;

    ScenePainter& Painter() { return *_painter; }

private:
    explicit Display(std::unique_ptr<IContext> context);
    /// All but the parts of its picture, as shares, that others will hide.
    void DrawCamera(Camera& camera, const DrawList& graphics, const std::vector<Rect>& hidden);
    void FitScreen();

    std::unique_ptr<IContext> _context;
    std::unique_ptr<ScenePainter> _painter;
    std::shared_ptr<RenderTexture> _screen;
};

} // namespace Engine
