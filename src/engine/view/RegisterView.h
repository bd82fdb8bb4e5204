#pragma once

namespace Engine {

class BehaviourRegistry;

/// Cameras, lights, meshes and whatever else shows itself, for data files.
void RegisterView(BehaviourRegistry& classes);

} // namespace Engine
