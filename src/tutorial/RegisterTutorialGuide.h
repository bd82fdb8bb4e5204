#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// What data files may name of the tutorial's windows.
void RegisterTutorialGuide(Engine::BehaviourRegistry& classes);
