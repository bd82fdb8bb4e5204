#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// What templates of the match's screens may hold.
void RegisterMatchScreens(Engine::BehaviourRegistry& classes);
