#pragma once

#include <cassert>
#include <cstddef>
#include <cstdint>

namespace Engine {

/// A source of even random numbers. One seed gives one sequence on every machine.
class Random final {
public:
    explicit Random(uint64_t seed);

    /// Gives a number from 0 to 1, both included.
    float Value();
    /// Gives a number between the two ends, both included.
    float Range(float from, float to) { return from + (to - from) * Value(); }
    int Between(int from, int to);
    /// Gives a number below the top, or `from` when there is nothing between.
    int Below(int from, int top) { return top > from ? Between(from, top - 1) : from; }
    int Below(int top) { return Below(0, top); }
    uint32_t Next();

    /// Picks an item of a list that is not empty.
    template <class Items>
    auto& Pick(Items& items)
    {
        assert(!items.empty());
        return items[static_cast<size_t>(Below(static_cast<int>(items.size())))];
    }

    /// Gives the source that everybody shares on the main thread. Tests give it a seed: `Random::Shared() = Random(7)`.
    static Random& Shared();

private:
    uint64_t _state;
};

} // namespace Engine
