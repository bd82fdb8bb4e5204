#pragma once

#include <string_view>

namespace Engine {
class World;
}
class PlayersTerminal;

/// Gives a new world everything that the game is made of, and sets the client to this server.
void InstallGame(Engine::World& world, std::string_view serverAddress);
/// Starts the client, which goes its own way from there.
void StartGame(Engine::World& world);

/// Accepts the publisher's terms as soon as they are asked for. It is for runs without a player.
void AcceptAgreement(Engine::World& world);

/// Tells each state that the client comes to on a line of its own. The terminal outlives the world.
void TellStates(Engine::World& world, const PlayersTerminal& terminal);

/// Runs frames until the main menu is there. The answer is false when it does not come.
bool ReachMainMenu(Engine::World& world);
