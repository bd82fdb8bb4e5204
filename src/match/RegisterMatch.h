#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the parts that authors may use to write a match's reactions.
void RegisterMatch(Engine::BehaviourRegistry& classes);
