#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Wire {

/// Puts one written value, given in blocks, behind what `output` holds. A short value stays as it is. A longer one is
/// compressed block by block, and becomes an array: an extension with the blocks' lengths, and then the blocks.
void AppendFramed(std::vector<uint8_t>& output, std::span<const std::span<const uint8_t>> blocks);

/// One framed value that stands at the start of some bytes.
struct Unframed {
    std::span<const uint8_t> Value; ///< The value lies in the bytes themselves or in the buffer.
    /// The number of bytes that the value took before its frame was removed; 0 means that it was not compressed.
    size_t Size = 0;
};

/// Undoes any framing that a writer may have used. Throws a `SerializationError` when it is broken.
Unframed RemoveFrame(std::span<const uint8_t> bytes, std::vector<uint8_t>& buffer);

} // namespace Wire
