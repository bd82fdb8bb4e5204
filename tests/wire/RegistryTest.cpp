#include "wire/Registry.h"

#include <fstream>
#include <map>
#include <set>
#include <string>

#include <gtest/gtest.h>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"

using namespace Wire;

TEST(Registry, HoldsAllThatTravels)
{
    const Registry& registry = Registry::Instance();
    // One generic class, an ordered text, is not among the 565.
    EXPECT_EQ(registry.Records().size(), 565u + 1);
    EXPECT_EQ(registry.Enumerations().size(), 57u);
    EXPECT_EQ(registry.Families().size(), 12u);

    const auto codes = [&](const std::type_info& root) { return registry.FindRecord(root)->Cases.size(); };
    EXPECT_EQ(codes(typeid(Shared::Messages::BaseMessage)), 216u);
    EXPECT_EQ(codes(typeid(Shared::Messages::Configs::BaseConfig)), 84u);

    std::map<Kind, std::set<const ValueType*>> containers;
    const auto collect = [&](const auto& self, const ValueType* type) -> void {
        if (!type || !type->Element)
            return;
        containers[type->Kind].insert(type);
        self(self, type->Element);
    };
    for (const RecordType* record : registry.Records())
        for (const Member& member : record->Members)
            collect(collect, member.Type);
    EXPECT_EQ(containers[Kind::List].size(), 171u);
    EXPECT_EQ(containers[Kind::Map].size(), 5u);
    EXPECT_EQ(containers[Kind::Set].size(), 1u);
    EXPECT_EQ(containers[Kind::Queue].size(), 1u);
}

// Nothing else would notice a member that was renamed or moved: what we write, we would still read.
TEST(Registry, EveryClassTravelsAsServersExpect)
{
    std::ifstream file("tests/wire/formats.tsv");
    ASSERT_TRUE(file) << "run the tests from the project's root";
    std::set<std::string> expected;
    for (std::string line; std::getline(file, line);)
        expected.insert(line);

    size_t lines = 0;
    for (const std::string& line : FormatLines()) {
        EXPECT_TRUE(expected.contains(line)) << line;
        ++lines;
    }
    EXPECT_EQ(lines, expected.size());
}

TEST(Registry, KnowsEveryRecordThatAMemberHolds)
{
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
