#pragma once

#include "tools/content_builder/ContentSource.h"

namespace Engine {
class World;
}

/// Adds the match against which a new player learns: a coach plays three frames on the game's own lane, where the
/// game's own recorder takes them down.
void RecordCoachMatch(ContentSource& source, Engine::World& world);
