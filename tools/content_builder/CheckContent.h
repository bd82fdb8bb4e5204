#pragma once

#include <set>
#include <string>
#include <vector>

#include "tools/content_builder/ContentSource.h"

namespace Engine {
class World;
}

struct ContentFaults {
    std::vector<std::string> Lines;     ///< what does not fit the classes
    std::set<std::string> UnknownClasses; ///< of data that nobody can read, so that it was not looked at
};

/// Loads all scenes, templates and data in an empty world, which knows the classes, as the game would.
ContentFaults CheckContent(const ContentSource& source, Engine::World& world);
