#pragma once

namespace Engine {

class BehaviourRegistry;

/// Bodies, colliders and their materials, for data files.
void RegisterPhysics(BehaviourRegistry& classes);

} // namespace Engine
