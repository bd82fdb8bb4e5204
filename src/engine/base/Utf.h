#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace Engine {

// UTF-8 text is held everywhere. Where the game counts characters it counts UTF-16 units, so that an emoji is two.
// Bytes that are no UTF-8 count and read as one U+FFFD each.

/// Takes the first character off a text that is not empty.
char32_t TakeCodePoint(std::string_view& text);
void AppendCodePoint(std::string& text, char32_t codePoint);

size_t Utf16Length(std::string_view text);
/// Gives the part from a UTF-16 place on, with at most this length. A pair is never cut: half a one is left out.
std::string_view Utf16Part(std::string_view text, size_t from, size_t length = std::string_view::npos);
/// Gives the front of the text, cut to this length in UTF-16 units.
inline std::string_view Utf16Cut(std::string_view text, size_t length) { return Utf16Part(text, 0, length); }

std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);

/// Makes one line of what people write, such as names: plain blanks stand in place of breaks, tabs and other blanks,
/// and letters that turn the text around or are not seen are left out. Joiners stay behind a letter, as emojis need
/// them.
std::string OneLine(std::string_view text);

/// Knows the letters of the Latin, Greek, Cyrillic and Armenian alphabets. All else stays as it is.
char32_t ToUpper(char32_t letter);
char32_t ToLower(char32_t letter);
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
/// Gives the text with its first letter in upper case.
std::string WithUpperFirst(std::string_view text);

} // namespace Engine
