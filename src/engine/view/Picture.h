#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Texture;

/// The pixels of a PNG file: red, green, blue and opacity, rows from the bottom up. Nothing when it is broken or has
/// another size.
std::optional<std::vector<uint8_t>> DecodePicture(std::string_view png, int width, int height);

/// The pixels of a texture, wherever it has them from; nothing when its file is broken. For what cameras drew, see
/// `Graphics::Read`.
std::optional<std::vector<uint8_t>> PixelsOf(const Texture& texture);

/// A texture as a PNG file; empty when it has no pixels.
std::string EncodePicture(const Texture& picture);
/// False, with one line in the log, when the file cannot be written.
bool SavePicture(const Texture& picture, const std::string& path);

} // namespace Engine
