#pragma once

#include <string>
#include <string_view>

/// Turns bytes into text, with four letters for every three.
std::string ToBase64(std::string_view bytes);
/// Turns such a text back into bytes. The answer is empty when it is none.
std::string FromBase64(std::string_view text);
