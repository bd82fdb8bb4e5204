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

} // namespace Engine
