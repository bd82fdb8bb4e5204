#pragma once

#include <string>
#include <string_view>

#include "engine/ui/Input.h"

namespace Engine {

/// The place where a line of text is being edited, and the selected part of it. Places count UTF-16 units, and a letter
/// of two is never parted.
class TextCaret final {
public:
    int Place() const { return _place; }
    int Anchor() const { return _anchor; } ///< Gives the other end of the selection.
    int Low() const { return _place < _anchor ? _place : _anchor; }
    int High() const { return _place < _anchor ? _anchor : _place; }

    void Select(std::string_view text, int from, int to);
    void MoveTo(std::string_view text, int place) { Select(text, place, place); }
    /// Puts a text in place of the selection, and moves the caret behind it.
    void Replace(std::string& text, std::string_view with);
    /// Takes the keys that move the caret, select and delete. The answer is false for all others.
    bool Press(Key key, std::string& text);

private:
    int _place = 0;
    int _anchor = 0;
};

} // namespace Engine
