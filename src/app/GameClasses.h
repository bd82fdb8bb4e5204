#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Everything that the content may name, of all rooms.
void RegisterGameClasses(Engine::BehaviourRegistry& classes);
