#pragma once

#include <chrono>

namespace Network {

/// All waits of the connection to the server; tests shorten them.
struct ConnectionTimes {
    using Milliseconds = std::chrono::milliseconds;

    Milliseconds ReconnectMin{1500}; ///< a disconnect is told after a random wait,
    Milliseconds ReconnectMax{5000}; ///< so that a server that fell does not meet all its players at once

    Milliseconds VersionFileAttempt{5000}; ///< for one answer of the version file
    Milliseconds VersionFilePause{1000}; ///< before it is asked again
    Milliseconds VersionList{30000}; ///< for the server's list of its versions

    Milliseconds Opening{10000}; ///< for a server that is reached to open the socket
    Milliseconds Answer{30000}; ///< for a request that doesn't move, nor its answer: then the line is dropped
    Milliseconds Notice{5000}; ///< whoever is without a line for so long is told
    Milliseconds KeepAlive{5000}; ///< a quiet line says so often that it is alive
    Milliseconds Goodbye{2000}; ///< a goodbye that the server does not answer holds the line no longer
    Milliseconds LastGoodbye{300}; ///< nor the program's end

    Milliseconds ConnectivityCheck{2500}; ///< how often the device is asked whether it has a network
};

inline float ToSeconds(std::chrono::milliseconds time) { return std::chrono::duration<float>(time).count(); }

} // namespace Network
