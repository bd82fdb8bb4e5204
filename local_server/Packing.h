#pragma once

#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

#include <nlohmann/json.hpp>

namespace LocalServer {

/// Keeps the members of a record by their names, which are looked up as `std::string` alone.
template <class Name, class Value, class, class Allocator>
using Members = std::map<Name, Value, std::less<Name>, Allocator>;

/// Messages have this form when they travel: maps of member names, a union value as [code, value]. Binary values with a
/// subtype are MessagePack extensions of that type, or bytes that are packed already.
using Json = nlohmann::basic_json<Members>;

inline constexpr uint64_t PACKED = 1000; ///< The subtype of bytes that `Pack` puts in as they are.

/// Packs one value in the game's framing: plain below 64 bytes, and else in LZ4 blocks.
std::string Pack(const Json& value);
std::string PackPlain(const Json& value);

/// Reads a value in either form. Throws `std::runtime_error` for anything else.
Json Unpack(std::string_view bytes);

/// Gives a point in time as it travels.
Json Timestamp(int64_t unixSeconds);

} // namespace LocalServer

// The data files are for everybody to change: they may lack any member, or have an empty list. Where the library would
// end the program, these throw.
template <>
inline const LocalServer::Json& LocalServer::Json::operator[](const std::string& name) const
{
    if (const auto member = find(name); member != end())
        return *member;
    LocalServer::Json record; // Its plain values tell which one it is, and what else it holds may be long.
    for (const auto& [other, value] : items())
        record[other] = value.is_structured() ? "..." : value;
    throw std::runtime_error(name + " is missing in " + record.dump(-1, ' ', false, error_handler_t::replace));
}

template <>
inline const LocalServer::Json& LocalServer::Json::operator[](size_t place) const
{
    if (place < size())
        return at(place);
    throw std::runtime_error("A list is too short: it has " + std::to_string(size()) + " members");
}

template <>
inline const LocalServer::Json& LocalServer::Json::front() const
{
    return (*this)[size_t{0}];
}

template <>
inline const LocalServer::Json& LocalServer::Json::back() const
{
    return (*this)[size() - 1];
}
