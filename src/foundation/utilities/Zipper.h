#pragma once

#include <string>
#include <string_view>

namespace Shared::Utilities {

/// Reads and writes standard zip archives. Whatever cannot be read or written is an exception.
class Zipper final {
public:
    /// Packs everything in the folder, with its folders.
    static void Compress(const std::string& folderToCompress, const std::string& archiveName);

    /// Puts an archive's files in place of all that the folder holds. The folder must exist. A damaged archive, or one
    /// with a name that leads out of the folder, is refused before anything is touched.
    static void Decompress(std::string_view zip, const std::string& folderPath);
};

} // namespace Shared::Utilities
