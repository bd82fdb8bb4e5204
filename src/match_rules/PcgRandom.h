#pragma once

#include <cstdint>

namespace Orvel::Vesk::Common::Misc {

/// A small random generator with 64 bits of state and 64 of stream. Phone and server draw the same numbers from the
/// same two.
class PcgRandom final {
public:
    /// Begins at a place of its own, from the system's cryptographic source.
    PcgRandom()
        : PcgRandom(GetSeed(), GetSeed())
    {
    }
    explicit PcgRandom(uint64_t state)
        : PcgRandom(state, GetSeed())
    {
    }
    PcgRandom(uint64_t state, uint64_t stream)
        : m_state(state)
        , m_stream(stream | 1)
    {
    }

    static uint64_t GetSeed();

    uint32_t GetUInt32() { return Pcg32(m_state, m_stream); }
    int32_t GetInt32() { return static_cast<int32_t>(GetUInt32()); }
    /// Draws a number between the two, both included, which may come in either order.
    int32_t GetInt32(int32_t x, int32_t y);
    uint32_t GetUInt32(uint32_t x, uint32_t y);
    /// Draws a number above 0 and below 1.
    double GetDouble();

    static uint32_t Pcg32(uint64_t& state, uint64_t stream);
    static double CreateDouble(int32_t x, int32_t y);

private:
    int64_t GetBetween(int64_t x, int64_t y);
    uint32_t GetUInt32(uint32_t exclusiveHigh);

    uint64_t m_state;
    uint64_t m_stream; ///< The stream is always odd.
};

} // namespace Orvel::Vesk::Common::Misc
