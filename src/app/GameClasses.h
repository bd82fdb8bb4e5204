#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Everything that the content may name, of all libraries.
void RegisterGameClasses(Engine::BehaviourRegistry& classes);
