#include "network/SignInPace.h"

#include <algorithm>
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
    constexpr int SHORTER_ONES = 3; // The number of waits before the first one of full length, each half of the next.
    const std::chrono::milliseconds wait = _quickOnes == 0
        ? std::chrono::milliseconds(0)
        : RandomWait(times) / (1 << std::max(SHORTER_ONES + 1 - _quickOnes, 0));
    _latest = now + wait;
    return wait;
}

} // namespace Network
