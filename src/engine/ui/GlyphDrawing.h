#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H

#include "engine/ui/Font.h"

namespace Engine {

constexpr int GLYPH_PICTURE_SIZE = 48; ///< The font size, in pixels, at which letters are drawn into their pictures.

/// Makes the picture of a letter, by its number in an opened font. Its strokes can be stronger by a share of the font
/// size. A picture in colour can be made of silver.
Glyph DrawGlyph(FT_Face face, FT_UInt index, float bolder, bool isSilver = false);

/// Gives a frame with a letter's height, which stands for letters that no font can show.
const Glyph& BoxGlyph();

} // namespace Engine
