#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "engine/base/Color.h"
#include "engine/base/Vector.h"
#include "model/match/Constants.h"

/// The fixed values of the whole client, in metres, degrees and seconds.
namespace Game::Constants {

// --- Answers of the server's versions list and the version file

inline constexpr int32_t RESPONSE_CODE_OK = 200;
inline constexpr int32_t RESPONSE_CODE_SERVER_BUSY_ON_SERVER_URL = 502;
inline constexpr int32_t RESPONSE_CODE_SERVER_BUSY_ON_BEST_VERSION = 503;

inline constexpr const char* DEFAULT_NICK = "Player100324";
/// Gives the name of a player who has none yet.
std::string NickOrDefault(std::string_view nick);
inline constexpr const char* TUTORIAL_MATCH_ROOM_UID = "tutorial_room";

// --- Scenes

inline constexpr const char* INIT_SCENE_NAME = "Init";
inline constexpr const char* AUTHORIZATION_SCENE_NAME = "Athorization";
inline constexpr const char* MAIN_MENU_SCENE_NAME = "MainMenu";
inline constexpr const char* MAIN_MENU_VISUAL_SCENE_NAME = "MainMenuVisualScene";
inline constexpr const char* MATCH_LOADING_SCENE_NAME = "MatchLoading";
inline constexpr const char* GAME_SCENE_NAME = "Game";
inline constexpr const char* PVE_GAME_SCENE_NAME = "GamePVE";
inline constexpr const char* GAME_VISUAL_SCENE_NAME = "GameVisual";
inline constexpr const char* COMIX_SCENE_NAME = "ComixScene";

// --- Physics layers

inline constexpr const char* BALL_LAYER_NAME = "Ball";
inline constexpr const char* BALL_TOUCH_OBJECT_LAYER_NAME = "BallTouch";
inline constexpr const char* PIN_LAYER_NAME = "Pin";
inline constexpr const char* TRACK_LAYER_NAME = "Track";
inline constexpr const char* GUTTER_LAYER_NAME = "Gutter";

// --- Limits

inline constexpr int32_t MAX_STAT_VALUE = 100;
inline constexpr int32_t MAX_CHARACTER_STAT_VALUE = 30;
inline constexpr int32_t MAX_EQUIP_STAT_VALUE = 70;
inline constexpr int32_t BALL_BLASTER_INCREMENT = 10;
inline constexpr int32_t MAX_WIN_CHEST_SLOT_COUNT = 4;
inline constexpr int32_t LEAGUE_UNLOCKED_ROOM_ID = 2; ///< Leagues open with this room.
inline constexpr float DELAY_AFTER_EMOJI_SENDED = 3.0f;

// --- Lane, pins and ball

inline constexpr float TRACK_LENGTH = 18.288f;
inline constexpr float TRACK_WIDTH_HALF = 0.53f;
inline constexpr float PINDECK_LENGTH = 0.9652f;
inline constexpr float SPIN_POINT_Z_POSITION = 6.5f; ///< The spin turns the ball's way from here on.
inline constexpr float BALL_TRACK_END_Z_POSITION = 19.35f;
inline constexpr float POSITION_STEP = 0.5f;
inline constexpr float BALL_TILT_MAX_VALUE = 90.0f;
inline constexpr float BALL_ROTATION_MAX_VALUE = 90.0f;
inline constexpr float ANGULAR_SPEED_MULTIPLIER = 0.10471976f; ///< The factor from turns a minute to radians a second.
inline constexpr float PIN_SLEEP_VELOCITY = 0.1f;
inline constexpr float BALL_SLEEP_VELOCITY = 1.0f;
inline constexpr float AIM_CLAMP_ANGLE_DEGREE = 8.0f;
inline constexpr float AIM_START_Z_OFFSET = 0.41f;
inline constexpr float AIM_MAX_Z_OFFSET = 0.9f;
inline constexpr float AIM_DIRECTION_CHANGE_THRESHOLD = 0.05f;
inline constexpr float TRAJECTORY_RENDER_Y_POSITION = 0.02f;
inline constexpr float SPEED_FX_INCREASE_TIME = 0.25f;
inline constexpr Engine::Vector3 BallPosition{0.0f, 0.125f, 0.0f}; ///< Each throw begins here.
using Shared::Messages::Constants::PinStepHorizontal;
using Shared::Messages::Constants::PinStepVertical;

// --- Towers, in units of the screen

inline constexpr float PVE_TOWER_STAIRS_HEIGHT = 380.0f;
inline constexpr float PVE_TOWER_STAGE_HEIGHT = 613.0f;
inline constexpr float PVE_TOWER_SMALL_SIZE_SCALE = 0.28f;
inline constexpr const char* REWARD_POINT_SPRITE_PATH = "Assets/AssetBundles/Textures/UI/Sponsors/ICN_reward_pass.png";

// --- Tutorial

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

// --- Lava event: how many avatars stand on each stage at its start, and how many at least fall before the next

inline constexpr std::array AVATAR_COUNT_ON_STAGE_START{15, 13, 11, 9, 8, 7, 6, 5, 5};
inline constexpr int32_t FALLEN_AVATAR_COUNT = 3;

// --- Chat

inline constexpr std::array DefaultChatEmojiIds{"emoji_angry", "emoji_cool",   "emoji_cry",
                                                "emoji_lol",   "emoji_thanks", "emoji_hello"};
inline constexpr std::array DefaultChatPhraseIds{"emoji_nice_shot", "emoji_good_luck", "emoji_oops", "emoji_good_game"};

// --- Colours

inline constexpr Engine::Color RarityCommonColor = Engine::Color::FromBytes(0x01, 0xAB, 0xE0);
inline constexpr Engine::Color RarityRareColor = Engine::Color::FromBytes(0x9C, 0x00, 0xFF);
inline constexpr Engine::Color RarityEpicColor = Engine::Color::FromBytes(0xF9, 0xA0, 0x23);
inline constexpr Engine::Color ProfileChangeableTabColor = Engine::Color::FromBytes(0x9C, 0x00, 0xFF);
inline constexpr Engine::Color ProfileViewonlyTabColor = Engine::Color::FromBytes(0x80, 0x6E, 0x9A);
inline constexpr Engine::Color PlayerPVPColor = Engine::Color::FromBytes(0x00, 0x79, 0xD6);
inline constexpr Engine::Color PlayerPVPTransparentColor = Engine::Color::FromBytes(0x00, 0x34, 0x71, 0x99);
inline constexpr Engine::Color OpponentPVPColor = Engine::Color::FromBytes(0xE1, 0x08, 0x4F);
inline constexpr Engine::Color OpponentPVPTransparentColor = Engine::Color::FromBytes(0x52, 0x08, 0x23, 0x99);
inline constexpr Engine::Color TowerBlueColor = Engine::Color::FromBytes(0x00, 0x91, 0xFE);
inline constexpr Engine::Color TowerYellowColor = Engine::Color::FromBytes(0xFA, 0xA3, 0x1D);
inline constexpr Engine::Color TowerPurpleColor = Engine::Color::FromBytes(0xF2, 0x07, 0xAB);

/// The attributes of the player that client and server know by these names.
enum class PlayerAttributsName : int32_t {
    TutorialComplete,
    QuestForceOpen,
    IsNewPlayer,
    GeoLocation,
    UserRecoveredPopupShowed,
    FirstShowSponsorActivities,
    FirstSponsorLevelAquired,
};

/// The qualities of a throw that earn fame points.
enum class FamePointsValuesTypes : int32_t { Speed, Toss, Spin, Accuracy, ThrowResultSuccess, ThrowResultFail, None };

/// Gives the path of the configuration among the installed program's own files.
std::string GetPathToConfigInResources();

} // namespace Game::Constants
