#include "engine/base/Random.h"

#include <chrono>

namespace Engine {

Random::Random(uint64_t seed)
    : _state(seed)
{
}

uint32_t Random::Next()
{
    // This is the SplitMix generator, for which every seed is a good one, 0 too.
    _state += 0x9E3779B97F4A7C15u;
    uint64_t mixed = _state;
    mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9u;
    mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EBu;
    return static_cast<uint32_t>((mixed ^ (mixed >> 31)) >> 32);
}

float Random::Value()
{
    constexpr uint32_t STEPS = (1u << 24) - 1; // The highest whole number up to which a float holds every one.
    return static_cast<float>(Next() >> 8) / static_cast<float>(STEPS);
}

int Random::Between(int from, int to)
{
    if (to <= from)
        return from;
    const uint64_t count = static_cast<uint64_t>(int64_t(to) - from) + 1;
    return static_cast<int>(from + static_cast<int64_t>((Next() * count) >> 32));
}

Random& Random::Shared()
{
    static Random shared(static_cast<uint64_t>(std::chrono::system_clock::now().time_since_epoch().count()));
    return shared;
}

} // namespace Engine
