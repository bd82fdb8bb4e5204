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

/// A texture whose pixels were made by code or read back, as a PNG file.
std::string EncodePicture(const Texture& picture);
/// False, with one line in the log, when the file cannot be written.
bool SavePicture(const Texture& picture, const std::string& path);

} // namespace Engine
