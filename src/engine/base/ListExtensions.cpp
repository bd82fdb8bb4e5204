/*
 * Fills a table from the seed, then draws each number as the difference of two places in it and
 * writes it back. Every draw changes the table, so equal results need equal seeds and equally many
 * earlier draws.
 */
#include "engine/base/ListExtensions.h"

#include <cstdlib>

// The numbers come from Knuth's subtractive generator.

namespace {

constexpr int32_t MAX = INT32_MAX;

int32_t WrappedDifference(int32_t a, int32_t b)
{
    return static_cast<int32_t>(static_cast<uint32_t>(a) - static_cast<uint32_t>(b));
}

/// Gives the difference of two numbers below MAX, led back into the range they come from.
int32_t Subtract(int32_t a, int32_t b)
{
    const int32_t difference = WrappedDifference(a, b);
    return difference < 0 ? static_cast<int32_t>(static_cast<uint32_t>(difference) + MAX) : difference;
}

} // namespace

ShuffleRandom::ShuffleRandom(int32_t seed)
{
    // The lowest seed has no positive counterpart in 32 bits, so MAX stands in.
    int32_t mj = 161'803'398 - (seed == INT32_MIN ? MAX : std::abs(seed));
    int32_t mk = 1;
    _state[55] = mj;
    for (int i = 1; i < 55; ++i) {
        // 21 and 55 share no factor, so places 1 to 54 are each filled once: 21, 42, 8 and so on.
        const int place = 21 * i % 55;
        _state[place] = mk;
        mk = Subtract(mj, mk);
        mj = _state[place];
    }
    for (int round = 0; round < 4; ++round)
        for (int i = 1; i < LENGTH; ++i)
            _state[i] = Subtract(_state[i], _state[1 + (i + 30) % 55]);
}

int32_t ShuffleRandom::Next(int32_t top) { return static_cast<int32_t>(NextRaw() * (1.0 / MAX) * top); }

int32_t ShuffleRandom::NextRaw()
{
    const auto step = [](int& place) { place = place + 1 < LENGTH ? place + 1 : 1; };
    step(_next);
    step(_nextPartner);
    int32_t result = WrappedDifference(_state[_next], _state[_nextPartner]);
    // MAX would scale to 1 and let `Next` return the top itself, which is past the end of a
    // shuffled list.
    if (result == MAX)
        --result;
    if (result < 0)
        result += MAX;
    return _state[_next] = result;
}
