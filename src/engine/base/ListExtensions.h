#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>

/// The random numbers of the shuffle: one seed gives the same row on the phone and on the server.
class ShuffleRandom final {
public:
    explicit ShuffleRandom(int32_t seed);

    /// Gives a whole number from 0 up to but without the top.
    int32_t Next(int32_t top);

private:
    int32_t NextRaw();

    static constexpr int LENGTH = 56; ///< The first place stays unused.
    int32_t _state[LENGTH] = {};
    int _next = 0;
    int _nextPartner = 21;
};

class ListExtensions final {
public:
    /// Shuffles a list in place and returns it. Equal seeds give equal orders wherever they are drawn.
    template <class List>
    static List& Shuffle(List& list, int32_t randomSeed)
    {
        ShuffleRandom random(randomSeed);
        for (auto n = static_cast<int32_t>(list.size()); n > 1;) {
            const int32_t k = random.Next(n);
            --n;
            using std::swap;
            swap(list[static_cast<size_t>(k)], list[static_cast<size_t>(n)]);
        }
        return list;
    }
};
