#pragma once

#include <map>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "model/Members.h"
#include "resources/bundles/Indexes.h"

/// The contents of files by their paths.
using Files = std::map<std::string, std::string>;

/// Runs a step on a file. An exception then tells which file it was.
template <class Step>
auto WithFile(const std::string& path, Step step)
{
    try {
        return step();
    } catch (const std::exception& exception) {
        throw std::runtime_error(Engine::Format("{0}: {1}", path, exception.what()));
    }
}

/// The plan of a content package. It takes the files whose paths begin so, unless a package before it has them.
struct PackagePlan {
    std::string Name;
    std::vector<std::string> Holds;

    MEMBERS(MEMBER(Name), MEMBER(Holds))
};

/// The file "Packages.json", which tells what the game loads together.
struct ContentPlan {
    static constexpr const char* FILE_NAME = "Packages.json";

    Engine::Text Version;
    std::vector<PackagePlan> Packages;
    std::vector<AssetBundles::BundleBall> Groups;

    MEMBERS(MEMBER(Version), MEMBER(Packages), MEMBER(Groups))
};

/// The game's content as people write it: the folder "content". Where much is alike, lists may say it in short (see
/// local_server/Recipes.h); "Recipes" does so for whole files: [{"$repeat": .., "Path": .., "File": ..}], and "Studio"
/// for files that are in no package.
struct ContentSource {
    ContentPlan Plan;
    Files BuiltIn; ///< The built-in files by the names under which the game asks for them, without extensions.
    Files Packaged; ///< The assets by their paths, and the scenes by names such as "Scenes/Game".
    Files Studio; ///< What only tools/ItemPictures.cpp sees, by the names of its pictures.
    std::map<std::string, Files> Archives; ///< The loose files of each archive, by their paths in it.

    /// Reads the folder. Throws when a file cannot be read.
    static ContentSource Read(const std::string& folder);
};
