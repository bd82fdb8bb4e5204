#pragma once

#include <string>
#include <string_view>

#include <nlohmann/json.hpp>

namespace LocalServer {

/// Messages as they travel: maps of member names, a union value as [code, value]. Binary values with a subtype are
/// MessagePack extensions of that type, or bytes that are packed already.
using Json = nlohmann::json;

inline constexpr uint64_t PACKED = 1000; ///< subtype of bytes that `Pack` puts in as they are

/// One value in the game's framing: plain below 64 bytes, else LZ4 blocks.
std::string Pack(const Json& value);
std::string PackPlain(const Json& value);

/// Reads either form. Throws `std::runtime_error` on anything else.
Json Unpack(std::string_view bytes);

/// A point in time as it travels.
Json Timestamp(int64_t unixSeconds);

} // namespace LocalServer
