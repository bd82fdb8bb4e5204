/*
 * Copies plain values to and from byte buffers without changing a bit. ByteMap does the copying
 * and checks the bounds for one type; ByteMapConverter gives the same work fixed names for each
 * type. Values can be written one after another through a shared index, and must be read back in
 * the same order and with the same types, since nothing in the bytes tells what they are.
 */
#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <span>
#include <stdexcept>

#include "engine/base/Vector.h"

/// Turns a number or vector into the bytes of its memory, least significant first: nothing is rounded, not even a NaN.
template <class V>
struct ByteMap {
    static constexpr int SIZE = sizeof(V);
    using Bytes = std::array<uint8_t, SIZE>;
    // The bytes are taken as they lie in memory, so the promised order holds only on such a
    // machine; elsewhere the build stops. The 32-bit number 258 becomes 2, 1, 0, 0.
    static_assert(std::endian::native == std::endian::little);

    V Value{};

    static ByteMap Create(V value) { return {value}; }
    static Bytes ToByte(V value) { return std::bit_cast<Bytes>(value); }
    static V FromByte(std::span<const uint8_t> data, int startIndex = 0)
    {
        // Must come before the copy, because iterators of a span do not check their bounds.
        CheckRoom(data.size(), startIndex);
        Bytes bytes;
        std::copy_n(data.begin() + startIndex, SIZE, bytes.begin());
        return std::bit_cast<V>(bytes);
    }
    /// Reads like `FromByte`, and moves the index on behind the value.
    static V ToValue(std::span<const uint8_t> data, int& startIndex)
    {
        const V value = FromByte(data, startIndex);
        // Reached only when the read succeeded: if it throws, the caller's index still points at
        // the value.
        startIndex += SIZE;
        return value;
    }

    Bytes GetBytes() const { return ToByte(Value); }
    void PackToByte(V value, std::span<uint8_t> data, int startIndex)
    {
        // Checked first, so a buffer that is too short leaves both Value and the data as they
        // were.
        CheckRoom(data.size(), startIndex);
        Value = value;
        std::ranges::copy(GetBytes(), data.begin() + startIndex);
    }
    V UnpackFromByte(std::span<const uint8_t> data, int startIndex) { return Value = FromByte(data, startIndex); }

private:
    static void CheckRoom(size_t length, int startIndex)
    {
        // The order matters: the subtraction is unsigned and would wrap to a huge number if the
        // length were below SIZE. For a 4-byte value in 6 bytes, starts 0 to 2 pass and 3 throws.
        if (startIndex < 0 || length < SIZE || length - SIZE < static_cast<size_t>(startIndex))
            throw std::out_of_range("Index was outside the bounds of the array.");
    }
};

using ShortByteMap = ByteMap<int16_t>;
using IntByteMap = ByteMap<int32_t>;
using FloatByteMap = ByteMap<float>;
using Vector3ByteMap = ByteMap<Engine::Vector3>;
using Vector4ByteMap = ByteMap<Engine::Vector4>;

/// The byte maps as plain functions. Those that take the index by reference move it on behind the value.
class ByteMapConverter final {
    template <class V>
    static void Pack(V value, std::span<uint8_t> data, int& startIndex)
    {
        ByteMap<V>().PackToByte(value, data, startIndex);
        startIndex += ByteMap<V>::SIZE;
    }

public:
    static constexpr auto ShortToByte = &ShortByteMap::ToByte;
    static constexpr auto IntToByte = &IntByteMap::ToByte;
    static constexpr auto FloatToByte = &FloatByteMap::ToByte;
    static constexpr auto Vector3ToByte = &Vector3ByteMap::ToByte;
    static constexpr auto Vector4ToByte = &Vector4ByteMap::ToByte;

    // A default argument does not carry over to a function pointer, so callers of these must give
    // the start index.
    static constexpr auto ShortFromByte = &ShortByteMap::FromByte;
    static constexpr auto IntFromByte = &IntByteMap::FromByte;
    static constexpr auto FloatFromByte = &FloatByteMap::FromByte;
    static constexpr auto Vector3FromByte = &Vector3ByteMap::FromByte;
    static constexpr auto Vector4FromByte = &Vector4ByteMap::FromByte;

    // Each pointer fixes the type, and with it the width: a plain int handed to PackShortToByte
    // still takes two bytes.
    static constexpr auto PackByteToByte = &Pack<uint8_t>;
    static constexpr auto PackShortToByte = &Pack<int16_t>;
    static constexpr auto PackIntToByte = &Pack<int32_t>;
    static constexpr auto PackFloatToByte = &Pack<float>;
    static constexpr auto PackVector3ToByte = &Pack<Engine::Vector3>;
    static constexpr auto PackVector4ToByte = &Pack<Engine::Vector4>;
    static void PackBoolToByte(bool value, std::span<uint8_t> data, int& startIndex)
    {
        Pack<uint8_t>(value ? 1 : 0, data, startIndex);
    }

    static constexpr auto UnpackByteFromByte = &ByteMap<uint8_t>::ToValue;
    static constexpr auto UnpackShortFromByte = &ShortByteMap::ToValue;
    static constexpr auto UnpackIntFromByte = &IntByteMap::ToValue;
    static constexpr auto UnpackFloatFromByte = &FloatByteMap::ToValue;
    static constexpr auto UnpackVector3FromByte = &Vector3ByteMap::ToValue;
    static constexpr auto UnpackVector4FromByte = &Vector4ByteMap::ToValue;
    static bool UnpackBoolFromByte(std::span<const uint8_t> data, int& startIndex)
    {
        // Any byte but 0 reads as true, though packing writes only 0 or 1.
        return ByteMap<uint8_t>::ToValue(data, startIndex) != 0;
    }
};
