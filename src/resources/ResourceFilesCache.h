#pragma once

#include <string>
#include <string_view>

#include "resources/AbstractCache.h"
#include "resources/bundles/Paths.h"

/// The files of downloaded archives, each archive's in a folder named after it.
class ArchivesCache final : public AbstractCache {
public:
    using AbstractCache::AbstractCache;

    /// The folder of the cache that the game uses, which lies in the persistent folder.
    static const std::string& ROOT_PATH();

protected:
    bool OnAddData(const std::string& name, std::string_view data) override;
    void OnDelete(const std::string& name) override;

private:
    std::string GetPathForName(const std::string& name) const { return RootPath() + '/' + name; }
};

/// The game's caches by the type of what they hold. There is one, for archives, and any other type is an exception.
class ResourceFilesCache final {
public:
    static ResourceFilesCache& Instance();

    bool AddItem(const std::string& name, AssetBundles::ResourceFileType type, const std::string& hash,
                 std::string_view data);
    bool IsResourceItemCached(const std::string& name, AssetBundles::ResourceFileType type, std::string_view hash);
    void DeleteItem(const std::string& name, AssetBundles::ResourceFileType type);

private:
    ResourceFilesCache()
        : archivesCache(ArchivesCache::ROOT_PATH())
    {
    }
    ArchivesCache& CacheOf(AssetBundles::ResourceFileType type);

    ArchivesCache archivesCache;
};
