/*
 * Turns ticks of 100 ns into calendar dates and text, and back. Both ways of parsing a moment take
 * pieces off the front of the text with a `Reader` and end in `Compose`, which refuses dates that
 * do not exist. The loose way gathers numbers first and settles which is the day, month or year
 * only when the text is used up. The way with a pattern shares `WalkPattern` with `ToString`, so
 * quotes and runs of letters are split alike for reading and writing.
 */
#include "engine/base/DateTime.h"

#include <algorithm>
#include <array>
#include <cassert>
#include <cmath>
#include <vector>

#include "engine/base/Format.h"

namespace Engine {

namespace {

constexpr std::string_view MONTHS[] = {"January", "February", "March",     "April",   "May",      "June",
                                       "July",    "August",   "September", "October", "November", "December"};
constexpr std::string_view WEEKDAYS[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
constexpr int MAX_YEAR = 9999;

struct CalendarDate {
    int Year = 1;
    int Month = 1;
    int Day = 1;
};

/// Counts the days from the first day of year 1. Years are counted from March, so that the leap day comes last.
constexpr int64_t DaysTo(CalendarDate date)
{
    // January and February belong to the year that began in the March before.
    const int64_t year = date.Year - (date.Month <= 2);
    const int64_t era = year / 400;
    const int64_t yearOfEra = year - era * 400;
    // Month lengths from March on repeat every five months with 153 days. With March as 0, April
    // gives (153 + 2) / 5 = 31 days before it and May gives 61.
    const int64_t dayOfYear = (153 * (date.Month + (date.Month > 2 ? -3 : 9)) + 2) / 5 + date.Day - 1;
    // The first of January of year 1 is day 306 of a year that began in March, so taking off 306
    // makes it day 0.
    return era * 146'097 + yearOfEra * 365 + yearOfEra / 4 - yearOfEra / 100 + dayOfYear - 306;
}

constexpr CalendarDate DateOf(int64_t days)
{
    const int64_t fromMarch = days + 306;
    const int64_t era = fromMarch / 146'097;
    const int64_t dayOfEra = fromMarch - era * 146'097;
    // The leap days are taken out before dividing by 365. On the last day of an era, 146,096 - 100
    // + 4 - 1 = 145,999 still falls into year 399; without the final term it would be 400.
    const int64_t yearOfEra = (dayOfEra - dayOfEra / 1'460 + dayOfEra / 36'524 - dayOfEra / 146'096) / 365;
    const int64_t dayOfYear = dayOfEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
    // This undoes the month formula of `DaysTo`: day 30 gives 0 for March, and day 31 gives 1 for
    // April.
    const int64_t month = (5 * dayOfYear + 2) / 153;
    // Months 10 and 11 are January and February, which belong to the next calendar year.
    return {static_cast<int>(yearOfEra + era * 400 + (month >= 10)),
            static_cast<int>(month < 10 ? month + 3 : month - 9),
            static_cast<int>(dayOfYear - (153 * month + 2) / 5 + 1)};
}

// Stops the build if the day count ever shifts against the Unix epoch.
static_assert(DaysTo({1970, 1, 1}) * TimeSpan::TICKS_PER_DAY == DateTime::UNIX_EPOCH_TICKS);

CalendarDate DateOf(DateTime time) { return DateOf(time.Ticks / TimeSpan::TICKS_PER_DAY); }

std::optional<DateTime> Compose(CalendarDate date, int64_t ticksOfDay)
{
    if (date.Year < 1 || date.Year > MAX_YEAR || date.Month < 1 || date.Month > 12 || date.Day < 1)
        return std::nullopt;
    const int64_t days = DaysTo(date);
    // A day that its month lacks runs over into the next one and comes back with another number:
    // 30 February 2023 returns as 2 March.
    if (DateOf(days).Day != date.Day)
        return std::nullopt;
    return DateTime(days * TimeSpan::TICKS_PER_DAY + ticksOfDay);
}

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsLetter(char c) { return (c | 0x20) >= 'a' && (c | 0x20) <= 'z'; }

/// Takes pieces off the front of a text.
struct Reader {
    std::string_view Rest;

    // Gives a zero character at the end of the text, so callers can compare without asking whether
    // anything is left.
    char Next() const { return Rest.empty() ? '\0' : Rest.front(); }
    bool Skip(char c)
    {
        if (Next() != c)
            return false;
        Rest.remove_prefix(1);
        return true;
    }
    /// Counts the digits in front.
    size_t Digits() const { return std::min(Rest.find_first_not_of("0123456789"), Rest.size()); }
    void SkipBlanks() { Rest.remove_prefix(std::min(Rest.find_first_not_of(" \t\r\n"), Rest.size())); }

    /// Takes a number with as many digits as these bounds allow.
    std::optional<int> Number(size_t least, size_t most)
    {
        size_t length = 0;
        int value = 0;
        while (length < most && length < Rest.size() && IsDigit(Rest[length]))
            value = value * 10 + (Rest[length++] - '0');
        // Nothing has been taken yet at this point, so a number that is too short leaves the text
        // as it was.
        if (length < least)
            return std::nullopt;
        Rest.remove_prefix(length);
        return value;
    }

    /// Takes the digits behind a point, as steps of 100 ns. Further digits are cut off.
    std::optional<int64_t> Fraction(size_t most = 7)
    {
        int64_t value = 0;
        int64_t weight = TimeSpan::TICKS_PER_SECOND;
        size_t length = 0;
        for (; length < Rest.size() && length < most && IsDigit(Rest[length]); ++length) {
            // The first digit weighs a tenth of a second, so "5" and "500" both give 5,000,000
            // ticks.
            weight /= 10;
            value += (Rest[length] - '0') * weight;
        }
        Rest.remove_prefix(length);
        return length > 0 ? std::optional(value) : std::nullopt;
    }

    std::string_view Word()
    {
        const auto end = std::find_if_not(Rest.begin(), Rest.end(), IsLetter);
        const std::string_view word = Rest.substr(0, static_cast<size_t>(end - Rest.begin()));
        Rest.remove_prefix(word.size());
        return word;
    }
};

bool SameWord(std::string_view a, std::string_view b)
{
    // Setting the bit 0x20 makes ASCII letters lower case. It suits only letters, which is all
    // that `Word` takes.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) { return (x | 0x20) == (y | 0x20); });
}

/// Gives the place of a name that is written whole or by its first three letters, or -1.
template <size_t COUNT>
int FindName(const std::string_view (&names)[COUNT], std::string_view word)
{
    for (size_t i = 0; i < COUNT; ++i)
        if (SameWord(word, names[i]) || SameWord(word, names[i].substr(0, 3)))
            return static_cast<int>(i);
    return -1;
}

/// Reads "hh:mm[:ss[.fffffff]]".
std::optional<int64_t> ReadTime(Reader& reader)
{
    const auto hour = reader.Number(1, 2);
    if (!hour || !reader.Skip(':'))
        return std::nullopt;
    const auto minute = reader.Number(1, 2);
    // Seconds and fraction start as 0 and not as empty: leaving them out is fine, but a failed
    // read empties them and is refused below.
    std::optional<int> second = 0;
    std::optional<int64_t> fraction = 0;
    if (reader.Skip(':')) {
        second = reader.Number(1, 2);
        if (reader.Skip('.')) {
            fraction = reader.Fraction();
            // Digits past the seventh are dropped here, or they would be left in the text and be
            // taken for something else.
            while (IsDigit(reader.Next()))
                reader.Rest.remove_prefix(1);
        }
    }
    if (!minute || !second || !fraction || *hour > 23 || *minute > 59 || *second > 59)
        return std::nullopt;
    return *hour * TimeSpan::TICKS_PER_HOUR + *minute * TimeSpan::TICKS_PER_MINUTE
        + *second * TimeSpan::TICKS_PER_SECOND + *fraction;
}

/// Reads "+hh:mm", "+hhmm" or "+hh".
std::optional<int64_t> ReadZone(Reader& reader)
{
    const bool west = reader.Next() == '-';
    // The sign is removed unseen, as `LooseMoment::Take` comes here only with a plus or minus in
    // front.
    reader.Rest.remove_prefix(1);
    const auto hours = reader.Number(1, 2);
    if (!hours)
        return std::nullopt;
    const bool colon = reader.Skip(':');
    // Minutes must follow a colon, and otherwise are read only if a digit is next. "+0530" splits
    // into 05 and 30, but "+530" into 53 and 0, which the limit on hours refuses.
    const auto minutes = colon || IsDigit(reader.Next()) ? reader.Number(2, 2) : std::optional(0);
    if (!minutes || *hours > 14 || *minutes > 59)
        return std::nullopt;
    const int64_t offset = *hours * TimeSpan::TICKS_PER_HOUR + *minutes * TimeSpan::TICKS_PER_MINUTE;
    return west ? -offset : offset;
}

/// The numbers of a date in the order in which they were read. Four digits can only be the year; otherwise the month
/// comes first and the year last.
struct DateNumbers {
    std::array<int, 3> Values{};
    size_t Count = 0;
    bool YearFirst = false;
    int Month = 0; ///< The month when it was given by name, or else 0.

    std::optional<CalendarDate> Resolve() const
    {
        const size_t expected = Month > 0 ? 2 : 3;
        // With the year in front the day may be missing and becomes the first: "2024-05" and "May
        // 2024" both give 1 May 2024.
        if (Count == expected - 1 && YearFirst)
            return CalendarDate{Values[0], Month > 0 ? Month : Values[1], 1};
        if (Count != expected)
            return std::nullopt;
        // With a named month, two numbers remain. "6 May 24" has the day first and a short year
        // last.
        if (Month > 0)
            return YearFirst ? CalendarDate{Values[0], Month, Values[1]}
                             : CalendarDate{FullYear(Values[1]), Month, Values[0]};
        return YearFirst ? CalendarDate{Values[0], Values[1], Values[2]}
                         : CalendarDate{FullYear(Values[2]), Values[0], Values[1]};
    }

    bool Take(Reader& reader)
    {
        // Only the first number can put the year in front, and it does so with more than two
        // digits.
        YearFirst |= Count == 0 && reader.Digits() > 2;
        const auto number = reader.Number(1, 4);
        if (!number || Count == Values.size())
            return false;
        Values[Count++] = *number;
        // The separator goes with its number, so the dashes of "2024-05-06" do not show up as the
        // sign of a zone.
        if (reader.Next() == '-' || reader.Next() == '/' || reader.Next() == '.')
            reader.Rest.remove_prefix(1);
        return true;
    }

    // Short years reach from 1950 to 2049: 49 becomes 2049 and 50 becomes 1950.
    static int FullYear(int year) { return year >= 100 ? year : year < 50 ? 2000 + year : 1900 + year; }
};

/// A moment that is read in one of the usual forms, piece by piece.
struct LooseMoment {
    DateNumbers Date;
    std::optional<int64_t> Time;
    std::optional<int64_t> Zone;

    bool Take(Reader& reader)
    {
        const char next = reader.Next();
        const size_t digits = reader.Digits();
        if (IsLetter(next))
            return TakeWord(reader);
        // A sign means a zone only once the time is known. This is asked before anything else with
        // digits, as "+02:00" also contains a colon.
        if (Time && !Zone && (next == '+' || next == '-'))
            return (Zone = ReadZone(reader)).has_value();
        // Digits right before a colon are an hour; all others belong to the date.
        if (!Time && digits < reader.Rest.size() && reader.Rest[digits] == ':')
            return (Time = ReadTime(reader)).has_value();
        return Date.Take(reader);
    }

    bool TakeWord(Reader& reader)
    {
        // The noon hour counts as 0 before PM adds its half day, so 12:30 AM becomes 0:30 and
        // 12:30 PM stays 12:30. From 13:00 on such a mark is refused.
        constexpr int64_t HALF_DAY = 12 * TimeSpan::TICKS_PER_HOUR;
        const std::string_view word = reader.Word();
        const auto is = [word](auto... names) { return (SameWord(word, names) || ...); };
        if (const int month = FindName(MONTHS, word); month >= 0 && Date.Month == 0) {
            Date.Month = month + 1;
            // In "06-May-2024" the first dash went with the day, and this takes the second.
            reader.Skip('-');
        } else if (is("Z", "GMT", "UTC")) {
            Zone = 0;
        } else if (is("AM", "PM") && Time && *Time < HALF_DAY + TimeSpan::TICKS_PER_HOUR) {
            *Time = *Time % HALF_DAY + (is("PM") ? HALF_DAY : 0);
        } else {
            // A "T" may stand only between date and time. Weekdays are accepted but not compared
            // with the date.
            return (is("T") && !Time && Date.Count > 0) || FindName(WEEKDAYS, word) >= 0;
        }
        return true;
    }
};

/// Calls `visit(letter, count)` for runs of the letters that mean something, `visit(character, 0)` for all others.
template <class Visit>
bool WalkPattern(std::string_view pattern, Visit&& visit)
{
    char quote = 0;
    for (size_t i = 0; i < pattern.size();) {
        const char c = pattern[i];
        // Inside quotes only the same kind of quote ends them; the other kind is plain text.
        if (quote ? c == quote : c == '\'' || c == '"') {
            quote = quote ? 0 : c;
            ++i;
        } else if (quote || std::string_view("dMyHhmsft").find(c) == std::string_view::npos) {
            // A backslash makes the next character plain text, inside quotes too. At the very end
            // it stands for itself.
            if (c == '\\' && i + 1 < pattern.size())
                ++i;
            if (!visit(pattern[i++], size_t(0)))
                return false;
        } else {
            // A run of one letter is reported once, "yyyy" as the letter y with a count of 4.
            const size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
            if (!visit(c, end - i))
                return false;
            i = end;
        }
    }
    return true;
}

} // namespace

TimeSpan TimeSpan::FromSeconds(double seconds)
{
    const double ticks = seconds * TICKS_PER_SECOND;
    // Comparisons with NaN are all false, so it would reach the cast below, which has no defined
    // result for it.
    if (std::isnan(ticks))
        return {};
    // This is 2 to the 63rd. The doubles next to it are too coarse to compare with the longest span itself.
    constexpr double LIMIT = 9223372036854775808.0;
    return TimeSpan(ticks >= LIMIT ? INT64_MAX : ticks < -LIMIT ? INT64_MIN : static_cast<int64_t>(std::round(ticks)));
}

std::optional<TimeSpan> TimeSpan::Parse(std::string_view text)
{
    Reader reader{text};
    reader.SkipBlanks();
    const bool negative = reader.Skip('-');
    int64_t ticks = 0;
    const std::string_view start = reader.Rest;
    // One day is kept in reserve, so that the time of day can be added without overflow.
    constexpr int64_t MOST_DAYS = INT64_MAX / TICKS_PER_DAY - 1;
    const auto days = reader.Number(1, 8);
    if (!days || *days > MOST_DAYS)
        return std::nullopt;
    // The first number may be days or hours. "5" is five days and "1.02:03" a day and some hours,
    // but for "02:03" the reader goes back to `start` and reads it again as a time.
    const bool daysAlone = reader.Rest.find_first_not_of(" \t\r\n") == std::string_view::npos;
    if (daysAlone || reader.Skip('.'))
        ticks = *days * TICKS_PER_DAY;
    else
        reader.Rest = start;
    if (!daysAlone) {
        // Hours stop at 23 here, so "25:00" is refused and must be written as "1.01:00".
        const auto time = ReadTime(reader);
        if (!time)
            return std::nullopt;
        ticks += *time;
    }
    reader.SkipBlanks();
    if (!reader.Rest.empty())
        return std::nullopt;
    return TimeSpan(negative ? -ticks : ticks);
}

std::string TimeSpan::ToString() const
{
    // The shortest span has no positive twin.
    const auto magnitude = Ticks < 0 ? 0 - static_cast<uint64_t>(Ticks) : static_cast<uint64_t>(Ticks);
    const uint64_t days = magnitude / TICKS_PER_DAY;
    const uint64_t fraction = magnitude % TICKS_PER_SECOND;
    std::string text = Ticks < 0 ? "-" : "";
    // Days appear only when there are some: 36 hours give "1.12:00:00".
    if (days > 0)
        text += Format("{0}.", days);
    text += Format("{0:00}:{1:00}:{2:00}", magnitude / TICKS_PER_HOUR % 24, magnitude / TICKS_PER_MINUTE % 60,
                   magnitude / TICKS_PER_SECOND % 60);
    if (fraction > 0)
        text += Format(".{0:0000000}", fraction);
    return text;
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
    : Ticks(DaysTo({year, month, day}) * TimeSpan::TICKS_PER_DAY + hour * TimeSpan::TICKS_PER_HOUR
            + minute * TimeSpan::TICKS_PER_MINUTE + second * TimeSpan::TICKS_PER_SECOND)
{
    assert(year >= 1 && year <= MAX_YEAR && month >= 1 && month <= 12 && day >= 1 && day <= 31);
}

// Each of these works out the whole date anew; whoever needs several parts does better with one
// `DateOf`, as `ToString` does.
int DateTime::Year() const { return DateOf(*this).Year; }
int DateTime::Month() const { return DateOf(*this).Month; }
int DateTime::Day() const { return DateOf(*this).Day; }

std::optional<DateTime> DateTime::Parse(std::string_view text)
{
    Reader reader{text};
    LooseMoment read;
    // The loop ends because each successful `Take` uses up at least one character.
    for (reader.SkipBlanks(); !reader.Rest.empty(); reader.SkipBlanks())
        if (!reader.Skip(',') && !read.Take(reader))
            return std::nullopt;
    // The numbers get their meaning only now, since in "6 May 2024" the month's name comes after
    // the first of them.
    const auto date = read.Date.Resolve();
    auto moment = date ? Compose(*date, read.Time.value_or(0)) : std::nullopt;
    // Taking off the offset gives UTC: 10:00+02:00 becomes 08:00. Without a zone the time stands
    // as written.
    if (moment)
        moment->Ticks -= read.Zone.value_or(0);
    // The shift can push a date at either end out of the range, so the limits are checked after
    // it.
    return moment && moment->Ticks >= 0 && moment->Ticks <= MAX_TICKS ? moment : std::nullopt;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern)
{
    Reader reader{text};
    // Parts that the pattern does not mention stay at the first day of year 1 and midnight.
    CalendarDate date;
    int64_t time = 0;
    const auto addTime = [&](std::optional<int> value, int limit, int64_t ticks) {
        // The value is added before its check; when that fails the walk stops and the sum is never
        // used.
        time += value.value_or(0) * ticks;
        return value && *value < limit;
    };
    const bool read = WalkPattern(pattern, [&](char letter, size_t count) {
        // A single letter takes one or two digits, a run exactly as many as its length: "d" reads
        // "5" and "15", but "dd" wants "05".
        const size_t most = count == 1 ? 2 : count;
        const auto take = [&](int& part) {
            const auto value = reader.Number(count, most);
            part = value.value_or(0);
            return value.has_value();
        };
        if (count == 0)
            return reader.Skip(letter);
        switch (letter) {
        case 'd':
            return take(date.Day);
        case 'M':
            return take(date.Month);
        case 'y':
            return take(date.Year);
        case 'H':
            return addTime(reader.Number(count, most), 24, TimeSpan::TICKS_PER_HOUR);
        case 'm':
            return addTime(reader.Number(count, most), 60, TimeSpan::TICKS_PER_MINUTE);
        case 's':
            return addTime(reader.Number(count, most), 60, TimeSpan::TICKS_PER_SECOND);
        case 'f': {
            // Fewer digits than letters will do: "fff" reads "5" as half a second.
            const auto fraction = reader.Fraction(count);
            time += fraction.value_or(0);
            return fraction.has_value();
        }
        // The letters h and t only serve writing, so a pattern that contains them outside quotes
        // reads no text.
        default:
            return false;
        }
    });
    return read && reader.Rest.empty() ? Compose(date, time) : std::nullopt;
}

std::string DateTime::ToString(std::string_view pattern) const
{
    const CalendarDate date = DateOf(*this);
    std::string result;
    const auto number = [&](int value, size_t digits) { result += FormatValue(value, std::string(digits, '0')); };
    // Three letters give the short name, "Jan", and more give the whole one.
    const auto name = [&](std::string_view whole, size_t count) { result += count == 3 ? whole.substr(0, 3) : whole; };
    WalkPattern(pattern, [&](char letter, size_t count) {
        if (count == 0) {
            result += letter;
            return true;
        }
        switch (letter) {
        case 'd':
            count > 2 ? name(WEEKDAYS[DayOfWeek()], count) : number(date.Day, count);
            break;
        case 'M':
            count > 2 ? name(MONTHS[date.Month - 1], count) : number(date.Month, count);
            break;
        case 'y':
            number(count <= 2 ? date.Year % 100 : date.Year, count);
            break;
        case 'H':
            number(Hour(), count);
            break;
        case 'h':
            // Midnight and noon both show as 12: hour 0 gives 11 % 12 + 1, and hour 13 gives 24 %
            // 12 + 1 = 1.
            number((Hour() + 11) % 12 + 1, count);
            break;
        case 'm':
            number(Minute(), count);
            break;
        case 's':
            number(Second(), count);
            break;
        case 't':
            result += std::string_view(Hour() < 12 ? "AM" : "PM").substr(0, count);
            break;
        case 'f':
            // The seven digits are cut and not rounded, so with "fff" .1239999 is written as 123.
            result += FormatValue(Ticks % TimeSpan::TICKS_PER_SECOND, "0000000").substr(0, count);
            break;
        }
        return true;
    });
    return result;
}

} // namespace Engine
