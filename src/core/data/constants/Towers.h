#pragma once

#include "engine/base/Color.h"

/// The towers, in units of the screen.
namespace Game::Constants {

inline constexpr float PVE_TOWER_STAIRS_HEIGHT = 380.0f;
inline constexpr float PVE_TOWER_STAGE_HEIGHT = 613.0f;
inline constexpr float PVE_TOWER_SMALL_SIZE_SCALE = 0.28f;

inline constexpr Engine::Color TowerBlueColor = Engine::Color::FromBytes(0x00, 0x91, 0xFE);
inline constexpr Engine::Color TowerYellowColor = Engine::Color::FromBytes(0xFA, 0xA3, 0x1D);
inline constexpr Engine::Color TowerPurpleColor = Engine::Color::FromBytes(0xF2, 0x07, 0xAB);

} // namespace Game::Constants
