#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Makes the classes of the towers' screens known to data files.
void RegisterTowers(Engine::BehaviourRegistry& classes);
