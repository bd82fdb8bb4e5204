#pragma once

#include <string>
#include <string_view>

#include "engine/device/WebAddress.h"

namespace Network {

/// Throws `std::invalid_argument` when the text is no address of a web socket or web page.
Engine::WebAddress ParseServerAddress(std::string_view address);

/// Gives the address of a web page of the game server, from its web-socket address: host and port are the same.
std::string PageAddress(std::string_view serverAddress, std::string_view path);
/// Gives the address of the server's list of its versions.
std::string VersionListAddress(std::string_view serverAddress);

} // namespace Network
