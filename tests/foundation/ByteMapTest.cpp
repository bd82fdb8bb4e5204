/*
 * Checks that values are packed into bytes with the lowest byte first, and are read back through
 * an index that each call moves on.
 */
#include "foundation/unused/ByteMap.h"

#include <vector>

#include <gtest/gtest.h>

using Converter = ByteMapConverter;

TEST(ByteMap, PacksValuesOneBehindTheOther)
{
    EXPECT_EQ(Converter::ShortToByte(-2), (ShortByteMap::Bytes{0xFE, 0xFF}));
    EXPECT_EQ(Converter::FloatToByte(1.0f), (FloatByteMap::Bytes{0x00, 0x00, 0x80, 0x3F}));

    const float strangeNan = std::bit_cast<float>(0x7FC12345);
    // Exactly enough for an int, a vector, a float and a bool: 4 + 12 + 4 + 1.
    std::vector<uint8_t> data(21);
    int index = 0;
    Converter::PackIntToByte(1, data, index);
    Converter::PackVector3ToByte({1.0f, 2.0f, 3.0f}, data, index);
    EXPECT_EQ(index, 16);
    Converter::PackFloatToByte(strangeNan, data, index);
    Converter::PackBoolToByte(true, data, index);
    EXPECT_THROW(Converter::PackByteToByte(1, data, index), std::out_of_range);

    index = 0;
    EXPECT_EQ(Converter::UnpackIntFromByte(data, index), 1);
    EXPECT_EQ(Converter::UnpackVector3FromByte(data, index), Engine::Vector3(1.0f, 2.0f, 3.0f));
    // Compares bits, because a NaN never equals itself.
    EXPECT_EQ(std::bit_cast<uint32_t>(Converter::UnpackFloatFromByte(data, index)), 0x7FC12345u);
    // Any byte but 0 reads as true.
    data.back() = 2;
    EXPECT_TRUE(Converter::UnpackBoolFromByte(data, index));
    // Four bytes from 18 would need index 21, one past the end.
    EXPECT_THROW(Converter::IntFromByte(data, 18), std::out_of_range);
    EXPECT_THROW(Converter::IntFromByte(data, -1), std::out_of_range);
}
