#pragma once

#include <array>
#include <cstdint>

/// The values that phone and server must agree on in a match.
namespace Shared::Messages::Constants {

inline constexpr int32_t PIN_COUNT = 10;
inline constexpr int32_t FRAME_COUNT = 3;
inline constexpr int32_t LAST_ROOM = 12; ///< The number of the last room. Rooms count from 1.

/// The places in a pin layout's text of the pins that stand on a fresh rack.
inline constexpr std::array<int32_t, PIN_COUNT> AllPinsUpIndices{0, 1, 2, 3, 4, 5, 6, 7, 8, 9};

/// The most pin layouts that a match can need: one for each fresh rack.
inline constexpr int32_t PIN_LAYOUT_MAX_COUNT = 5;
/// A pin layout lists two-digit codes: the row counted from the back, then the place across the lane.
inline constexpr const char* PIN_LAYOUT_DEFAULT_PATTERN = "44,33,35,22,24,26,11,13,15,17";

/// The metres between two places of a row. Pins stand on every other place.
inline constexpr float PinStepHorizontal = 0.1524f;
inline constexpr float PinStepVertical = 0.263525f; ///< The metres between two rows.

/// The id of the player whom the phone itself plays.
inline constexpr const char* BOT_ID = "bot";

/// The ball lies this many metres to the right of the middle before each throw. Straight ahead is the pocket beside the
/// head pin; a straight ball from the middle leaves a split.
inline constexpr float THROW_START_ASIDE = 0.062f;
inline constexpr float PIN_UP_MAX_ANGLE = 5.0f; ///< The most degrees that a standing pin may lean.
inline constexpr float BALL_TOSS_MAX_ANGLE = 9.0f; ///< The angle of the highest toss, in degrees.
inline constexpr float TURN_DURATION = 25.0f; ///< The seconds that a player has for a turn.

} // namespace Shared::Messages::Constants
