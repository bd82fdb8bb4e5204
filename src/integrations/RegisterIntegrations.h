#pragma once

namespace Engine {
class BehaviourRegistry;
}

namespace Client {

/// What scenes and data files may name of this library.
void RegisterIntegrations(Engine::BehaviourRegistry& classes);

} // namespace Client
