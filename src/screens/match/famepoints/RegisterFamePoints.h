#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the classes that templates of a match's followers' panel may hold.
void RegisterFamePoints(Engine::BehaviourRegistry& classes);
