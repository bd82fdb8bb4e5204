#pragma once

#include "tools/content_builder/ContentSource.h"

namespace Engine {
class World;
}

/// Adds the match in which a new player learns: a coach plays three frames on the game's own lane, and the game's own
/// recorder records them.
void RecordCoachMatch(ContentSource& source, Engine::World& world);
