#pragma once

#include <chrono>
#include <type_traits>

#include <benchmark/benchmark.h>

/// Gives the mean seconds that one round of the work takes. The work may take the number of the round.
template <class Work>
double SecondsOf(int rounds, Work&& work)
{
    const auto start = std::chrono::steady_clock::now();
    for (int round = 0; round < rounds; ++round) {
        if constexpr (std::is_invocable_v<Work&, int>)
            work(round);
        else
            work();
        benchmark::ClobberMemory();
    }
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / rounds;
}

template <class Work>
double SecondsOf(Work&& work)
{
    return SecondsOf(1, work);
}
