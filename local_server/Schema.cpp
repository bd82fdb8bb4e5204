/*
 * Translates JSON between a readable form, with names for members, enum values and classes, and
 * the form that travels, led by the type descriptions in the wire registry. ToWire runs through
 * WriteRecord and Write, which call each other down the value and carry along a path for error
 * messages. FromWire does the reverse through ReadRecord and Read. Writing is strict and throws on
 * unknown members or numbers out of range, while reading turns unknown classes and absent members
 * into null. AddGaps is a separate step that changes readable JSON in place.
 */
#include "local_server/Schema.h"

#include <algorithm>
#include <bit>
#include <stdexcept>
#include <utility>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"
#include "wire/Registry.h"

namespace LocalServer {
namespace {

using Wire::Kind;
using Wire::Member;
using Wire::RecordType;
using Wire::ValueType;

constexpr const char* TYPE_KEY = "$type";
// The search for an enum name stops before this value, so a higher one has to be written as a
// number.
constexpr int64_t HIGHEST_NAMED_VALUE = 100;

[[noreturn]] void Fail(const std::string& place, const std::string& what)
{
    throw std::runtime_error(place + ": " + what);
}

const RecordType& Root(Family family)
{
    const auto& root = family == Family::Message ? typeid(Shared::Messages::BaseMessage)
                                                 : typeid(Shared::Messages::Configs::BaseConfig);
    return *Wire::Registry::Instance().FindRecord(root);
}

const RecordType::Case* FindCaseOrNull(const RecordType& root, std::string_view className)
{
    for (const RecordType::Case& item : root.Cases)
        if (item.Type->FullName && Wire::ShortName(*item.Type) == className)
            return &item;
    return nullptr;
}

const RecordType::Case& FindCase(const RecordType& root, std::string_view className)
{
    if (const RecordType::Case* item = FindCaseOrNull(root, className))
        return *item;
    Fail(Wire::ShortName(root), "there is no class " + std::string(className));
}

// Puts the format byte first and then the lowest `size` bytes of `bits`, highest byte first. The
// float 1.0 has the bits 3f800000 and becomes ca 3f 80 00 00.
Json Packed(uint8_t format, uint64_t bits, int size)
{
    std::vector<uint8_t> bytes{format};
    for (int i = size - 1; i >= 0; --i)
        bytes.push_back(static_cast<uint8_t>(bits >> 8 * i));
    return Json::binary(std::move(bytes), PACKED);
}

/// Packs a float, which keeps its own form also when it is whole.
Json Float(double value, bool isDouble)
{
    return isDouble ? Packed(0xcb, std::bit_cast<uint64_t>(value), 8)
                    : Packed(0xca, std::bit_cast<uint32_t>(static_cast<float>(value)), 4);
}

/// Answers whether the phone can read a whole number as this kind.
bool Fits(Kind kind, const Json& number)
{
    // The argument only picks T. A number held as unsigned is read as such, because one above the
    // int64_t range would otherwise turn negative. For uint8_t, 255 fits, but 256 and -1 do not.
    const auto fits = [&number]<class T>(T) {
        return number.is_number_unsigned() ? std::in_range<T>(number.get<uint64_t>())
                                           : std::in_range<T>(number.get<int64_t>());
    };
    switch (kind) {
    case Kind::U8:
        return fits(uint8_t());
    case Kind::U16:
        return fits(uint16_t());
    case Kind::U32:
        return fits(uint32_t());
    case Kind::U64:
        return fits(uint64_t());
    case Kind::I32:
        return fits(int32_t());
    // Span is checked here too, as a signed number of 64 bits.
    default:
        return fits(int64_t());
    }
}

int64_t EnumValue(const ValueType& type, const std::string& name, const std::string& place)
{
    for (int64_t value = -1; value < HIGHEST_NAMED_VALUE; ++value)
        if (type.EnumValue(value) == name)
            return value;
    Fail(place, "no value of " + type.EnumType() + " is called " + name);
}

Json Write(const ValueType& type, const Json& value, const std::string& place);

Json WriteRecord(const RecordType& type, const Json& value, const std::string& place)
{
    if (value.is_null())
        return nullptr;
    if (!value.is_object())
        Fail(place, "a record is written as an object");
    if (type.IsFamily()) {
        if (!value.contains(TYPE_KEY))
            Fail(place, "$type is missing");
        const RecordType::Case& item = FindCase(type, value[TYPE_KEY].get<std::string>());
        // A member of a family travels as the pair [code, record]. The same value goes on to the
        // concrete class, with its $type still inside.
        return {item.Code, WriteRecord(*item.Type, value, place)};
    }

    Json record = type.ByIndex ? Json::array() : Json::object();
    // $type is no member, but it counts as used, so that the comparison with the size below comes
    // out even.
    size_t used = value.contains(TYPE_KEY) ? 1 : 0;
    for (const Member& member : type.Members) {
        const std::string name(member.Name);
        const auto found = value.find(name);
        if (found != value.end()) {
            ++used;
            Json written = Write(*member.Type, *found, place + "." + name);
            if (type.ByIndex)
                record.push_back(std::move(written));
            else
                record[name] = std::move(written);
        } else if (type.ByIndex) {
            // By index, a member is known only by its position. One that is left out still needs
            // an entry, or all behind it would move up by one. By name it can simply be absent.
            record.push_back(Write(*member.Type, nullptr, place + "." + name));
        }
    }
    // Fewer names used than written means that at least one is unknown, perhaps misspelt. The
    // slower search for it runs only then, to name it in the error.
    if (used < value.size())
        for (const auto& [name, ignored] : value.items())
            if (name != TYPE_KEY && std::ranges::find(type.Members, name, &Member::Name) == type.Members.end())
                Fail(place, Wire::ShortName(type) + " has no member " + name);
    return record;
}

Json WriteMap(const ValueType& type, const Json& value, const std::string& place)
{
    // A map is written as pairs [key, value], or as an object where the keys are texts.
    std::string packed;
    const size_t size = value.size();
    // The head is this byte and the number of entries in four bytes, highest first: three entries
    // give df 00 00 00 03. The entries follow as key, value, key, value.
    packed += static_cast<char>(0xdf);
    for (int shift = 24; shift >= 0; shift -= 8)
        packed += static_cast<char>(size >> shift);
    for (const auto& [key, item] : value.items()) {
        // Keys of an object are texts, so a map whose keys are whole numbers must be written as
        // pairs, or Write refuses the key.
        const Json& name = value.is_array() ? item.at(0) : Json(key);
        packed += PackPlain(Write(*type.Key, name, place + " key"));
        packed += PackPlain(Write(*type.Element, value.is_array() ? item.at(1) : item, place + "." + key));
    }
    return Json::binary({packed.begin(), packed.end()}, PACKED);
}

/// Writes a value. Null stands for the nearest thing to nothing that the kind has.
Json Write(const ValueType& type, const Json& value, const std::string& place)
{
    switch (type.Kind) {
    case Kind::Bool:
        return value.is_null() ? Json(false) : Json(value.get<bool>());
    case Kind::U8:
    case Kind::U16:
    case Kind::U32:
    case Kind::U64:
    case Kind::I32:
    case Kind::I64:
    case Kind::Span:
        if (value.is_null())
            return 0;
        if (!value.is_number_integer())
            Fail(place, "a whole number is needed, not " + value.dump());
        // A player with such a number could never sign in again. The failure takes back what led to it.
        if (!Fits(type.Kind, value))
            Fail(place, value.dump() + " is too much or too little");
        return value;
    case Kind::F32:
    case Kind::F64:
        return Float(value.is_null() ? 0.0 : value.get<double>(), type.Kind == Kind::F64);
    case Kind::Enum:
    case Kind::Enum8:
        if (value.is_null())
            return 0;
        // A number is taken as it is, without a check that the enum has a name for it.
        return value.is_string() ? Json(EnumValue(type, value.get<std::string>(), place)) : Json(value.get<int32_t>());
    case Kind::Text:
        if (!value.is_null() && !value.is_string())
            Fail(place, "a text is needed, not " + value.dump());
        return value;
    case Kind::Bytes:
        return value;
    case Kind::Date:
        return Timestamp(value.is_null() ? 0 : value.get<int64_t>());
    case Kind::Guid:
        return value.is_null() ? Json("00000000-0000-0000-0000-000000000000") : value;
    case Kind::Record:
        // A record held by value cannot be null, so it is written from an empty object, and by
        // index each member then gets its own nothing. A pointer stays null.
        return WriteRecord(*type.Record, value.is_null() ? Json::object() : value, place);
    case Kind::Pointer:
        return WriteRecord(*type.Record, value, place);
    case Kind::Optional:
        return value.is_null() ? value : Write(*type.Element, value, place);
    case Kind::Map:
        return value.is_null() ? value : WriteMap(type, value, place);
    case Kind::List:
    case Kind::Set:
    case Kind::Queue:
        break;
    }
    if (value.is_null())
        return value;
    if (!value.is_array())
        Fail(place, "a list is needed, not " + value.dump());
    Json list = Json::array();
    // The size of the list so far is the index of this element, so an error in the third one names
    // the place "[2]".
    for (const Json& element : value)
        list.push_back(Write(*type.Element, element, place + "[" + std::to_string(list.size()) + "]"));
    return list;
}

Json Read(const ValueType& type, const Json& value);

Json ReadRecord(const RecordType& type, const Json& value)
{
    if (value.is_null())
        return nullptr;
    if (type.IsFamily()) {
        const RecordType::Case* item = type.FindCase(value.at(0).get<int32_t>());
        // A code that is unknown, or whose class has no name, gives null instead of an error, so
        // the rest of the value can still be read.
        if (!item || !item->Type->FullName)
            return nullptr;
        Json record{{TYPE_KEY, Wire::ShortName(*item->Type)}};
        record.update(ReadRecord(*item->Type, value.at(1)));
        return record;
    }
    Json record = Json::object();
    for (size_t i = 0; i < type.Members.size(); ++i) {
        const std::string name(type.Members[i].Name);
        // A record that is shorter than its type is accepted: the members it lacks become null, so
        // the result has them all. Entries beyond the known members are ignored.
        const bool isThere = type.ByIndex ? i < value.size() : value.contains(name);
        record[name] = isThere ? Read(*type.Members[i].Type, type.ByIndex ? value[i] : value[name]) : Json();
    }
    return record;
}

Json Read(const ValueType& type, const Json& value)
{
    if (value.is_null())
        return nullptr;
    switch (type.Kind) {
    case Kind::Enum:
    case Kind::Enum8: {
        const std::string_view name = type.EnumValue(value.get<int64_t>());
        // A value without a name stays a number, which Write accepts again.
        return name.empty() ? value : Json(name);
    }
    case Kind::Record:
    case Kind::Pointer:
        return ReadRecord(*type.Record, value);
    case Kind::Optional:
        return Read(*type.Element, value);
    case Kind::Map: {
        Json map = Json::object();
        // Only the value is translated by its type. The key is kept as the text that it is.
        for (const auto& [key, item] : value.items())
            map[key] = Read(*type.Element, item);
        return map;
    }
    case Kind::List:
    case Kind::Set:
    case Kind::Queue: {
        Json list = Json::array();
        for (const Json& element : value)
            list.push_back(Read(*type.Element, element));
        return list;
    }
    // Numbers, texts, dates and the other kinds without a case pass through unchanged.
    default:
        return value;
    }
}

// Goes down to the lists inside a value and puts a null in front of those whose elements are
// pointers. It does not notice a null from an earlier run, so a second run would add another.
void AddGapsToValue(const ValueType& type, Json& value)
{
    if (value.is_null())
        return;
    const bool isRecord = type.Kind == Kind::Record || type.Kind == Kind::Pointer;
    if (isRecord && type.Record->IsFamily())
        return AddGaps(*FindCase(*type.Record, value.at(TYPE_KEY).get<std::string>()).Type, value);
    if (isRecord)
        return AddGaps(*type.Record, value);
    if (!type.Element)
        return;
    // In a map written as pairs only the second half is visited, as the keys get no gaps.
    if (type.Kind == Kind::Map && value.is_array())
        for (Json& pair : value)
            AddGapsToValue(*type.Element, pair.at(1));
    else if (value.is_structured())
        for (Json& element : value)
            AddGapsToValue(*type.Element, element);
    // [a, b] becomes [null, a, b], so the first real element has the index 1, and an empty list
    // becomes [null]. The elements were visited before, so the new null is not among them.
    if (type.Kind != Kind::Map && type.Element->Kind == Kind::Pointer)
        value.insert(value.begin(), nullptr);
}

} // namespace

int CodeOf(Family family, std::string_view className) { return FindCase(Root(family), className).Code; }

std::string ClassOfCode(Family family, int code)
{
    const RecordType::Case* item = Root(family).FindCase(code);
    // An unknown code gives an empty text, whereas CodeOf throws for an unknown class.
    return item && item->Type->FullName ? Wire::ShortName(*item->Type) : std::string();
}

bool HasMember(Family family, std::string_view className, std::string_view member)
{
    const RecordType::Case* item = FindCaseOrNull(Root(family), className);
    return item && std::ranges::any_of(item->Type->Members, [&](const Member& each) { return each.Name == member; });
}

void AddGaps(Family family, std::string_view className, Json& readable)
{
    AddGaps(*FindCase(Root(family), className).Type, readable);
}

Json ToWire(Family family, std::string_view className, const Json& readable)
{
    // The caller names the class, so the readable record needs no $type at its top. If there is
    // one, nothing compares it with className.
    return ToWire(*FindCase(Root(family), className).Type, readable);
}

Json FromWire(Family family, std::string_view className, const Json& travelling)
{
    return FromWire(*FindCase(Root(family), className).Type, travelling);
}

void AddGaps(const RecordType& type, Json& readable)
{
    // Members that the JSON lacks are skipped, and names that the type does not know are left for
    // ToWire to refuse.
    for (const Member& member : type.Members)
        if (const auto found = readable.find(std::string(member.Name)); found != readable.end())
            AddGapsToValue(*member.Type, *found);
}

// The name of the type begins the path, so an error reads like "Type.Member[2]: a whole number is
// needed".
Json ToWire(const RecordType& type, const Json& readable) { return WriteRecord(type, readable, Wire::ShortName(type)); }

Json FromWire(const RecordType& type, const Json& travelling) { return ReadRecord(type, travelling); }

} // namespace LocalServer
