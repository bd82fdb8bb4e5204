/*
 * Maps a package file into memory, checks it and builds an index from path to content, and also
 * writes the same format. Opening compares the digest first and then walks the entries from front
 * to back. The index holds views into the mapping, not copies, so paths and contents are valid
 * only while the package lives.
 */
#include "resources/Package.h"

#include <bit>
#include <cstdint>
#include <cstring>
#include <fcntl.h>
#include <stdexcept>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/base/Log.h"
#include "foundation/utilities/MD5Helper.h"

namespace {

constexpr std::string_view MARK = "PACKAGE1";
static_assert(std::endian::native == std::endian::little, "numbers are written as they lie in memory");

void AppendNumber(std::string& bytes, size_t number)
{
    const auto value = static_cast<uint32_t>(number);
    // A number beyond 4294967295 loses its upper bits in the cast and no longer equals the
    // original.
    if (value != number)
        throw std::length_error("A file is too long for a package");
    bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

/// Takes bytes off the front. Missing ones read as nothing, and are remembered.
struct Reader {
    std::string_view Rest;
    bool IsBroken = false;

    std::string_view Take(size_t length)
    {
        IsBroken |= length > Rest.size();
        // The view is cut at the end of the data, so a wrong length can't read beyond it. With 3
        // bytes left, Take(4) gives those 3 and sets IsBroken.
        const std::string_view taken = Rest.substr(0, length);
        Rest.remove_prefix(taken.size());
        return taken;
    }
    uint32_t TakeNumber()
    {
        uint32_t number = 0;
        const std::string_view bytes = Take(sizeof number);
        std::memcpy(&number, bytes.data(), bytes.size());
        return number;
    }
};

} // namespace

Package::Package(const std::string& fileName)
{
    const int file = open(fileName.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat status{};
    // A mapping can't have length 0. For an empty or unreadable file the bytes stay empty, and
    // ReadIndex then fails at the mark.
    if (file >= 0 && fstat(file, &status) == 0 && status.st_size > 0) {
        const auto length = static_cast<size_t>(status.st_size);
        void* bytes = mmap(nullptr, length, PROT_READ, MAP_PRIVATE, file, 0);
        if (bytes != MAP_FAILED)
            _bytes = {static_cast<const char*>(bytes), length};
    }
    // The mapping stays valid after the descriptor is closed.
    if (file >= 0)
        close(file);
}

Package::~Package()
{
    if (!_bytes.empty())
        munmap(const_cast<char*>(_bytes.data()), _bytes.size());
}

std::shared_ptr<const Package> Package::Open(const std::string& fileName, std::string_view digest)
{
    // The constructor is private, so std::make_shared could not call it.
    const std::shared_ptr<Package> package(new Package(fileName));
    const bool isWhole = (digest.empty() || MD5Helper::GetMd5Hash(package->_bytes) == digest) && package->ReadIndex();
    package->LetGoOfMemory(); // Checking the whole file took as much memory as it is long.
    return isWhole ? package : nullptr;
}

bool Package::ReadIndex()
{
    Reader bytes{_bytes};
    if (bytes.Take(MARK.size()) != MARK)
        return false;
    const uint32_t count = bytes.TakeNumber();
    // Stopping at the first missing byte keeps a damaged count from running through billions of
    // empty entries.
    for (uint32_t i = 0; i < count && !bytes.IsBroken; ++i) {
        const uint32_t pathLength = bytes.TakeNumber();
        const uint32_t contentLength = bytes.TakeNumber();
        const std::string_view path = bytes.Take(pathLength);
        // When a path occurs twice, emplace keeps the first content.
        _files.emplace(path, bytes.Take(contentLength));
    }
    // Bytes left over after the last entry count as damage too.
    return !bytes.IsBroken && bytes.Rest.empty();
}

std::optional<std::string_view> Package::Read(std::string_view path) const
{
    const auto found = _files.find(path);
    return found == _files.end() ? std::nullopt : std::optional(found->second);
}

void Package::LetGoOfMemory() const
{
    // The address range stays mapped, so the views in the index remain valid.
    if (!_bytes.empty())
        madvise(const_cast<char*>(_bytes.data()), _bytes.size(), MADV_DONTNEED);
}

std::string Package::Pack(const std::map<std::string, std::string>& files)
{
    size_t size = 0;
    for (const auto& [path, content] : files)
        size += path.size() + content.size() + 2 * sizeof(uint32_t);
    std::string bytes(MARK);
    // One file "a" with the content "xyz" takes 8 bytes for the mark, 4 for the count and 8 + 1 +
    // 3 for the entry, 24 in all.
    bytes.reserve(bytes.size() + sizeof(uint32_t) + size);
    AppendNumber(bytes, files.size());
    for (const auto& [path, content] : files) {
        AppendNumber(bytes, path.size());
        AppendNumber(bytes, content.size());
        bytes += path;
        bytes += content;
    }
    return bytes;
}
