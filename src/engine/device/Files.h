#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// The folders of the program's files, without a slash at the end. Set them before anything is read or written.
struct FolderPaths {
    std::string Persistent; ///< Files here are kept from run to run, and can be written.
    std::string ApplicationData; ///< The folder of the installed program itself.
    std::string BuiltInContent; ///< The content that is shipped with the program, read-only.
};
FolderPaths& Folders();

enum class FileAccess { Everyone, OwnerOnly };

/// Gives the whole file as it lies on the disk, or nothing when it cannot be read.
std::optional<std::string> ReadFile(const std::string& path);
/// Gives the whole file as UTF-8: a byte-order mark is cut off, and UTF-16 behind one is converted.
std::optional<std::string> ReadTextFile(const std::string& path);
/// Writes a new file and puts it in the old one's place, so that a reader or a power cut never meets half of it.
/// Missing folders are created. The answer is false, with one line in the log, when the disk refuses.
bool WriteFile(const std::string& path, std::string_view content, FileAccess access = FileAccess::Everyone);

/// Keeps a file for one holder at a time, of all programs on this machine. The claim ends with the object, and with the
/// program, however that ends.
class FileClaim final {
public:
    explicit FileClaim(const std::string& path);
    FileClaim(const FileClaim&) = delete;
    FileClaim& operator=(const FileClaim&) = delete;
    ~FileClaim();

    /// Answers false while somebody else has the file. Where nothing can be written nobody needs to be kept away.
    bool IsGranted() const { return _isGranted; }

private:
    int _lock = -1; ///< The descriptor of a file beside the claimed one, which may be replaced meanwhile.
    bool _isGranted = true;
};

/// Moves a damaged file out of the way, so that it is kept when the next is written. Gives its new path.
std::string SetAside(const std::string& path);

bool FileExists(const std::string& path);
/// Answers true only when it is certain that there is no such file. A file that cannot be read now may be read in the
/// next run, and is not to be written over.
bool IsMissing(const std::string& path);
/// Removes unfinished files that killed programs left in a folder and those inside it, as they may hold tokens.
void RemoveUnfinished(const std::string& folder);
bool FolderExists(const std::string& path);
bool CreateFolder(const std::string& path);
/// Deletes a file. The answer is true when nothing is there afterwards.
bool DeleteFile(const std::string& path);
bool DeleteFolder(const std::string& path);
/// Gives the paths of the files directly in a folder, sorted by name. The list is empty when there is no such folder.
std::vector<std::string> FilesIn(const std::string& folder);

std::string FileName(std::string_view path);
std::string FileNameWithoutExtension(std::string_view path);

} // namespace Engine
