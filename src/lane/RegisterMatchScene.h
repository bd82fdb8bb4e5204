#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// The behaviours of a match's scene that data files may name.
void RegisterMatchScene(Engine::BehaviourRegistry& classes);
