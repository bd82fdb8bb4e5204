/*
 * Fills records of any type with random values, led by their `RecordType` alone. `Make` creates
 * the object, `FillRecord` goes through its members, and `FillValue` and `FillItems` go down into
 * what these hold, coming back to `FillRecord` or `Make` for nested records. Two fields are shared
 * on the way: `_depth` ends the recursion, and `_readable` makes texts into dates wherever a
 * computed member needs them.
 */
#include "tests/wire/RandomRecord.h"

#include <cstring>

#include "model/Values.h"

using namespace Wire;

std::shared_ptr<void> RandomRecord::Make(const RecordType& type)
{
    if (!type.IsFamily()) {
        std::shared_ptr<void> record = type.Create();
        FillRecord(type, record.get());
        return record;
    }
    const RecordType::Case* chosen = nullptr;
    // A class without `Create` cannot be made, so the draw is repeated. At least one case must
    // have it, or this would not end.
    while (!chosen || !chosen->Type->Create)
        chosen = &type.Cases[_random() % type.Cases.size()];
    const std::shared_ptr<void> record = Make(*chosen->Type);
    // The result shares ownership of the whole object but points to the family's root within it,
    // which is what the callers for a family expect.
    return std::shared_ptr<void>(record, static_cast<char*>(record.get()) + chosen->RootOffset);
}

void RandomRecord::FillRecord(const RecordType& type, void* record)
{
    ++_depth;
    // The members that are computed when a record is written are made of its texts.
    const bool wasReadable = _readable;
    // All members are looked at before the first is filled, since a text may stand in front of the
    // computed member that uses it. Nested records inherit the flag, and it is put back for the
    // neighbours.
    for (const Member& member : type.Members)
        _readable |= member.Compute != nullptr;
    for (const Member& member : type.Members)
        if (!member.Compute)
            FillValue(*member.Type, static_cast<char*>(record) + member.Offset);
    _readable = wasReadable;
    // Runs once every member has its value, as the name asks.
    if (type.AfterReading)
        type.AfterReading(record);
    --_depth;
}

uint64_t RandomRecord::Number()
{
    // Small numbers are as frequent as large ones.
    const uint64_t bits = static_cast<uint64_t>(_random()) << 32 | _random();
    // The shift is 0 to 63, so each length in bits gets its turn: a shift of 60 leaves a number
    // from 0 to 15.
    const uint64_t number = bits >> _random() % 64;
    // The complement gives the other end of the range: 0 becomes the largest unsigned number,
    // which is -1 when read as signed.
    return Chance(2) ? number : ~number;
}

std::string RandomRecord::Characters()
{
    static constexpr size_t SIZES[] = {0, 1, 5, 31, 32, 255, 256, 70'000};
    if (_readable)
        return "2024-01-31";
    // The sizes lie around the limits of MessagePack's string headers: 31 and 32, 255 and 256, and
    // beyond 65535. The last two are costly and come into the draw once in 500 texts.
    std::string text(SIZES[_random() % (Chance(500) ? 8 : 6)], ' ');
    for (char& character : text)
        character = static_cast<char>(' ' + _random() % 95);
    return text;
}

void RandomRecord::FillValue(const ValueType& type, void* value)
{
    // Beyond the fourth level whatever may be absent is absent, which ends types that hold
    // themselves.
    const bool absent = Chance(5) || _depth > 4;
    switch (type.Kind) {
    case Kind::Bool:
        *static_cast<bool*>(value) = Chance(2);
        break;
    case Kind::F32: {
        // Half of the numbers are whole, to see that these too keep the form of a float.
        const float number = static_cast<float>(static_cast<int64_t>(Number())) / (Chance(2) ? 1.0f : 1000.0f);
        std::memcpy(value, &number, sizeof number);
        break;
    }
    case Kind::F64: {
        const double number = static_cast<double>(static_cast<int64_t>(Number())) / (Chance(2) ? 1.0 : 1000.0);
        std::memcpy(value, &number, sizeof number);
        break;
    }
    case Kind::Date:
        *static_cast<Engine::DateTime*>(value) =
            Engine::DateTime(static_cast<int64_t>(Number() % Engine::DateTime::MAX_TICKS));
        break;
    case Kind::Text:
        *static_cast<Engine::Text*>(value) = absent ? Engine::Text() : Engine::Text(Characters());
        break;
    case Kind::Bytes: {
        auto& bytes = *static_cast<Shared::Bytes*>(value);
        const std::string content = Characters();
        bytes = absent ? Shared::Bytes() : Shared::Bytes(std::vector<uint8_t>(content.begin(), content.end()));
        break;
    }
    case Kind::Record:
        FillRecord(*type.Record, value);
        break;
    case Kind::Pointer:
        type.Reset(value);
        if (absent)
            break;
        if (!type.Record->IsFamily()) {
            FillRecord(*type.Record, type.Make(value));
        } else {
            // A family's object can have any of its classes, so it is made on its own and then
            // handed over with its owner and the pointer to its root.
            const std::shared_ptr<void> object = Make(*type.Record);
            type.Assign(value, object, object.get());
        }
        break;
    case Kind::Optional:
        type.Reset(value);
        if (!absent)
            FillValue(*type.Element, type.Make(value));
        break;
    case Kind::List:
    case Kind::Set:
    case Kind::Queue:
    case Kind::Map:
        type.Reset(value);
        if (!absent)
            FillItems(type, value);
        break;
    default: {
        // Integers, enums, spans and ids take raw bits, so an enum may get a number that has no
        // name. No such type may be larger than these 16 bytes.
        const uint64_t numbers[] = {Number(), Number()}; // An id takes both numbers.
        std::memcpy(value, numbers, type.Size);
    }
    }
}

void RandomRecord::FillItems(const ValueType& type, void* container)
{
    // Up to 15 items fit into MessagePack's shortest header, so 40 reach the next one.
    const size_t count = Chance(50) ? 40 : _random() % 4;
    if (type.Kind != Kind::Map) {
        auto item = static_cast<char*>(type.Resize(container, count));
        for (size_t i = 0; i < count; ++i, item += type.Element->Size)
            FillValue(*type.Element, item);
        return;
    }
    type.Insert(container, nullptr, nullptr);
    // The callback captures nothing and gets its surroundings through one pointer, so the
    // generator and the map's type travel as a pair. It lives on the stack, long enough for the
    // calls below.
    std::pair context(this, &type);
    for (size_t i = 0; i < count; ++i)
        type.Insert(container, &context, [](void* filling, void* key, void* value) {
            const auto& [self, map] = *static_cast<decltype(context)*>(filling);
            self->FillValue(*map->Key, key);
            self->FillValue(*map->Element, value);
        });
}
