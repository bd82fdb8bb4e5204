#include "network/SignInPace.h"

#include <algorithm>
#include <random>
#include <utility>

#include "network/GameConnectionStateMachine.h"

namespace Network {

std::chrono::milliseconds RandomWait(const ConnectionTimes& times)
{
    std::random_device random;
    return std::chrono::milliseconds(
        std::uniform_int_distribution(times.ReconnectMin.count(), times.ReconnectMax.count() - 1)(random));
}

std::chrono::milliseconds SignInPace::NextWait(const ConnectionTimes& times)
{
    const auto now = std::chrono::steady_clock::now();
    const bool isQuick = _latest && now - *_latest < times.ReconnectMin;
    const int most = std::exchange(_isServerBusy, false) ? 24 : 8;
    _eighths = isQuick ? std::clamp(2 * _eighths, 1, most) : 0;
    const std::chrono::milliseconds wait = _eighths * RandomWait(times) / 8;
    _latest = now + wait;
    return wait;
}

void SignInPace::OnFailure(bool isServerBusy)
{
    _latest = std::chrono::steady_clock::now();
    _isServerBusy = isServerBusy;
}

} // namespace Network
