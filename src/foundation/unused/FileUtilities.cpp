#include "foundation/unused/FileUtilities.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>
#include <system_error>

#include <fnmatch.h>
#include <openssl/evp.h>

#include "engine/base/Log.h"
#include "engine/device/Files.h"
#include "foundation/Logger.h"
#include "foundation/utilities/MD5Helper.h"

namespace fs = std::filesystem;

namespace {

constexpr std::string_view ASSETS = "Assets";

bool IsSeparator(char letter) { return letter == '/' || letter == '\\'; }

/// Gives the contents that were read, or throws the caller's exception.
std::string Expect(std::optional<std::string> content, const std::string& path)
{
    if (!content)
        throw fs::filesystem_error("Could not read file", path, std::make_error_code(std::errc::io_error));
    return std::move(*content);
}

} // namespace

std::string FileUtilities::CombinePathes(std::string_view path1, std::string_view path2)
{
    if (path1.empty())
        throw std::invalid_argument("The first path is empty");
    std::string path(path1);
    if (path.back() == '\\')
        path.back() = '/';
    if (path.back() != '/')
        path += '/';
    return path.append(path2);
}

std::string FileUtilities::GetFullPathToPersistentStorage(std::string_view fileName)
{
    return CombinePathes(Engine::Folders().Persistent, fileName);
}

std::string FileUtilities::GetFullPathToGameObjectsDataStorage(std::string_view fileName)
{
    return Engine::Folders().ApplicationData + "/" + std::string(fileName);
}

bool FileUtilities::IsDirectoryExist(const std::string& path) { return Engine::FolderExists(path); }

bool FileUtilities::IsFileExist(const std::string& path, const std::string& fileName)
{
    return IsFileExist((fs::path(path) / fileName).string());
}

bool FileUtilities::IsFileExist(const std::string& fullPath) { return Engine::FileExists(fullPath); }

std::vector<std::string> FileUtilities::GetAllFileNamesFromDirectory(const std::string& path,
                                                                     const std::string& fileExtension)
{
    // By old custom this pattern means every file, also one without a dot.
    const std::string pattern = fileExtension == "*.*" ? "*" : fileExtension;
    std::vector<std::string> names;
    for (const fs::directory_entry& entry : fs::directory_iterator(path)) {
        const std::string name = entry.path().filename().string();
        if (entry.is_regular_file() && fnmatch(pattern.c_str(), name.c_str(), FNM_NOESCAPE) == 0)
            names.push_back(name);
    }
    return names;
}

std::vector<std::string> FileUtilities::GetAllFileNamesFromDirectory(const std::string& path)
{
    return GetAllFileNamesStartWithPattern(path, "*.*");
}

std::vector<std::string> FileUtilities::GetAllFileNamesStartWithPattern(const std::string& directory,
                                                                        const std::string& pattern)
{
    return IsDirectoryExist(directory) ? GetAllFileNamesFromDirectory(directory, pattern) : std::vector<std::string>();
}

void FileUtilities::CopyAllFilesFromDirectories(const std::string& sourcePath, const std::string& targetPath)
{
    fs::create_directories(targetPath);
    Debugging::Logger::Log({}, sourcePath + " " + targetPath);
    if (!IsDirectoryExist(sourcePath)) {
        Debugging::Logger::Log({}, "Source path does not exist!");
        return;
    }
    for (const std::string& name : GetAllFileNamesFromDirectory(sourcePath))
        fs::copy_file(fs::path(sourcePath) / name, fs::path(targetPath) / name, fs::copy_options::overwrite_existing);
}

void FileUtilities::CreateDirectory(const std::string& path)
{
    fs::path folder;
    for (const fs::path& part : fs::path(path)) {
        folder /= part;
        if (part.empty() || fs::exists(folder))
            continue;
        Engine::Log::Plain("Creating directory {0}", folder.string());
        fs::create_directory(folder);
    }
}

std::string FileUtilities::ConvertPathToResourceRelated(std::string_view path)
{
    constexpr std::string_view RESOURCES = "Resources";
    const size_t from = path.find(RESOURCES) + RESOURCES.size() + 1;
    const size_t dot = path.rfind('.');
    const bool isRelated =
        path.find(RESOURCES) != std::string_view::npos && dot != std::string_view::npos && dot > from;
    return std::string(isRelated ? path.substr(from, dot - from) : path);
}

std::vector<std::string> FileUtilities::GetFileNamesWithoutMetaFiles(const std::vector<std::string>& fileNames)
{
    std::vector<std::string> names = fileNames;
    std::erase_if(names, [](const std::string& name) { return name.substr(name.rfind('.') + 1) == "meta"; });
    return names;
}

std::string FileUtilities::RemoveExtension(std::string_view fileName)
{
    return Engine::FileNameWithoutExtension(fileName);
}

std::string FileUtilities::GetInnerPath(std::string_view path, std::string_view targetFolder)
{
    if (!path.starts_with(targetFolder))
        throw std::invalid_argument(Engine::Format("Path {0} doesn't belong to folder {1}", path, targetFolder));
    std::string_view inner = path.substr(targetFolder.size());
    if (!inner.empty() && IsSeparator(inner.front()))
        inner.remove_prefix(1);
    return std::string(inner);
}

std::string FileUtilities::ComputeHash(const std::string& path)
{
    return MD5Helper::GetMd5Hash(Expect(Engine::ReadFile(path), path));
}

int64_t FileUtilities::GetFileSize(const std::string& path)
{
    std::error_code error;
    const auto size = fs::file_size(path, error);
    return error ? -1 : static_cast<int64_t>(size);
}

std::optional<std::array<uint8_t, 32>> FileUtilities::GetFileSha256(const std::string& path)
{
    if (!IsFileExist(path))
        return std::nullopt;
    const std::string content = Expect(Engine::ReadFile(path), path);
    std::array<uint8_t, 32> digest{};
    EVP_Digest(content.data(), content.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
    return digest;
}

const std::string& FileUtilities::AssetsRoot::Value()
{
    static const std::string value = [] {
        std::string folder = Engine::Folders().ApplicationData;
        if (folder.ends_with(ASSETS))
            folder.resize(folder.size() - ASSETS.size());
        else
            Engine::Log::Error("Unexpected dataPath ending: {0}", folder);
        return folder;
    }();
    return value;
}

std::string FileUtilities::AssetsRoot::StripAssets(std::string_view path)
{
    return std::string(path.starts_with(ASSETS) ? path.substr(std::min(ASSETS.size() + 1, path.size())) : path);
}

void FileUtilities::AssetsRoot::StripAssets(std::vector<std::string>& paths)
{
    for (std::string& path : paths)
        path = StripAssets(path);
}

bool Utilities::DataWriter::WriteTextInFile(std::string_view data, const std::string& path)
{
    if (!Engine::WriteFile(path, data))
        throw fs::filesystem_error("Could not write file", path, std::make_error_code(std::errc::io_error));
    Engine::Log::Plain("data has been written to {0}", path);
    return true;
}

std::string Utilities::DataWriter::ReadTextFromFile(const std::string& path)
{
    return Expect(Engine::ReadTextFile(path), path);
}
