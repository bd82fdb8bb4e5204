#pragma once

#include <chrono>
#include <thread>

/// Goes on, step by step, until the condition holds, as threads, disks and lines take their own time, and more of it on
/// a busy machine. The answer is false when two minutes were not enough.
template <class Condition, class Step>
bool WaitUntil(Condition isDone, Step step)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
    while (!isDone()) {
        if (std::chrono::steady_clock::now() > end)
            return false;
        step();
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return true;
}
template <class Condition>
bool WaitUntil(Condition isDone)
{
    return WaitUntil(isDone, [] { });
}
