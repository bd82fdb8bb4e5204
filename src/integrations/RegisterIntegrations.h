#pragma once

namespace Engine {
class BehaviourRegistry;
}

namespace Client {

/// Registers the parts of this library that scenes and data files may name.
void RegisterIntegrations(Engine::BehaviourRegistry& classes);

} // namespace Client
