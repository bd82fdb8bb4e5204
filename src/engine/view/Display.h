#pragma once

#include <memory>
#include <string>

#include "engine/base/Object.h"

namespace Engine {

class Texture;

/// Draws each frame of the current world: in a window, or unseen for pictures and tests. There is one at a time; without
/// one the world runs all the same, and nothing is drawn.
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
    /// Draws the world now. Each frame does so in its turn.
    void Draw();
    /// Brings what was drawn to the window. After each frame.
    void Present();

    /// What was drawn last.
    std::shared_ptr<Texture> Picture() const;

private:
    struct Platform;
    class Painter;

    Display(std::unique_ptr<Platform> platform);

    std::unique_ptr<Platform> _platform;
};

/// Writes pixels made by code or read back as a PNG file. False, with one line in the log, when it cannot be written.
bool SavePicture(const Texture& picture, const std::string& path);
/// The same in memory.
std::string EncodePicture(const Texture& picture);

} // namespace Engine
