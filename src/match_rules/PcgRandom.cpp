/*
 * Steps a 64-bit state and mixes it down to 32 bits a draw; ranges and doubles are built from such
 * draws. Each draw moves the state on, so two generators stay equal only if they make the same
 * calls in the same order.
 */
#include "match_rules/PcgRandom.h"

#include <algorithm>
#include <bit>
#include <random>

namespace Orvel::Vesk::Common::Misc {
namespace {

constexpr double INVERSE_32_BIT = 2.3283064365386963e-10;
constexpr double INVERSE_52_BIT = 2.220446049250313e-16;
constexpr double JUST_ABOVE_HALF = 0.5000000000000001;

} // namespace

uint64_t PcgRandom::GetSeed()
{
    static thread_local std::random_device source;
    const uint64_t low = source();
    return uint64_t{source()} << 32 | low;
}

uint32_t PcgRandom::Pcg32(uint64_t& state, uint64_t stream)
{
    state = state * 0x5851F42D4C957F2Du + stream;
    const auto mixed = static_cast<uint32_t>((state >> 45) ^ (state >> 27));
    return std::rotr(mixed, static_cast<int>(state >> 59));
}

uint32_t PcgRandom::GetUInt32(uint32_t exclusiveHigh)
{
    // Numbers below the threshold would make the low results likelier than the others.
    const uint32_t threshold = (0u - exclusiveHigh) % exclusiveHigh;
    // For a bound of 10 the threshold is 6: 0 to 5 are drawn again, and each remainder is left
    // equally often. The bound must not be 0.
    for (;;)
        if (const uint32_t drawn = GetUInt32(); drawn >= threshold)
            return drawn % exclusiveHigh;
}

int64_t PcgRandom::GetBetween(int64_t x, int64_t y)
{
    const int64_t low = std::min(x, y);
    const int64_t count = std::max(x, y) - low + 1;
    // Nearly the whole range is drawn as it comes.
    return count <= 0xFFFFFFFE ? low + GetUInt32(static_cast<uint32_t>(count)) : GetUInt32();
}

int32_t PcgRandom::GetInt32(int32_t x, int32_t y) { return static_cast<int32_t>(GetBetween(x, y)); }
uint32_t PcgRandom::GetUInt32(uint32_t x, uint32_t y) { return static_cast<uint32_t>(GetBetween(x, y)); }

double PcgRandom::GetDouble()
{
    // The first draw has its own statement because C++ does not fix the order in which arguments
    // are evaluated.
    const int32_t x = GetInt32();
    return CreateDouble(x, GetInt32());
}

double PcgRandom::CreateDouble(int32_t x, int32_t y)
{
    return x * INVERSE_32_BIT + JUST_ABOVE_HALF + (y & 0xFFFFF) * INVERSE_52_BIT;
}

} // namespace Orvel::Vesk::Common::Misc
