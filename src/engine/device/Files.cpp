/*
 * Reads, writes, claims and tidies up files for the rest of the program, and reports failure
 * through return values. A write goes to a temporary file named after the target and the writing
 * process, is flushed to the disk, and then takes the target's place by a rename.
 * `RemoveUnfinished` relies on that naming to find what dead processes left behind, so the two
 * must change together. A claim is a lock on a separate file, which such renames leave alone.
 */
#include "engine/device/Files.h"

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Utf.h"

namespace Engine {

namespace fs = std::filesystem;

namespace {

/// The name of a file that is being written ends like this, after the number of the process.
constexpr std::string_view UNFINISHED = ".new";
constexpr std::string_view UTF8_MARK = "\xEF\xBB\xBF";
constexpr std::string_view UTF16_LITTLE_MARK = "\xFF\xFE";
constexpr std::string_view UTF16_BIG_MARK = "\xFE\xFF";

// With HOME=/home/user and a program called game the persistent folder is
// /home/user/.local/share/game, unless XDG_DATA_HOME names another base. The other two folders are
// relative to the working directory.
FolderPaths DefaultFolders()
{
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    const std::string base = data && *data ? data : home ? std::string(home) + "/.local/share" : "/tmp";
    return {base + "/" + program_invocation_short_name, ".", "content"};
}

// Owns an open file and closes it at the end of the scope. A copy would close the same number
// twice, so there is none.
class FileDescriptor {
public:
    FileDescriptor(const char* path, int flags, mode_t mode = 0)
        : _number(open(path, flags | O_CLOEXEC, mode))
    {
    }
    FileDescriptor(const FileDescriptor&) = delete;
    FileDescriptor& operator=(const FileDescriptor&) = delete;
    ~FileDescriptor()
    {
        if (_number >= 0)
            close(_number);
    }
    explicit operator bool() const { return _number >= 0; }
    int Number() const { return _number; }

private:
    int _number;
};

bool WriteWhole(int file, std::string_view content)
{
    // A single `write` may take just a part of the content, so the loop cuts off what was taken
    // and goes on with the rest.
    while (!content.empty()) {
        const ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno == EINTR)
            continue;
        if (written <= 0)
            return false;
        content.remove_prefix(static_cast<size_t>(written));
    }
    // The content must reach the disk before the caller renames the file over the old one.
    return fsync(file) == 0;
}

std::string FromUtf16Bytes(std::string_view bytes, bool bigEndian)
{
    std::u16string units;
    // A last byte without a partner is dropped. The bytes 41 00 in little-endian order give
    // 0x0041, the letter A.
    for (size_t i = 0; i + 1 < bytes.size(); i += 2) {
        const auto first = static_cast<unsigned char>(bytes[i]);
        const auto second = static_cast<unsigned char>(bytes[i + 1]);
        units += static_cast<char16_t>(bigEndian ? first << 8 | second : second << 8 | first);
    }
    return FromUtf16(units);
}

} // namespace

FolderPaths& Folders()
{
    static FolderPaths folders = DefaultFolders();
    return folders;
}

std::optional<std::string> ReadFile(const std::string& path)
{
    const FileDescriptor file(path.c_str(), O_RDONLY);
    if (!file)
        return std::nullopt;
    std::string content;
    // The size just saves reallocations. Files under /proc report 0 and are still read to their
    // end.
    if (struct stat status; fstat(file.Number(), &status) == 0 && status.st_size > 0)
        content.reserve(static_cast<size_t>(status.st_size));
    char block[64 * 1024];
    while (true) {
        const ssize_t length = read(file.Number(), block, sizeof block);
        if (length == 0)
            return content;
        if (length > 0)
            content.append(block, static_cast<size_t>(length));
        else if (errno != EINTR)
            return std::nullopt;
    }
}

std::optional<std::string> ReadTextFile(const std::string& path)
{
    std::optional<std::string> content = ReadFile(path);
    if (!content)
        return content;
    // The marks are tested on the raw bytes, and content without one is passed on unchanged.
    if (content->starts_with(UTF8_MARK))
        return content->substr(UTF8_MARK.size());
    if (content->starts_with(UTF16_LITTLE_MARK) || content->starts_with(UTF16_BIG_MARK))
        return FromUtf16Bytes(std::string_view(*content).substr(2), content->starts_with(UTF16_BIG_MARK));
    return content;
}

bool WriteFile(const std::string& path, std::string_view content, FileAccess access)
{
    CreateFolder(fs::path(path).parent_path().string());
    // The new file lies next to the target, since only within one disk is a rename a single step.
    const std::string temporary = Format("{0}.{1}{2}", path, getpid(), UNFINISHED);
    const mode_t mode = access == FileAccess::OwnerOnly ? 0600 : 0644;
    bool written = false;
    {
        unlink(temporary.c_str()); // A file that a crash left behind may have other rights.
        // O_EXCL refuses a file that already exists, so the mode given here is the one that
        // counts, narrowed by the process's umask. The block closes the file before the rename.
        const FileDescriptor file(temporary.c_str(), O_WRONLY | O_CREAT | O_EXCL, mode);
        written = file && WriteWhole(file.Number(), content);
    }
    if (written && rename(temporary.c_str(), path.c_str()) == 0)
        return true;
    Log::Error("Could not write the file {0}: {1}", path, std::strerror(errno));
    unlink(temporary.c_str());
    return false;
}

FileClaim::FileClaim(const std::string& path)
{
    CreateFolder(fs::path(path).parent_path().string());
    _lock = open((path + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    // LOCK_NB makes `flock` answer at once instead of waiting. Of its errors just EWOULDBLOCK
    // means that there is another holder. The lock belongs to this opening of the file, so a
    // second claim within the same process is refused too.
    _isGranted = _lock < 0 || flock(_lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

FileClaim::~FileClaim()
{
    // Closing gives up the lock. The lock file itself stays, since a newcomer could otherwise lock
    // a fresh file of that name while somebody still holds the old one.
    if (_lock >= 0)
        close(_lock);
}

std::string SetAside(const std::string& path)
{
    const std::string aside = path + ".damaged";
    // The rename replaces an earlier damaged file of the same name.
    rename(path.c_str(), aside.c_str());
    return aside;
}

bool FileExists(const std::string& path)
{
    std::error_code error;
    return fs::is_regular_file(path, error);
}

bool IsMissing(const std::string& path)
{
    // ENOTDIR means that a part of the path is no folder. Other errors, such as a lack of rights,
    // leave the question open and give false.
    return access(path.c_str(), F_OK) != 0 && (errno == ENOENT || errno == ENOTDIR);
}

void RemoveUnfinished(const std::string& folder)
{
    std::error_code error;
    for (fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, error), end;
         !error && entry != end; entry.increment(error)) {
        // In a name such as "settings.1234.new" the number of its writer is the last part but one.
        const fs::path& path = entry->path();
        const std::string writer = path.extension() == UNFINISHED ? path.stem().extension().string() : "";
        // For "settings.1234.new" the writer is ".1234", and its dot is cut off here. The minimum
        // keeps `substr` from throwing when the writer is empty.
        const auto process = ParseInt(std::string_view(writer).substr(std::min<size_t>(writer.size(), 1)));
        // Signal 0 sends nothing and just asks whether the process exists. Zero and negative
        // numbers would address process groups. EPERM means that the process lives under another
        // user, so its file stays.
        if (process && *process > 0 && kill(*process, 0) != 0 && errno == ESRCH)
            unlink(path.c_str());
    }
}

bool FolderExists(const std::string& path)
{
    std::error_code error;
    return fs::is_directory(path, error);
}

bool CreateFolder(const std::string& path)
{
    std::error_code error;
    fs::create_directories(path, error);
    // An empty path comes from a file name without a folder, and needs nothing created.
    return path.empty() || FolderExists(path);
}

bool DeleteFile(const std::string& path)
{
    std::error_code error;
    fs::remove(path, error);
    // Removing what is not there is no error, so the answer is then true as well.
    return !error;
}

bool DeleteFolder(const std::string& path)
{
    std::error_code error;
    fs::remove_all(path, error);
    return !error;
}

std::vector<std::string> FilesIn(const std::string& folder)
{
    std::vector<std::string> files;
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
        if (std::error_code unreadable; entry->is_regular_file(unreadable))
            files.push_back(entry->path().string());
    // The file system lists entries in no fixed order.
    std::sort(files.begin(), files.end());
    return files;
}

// Without a slash the search gives npos, and adding 1 wraps it to 0, so the whole path is the
// name.
std::string FileName(std::string_view path) { return std::string(path.substr(path.find_last_of('/') + 1)); }

std::string FileNameWithoutExtension(std::string_view path)
{
    const std::string name = FileName(path);
    // The folders are cut off first, so a dot in them does no harm: "a.b/c" gives "c". Just the
    // last extension goes: "x.tar.gz" gives "x.tar".
    return name.substr(0, name.find_last_of('.'));
}

} // namespace Engine
