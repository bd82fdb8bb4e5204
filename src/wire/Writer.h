#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "model/Values.h"

namespace Wire {

/// Appends MessagePack values, always in their shortest form, to a chain of blocks. Whoever writes asks for room first,
/// once for many small values; a block ends where the room asked for no longer fits. Blocks stay for the next use.
class Writer final {
public:
    static constexpr size_t BLOCK_SIZE = 32 * 1024;

    /// Starts over.
    void Clear();
    /// Gives the filled blocks in order.
    std::vector<std::span<const uint8_t>> Blocks() const;
    /// Gives the contents of all blocks in one piece.
    std::vector<uint8_t> Joined() const;

    void Ask(size_t size)
    {
        if (static_cast<size_t>(_end - _at) < size)
            NextBlock(size);
    }

    // Each of these functions needs room that was asked for.

    void Byte(uint8_t byte) { *_at++ = byte; }
    void Raw(const void* bytes, size_t size)
    {
        std::memcpy(_at, bytes, size);
        _at += size;
    }
    /// Copies whole words and so needs up to 15 bytes more than the size.
    void Key(const char* key, size_t size)
    {
        uint8_t* const at = _at;
        for (size_t done = 0; done < size; done += 16)
            std::memcpy(at + done, key + done, 16);
        _at = at + size;
    }

    void Nil() { Byte(0xc0); }
    void Bool(bool value) { Byte(value ? 0xc3 : 0xc2); }
    void Unsigned(uint64_t value)
    {
        if (value < 0x80)
            Byte(static_cast<uint8_t>(value));
        else if (value <= 0xff)
            Put<uint8_t>(0xcc, value);
        else if (value <= 0xffff)
            Put<uint16_t>(0xcd, value);
        else if (value <= 0xffff'ffff)
            Put<uint32_t>(0xce, value);
        else
            Put<uint64_t>(0xcf, value);
    }
    void Signed(int64_t value)
    {
        if (value >= 0)
            Unsigned(static_cast<uint64_t>(value));
        else if (value >= -0x20)
            Byte(static_cast<uint8_t>(value));
        else if (value >= INT8_MIN)
            Put<uint8_t>(0xd0, value);
        else if (value >= INT16_MIN)
            Put<uint16_t>(0xd1, value);
        else if (value >= INT32_MIN)
            Put<uint32_t>(0xd2, value);
        else
            Put<uint64_t>(0xd3, value);
    }
    void Float(float value)
    {
        uint32_t bits;
        std::memcpy(&bits, &value, sizeof bits);
        Put<uint32_t>(0xca, bits);
    }
    void Double(double value)
    {
        uint64_t bits;
        std::memcpy(&bits, &value, sizeof bits);
        Put<uint64_t>(0xcb, bits);
    }
    /// A code takes five bytes, however small it is.
    void Code(int32_t code) { Put<uint32_t>(0xd2, code); }
    void Date(Engine::DateTime value);
    void ArrayHeader(size_t count) { Header(0x90, 0xdc, count); }
    void MapHeader(size_t count) { Header(0x80, 0xde, count); }

    // These functions ask for their own room, and for what the writer still needs behind them.

    void Text(std::string_view text, size_t roomAfter)
    {
        const size_t size = text.size();
        Ask(size + 5 + roomAfter);
        if (size < 32)
            Byte(static_cast<uint8_t>(0xa0 | size));
        else if (size <= 0xff)
            Put<uint8_t>(0xd9, size);
        else if (size <= 0xffff)
            Put<uint16_t>(0xda, size);
        else
            Put<uint32_t>(0xdb, size);
        Raw(text.data(), size);
    }
    void Binary(std::span<const uint8_t> bytes, size_t roomAfter);

private:
    struct Block {
        std::unique_ptr<uint8_t[]> Bytes;
        size_t Size = 0;
        size_t Used = 0;
    };

    template <class Number>
    void Put(uint8_t format, uint64_t value)
    {
        // The number is copied in one piece, which compilers do not make of single bytes.
        Number number = static_cast<Number>(value);
        if constexpr (sizeof(Number) == 2)
            number = __builtin_bswap16(number);
        else if constexpr (sizeof(Number) == 4)
            number = __builtin_bswap32(number);
        else if constexpr (sizeof(Number) == 8)
            number = __builtin_bswap64(number);
        uint8_t* const at = _at;
        *at = format;
        std::memcpy(at + 1, &number, sizeof number);
        _at = at + 1 + sizeof number;
    }
    void Header(uint8_t small, uint8_t large, size_t count)
    {
        if (count < 16)
            Byte(static_cast<uint8_t>(small | count));
        else if (count <= 0xffff)
            Put<uint16_t>(large, count);
        else
            Put<uint32_t>(static_cast<uint8_t>(large + 1), count);
    }
    void NextBlock(size_t size);

    std::vector<Block> _blocks;
    size_t _current = 0;
    uint8_t* _at = nullptr;
    uint8_t* _end = nullptr;
};

} // namespace Wire
