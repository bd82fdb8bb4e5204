/*
 * Manages the chain of blocks and writes the values that are too long for the header. The writer
 * fills a block from _at towards _end; when the room asked for does not fit, it notes how full the
 * block is and goes on in the next. Both pointers are null while there is no block, so the first
 * request for room leads to NextBlock.
 */
#include "wire/Writer.h"

#include <algorithm>

namespace Wire {

void Writer::Clear()
{
    // One long value must not hold its memory for good.
    if (_blocks.size() > 1 || (!_blocks.empty() && _blocks[0].Size > BLOCK_SIZE)) {
        // The blocks that remain have the plain size, so at most 64 * 32 KiB = 2 MiB is kept.
        constexpr size_t KEPT_BLOCKS = 64;
        std::erase_if(_blocks, [](const Block& block) { return block.Size > BLOCK_SIZE; });
        _blocks.resize(std::min(_blocks.size(), KEPT_BLOCKS));
    }
    _current = 0;
    _at = _end = nullptr;
    if (!_blocks.empty()) {
        _at = _blocks[0].Bytes.get();
        _end = _at + _blocks[0].Size;
    }
}

std::vector<std::span<const uint8_t>> Writer::Blocks() const
{
    std::vector<std::span<const uint8_t>> blocks;
    if (!_at)
        return blocks;
    blocks.reserve(_current + 1);
    // A block can be left empty: asking for 40000 bytes right after Clear passes over a first
    // block of 32768. Blocks behind the current one may still hold counts from earlier use and are
    // left out.
    for (size_t i = 0; i < _current; ++i)
        if (_blocks[i].Used > 0)
            blocks.emplace_back(_blocks[i].Bytes.get(), _blocks[i].Used);
    const uint8_t* start = _blocks[_current].Bytes.get();
    if (_at > start)
        blocks.emplace_back(start, _at - start);
    return blocks;
}

std::vector<uint8_t> Writer::Joined() const
{
    const std::vector<std::span<const uint8_t>> blocks = Blocks();
    size_t size = 0;
    for (const std::span<const uint8_t> block : blocks)
        size += block.size();
    std::vector<uint8_t> bytes;
    bytes.reserve(size);
    for (const std::span<const uint8_t> block : blocks)
        bytes.insert(bytes.end(), block.begin(), block.end());
    return bytes;
}

void Writer::NextBlock(size_t size)
{
    size_t next = 0;
    if (_at) {
        _blocks[_current].Used = _at - _blocks[_current].Bytes.get();
        next = _current + 1;
    }
    // A block that is too small moves back one place and can serve later. Only its entry in the
    // list moves, not its bytes.
    if (next == _blocks.size() || _blocks[next].Size < size) {
        Block block;
        block.Size = std::max(size, BLOCK_SIZE);
        block.Bytes = std::make_unique_for_overwrite<uint8_t[]>(block.Size);
        _blocks.insert(_blocks.begin() + next, std::move(block));
    }
    _current = next;
    _at = _blocks[next].Bytes.get();
    _end = _at + _blocks[next].Size;
}

void Writer::Date(Engine::DateTime value)
{
    constexpr uint64_t NANOSECONDS_PER_TICK = 100;
    const int64_t seconds = value.UnixSeconds();
    const uint64_t nanoseconds = value.Ticks % Engine::TimeSpan::TICKS_PER_SECOND * NANOSECONDS_PER_TICK;
    // A negative number stays negative when shifted, so dates before 1970 take the long form
    // below. That form needs 15 bytes of room.
    if (seconds >> 34 == 0) {
        // Nanoseconds stay below 2 to the 30th and fit above the 34 bits of seconds. Half a second
        // gives 500000000 << 34, which needs the eight bytes; whole seconds below 2 to the 32nd
        // need four.
        const uint64_t both = nanoseconds << 34 | static_cast<uint64_t>(seconds);
        Byte(both <= 0xffff'ffff ? 0xd6 : 0xd7);
        if (both <= 0xffff'ffff)
            Put<uint32_t>(0xff, both);
        else
            Put<uint64_t>(0xff, both);
    } else {
        Byte(0xc7);
        Byte(12);
        Put<uint32_t>(0xff, nanoseconds);
        // Put would set a format byte before the number, and none belongs between these two
        // fields.
        for (int shift = 56; shift >= 0; shift -= 8)
            Byte(static_cast<uint8_t>(static_cast<uint64_t>(seconds) >> shift));
    }
}

void Writer::Binary(std::span<const uint8_t> bytes, size_t roomAfter)
{
    const size_t size = bytes.size();
    Ask(size + 5 + roomAfter);
    if (size <= 0xff)
        Put<uint8_t>(0xc4, size);
    else if (size <= 0xffff)
        Put<uint16_t>(0xc5, size);
    else
        Put<uint32_t>(0xc6, size);
    if (size > 0) // An empty list lies nowhere in memory.
        Raw(bytes.data(), size);
}

} // namespace Wire
