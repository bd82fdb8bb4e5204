#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// The cards of items, and the pages and windows that are about them.
void RegisterArsenal(Engine::BehaviourRegistry& classes);
