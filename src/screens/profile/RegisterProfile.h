#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// The views of this folder and what they are made of, for data files.
void RegisterProfile(Engine::BehaviourRegistry& classes);
