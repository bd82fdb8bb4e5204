#pragma once

#include <ctime>

/// What this thread has taken of the processor so far. Others on the machine do not count, as they do for a clock.
inline double SecondsOfThread()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}
