#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/content_builder/ContentSource.h"

namespace Engine {
class World;
}

struct ContentFaults {
    std::vector<std::string> Lines; ///< what cannot be read or does not fit the classes
    std::map<std::string, std::string> UnknownClasses; ///< with a file of each, whose data were not looked at
};

/// Loads all scenes, templates and data in an empty world, which knows the classes, as the game would.
ContentFaults CheckContent(const ContentSource& source, Engine::World& world);
