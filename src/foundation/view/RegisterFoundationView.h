#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the log viewer, and what moves textures, for data files.
void RegisterFoundationView(Engine::BehaviourRegistry& classes);
