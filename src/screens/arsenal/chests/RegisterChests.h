#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// The behaviours and views of this folder, for data files.
void RegisterChests(Engine::BehaviourRegistry& classes);
