#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H

#include "engine/ui/Font.h"

namespace Engine {

/// Makes the picture of a letter, by its number in an opened font.
Glyph DrawGlyph(FT_Face face, FT_UInt index, bool isBold);

/// A frame with a letter's height, for what no font can show.
const Glyph& BoxGlyph();

} // namespace Engine
