#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

/// Many files in one, found by their exact paths: the form of the game's content. Any thread may open and read one.
///
/// It begins with "PACKAGE1" and the number of files. Each of these is the length of its path, that of its content, its
/// path and its content. Numbers have 32 bits, the lowest first.
class Package final {
public:
    /// The answer is null when there is no such file or it is damaged. It must have the MD5 digest, unless none is
    /// given.
    static std::shared_ptr<const Package> Open(const std::string& fileName, std::string_view digest = {});
    /// Gives the bytes of a package of these files.
    static std::string Pack(const std::map<std::string, std::string>& files);

    Package(const Package&) = delete;
    Package& operator=(const Package&) = delete;
    ~Package();

    /// The content lives as long as the package.
    std::optional<std::string_view> Read(std::string_view path) const;
    /// Lets go of the memory. A content that is read again comes from the file again.
    void LetGoOfMemory() const;
    /// Gives the contents by path.
    const std::unordered_map<std::string_view, std::string_view>& Files() const { return _files; }

private:
    explicit Package(const std::string& fileName);
    bool ReadIndex();

    // The file is mapped rather than read, so what the game does not use costs no memory.
    std::string_view _bytes;
    std::unordered_map<std::string_view, std::string_view> _files;
};
