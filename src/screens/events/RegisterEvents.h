#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Makes the classes of these screens known to data files.
void RegisterEvents(Engine::BehaviourRegistry& classes);
