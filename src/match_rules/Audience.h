#pragma once

#include <cstdint>

namespace Client {

/// Gives how many more people come to a lane for the player's charisma, which is a percentage.
inline int32_t CharismaBonus(int32_t audience, float charisma)
{
    return static_cast<int32_t>(charisma * static_cast<float>(audience) / 100.0f);
}

} // namespace Client
