#pragma once

#include <chrono>
#include <optional>

namespace Network {

struct ConnectionTimes;

/// Draws a wait between the two times: a server that fell is not to meet all its players at once.
std::chrono::milliseconds RandomWait(const ConnectionTimes& times);

/// A server that ends each line as soon as it is made would be asked for the next at once, by everybody. The second one
/// in a row waits for a moment, and each next one longer, until it waits as long as after any other failure.
class SignInPace final {
public:
    /// Tells how long the sign-in that is about to begin has to wait.
    std::chrono::milliseconds NextWait(const ConnectionTimes& times);
    /// Tells that the latest sign-in has failed, which may have taken it long.
    void OnFailure() { _latest = std::chrono::steady_clock::now(); }

private:
    std::optional<std::chrono::steady_clock::time_point> _latest; ///< The time when the latest sign-in began or failed.
    int _quickOnes = 0; ///< How many sign-ins in a row came at once after the one before them.
};

} // namespace Network
