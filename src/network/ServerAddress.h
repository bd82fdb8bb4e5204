#pragma once

#include <string>
#include <string_view>

#include "engine/device/WebAddress.h"

namespace Network {

/// Throws `std::invalid_argument` when the text is no address of a web socket or web page.
Engine::WebAddress ParseServerAddress(std::string_view address);

/// A web page of the game server that a web-socket address names: same host and port.
std::string PageAddress(std::string_view serverAddress, std::string_view path);
/// Where it lists its versions.
std::string VersionListAddress(std::string_view serverAddress);

} // namespace Network
