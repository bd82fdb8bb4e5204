#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Font.h"
#include "engine/ui/Label.h"
#include "engine/ui/RichText.h"
#include "engine/ui/WritingDirection.h"

namespace Engine {

struct TextFormat {
    Engine::Font* Font;
    float Size; ///< The font size in units.
    bool IsBold = false;
    bool IsItalic = false;
    float LineSpacing = 1.0f;
    float LetterSpacing = 0.0f;
};

struct SetLetter {
    const Engine::Glyph* Glyph;
    float X = 0.0f; ///< The place of the pen, from the start of its line.
    float Rise = 0.0f; ///< The height above the line.
    float Size = 0.0f;
    float Width = 0.0f; ///< The way to the next letter.
    int Style = 0;
    bool IsItalic = false;
    bool IsSpace = false;

    /// Adds the letter's picture, for a line that starts there.
    void AddTo(DrawMesh& mesh, Vector2 start, Color32 color) const;
};

struct TextLine {
    int First = 0;
    int End = 0;
    float Width = 0.0f; ///< The width without spaces at the line's end.
    float Top = 0.0f; ///< The top, base and bottom are measured from the text's upper edge down.
    float Base = 0.0f; ///< The letters stand at this height.
    float Bottom = 0.0f;
};

/// A text set into lines. Letters that break a line have no width and belong to the line before.
class TextLayout final {
public:
    /// Sets a text into lines. No line is longer than this, as far as letters allow.
    TextLayout(const RichText& text, const TextFormat& format, float maxWidth);

    std::vector<SetLetter> Letters;
    std::vector<TextLine> Lines;

    Vector2 Size() const;
    /// Gives the width with the spaces at the ends of lines.
    float FullWidth() const;
    /// Gives the place where the pen starts for a line when the text stands in an area.
    Vector2 StartOf(const TextLine& line, const Rect& area, TextSide side, TextHeight height) const;
    /// Makes a few lines about equally long, so that no word stands alone below the others. No line is added, none is
    /// longer than before, and no more words are parted at their hyphens.
    void Balance(const RichText& text);
    /// Leaves out lines that are too low, but for the first one. Gives the first letter that is left out, or -1.
    int CutLines(float height);
    /// Leaves out letters beyond a width. The last line gets the ellipsis, if there is one, when something is missing
    /// after it.
    void CutLetters(float width, const Glyph* ellipsis, bool isMissing);

private:
    void SetLetters(const RichText& text);
    /// Breaks the text into lines. The answer is false when a word was longer than a line.
    bool BreakLines(const RichText& text, float maxWidth);
    void AddLine(int first, int end);
    /// Sets the letters of a line beside each other, and gives the width without spaces at its end.
    float PlaceLetters(int first, int end);
    void Shorten(TextLine& line, float width, const Glyph* ellipsis);

    TextFormat _format;
    WritingDirection _direction;
};

} // namespace Engine
