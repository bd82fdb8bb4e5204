#pragma once

#include <string>
#include <string_view>

#include <nlohmann/json.hpp>

namespace LocalServer {

/// Messages have this form when they travel: maps of member names, a union value as [code, value]. Binary values with a
/// subtype are MessagePack extensions of that type, or bytes that are packed already.
using Json = nlohmann::json;

inline constexpr uint64_t PACKED = 1000; ///< The subtype of bytes that `Pack` puts in as they are.

/// Packs one value in the game's framing: plain below 64 bytes, and else in LZ4 blocks.
std::string Pack(const Json& value);
std::string PackPlain(const Json& value);

/// Reads a value in either form. Throws `std::runtime_error` for anything else.
Json Unpack(std::string_view bytes);

/// Gives a point in time as it travels.
Json Timestamp(int64_t unixSeconds);

} // namespace LocalServer
