#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// The behaviours of windows and widgets that data files may name.
void RegisterUiKit(Engine::BehaviourRegistry& classes);
