/*
 * Compares, prints, copies and cleans records by walking their member tables, with one recursive
 * function for each task. Comparing, printing and cleaning first find the class that an object
 * really has, then go through its members and from there into nested records, lists and maps.
 * Copying takes another way, through the codec's bytes. The tables must be filled before a walk
 * begins, which the registry does when it is first asked for.
 */
#include "wire/Records.h"

#include <cstring>

#include "engine/base/Format.h"
#include "wire/Codec.h"
#include "wire/Registry.h"

namespace Wire {

namespace {

using Engine::Text;

/// An object of a family with the class that it really has, or any other object with its own type.
struct Exact {
    // This is null, together with the record, for an object whose class the family does not know.
    // For a null object it is still the declared type, so callers test the record and not the
    // type.
    const RecordType* Type;
    const void* Record;
};
Exact ExactOf(const RecordType& type, const void* record)
{
    if (!record || !type.IsFamily())
        return {&type, record};
    const RecordType::Case* found = type.FindCase(type.ClassOf(record));
    // An object that has no code, or whose case is the root itself, is treated as null from here
    // on: it prints as null, equals null and has no members to walk.
    if (!found || found->Type == &type)
        return {nullptr, nullptr};
    // Member offsets count from the start of the whole object, while a family pointer leads to the
    // root within it. With a RootOffset of 16, the object starts 16 bytes before the root.
    return {found->Type, static_cast<const char*>(record) - found->RootOffset};
}

bool EqualValues(const ValueType& type, const void* a, const void* b)
{
    switch (type.Kind) {
    case Kind::Text:
        return *static_cast<const Text*>(a) == *static_cast<const Text*>(b);
    case Kind::Bytes:
        return *static_cast<const Shared::Bytes*>(a) == *static_cast<const Shared::Bytes*>(b);
    case Kind::Record:
        return AreEqual(*type.Record, a, b);
    case Kind::Pointer:
        return AreEqual(*type.Record, type.Get(a), type.Get(b));
    case Kind::Optional: {
        const void* heldA = type.Get(a);
        const void* heldB = type.Get(b);
        // Unless both hold a value, they are equal only if both pointers are null.
        return heldA && heldB ? EqualValues(*type.Element, heldA, heldB) : heldA == heldB;
    }
    case Kind::List:
    case Kind::Set:
    case Kind::Queue:
    case Kind::Map: {
        const Items itemsA = type.View(a);
        const Items itemsB = type.View(b);
        // An absent list differs from an empty one, although both have no items.
        if (itemsA.Absent != itemsB.Absent || itemsA.Count != itemsB.Count)
            return false;
        const bool map = type.Kind == Kind::Map;
        const size_t step = map ? type.PairSize : type.Element->Size;
        auto itemA = static_cast<const char*>(itemsA.First);
        auto itemB = static_cast<const char*>(itemsB.First);
        // Items are compared in the order in which they lie in memory, so the same items in
        // another order are not equal, in sets and maps too.
        for (size_t i = 0; i < itemsA.Count; ++i, itemA += step, itemB += step) {
            if (map && !EqualValues(*type.Key, itemA, itemB))
                return false;
            // PairValueOffset is 0 for anything but a map, so this line also serves plain list
            // items.
            if (!EqualValues(*type.Element, itemA + type.PairValueOffset, itemB + type.PairValueOffset))
                return false;
        }
        return true;
    }
    default:
        // Plain values are compared by their bytes: 0.0 differs from -0.0, and a NaN equals one
        // with the same bits.
        return std::memcmp(a, b, type.Size) == 0;
    }
}

template <class T>
std::string Print(const void* value)
{
    return Engine::FormatValue(*static_cast<const T*>(value));
}

// Records and values contain each other, so one of the two functions must be declared ahead.
void AppendValue(std::string& text, const ValueType& type, const void* value);

void AppendRecord(std::string& text, const RecordType& declared, const void* record)
{
    const auto [type, exactRecord] = ExactOf(declared, record);
    if (!exactRecord) {
        text += "null";
        return;
    }
    text += ShortName(*type) + '{';
    const char* separator = "";
    for (const Member& member : type->Members) {
        // The exchange gives an empty text for the first member and ", " for those after it.
        text.append(std::exchange(separator, ", ")).append(member.Name).append(": ");
        // A computed member has no stored value to read at its offset. The pointer that Compute
        // returns lives until the end of the statement, so the value stays valid while it is
        // printed.
        if (member.Compute)
            AppendValue(text, *member.Type, member.Compute(exactRecord).get());
        else
            AppendValue(text, *member.Type, static_cast<const char*>(exactRecord) + member.Offset);
    }
    text += '}';
}

void AppendItems(std::string& text, const ValueType& type, const void* container)
{
    const Items items = type.View(container);
    // An absent container prints as null, a present one without items as [] or {}. A map of two
    // pairs gives {1: "a", 2: "b"}.
    if (items.Absent) {
        text += "null";
        return;
    }
    const bool map = type.Kind == Kind::Map;
    text += map ? '{' : '[';
    auto item = static_cast<const char*>(items.First);
    for (size_t i = 0; i < items.Count; ++i, item += map ? type.PairSize : type.Element->Size) {
        if (i > 0)
            text += ", ";
        if (map) {
            AppendValue(text, *type.Key, item);
            text += ": ";
        }
        AppendValue(text, *type.Element, item + type.PairValueOffset);
    }
    text += map ? '}' : ']';
}

void AppendValue(std::string& text, const ValueType& type, const void* value)
{
    switch (type.Kind) {
    case Kind::Bool:
        text += *static_cast<const bool*>(value) ? "true" : "false";
        break;
    case Kind::U8:
        text += Print<uint8_t>(value);
        break;
    case Kind::U16:
        text += Print<uint16_t>(value);
        break;
    case Kind::U32:
        text += Print<uint32_t>(value);
        break;
    case Kind::U64:
        text += Print<uint64_t>(value);
        break;
    case Kind::I32:
        text += Print<int32_t>(value);
        break;
    case Kind::I64:
        text += Print<int64_t>(value);
        break;
    case Kind::F32:
        text += Print<float>(value);
        break;
    case Kind::F64:
        text += Print<double>(value);
        break;
    case Kind::Enum:
    case Kind::Enum8: {
        // An Enum8 fills only the first byte, so the others must start as zero. On a little-endian
        // machine the byte 3 then gives the number 3. A value without a name is printed as its
        // number.
        int32_t number = 0;
        std::memcpy(&number, value, type.Size);
        const std::string_view name = type.EnumValue(number);
        text += name.empty() ? std::to_string(number) : std::string(name);
        break;
    }
    case Kind::Text: {
        const Text& content = *static_cast<const Text*>(value);
        text += content.IsAbsent() ? "null" : '"' + content.Str() + '"';
        break;
    }
    case Kind::Bytes: {
        const auto& bytes = *static_cast<const Shared::Bytes*>(value);
        text += bytes.IsAbsent() ? "null" : Engine::Format("{0} bytes", bytes.size());
        break;
    }
    case Kind::Date:
        text += Print<Engine::DateTime>(value);
        break;
    case Kind::Span:
        text += Print<Engine::TimeSpan>(value);
        break;
    case Kind::Guid:
        text += Print<Shared::Guid>(value);
        break;
    case Kind::Record:
        AppendRecord(text, *type.Record, value);
        break;
    case Kind::Pointer:
        AppendRecord(text, *type.Record, type.Get(value));
        break;
    case Kind::Optional:
        if (const void* held = type.Get(value))
            AppendValue(text, *type.Element, held);
        else
            text += "null";
        break;
    case Kind::List:
    case Kind::Set:
    case Kind::Queue:
    case Kind::Map:
        AppendItems(text, type, value);
        break;
    }
}

/// The value is that of a record's member, or stands alone.
void DropEmpty(const ValueType& type, void* value, const RecordType* owner, const Member* member, std::string& dropped)
{
    // Record is set for nested records and for pointers, but only pointers have Get. Computed
    // members are passed over, as nothing of them is stored in the record.
    if (type.Record) {
        const auto [exact, record] = ExactOf(*type.Record, type.Get ? type.Get(value) : value);
        if (record)
            for (const Member& each : exact->Members)
                if (!each.Compute)
                    DropEmpty(*each.Type, static_cast<char*>(const_cast<void*>(record)) + each.Offset, exact, &each,
                              dropped);
        return;
    }
    // Lists of plain items, such as numbers, cannot hold records and are not walked.
    if (!type.View || !(type.Element->Record || type.Element->Element))
        return;
    // The nulls must go before the view is taken, since erasing changes the count of items that
    // the loop below relies on.
    if (type.DropEmpty && type.DropEmpty(value) > 0) {
        const std::string name = owner ? Engine::Format("{0}.{1}", ShortName(*owner), member->Name) : "the list itself";
        // A list's name is not added again if the text already contains it, so many records with
        // the same list do not repeat it.
        if (dropped.find(name) == std::string::npos)
            dropped += (dropped.empty() ? "" : ", ") + name;
    }
    const Items items = type.View(value);
    // The items keep the owner and member of the outer list, so a list within a list is reported
    // under the same name. Of a map, only the values are searched, not the keys.
    auto item = static_cast<char*>(const_cast<void*>(items.First));
    for (size_t i = 0; i < items.Count; ++i, item += type.Kind == Kind::Map ? type.PairSize : type.Element->Size)
        DropEmpty(*type.Element, item + type.PairValueOffset, owner, member, dropped);
}

} // namespace

const RecordType& TypeOf(const std::type_info& type)
{
    // Asking the registry also fills the tables, so a type obtained here is ready for all the
    // functions below.
    if (const RecordType* record = Registry::Instance().FindRecord(type))
        return *record;
    throw SerializationError(Engine::Format("Nothing is known of how {0} travels", type.name()));
}

bool AreEqual(const RecordType& type, const void* a, const void* b)
{
    const auto [typeA, recordA] = ExactOf(type, a);
    const auto [typeB, recordB] = ExactOf(type, b);
    // Two nulls are equal, and a null never equals a record. This comes before the types are
    // compared, because they say nothing about a null.
    if (!recordA || !recordB)
        return recordA == recordB;
    if (typeA != typeB)
        return false;
    // Both objects have the same exact class here, so one table of offsets fits both. Computed
    // members do not count.
    for (const Member& member : typeA->Members)
        if (!member.Compute
            && !EqualValues(*member.Type, static_cast<const char*>(recordA) + member.Offset,
                            static_cast<const char*>(recordB) + member.Offset))
            return false;
    return true;
}

std::string ToText(const RecordType& type, const void* record)
{
    std::string text;
    AppendRecord(text, type, record);
    return text;
}

std::shared_ptr<void> Copy(const RecordType& type, const void* record)
{
    // The copy is built anew from the written bytes, so it gets only what the codec carries.
    Writer writer;
    WriteRecord(writer, type, record);
    const std::vector<uint8_t> bytes = writer.Joined();
    Reader reader(bytes);
    return ReadRecord(reader, type);
}

// The description of a value is a constant, but the records it points to are empty until the
// registry has run. Without that call the walk would find no members and leave the lists inside
// records as they are.
std::string DropEmptyRecords(const ValueType& type, void* value)
{
    Registry::Instance(); // The first call fills the tables.
    std::string dropped;
    DropEmpty(type, value, nullptr, nullptr, dropped);
    return dropped;
}

} // namespace Wire
