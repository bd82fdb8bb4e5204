#pragma once

#include <memory>
#include <vector>

namespace Engine {
class Camera;
class Texture;
} // namespace Engine

namespace Toolbox::CameraTools {

/// Takes a picture of what cameras see now: of one, of several over each other, or of all in the scene. It becomes a
/// new texture, or fills one that is there.
class ScreenGrabber final {
public:
    using Image = std::shared_ptr<Engine::Texture>;
    using Cameras = std::vector<Engine::Camera*>;

    static Image Grab(int width, int height);
    static Image Grab(const Cameras& cameras, int width, int height);
    static Image Grab(Engine::Camera& camera, int width, int height);
    static void Grab(Engine::Texture& image);
    static void Grab(Engine::Camera& camera, Engine::Texture& image);

    /// Blurs the picture several times, by `strength` pixels each. Without the two shaders of the content it stays as
    /// it is.
    static Image GrabWithBlur(int width, int height, float strength, int iterations);
    static Image GrabWithBlur(const Cameras& cameras, int width, int height, float strength, int iterations);
    static Image GrabWithBlur(Engine::Camera& camera, int width, int height, float strength, int iterations);
    static void GrabWithBlur(Engine::Texture& image, float strength, int iterations);
    static void GrabWithBlur(Engine::Camera& camera, Engine::Texture& image, float strength, int iterations);
};

class ViewResizer final {
public:
    /// Lets an orthographic camera show art of this width, in pixels, over the whole width of the screen.
    static void Resize(Engine::Camera& camera, float targetWidth, float pixelsPerUnit);
};

} // namespace Toolbox::CameraTools
