#include "engine/picture/PackedPicture.h"

#include <array>
#include <cstring>

#include <lz4hc.h>

namespace Engine {

namespace {

constexpr std::string_view MARK = "PICTURE1";
constexpr size_t HEAD_SIZE = MARK.size() + 2 * sizeof(int32_t); ///< The mark, the width and the height.
constexpr int EFFORT = 6; ///< The effort of packing. The highest one saves a tenth, and takes four times as long.

/// Adds to each row the one below, as rows are kept as their differences to it.
void AddRows(std::vector<uint8_t>& pixels, size_t row)
{
    // The number of bytes that are added at once, in a form that compilers turn into one operation. The rest of a row
    // goes byte by byte.
    constexpr size_t BLOCK = 16;
    size_t i = row;
    for (; row >= BLOCK && i + BLOCK <= pixels.size(); i += BLOCK) {
        std::array<uint8_t, BLOCK> sums, below;
        std::memcpy(sums.data(), &pixels[i], BLOCK);
        std::memcpy(below.data(), &pixels[i - row], BLOCK);
        for (size_t k = 0; k < BLOCK; ++k)
            sums[k] = static_cast<uint8_t>(sums[k] + below[k]);
        std::memcpy(&pixels[i], sums.data(), BLOCK);
    }
    for (; i < pixels.size(); ++i)
        pixels[i] = static_cast<uint8_t>(pixels[i] + pixels[i - row]);
}

size_t RowBytes(Vector2Int size) { return static_cast<size_t>(size.x) * 4; }

} // namespace

std::string PackedPicture::Pack(Vector2Int size, const std::vector<uint8_t>& pixels)
{
    // Only the differences between neighbouring rows are packed, so that what they have in common takes no room.
    std::vector<uint8_t> changes = pixels;
    for (size_t i = RowBytes(size); i < pixels.size(); ++i)
        changes[i] = static_cast<uint8_t>(pixels[i] - pixels[i - RowBytes(size)]);

    const auto length = static_cast<int>(changes.size());
    std::string file(HEAD_SIZE + static_cast<size_t>(LZ4_compressBound(length)), '\0');
    const std::array<int32_t, 2> sides{size.x, size.y};
    std::memcpy(file.data(), MARK.data(), MARK.size());
    std::memcpy(file.data() + MARK.size(), sides.data(), sizeof sides);
    const int packed = LZ4_compress_HC(reinterpret_cast<const char*>(changes.data()), file.data() + HEAD_SIZE, length,
                                       static_cast<int>(file.size() - HEAD_SIZE), EFFORT);
    file.resize(HEAD_SIZE + static_cast<size_t>(packed));
    return file;
}

std::optional<Vector2Int> PackedPicture::SizeOf(std::string_view file)
{
    if (!file.starts_with(MARK) || file.size() < HEAD_SIZE)
        return std::nullopt;
    std::array<int32_t, 2> sides{};
    std::memcpy(sides.data(), file.data() + MARK.size(), sizeof sides);
    const auto [width, height] = sides;
    if (width <= 0 || height <= 0 || width > MAX_SIZE || height > MAX_SIZE)
        return std::nullopt;
    return Vector2Int{width, height};
}

std::optional<std::vector<uint8_t>> PackedPicture::Unpack(std::string_view file)
{
    const std::optional<Vector2Int> size = SizeOf(file);
    if (!size)
        return std::nullopt;
    file.remove_prefix(HEAD_SIZE);
    constexpr size_t MOST_BYTES_OF_ONE = 255;
    const size_t row = RowBytes(*size);
    const size_t length = row * static_cast<size_t>(size->y);
    if (length > file.size() * MOST_BYTES_OF_ONE)
        return std::nullopt;
    std::vector<uint8_t> pixels(length);
    const int unpacked = LZ4_decompress_safe(file.data(), reinterpret_cast<char*>(pixels.data()),
                                             static_cast<int>(file.size()), static_cast<int>(length));
    if (unpacked != static_cast<int>(length))
        return std::nullopt;
    AddRows(pixels, row);
    return pixels;
}

} // namespace Engine
