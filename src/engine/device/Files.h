#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Where the program's files lie, without a slash at the end. Set them before anything is read or written.
struct FolderPaths {
    std::string Persistent; ///< kept from run to run, writable
    std::string ApplicationData; ///< the installed program's own
    std::string BuiltInContent; ///< content shipped with it, read-only
};
FolderPaths& Folders();

enum class FileAccess { Everyone, OwnerOnly };

/// The whole file as it lies on the disk, or nothing when it cannot be read.
std::optional<std::string> ReadFile(const std::string& path);
/// The whole file as UTF-8: a byte-order mark is cut off, UTF-16 behind one is converted.
std::optional<std::string> ReadTextFile(const std::string& path);
/// Writes a new file and puts it in the old one's place, so that a reader or a power cut never meets half of it.
/// Missing folders are created. False when the disk refuses, with one line in the log.
bool WriteFile(const std::string& path, std::string_view content, FileAccess access = FileAccess::Everyone);

/// Moves a damaged file out of the way, so that it is kept when the next is written. Gives where it lies now.
std::string SetAside(const std::string& path);

bool FileExists(const std::string& path);
/// True only when it is certain. What is there and cannot be read now may be read in the next run, and is not to be
/// written over.
bool IsMissing(const std::string& path);
/// Removes what programs that were killed left of writing files in a folder and those inside it: it may hold tokens.
void RemoveUnfinished(const std::string& folder);
bool FolderExists(const std::string& path);
bool CreateFolder(const std::string& path);
/// True when nothing is there afterwards.
bool DeleteFile(const std::string& path);
bool DeleteFolder(const std::string& path);
/// Paths of the files directly in a folder, by name; empty when there is none.
std::vector<std::string> FilesIn(const std::string& folder);

std::string FileName(std::string_view path);
std::string FileNameWithoutExtension(std::string_view path);

} // namespace Engine
