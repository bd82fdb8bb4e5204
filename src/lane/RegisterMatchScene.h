#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the behaviours of a match's scene that data files may name.
void RegisterMatchScene(Engine::BehaviourRegistry& classes);
