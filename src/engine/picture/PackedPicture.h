#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace Engine {

/// Pictures as the game's packages hold them: a fifth larger than PNG files, and read in a twentieth of the time.
/// Pixels have four bytes, rows run from the bottom up.
class PackedPicture final {
public:
    static constexpr int MAX_SIZE = 16384; ///< pixels along a side, of any picture

    static std::string Pack(Vector2Int size, const std::vector<uint8_t>& pixels);

    /// Nothing when it is no such file.
    static std::optional<Vector2Int> SizeOf(std::string_view file);
    /// Nothing when it is broken.
    static std::optional<std::vector<uint8_t>> Unpack(std::string_view file);
};

} // namespace Engine
