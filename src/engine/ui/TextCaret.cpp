/*
 * Moves a caret through UTF-8 text while counting its places in UTF-16 units, and edits the text
 * there. `Press` turns keys into a new place or a deletion, `Replace` makes the changes, and both
 * end in `Select`, which keeps the two ends within the text.
 */
#include "engine/ui/TextCaret.h"

#include <algorithm>

#include "engine/base/Utf.h"

namespace Engine {

namespace {

int Length(std::string_view text) { return static_cast<int>(Utf16Length(text)); }

int PlaceBefore(std::string_view text, int place) { return place > 0 ? Length(Utf16Cut(text, place - 1)) : 0; }
int PlaceAfter(std::string_view text, int place)
{
    // A letter of two units does not fit into one more unit, so the cut comes back no longer than
    // before and a second unit is tried. At the end of the text both give the same place.
    const int next = Length(Utf16Cut(text, place + 1));
    return next > place ? next : Length(Utf16Cut(text, place + 2));
}

} // namespace

void TextCaret::Select(std::string_view text, int from, int to)
{
    const int length = Length(text);
    _anchor = std::clamp(from, 0, length);
    _place = std::clamp(to, 0, length);
}

void TextCaret::Replace(std::string& text, std::string_view with)
{
    std::string changed(Utf16Cut(text, Low()));
    changed += with;
    const int place = Length(changed);
    changed += Utf16Part(text, High());
    text = std::move(changed);
    MoveTo(text, place);
}

bool TextCaret::Press(Key key, std::string& text)
{
    int place = _place;
    switch (key) {
    case Key::Backspace:
    case Key::Delete:
        // With nothing selected, the neighbouring letter is selected first, so that `Replace`
        // removes it.
        if (_place == _anchor)
            _anchor = key == Key::Delete ? PlaceAfter(text, _place) : PlaceBefore(text, _place);
        Replace(text, {});
        return true;
    case Key::A:
        if (!Input::IsHeld(Key::Control))
            return false;
        Select(text, 0, Length(text));
        return true;
    case Key::Left:
        place = PlaceBefore(text, _place);
        break;
    case Key::Right:
        place = PlaceAfter(text, _place);
        break;
    case Key::Home:
        place = 0;
        break;
    case Key::End:
        place = Length(text);
        break;
    default:
        return false;
    }
    Select(text, Input::IsHeld(Key::Shift) ? _anchor : place, place);
    return true;
}

} // namespace Engine
