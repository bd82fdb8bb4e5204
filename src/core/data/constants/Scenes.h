#pragma once

/// The scenes by their names in the content.
namespace Game::Constants {

inline constexpr const char* INIT_SCENE_NAME = "Init";
inline constexpr const char* AUTHORIZATION_SCENE_NAME = "Athorization";
inline constexpr const char* MAIN_MENU_SCENE_NAME = "MainMenu";
inline constexpr const char* MAIN_MENU_VISUAL_SCENE_NAME = "MainMenuVisualScene";
inline constexpr const char* MATCH_LOADING_SCENE_NAME = "MatchLoading";
inline constexpr const char* GAME_SCENE_NAME = "Game";
inline constexpr const char* PVE_GAME_SCENE_NAME = "GamePVE";
inline constexpr const char* COMIX_SCENE_NAME = "ComixScene";

} // namespace Game::Constants
