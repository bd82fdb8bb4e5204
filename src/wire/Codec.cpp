/*
 * Writes and reads objects as MessagePack, led by tables that describe each class instead of code
 * made for each one. WriteRecord and ReadRecord are the ways in; both go through the members of a
 * RecordType, and each ValueType's Kind picks the step for a value, which may lead back to records
 * and containers. Values are reached through untyped pointers, so the sizes and offsets in the
 * tables must match the real classes. Writing and reading mirror each other, and a change to one
 * side's layout needs the same on the other.
 */
#include "wire/Codec.h"

#include <cassert>
#include <cstring>

#include "engine/base/Format.h"

namespace Wire {

namespace {

using Engine::Text;

// A Guid sets this limit: a marker byte, a length byte and 36 characters.
constexpr size_t MAX_PLAIN_SIZE = 38; ///< The most bytes of a value that is neither a text nor nested.

template <class T>
T Load(const void* value)
{
    // Copying the bytes lets an enum be read as its plain integer without breaking the aliasing
    // rules. It works only for types that may be copied byte by byte.
    T result;
    std::memcpy(&result, value, sizeof result);
    return result;
}

template <class T>
void Store(void* place, T value)
{
    std::memcpy(place, &value, sizeof value);
}

/// Stops at a class that has no row in the tables, or only a reserved code.
[[noreturn]] void FailUnregistered() { Reader::Fail("Nothing is known of how a class travels"); }

// The functions for writing. `roomAfter` is what the caller goes on to write without asking again.

void WriteMembers(Writer& writer, const RecordType& type, const void* record);
void WriteItems(Writer& writer, const ValueType& type, const void* container);
void WriteOther(Writer& writer, const ValueType& type, const void* value, size_t roomAfter);

/// Writes the common kinds, and is short enough to stand in the loops that need it.
[[gnu::always_inline]] inline void WriteValue(Writer& writer, const ValueType& type, const void* value,
                                              size_t roomAfter)
{
    // The plain kinds are written without asking for room, so the caller must have done so. Kinds
    // without a fixed size ask for themselves and for `roomAfter` more bytes, which lets the
    // caller go straight on.
    switch (type.Kind) {
    case Kind::Bool:
        return writer.Bool(Load<bool>(value));
    case Kind::U8:
    case Kind::Enum8:
        return writer.Unsigned(Load<uint8_t>(value));
    case Kind::U16:
        return writer.Unsigned(Load<uint16_t>(value));
    case Kind::U32:
        return writer.Unsigned(Load<uint32_t>(value));
    case Kind::U64:
        return writer.Unsigned(Load<uint64_t>(value));
    case Kind::I32:
    case Kind::Enum:
        return writer.Signed(Load<int32_t>(value));
    case Kind::I64:
    case Kind::Span:
        return writer.Signed(Load<int64_t>(value));
    case Kind::F32:
        return writer.Float(Load<float>(value));
    case Kind::F64:
        return writer.Double(Load<double>(value));
    case Kind::Text: {
        const Text& text = *static_cast<const Text*>(value);
        if (!text.IsAbsent())
            return writer.Text(text, roomAfter);
        // An absent text becomes nil, a single byte, and so stays distinct from an empty one.
        writer.Ask(1 + roomAfter);
        return writer.Nil();
    }
    default:
        return WriteOther(writer, type, value, roomAfter);
    }
}

void WriteOther(Writer& writer, const ValueType& type, const void* value, size_t roomAfter)
{
    switch (type.Kind) {
    case Kind::Date:
        return writer.Date(*static_cast<const Engine::DateTime*>(value));
    case Kind::Guid: {
        const std::string text = static_cast<const Shared::Guid*>(value)->ToString();
        // 0xd9 marks a text whose length stands in the one byte that follows. A Guid thus travels
        // as readable text.
        writer.Byte(0xd9);
        writer.Byte(static_cast<uint8_t>(text.size()));
        return writer.Raw(text.data(), text.size());
    }
    case Kind::Bytes: {
        const auto& bytes = *static_cast<const Shared::Bytes*>(value);
        if (!bytes.IsAbsent())
            return writer.Binary(bytes.Items(), roomAfter);
        // Absent bytes, like an empty optional below, leave the switch and are written as nil at
        // the end.
        break;
    }
    case Kind::Optional:
        if (const void* held = type.Get(value))
            return WriteValue(writer, *type.Element, held, roomAfter);
        break;
    case Kind::Record:
        // The nested record asks for its own room and may use up what the caller had left, so the
        // room for what follows is asked for anew.
        WriteMembers(writer, *type.Record, value);
        return writer.Ask(roomAfter);
    case Kind::Pointer:
        WriteRecord(writer, *type.Record, type.Get(value));
        return writer.Ask(roomAfter);
    case Kind::List:
    case Kind::Set:
    case Kind::Queue:
    case Kind::Map:
        WriteItems(writer, type, value);
        return writer.Ask(roomAfter);
    default:
        assert(false);
    }
    writer.Ask(1 + roomAfter);
    writer.Nil();
}

void WriteItems(Writer& writer, const ValueType& type, const void* container)
{
    const Items items = type.View(container);
    // The 5 is the longest header of an array or a map: a marker and a count of four bytes.
    writer.Ask(5 + MAX_PLAIN_SIZE);
    if (items.Absent)
        return writer.Nil();
    const char* item = static_cast<const char*>(items.First);
    if (type.Kind != Kind::Map) {
        writer.ArrayHeader(items.Count);
        // The items must lie one after another in memory, sets and queues included, as the pointer
        // just moves on by the size of one element.
        for (size_t i = 0; i < items.Count; ++i, item += type.Element->Size) {
            writer.Ask(MAX_PLAIN_SIZE);
            WriteValue(writer, *type.Element, item, 0);
        }
        return;
    }
    writer.MapHeader(items.Count);
    for (size_t i = 0; i < items.Count; ++i, item += type.PairSize) {
        writer.Ask(MAX_PLAIN_SIZE);
        WriteValue(writer, *type.Key, item, MAX_PLAIN_SIZE);
        WriteValue(writer, *type.Element, item + type.PairValueOffset, 0);
    }
}

void WriteMembers(Writer& writer, const RecordType& type, const void* record)
{
    if (!type.Create)
        FailUnregistered();
    // Room is asked for once here. A member without a fixed size then renews it with its
    // RoomAfter, so the loop itself never has to ask.
    writer.Ask(type.Room);
    // In the array form a member is known only by its position, so the order of Members is part of
    // the format: a new one in the middle would shift all that follow.
    if (type.ByIndex)
        writer.ArrayHeader(type.Members.size());
    else
        writer.MapHeader(type.Members.size());
    for (const Member& member : type.Members) {
        if (!type.ByIndex)
            writer.Key(member.Key, member.KeySize);
        // The computed value is a temporary that lives until the end of this statement, long
        // enough to be written.
        if (member.Compute)
            WriteValue(writer, *member.Type, member.Compute(record).get(), member.RoomAfter);
        else
            WriteValue(writer, *member.Type, static_cast<const char*>(record) + member.Offset, member.RoomAfter);
    }
}

} // namespace

void WriteRecord(Writer& writer, const RecordType& type, const void* record)
{
    writer.Ask(MAX_PLAIN_SIZE);
    if (!record)
        return writer.Nil();
    if (!type.IsFamily())
        return WriteMembers(writer, type, record);

    // A value of a family travels as an array of two, the code of its real class and then the
    // record. A class without a code is written as nil.
    const RecordType::Case* found = type.FindCase(type.ClassOf(record));
    if (!found)
        return writer.Nil();
    // Under the root's own code a reader expects another value of the family.
    if (found->Type == &type)
        throw SerializationError(Engine::Format("A bare {0} cannot be written", *type.FullName));
    writer.ArrayHeader(2);
    writer.Code(found->Code);
    // The caller's pointer is to the root part, which need not stand at the start of the object.
    // With a RootOffset of 16, a root at address 1016 belongs to an object at 1000. ReadRecord
    // adds the same offset.
    WriteMembers(writer, *found->Type, static_cast<const char*>(record) - found->RootOffset);
}

namespace {

// The functions for reading.

void ReadMembers(Reader& reader, const RecordType& type, void* record);
void ReadItems(Reader& reader, const ValueType& type, void* container);
void ReadOther(Reader& reader, const ValueType& type, void* value);

[[gnu::always_inline]] inline void ReadValue(Reader& reader, const ValueType& type, void* value)
{
    switch (type.Kind) {
    case Kind::Bool:
        return Store(value, reader.Bool());
    case Kind::U8:
    case Kind::Enum8:
        return Store(value, reader.Integer<uint8_t>());
    case Kind::U16:
        return Store(value, reader.Integer<uint16_t>());
    case Kind::U32:
        return Store(value, reader.Integer<uint32_t>());
    case Kind::U64:
        return Store(value, reader.Integer<uint64_t>());
    case Kind::I32:
    case Kind::Enum:
        return Store(value, reader.Integer<int32_t>());
    case Kind::I64:
    case Kind::Span:
        return Store(value, reader.Integer<int64_t>());
    case Kind::F32:
        return Store(value, reader.Float());
    case Kind::F64:
        return Store(value, reader.Double());
    case Kind::Text: {
        Text& text = *static_cast<Text*>(value);
        // Nil gives an absent text, while a text of length zero gives an empty one.
        text = reader.TakeNil() ? Text() : Text(reader.Text());
        return;
    }
    default:
        return ReadOther(reader, type, value);
    }
}

void ReadOther(Reader& reader, const ValueType& type, void* value)
{
    switch (type.Kind) {
    case Kind::Date:
        return Store(value, reader.Date());
    case Kind::Guid:
        return Store(value, reader.Guid());
    case Kind::Bytes: {
        auto& bytes = *static_cast<Shared::Bytes*>(value);
        if (reader.TakeNil()) {
            bytes = Shared::Bytes();
            return;
        }
        const std::span<const uint8_t> raw = reader.Binary();
        // The span is only a view, so the bytes are copied into the value's own storage.
        bytes.Items().assign(raw.begin(), raw.end());
        return;
    }
    case Kind::Record:
        if (!reader.TakeNil())
            return ReadMembers(reader, *type.Record, value);
        // A record held by value cannot be null. Nil is accepted only where the table has a Reset
        // for it.
        if (!type.Reset)
            Reader::Fail("typecode is null, struct not supported");
        return type.Reset(value);
    case Kind::Pointer:
        // Only the code in the input tells which class to create, so ReadRecord makes the object.
        // It also takes a nil, which is why none is looked for here.
        if (type.Record->IsFamily()) {
            std::shared_ptr<void> object = ReadRecord(reader, *type.Record);
            void* root = object.get();
            return type.Assign(value, object, root);
        }
        if (reader.TakeNil())
            return type.Reset(value);
        reader.Spend(type.Record->Size);
        if (!type.Make)
            FailUnregistered();
        return ReadMembers(reader, *type.Record, type.Make(value));
    case Kind::Optional:
        if (reader.TakeNil())
            return type.Reset(value);
        // Make puts an element into the optional first, and the value is then read straight into
        // it.
        return ReadValue(reader, *type.Element, type.Make(value));
    case Kind::List:
    case Kind::Set:
    case Kind::Queue:
    case Kind::Map:
        return ReadItems(reader, type, value);
    default:
        assert(false);
    }
}

void ReadItems(Reader& reader, const ValueType& type, void* container)
{
    if (reader.TakeNil())
        return type.Reset(container);
    if (type.Kind != Kind::Map) {
        const size_t count = reader.ArrayHeader();
        const ValueType& itemType = *type.Element;
        // The cost is spent before Resize takes the memory: 1000 items of 16 bytes count as
        // 16,000.
        reader.Spend(count * itemType.Size);
        auto item = static_cast<char*>(type.Resize(container, count));
        for (size_t i = 0; i < count; ++i, item += itemType.Size)
            ReadValue(reader, itemType, item);
        return;
    }
    size_t count = reader.MapHeader();
    reader.Spend(count * type.PairSize);
    type.Insert(container, nullptr, nullptr);
    // The function handed to Insert captures nothing, so the reader and the type reach it through
    // this struct. It reads the key before the value, as they stand in the input.
    struct Context {
        Reader& Source;
        const ValueType& Type;
    } context{reader, type};
    for (; count > 0; --count) {
        const bool isNew = type.Insert(container, &context, [](void* filling, void* key, void* value) {
            auto& [source, mapType] = *static_cast<Context*>(filling);
            ReadValue(source, *mapType.Key, key);
            ReadValue(source, *mapType.Element, value);
        });
        // Where a text comes twice, the later value counts, as it does for the members of a record.
        if (!isNew && type.Key->Kind == Kind::I32)
            Reader::Fail("A number comes twice among the keys of a map");
    }
}

void ReadMember(Reader& reader, const Member& member, void* record)
{
    // A computed member has no place in the record, but its value is in the input and must be
    // passed over, or the next member would be read from the wrong spot.
    if (member.Compute)
        reader.Skip();
    else
        ReadValue(reader, *member.Type, static_cast<char*>(record) + member.Offset);
}

void ReadMembers(Reader& reader, const RecordType& type, void* record)
{
    if (!type.Create)
        FailUnregistered();
    reader.Enter();
    const Member* const first = type.Members.data();
    const Member* const end = first + type.Members.size();
    const Member* next = first;
    if (type.ByIndex) {
        // The lengths need not agree. With three members, an array of five fills all three and
        // skips two values, while an array of two leaves the third member as it was.
        for (size_t count = reader.ArrayHeader(); count > 0; --count) {
            if (next != end)
                ReadMember(reader, *next++, record);
            else
                reader.Skip();
        }
    } else {
        for (size_t count = reader.MapHeader(); count > 0; --count) {
            // Nearly every writer keeps to the order of the list.
            if (next != end && reader.TakeKey(next->Key, next->KeySize)) {
                ReadMember(reader, *next++, record);
                continue;
            }
            // TakeKey must leave a key that does not match unread, as it is read again here and
            // looked up by name. With members A, B, C, D and input A, C, D, only C needs the
            // search: `next` then points to D, which matches at once. An unknown key is skipped
            // with its value, and `next` stays.
            const std::string_view key = reader.Key();
            const Member* found = first;
            while (found != end && found->Name != key)
                ++found;
            if (found != end) {
                ReadMember(reader, *found, record);
                next = found + 1;
            } else {
                reader.Skip();
            }
        }
    }
    // The hook runs last, when every member that the input holds is in place.
    if (type.AfterReading)
        type.AfterReading(record);
    reader.Leave();
}

} // namespace

std::shared_ptr<void> ReadRecord(Reader& reader, const RecordType& type)
{
    if (reader.TakeNil())
        return nullptr;
    if (!type.IsFamily()) {
        if (!type.Create)
            FailUnregistered();
        reader.Spend(type.Size);
        std::shared_ptr<void> record = type.Create();
        ReadMembers(reader, type, record.get());
        return record;
    }

    if (reader.ArrayHeader() != 2)
        throw SerializationError("Invalid Union data was detected. Type:global::" + *type.FullName);
    // Under the root's own code the call below comes back to this function without passing through
    // ReadMembers, so this level has to be entered here too.
    reader.Enter();
    const RecordType::Case* found = type.FindCase(reader.Integer<int32_t>());
    std::shared_ptr<void> root;
    if (!found) {
        // A code that the table does not know gives null instead of an error. Its record is
        // skipped, so that reading goes on after it.
        reader.Skip();
    } else if (std::shared_ptr<void> record = ReadRecord(reader, *found->Type)) {
        void* place = static_cast<char*>(record.get()) + found->RootOffset;
        // The new pointer shares the ownership of the whole object but points to its root part, so
        // the object is still destroyed as the class it was created as. The place is worked out
        // first, as the move empties `record`.
        root = std::shared_ptr<void>(std::move(record), place);
    }
    reader.Leave();
    return root;
}

} // namespace Wire
