#pragma once

namespace Engine {
class BehaviourRegistry;
}

namespace Client::CoreLoop {

/// The game's own behaviours that scenes may name, of all rooms.
void RegisterClient(Engine::BehaviourRegistry& classes);

} // namespace Client::CoreLoop
