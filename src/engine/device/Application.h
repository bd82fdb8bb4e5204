#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Event.h"

namespace Engine {

/// The program as the system sees it.
struct Application {
    std::string Version; ///< The version of the build.
    std::string Identifier = "com.example.game"; ///< Stores and the system know the program by this name.

    int TargetFrameRate = 60;
    int VerticalSync = 0; ///< The number of screen refreshes a frame. 0 leaves the pace to the target frame rate.
    bool SleepAllowed = true; ///< The screen may go dark while nobody touches it.

    /// Opens an address. The default hands web and mail addresses to the desktop, and tests replace it.
    Delegate<bool(const std::string&)> AddressOpener{};
    std::vector<std::string> OpenedAddresses{};

    /// Opens an address, and answers false when nothing could open it.
    bool OpenAddress(const std::string& address);

    /// Asks the frame loop to end after this frame.
    void Quit() { QuitRequested = true; }
    bool QuitRequested = false;
};

/// Gives the one application.
Application& App();

} // namespace Engine
