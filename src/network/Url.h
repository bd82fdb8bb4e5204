#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Network {

/// A server's address, taken apart: "wss://play.example:8443/ws".
struct Url {
    /// Throws `std::invalid_argument` when the text is no address of a web socket or web page.
    explicit Url(std::string_view address);

    bool IsSecure() const { return Scheme == "wss" || Scheme == "https"; }
    std::string PortText() const { return std::to_string(Port); }
    std::string HostAndPort() const { return Host + ":" + PortText(); }

    std::string Scheme; ///< in lower case
    std::string Host;
    uint16_t Port; ///< the scheme's own when the address names none
    std::string Path; ///< from the first slash, with the query
};

/// Where the game server of a web-socket address lists its versions: same host and port.
std::string VersionListAddress(std::string_view serverAddress);

} // namespace Network
