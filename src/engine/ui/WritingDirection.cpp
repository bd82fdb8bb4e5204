/*
 * Prepares texts with letters from right to left by means of FriBidi. The constructor works on the
 * whole text: it finds kinds, brackets and levels, then joins and shapes the letters. OrderOfLine
 * later uses the kept kinds and levels for one line at a time, since the order depends on where
 * lines break. A text without such letters leaves all lists empty and is plain.
 */
#include "engine/ui/WritingDirection.h"

#include <algorithm>
#include <numeric>
#include <type_traits>

#include <fribidi/fribidi.h>

namespace Engine {

namespace {

// The lists in the header have plain integer types, yet their memory is handed straight to the
// library, so the types must agree.
static_assert(std::is_same_v<FriBidiChar, uint32_t> && std::is_same_v<FriBidiLevel, signed char>);
static_assert(sizeof(FriBidiCharType) == sizeof(uint32_t) && sizeof(FriBidiParType) == sizeof(uint32_t));

/// Most texts have no such letter, and need no more than this look.
bool IsFromRight(const TextLetter& letter)
{
    const char32_t code = letter.Code;
    // TAKEN_IN itself is left out of the third range, so it does not make a text count as written
    // from right to left.
    return (code >= 0x0590 && code < 0x0900) || (code >= 0xFB1D && code < 0xFE00)
        || (code >= 0xFE70 && code < WritingDirection::TAKEN_IN) || (code >= 0x10800 && code < 0x11000)
        || (code >= 0x1E800 && code < 0x1F000);
}

} // namespace

WritingDirection::WritingDirection(const RichText& text)
{
    if (std::ranges::none_of(text.Letters, IsFromRight))
        return;
    for (const TextLetter& letter : text.Letters)
        _forms.push_back(letter.Code);
    const auto count = static_cast<FriBidiStrIndex>(_forms.size());
    std::vector<FriBidiBracketType> brackets(_forms.size());
    std::vector<FriBidiJoiningType> joining(_forms.size());
    _kinds.resize(_forms.size());
    _levels.resize(_forms.size());
    fribidi_get_bidi_types(_forms.data(), count, _kinds.data());
    fribidi_get_bracket_types(_forms.data(), count, _kinds.data(), brackets.data());
    FriBidiParType direction = FRIBIDI_PAR_ON; // The first letter that has a direction decides.
    // The answer is 0 on failure. Clearing _forms is enough then, because IsPlain looks at nothing
    // else.
    if (fribidi_get_par_embedding_levels_ex(_kinds.data(), brackets.data(), count, &direction, _levels.data()) == 0) {
        _forms.clear(); // Memory is short, so the letters stay as they are.
        return;
    }
    _direction = direction;
    fribidi_get_joining_types(_forms.data(), count, joining.data());
    fribidi_join_arabic(_kinds.data(), count, _levels.data(), joining.data());
    // Shaping replaces letters in place and keeps their count, so a place in _forms stays the same
    // place in the text. Where two letters merge into one, the second becomes TAKEN_IN.
    fribidi_shape(FRIBIDI_FLAGS_DEFAULT | FRIBIDI_FLAGS_ARABIC, _levels.data(), count, joining.data(), _forms.data());
}

std::vector<int> WritingDirection::OrderOfLine(int first, int end) const
{
    // This must be called for texts that are not plain, as _levels is empty otherwise. The list
    // starts with places in the whole text, which the library then moves: three letters on level 1
    // at 5, 6 and 7 come out as 7, 6, 5.
    std::vector<int> order(static_cast<size_t>(end - first));
    std::iota(order.begin(), order.end(), first);
    // The library changes the levels of spaces at the line's end, so it gets a copy and _levels
    // stays good for other line breaks.
    std::vector<FriBidiLevel> levels(_levels.begin() + first, _levels.begin() + end);
    // Without memory for it, the order stays that of the text.
    static_cast<void>(first < end
                      && fribidi_reorder_line(FRIBIDI_FLAGS_DEFAULT, _kinds.data() + first, end - first, 0, _direction,
                                              levels.data(), nullptr, order.data()));
    return order;
}

} // namespace Engine
