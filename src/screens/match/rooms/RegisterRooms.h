#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the windows between the menu and a match.
void RegisterRooms(Engine::BehaviourRegistry& classes);
