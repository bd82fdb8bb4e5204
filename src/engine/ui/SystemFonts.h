#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Gives the paths of the fonts that are installed, in order of name.
const std::vector<std::string>& SystemFonts();

/// Gives the path of a font by its file's name without extension. It is empty when there is none.
std::string FindSystemFont(std::string_view name);

} // namespace Engine
