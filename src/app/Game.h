#pragma once

#include <string_view>

namespace Engine {
class World;
}
class PlayersTerminal;

/// Gives a new world what the game is made of, and sets the client to this server.
void InstallGame(Engine::World& world, std::string_view serverAddress);
/// Starts the client: what follows is its own affair.
void StartGame(Engine::World& world);

/// Accepts the publisher's terms as soon as they are asked for, where there is nobody to do it.
void AcceptAgreement(Engine::World& world);

/// Tells each state that the client comes to on a line of its own. The terminal outlives the world.
void TellStates(Engine::World& world, const PlayersTerminal& terminal);

/// Runs frames until the main menu is there. False when it does not come.
bool ReachMainMenu(Engine::World& world);
