#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// What templates of quests, seasons and leagues may hold.
void RegisterProgress(Engine::BehaviourRegistry& classes);
