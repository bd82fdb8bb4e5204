#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the cards of items, and the pages and windows that are about them.
void RegisterArsenal(Engine::BehaviourRegistry& classes);
