#pragma once

#include <string>
#include <string_view>

#include "engine/device/WebAddress.h"

namespace Network {

/// Throws `std::invalid_argument` when the text is no address of a web socket or web page.
Engine::WebAddress ParseServerAddress(std::string_view address);

/// Where the game server of a web-socket address lists its versions: same host and port.
std::string VersionListAddress(std::string_view serverAddress);

} // namespace Network
