#pragma once

#include <array>
#include <cstdint>
#include <utility>

/// The lessons and their matches.
namespace Game::Constants {

inline constexpr const char* TUTORIAL_MATCH_ROOM_UID = "tutorial_room";
inline constexpr float TUTORIAL_SPIN_VALUE = -52.0f; ///< The spin of the lesson, in percent of the full one.
inline constexpr float DELAY_IN_SECONDS_FOR_SWIPE_HELP = 3.0f;
inline constexpr float DELAY_IN_SECONDS_FOR_BALL_SELECT = 3.0f;
/// The rack of the scripted matches: template ids with the balls' levels.
inline constexpr auto FirstTutorialGameBalls = std::to_array<std::pair<const char*, int32_t>>({
    {"newbie_1", 1},
    {"newbie_6", 1},
    {"spin_1", 4},
    {"newbie_3", 1},
    {"trajectory_8", 10},
    {"newbie_2", 1},
});

} // namespace Game::Constants
