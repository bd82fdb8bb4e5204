#pragma once

#include <string>
#include <string_view>

#include <nlohmann/json.hpp>

namespace Engine {

// Only for sources: the library's header takes seconds to compile.

using Json = nlohmann::ordered_json;

/// What could be read of a text: all that stands before its first fault.
struct JsonFile {
    Json Root;
    std::string Fault; ///< with its place: empty when there is none
};

JsonFile ReadJson(std::string_view text);

struct FieldType;

/// Puts a plain value into a member. False when it is of another kind or does not fit.
bool ReadValue(const Json& value, const FieldType& type, void* member);

} // namespace Engine
