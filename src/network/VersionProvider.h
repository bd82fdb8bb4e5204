#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "network/Async.h"

namespace Network {

class GameConnectionStateMachine;

/// Gives the server version that fits this client: same major and minor number, and the highest build. There is none
/// when the client is outdated. Throws `SharedException` without a network or a readable list, and
/// `WebRequestException` for another answer.
Task<std::optional<std::string>> GetBestFittingVersion(GameConnectionStateMachine& context);

/// Makes the choice itself, from the body of the server's list.
std::optional<std::string> ChooseVersion(std::string_view versionList, std::string_view clientVersion);

} // namespace Network
