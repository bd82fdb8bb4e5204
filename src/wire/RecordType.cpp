/*
 * Builds the tables that describe records and looks up the classes of a family in them. Members
 * are appended in the order in which they travel, and their rooms can be summed only after the
 * last one, from the back to the front. The cases of a family stay sorted by code while they are
 * added, because the search by code is a binary one.
 */
#include "wire/RecordType.h"

#include <algorithm>
#include <cassert>
#include <cstring>
#include <stdexcept>

#include "engine/base/Format.h"
#include "wire/Family.h"

namespace Wire {

namespace {

/// Gives the most bytes that a value takes by itself. Texts, bytes and nested values ask for their own room.
uint32_t RoomOf(const ValueType& type)
{
    switch (type.Kind) {
    case Kind::Bool:
        return 1;
    case Kind::U8:
    case Kind::Enum8:
        return 2;
    case Kind::U16:
        return 3;
    case Kind::U32:
    case Kind::I32:
    case Kind::Enum:
    case Kind::F32:
        return 5;
    case Kind::U64:
    case Kind::I64:
    case Kind::F64:
    case Kind::Span:
        return 9;
    case Kind::Date:
        return 15;
    case Kind::Guid:
        return 38;
    case Kind::Optional:
        // An absent value still takes one byte. This matters where the element has no room of its
        // own here: an optional text gives max(1, 0) = 1, an optional U32 gives 5.
        return std::max<uint32_t>(1, RoomOf(*type.Element));
    default:
        return 0;
    }
}

constexpr uint32_t MAX_HEADER_SIZE = 5; ///< The most bytes in front of a map or an array.

} // namespace

const RecordType::Case* RecordType::FindCase(int32_t code) const
{
    const auto found = std::lower_bound(Cases.begin(), Cases.end(), code,
                                        [](const Case& item, int32_t wanted) { return item.Code < wanted; });
    return found != Cases.end() && found->Code == code ? &*found : nullptr;
}

const RecordType::Case* RecordType::FindCase(const std::type_info& exactClass) const
{
    // Only the exact class is found, not a class derived from it.
    const auto found = CaseOfClass.find(exactClass);
    return found == CaseOfClass.end() ? nullptr : FindCase(found->second);
}

void Detail::AddMember(RecordType& record, std::string_view name, const ValueType& type, std::ptrdiff_t offset,
                       std::shared_ptr<void> (*compute)(const void*))
{
    Member member;
    member.Name = name;
    member.Type = &type;
    member.Offset = static_cast<uint32_t>(offset);
    member.Compute = compute;

    // Names of up to 31 bytes carry their length in the first byte, longer ones in a second.
    assert(name.size() + 2 <= Member::MAX_KEY_SIZE);
    // The name "Id" becomes 0xa2, 'I', 'd' with a KeySize of 3, and no null follows it.
    size_t size = 0;
    if (name.size() <= 31) {
        member.Key[size++] = static_cast<char>(0xa0 | name.size());
    } else {
        member.Key[size++] = static_cast<char>(0xd9);
        member.Key[size++] = static_cast<char>(name.size());
    }
    std::memcpy(member.Key + size, name.data(), name.size());
    member.KeySize = static_cast<uint32_t>(size + name.size());
    record.Members.push_back(member);
}

void Detail::FinishRecord(RecordType& record)
{
    // Keys are copied in whole words, which may write past their end.
    uint32_t room = Member::MAX_KEY_SIZE;
    // For the keyed members Id (U32) and Count (U8), Count gets a RoomAfter of 48. The sum then
    // grows by 2 + 6 to 56, which Id gets, and by 5 + 3 to 64, so Room becomes 69.
    for (auto member = record.Members.rbegin(); member != record.Members.rend(); ++member) {
        member->RoomAfter = room;
        room += RoomOf(*member->Type) + (record.ByIndex ? 0 : member->KeySize);
    }
    record.Room = room + MAX_HEADER_SIZE;
}

void Detail::AddCase(RecordType& root, RecordType::Case added, const std::type_info& exactClass)
{
    const auto place = std::lower_bound(root.Cases.begin(), root.Cases.end(), added.Code,
                                        [](const RecordType::Case& item, int32_t code) { return item.Code < code; });
    // This is checked before anything changes, so the root keeps its old cases when the code is
    // taken.
    if (place != root.Cases.end() && place->Code == added.Code) {
        const auto name = [](const RecordType& type) { return type.FullName ? *type.FullName : "a reserved number"; };
        throw std::logic_error(
            Engine::Format("{0} is taken twice: by {1} and {2}", added.Code, name(*place->Type), name(*added.Type)));
    }
    root.Cases.insert(place, added);
    root.CaseOfClass.emplace(exactClass, added.Code);
}

} // namespace Wire
