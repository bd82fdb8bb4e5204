#include "network/ServerAddress.h"

#include <algorithm>
#include <stdexcept>

namespace Network {

Engine::WebAddress ParseServerAddress(std::string_view address)
{
    constexpr std::string_view SCHEMES[] = {"ws", "wss", "http", "https"};
    const auto parsed = Engine::WebAddress::Parse(address);
    if (!parsed || std::ranges::find(SCHEMES, parsed->Scheme) == std::end(SCHEMES))
        throw std::invalid_argument("Not a server address: " + std::string(address));
    return *parsed;
}

std::string PageAddress(std::string_view serverAddress, std::string_view path)
{
    Engine::WebAddress address = ParseServerAddress(serverAddress);
    address.Scheme = address.IsSecure() ? "https" : "http";
    return address.Scheme + "://" + address.HostAndPort() + std::string(path);
}

std::string VersionListAddress(std::string_view serverAddress) { return PageAddress(serverAddress, "/api/versions"); }

} // namespace Network
