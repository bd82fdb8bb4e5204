#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Makes the behaviours of windows and widgets known to data files.
void RegisterUiKit(Engine::BehaviourRegistry& classes);
