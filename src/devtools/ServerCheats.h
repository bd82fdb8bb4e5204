#pragma once

#include "core/services/Forward.h"

class ConsoleCommands;

namespace Client {

class PlayerData;

/// Adds the commands that make the server change the player's account. Changes that its answers name go into the
/// player's data, also when a command has failed.
void AddServerCheats(ConsoleCommands& commands, Network::NetworkLayer& network, PlayerData& playerData);

} // namespace Client
