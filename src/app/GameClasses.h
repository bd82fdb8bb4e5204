#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers everything that the content may name, of all libraries.
void RegisterGameClasses(Engine::BehaviourRegistry& classes);
