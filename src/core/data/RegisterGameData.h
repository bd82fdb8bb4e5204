#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// The designers' tables, and texts in the player's language.
void RegisterGameData(Engine::BehaviourRegistry& classes);
