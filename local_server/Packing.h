#pragma once

#include <string>
#include <string_view>

#include <nlohmann/json.hpp>

namespace LocalServer {

/// Messages as this server thinks of them: maps of member names, a union value as [code, value]. Binary values with a
/// subtype are MessagePack extensions of that type.
using Json = nlohmann::ordered_json;

/// One value in the game's framing: plain below 64 bytes, else LZ4 blocks.
std::string Pack(const Json& value);
std::string PackPlain(const Json& value);

/// Reads either form. Throws `std::runtime_error` on anything else.
Json Unpack(std::string_view bytes);

/// A point in time as it travels.
Json Timestamp(int64_t unixSeconds);

} // namespace LocalServer
