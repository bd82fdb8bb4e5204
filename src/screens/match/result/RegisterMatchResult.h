#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// What templates of the window after a match may hold.
void RegisterMatchResult(Engine::BehaviourRegistry& classes);
