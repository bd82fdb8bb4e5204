#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Paths and files for developers' tools. What the file system refuses reaches the caller as its exception.
class FileUtilities final {
public:
    static std::string CombinePathes(std::string_view path1, std::string_view path2);
    static std::string GetFullPathToPersistentStorage(std::string_view fileName);
    static std::string GetFullPathToGameObjectsDataStorage(std::string_view fileName);

    static bool IsDirectoryExist(const std::string& path);
    static bool IsFileExist(const std::string& path, const std::string& fileName);
    static bool IsFileExist(const std::string& fullPath);
    /// Gives the names, without their folder, of the files directly in it that match a pattern such as "*.xml".
    static std::vector<std::string> GetAllFileNamesFromDirectory(const std::string& path,
                                                                 const std::string& fileExtension);
    /// Gives the names of all files directly in the folder, and none when there is no such folder.
    static std::vector<std::string> GetAllFileNamesFromDirectory(const std::string& path);
    static std::vector<std::string> GetAllFileNamesStartWithPattern(const std::string& directory,
                                                                    const std::string& pattern);

    /// Copies the files directly in the source over those in the target.
    static void CopyAllFilesFromDirectories(const std::string& sourcePath, const std::string& targetPath);
    static void CreateDirectory(const std::string& path);

    /// Turns "…/Resources/Sounds/Hit.wav" into "Sounds/Hit". A path of another kind comes back as it is.
    static std::string ConvertPathToResourceRelated(std::string_view path);
    static std::vector<std::string> GetFileNamesWithoutMetaFiles(const std::vector<std::string>& fileNames);
    static std::string RemoveExtension(std::string_view fileName);
    /// Gives the path as seen from a folder that it lies in. Any other path is an error.
    static std::string GetInnerPath(std::string_view path, std::string_view targetFolder);

    /// Gives the MD5 digest of the whole file.
    static std::string ComputeHash(const std::string& path);
    /// The answer is -1 when there is no such file.
    static int64_t GetFileSize(const std::string& path);
    static std::optional<std::array<uint8_t, 32>> GetFileSha256(const std::string& path);

    /// Finds the folder that holds the project's "Assets".
    class AssetsRoot final {
    public:
        static const std::string& Value();
        static std::string StripAssets(std::string_view path);
        static void StripAssets(std::vector<std::string>& paths);
    };
};

namespace Utilities {

class DataWriter final {
public:
    static bool WriteTextInFile(std::string_view data, const std::string& path);
    static std::string ReadTextFromFile(const std::string& path);
};

} // namespace Utilities
