#pragma once

namespace Engine {
class BehaviourRegistry;
}

/// Registers the designers' tables, and the texts in the player's language.
void RegisterGameData(Engine::BehaviourRegistry& classes);
