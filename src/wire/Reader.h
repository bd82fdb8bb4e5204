#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <limits>
#include <span>
#include <string_view>

#include "model/ISerializer.h"
#include "model/Values.h"

namespace Wire {

using Shared::Messages::SerializationError;

/// Takes MessagePack values from bytes that may hold anything: it never reads past their end, never nests deeper than
/// `MAX_DEPTH`, and believes no announced length that the bytes left could not fill. Whatever is wrong ends the reading
/// with a `SerializationError`.
class Reader final {
public:
    static constexpr int MAX_DEPTH = 256;

    /// Sets how much memory the contents may take. The default is as much as such bytes commonly need.
    explicit Reader(std::span<const uint8_t> bytes, size_t memory = std::numeric_limits<size_t>::max());

    const uint8_t* Position() const { return _at; }
    size_t Left() const { return _end - _at; }

    bool TakeNil()
    {
        if (_at == _end || *_at != 0xc0)
            return false;
        ++_at;
        return true;
    }
    bool Bool();
    template <class Number>
    Number Integer()
    {
        if (_at != _end && *_at < 0x80)
            return static_cast<Number>(*_at++);
        return LongInteger<Number>();
    }
    float Float()
    {
        if (Left() >= 5 && *_at == 0xca) {
            const uint32_t bits = BigEndian<uint32_t>(_at + 1);
            _at += 5;
            float value;
            std::memcpy(&value, &bits, sizeof value);
            return value;
        }
        return static_cast<float>(Double());
    }
    double Double();
    /// Nil is an error here.
    std::string_view Text()
    {
        if (_at != _end && (*_at & 0xe0) == 0xa0) {
            const size_t size = *_at & 0x1f;
            if (size < Left()) {
                const std::string_view text(reinterpret_cast<const char*>(_at + 1), size);
                _at += 1 + size;
                return text;
            }
        }
        return LongText();
    }
    std::span<const uint8_t> Binary();
    Engine::DateTime Date();
    Shared::Guid Guid();
    /// Nil is an error here. Each item takes a byte at least, and each pair two.
    size_t ArrayHeader()
    {
        if (_at != _end && (*_at & 0xf0) == 0x90 && (*_at & 0x0fu) < Left())
            return *_at++ & 0x0fu;
        return Header(0x90, 0xdc, 1, "an array");
    }
    size_t MapHeader() { return Header(0x80, 0xde, 2, "a map"); }

    /// Passes over the next bytes when they are this key, and answers whether they were.
    bool TakeKey(const char* key, size_t size)
    {
        if (Left() < size || !AreEqual(_at, key, size))
            return false;
        _at += size;
        return true;
    }
    /// Reads a key as text; nil reads as the empty one.
    std::string_view Key() { return TakeNil() ? std::string_view() : Text(); }

    struct Extension {
        int8_t Type;
        size_t Size; ///< The size of the data, which comes next.
    };
    Extension ExtensionHeader();
    /// Gives the next bytes as they are.
    std::span<const uint8_t> Raw(size_t size);

    /// Passes over one value with everything in it.
    void Skip();

    void Enter()
    {
        if (++_depth > MAX_DEPTH)
            Fail("The data is nested too deeply");
    }
    void Leave() { --_depth; }

    /// Counts memory that is taken for what the bytes hold. A few bytes can stand for a large record: this keeps them
    /// from standing for all memory.
    void Spend(size_t size)
    {
        if (size > _memory)
            Fail("The data would take too much memory");
        _memory -= size;
    }

    [[noreturn]] static void Fail(const char* what);

private:
    template <class Number>
    static Number BigEndian(const uint8_t* bytes)
    {
        // The number is copied in one piece, which compilers do not make of single bytes.
        Number value;
        std::memcpy(&value, bytes, sizeof value);
        if constexpr (sizeof(Number) == 2)
            value = __builtin_bswap16(value);
        else if constexpr (sizeof(Number) == 4)
            value = __builtin_bswap32(value);
        else if constexpr (sizeof(Number) == 8)
            value = __builtin_bswap64(value);
        return value;
    }
    template <class Number>
    Number Take()
    {
        return BigEndian<Number>(Raw(sizeof(Number)).data());
    }

    /// Keys are short: comparing them word by word, the last word overlapping, takes half the time of `memcmp`.
    static bool AreEqual(const void* a, const void* b, size_t size)
    {
        const auto first = static_cast<const char*>(a);
        const auto second = static_cast<const char*>(b);
        if (size < sizeof(uint64_t))
            return std::memcmp(first, second, size) == 0;
        const auto wordsDiffer = [&](size_t place) {
            uint64_t one, other;
            std::memcpy(&one, first + place, sizeof one);
            std::memcpy(&other, second + place, sizeof other);
            return one != other;
        };
        const size_t last = size - sizeof(uint64_t);
        for (size_t place = 0; place < last; place += sizeof(uint64_t))
            if (wordsDiffer(place))
                return false;
        return !wordsDiffer(last);
    }

    struct WideInteger {
        uint64_t Bits;
        bool Negative;
    };
    WideInteger AnyInteger();
    template <class Number>
    Number LongInteger()
    {
        const WideInteger wide = AnyInteger();
        if constexpr (std::numeric_limits<Number>::is_signed) {
            const auto value = static_cast<int64_t>(wide.Bits);
            if ((value < 0) != wide.Negative || value < std::numeric_limits<Number>::min()
                || value > std::numeric_limits<Number>::max())
                Fail("A number is too large for its place");
        } else if (wide.Negative || wide.Bits > std::numeric_limits<Number>::max()) {
            Fail("A number is too large for its place");
        }
        return static_cast<Number>(wide.Bits);
    }
    std::string_view LongText();
    size_t Header(uint8_t small, uint8_t large, size_t bytesAnItem, const char* expected);
    [[noreturn]] void FailType(const char* expected) const;

    const uint8_t* _at;
    const uint8_t* _end;
    size_t _memory;
    int _depth = 0;
};

} // namespace Wire
