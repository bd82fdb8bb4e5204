#pragma once

#include <cstdint>

/// What players win and open up.
namespace Game::Constants {

inline constexpr int32_t MAX_WIN_CHEST_SLOT_COUNT = 4;
inline constexpr int32_t LEAGUE_UNLOCKED_ROOM_ID = 2; ///< Leagues open with this room.
inline constexpr const char* REWARD_POINT_SPRITE_PATH = "Assets/AssetBundles/Textures/UI/Sponsors/ICN_reward_pass.png";

} // namespace Game::Constants
