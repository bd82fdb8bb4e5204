#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// What templates of the followers' panel of a match may hold.
void RegisterFamePoints(Engine::BehaviourRegistry& classes);
