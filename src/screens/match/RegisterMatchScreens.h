#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the classes that templates of the match's screens may hold.
void RegisterMatchScreens(Engine::BehaviourRegistry& classes);
