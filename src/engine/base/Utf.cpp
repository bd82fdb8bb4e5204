#include "engine/base/Utf.h"

#include <algorithm>

namespace Engine {

namespace {

constexpr char32_t REPLACEMENT = 0xFFFD;
constexpr char32_t FIRST_PAIR = 0x10000;

size_t Units(char32_t codePoint) { return codePoint >= FIRST_PAIR ? 2 : 1; }

/// The letters from `First` to `Last` whose other case lies `Distance` further on. With distance 0 they are neighbours,
/// of which the upper one comes first and is even or odd like `First`.
struct CaseRange {
    char32_t First;
    char32_t Last;
    char32_t Distance;
};
constexpr CaseRange CASE_RANGES[] = {
    {'A', 'Z', 32},     {0xC0, 0xD6, 32},    {0xD8, 0xDE, 32}, // Latin
    {0x100, 0x12F, 0},  {0x132, 0x137, 0},   {0x139, 0x148, 0},   {0x14A, 0x177, 0},
    {0x179, 0x17E, 0},  {0x1E00, 0x1E95, 0}, {0x1EA0, 0x1EFF, 0}, {0x386, 0x386, 38},
    {0x388, 0x38A, 37}, {0x38C, 0x38C, 64},  {0x38E, 0x38F, 63}, // Greek
    {0x391, 0x3A1, 32}, {0x3A3, 0x3AB, 32},  {0x400, 0x40F, 80},  {0x410, 0x42F, 32},
    {0x460, 0x481, 0},  {0x48A, 0x4BF, 0},   {0x4C1, 0x4CE, 0}, // Cyrillic
    {0x4D0, 0x52F, 0},
};

struct OddLetter {
    char32_t Upper;
    char32_t Lower;
};
constexpr OddLetter ODD_LETTERS[] = {{0x178, 0xFF}, {'I', 0x131}, {0x3A3, 0x3C2}};

std::string Mapped(std::string_view text, char32_t (*map)(char32_t))
{
    std::string result;
    result.reserve(text.size());
    while (!text.empty())
        AppendCodePoint(result, map(TakeCodePoint(text)));
    return result;
}

} // namespace

char32_t TakeCodePoint(std::string_view& text)
{
    const auto byte = [&](size_t place) { return static_cast<unsigned char>(text[place]); };
    const unsigned char first = byte(0);
    if (first < 0x80) {
        text.remove_prefix(1);
        return first;
    }
    const size_t length = first >= 0xF5 ? 0 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC2 ? 2 : 0;
    char32_t codePoint = length > 0 ? first & (0x7F >> length) : 0;
    bool good = length > 0 && length <= text.size();
    for (size_t i = 1; good && i < length; ++i) {
        good = (byte(i) & 0xC0) == 0x80;
        codePoint = codePoint << 6 | (byte(i) & 0x3F);
    }
    constexpr char32_t SMALLEST[] = {0, 0, 0x80, 0x800, FIRST_PAIR};
    good = good && codePoint >= SMALLEST[length] && codePoint <= 0x10FFFF && (codePoint < 0xD800 || codePoint > 0xDFFF);
    text.remove_prefix(good ? length : 1);
    return good ? codePoint : REPLACEMENT;
}

void AppendCodePoint(std::string& text, char32_t codePoint)
{
    if (codePoint < 0x80) {
        text += static_cast<char>(codePoint);
        return;
    }
    const int following = codePoint < 0x800 ? 1 : codePoint < FIRST_PAIR ? 2 : 3;
    text += static_cast<char>(0xFF00 >> (following + 1) | codePoint >> (6 * following));
    for (int i = following - 1; i >= 0; --i)
        text += static_cast<char>(0x80 | (codePoint >> (6 * i) & 0x3F));
}

size_t Utf16Length(std::string_view text)
{
    size_t length = 0;
    while (!text.empty())
        length += Units(TakeCodePoint(text));
    return length;
}

std::string_view Utf16Part(std::string_view text, size_t from, size_t length)
{
    size_t place = 0;
    while (!text.empty() && place < from)
        place += Units(TakeCodePoint(text));
    const std::string_view part = text;
    // Half a pair that was left out at the start counts as taken.
    size_t left = length - std::min(length, place - std::min(place, from));
    while (!text.empty()) {
        std::string_view after = text;
        const size_t units = Units(TakeCodePoint(after));
        if (units > left)
            break;
        left -= units;
        text = after;
    }
    return part.substr(0, part.size() - text.size());
}

std::u16string ToUtf16(std::string_view text)
{
    std::u16string result;
    while (!text.empty()) {
        const char32_t codePoint = TakeCodePoint(text);
        if (codePoint < FIRST_PAIR) {
            result += static_cast<char16_t>(codePoint);
        } else {
            result += static_cast<char16_t>(0xD800 + ((codePoint - FIRST_PAIR) >> 10));
            result += static_cast<char16_t>(0xDC00 + ((codePoint - FIRST_PAIR) & 0x3FF));
        }
    }
    return result;
}

std::string FromUtf16(std::u16string_view text)
{
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        const char32_t unit = text[i];
        const char32_t next = i + 1 < text.size() ? text[i + 1] : 0;
        if (unit < 0xD800 || unit > 0xDFFF) {
            AppendCodePoint(result, unit);
        } else if (unit < 0xDC00 && next >= 0xDC00 && next <= 0xDFFF) {
            AppendCodePoint(result, FIRST_PAIR + ((unit - 0xD800) << 10) + (next - 0xDC00));
            ++i;
        } else {
            AppendCodePoint(result, REPLACEMENT);
        }
    }
    return result;
}

char32_t ToLower(char32_t letter)
{
    for (const CaseRange& range : CASE_RANGES)
        if (letter >= range.First && letter <= range.Last)
            return range.Distance > 0 ? letter + range.Distance : letter + ((letter - range.First) % 2 == 0);
    return letter == ODD_LETTERS[0].Upper ? ODD_LETTERS[0].Lower : letter;
}

std::string OneLine(std::string_view text)
{
    struct Letters {
        char32_t First, Last;
    };
    constexpr Letters BLANKS[] = {{'\t', '\r'},     {0x85, 0x85},     {0xA0, 0xA0},     {0x2000, 0x200A},
                                  {0x2028, 0x2029}, {0x202F, 0x202F}, {0x205F, 0x205F}, {0x3000, 0x3000}};
    constexpr Letters UNSEEN[] = {{0, 0x1F},        {0x7F, 0x9F},     {0xAD, 0xAD},     {0x115F, 0x1160},
                                  {0x200B, 0x200B}, {0x200E, 0x200F}, {0x202A, 0x202E}, {0x2060, 0x206F},
                                  {0x2800, 0x2800}, {0x3164, 0x3164}, {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0}};
    constexpr Letters JOINERS[] = {{0x200C, 0x200D}, {0xFE00, 0xFE0F}, {0xE0000, 0xE01EF}};
    std::string line;
    while (!text.empty()) {
        const char32_t letter = TakeCodePoint(text);
        const auto has = [letter](const Letters& each) { return letter >= each.First && letter <= each.Last; };
        if (std::ranges::any_of(BLANKS, has))
            line += ' ';
        else if (std::ranges::any_of(JOINERS, has) ? !line.empty() && line.back() != ' '
                                                   : std::ranges::none_of(UNSEEN, has))
            AppendCodePoint(line, letter);
    }
    return line;
}

char32_t ToUpper(char32_t letter)
{
    for (const CaseRange& range : CASE_RANGES)
        if (letter >= range.First + range.Distance && letter <= range.Last + range.Distance)
            return range.Distance > 0 ? letter - range.Distance : letter - ((letter - range.First) % 2 == 1);
    for (const OddLetter& odd : ODD_LETTERS)
        if (letter == odd.Lower)
            return odd.Upper;
    return letter;
}

std::string ToUpper(std::string_view text) { return Mapped(text, ToUpper); }
std::string ToLower(std::string_view text) { return Mapped(text, ToLower); }

std::string WithUpperFirst(std::string_view text)
{
    std::string result;
    if (!text.empty())
        AppendCodePoint(result, ToUpper(TakeCodePoint(text)));
    return result.append(text);
}

} // namespace Engine
