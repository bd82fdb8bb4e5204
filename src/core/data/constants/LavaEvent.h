#pragma once

#include <array>
#include <cstdint>

/// How many avatars stand on each stage of the lava event at its start, and how many at least fall before the next.
namespace Game::Constants {

inline constexpr std::array AVATAR_COUNT_ON_STAGE_START{15, 13, 11, 9, 8, 7, 6, 5, 5};
inline constexpr int32_t FALLEN_AVATAR_COUNT = 3;

} // namespace Game::Constants
