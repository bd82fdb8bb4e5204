#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// What the scene "Demonstration" is made of beside the engine's own.
void RegisterDemonstration(Engine::BehaviourRegistry& classes);
