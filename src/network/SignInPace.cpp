#include "network/SignInPace.h"

#include <random>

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
    _quickOnes = _latest && now - *_latest < times.ReconnectMin ? _quickOnes + 1 : 0;
    const std::chrono::milliseconds wait = _quickOnes < 2 ? std::chrono::milliseconds(0) : RandomWait(times);
    _latest = now + wait;
    return wait;
}

} // namespace Network
