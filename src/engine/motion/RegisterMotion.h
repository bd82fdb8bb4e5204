#pragma once

namespace Engine {

class BehaviourRegistry;

/// Animators, clips, tweens and particles, for data files.
void RegisterMotion(BehaviourRegistry& classes);

} // namespace Engine
