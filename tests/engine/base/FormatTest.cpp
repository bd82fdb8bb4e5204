#include "engine/base/Format.h"

#include <cmath>
#include <gtest/gtest.h>

#include "engine/base/DateTime.h"
#include "engine/base/Number.h"

using namespace Engine;

namespace {

enum class Level { None = -1, All, Warning = 2 };
enum class Code { Fine = 0, Refused = 20'001 };

struct Ticket {
    std::string ToString() const { return "ticket"; }
};

} // namespace

template <>
struct Engine::NamedValues<Code> : EnumList<Code::Fine, Code::Refused> { };

TEST(Format, WritesNumbersByPattern)
{
    const struct {
        double Value;
        const char* Pattern;
        const char* Text;
    } cases[] = {
        {12.0, "#,0M", "12M"},
        {12'345.0, "#,0M", "12,345M"},
        {1.24, "0.#", "1.2"},
        {1.0, "0.#", "1"},
        {99.999, "0,#", "100"},
        {12.345, "0,#", "12"},
        {1'000.6, "N0", "1 001"},
        {1'234'567.0, "N0", "1 234 567"},
        {-1'234.0, "N0", "-1 234"},
        {0.256, "P00", "26%"},
        {1.5, "x0.##", "x1.5"},
        {2.0, "x0.##", "x2"},
        {7.0, "00", "07"},
        {123.0, "00", "123"},
        {1.005, "0.00", "1.01"},
        {0.125, "0.00", "0.13"},
        {-2.5, "0", "-3"},
        {-0.001, "0.00", "0.00"},
        {0.05, "0.0%", "5.0%"},
        {0.0, "#", ""},
        {9.96, "0.0", "10.0"},
        {123'456.0, "0,.#", "123.5"},
        {-3.0, "0;(0);none", "(3)"},
        {0.0, "0;(0);none", "none"},
        {1e20, "0", "100000000000000000000"},
        {255.0, "D5", "00255"},
        {2.0, "'0x'0\\0", "0x20"},
    };
    for (const auto& [value, pattern, text] : cases)
        EXPECT_EQ(FormatValue(value, pattern), text) << value << " as " << pattern;
    EXPECT_EQ(FormatValue(UINT64_MAX, "N0"), "18 446 744 073 709 551 615");
    EXPECT_EQ(FormatValue(INT64_MIN), "-9223372036854775808");
}

TEST(Format, WritesPlainNumbersAsShortAsTheyReadBack)
{
    EXPECT_EQ(Format("{0} {1} {2} {3}", 0.1f, 1.0f / 3.0f, 100.0f, -0.0f), "0.1 0.33333334 100 0");
    EXPECT_EQ(Format("{0} {1} {2}", 0.1, 1e15, 1e-5f), "0.1 1E+15 1E-05");
}

TEST(Format, WritesWhatItIsGiven)
{
    const std::string text = "b";
    const Ticket ticket;
    EXPECT_EQ(Format("{0}{1}{2}{3}", "a", text, Text("c"), 'd'), "abcd");
    EXPECT_EQ(Format("[{0}{1}{2}{3}]", nullptr, Text(), static_cast<Ticket*>(nullptr), std::optional<int>()), "[]");
    EXPECT_EQ(Format("{0} {1} {2}", ticket, &ticket, std::make_shared<int>(4)), "ticket ticket 4");
    EXPECT_EQ(Format("{0} {1} {2} {3}", true, Level::None, Level::Warning, Level(9)), "True None Warning 9");
    EXPECT_EQ(Format("{0} {1} {2:0}", Code::Refused, Code(5), Code::Refused), "Refused 5 20001");
    EXPECT_EQ(Format("{0:dd.MM.yyyy}", DateTime(2024, 3, 9)), "09.03.2024");
    EXPECT_EQ(Format("{0,4}|{1,-4}|", 7, "ab"), "   7|ab  |");
}

TEST(Format, KeepsBracesThatAreNoPlaceholders)
{
    const struct {
        const char* Format;
        const char* Text;
    } cases[] = {
        {"{{{0}}}", "{5}"}, {R"({"a":{"b":{0}}})", R"({"a":{"b":5}})"}, {"{1} {0}", "{1} 5"}, {"{0", "{0"},
        {"}{0}{", "}5{"},   {"{nick} 100%s {0:}", "{nick} 100%s 5"},
    };
    for (const auto& [format, text] : cases)
        EXPECT_EQ(Format(format, 5), text);
}

TEST(Number, ReadsWholeTextsOnly)
{
    EXPECT_EQ(ParseInt(" -12 "), -12);
    EXPECT_EQ(ParseInt("+7"), 7);
    EXPECT_EQ(ParseFloat("1.5"), 1.5f);
    for (const char* wrong : {"", " ", "1x", "+-1", "2147483648", "1,5"})
        EXPECT_FALSE(ParseInt(wrong)) << wrong;
    EXPECT_FALSE(ParseFloat("1,5"));
}

TEST(Number, CutsTowardZeroAndNamesWhatHasNoPlace)
{
    EXPECT_EQ(ToInt(-2.9f), -2);
    EXPECT_EQ(ToInt(2147483520.0f), 2147483520);
    for (const float out : {INFINITY, -INFINITY, NAN, 2147483648.0f, -1e30f})
        EXPECT_EQ(ToInt(out), INT32_MIN);
    EXPECT_EQ(RoundToEven(2.5f), 2.0f);
    EXPECT_EQ(RoundToEven(3.5f), 4.0f);
    EXPECT_EQ(RoundToEven(-0.7f), -1.0f);
}
