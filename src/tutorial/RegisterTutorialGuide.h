#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the parts of the tutorial's windows that data files may name.
void RegisterTutorialGuide(Engine::BehaviourRegistry& classes);
