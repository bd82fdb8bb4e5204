#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace Engine {

/// The format of pictures in the game's packages: a fifth larger than PNG files, and read in a twentieth of the time.
/// Pixels have four bytes, and rows run from the bottom up.
class PackedPicture final {
public:
    static constexpr int MAX_SIZE = 16384; ///< No picture has more pixels along a side.

    static std::string Pack(Vector2Int size, const std::vector<uint8_t>& pixels);

    /// Gives the picture's size, or nothing when the file is no packed picture.
    static std::optional<Vector2Int> SizeOf(std::string_view file);
    /// Gives the pixels, or nothing when the file is broken.
    static std::optional<std::vector<uint8_t>> Unpack(std::string_view file);
};

} // namespace Engine
