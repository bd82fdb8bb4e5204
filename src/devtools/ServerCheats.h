#pragma once

#include "core/services/Forward.h"

class ConsoleCommands;

namespace Client {

class PlayerData;

/// The commands that have the server change the player's account. What its answers say has changed, failed ones
/// included, goes into the player's data.
void AddServerCheats(ConsoleCommands& commands, Network::NetworkLayer& network, PlayerData& playerData);

} // namespace Client
