/*
 * Checks the bytes that framing puts around a written value, and that taking the frame off gives
 * the value back. `Frame` and `Unframe` wrap the two calls under test, so a case can go there and
 * back in one line. For the forms of other writers the header is spelled out by hand and
 * `Compressed` has LZ4 make the block, so those cases do not depend on `AppendFramed`.
 */
#include "wire/Framing.h"

#include <cstdint>
#include <numeric>
#include <vector>

#include <gtest/gtest.h>
#include <lz4.h>

#include "tests/wire/WireSamples.h"

namespace {

using Data = std::vector<uint8_t>;

Data Frame(const std::vector<Data>& blocks)
{
    const std::vector<std::span<const uint8_t>> spans(blocks.begin(), blocks.end());
    Data framed;
    Wire::AppendFramed(framed, spans);
    return framed;
}

Data Unframe(const Data& framed)
{
    // The value may lie in this buffer, so it is copied out before the buffer goes.
    Data buffer;
    const Wire::Unframed result = Wire::RemoveFrame(framed, buffer);
    return Data(result.Value.begin(), result.Value.end());
}

Data Start(const Data& bytes, size_t size) { return Data(bytes.begin(), bytes.begin() + size); }

/// Gives one block, compressed by the library itself.
Data Compressed(const Data& block)
{
    Data compressed(LZ4_compressBound(block.size()));
    // The bound is the worst case, so the vector shrinks to what was written. LZ4 returns 0 when
    // it fails, which would leave the block empty.
    compressed.resize(LZ4_compress_default(reinterpret_cast<const char*>(block.data()),
                                           reinterpret_cast<char*>(compressed.data()), block.size(),
                                           compressed.size()));
    return compressed;
}

Data operator+(Data a, const Data& b)
{
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

} // namespace

TEST(Framing, OnlyLongValuesAreCompressed)
{
    const Data shortValue(63, 0x80);
    EXPECT_EQ(Frame({shortValue}), shortValue);
    EXPECT_EQ(Unframe(shortValue), shortValue);

    const Data longValue(64, 0x80);
    // An array of two (92), an extension of type 98 with one byte (d4 62), the length 64 (40),
    // then the start of the block (c6).
    EXPECT_EQ(Hex(Start(Frame({longValue}), 5)), "92 d4 62 40 c6");
    EXPECT_EQ(Unframe(Frame({longValue})), longValue);
}

TEST(Framing, EachBlockHasItsLength)
{
    Data first(32000);
    std::iota(first.begin(), first.end(), 0);
    const Data second(8000, 0x01);
    const Data framed = Frame({first, second});
    // The lengths 32000 (cd 7d 00) and 8000 (cd 1f 40) fill six bytes of one extension, which 93
    // counts together with the two blocks.
    EXPECT_EQ(Hex(Start(framed, 11)), "93 c7 06 62 cd 7d 00 cd 1f 40 c6");
    EXPECT_EQ(Unframe(framed), first + second);

    const std::vector<Data> many(300, Data(200, 0x02));
    // 300 blocks and their lengths make 301 items (01 2d). A length of 200 takes two bytes (cc
    // c8), so the extension holds 600 (02 58).
    EXPECT_EQ(Hex(Start(Frame(many), 10)), "dc 01 2d c8 02 58 62 cc c8 cc");
    EXPECT_EQ(Unframe(Frame(many)).size(), 60'000u);
}

TEST(Framing, OtherWritersFormsAreRead)
{
    const Data value(100, 0x05);
    const Data block = Compressed(value);
    const auto size = static_cast<uint8_t>(block.size());
    EXPECT_EQ(Unframe(Data{0x92, 0xd4, 98, 100, 0xc4, size} + block), value) << "a short length in front of the block";
    // The extension's size counts the byte of the length too, hence one more than the block.
    EXPECT_EQ(Unframe(Data{0xc7, static_cast<uint8_t>(size + 1), 99, 100} + block), value) << "a single block";
}

TEST(Framing, BrokenFramesFail)
{
    const Data block = Compressed(Data(100, 0x05));
    const auto size = static_cast<uint8_t>(block.size());
    const Data whole = Data{0x92, 0xd4, 98, 100, 0xc4, size} + block;
    // The block unpacks to 100 bytes, so an announced 101 and an announced 99 are both wrong.
    const std::pair<const char*, Data> cases[] = {
        {"shorter than announced", Data{0x92, 0xd4, 98, 101, 0xc4, size} + block},
        {"longer than announced", Data{0x92, 0xd4, 98, 99, 0xc4, size} + block},
        {"cut off", Start(whole, whole.size() - 1)},
        {"no block at all", Data{0x92, 0xd4, 98, 100}},
        {"four thousand million bytes in a few",
         Data{0x92, 0xd6, 98, 0xce, 0xff, 0xff, 0xff, 0xff, 0xc4, size} + block},
        {"a length that is no number", Data{0x92, 0xd4, 98, 0xc0, 0xc4, size} + block},
    };
    for (const auto& [name, bytes] : cases)
        EXPECT_THROW(Unframe(bytes), Wire::SerializationError) << name;
}
