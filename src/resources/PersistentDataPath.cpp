/*
 * Finds the folders where the game can keep files, then looks up and saves files across them. The
 * list is built once and shared by all lookups, and its order matters: a file in an earlier folder
 * hides one of the same name in a later folder. Saving therefore prefers the place where the file
 * already is and cleans up when it has to move.
 */
#include "resources/PersistentDataPath.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"

using Engine::Log;

namespace {

void CreateMissingFolder(const std::string& path)
{
    if (Engine::FolderExists(path))
        return;
    Log::Plain("creating directory: {0}", path);
    Engine::CreateFolder(path);
}

/// Gives the first of these folders that can be used, or nothing. A folder is created when the one above it exists.
std::string FirstUsable(std::initializer_list<std::string> paths)
{
    for (const std::string& path : paths) {
        // The part before the last slash is the folder above: for "/storage/sdcard0" it is
        // "/storage". If that is missing, the path is skipped without a warning.
        if (!Engine::FolderExists(path.substr(0, path.rfind('/'))))
            continue;
        CreateMissingFolder(path);
        if (PersistentDataPath::IsDirectoryWritable(path))
            return path;
        Log::Warning("persistent data path not writable: {0}", path);
    }
    return {};
}

} // namespace

const std::string& PersistentDataPath::persistentDataPath()
{
    return persistentDataPaths().empty() ? Engine::Folders().Persistent : persistentDataPaths().front();
}

const std::vector<std::string>& PersistentDataPath::persistentDataPaths()
{
    static const std::vector<std::string> paths = FindPaths();
    return paths;
}

std::vector<std::string> PersistentDataPath::FindPaths(const std::string& fileSystemRoot)
{
    std::vector<std::string> paths;
    const auto add = [&paths](const std::string& path) {
        // An empty path means that no candidate was usable. A folder found twice keeps its earlier
        // place.
        if (!path.empty() && std::ranges::find(paths, path) == paths.end())
            paths.push_back(path);
    };
    if (Engine::Device().Platform == Engine::Platform::Android && !Engine::Device().IsEditor) {
        const std::string& identifier = Engine::App().Identifier;
        // Each group gives at most one folder, so with the engine's own there are at most three.
        add(FirstUsable({fileSystemRoot + "/storage/emulated/0/Android/data/" + identifier + "/files",
                         fileSystemRoot + "/data/data/" + identifier + "/files"}));
        add(FirstUsable({fileSystemRoot + "/storage/sdcard0", fileSystemRoot + "/storage/sdcard1",
                         fileSystemRoot + "/mnt/sdcard"}));
    }
    add(Engine::Folders().Persistent);
    return paths;
}

bool PersistentDataPath::IsDirectoryWritable(const std::string& path)
{
    // The random name makes it unlikely that the trial write hits a real file.
    const std::string file = Engine::Format("{0}/{1}", path, Engine::Random::Shared().Between(0, INT32_MAX));
    // The checks run in this order and stop at the first failure. A folder where the trial file
    // can be written but not deleted counts as not writable.
    return Engine::FolderExists(path) && Engine::WriteFile(file, "") && Engine::DeleteFile(file);
}

Engine::Text PersistentDataPath::GetPersistentFile(const std::string& relativePath)
{
    for (const std::string& path : persistentDataPaths())
        if (!relativePath.empty() && Engine::FileExists(path + '/' + relativePath))
            return path + '/' + relativePath;
    return nullptr;
}

bool PersistentDataPath::SaveData(const std::string& relativePath, std::string_view data)
{
    const auto save = [data](const std::string& path) {
        CreateMissingFolder(path.substr(0, path.rfind('/')));
        const bool isSaved = Engine::WriteFile(path, data);
        if (!isSaved)
            Log::Warning("couldn't save data to: {0}", path);
        return isSaved;
    };
    const Engine::Text existing = GetPersistentFile(relativePath);
    // Writing in place leaves a single copy. If that fails, the folders are tried from the first
    // on, including the one that just failed.
    if (!existing.empty() && save(existing))
        return true;
    for (const std::string& folder : persistentDataPaths()) {
        const std::string path = folder + '/' + relativePath;
        if (!save(path))
            continue;
        // If the old file is in the first folder and only the second takes the new one, a lookup
        // would still find the old data. When the retry succeeded at the old path, the two are
        // equal and the fresh file must stay.
        if (!existing.empty() && existing != path)
            Engine::DeleteFile(existing); // The old file would hide the new one.
        return true;
    }
    Log::Warning("couldn't save data to any persistent data path");
    return false;
}
