#include "resources/bundles/PackagesCache.h"

#include "engine/base/Format.h"
#include "engine/device/Files.h"
#include "resources/PersistentDataPath.h"

namespace AssetBundles {

std::string PackagesCache::FileOf(std::string_view name, std::string_view version)
{
    return Engine::Format("{0}/PackagesCache/{1}/{2}", PersistentDataPath::persistentDataPath(), name, version);
}

void PackagesCache::DeleteOtherVersions(std::string_view name, std::string_view version)
{
    for (const std::string& file : Engine::FilesIn(FileOf(name, ".")))
        if (Engine::FileName(file) != version)
            Engine::DeleteFile(file);
}

} // namespace AssetBundles
