#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"

/// The folders that the game may write to. Phones have several, of which not all can be used; elsewhere there is one.
class PersistentDataPath final {
public:
    /// Gives the first of the folders, or the engine's own when none can be used.
    static const std::string& persistentDataPath();
    /// Gives the folders in their order. They are looked for once a run.
    static const std::vector<std::string>& persistentDataPaths();
    /// Looks for the folders anew, on a phone below this one. It creates those that are missing.
    static std::vector<std::string> FindPaths(const std::string& fileSystemRoot = "");

    /// Answers whether a file can be written there.
    static bool IsDirectoryWritable(const std::string& path);

    /// Tells where the file is. The answer is absent when no folder has it.
    static Engine::Text GetPersistentFile(const std::string& relativePath);
    /// Writes over the file where it is, or else into the first folder that takes it.
    static bool SaveData(const std::string& relativePath, std::string_view data);
};
