/*
 * Splits web addresses into their parts, writes host and port back for a request, and converts
 * percent escapes both ways. `Parse` lowers the scheme, cuts off the fragment, parts the host from
 * the target, and then takes the port and the brackets off the host. An address it refuses comes
 * back as an empty optional.
 */
#include "engine/device/WebAddress.h"

#include <algorithm>
#include <charconv>

#include "engine/base/Format.h"
#include "engine/base/Utf.h"

namespace Engine {

namespace {

uint16_t DefaultPort(std::string_view scheme)
{
    return scheme == "https" || scheme == "wss" ? 443 : scheme == "http" || scheme == "ws" ? 80 : 0;
}

/// Escapes blanks, as a blank or a line break would end the request's first line and begin another of somebody else's
/// making.
std::string WithoutBlanks(std::string_view target)
{
    std::string result;
    for (const char c : target) {
        const auto byte = static_cast<unsigned char>(c);
        // A percent sign passes unchanged, so a target that is already escaped is not escaped
        // twice.
        if (byte <= ' ' || byte >= 0x7F)
            result += Format("%{0:X2}", byte);
        else
            result += c;
    }
    return result;
}

} // namespace

std::string WebAddress::HostAndPort() const
{
    // A host with a colon is taken for an IPv6 address: ::1 with port 8080 becomes [::1]:8080. The
    // scheme's own port is left out.
    const std::string host = Host.find(':') == std::string::npos ? Host : "[" + Host + "]";
    return Port == DefaultPort(Scheme) ? host : Format("{0}:{1}", host, Port);
}

std::optional<WebAddress> WebAddress::Parse(std::string_view address)
{
    const size_t schemeEnd = address.find("://");
    if (schemeEnd == std::string_view::npos || schemeEnd == 0)
        return std::nullopt;
    WebAddress result;
    result.Scheme = ToLower(address.substr(0, schemeEnd));
    address.remove_prefix(schemeEnd + 3);
    address = address.substr(0, address.find('#'));

    const size_t hostEnd = std::min(address.find_first_of("/?"), address.size());
    std::string_view host = address.substr(0, hostEnd);
    result.Target = WithoutBlanks(address.substr(hostEnd));
    // A query may follow the host directly: ?q=1 becomes /?q=1, and an empty target becomes a
    // slash.
    if (!result.Target.starts_with('/'))
        result.Target.insert(0, "/");

    result.Port = DefaultPort(result.Scheme);
    // A colon starts a port only behind the bracket. In [::1] the last colon is at 2 and the
    // bracket at 4, so no port is read.
    const size_t bracket = host.find(']');
    if (const size_t colon = host.rfind(':');
        colon != std::string_view::npos && (bracket == std::string_view::npos || colon > bracket)) {
        const char* end = host.data() + host.size();
        const auto read = std::from_chars(host.data() + colon + 1, end, result.Port);
        // This refuses an empty port, one with other characters behind its digits, and a number
        // above 65535.
        if (read.ec != std::errc() || read.ptr != end)
            return std::nullopt;
        host = host.substr(0, colon);
    }
    if (host.starts_with('[') && host.ends_with(']'))
        host = host.substr(1, host.size() - 2);
    result.Host = host;
    // An @ would set a user name before the host, and there is no field to hold one.
    const bool hasBadHost = std::any_of(host.begin(), host.end(), [](char c) { return c <= ' ' || c == '@'; });
    if (hasBadHost || (host.empty() && result.Scheme != "file"))
        return std::nullopt;
    return result;
}

std::string Unescape(std::string_view text)
{
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned byte = 0;
        const char* start = text.data() + i + 1;
        // Both digits must be present and valid, otherwise the percent sign stays as it is: %41
        // gives A, while %4 and %zz are left alone.
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(start, start + 2, byte, 16).ptr == start + 2) {
            result += static_cast<char>(byte);
            i += 2;
        } else {
            result += text[i];
        }
    }
    return result;
}

std::string EscapeForAddress(std::string_view text)
{
    std::string result;
    for (const char c : text) {
        // The test goes byte by byte, so a UTF-8 letter beyond ASCII becomes several escapes. An
        // ampersand becomes %26 and cannot split a query.
        const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9')
            || std::string_view("-_.~").find(c) != std::string_view::npos;
        if (plain)
            result += c;
        else
            result += Format("%{0:X2}", static_cast<unsigned char>(c));
    }
    return result;
}

} // namespace Engine
