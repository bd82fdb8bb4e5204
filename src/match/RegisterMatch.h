#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// What the authors of a match's reactions may write.
void RegisterMatch(Engine::BehaviourRegistry& classes);
