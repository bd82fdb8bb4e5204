#pragma once

#include "engine/base/Vector.h"

/// The lane, its pins and the ball, in metres, degrees and seconds.
namespace Game::Constants {

inline constexpr float TRACK_LENGTH = 18.288f;
inline constexpr float TRACK_WIDTH_HALF = 0.53f;
inline constexpr float PINDECK_LENGTH = 0.9652f;
inline constexpr float SPIN_POINT_Z_POSITION = 6.5f; ///< The spin turns the ball's way from here on.
inline constexpr float BALL_TRACK_END_Z_POSITION = 19.35f;
inline constexpr float POSITION_STEP = 0.5f;
inline constexpr float ANGULAR_SPEED_MULTIPLIER = 0.10471976f; ///< The factor from turns a minute to radians a second.
inline constexpr float BALL_SLEEP_VELOCITY = 1.0f;
inline constexpr float AIM_CLAMP_ANGLE_DEGREE = 8.0f;
inline constexpr float AIM_START_Z_OFFSET = 0.41f;
inline constexpr float AIM_MAX_Z_OFFSET = 0.9f;
inline constexpr float AIM_DIRECTION_CHANGE_THRESHOLD = 0.05f;
inline constexpr float TRAJECTORY_RENDER_Y_POSITION = 0.02f;
inline constexpr Engine::Vector3 BallPosition{0.0f, 0.125f, 0.0f}; ///< Each throw begins here.

// --- Physics layers

inline constexpr const char* BALL_TOUCH_OBJECT_LAYER_NAME = "BallTouch";
inline constexpr const char* PIN_LAYER_NAME = "Pin";
inline constexpr const char* TRACK_LAYER_NAME = "Track";
inline constexpr const char* GUTTER_LAYER_NAME = "Gutter";

} // namespace Game::Constants
