/*
 * Decodes MessagePack by moving one position through borrowed bytes. Each method looks at the
 * format byte, refuses one that does not fit, and then takes the payload through `Raw`, where the
 * end of the data is checked. The short, common cases are handled inline in the header, and the
 * methods here take over when those do not apply. Texts and byte ranges are views into the input,
 * so the input must outlive them as well as the reader.
 */
#include "wire/Reader.h"

#include <algorithm>

#include "engine/base/Format.h"

namespace Wire {

namespace {

// A record takes up to some forty times the bytes in which it travels.
constexpr size_t MEMORY_PER_BYTE = 64;
constexpr size_t FREE_MEMORY = 1024 * 1024;

} // namespace

// The caller's limit can lower the budget but not raise it. For 1000 bytes the ceiling is
// 1,048,576 + 64,000 = 1,112,576, from which `Spend` then deducts.
Reader::Reader(std::span<const uint8_t> bytes, size_t memory)
    : _at(bytes.data())
    , _end(bytes.data() + bytes.size())
    , _memory(std::min(memory, FREE_MEMORY + MEMORY_PER_BYTE * bytes.size()))
{
}

void Reader::Fail(const char* what) { throw SerializationError(what); }

void Reader::FailType(const char* expected) const
{
    // At the end there is no byte to name in the message, so this case must come before `*_at` is
    // read.
    if (_at == _end)
        Fail("The data ends within a value");
    throw SerializationError(Engine::Format("Expected {0}, found code {1}", expected, *_at));
}

std::span<const uint8_t> Reader::Raw(size_t size)
{
    // The size is compared with what is left before the position moves, so even a huge announced
    // size cannot carry the pointer past the end.
    if (size > Left())
        Fail("The data ends within a value");
    const std::span<const uint8_t> bytes(_at, size);
    _at += size;
    return bytes;
}

bool Reader::Bool()
{
    // False is 0xc2 and true 0xc3; they differ in the lowest bit alone, which the mask drops.
    if (_at == _end || (*_at & 0xfe) != 0xc2)
        FailType("true or false");
    return *_at++ == 0xc3;
}

// Gives the 64 bits together with a sign, since the bits alone are ambiguous: -1 and the largest
// unsigned number are both all ones. `LongInteger` uses the pair to check the range of the wanted
// type.
Reader::WideInteger Reader::AnyInteger()
{
    if (_at == _end || !(*_at < 0x80 || *_at >= 0xe0 || (*_at >= 0xcc && *_at <= 0xd3)))
        FailType("a whole number");
    const auto ofSigned = [](int64_t value) { return WideInteger{static_cast<uint64_t>(value), value < 0}; };
    const uint8_t format = *_at++;
    switch (format) {
    case 0xcc:
        return {Take<uint8_t>(), false};
    case 0xcd:
        return {Take<uint16_t>(), false};
    case 0xce:
        return {Take<uint32_t>(), false};
    case 0xcf:
        return {Take<uint64_t>(), false};
    case 0xd0:
        // The cast to the narrow signed type must come first, so that widening extends the sign:
        // d0 80 gives -128 and not 128.
        return ofSigned(static_cast<int8_t>(Take<uint8_t>()));
    case 0xd1:
        return ofSigned(static_cast<int16_t>(Take<uint16_t>()));
    case 0xd2:
        return ofSigned(static_cast<int32_t>(Take<uint32_t>()));
    case 0xd3:
        return ofSigned(static_cast<int64_t>(Take<uint64_t>()));
    default:
        // Here the format byte is itself the number: 0x05 is 5, and 0xff is -1.
        return ofSigned(static_cast<int8_t>(format));
    }
}

double Reader::Double()
{
    if (_at != _end && *_at == 0xcb) {
        ++_at;
        const auto bits = Take<uint64_t>();
        double value;
        std::memcpy(&value, &bits, sizeof value);
        return value;
    }
    if (_at != _end && *_at == 0xca) {
        ++_at;
        const auto bits = Take<uint32_t>();
        float value;
        std::memcpy(&value, &bits, sizeof value);
        return value;
    }
    // Whole numbers are accepted as well, because a writer may send 3.0 as the integer 3.
    const WideInteger wide = AnyInteger();
    return wide.Negative ? static_cast<double>(static_cast<int64_t>(wide.Bits)) : static_cast<double>(wide.Bits);
}

// Also receives short texts whose announced size runs past the end; `Text` leaves them to this
// method, and `Raw` then fails.
std::string_view Reader::LongText()
{
    size_t size = 0;
    if (_at != _end && (*_at & 0xe0) == 0xa0) {
        size = *_at++ & 0x1f;
    } else if (_at != _end && *_at >= 0xd9 && *_at <= 0xdb) {
        const uint8_t format = *_at++;
        size = format == 0xd9 ? Take<uint8_t>() : format == 0xda ? Take<uint16_t>() : Take<uint32_t>();
    } else {
        FailType("a text");
    }
    const std::span<const uint8_t> bytes = Raw(size);
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

std::span<const uint8_t> Reader::Binary()
{
    if (_at == _end || *_at < 0xc4 || *_at > 0xc6)
        FailType("bytes");
    const uint8_t format = *_at++;
    return Raw(format == 0xc4 ? Take<uint8_t>() : format == 0xc5 ? Take<uint16_t>() : Take<uint32_t>());
}

// `small` holds the count in its low four bits, `large` is followed by two bytes of count, and the
// format after `large` by four.
size_t Reader::Header(uint8_t small, uint8_t large, size_t bytesAnItem, const char* expected)
{
    size_t count = 0;
    if (_at != _end && (*_at & 0xf0) == small) {
        count = *_at++ & 0x0f;
    } else if (_at != _end && (*_at == large || *_at == large + 1)) {
        count = *_at++ == large ? Take<uint16_t>() : Take<uint32_t>();
    } else {
        FailType(expected);
    }
    // Stops a false count before a caller reserves memory for it: four billion items announced
    // with ten bytes left fail here.
    if (count * bytesAnItem > Left())
        Fail("The data ends within a value");
    return count;
}

Reader::Extension Reader::ExtensionHeader()
{
    if (_at == _end || !((*_at >= 0xc7 && *_at <= 0xc9) || (*_at >= 0xd4 && *_at <= 0xd8)))
        FailType("an extension");
    const uint8_t format = *_at++;
    size_t size = 0;
    // The fixed formats encode the size as a power of two: 0xd6 is 1 << 2 = 4 bytes. In the others
    // the length stands before the type.
    if (format >= 0xd4)
        size = size_t{1} << (format - 0xd4);
    else
        size = format == 0xc7 ? Take<uint8_t>() : format == 0xc8 ? Take<uint16_t>() : Take<uint32_t>();
    return {static_cast<int8_t>(Take<uint8_t>()), size};
}

Engine::DateTime Reader::Date()
{
    using Engine::DateTime;
    using Engine::TimeSpan;
    constexpr int64_t FIRST_SECOND = -DateTime::UNIX_EPOCH_TICKS / TimeSpan::TICKS_PER_SECOND;
    constexpr int64_t LAST_SECOND = DateTime(DateTime::MAX_TICKS).UnixSeconds();

    const Extension extension = ExtensionHeader();
    if (extension.Type != -1)
        Fail("Expected a date, found another extension");
    int64_t seconds = 0;
    uint32_t nanoseconds = 0;
    if (extension.Size == 4) {
        seconds = Take<uint32_t>();
    } else if (extension.Size == 8) {
        const auto both = Take<uint64_t>();
        // The 8-byte form packs the nanoseconds into the upper 30 bits and the seconds into the
        // lower 34.
        nanoseconds = static_cast<uint32_t>(both >> 34);
        seconds = static_cast<int64_t>(both & 0x3'ffff'ffff);
    } else if (extension.Size == 12) {
        nanoseconds = Take<uint32_t>();
        // Only this form can hold seconds before 1970, since its 64 bits are read as signed.
        seconds = static_cast<int64_t>(Take<uint64_t>());
    } else {
        Fail("A date has 4, 8 or 12 bytes");
    }
    // This must precede the conversion, which then gets only seconds that a `DateTime` can hold.
    // Thirty bits reach 1,073,741,823, so the nanoseconds need their check in the 8-byte form too.
    if (seconds < FIRST_SECOND || seconds > LAST_SECOND || nanoseconds >= 1'000'000'000)
        Fail("A date is out of range");
    // A tick is 100 nanoseconds and the rest is dropped: 250 nanoseconds become 2 ticks.
    return DateTime::FromUnixSeconds(seconds) + TimeSpan(nanoseconds / 100);
}

Shared::Guid Reader::Guid()
{
    const std::optional<Shared::Guid> guid = Shared::Guid::Parse(Text());
    if (!guid)
        Fail("A text is no unique id");
    return *guid;
}

void Reader::Skip()
{
    // The values that are still to come at each level. There is no recursion, so nobody else has the stack in their
    // hands.
    size_t pending[MAX_DEPTH + 1];
    // For 92 01 91 02 the outer level expects one value, the array opens level 1 with two, and the
    // inner array opens level 2 with one. Once that is used up, the level falls step by step to -1
    // and the loop ends.
    int level = 0;
    pending[0] = 1;
    while (level >= 0) {
        if (pending[level] == 0) {
            --level;
            continue;
        }
        --pending[level];
        if (_at == _end)
            Fail("The data ends within a value");
        const uint8_t format = *_at;
        const bool array = (format & 0xf0) == 0x90 || format == 0xdc || format == 0xdd;
        const bool map = (format & 0xf0) == 0x80 || format == 0xde || format == 0xdf;
        if (array || map) {
            // Levels already entered by the caller count as well. The check comes before the level
            // rises, which keeps the index within `pending`.
            if (_depth + level >= MAX_DEPTH)
                Fail("The data is nested too deeply");
            // A map holds a key and a value for each pair, so it leaves twice its count to pass
            // over.
            const size_t count = array ? ArrayHeader() : 2 * MapHeader();
            pending[++level] = count;
        } else if ((format & 0xe0) == 0xa0 || (format >= 0xd9 && format <= 0xdb)) {
            Text();
        } else if (format >= 0xc4 && format <= 0xc6) {
            Binary();
        } else if (format == 0xca || format == 0xcb) {
            // The format byte has not been taken yet, so it is counted along with the 4 or 8 bytes
            // of the number.
            Raw(format == 0xca ? 5 : 9);
        } else if ((format >= 0xc7 && format <= 0xc9) || (format >= 0xd4 && format <= 0xd8)) {
            Raw(ExtensionHeader().Size);
        } else if (format == 0xc0 || format == 0xc2 || format == 0xc3) {
            ++_at;
        } else {
            // What remains are the integers and the unused code 0xc1, which `AnyInteger` refuses.
            AnyInteger();
        }
    }
}

} // namespace Wire
