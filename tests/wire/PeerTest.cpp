// A writer and a reader of another hand, the MessagePack library, understand what this one writes and reads.

#include <cstring>
#include <string>

#include <gtest/gtest.h>
#include <msgpack.hpp>

#include "tests/wire/RandomRecord.h"
#include "tests/wire/WireSamples.h"
#include "wire/Records.h"
#include "wire/Registry.h"

using namespace Wire;

namespace {

using Packer = msgpack::packer<msgpack::sbuffer>;

// Copies the bytes instead of casting the pointer, so an enum can be read as the integer beneath
// it without breaking the aliasing rules. The caller must choose a `T` of the member's own size.
template <class T>
T Get(const void* value)
{
    T result;
    std::memcpy(&result, value, sizeof result);
    return result;
}

// Gives the twelve bytes of a MessagePack timestamp: four of nanoseconds, then eight of seconds,
// each with the highest byte first. `PackValue` sends them as they are, and `ExpectValue` compares
// the shorter forms with their tail.
std::string DateBytes(Engine::DateTime date)
{
    // The longest form holds every date, with the seconds behind the nanoseconds.
    std::string bytes;
    const auto append = [&](uint64_t number, int size) {
        for (int shift = 8 * (size - 1); shift >= 0; shift -= 8)
            bytes += static_cast<char>(number >> shift);
    };
    // A tick is 100 nanoseconds: 5 ticks past the full second become 500, written as 00 00 01 f4.
    append(date.Ticks % Engine::TimeSpan::TICKS_PER_SECOND * 100, 4);
    // Seconds before 1970 are negative and keep their two's complement here, so -1 becomes eight
    // bytes of ff.
    append(date.UnixSeconds(), 8);
    return bytes;
}

// Walks a record by its `RecordType`, as the code under test does, but leaves the MessagePack side
// to the library. `PackRecord` and `PackValue` call each other to write nested values, and
// `ExpectRecord` and `ExpectValue` do the same to compare them. A new `Kind` needs a case in both
// switches, as it would otherwise be taken for a container.
class Peer {
public:
    // Null becomes nil, for a family as for a single class. A family's record becomes an array of
    // two, the code of its class and the body; any other record is the body alone.
    static void PackRecord(Packer& packer, const RecordType& declared, const void* record)
    {
        if (!record) {
            packer.pack_nil();
            return;
        }
        const RecordType* type = &declared;
        if (declared.IsFamily()) {
            // The class of the object itself picks the case, not the declared one. It must be
            // among the family's cases, as the result is used without a check; `RandomRecord`
            // takes its classes from there.
            const RecordType::Case* found = declared.FindCase(declared.ClassOf(record));
            type = found->Type;
            // The pointer leads to the family's root within the object, while the members' offsets
            // count from the object's start. With a `RootOffset` of 16, the start lies 16 bytes
            // before. `RandomRecord::Make` takes the opposite step.
            record = static_cast<const char*>(record) - found->RootOffset;
            packer.pack_array(2).pack(found->Code);
        }
        // Three members by index begin with 93 and hold three values; by name they begin with 83
        // and hold three pairs.
        if (type->ByIndex)
            packer.pack_array(type->Members.size());
        else
            packer.pack_map(type->Members.size());
        for (const Member& member : type->Members) {
            if (!type->ByIndex)
                packer.pack(std::string(member.Name));
            // The header has counted this member already, so something must take its place. The
            // reader gets nil here, whatever this library's own writer would compute.
            if (member.Compute)
                packer.pack_nil();
            else
                PackValue(packer, *member.Type, static_cast<const char*>(record) + member.Offset);
        }
    }

    // Compares what the library has parsed with the record that was written, taking the same steps
    // as `PackRecord`. A failed `ASSERT` leaves just the current call, so the callers go on with
    // their next member or item.
    static void ExpectRecord(const msgpack::object& object, const RecordType& declared, const void* record)
    {
        if (!record) {
            EXPECT_TRUE(object.is_nil());
            return;
        }
        const RecordType* type = &declared;
        const msgpack::object* body = &object;
        if (declared.IsFamily()) {
            const RecordType::Case* found = declared.FindCase(declared.ClassOf(record));
            ASSERT_EQ(object.via.array.size, 2u);
            EXPECT_EQ(object.via.array.ptr[0].as<int32_t>(), found->Code);
            body = &object.via.array.ptr[1];
            type = found->Type;
            record = static_cast<const char*>(record) - found->RootOffset;
        }
        ASSERT_EQ(body->type, type->ByIndex ? msgpack::type::ARRAY : msgpack::type::MAP);
        // In the library's union an array and a map both begin with their size, so this one check
        // serves both.
        ASSERT_EQ(body->via.array.size, type->Members.size());
        for (size_t i = 0; i < type->Members.size(); ++i) {
            const Member& member = type->Members[i];
            // Nested records add their traces to this one, so a failure shows the whole path of
            // members that leads to it.
            SCOPED_TRACE(std::string(member.Name));
            if (!type->ByIndex) {
                // Keys are compared place by place, so the writer has to keep the order of
                // `Members` as well as their names.
                ASSERT_EQ(body->via.map.ptr[i].key.as<std::string>(), member.Name);
            }
            // The value of a computed member is not compared, as the record holds nothing to
            // compare it with; its key and its place still are.
            if (!member.Compute)
                ExpectValue(type->ByIndex ? body->via.array.ptr[i] : body->via.map.ptr[i].val, *member.Type,
                            static_cast<const char*>(record) + member.Offset);
        }
    }

private:
    static void PackValue(Packer& packer, const ValueType& type, const void* value)
    {
        switch (type.Kind) {
        case Kind::Bool:
            packer.pack(Get<bool>(value));
            break;
        case Kind::U8:
        case Kind::Enum8:
            packer.pack(Get<uint8_t>(value));
            break;
        case Kind::U16:
            packer.pack(Get<uint16_t>(value));
            break;
        case Kind::U32:
            packer.pack(Get<uint32_t>(value));
            break;
        case Kind::U64:
            packer.pack(Get<uint64_t>(value));
            break;
        case Kind::I32:
        case Kind::Enum:
            packer.pack(Get<int32_t>(value));
            break;
        case Kind::I64:
        case Kind::Span:
            packer.pack(Get<int64_t>(value));
            break;
        case Kind::F32:
            packer.pack(Get<float>(value));
            break;
        case Kind::F64:
            packer.pack(Get<double>(value));
            break;
        case Kind::Text: {
            const auto& text = *static_cast<const Engine::Text*>(value);
            // Absent and empty are different values: the first travels as nil, the second as a
            // string of length 0.
            text.IsAbsent() ? packer.pack_nil() : packer.pack(text.Str());
            break;
        }
        case Kind::Bytes: {
            const auto& bytes = *static_cast<const Shared::Bytes*>(value);
            // The library writes a vector of `uint8_t` as binary data, not as an array of numbers.
            bytes.IsAbsent() ? packer.pack_nil() : packer.pack(bytes.Items());
            break;
        }
        case Kind::Date: {
            const std::string bytes = DateBytes(Get<Engine::DateTime>(value));
            // Extension type -1 is MessagePack's own type for timestamps.
            packer.pack_ext(bytes.size(), -1).pack_ext_body(bytes.data(), bytes.size());
            break;
        }
        case Kind::Guid:
            packer.pack(static_cast<const Shared::Guid*>(value)->ToString());
            break;
        case Kind::Record:
            PackRecord(packer, *type.Record, value);
            break;
        case Kind::Pointer:
            PackRecord(packer, *type.Record, type.Get(value));
            break;
        case Kind::Optional:
            // `PackValue` returns nothing while `pack_nil` returns the packer, so the cast gives
            // both branches the same type.
            type.Get(value) ? PackValue(packer, *type.Element, type.Get(value)) : void(packer.pack_nil());
            break;
        default: {
            // Lists, sets, queues and maps all arrive here. `View` shows them as items that lie at
            // equal distances from the first, so one loop serves them all.
            const Items items = type.View(value);
            const bool map = type.Kind == Kind::Map;
            if (items.Absent) {
                packer.pack_nil();
                break;
            }
            map ? packer.pack_map(items.Count) : packer.pack_array(items.Count);
            auto item = static_cast<const char*>(items.First);
            // With pairs of 16 bytes and the value 8 bytes into each, the third pair starts at 32
            // and its value at 40.
            for (size_t i = 0; i < items.Count; ++i, item += map ? type.PairSize : type.Element->Size) {
                if (map)
                    PackValue(packer, *type.Key, item);
                // The offset is added for lists too, so it has to be 0 for whatever is not a map.
                PackValue(packer, *type.Element, item + type.PairValueOffset);
            }
        }
        }
    }

    // The counterpart of `PackValue`. Where `as` cannot convert the object it throws, which ends
    // the whole test instead of noting a failed comparison.
    static void ExpectValue(const msgpack::object& object, const ValueType& type, const void* value)
    {
        switch (type.Kind) {
        case Kind::Bool:
            EXPECT_EQ(object.as<bool>(), Get<bool>(value));
            break;
        case Kind::U8:
        case Kind::Enum8:
            EXPECT_EQ(object.as<uint8_t>(), Get<uint8_t>(value));
            break;
        case Kind::U16:
            EXPECT_EQ(object.as<uint16_t>(), Get<uint16_t>(value));
            break;
        case Kind::U32:
            EXPECT_EQ(object.as<uint32_t>(), Get<uint32_t>(value));
            break;
        case Kind::U64:
            EXPECT_EQ(object.as<uint64_t>(), Get<uint64_t>(value));
            break;
        case Kind::I32:
        case Kind::Enum:
            EXPECT_EQ(object.as<int32_t>(), Get<int32_t>(value));
            break;
        case Kind::I64:
        case Kind::Span:
            EXPECT_EQ(object.as<int64_t>(), Get<int64_t>(value));
            break;
        case Kind::F32:
            // The type is checked on its own, because `as<float>` would also accept an integer.
            EXPECT_EQ(object.type, msgpack::type::FLOAT32) << "also for whole numbers";
            EXPECT_EQ(object.as<float>(), Get<float>(value));
            break;
        case Kind::F64:
            EXPECT_EQ(object.type, msgpack::type::FLOAT64);
            EXPECT_EQ(object.as<double>(), Get<double>(value));
            break;
        case Kind::Text: {
            const auto& text = *static_cast<const Engine::Text*>(value);
            ASSERT_EQ(object.is_nil(), text.IsAbsent());
            // The order matters: `as` would throw on nil, and it is not reached when the text is
            // absent.
            EXPECT_TRUE(text.IsAbsent() || object.as<std::string>() == text.Str());
            break;
        }
        case Kind::Bytes: {
            const auto& bytes = *static_cast<const Shared::Bytes*>(value);
            ASSERT_EQ(object.is_nil(), bytes.IsAbsent());
            EXPECT_TRUE(bytes.IsAbsent() || object.as<std::vector<uint8_t>>() == bytes.Items());
            break;
        }
        case Kind::Date: {
            ASSERT_EQ(object.type, msgpack::type::EXT);
            EXPECT_EQ(object.via.ext.type(), -1);
            const Engine::DateTime date = Get<Engine::DateTime>(value);
            const msgpack::object_ext& data = object.via.ext;
            const std::string longForm = DateBytes(date);
            const std::string bytes(data.data(), data.size);
            // A timestamp may take 12, 4 or 8 bytes. The long form keeps the seconds in its bytes
            // 4 to 11, so `substr(8)` gives their lower 32 bits. These are the whole of the form
            // with 4 bytes and the second half of the one with 8, where 30 bits of nanoseconds and
            // the upper two bits of the seconds come before them.
            if (data.size == 12)
                EXPECT_EQ(bytes, longForm);
            else if (data.size == 4)
                EXPECT_EQ(bytes, longForm.substr(8));
            else
                EXPECT_EQ(bytes.substr(4), longForm.substr(8)) << "but for the two bits above";
            break;
        }
        case Kind::Guid:
            EXPECT_EQ(object.as<std::string>(), static_cast<const Shared::Guid*>(value)->ToString());
            break;
        case Kind::Record:
            ExpectRecord(object, *type.Record, value);
            break;
        case Kind::Pointer:
            ExpectRecord(object, *type.Record, type.Get(value));
            break;
        case Kind::Optional:
            if (const void* held = type.Get(value))
                ExpectValue(object, *type.Element, held);
            else
                EXPECT_TRUE(object.is_nil());
            break;
        default: {
            const Items items = type.View(value);
            const bool map = type.Kind == Kind::Map;
            // Once both agree on nil, an absent container has nothing more to compare; an empty
            // one still has to be an array or a map of size 0.
            ASSERT_EQ(object.is_nil(), items.Absent);
            if (items.Absent)
                break;
            ASSERT_EQ(object.type, map ? msgpack::type::MAP : msgpack::type::ARRAY);
            ASSERT_EQ(object.via.array.size, items.Count);
            auto item = static_cast<const char*>(items.First);
            for (size_t i = 0; i < items.Count; ++i, item += map ? type.PairSize : type.Element->Size) {
                if (map)
                    ExpectValue(object.via.map.ptr[i].key, *type.Key, item);
                // Items are compared in the order in which the container shows them, so sets and
                // maps too must be written in that order.
                ExpectValue(map ? object.via.map.ptr[i].val : object.via.array.ptr[i], *type.Element,
                            item + type.PairValueOffset);
            }
        }
        }
    }
};

/// Exchanges some random records of a type in both directions.
void ExchangeWithPeer(const RecordType& type, RandomRecord& random)
{
    SCOPED_TRACE(*type.FullName);
    for (int i = 0; i < 8; ++i) {
        const std::shared_ptr<void> record = random.Make(type);
        const std::vector<uint8_t> written = Written(type, record.get());
        // The handle owns the memory that its objects point into, so it has to outlive the
        // comparison.
        const msgpack::object_handle theirs =
            msgpack::unpack(reinterpret_cast<const char*>(written.data()), written.size());
        Peer::ExpectRecord(theirs.get(), type, record.get());
        // This library must also read back its own bytes; the peer's view alone would not show a
        // mistake in the reader.
        EXPECT_TRUE(AreEqual(type, Copy(type, record.get()).get(), record.get())) << ToText(type, record.get());

        msgpack::sbuffer buffer;
        Packer packer(buffer);
        // The other direction: the peer writes the same record, and this library's reader must
        // arrive at an equal one.
        Peer::PackRecord(packer, type, record.get());
        const std::vector<uint8_t> packed(buffer.data(), buffer.data() + buffer.size());
        EXPECT_TRUE(AreEqual(type, ReadFrom<void>(packed, type).get(), record.get())) << ToText(type, record.get());
        // One broken record is enough to read about. The failure counts for the whole test, so
        // after it each later type stops after its first record.
        if (testing::Test::HasFailure())
            return;
    }
}

} // namespace

TEST(Peer, UnderstandsEveryRecordAndIsUnderstood)
{
    // The fixed seed makes every run use the same records. All types draw from this one generator,
    // so a new type or member changes the records of those behind it.
    RandomRecord random(1);
    for (const RecordType* type : Registry::Instance().Records())
        ExchangeWithPeer(*type, random);
    for (const RecordType* family : Registry::Instance().Families())
        ExchangeWithPeer(*family, random);
}
