#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Color.h"

namespace Engine {

/// The style that tags give a stretch of text.
struct TextStyle {
    bool IsBold = false;
    bool IsItalic = false;
    std::optional<Engine::Color> Color;
    float Size = 0.0f; ///< The size in units, or 0 for the label's own.
    float SizeShare = 1.0f; ///< The label's own size is multiplied by this.
    float Offset = 0.0f; ///< The way upwards, in units.
    float OffsetShare = 0.0f; ///< The way upwards, as a share of the font size.
    int Link = -1;
};

struct TextLetter {
    char32_t Code;
    int Style; ///< The place of the letter's style in `RichText::Styles`.
};

/// A text with its tags taken out, as a `Label` shows it.
struct RichText {
    std::vector<TextLetter> Letters; ///< Line breaks are '\n'.
    std::vector<TextStyle> Styles;
    std::vector<std::string> Links;

    static RichText Plain(std::string_view text);
    static RichText Parse(std::string_view text);
};

} // namespace Engine
