#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "network/Async.h"

namespace Network {

class GameConnectionStateMachine;

/// The server version that fits this client: same major and minor number, the highest build. None when the client is
/// outdated. Throws `SharedException` without a network or a readable list, `WebRequestException` for another answer.
Task<std::optional<std::string>> GetBestFittingVersion(GameConnectionStateMachine& context);

/// The choice itself, from the body of the server's list.
std::optional<std::string> ChooseVersion(std::string_view versionList, std::string_view clientVersion);

} // namespace Network
