/*
 * Guards the table of classes that the wire format rests on. The first test compares the layout of
 * every class with a stored list, the second checks how a doubled code is reported, and the third
 * looks for records that members refer to but nobody registered.
 */
#include "wire/Registry.h"

#include <fstream>
#include <set>
#include <string>

#include <gtest/gtest.h>

#include "wire/Family.h"

using namespace Wire;

// This test notices members that were renamed or moved, which nothing else would, as the game would still read what it
// writes. Where a change is meant, tools/WireTypes.cpp prints the new file.
TEST(Registry, EveryClassTravelsAsServersExpect)
{
    std::ifstream file("tests/wire/formats.tsv");
    ASSERT_TRUE(file) << "run the tests from the project's root";
    std::set<std::string> expected;
    for (std::string line; std::getline(file, line);)
        expected.insert(line);

    // Each line has to be expected, and the count has to match as well: a class that has vanished
    // would fail just the second check.
    size_t lines = 0;
    for (const std::string& line : FormatLines()) {
        EXPECT_TRUE(expected.contains(line)) << line;
        ++lines;
    }
    EXPECT_EQ(lines, expected.size());
}

TEST(Registry, NamesBothClassesOfANumberThatIsTaken)
{
    const std::string first = "Shared.First", second = "Shared.Second";
    RecordType root, one, other;
    one.FullName = &first;
    other.FullName = &second;
    Detail::AddCase(root, {.Code = 7, .Type = &one}, typeid(int));
    // Another class with another code is accepted, so the error below comes from repeating the 7.
    Detail::AddCase(root, {.Code = 6, .Type = &other}, typeid(long));
    try {
        Detail::AddCase(root, {.Code = 7, .Type = &other}, typeid(long));
        FAIL();
    } catch (const std::logic_error& error) {
        EXPECT_STREQ(error.what(), "7 is taken twice: by Shared.First and Shared.Second");
    }
}

TEST(Registry, KnowsEveryRecordThatAMemberHolds)
{
    // A lambda cannot name itself, so it is passed along as an argument. It follows keys and
    // elements but not the members of a record, so types that hold themselves do not trap it; the
    // loop below visits those records on their own.
    const auto check = [](const auto& self, const ValueType* type) -> void {
        if (!type)
            return;
        EXPECT_TRUE(!type->Record || type->Record->FullName) << "no row for this class: " << type->Class->name();
        self(self, type->Key);
        self(self, type->Element);
    };
    for (const RecordType* record : Registry::Instance().Records()) {
        SCOPED_TRACE(*record->FullName);
        std::set<std::string_view> names;
        for (const Member& member : record->Members) {
            EXPECT_TRUE(names.insert(member.Name).second) << member.Name << " comes twice";
            check(check, member.Type);
        }
    }
}
