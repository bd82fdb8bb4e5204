#include "network/Url.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace Network {

Url::Url(std::string_view address)
{
    const auto fail = [&] { throw std::invalid_argument("Not a server address: " + std::string(address)); };

    const size_t schemeEnd = address.find("://");
    if (schemeEnd == std::string_view::npos)
        fail();
    Scheme = address.substr(0, schemeEnd);
    std::ranges::transform(Scheme, Scheme.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    if (Scheme != "ws" && Scheme != "wss" && Scheme != "http" && Scheme != "https")
        fail();
    Port = IsSecure() ? 443 : 80;

    std::string_view place = address.substr(schemeEnd + 3);
    const size_t pathStart = std::min(place.find_first_of("/?"), place.size());
    Path = place.substr(pathStart);
    if (!Path.starts_with('/'))
        Path.insert(0, "/");
    place = place.substr(0, pathStart);

    const size_t bracket = place.find(']'); // an IPv6 address holds colons of its own
    const size_t colon = place.find(':', bracket == std::string_view::npos ? 0 : bracket);
    Host = place.substr(0, colon);
    if (Host.empty())
        fail();
    if (colon != std::string_view::npos) {
        const std::string_view port = place.substr(colon + 1);
        const auto [end, error] = std::from_chars(port.data(), port.data() + port.size(), Port);
        if (error != std::errc() || end != port.data() + port.size())
            fail();
    }
}

std::string VersionListAddress(std::string_view serverAddress)
{
    const Url url(serverAddress);
    return (url.IsSecure() ? "https://" : "http://") + url.HostAndPort() + "/api/versions";
}

} // namespace Network
