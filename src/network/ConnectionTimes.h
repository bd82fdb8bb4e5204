#pragma once

#include <chrono>

namespace Network {

/// All waits of the connection to the server; tests shorten them.
struct ConnectionTimes {
    using Milliseconds = std::chrono::milliseconds;

    Milliseconds ReconnectMin{1500}; ///< A disconnect is told after a random wait between these two,
    /// The wait is drawn by chance up to this, so that a server that fell does not meet all its players at once.
    Milliseconds ReconnectMax{5000};

    Milliseconds VersionFileAttempt{5000}; ///< The wait for one answer of the version file.
    Milliseconds VersionFilePause{1000}; ///< The pause before the version file is asked again.
    Milliseconds VersionList{30000}; ///< The wait for the server's list of its versions.

    Milliseconds Opening{10000}; ///< How long a server that was reached may take to open the socket.
    Milliseconds Answer{30000}; ///< How long neither a request nor its answer may move before the line is dropped.
    Milliseconds Notice{5000}; ///< How long a player is without a line before the game says so.
    Milliseconds KeepAlive{5000}; ///< How often a quiet line says that it is alive.
    Milliseconds Approval{60000}; ///< How long the connection tries to come back before it asks anew whether it may.
    Milliseconds Goodbye{2000}; ///< A goodbye that the server does not answer holds the line no longer than this.
    Milliseconds LastGoodbye{300}; ///< A goodbye holds the program's end no longer than this.

    Milliseconds ConnectivityCheck{2500}; ///< How often the device is asked whether it has a network.
};

inline float ToSeconds(std::chrono::milliseconds time) { return std::chrono::duration<float>(time).count(); }

} // namespace Network
