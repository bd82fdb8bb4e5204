#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the classes that templates of the window after a match may hold.
void RegisterMatchResult(Engine::BehaviourRegistry& classes);
