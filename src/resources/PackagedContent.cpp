/*
 * Serves reads from the built-in package first and then from the opened packages in the order they
 * were opened; the first that has the path wins. Opening and closing change only the list of
 * packages, and closing also clears the world's memory of their paths.
 */
#include "resources/PackagedContent.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"

PackagedContent& PackagedContent::Instance()
{
    // The instance is never destroyed, as the resource system closes its packages at the very end.
    static PackagedContent& instance = *new PackagedContent;
    return instance;
}

void PackagedContent::OpenBuiltIn()
{
    const std::string file = Engine::Folders().BuiltInContent + "/" + BUILT_IN_FILE;
    _builtIn = Package::Open(file);
    if (!_builtIn)
        Engine::Log::Error("The built-in resources are missing or damaged: {0}", file);
}

void PackagedContent::Open(std::shared_ptr<const Package> package) { _packages.push_back(std::move(package)); }

void PackagedContent::Close(const std::shared_ptr<const Package>& package)
{
    // A package that is not open changes nothing, and without a current world there is nothing to
    // forget.
    if (std::erase(_packages, package) == 0 || !Engine::World::HasCurrent())
        return;
    for (const auto& [path, content] : package->Files())
        Engine::World::Current().Content().Forget(path);
}

void PackagedContent::LetGoOfMemory() const
{
    if (_builtIn)
        _builtIn->LetGoOfMemory();
    for (const auto& package : _packages)
        package->LetGoOfMemory();
}

std::vector<std::string> PackagedContent::BuiltInResources(std::string_view folder) const
{
    std::vector<std::string> names;
    if (_builtIn)
        for (const auto& [path, content] : _builtIn->Files())
            if (folder.empty() || (path.starts_with(folder) && path.substr(folder.size()).starts_with('/')))
                names.emplace_back(path);
    // The index is a hash map without a useful order.
    std::ranges::sort(names);
    return names;
}

std::optional<std::string> PackagedContent::Read(std::string_view path)
{
    const std::optional<std::string_view> content = Find(path);
    // The copy stays valid when the package is closed afterwards.
    return content ? std::optional(std::string(*content)) : std::nullopt;
}

std::optional<std::string_view> PackagedContent::Find(std::string_view path) const
{
    if (_builtIn)
        if (const auto content = _builtIn->Read(path))
            return content;
    for (const auto& package : _packages)
        if (const auto content = package->Read(path))
            return content;
    return std::nullopt;
}
