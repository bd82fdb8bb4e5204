#pragma once

namespace Engine {

class BehaviourRegistry;

/// Registers animators, clips, tweens and particles, so that data files can name them.
void RegisterMotion(BehaviourRegistry& classes);

} // namespace Engine
