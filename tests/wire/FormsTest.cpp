/*
 * Checks the MessagePack form of each kind of value byte by byte, in both directions. ExpectForms
 * wraps a value in a record with one member, writes it, compares the bytes and reads them back;
 * the later tests use records, arrays and class families directly. Expected bytes are given as hex
 * in which quoted parts stand for their letters. Besides the forms that are written, the tests
 * cover other forms that the reader must accept, and input that it must refuse with an error.
 */
#include <cstdint>
#include <limits>
#include <string>

#include <gtest/gtest.h>

#include "tests/wire/WireSamples.h"

using namespace Samples;

namespace {

/// Checks that a value is written as these bytes and read back from them.
template <class T>
void ExpectForms(std::initializer_list<std::pair<T, const char*>> cases)
{
    for (const auto& [value, hex] : cases) {
        SCOPED_TRACE(hex);
        const One<T> record{value};
        const std::vector<uint8_t> bytes = Written(Table<One<T>>(), &record);
        // 81 opens a map with one entry and a5 a text of five bytes, the member's name. The
        // expected side goes through FromHex and Hex as well, so that spaces and quotes do not
        // matter.
        EXPECT_EQ(Hex(bytes), Hex(FromHex(std::string("81 a5 \"Value\" ") + hex)));
        EXPECT_EQ(ReadFrom<One<T>>(bytes)->Value, value);
    }
}

} // namespace

TEST(Forms, NumbersAreWrittenInTheirShortestForm)
{
    // The pairs lie on both sides of each limit. One byte holds -32 to 127; beyond that positive
    // numbers take the unsigned heads cc, cd and ce even in a signed type, and negative ones d0,
    // d1 and d2.
    ExpectForms<int32_t>({{0, "00"},
                          {127, "7f"},
                          {128, "cc 80"},
                          {255, "cc ff"},
                          {256, "cd 01 00"},
                          {65535, "cd ff ff"},
                          {65536, "ce 00 01 00 00"},
                          {INT32_MAX, "ce 7f ff ff ff"},
                          {-1, "ff"},
                          {-32, "e0"},
                          {-33, "d0 df"},
                          {-128, "d0 80"},
                          {-129, "d1 ff 7f"},
                          {-32768, "d1 80 00"},
                          {-32769, "d2 ff ff 7f ff"},
                          {INT32_MIN, "d2 80 00 00 00"}});
    ExpectForms<uint8_t>({{127, "7f"}, {200, "cc c8"}});
    ExpectForms<uint16_t>({{300, "cd 01 2c"}});
    ExpectForms<uint32_t>({{UINT32_MAX, "ce ff ff ff ff"}});
    ExpectForms<int64_t>({{1ll << 32, "cf 00 00 00 01 00 00 00 00"}, {INT64_MIN, "d3 80 00 00 00 00 00 00 00"}});
    ExpectForms<uint64_t>({{UINT64_MAX, "cf ff ff ff ff ff ff ff ff"}});
    ExpectForms<bool>({{false, "c2"}, {true, "c3"}});
    // Fractional types keep their full width even for whole values: 3.0f is not shortened to 03.
    ExpectForms<float>({{0.5f, "ca 3f 00 00 00"}, {3.0f, "ca 40 40 00 00"}});
    ExpectForms<double>({{3.0, "cb 40 08 00 00 00 00 00 00"}});
    ExpectForms<std::optional<int32_t>>({{std::nullopt, "c0"}, {0, "00"}, {-33, "d0 df"}});
    // A span travels as its plain count of ticks, in the same short forms: one second is 10 000
    // 000, or 00 98 96 80.
    ExpectForms<TimeSpan>({{TimeSpan(-1), "ff"}, {TimeSpan(TimeSpan::TICKS_PER_SECOND), "ce 00 98 96 80"}});
}

TEST(Forms, TextsAndBytesKeepAbsentAndEmptyApart)
{
    // 31 bytes is the longest text whose length fits into the head itself (bf); 32 bytes need d9
    // and a length byte. The quoted strings are named so that their c_str() stays valid during the
    // call.
    const std::string letters(31, 'x');
    const std::string quoted31 = "bf \"" + letters + "\"";
    const std::string quoted32 = "d9 20 \"x" + letters + "\"";
    ExpectForms<Text>({{Text(), "c0"}, {"", "a0"}, {letters, quoted31.c_str()}, {'x' + letters, quoted32.c_str()}});
    ExpectForms<Bytes>({{Bytes(), "c0"}, {Bytes(EMPTY), "c4 00"}, {Bytes{1, 200}, "c4 02 01 c8"}});
    // The same two numbers as in Bytes, but a list writes each as a number of its own, so 200
    // takes two bytes here.
    ExpectForms<List<uint8_t>>({{List<uint8_t>(), "c0"}, {EMPTY, "90"}, {{1, 200}, "92 01 cc c8"}});
    // The entries keep the order in which they were given, b before a.
    ExpectForms<Map<Text, uint32_t>>(
        {{nullptr, "c0"}, {EMPTY, "80"}, {{{"b", 1}, {"a", 2}}, "82 a1 \"b\" 01 a1 \"a\" 02"}});
}

TEST(Forms, DatesAndIdsHaveTheirOwn)
{
    const DateTime second = DateTime::FromUnixSeconds(1);
    // The shortest of three timestamp forms is used. Whole seconds below 2^32 take four bytes.
    // With a fraction, eight bytes hold the nanoseconds in the upper 30 bits and the seconds in
    // the lower 34: 1 000 000 shifted left by two is 3d 09 00. The default date lies before 1970,
    // so its negative seconds need the twelve-byte form.
    ExpectForms<DateTime>({{second, "d6 ff 00 00 00 01"},
                           {second + TimeSpan(TimeSpan::TICKS_PER_MILLISECOND), "d7 ff 00 3d 09 00 00 00 00 01"},
                           {DateTime::FromUnixSeconds(1ll << 32), "d7 ff 00 00 00 01 00 00 00 00"},
                           {DateTime(), "c7 0c ff 00 00 00 00 ff ff ff f1 88 6e 09 00"}});

    const char* const id = "01234567-89ab-cdef-0123-456789abcdef";
    // The joined string is a temporary, but it lives until the whole call has ended.
    ExpectForms<Guid>({{*Guid::Parse(id), (std::string("d9 24 \"") + id + '"').c_str()}});
    // The reader also takes 32 digits without dashes, in either case.
    EXPECT_EQ(ReadFrom<One<Guid>>(FromHex("81 a5 \"Value\" d9 20 \"0123456789ABCDEF0123456789abcdef\""))->Value,
              *Guid::Parse(id));
}

TEST(Forms, NamesBeyond31BytesHaveALongerHead)
{
    // The name has 32 bytes, one too many for a short head.
    const LongNamed record;
    EXPECT_EQ(Hex(Written(Table<LongNamed>(), &record)),
              Hex(FromHex("81 d9 20 \"LastCooldownCalculationTimestamp\" c2")));
}

TEST(Forms, AMapIsReadHoweverItIsOrdered)
{
    const Point written{5, 6};
    // Sum is written along with the two members, here as 5 + 6 = 0b.
    EXPECT_EQ(Hex(Written(Table<Point>(), &written)), Hex(FromHex("83 a1 \"X\" 05 a3 \"Sum\" 0b a1 \"Y\" 06")));

    struct MapCase {
        const char* Name;
        const char* Bytes;
        int32_t X, Y;
    };
    // X and Y default to 1 and 2, which shows where a member was absent. In the row with unknown
    // keys the small x is not X, its nested value is skipped as a whole, and so is an entry whose
    // key is nil.
    const MapCase cases[] = {
        {"as written", "83 a1 \"X\" 05 a3 \"Sum\" 0b a1 \"Y\" 06", 5, 6},
        {"reversed", "82 a1 \"Y\" 06 a1 \"X\" 05", 6 - 1, 6},
        {"missing members keep their defaults", "81 a1 \"Y\" 06", 1, 6},
        {"the later value wins", "83 a1 \"X\" 05 a1 \"X\" 07 a1 \"Y\" 06", 7, 6},
        {"unknown keys are passed over whole", "83 a1 \"x\" 92 81 c0 c3 90 a1 \"X\" 05 c0 d4 01 02", 5, 2},
        {"long heads", "de 00 01 d9 01 \"X\" d3 00 00 00 00 00 00 00 05", 5, 2},
    };
    for (const MapCase& item : cases) {
        SCOPED_TRACE(item.Name);
        const auto point = ReadFrom<Point>(FromHex(item.Bytes));
        EXPECT_EQ(point->X, item.X);
        EXPECT_EQ(point->Y, item.Y);
    }
    EXPECT_EQ(ReadFrom<Point>({0xc0}), nullptr);
}

TEST(Forms, AnArrayMayBeShorterOrLonger)
{
    const Row written{3, 4};
    EXPECT_EQ(Hex(Written(Table<Row>(), &written)), "92 03 04");
    // Only the first element names its type; the braces after it take the same one. "91 03" leaves
    // Second at its default 2, and the last case has two elements too many, which are skipped.
    for (const auto& [bytes, second] : {std::pair("91 03", 2), {"92 03 04", 4}, {"94 03 04 c0 90", 4}}) {
        const auto row = ReadFrom<Row>(FromHex(bytes));
        EXPECT_EQ(row->First, 3);
        EXPECT_EQ(row->Second, second);
        EXPECT_TRUE(row->Finished) << "is told when all members are there";
    }
}

TEST(Forms, AFamilyTravelsWithTheCodeOfTheExactClass)
{
    // Code 0 stands for the base class itself, 1 for Cat, and 2 is reserved. Lion gets no code.
    Wire::Coded<Animal, Animal>(0).Register(0);
    Wire::Coded<Animal, Cat>(1).Register(1);
    Wire::Reserved<Animal>(2).Register(2);
    const Wire::RecordType& animals = Wire::RECORD<Animal>;
    const std::string cat = "82 a5 \"Lives\" 03 a4 \"Name\" c0";

    Cat tom;
    tom.Lives = 3;
    // The code comes from the object's real class, although only a pointer to Animal is passed. It
    // is written in the full five bytes of d2, even for 1.
    EXPECT_EQ(Hex(Written(animals, static_cast<Animal*>(&tom))), Hex(FromHex("92 d2 00 00 00 01" + cat)));
    Lion lion;
    EXPECT_EQ(Hex(Written(animals, static_cast<Animal*>(&lion))), "c0") << "a class without a code";
    const Animal bare;
    EXPECT_THROW(Written(animals, &bare), Wire::SerializationError) << "it would have no end";

    // The reader also takes the code in its short form, and code 0 wrapped around another coded
    // value, which it follows down to the Cat.
    for (const std::string& bytes : {"92 d2 00 00 00 01" + cat, "92 01" + cat, "92 00 92 01" + cat}) {
        const auto animal = ReadFrom<Animal>(FromHex(bytes), animals);
        ASSERT_TRUE(dynamic_cast<Cat*>(animal.get())) << bytes;
        EXPECT_EQ(static_cast<Cat&>(*animal).Lives, 3);
    }
    // An unknown code, here 44 and -1, gives null instead of an error, whereas the reserved code 2
    // below fails.
    for (const std::string& bytes : {std::string("c0"), std::string("92 00 c0"), "92 2c" + cat, "92 ff" + cat})
        EXPECT_EQ(ReadFrom<Animal>(FromHex(bytes), animals), nullptr) << bytes;
    // Three entries are sent, but the two whose keys have unknown codes are dropped.
    const auto counts = ReadFrom<One<Map<std::shared_ptr<Animal>, int32_t>>>(
        FromHex("81 a5 \"Value\" 83 92 01" + cat + "05 92 2c" + cat + "06 92 ff" + cat + "07"));
    EXPECT_EQ(counts->Value.size(), 1u) << "keys of classes that are not known would all be one";
    for (const char* bytes : {"91 01", "93 01 c0 c0"})
        EXPECT_EQ(ErrorOf(FromHex(bytes), animals), "Invalid Union data was detected. Type:global::Samples.Animal");
    EXPECT_NE(ErrorOf(FromHex("92 02 80"), animals), "") << "a code that nothing may use";
}

TEST(Forms, WhatDoesNotFitFails)
{
    const auto expectFailure = [](const Wire::RecordType& type, const char* value) {
        EXPECT_NE(ErrorOf(FromHex(std::string("81 a5 \"Value\" ") + value), type), "") << value;
    };
    // In turn: a text, nil, 2^31, -2^32, a float, a number that breaks off and no value at all.
    for (const char* value :
         {"a0", "c0", "ce 80 00 00 00", "d3 ff ff ff ff 00 00 00 00", "ca 00 00 00 00", "cd 01", ""})
        expectFailure(Table<One<int32_t>>(), value);
    for (const char* value : {"ff", "cd 01 00"})
        expectFailure(Table<One<uint8_t>>(), value);
    expectFailure(Table<One<uint64_t>>(), "ff");
    expectFailure(Table<One<int64_t>>(), "cf ff ff ff ff ff ff ff ff");
    expectFailure(Table<One<bool>>(), "01");
    // A length beyond the end of the input must fail, be it 3 with two letters there or the
    // largest that four bytes can state.
    for (const char* value : {"01", "a3 \"ab\"", "db ff ff ff ff"})
        expectFailure(Table<One<Text>>(), value);
    for (const char* value : {"80", "dd ff ff ff ff", "92 01"})
        expectFailure(Table<One<List<int32_t>>>(), value);
    for (const char* value : {"c7 0c ff 00 00 00 00 7f ff ff ff ff ff ff ff", "d6 01 00 00 00 00"})
        expectFailure(Table<One<DateTime>>(), value);

    // Key 1 comes twice. A map refuses that, while for a record the later value wins.
    expectFailure(Table<One<Map<int32_t, int32_t>>>(), "82 01 02 01 03");

    Table<Pair>();
    EXPECT_EQ(ErrorOf(FromHex("81 a5 \"Value\" 91 c0"), Table<One<List<Pair>>>()),
              "typecode is null, struct not supported");
    EXPECT_NE(ErrorOf(FromHex("81 05 06"), Table<Point>()), "") << "a key is a text";
}

TEST(Forms, NestingHasAnEnd)
{
    // Builds depth maps inside each other: depth - 1 heads with the key "Next", then an empty map.
    // For 2 that is 81 a4 "Next" 80.
    const auto chain = [](int depth) {
        std::vector<uint8_t> bytes;
        for (int i = 1; i < depth; ++i)
            for (const uint8_t byte : FromHex("81 a4 \"Next\""))
                bytes.push_back(byte);
        bytes.push_back(0x80);
        return bytes;
    };
    // 256 levels are the most that may be read.
    EXPECT_EQ(ErrorOf(chain(256), Table<Chain>()), "");
    EXPECT_EQ(ErrorOf(chain(257), Table<Chain>()), "The data is nested too deeply");

    // An unknown key hides nothing, however deep.
    std::vector<uint8_t> skipped = FromHex("81 a1 \"?\"");
    // Each 91 opens an array with one element, so this is 100 000 levels under a key that Point
    // lacks. Skipping has to obey the same limit as reading.
    skipped.insert(skipped.end(), 100'000, 0x91);
    skipped.push_back(0xc0);
    EXPECT_EQ(ErrorOf(skipped, Table<Point>()), "The data is nested too deeply");
}
