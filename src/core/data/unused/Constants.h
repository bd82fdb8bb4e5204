#pragma once

#include "engine/base/Color.h"

namespace Game::Constants {

inline constexpr const char* GAME_VISUAL_SCENE_NAME = "GameVisual";
inline constexpr const char* BALL_LAYER_NAME = "Ball";
inline constexpr float BALL_TILT_MAX_VALUE = 90.0f;
inline constexpr float BALL_ROTATION_MAX_VALUE = 90.0f;
inline constexpr float PIN_SLEEP_VELOCITY = 0.1f;
inline constexpr float SPEED_FX_INCREASE_TIME = 0.25f;
inline constexpr Engine::Color RarityCommonColor = Engine::Color::FromBytes(0x01, 0xAB, 0xE0);
inline constexpr Engine::Color RarityRareColor = Engine::Color::FromBytes(0x9C, 0x00, 0xFF);
inline constexpr Engine::Color RarityEpicColor = Engine::Color::FromBytes(0xF9, 0xA0, 0x23);

} // namespace Game::Constants
