/*
 * Turns textures into pixels and PNG files, and PNG files into pixels, with libpng's simplified
 * interface. SavePicture builds on EncodePicture, which gets its pixels from PixelsOf, which in
 * turn falls back on DecodePicture. Rows run from the bottom up in memory but from the top down in
 * a PNG, so both directions pass libpng a negative row stride.
 */
#include "engine/view/Picture.h"

#include <png.h>

#include "engine/device/Files.h"
#include "engine/picture/PackedPicture.h"
#include "engine/picture/Texture.h"
#include "engine/view/Painting.h"

namespace Engine {

std::optional<std::vector<uint8_t>> DecodePicture(std::string_view png, int width, int height)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, png.data(), png.size()))
        return std::nullopt;
    // The format is set after the header was read, because reading it fills in the file's own
    // format.
    image.format = PNG_FORMAT_RGBA;
    if (static_cast<int>(image.width) != width || static_cast<int>(image.height) != height) {
        // Only png_image_finish_read would free the reader by itself, so leaving before it needs
        // this call.
        png_image_free(&image);
        return std::nullopt;
    }
    std::vector<uint8_t> pixels(PNG_IMAGE_SIZE(image));
    const auto bottomUp = -static_cast<png_int_32>(PNG_IMAGE_ROW_STRIDE(image));
    if (!png_image_finish_read(&image, nullptr, pixels.data(), bottomUp, nullptr))
        return std::nullopt;
    return pixels;
}

// The cheapest source comes first: pixels in memory, then a painting, then a packed file, and PNG
// as the last resort. A painting with a finished picture asks again for that picture's pixels.
std::optional<std::vector<uint8_t>> PixelsOf(const Texture& texture)
{
    if (!texture.Pixels().empty())
        return texture.Pixels();
    if (const auto* painting = dynamic_cast<const Painting*>(&texture))
        return painting->Painted ? PixelsOf(*painting->Painted) : painting->Paint();
    if (PackedPicture::SizeOf(texture.File()))
        return PackedPicture::Unpack(texture.File());
    return DecodePicture(texture.File(), texture.Width(), texture.Height());
}

std::string EncodePicture(const Texture& picture)
{
    const auto pixels = PixelsOf(picture);
    if (!pixels)
        return {};
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(picture.Width());
    image.height = static_cast<png_uint_32>(picture.Height());
    image.format = picture.Format() == TextureFormat::Alpha ? PNG_FORMAT_GRAY : PNG_FORMAT_RGBA;
    const auto bottomUp = -static_cast<png_int_32>(PNG_IMAGE_ROW_STRIDE(image));
    // This is an upper bound, so that one write is enough. The write then sets the size to the
    // bytes used, and the string is cut to it.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels->data(), bottomUp, nullptr))
        return {};
    file.resize(size);
    return file;
}

bool SavePicture(const Texture& picture, const std::string& path)
{
    const std::string file = EncodePicture(picture);
    // An empty file means that encoding failed, and then nothing is written to the path.
    return !file.empty() && WriteFile(path, file);
}

} // namespace Engine
