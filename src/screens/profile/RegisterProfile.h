#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Makes the views of this folder and their parts known to data files.
void RegisterProfile(Engine::BehaviourRegistry& classes);
