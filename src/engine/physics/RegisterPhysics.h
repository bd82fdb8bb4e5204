#pragma once

namespace Engine {

class BehaviourRegistry;

/// Registers bodies, colliders and their materials, so that data files can name them.
void RegisterPhysics(BehaviourRegistry& classes);

} // namespace Engine
