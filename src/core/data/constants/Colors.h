#pragma once

#include "engine/base/Color.h"

/// The colours that code gives to parts of windows.
namespace Game::Constants {

inline constexpr Engine::Color ProfileChangeableTabColor = Engine::Color::FromBytes(0x9C, 0x00, 0xFF);
inline constexpr Engine::Color ProfileViewonlyTabColor = Engine::Color::FromBytes(0x80, 0x6E, 0x9A);
inline constexpr Engine::Color PlayerPVPColor = Engine::Color::FromBytes(0x00, 0x79, 0xD6);
inline constexpr Engine::Color PlayerPVPTransparentColor = Engine::Color::FromBytes(0x00, 0x34, 0x71, 0x99);
inline constexpr Engine::Color OpponentPVPColor = Engine::Color::FromBytes(0xE1, 0x08, 0x4F);
inline constexpr Engine::Color OpponentPVPTransparentColor = Engine::Color::FromBytes(0x52, 0x08, 0x23, 0x99);

} // namespace Game::Constants
