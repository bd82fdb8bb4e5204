#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// The views of the store and of what is sold elsewhere, for data files.
void RegisterShop(Engine::BehaviourRegistry& classes);
