#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the classes that templates of quests, seasons and leagues may hold.
void RegisterProgress(Engine::BehaviourRegistry& classes);
