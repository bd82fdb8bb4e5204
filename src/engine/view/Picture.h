#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Texture;

/// Gives the pixels of a PNG file: red, green, blue and opacity, in rows from the bottom up. It gives nothing when the
/// file is broken or has another size.
std::optional<std::vector<uint8_t>> DecodePicture(std::string_view png, int width, int height);

/// Gives the pixels of a texture, wherever it has them from, or nothing when its file is broken. `Graphics::Read` gives
/// the pixels that cameras drew.
std::optional<std::vector<uint8_t>> PixelsOf(const Texture& texture);

/// Gives a texture as a PNG file, which is empty when the texture has no pixels.
std::string EncodePicture(const Texture& picture);
/// Writes a texture to a PNG file. The answer is false, with one line in the log, when the file cannot be written.
bool SavePicture(const Texture& picture, const std::string& path);

} // namespace Engine
