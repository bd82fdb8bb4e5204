/*
 * Turns rich text into measured glyphs and breaks them into lines. The constructor measures the
 * letters once; lines can then be broken again at other widths, which is how `Balance` works.
 * `Letters` keeps the indices of `text.Letters`, so `Balance` needs the text that the constructor
 * got. `CutLines` and `CutLetters` come after it, as they drop lines and overwrite letters. Tops,
 * bases and bottoms count downwards from the top of the text, and `StartOf` turns them into places
 * in an area whose y grows upwards.
 */
#include "engine/ui/TextLayout.h"

#include <algorithm>

namespace Engine {

namespace {

constexpr char32_t ZERO_WIDTH_SPACE = 0x200B;
/// Something may be too large by this number of units and still fit, as sums of floats are not exact.
constexpr float TOLERANCE = 0.01f;

bool IsSpace(char32_t code) { return code == U' ' || code == U'\n' || code == U'\t' || code == ZERO_WIDTH_SPACE; }

/// Answers whether a letter is Chinese, Japanese or Korean. Lines of these may end after any letter.
bool IsIdeograph(char32_t code)
{
    return (code >= 0x2E80 && code < 0xA000) || (code >= 0xAC00 && code < 0xD7B0) || (code >= 0xF900 && code < 0xFB00)
        || (code >= 0xFF00 && code < 0xFFF0) || (code >= 0x20000 && code < 0x30000);
}

// The letter itself stays on the line that it ends, so a hyphen is not carried over.
bool CanBreakAfter(char32_t code) { return IsSpace(code) || code == U'-' || IsIdeograph(code); }

} // namespace

TextLayout::TextLayout(const RichText& text, const TextFormat& format, float maxWidth)
    : _format(format)
    , _direction(text)
{
    SetLetters(text);
    BreakLines(text, maxWidth);
}

// Searches for the narrowest width that keeps the number of lines, so that they become about
// equally long. With two lines and a widest of 300, the search starts between 150 and 300 and
// tries 225 first. Six halvings leave a range of about 2.3 units.
void TextLayout::Balance(const RichText& text)
{
    constexpr size_t MOST_LINES = 4; // Texts with more lines are for reading, and are not balanced.
    constexpr int STEPS = 6;
    const size_t count = Lines.size();
    float high = Size().x;
    float low = high / static_cast<float>(count);
    // Breaking at the widest line's width gives the state to compare with. If a word has to be
    // broken even there, the text is left as it is.
    if (count < 2 || count > MOST_LINES || !BreakLines(text, high))
        return;
    const auto partedWords = [&] {
        return std::ranges::count_if(Lines, [&](const TextLine& line) {
            return line.End > line.First && text.Letters[line.End - 1].Code == U'-';
        });
    };
    const auto needed = partedWords();
    for (int step = 0; step < STEPS; ++step) {
        const float middle = (low + high) * 0.5f;
        // A narrower width must not break words, add lines or end more lines at a hyphen.
        const bool isAsGood = BreakLines(text, middle) && Lines.size() == count && partedWords() <= needed;
        (isAsGood ? high : low) = middle;
    }
    // The last width tried may have failed, so the lines are broken once more at the best one
    // known.
    BreakLines(text, high);
}

// Fills each line as far as it goes. The answer is false when a word had to be broken inside.
// There is at least one line afterwards, even for an empty text, and `Size` relies on that.
bool TextLayout::BreakLines(const RichText& text, float maxWidth)
{
    Lines.clear();
    const int count = static_cast<int>(Letters.size());
    bool hasRoom = true;
    int first = 0;
    int lineBreak = 0; ///< The place where the line may end. It is the line's first letter when there is none.
    float width = 0.0f;
    for (int i = 0; i < count; ++i) {
        const char32_t code = text.Letters[i].Code;
        if (code == U'\n') {
            // The line break belongs to the line that it ends. "a\n" therefore gives a second line
            // without letters.
            AddLine(first, i + 1);
            first = lineBreak = i + 1;
            width = 0.0f;
            continue;
        }
        // Spaces may stand out beyond the width, and a line takes at least one letter however
        // narrow it is. With letters 10 wide and room for 50, "aaa bbb" overflows at the second
        // "b", and the line ends behind the space.
        if (width + Letters[i].Width > maxWidth + TOLERANCE && !IsSpace(code) && i > first) {
            // A word that is too long for any line is broken where it must be.
            const int end = lineBreak > first ? lineBreak : i;
            hasRoom = hasRoom && lineBreak > first;
            AddLine(first, end);
            first = lineBreak = end;
            width = 0.0f;
            // The letters between the break and this one move to the new line, so their widths
            // count there.
            for (int moved = end; moved < i; ++moved)
                width += Letters[moved].Width;
        }
        width += Letters[i].Width;
        if (CanBreakAfter(code))
            lineBreak = i + 1;
    }
    AddLine(first, count);
    return hasRoom;
}

void TextLayout::SetLetters(const RichText& text)
{
    Letters.reserve(text.Letters.size());
    for (const TextLetter& letter : text.Letters) {
        // The number of letters set so far is the index of this one, so each turn must add exactly
        // one.
        const char32_t code = _direction.IsPlain() ? letter.Code : _direction.FormOf(Letters.size());
        const TextStyle& style = text.Styles[letter.Style];
        SetLetter set;
        set.Size = style.Size > 0.0f ? style.Size : _format.Size * style.SizeShare;
        // The mark behind a letter asks for its picture; the last letter has nothing behind it to
        // look at.
        const bool isPicture = &letter != &text.Letters.back() && (&letter + 1)->Code == Font::PICTURE_FOLLOWS;
        set.Glyph = &_format.Font->Find(code == U'\n' ? U' ' : code, _format.IsBold || style.IsBold, isPicture);
        set.Width = code == U'\n' ? 0.0f : (set.Glyph->Advance + _format.LetterSpacing) * set.Size;
        // These letters take no room, but stay in the list to keep the indices in step.
        if (code == ZERO_WIDTH_SPACE || code == WritingDirection::TAKEN_IN)
            set.Width = 0.0f;
        set.Rise = style.Offset + style.OffsetShare * set.Size;
        set.Style = letter.Style;
        set.IsItalic = _format.IsItalic || style.IsItalic;
        set.IsSpace = IsSpace(letter.Code);
        Letters.push_back(set);
    }
}

void TextLayout::AddLine(int first, int end)
{
    TextLine line{first, end};
    // A line without letters is as high as the letter before it, or as the format says when the
    // text is empty.
    float size = first < end ? 0.0f : first > 0 ? Letters[first - 1].Size : _format.Size;
    for (int i = first; i < end; ++i)
        size = std::max(size, Letters[i].Size);
    line.Width = PlaceLetters(first, end);
    line.Top = Lines.empty() ? 0.0f : Lines.back().Bottom;
    // Half of the gap that a font leaves between lines lies above the letters.
    const float gap = _format.Font->LineHeight() - _format.Font->Ascent() - _format.Font->Descent();
    // At size 20, with a line height of 1.2, an ascent of 0.9 and a descent of 0.2, the gap is 0.1
    // and the base lies 20 * 0.95 = 19 below the top.
    line.Base = line.Top + size * (_format.Font->Ascent() + std::max(gap, 0.0f) * 0.5f);
    line.Bottom = line.Top + size * _format.Font->LineHeight() * _format.LineSpacing;
    Lines.push_back(line);
}

// Sets the letters side by side in the order in which they are seen. The width ends behind the
// last one that is no space, so spaces at the end do not shift a centred line.
float TextLayout::PlaceLetters(int first, int end)
{
    float x = 0.0f;
    float width = 0.0f;
    const auto place = [&](SetLetter& letter) {
        letter.X = x;
        x += letter.Width;
        if (!letter.IsSpace)
            width = x;
    };
    if (_direction.IsPlain())
        for (int i = first; i < end; ++i)
            place(Letters[i]);
    else
        for (const int i : _direction.OrderOfLine(first, end))
            place(Letters[i]);
    return width;
}

Vector2 TextLayout::Size() const { return {std::ranges::max(Lines, {}, &TextLine::Width).Width, Lines.back().Bottom}; }

// Spaces at the end of a line count here, unlike in `Size`.
float TextLayout::FullWidth() const
{
    float width = 0.0f;
    for (const SetLetter& letter : Letters)
        width = std::max(width, letter.X + letter.Width);
    return width;
}

Vector2 TextLayout::StartOf(const TextLine& line, const Rect& area, TextSide side, TextHeight height) const
{
    // The values of both enums are indices into this table, so their order must fit it.
    constexpr float SHARES[] = {0.0f, 0.5f, 1.0f}; // The share of the free room that comes before the text.
    const float besides = (area.width - line.Width) * SHARES[static_cast<int>(side)];
    const float above = (area.height - Size().y) * SHARES[static_cast<int>(height)];
    // For a text 24 high in the middle of an area from 0 to 100, 38 units stay free above, and a
    // base of 19 comes to lie at 43.
    return {area.x + besides, area.y + area.height - above - line.Base};
}

void SetLetter::AddTo(DrawMesh& mesh, Vector2 start, Color32 color) const
{
    constexpr float SLANT = 0.2f; // How far italic letters lean to the right for each unit up.
    const Rect& place = Glyph->Place;
    const Rect& part = Glyph->Part;
    const auto corner = [&](float x, float y) {
        const Vector2 from{place.x + place.width * x, place.y + place.height * y};
        // The slant grows from the baseline, so parts below it lean to the left.
        const float slant = IsItalic ? from.y * SLANT : 0.0f;
        return DrawVertex{{start.x + X + (from.x + slant) * Size, start.y + Rise + from.y * Size},
                          {part.x + part.width * x, part.y + part.height * y},
                          color};
    };
    mesh.AddQuad(corner(0.0f, 0.0f), corner(0.0f, 1.0f), corner(1.0f, 1.0f), corner(1.0f, 0.0f));
}

// Drops the lines that end below the height, but keeps the first in any case. Gives the index of
// the first letter that was dropped, or -1 when all lines fit.
int TextLayout::CutLines(float height)
{
    size_t count = Lines.size();
    while (count > 1 && Lines[count - 1].Bottom > height + TOLERANCE)
        --count;
    const int rest = count < Lines.size() ? Lines[count].First : -1;
    Lines.resize(count);
    return rest;
}

void TextLayout::CutLetters(float width, const Glyph* ellipsis, bool isMissing)
{
    for (TextLine& line : Lines)
        if (line.Width > width + TOLERANCE || (isMissing && ellipsis && &line == &Lines.back()))
            Shorten(line, width, ellipsis);
}

void TextLayout::Shorten(TextLine& line, float width, const Glyph* ellipsis)
{
    if (line.First >= static_cast<int>(Letters.size()))
        return; // The line holds no letter.
    const float ellipsisWidth = ellipsis ? ellipsis->Advance * Letters[line.First].Size : 0.0f;
    const int end = line.End;
    line.End = line.First;
    float used = 0.0f;
    for (int i = line.First; i < end; ++i) {
        used += Letters[i].Width;
        // The line ends behind a letter that is no space, with room left for the ellipsis. With
        // letters and ellipsis 10 wide and a width of 50, four letters stay.
        if (!Letters[i].IsSpace && used + ellipsisWidth <= width)
            line.End = i + 1;
    }
    if (ellipsis && line.End < static_cast<int>(Letters.size())) {
        // The ellipsis takes the place of the first letter that was cut, so `Letters` keeps its
        // length but that letter is lost.
        SetLetter& last = Letters[line.End++]; // The hyphen was left out until now.
        last.Glyph = ellipsis;
        last.Width = ellipsisWidth;
        last.Size = Letters[line.First].Size;
        last.IsSpace = false;
    }
    // The new end and the ellipsis change the places, above all where the writing runs from right
    // to left.
    line.Width = PlaceLetters(line.First, line.End);
}

} // namespace Engine
