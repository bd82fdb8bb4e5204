/*
 * Builds the two strings that need work at run time: a player's nick with its fallback, and the
 * configuration's path.
 */
#include "core/data/GameConstants.h"

#include "engine/device/Files.h"

std::string Game::Constants::NickOrDefault(std::string_view nick)
{
    return std::string(nick.empty() ? DEFAULT_NICK : nick);
}

std::string Game::Constants::GetPathToConfigInResources()
{
    return Engine::Folders().ApplicationData + "/Resources/config.xml";
}
