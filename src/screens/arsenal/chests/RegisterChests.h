#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Makes the behaviours and views of this folder known to data files.
void RegisterChests(Engine::BehaviourRegistry& classes);
