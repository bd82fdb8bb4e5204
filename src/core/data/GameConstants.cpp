#include "core/data/GameConstants.h"

#include "engine/device/Files.h"

std::string Game::Constants::GetPathToConfigInResources()
{
    return Engine::Folders().ApplicationData + "/Resources/config.xml";
}
