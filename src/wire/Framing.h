#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Wire {

/// Puts one written value, given in blocks, behind what `output` holds: as it is when it is short, else with each block
/// compressed: an array of an extension with the blocks' lengths and then the blocks.
void AppendFramed(std::vector<uint8_t>& output, std::span<const std::span<const uint8_t>> blocks);

/// One framed value at the start of some bytes.
struct Unframed {
    std::span<const uint8_t> Value; ///< in the bytes themselves or in the buffer
    size_t Size = 0; ///< how many of the bytes belong to it; 0 when it was not compressed
};

/// Undoes any framing that a writer may have used. Throws a `SerializationError` when it is broken.
Unframed RemoveFrame(std::span<const uint8_t> bytes, std::vector<uint8_t>& buffer);

} // namespace Wire
