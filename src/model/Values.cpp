/*
 * Makes, prints and reads ids as 16 bytes of two hexadecimal digits each. Printing and reading
 * share one rule for the places of the hyphens, so that `Parse` takes back what `ToString` gives.
 */
#include "model/Values.h"

#include <random>

namespace Shared {

namespace {

constexpr bool HasHyphenBefore(size_t digitPair)
{
    // Pairs count from 0, which gives groups of 8, 4, 4, 4 and 12 digits.
    return digitPair == 4 || digitPair == 6 || digitPair == 8 || digitPair == 10;
}

int HexDigit(char c)
{
    if (c >= '0' && c <= '9')
        return c - '0';
    // Setting this bit turns a capital into its small letter: 'F' (0x46) becomes 'f' (0x66) and
    // gives 15.
    const char lower = static_cast<char>(c | 0x20);
    return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : -1;
}

} // namespace

Guid Guid::Create()
{
    std::random_device random;
    Guid guid;
    for (uint8_t& digits : guid.Digits)
        digits = static_cast<uint8_t>(random());
    // These bits mark an id that was drawn.
    guid.Digits[6] = static_cast<uint8_t>((guid.Digits[6] & 0x0f) | 0x40);
    // Only the top two bits are fixed, so a drawn 0xff becomes 0xbf.
    guid.Digits[8] = static_cast<uint8_t>((guid.Digits[8] & 0x3f) | 0x80);
    return guid;
}

std::string Guid::ToString() const
{
    static constexpr char HEX[] = "0123456789abcdef";
    std::string text;
    text.reserve(36);
    for (size_t i = 0; i < Digits.size(); ++i) {
        if (HasHyphenBefore(i))
            text += '-';
        text += HEX[Digits[i] >> 4];
        text += HEX[Digits[i] & 15];
    }
    return text;
}

std::optional<Guid> Guid::Parse(std::string_view text)
{
    // The length alone decides the form: 36 characters must have all four hyphens, 32 must have
    // none.
    const bool hyphens = text.size() == 36;
    if (!hyphens && text.size() != 32)
        return std::nullopt;
    Guid guid;
    size_t place = 0;
    for (size_t i = 0; i < guid.Digits.size(); ++i) {
        // `place` moves past a hyphen only where one is due, because the conditions before it stop
        // the evaluation. Both forms thus end exactly at the end of the text.
        if (hyphens && HasHyphenBefore(i) && text[place++] != '-')
            return std::nullopt;
        const int high = HexDigit(text[place++]);
        const int low = HexDigit(text[place++]);
        if (high < 0 || low < 0)
            return std::nullopt;
        guid.Digits[i] = static_cast<uint8_t>(high << 4 | low);
    }
    return guid;
}

} // namespace Shared
