/*
 * Keeps a picture as an undecoded file or as pixels from code. `Read` looks only at the head of a
 * file, to learn its size. Whatever changes the picture also raises `_version`, by which users can
 * notice it.
 */
#include "engine/picture/Texture.h"

#include <cassert>

#include "engine/picture/PackedPicture.h"

namespace Engine {

namespace {

constexpr int PLACEHOLDER_SIZE = 64;

size_t BytesOf(int width, int height, TextureFormat format)
{
    return static_cast<size_t>(width) * static_cast<size_t>(height) * (format == TextureFormat::Color ? 4 : 1);
}

/// Reads a number of four bytes from there on, the highest first.
int ReadInt(std::string_view file, size_t place)
{
    uint32_t value = 0;
    // The cast keeps a byte such as 0x80 from being negative and setting all higher bits. The
    // bytes 00 00 01 00 give 256.
    for (const char byte : file.substr(place, 4))
        value = value << 8 | static_cast<uint8_t>(byte);
    return static_cast<int>(value);
}

} // namespace

Texture::Texture(int width, int height, TextureFormat format)
{
    SetPixels(width, height, format, std::vector<uint8_t>(BytesOf(width, height, format), 255));
}

bool Texture::Read(std::string_view file)
{
    using namespace std::string_view_literals;
    // The suffix keeps the zero bytes, at which a plain literal would end. These 16 bytes put the
    // width at 16 and the height at 20.
    constexpr std::string_view START = "\x89PNG\r\n\x1a\n\0\0\0\rIHDR"sv;
    constexpr size_t SIZE_PLACE = START.size();
    ++_version;
    // The failing returns below leave this size.
    _width = _height = PLACEHOLDER_SIZE;
    if (const auto size = PackedPicture::SizeOf(file)) {
        _width = size->x;
        _height = size->y;
        _file = file;
        return true;
    }
    if (!file.starts_with(START) || file.size() < SIZE_PLACE + 8)
        return false;
    const int width = ReadInt(file, SIZE_PLACE);
    const int height = ReadInt(file, SIZE_PLACE + 4);
    if (width <= 0 || height <= 0 || width > PackedPicture::MAX_SIZE || height > PackedPicture::MAX_SIZE)
        return false;
    _width = width;
    _height = height;
    _file = file;
    return true;
}

void Texture::SetPixels(int width, int height, TextureFormat format, std::vector<uint8_t> pixels)
{
    assert(pixels.size() == BytesOf(width, height, format));
    _width = width;
    _height = height;
    _format = format;
    _pixels = std::move(pixels);
    _file.clear();
    ++_version;
}

void Texture::SetSize(int width, int height)
{
    _width = width;
    _height = height;
    ++_version;
}

std::vector<uint8_t>& Texture::ChangePixels()
{
    // The count rises at the call, not at the write, so later changes need another call.
    ++_version;
    return _pixels;
}

} // namespace Engine
