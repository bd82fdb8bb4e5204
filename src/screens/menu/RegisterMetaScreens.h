#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Makes the main menu's parts known to data files.
void RegisterMetaScreens(Engine::BehaviourRegistry& classes);
