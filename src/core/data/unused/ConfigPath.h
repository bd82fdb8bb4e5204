#pragma once

#include <string>

namespace Game::Constants {

/// Gives the path of the configuration among the installed program's own files.
std::string GetPathToConfigInResources();

} // namespace Game::Constants
