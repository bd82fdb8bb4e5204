#pragma once

namespace Engine {

class BehaviourRegistry;

/// Makes this library's classes known to data files, and begins the user interface of the current world.
void RegisterUi(BehaviourRegistry& classes);

} // namespace Engine
