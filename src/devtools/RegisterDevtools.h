#pragma once

namespace Engine {
class BehaviourRegistry;
}

namespace Client {

/// Registers this library's classes, and gives the developers' console its place on the screen.
void RegisterDevtools(Engine::BehaviourRegistry& classes);

} // namespace Client
