#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// The parts of "scheme://host:port/path?query".
struct WebAddress {
    std::string Scheme; ///< The scheme in lower case.
    std::string Host; ///< The host, without the brackets of an IPv6 address.
    uint16_t Port = 0; ///< The scheme's own port when the address names none.
    std::string Target; ///< The path and query, ready to be sent.

    bool IsSecure() const { return Scheme == "https" || Scheme == "wss"; }
    /// Gives host and port as they stand in a request's Host line.
    std::string HostAndPort() const;

    static std::optional<WebAddress> Parse(std::string_view address);
};

/// Turns "%20" and the like back into bytes.
std::string Unescape(std::string_view text);
/// Writes everything but letters, digits and "-_.~" as "%20" and the like, for one value within an address.
std::string EscapeForAddress(std::string_view text);

} // namespace Engine
