#include "core/data/unused/ConfigPath.h"

#include "engine/device/Files.h"

std::string Game::Constants::GetPathToConfigInResources()
{
    return Engine::Folders().ApplicationData + "/Resources/config.xml";
}
