#pragma once

#include <map>
#include <string>

#include <ft2build.h>
#include FT_FREETYPE_H

namespace Engine {

/// Reads the pictures that a font has for several letters in a row, such as a face and the colour of its skin. The
/// letters are given by the numbers of their own pictures.
std::map<std::u16string, FT_UInt> ReadSequences(FT_Face face);

} // namespace Engine
