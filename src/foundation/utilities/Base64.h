#pragma once

#include <string>
#include <string_view>

/// Bytes as text, four letters for every three.
std::string ToBase64(std::string_view bytes);
/// Empty when the text is none of these.
std::string FromBase64(std::string_view text);
