/*
 * Packs a written value into LZ4 blocks inside MessagePack and unpacks it again. On the way out,
 * the total size decides between a plain copy and a head with the blocks' lengths followed by the
 * compressed blocks. On the way in, the first bytes tell which of two compressed layouts is
 * present, or none. The announced sizes are then checked before the caller's buffer grows, and
 * each block must fill its share of that buffer exactly. The unpacked result is a view into the
 * buffer, so it lasts only until the buffer is next changed.
 */
#include "wire/Framing.h"

#include <algorithm>
#include <bit>

#include <lz4.h>

#include "wire/Reader.h"

namespace Wire {

namespace {

// Counts the bytes of all blocks together: 63 bytes are copied as they are, 64 are compressed.
constexpr size_t MIN_COMPRESSED_SIZE = 64;
constexpr int8_t BLOCK_ARRAY = 98;
constexpr int8_t SINGLE_BLOCK = 99;

// No value of the game comes near this size, and a frame that announces more is not worth its memory.
constexpr size_t MAX_VALUE_SIZE = 64 * 1024 * 1024;
// The compression can do no better than this, for a block of one byte repeated.
constexpr size_t MAX_EXPANSION = 255;

/// Fills the whole target from one block.
void Decompress(std::span<const uint8_t> block, std::span<uint8_t> target)
{
    const int written =
        LZ4_decompress_safe(reinterpret_cast<const char*>(block.data()), reinterpret_cast<char*>(target.data()),
                            static_cast<int>(block.size()), static_cast<int>(target.size()));
    // LZ4 answers with a negative number for malformed input. A short result is refused too, since
    // the rest of the target would still hold bytes from an earlier use of the buffer.
    if (written < 0 || static_cast<size_t>(written) != target.size())
        Reader::Fail("A compressed block is broken");
}

/// Makes room for the uncompressed bytes, if the compressed ones can hold that many.
std::span<uint8_t> MakeRoom(std::vector<uint8_t>& buffer, size_t size, size_t compressedSize)
{
    // With 100 compressed bytes, for example, at most 25,500 may be announced. The fixed limit
    // also keeps the size within the `int` that LZ4 takes.
    if (size > MAX_VALUE_SIZE || size > compressedSize * MAX_EXPANSION)
        Reader::Fail("A frame announces more than it can hold");
    // The buffer grows but does not shrink, so one buffer can serve many values. It may therefore
    // be longer than the value, and just the first `size` bytes are handed out.
    if (buffer.size() < size)
        buffer.resize(size);
    return std::span(buffer).first(size);
}

bool IsExtension(std::span<const uint8_t> bytes, int8_t type)
{
    if (bytes.empty())
        return false;
    // The type stands behind the format, with 1, 2 or 4 bytes of length between them where the format has no length.
    const uint8_t format = bytes[0];
    const bool fixedLength = format >= 0xd4 && format <= 0xd8;
    if (!fixedLength && (format < 0xc7 || format > 0xc9))
        return false;
    // 0xc7, 0xc8 and 0xc9 carry 1, 2 and 4 bytes of length, which puts the type at index 2, 3 or
    // 5.
    const size_t place = fixedLength ? 1 : 1 + (size_t{1} << (format - 0xc7));
    return place < bytes.size() && static_cast<int8_t>(bytes[place]) == type;
}

void AppendNumber(std::vector<uint8_t>& output, uint64_t number, int size)
{
    // The highest byte goes first, as MessagePack wants it: 300 in two bytes becomes 01 2c.
    for (int shift = 8 * (size - 1); shift >= 0; shift -= 8)
        output.push_back(static_cast<uint8_t>(number >> shift));
}

/// Writes a length with the format in front that suits its size. The given format is the first of three, for 1, 2 and 4
/// bytes.
void AppendSized(std::vector<uint8_t>& output, uint8_t firstFormat, uint64_t number)
{
    // The step selects both the format and the width: 300 gives step 1, thus the second format and
    // 1 << 1 = 2 bytes.
    const int step = number <= 0xff ? 0 : number <= 0xffff ? 1 : 2;
    output.push_back(static_cast<uint8_t>(firstFormat + step));
    AppendNumber(output, number, 1 << step);
}

void AppendHead(std::vector<uint8_t>& output, std::span<const std::span<const uint8_t>> blocks)
{
    // The lengths are encoded apart first, because the extension's header, which precedes them,
    // must state how many bytes they take.
    std::vector<uint8_t> lengths;
    for (const std::span<const uint8_t> block : blocks) {
        if (block.size() < 0x80)
            lengths.push_back(static_cast<uint8_t>(block.size()));
        else
            AppendSized(lengths, 0xcc, block.size());
    }

    // The extension counts as an item of the array beside the blocks, so 15 blocks already make 16
    // items and need the longer header.
    const size_t items = blocks.size() + 1;
    if (items < 16) {
        output.push_back(static_cast<uint8_t>(0x90 | items));
    } else {
        const bool small = items <= 0xffff;
        output.push_back(small ? 0xdc : 0xdd);
        AppendNumber(output, items, small ? 2 : 4);
    }

    // Sizes of 1, 2, 4, 8 and 16 have formats of their own without a length byte. One block of 300
    // bytes has the length cd 01 2c, which is 3 bytes, so the head becomes 92 c7 03 62 cd 01 2c.
    if (const size_t size = lengths.size(); std::has_single_bit(size) && size <= 16)
        output.push_back(static_cast<uint8_t>(0xd4 + std::countr_zero(size)));
    else
        AppendSized(output, 0xc7, size);
    output.push_back(BLOCK_ARRAY);
    output.insert(output.end(), lengths.begin(), lengths.end());
}

} // namespace

void AppendFramed(std::vector<uint8_t>& output, std::span<const std::span<const uint8_t>> blocks)
{
    size_t size = 0;
    for (const std::span<const uint8_t> block : blocks)
        size += block.size();
    if (size < MIN_COMPRESSED_SIZE) {
        for (const std::span<const uint8_t> block : blocks)
            output.insert(output.end(), block.begin(), block.end());
        return;
    }

    AppendHead(output, blocks);
    for (const std::span<const uint8_t> block : blocks) {
        constexpr size_t HEADER_SIZE = 5;
        const size_t start = output.size();
        // Room is made for the worst case, so that LZ4 can write straight into the output; the
        // surplus is cut off below. The header's address is taken after this step, as resizing may
        // move the bytes.
        output.resize(start + HEADER_SIZE + LZ4_compressBound(static_cast<int>(block.size())));
        uint8_t* header = output.data() + start;
        const int compressed = LZ4_compress_default(
            reinterpret_cast<const char*>(block.data()), reinterpret_cast<char*>(header + HEADER_SIZE),
            static_cast<int>(block.size()), static_cast<int>(output.size() - start - HEADER_SIZE));
        *header++ = 0xc6;
        // The length is written in four bytes even when it is small, because the place of the
        // compressed data had to be fixed before its length was known.
        for (int shift = 24; shift >= 0; shift -= 8)
            *header++ = static_cast<uint8_t>(compressed >> shift);
        output.resize(start + HEADER_SIZE + compressed);
    }
}

Unframed RemoveFrame(std::span<const uint8_t> bytes, std::vector<uint8_t>& buffer)
{
    Reader reader(bytes);
    // The size is worked out when this is called, so it must be called after the reader has passed
    // the whole frame.
    const auto done = [&](std::span<const uint8_t> value) { return Unframed{value, bytes.size() - reader.Left()}; };
    if (IsExtension(bytes, SINGLE_BLOCK)) {
        Reader block(reader.Raw(reader.ExtensionHeader().Size));
        // The extension's data starts with the uncompressed size as a MessagePack integer; what is
        // left after it is the compressed block.
        const auto size = block.Integer<uint32_t>();
        const std::span<uint8_t> target = MakeRoom(buffer, size, block.Left());
        Decompress(block.Raw(block.Left()), target);
        return done(target);
    }

    const bool array = !bytes.empty() && ((bytes[0] & 0xf0) == 0x90 || bytes[0] == 0xdc || bytes[0] == 0xdd);
    const size_t items = array ? reader.ArrayHeader() : 0;
    // An ordinary array, an empty one or any other value comes back untouched, as the whole of the
    // given bytes and not cut at the value's end.
    if (items == 0 || !IsExtension(bytes.last(reader.Left()), BLOCK_ARRAY))
        return {bytes, 0};

    reader.ExtensionHeader();
    // One item is the extension, the others are blocks. The array header has already refused more
    // items than there are bytes left, which bounds this list too.
    std::vector<uint32_t> sizes(items - 1);
    size_t sum = 0;
    for (uint32_t& size : sizes)
        sum += size = reader.Integer<uint32_t>();
    const std::span<uint8_t> target = MakeRoom(buffer, sum, reader.Left());
    size_t start = 0;
    for (const uint32_t size : sizes) {
        // The lengths add up to the target's size, so each part lies within it and the blocks end
        // up side by side in their order.
        Decompress(reader.Binary(), target.subspan(start, size));
        start += size;
    }
    return done(target);
}

} // namespace Wire
