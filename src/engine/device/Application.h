#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Event.h"

namespace Engine {

/// The program as the system sees it.
struct Application {
    std::string Version; ///< the build's
    std::string Identifier = "com.example.game"; ///< by which stores and the system know it

    int TargetFrameRate = 60;
    int VerticalSync = 0; ///< screen refreshes a frame; 0 leaves the pace to the target frame rate
    bool SleepAllowed = true; ///< whether the screen may go dark while nobody touches it

    /// What the system does with an address; replaced in tests. The default hands web and mail addresses to the
    /// desktop.
    Delegate<bool(const std::string&)> AddressOpener{};
    std::vector<std::string> OpenedAddresses{};

    /// False when nothing could open it.
    bool OpenAddress(const std::string& address);

    /// Asks the frame loop to end after this frame.
    void Quit() { QuitRequested = true; }
    bool QuitRequested = false;
};

/// The one application.
Application& App();

} // namespace Engine
