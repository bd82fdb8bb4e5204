#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/content_builder/ContentSource.h"

namespace Engine {
class World;
}

struct ContentFaults {
    std::vector<std::string> Lines; ///< The files that cannot be read or do not fit the classes.
    /// The unknown classes with a file of each, whose data were not looked at.
    std::map<std::string, std::string> UnknownClasses;
};

/// Loads all scenes, templates and data as the game would, in an empty world that knows the classes.
ContentFaults CheckContent(const ContentSource& source, Engine::World& world);
