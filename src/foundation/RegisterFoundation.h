#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the behaviours and assets of this library that data files may name.
void RegisterFoundation(Engine::BehaviourRegistry& classes);
