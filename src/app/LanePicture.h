#pragma once

#include <string>
#include <string_view>

namespace Engine {
class World;
}

/// Sets up the match's scene in a room, 1 to 12, with ball and pins in place, and runs it to a moment of a throw:
/// "aim", "pull", "flight", "pins" or "bowler". It needs no server. The answer is false when there is no such room or
/// moment.
bool ShowLane(Engine::World& world, const std::string& room, std::string_view moment);
