/*
 * Checks the naming of types and enum values and the handling of UTF-8 text against fixed
 * expectations. The naming tests work on the small types declared at the top, which cover nesting,
 * inheritance and an enum with a gap. The UTF tests share no state: each runs a table or list of
 * inputs through the functions, covering counting in UTF-16 units, broken bytes, text for one line
 * and changes of case.
 */
#include <gtest/gtest.h>

#include "engine/base/TypeName.h"
#include "engine/base/Utf.h"

using namespace Engine;

namespace Alley::Lanes {

struct Lane {
    // The virtual destructor makes the type polymorphic, so a name asked for through a Lane
    // reference can be that of the real object, WoodenLane.
    virtual ~Lane() = default;
    struct Gutter {
        using DeclaredIn = Lane;
    };
};
struct WoodenLane : Lane { };
// Drain inherits the alias DeclaredIn from Gutter although it is not nested in Lane itself. Its
// name must still be "Alley.Lanes.Drain" and not "Alley.Lanes.Lane+Drain".
struct Drain : Lane::Gutter { };

} // namespace Alley::Lanes

namespace {

enum class Side { Left, Right = 2 };

} // namespace

template <>
struct Engine::NamedValues<Side> : EnumRange<Side, 0, 2> { };

TEST(TypeName, IsTheFullDottedName)
{
    using namespace Alley::Lanes;
    EXPECT_EQ(FullTypeName<Lane>(), "Alley.Lanes.Lane");
    EXPECT_EQ(FullTypeName<Lane::Gutter>(), "Alley.Lanes.Lane+Gutter");
    EXPECT_EQ(FullTypeName<Drain>(), "Alley.Lanes.Drain");
    EXPECT_EQ(TypeName<Lane::Gutter>(), "Gutter");
    const std::unique_ptr<Lane> lane = std::make_unique<WoodenLane>();
    EXPECT_EQ(FullTypeNameOf(*lane), "Alley.Lanes.WoodenLane");
    EXPECT_EQ(TypeNameOf(*lane), "WoodenLane");
}

TEST(EnumName, IsKnownFromTheFirstToTheLastOfTheRange)
{
    EXPECT_EQ(EnumName(Side::Left), "Left");
    // The value 1 lies within the range 0 to 2 but has no enumerator, so its name is empty.
    EXPECT_EQ(EnumName(static_cast<Side>(1)), "");
    EXPECT_EQ(EnumName(Side::Right), "Right");
    EXPECT_EQ(EnumByName<Side>("Right"), Side::Right);
}

TEST(Utf, CountsAndCutsByUtf16Units)
{
    const std::string text = "a\u00e4\u4e2d\U0001F3B3z"; // These letters take 1, 1, 1, 2 and 1 units.
    EXPECT_EQ(Utf16Length(text), 6u);
    const struct {
        size_t From;
        size_t Length;
        const char* Part;
    } cases[] = {
        {0, 2, "a\u00e4"},
        {0, 4, "a\u00e4\u4e2d"},
        {0, 5, "a\u00e4\u4e2d\U0001F3B3"},
        {3, 2, "\U0001F3B3"},
        {4, 2, "z"},
        {4, 1, ""},
        {2, 99, "\u4e2d\U0001F3B3z"},
        {9, 1, ""},
    };
    // The pair of U+1F3B3 takes units 3 and 4, and half a pair is left out. So {0, 4} ends before
    // it, {4, 2} gives only the "z" of unit 5, and {4, 1} gives nothing. A length past the end is
    // cut, and a start past the end gives an empty text.
    for (const auto& [from, length, part] : cases)
        EXPECT_EQ(Utf16Part(text, from, length), part) << from << ' ' << length;
    EXPECT_EQ(Utf16Part(text, 4), "z");
    EXPECT_EQ(FromUtf16(ToUtf16(text)), text);
}

TEST(Utf, ReadsBrokenBytesAsReplacements)
{
    // In turn: a byte that UTF-8 never uses, an overlong form, a surrogate, a value above U+10FFFF
    // and a sequence that is cut off. Every byte becomes one replacement of one unit, so the
    // length in units equals the length in bytes.
    for (const std::string_view broken : {"\xff", "\xc0\x80", "\xed\xa0\x80", "\xf4\x90\x80\x80", "\xe4\xb8"}) {
        std::string_view rest = broken;
        while (!rest.empty())
            EXPECT_EQ(TakeCodePoint(rest), 0xFFFDu);
        EXPECT_EQ(Utf16Length(broken), broken.size());
    }
}

TEST(Utf, KeepsWhatPeopleWriteOnOneLine)
{
    const std::pair<const char*, const char*> cases[] = {
        {"A\nB\r\nC\tD", "A B  C D"},
        {"A\u0085B\u2028C\u2029D", "A B C D"},
        {"\u202eback\u202c\u200b\ufeff\x1b", "back"},
        {"\U0001F469\u200D\U0001F680 \u674e", "\U0001F469\u200D\U0001F680 \u674e"},
        {"\u200D\uFE0F \u200D\u3164", " "},
    };
    // A line break of two characters gives two spaces. A joiner stays between visible characters
    // but goes where it has nothing to join.
    for (const auto& [text, line] : cases)
        EXPECT_EQ(OneLine(text), line);
}

TEST(Utf, ChangesCaseBeyondAscii)
{
    const std::pair<const char*, const char*> cases[] = {
        {"strike 10", "STRIKE 10"},
        {"\u00fcber \u0142\u00f3d\u017a", "\u00dcBER \u0141\u00d3D\u0179"},
        {"\u0441\u0442\u0440\u0430\u0439\u043a \u0451", "\u0421\u0422\u0420\u0410\u0419\u041a \u0401"},
        {"\u03ac\u03bb\u03c6\u03b1", "\u0386\u039b\u03a6\u0391"},
        {"\u1ea1\u1ed9", "\u1ea0\u1ed8"},
    };
    for (const auto& [lower, upper] : cases) {
        EXPECT_EQ(ToUpper(std::string_view(lower)), upper);
        EXPECT_EQ(ToLower(std::string_view(upper)), lower);
    }
    // These have no case partner to change to here. The division sign sits among the Latin
    // letters, so a plain shift of that whole block would turn it into a multiplication sign.
    EXPECT_EQ(ToUpper(std::string_view("\u00df\u00f7\u4e2d")), "\u00df\u00f7\u4e2d");
    EXPECT_EQ(WithUpperFirst("\u0448\u0430\u0440 one"), "\u0428\u0430\u0440 one");
    EXPECT_EQ(WithUpperFirst(""), "");
}
