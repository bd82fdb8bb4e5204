#pragma once

#include <string>
#include <string_view>

#include "engine/ui/Input.h"

namespace Engine {

/// Where a line of text is being edited, and what is selected of it. Places count UTF-16 units; a letter of two is
/// never parted.
class TextCaret final {
public:
    int Place() const { return _place; }
    int Anchor() const { return _anchor; } ///< the other end of what is selected
    int Low() const { return _place < _anchor ? _place : _anchor; }
    int High() const { return _place < _anchor ? _anchor : _place; }

    void Select(std::string_view text, int from, int to);
    void MoveTo(std::string_view text, int place) { Select(text, place, place); }
    /// Puts something in place of what is selected, and stands behind it.
    void Replace(std::string& text, std::string_view with);
    /// The keys that move it, select and delete. False for all others.
    bool Press(Key key, std::string& text);

private:
    int _place = 0;
    int _anchor = 0;
};

} // namespace Engine
