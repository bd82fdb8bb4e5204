#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Paths of the fonts that are installed, in order of name.
const std::vector<std::string>& SystemFonts();

/// That of a file name without extension; empty when there is none.
std::string FindSystemFont(std::string_view name);

} // namespace Engine
