#pragma once

namespace Engine {

class BehaviourRegistry;

/// Registers cameras, lights, meshes and everything else that shows itself, so that data files can name them.
void RegisterView(BehaviourRegistry& classes);

} // namespace Engine
