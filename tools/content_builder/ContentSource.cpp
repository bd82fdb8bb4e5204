#include "tools/content_builder/ContentSource.h"

#include <filesystem>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/device/Files.h"
#include "local_server/Recipes.h"
#include "resources/bundles/JsonRecords.h"

namespace fs = std::filesystem;
using AssetBundles::Json;

namespace {

std::string ReadOrThrow(const std::string& path)
{
    std::optional<std::string> file = Engine::ReadFile(path);
    if (!file)
        throw std::runtime_error(Engine::Format("Could not read {0}", path));
    return std::move(*file);
}

/// Reads a file as the game reads it, without shortenings.
std::string ReadExpanded(const std::string& path)
{
    std::string file = ReadOrThrow(path);
    return WithFile(path, [&] { return LocalServer::ExpandText(std::move(file)); });
}

Files ReadFolder(const fs::path& folder)
{
    Files files;
    if (fs::exists(folder))
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file())
                files[fs::relative(entry.path(), folder).generic_string()] = ReadExpanded(entry.path().string());
    return files;
}

/// Writes out the files that the lists of a folder describe.
Files ReadRecipes(const std::string& folder)
{
    Files files;
    for (const auto& [name, recipes] : ReadFolder(folder))
        WithFile(folder + "/" + name, [&files, &recipes = recipes] {
            for (const Json& recipe : Json::parse(recipes))
                files.try_emplace(recipe.at("Path"), recipe.at("File").dump());
        });
    return files;
}

/// Gives the name by which the game asks for a file.
std::string WithoutExtension(const std::string& path) { return fs::path(path).replace_extension().generic_string(); }

} // namespace

ContentSource ContentSource::Read(const std::string& folder)
{
    ContentSource source;
    const std::string plan = folder + '/' + ContentPlan::FILE_NAME;
    source.Plan = WithFile(plan, [&, text = ReadExpanded(plan)] { return AssetBundles::FromJson<ContentPlan>(text); });
    for (auto& [path, file] : ReadFolder(folder + "/BuiltIn"))
        source.BuiltIn[WithoutExtension(path)] = std::move(file);
    for (auto& [path, file] : ReadFolder(folder + "/Scenes"))
        source.Packaged["Scenes/" + WithoutExtension(path)] = std::move(file);
    for (auto& [path, file] : ReadFolder(folder + "/Assets"))
        source.Packaged["Assets/" + path] = std::move(file);
    for (auto& [path, file] : ReadRecipes(folder + "/Recipes")) {
        const bool isPackaged = path.starts_with("Assets/") || path.starts_with("Scenes/");
        // A file written by hand wins over a recipe of the same path.
        (isPackaged ? source.Packaged : source.BuiltIn).try_emplace(path, std::move(file));
    }
    source.Studio = ReadRecipes(folder + "/Studio");
    for (auto& [path, file] : ReadFolder(folder + "/Archives")) {
        const size_t slash = path.find('/');
        if (slash == std::string::npos)
            throw std::runtime_error(Engine::Format("{0} lies in no archive's folder", path));
        source.Archives[path.substr(0, slash)][path.substr(slash + 1)] = std::move(file);
    }
    return source;
}
