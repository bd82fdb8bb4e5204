#pragma once

#include <ctime>

/// Gives the processor time that this thread has taken so far. Other work on the machine does not count, as it would
/// for a clock.
inline double SecondsOfThread()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}
