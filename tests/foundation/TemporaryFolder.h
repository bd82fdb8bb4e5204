#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

/// An empty folder that is deleted after the test.
struct TemporaryFolder {
    std::string Path = (std::filesystem::temp_directory_path() / "bowling.XXXXXX").string();

    TemporaryFolder() { mkdtemp(Path.data()); }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    ~TemporaryFolder() { std::filesystem::remove_all(Path); }
};
