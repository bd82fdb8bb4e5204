#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"

namespace Engine {

/// What tags say of a stretch of text.
struct TextStyle {
    bool IsBold = false;
    bool IsItalic = false;
    std::optional<Engine::Color> Color;
    float Size = 0.0f; ///< in units; 0 for the label's own
    float SizeShare = 1.0f; ///< times the label's own
    float Offset = 0.0f; ///< upwards, in units
    float OffsetShare = 0.0f; ///< the same as a share of the font size
    int Link = -1;
};

struct TextLetter {
    char32_t Code;
    int Style; ///< in `RichText::Styles`
};

/// A text with its tags taken out: see `Label`.
struct RichText {
    std::vector<TextLetter> Letters; ///< line breaks are '\n'
    std::vector<TextStyle> Styles;
    std::vector<std::string> Links;

    static RichText Plain(std::string_view text);
    static RichText Parse(std::string_view text);
};

} // namespace Engine
