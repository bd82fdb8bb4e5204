#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

namespace Engine {

/// Gives the pieces between the separators, empty ones included. They lie in the text itself.
inline std::vector<std::string_view> Split(std::string_view text, char separator)
{
    std::vector<std::string_view> pieces;
    pieces.reserve(static_cast<size_t>(std::ranges::count(text, separator)) + 1);
    for (size_t end = text.find(separator); end != std::string_view::npos; end = text.find(separator)) {
        pieces.push_back(text.substr(0, end));
        text.remove_prefix(end + 1);
    }
    pieces.push_back(text);
    return pieces;
}

} // namespace Engine
