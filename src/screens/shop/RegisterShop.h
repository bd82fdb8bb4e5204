#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Makes the views of the store, and of what is sold elsewhere, known to data files.
void RegisterShop(Engine::BehaviourRegistry& classes);
