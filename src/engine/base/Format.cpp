/*
 * Turns values into text, either for a format with numbered placeholders or for one value with a
 * pattern. FormatList has Fill copy the plain text and read the placeholders, and AppendArgument
 * lets each argument write itself at the end of the result and then pads it. Finite numbers not
 * written in hexadecimal become a Decimal, a string of digits with a point position, so that
 * rounding, percent and grouping work on digits and not on binary fractions. AppendNumber then
 * tries plain output, a letter format and a pattern of digit places, in that order. ShapeOf
 * measures such a pattern before AppendPattern walks it again to write.
 */
#include "engine/base/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Engine {

namespace {

constexpr int GROUP_SIZE = 3;

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

/// The decimal digits of a number without its sign, and how many of them stand before the point.
struct Decimal {
    // Once made or rounded, these have no leading or trailing zeros, and the value is 0.Digits
    // times ten to the power of Point: 1200 is "12" with Point 4, and 0.005 is "5" with Point -2.
    // Zero has no digits and Point 0.
    std::string Digits;
    int Point = 0;
    bool Negative = false;

    bool IsZero() const { return Digits.empty(); }
    /// Gives the digits before the point, without leading zeros.
    std::string Whole() const
    {
        if (Point <= 0)
            return {};
        std::string whole = Digits.substr(0, static_cast<size_t>(Point));
        // Places past the stored digits are the trailing zeros that were dropped, so "12" with
        // Point 4 gives "1200".
        whole.resize(static_cast<size_t>(Point), '0');
        return whole;
    }
    /// Gives the digits after the point, without trailing zeros.
    std::string Fraction() const
    {
        if (Point >= static_cast<int>(Digits.size()))
            return {};
        // A Point below zero counts zeros right behind the point, so "5" with Point -2 gives
        // "005".
        return Point >= 0 ? Digits.substr(static_cast<size_t>(Point))
                          : std::string(static_cast<size_t>(-Point), '0') + Digits;
    }

    /// Rounds halves away from zero, judged by the digits one would write down: 1.005 gives 1.01.
    void Round(int decimals)
    {
        // The index of the first digit to drop. At 0 no digit stays, yet the first one still
        // decides: 0.5 without decimals becomes 1. Below 0 the number is less than half a step and
        // becomes zero.
        const int kept = Point + decimals;
        if (kept >= static_cast<int>(Digits.size()))
            return;
        const bool up = kept >= 0 && Digits[static_cast<size_t>(kept)] >= '5';
        Digits.resize(static_cast<size_t>(std::max(kept, 0)));
        if (up) {
            // A 9 that takes the carry becomes a trailing zero, which is not stored. When no digit
            // is left, the carry is a new leading 1 and Point moves up: 9.99 to one decimal goes
            // from "999" over "99" to "1" with Point 2, which is 10.
            while (!Digits.empty() && Digits.back() == '9')
                Digits.pop_back();
            if (!Digits.empty()) {
                ++Digits.back();
            } else {
                Digits.assign(1, '1');
                ++Point;
            }
        }
        while (!Digits.empty() && Digits.back() == '0')
            Digits.pop_back();
        // Negative may stay set on a number that was rounded to zero, so the writers ask IsZero
        // before they put a minus.
        if (Digits.empty())
            Point = 0;
    }
};

Decimal ToDecimal(uint64_t magnitude, bool negative)
{
    Decimal decimal;
    if (magnitude == 0)
        return decimal;
    decimal.Digits = std::to_string(magnitude);
    decimal.Point = static_cast<int>(decimal.Digits.size());
    decimal.Digits.resize(decimal.Digits.find_last_not_of('0') + 1);
    decimal.Negative = negative;
    return decimal;
}

/// Takes the shortest digits that read back as the same number of this type.
template <class Real>
Decimal ToDecimal(Real value)
{
    // Needs a finite value. The scientific form has one digit before its point, so 1234.5 comes as
    // 1.2345e+03 and gives "12345" with Point 3 + 1 = 4.
    Decimal decimal;
    if (value == Real(0))
        return decimal;
    char text[64];
    char* end = std::to_chars(text, text + sizeof text, std::abs(value), std::chars_format::scientific).ptr;
    char* exponent = std::find(text, end, 'e');
    std::copy_if(text, exponent, std::back_inserter(decimal.Digits), IsDigit);
    int power = 0;
    // from_chars reads a minus but refuses a plus, so a plus is stepped over.
    std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), end, power);
    decimal.Point = power + 1;
    decimal.Negative = value < Real(0);
    return decimal;
}

/// Writes a number without a pattern: plain digits, or a power of ten where zeros would hide the number.
void AppendPlain(std::string& result, const Decimal& decimal, int longestWhole)
{
    if (decimal.IsZero()) {
        result += '0';
        return;
    }
    if (decimal.Negative)
        result += '-';
    // Up to three zeros behind the point are written out: 0.0001 has Point -3 and stays plain,
    // while 0.00001 has Point -4 and becomes 1E-05.
    if (decimal.Point > -4 && decimal.Point <= longestWhole) {
        result += decimal.Point > 0 ? decimal.Whole() : "0";
        if (const std::string fraction = decimal.Fraction(); !fraction.empty())
            result.append(".").append(fraction);
        return;
    }
    result += decimal.Digits[0];
    if (decimal.Digits.size() > 1)
        result.append(".").append(decimal.Digits, 1);
    const int power = decimal.Point - 1;
    result += power < 0 ? "E-" : "E+";
    if (std::abs(power) < 10)
        result += '0';
    result += std::to_string(std::abs(power));
}

void AppendFixed(std::string& result, Decimal decimal, int decimals, std::string_view groupSeparator)
{
    // Rounding comes before the sign and the whole digits because it can change both: 999.5
    // without decimals grows to 1000, and -0.001 with two decimals becomes zero and loses its
    // minus.
    decimal.Round(decimals);
    if (decimal.Negative && !decimal.IsZero())
        result += '-';
    const std::string whole = decimal.Point > 0 ? decimal.Whole() : "0";
    for (size_t i = 0; i < whole.size(); ++i) {
        if (i > 0 && (whole.size() - i) % GROUP_SIZE == 0)
            result += groupSeparator;
        result += whole[i];
    }
    if (decimals > 0) {
        std::string fraction = decimal.Fraction();
        // Round has left at most `decimals` digits here, so this adds zeros and cuts nothing.
        fraction.resize(static_cast<size_t>(decimals), '0');
        result.append(".").append(fraction);
    }
}

/// Writes a number by a letter with digits behind it, such as "N0" or "P00". The answer is false when the pattern is
/// none of these.
bool AppendStandard(std::string& result, Decimal decimal, std::string_view pattern)
{
    int size = -1;
    // The pattern must not be empty. Nothing is appended before an answer of false, so the caller
    // can go on with the same result. "0.0" fails here at its point, while "000" gets past and
    // fails in the switch.
    if (pattern.size() > 3 || !std::all_of(pattern.begin() + 1, pattern.end(), IsDigit))
        return false;
    if (pattern.size() > 1)
        std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), size);

    switch (pattern[0]) {
    case 'N':
    case 'n':
        AppendFixed(result, std::move(decimal), size < 0 ? 2 : size, " ");
        return true;
    case 'F':
    case 'f':
        AppendFixed(result, std::move(decimal), size < 0 ? 2 : size, {});
        return true;
    case 'P':
    case 'p':
        // Moving the point multiplies by 100: 0.256 is "256" with Point 0, and Point 2 makes it
        // 25.60%. Zero has to keep Point 0.
        decimal.Point += decimal.IsZero() ? 0 : 2;
        AppendFixed(result, std::move(decimal), size < 0 ? 2 : size, {});
        result += '%';
        return true;
    case 'D':
    case 'd': {
        decimal.Round(0);
        if (decimal.Negative && !decimal.IsZero())
            result += '-';
        const std::string whole = decimal.Whole();
        // Zero has no whole digits, so at least one place is asked for and it comes out as "0".
        // "D3" writes 7 as 007.
        result.append(static_cast<size_t>(std::max(0, std::max(size, 1) - static_cast<int>(whole.size()))), '0');
        result += whole;
        return true;
    }
    case 'G':
    case 'g':
    case 'R':
    case 'r':
        AppendPlain(result, decimal, 15);
        return true;
    default:
        return false;
    }
}

/// The digits that one section of a pattern asks for.
struct PatternShape {
    // For "#,##0.0#" the shape is four whole places with one zero, two decimal places with one
    // zero, and grouped.
    int WholePlaces = 0;
    int WholeZeros = 0; ///< The places from the first '0' to the point are always filled.
    int DecimalPlaces = 0;
    int DecimalZeros = 0; ///< The places from the point to the last '0' are always filled.
    int PowersOfTen = 0;
    bool Grouped = false;
};

/// Calls `visit(character, isLiteral)` for each character of a pattern, without quotes and backslashes.
template <class Visit>
void WalkPattern(std::string_view pattern, Visit&& visit)
{
    // ChooseSection has to follow the same rule for quotes, or a semicolon in a quoted text would
    // end the section. Within quotes a backslash and the other kind of quote are plain characters.
    char quote = 0;
    for (size_t i = 0; i < pattern.size(); ++i) {
        const char c = pattern[i];
        if (quote) {
            if (c == quote)
                quote = 0;
            else
                visit(c, true);
        } else if (c == '\'' || c == '"') {
            quote = c;
        } else if (c == '\\' && i + 1 < pattern.size()) {
            visit(pattern[++i], true);
        } else {
            visit(c, c != '0' && c != '#' && c != '.' && c != ',');
        }
    }
}

PatternShape ShapeOf(std::string_view pattern)
{
    PatternShape shape;
    bool afterPoint = false;
    int commas = 0; // Commas behind the last digit place part groups when another place follows, or else divide.
    WalkPattern(pattern, [&](char c, bool literal) {
        if (literal) {
            if (c == '%')
                shape.PowersOfTen += 2;
        } else if (c == '.') {
            afterPoint = true;
        } else if (c == ',') {
            // A comma before the first whole place or behind the point has no effect.
            commas += !afterPoint && shape.WholePlaces > 0;
        } else if (afterPoint) {
            ++shape.DecimalPlaces;
            if (c == '0')
                shape.DecimalZeros = shape.DecimalPlaces;
        } else {
            shape.Grouped |= commas > 0;
            commas = 0;
            ++shape.WholePlaces;
            if (c == '0' || shape.WholeZeros > 0)
                ++shape.WholeZeros;
        }
    });
    // Commas still counted here had no whole place after them, and each divides by a thousand:
    // "0,," writes 5000000 as 5.
    shape.PowersOfTen -= GROUP_SIZE * commas;
    return shape;
}

/// Gives the part of "positive;negative;zero" for this number. A number that has a part of its own loses its sign.
std::string_view ChooseSection(std::string_view pattern, Decimal& decimal)
{
    std::string_view sections[3];
    size_t count = 0;
    size_t start = 0;
    char quote = 0;
    // The loop goes one step past the end, where an assumed semicolon closes the last section even
    // if a quote is still open.
    for (size_t i = 0; i <= pattern.size() && count < 3; ++i) {
        const char c = i < pattern.size() ? pattern[i] : ';';
        if (i < pattern.size() && quote) {
            quote = c == quote ? 0 : quote;
        } else if (c == '\'' || c == '"') {
            quote = c;
        } else if (c == '\\') {
            ++i;
        } else if (c == ';') {
            sections[count++] = pattern.substr(start, i - start);
            start = i + 1;
        }
    }
    if (decimal.IsZero())
        return count == 3 ? sections[2] : sections[0];
    // An empty negative section leaves the number to the first section, and there it keeps its
    // minus.
    if (decimal.Negative && count > 1 && !sections[1].empty()) {
        decimal.Negative = false;
        return sections[1];
    }
    return sections[0];
}

void AppendPattern(std::string& result, Decimal decimal, std::string_view pattern)
{
    // The section comes first because choosing it may drop the sign, and the shape is that of this
    // section alone. The point moves before rounding, so that decimals count in the scaled number:
    // 0.1234 with "0.0%" becomes 12.34 and then 12.3%.
    const std::string_view section = ChooseSection(pattern, decimal);
    const PatternShape shape = ShapeOf(section);
    if (!decimal.IsZero())
        decimal.Point += shape.PowersOfTen;
    decimal.Round(shape.DecimalPlaces);
    if (decimal.Negative && !decimal.IsZero())
        result += '-';

    std::string whole = decimal.Whole();
    if (const int missing = shape.WholeZeros - static_cast<int>(whole.size()); missing > 0)
        whole.insert(0, static_cast<size_t>(missing), '0');
    std::string fraction = decimal.Fraction();
    if (static_cast<int>(fraction.size()) < shape.DecimalZeros)
        fraction.resize(static_cast<size_t>(shape.DecimalZeros), '0');

    size_t written = 0;
    size_t decimalPlace = 0;
    int place = 0;
    bool afterPoint = false;
    // The first place takes all the digits for which the pattern has none.
    const auto writeWhole = [&](int placesLeft) {
        // Writes until no more digits remain than places follow. With "##0" two places follow the
        // first, so 12345 puts 123 there, while a lone 5 waits for the last place.
        while (written < whole.size() && static_cast<int>(whole.size() - written) > placesLeft) {
            if (shape.Grouped && written > 0 && (whole.size() - written) % GROUP_SIZE == 0)
                result += ',';
            result += whole[written++];
        }
    };
    WalkPattern(section, [&](char c, bool literal) {
        if (literal) {
            result += c;
        } else if (c == '.') {
            // A pattern such as ".00" has no place for the whole digits, so they go out ahead of
            // the point. The point itself needs a fraction behind it: "0.##" writes 3 without one.
            if (!afterPoint && shape.WholePlaces == 0)
                writeWhole(0);
            if (!afterPoint && !fraction.empty())
                result += '.';
            afterPoint = true;
        } else if (c == ',') {
            return;
        } else if (afterPoint) {
            if (decimalPlace < fraction.size())
                result += fraction[decimalPlace++];
        } else {
            writeWhole(shape.WholePlaces - ++place);
        }
    });
}

void AppendNumber(std::string& result, Decimal decimal, std::string_view pattern, int longestWhole)
{
    // The empty pattern has to be caught first because AppendStandard reads the first character.
    if (pattern.empty())
        AppendPlain(result, decimal, longestWhole);
    else if (!AppendStandard(result, decimal, pattern))
        AppendPattern(result, std::move(decimal), pattern);
}

template <class Real>
void AppendReal(std::string& result, Real value, std::string_view pattern)
{
    // These have no digits for ToDecimal to take, so they are written as words whatever the
    // pattern says.
    if (std::isnan(value))
        result += "NaN";
    else if (std::isinf(value))
        result += value < 0 ? "-Infinity" : "Infinity";
    else
        AppendNumber(result, ToDecimal(value), pattern, sizeof(Real) == sizeof(float) ? 7 : 15);
}

void AppendHexadecimal(std::string& result, uint64_t value, std::string_view pattern)
{
    // This stays 0 for a bare "X", which then gets no leading zeros. "X4" writes 255 as 00FF.
    int size = 0;
    std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), size);
    char text[16];
    const char* end = std::to_chars(text, text + sizeof text, value, 16).ptr;
    result.append(static_cast<size_t>(std::max(0, size - static_cast<int>(end - text))), '0');
    for (const char* c = text; c != end; ++c)
        result += pattern[0] == 'X' && *c >= 'a' ? static_cast<char>(*c - 'a' + 'A') : *c;
}

bool IsHexadecimal(std::string_view pattern)
{
    return !pattern.empty() && pattern.size() <= 3 && (pattern[0] == 'X' || pattern[0] == 'x')
        && std::all_of(pattern.begin() + 1, pattern.end(), IsDigit);
}

/// A place for a value: "{index[,width][:pattern]}".
struct Placeholder {
    size_t Index = 0;
    int Width = 0; ///< A negative width puts the value on the left.
    // This views the format text and is good only as long as that text is.
    std::string_view Pattern;
    size_t End = 0; ///< The place behind the closing brace.
};

std::optional<Placeholder> ReadPlaceholder(std::string_view format, size_t start, size_t count)
{
    // `start` is the place of the opening brace. The first closing brace ends the placeholder, so
    // a pattern can't contain one, even in quotes.
    const size_t close = format.find('}', start);
    if (close == std::string_view::npos)
        return std::nullopt;
    Placeholder placeholder;
    placeholder.End = close + 1;
    const char* end = format.data() + close;
    // from_chars skips no spaces and takes no sign for an unsigned number, so "{ 0}" and "{-1}"
    // are no placeholders.
    auto read = std::from_chars(format.data() + start + 1, end, placeholder.Index);
    if (read.ec != std::errc() || placeholder.Index >= count)
        return std::nullopt;
    if (read.ptr != end && *read.ptr == ',') {
        ++read.ptr;
        while (read.ptr != end && *read.ptr == ' ')
            ++read.ptr;
        read = std::from_chars(read.ptr, end, placeholder.Width);
        if (read.ec != std::errc() || std::abs(placeholder.Width) > 1000)
            return std::nullopt;
    }
    if (read.ptr != end && *read.ptr == ':')
        placeholder.Pattern = std::string_view(read.ptr + 1, static_cast<size_t>(end - read.ptr - 1));
    else if (read.ptr != end)
        return std::nullopt;
    return placeholder;
}

void AppendArgument(std::string& result, const FormatArgument& argument, const Placeholder& placeholder)
{
    // The value is written in place and measured afterwards. The width is a minimum: "{0,5}" puts
    // three spaces before "ab", "{0,-5}" puts them behind it, and a longer value stays whole.
    const size_t start = result.size();
    argument.AppendTo(result, placeholder.Pattern);
    const size_t length = result.size() - start;
    const auto width = static_cast<size_t>(std::abs(placeholder.Width));
    if (length < width)
        result.insert(placeholder.Width > 0 ? start : result.size(), width - length, ' ');
}

/// Braces stand for themselves when doubled. In a text that was not written as a format they all do: `tolerant` keeps
/// every brace that is no placeholder, and without it the answer is false at the first of them.
bool Fill(std::string& result, std::string_view format, const FormatArgument* arguments, size_t count, bool tolerant)
{
    // FormatList may call this twice with one result, so whatever a failed first try wrote has to
    // go.
    result.clear();
    size_t place = 0;
    while (place < format.size()) {
        const size_t brace = std::min(format.find_first_of("{}", place), format.size());
        result += format.substr(place, brace - place);
        place = brace;
        if (place == format.size())
            return true;
        // Doubled braces are taken before placeholders are tried, because the second brace is no
        // index and would make the strict try fail. "{{0}}" gives "{0}".
        if (!tolerant && place + 1 < format.size() && format[place + 1] == format[place]) {
            result += format[place];
            place += 2;
            continue;
        }
        const auto placeholder = format[place] == '{' ? ReadPlaceholder(format, place, count) : std::nullopt;
        if (placeholder) {
            AppendArgument(result, arguments[placeholder->Index], *placeholder);
            place = placeholder->End;
        } else if (tolerant) {
            result += format[place++];
        } else {
            return false;
        }
    }
    return true;
}

} // namespace

void FormatArgument::AppendTo(std::string& result, std::string_view pattern) const
{
    switch (_kind) {
    case Kind::None:
        return;
    case Kind::Text:
        result += _text;
        return;
    case Kind::Character:
        result += static_cast<char>(_integer);
        return;
    case Kind::Object:
        result += _read(_object, pattern);
        return;
    case Kind::Single:
        // Going back to float makes ToDecimal look for the shortest digits of a float. As a
        // double, 0.1f would come out as 0.10000000149011612.
        AppendReal(result, static_cast<float>(_real), pattern);
        return;
    case Kind::Double:
        AppendReal(result, _real, pattern);
        return;
    case Kind::Enumeration:
        // A value without a name is written as a number, and so is one that comes with a pattern.
        if (const std::string_view name = pattern.empty() ? _name(_integer) : std::string_view(); !name.empty()) {
            result += name;
            return;
        }
        [[fallthrough]];
    case Kind::Signed:
    case Kind::Unsigned:
        break;
    }
    // Hexadecimal is made from the bits and not from a Decimal, so a negative number shows no
    // minus.
    if (IsHexadecimal(pattern)) {
        AppendHexadecimal(result, static_cast<uint64_t>(_integer), pattern);
        return;
    }
    const bool negative = _kind != Kind::Unsigned && _integer < 0;
    const auto bits = static_cast<uint64_t>(_integer);
    // The magnitude is taken in unsigned arithmetic because the lowest signed 64-bit number has no
    // positive counterpart. A 64-bit integer has at most 20 digits, so without a pattern it is not
    // written as a power of ten.
    AppendNumber(result, ToDecimal(negative ? 0 - bits : bits, negative), pattern, 20);
}

std::string FormatList(std::string_view format, const FormatArgument* arguments, size_t count)
{
    std::string result;
    // One stray brace fails the strict try, and the whole text is filled again: "{ {0}" with 7
    // gives "{ 7".
    if (!Fill(result, format, arguments, count, /*tolerant=*/false))
        Fill(result, format, arguments, count, /*tolerant=*/true);
    return result;
}

std::string FormatValue(const FormatArgument& value, std::string_view pattern)
{
    std::string result;
    value.AppendTo(result, pattern);
    return result;
}

} // namespace Engine
