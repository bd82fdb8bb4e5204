#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// The name of players who have chosen none, and the attributes of players.
namespace Game::Constants {

inline constexpr const char* DEFAULT_NICK = "Player100324";
/// Gives the name of a player who has none yet.
inline std::string NickOrDefault(std::string_view nick) { return std::string(nick.empty() ? DEFAULT_NICK : nick); }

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

} // namespace Game::Constants
