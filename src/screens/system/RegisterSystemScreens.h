#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// The views of this folder, for data files.
void RegisterSystemScreens(Engine::BehaviourRegistry& classes);
