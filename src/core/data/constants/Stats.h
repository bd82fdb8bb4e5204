#pragma once

#include <cstdint>

/// The limits of the stats of players and balls.
namespace Game::Constants {

inline constexpr int32_t MAX_STAT_VALUE = 100;
inline constexpr int32_t MAX_CHARACTER_STAT_VALUE = 30;
inline constexpr int32_t MAX_EQUIP_STAT_VALUE = 70;
inline constexpr int32_t BALL_BLASTER_INCREMENT = 10; ///< What the booster adds to each stat of a ball.

} // namespace Game::Constants
