#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// The classes that data files name.
void RegisterEvents(Engine::BehaviourRegistry& classes);
