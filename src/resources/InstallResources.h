#pragma once

namespace Engine {
class World;
}

/// Lets a new world read the game's content, and the libraries below ask for it. Built-in scenes and resources are
/// there at once.
void InstallResources(Engine::World& world);
