#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Makes the views of this folder known to data files.
void RegisterSystemScreens(Engine::BehaviourRegistry& classes);
