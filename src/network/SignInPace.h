#pragma once

#include <chrono>
#include <optional>

namespace Network {

struct ConnectionTimes;

/// Draws a wait between the two times: a server that fell is not to meet all its players at once.
std::chrono::milliseconds RandomWait(const ConnectionTimes& times);

/// A server that ends each line as soon as it is made would be asked for the next at once, by everybody. The second one
/// in a row waits for a moment, and each next one longer, until it waits as long as after any other failure. A server
/// that says it is busy is left alone for three times as long in the end.
class SignInPace final {
public:
    /// Tells how long the sign-in that is about to begin has to wait.
    std::chrono::milliseconds NextWait(const ConnectionTimes& times);
    /// Tells that the latest sign-in has failed, which may have taken it long.
    void OnFailure(bool isServerBusy);

private:
    std::optional<std::chrono::steady_clock::time_point> _latest; ///< The time when the latest sign-in began or failed.
    int _eighths = 0; ///< The latest wait as a part of a random one. It is 0 unless sign-ins follow each other at once.
    bool _isServerBusy = false;
};

} // namespace Network
