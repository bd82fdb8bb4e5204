#pragma once

#include <string>
#include <string_view>

#include <nlohmann/json.hpp>

namespace Engine {

// This header is only for sources, as the library's own header takes seconds to compile.

using Json = nlohmann::ordered_json;

/// The part of a text that could be read: all that stands before its first fault.
struct JsonFile {
    Json Root;
    std::string Fault; ///< The fault with its place. It is empty when there is none.
};

JsonFile ReadJson(std::string_view text);

struct FieldType;

/// Puts a plain value into a member. The answer is false when the value is of another kind or does not fit.
bool ReadValue(const Json& value, const FieldType& type, void* member);

} // namespace Engine
