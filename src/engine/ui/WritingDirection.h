#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/RichText.h"

namespace Engine {

/// Joins and orders the letters of scripts that are written from right to left, such as Arabic and Hebrew.
class WritingDirection final {
public:
    static constexpr char32_t TAKEN_IN = 0xFEFF; ///< Stands for a letter that the one before it has taken in.

    explicit WritingDirection(const RichText& text);

    /// Answers whether all letters simply follow each other from left to right.
    bool IsPlain() const { return _forms.empty(); }
    /// Gives the form that the letter at this place of the text has among its neighbours. No plain text has any.
    char32_t FormOf(size_t place) const { return _forms[place]; }
    /// Gives the places of a line's letters as they stand from left to right. `end` is the place behind the last one.
    std::vector<int> OrderOfLine(int first, int end) const;

private:
    std::vector<uint32_t> _forms;
    std::vector<uint32_t> _kinds; ///< The kind of each letter, in the library's own numbers.
    std::vector<int8_t> _levels; ///< Letters on odd levels run from right to left.
    uint32_t _direction = 0; ///< The direction of the whole text, in the library's own numbers.
};

} // namespace Engine
