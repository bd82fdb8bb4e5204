#pragma once

#include <concepts>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include <nlohmann/json.hpp>

#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace AssetBundles {

// Reads and writes records with a member list as JSON. This header is for sources only, as the library's own takes
// seconds to compile.

using Json = nlohmann::ordered_json;

template <class T>
void ReadRecord(const Json& json, T& record);

template <class T>
void ReadMember(const Json& json, T& member)
{
    if constexpr (std::unsigned_integral<T>) {
        member = json.get<T>();
    } else if constexpr (std::same_as<T, Engine::Text>) {
        member = json.is_null() ? Engine::Text() : Engine::Text(json.get<std::string>());
    } else if constexpr (std::same_as<T, std::string>) {
        member = json.get<std::string>();
    } else if constexpr (requires { member.emplace_back(); }) {
        for (const Json& item : json)
            ReadMember(item, member.emplace_back());
    } else {
        ReadRecord(json, member);
    }
}

/// Members that the file does not name stay as they are, and other names in it are passed over.
template <class T>
void ReadRecord(const Json& json, T& record)
{
    if (!json.is_object())
        throw std::runtime_error(Engine::Format("A record was expected, not {0}", json.type_name()));
    const auto read = [&json](const char* name, auto& member) {
        if (const auto found = json.find(name); found != json.end())
            ReadMember(*found, member);
    };
    T::Members(read, record);
    if constexpr (requires { record.OnAfterDeserialize(); })
        record.OnAfterDeserialize();
}

/// An exception tells what is wrong with a text.
template <class T>
T FromJson(std::string_view text)
{
    T record;
    ReadRecord(Json::parse(text), record);
    return record;
}

template <class T>
Json WriteMember(const T& member)
{
    if constexpr (std::same_as<T, Engine::Text>) {
        return member.IsAbsent() ? Json() : Json(member.Str());
    } else if constexpr (std::unsigned_integral<T> || std::same_as<T, std::string>) {
        return member;
    } else if constexpr (requires { member.data(); }) {
        Json json = Json::array();
        for (const auto& item : member)
            json.push_back(WriteMember(item));
        return json;
    } else {
        Json json = Json::object();
        const auto write = [&json](const char* name, const auto& value) { json[name] = WriteMember(value); };
        T::Members(write, member);
        return json;
    }
}

/// A line for each record of a list would be nicer to read, but these files are for programs.
template <class T>
std::string ToJson(const T& record)
{
    return WriteMember(record).dump(/*indent=*/-1, ' ', /*ensure_ascii=*/false, Json::error_handler_t::replace);
}

} // namespace AssetBundles
