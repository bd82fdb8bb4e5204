/*
 * Unpacks downloaded archives into folders under one root, and answers by name and hash whether a
 * version is there. Calls on ResourceFilesCache go through CacheOf, which picks the cache for the
 * type, and on to methods that ArchivesCache inherits. OnAddData and OnDelete supply the work on
 * the disk.
 */
#include "resources/ResourceFilesCache.h"

#include <filesystem>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/device/Files.h"
#include "foundation/utilities/Zipper.h"
#include "resources/PersistentDataPath.h"

using AssetBundles::ResourceFileType;

const std::string& ArchivesCache::ROOT_PATH()
{
    static const std::string path = PersistentDataPath::persistentDataPath() + "/ArchivesCache";
    return path;
}

bool ArchivesCache::OnAddData(const std::string& name, std::string_view data)
{
    // The version before it stays until this one is whole. The next download makes room by clearing what a failure
    // leaves here.
    const std::string unpacked = RootPath() + "/.unpacked";
    Engine::CreateFolder(unpacked);
    Shared::Utilities::Zipper::Decompress(data, unpacked);
    // The old folder has to go before the rename, which cannot replace a folder that still holds
    // files.
    Delete(name);
    Engine::CreateFolder(GetPathForName(name)); // The folders above it are created as well.
    // Both paths lie under RootPath, so the folder is moved as a whole and its files are not
    // copied one by one.
    std::filesystem::rename(unpacked, GetPathForName(name));
    return true;
}

void ArchivesCache::OnDelete(const std::string& name)
{
    if (!Engine::DeleteFolder(GetPathForName(name)))
        throw std::runtime_error("its folder could not be deleted");
}

ResourceFilesCache& ResourceFilesCache::Instance()
{
    static ResourceFilesCache instance;
    return instance;
}

ArchivesCache& ResourceFilesCache::CacheOf(ResourceFileType type)
{
    // A wrong type is stopped here for adding, asking and deleting alike.
    if (type != ResourceFileType::Archive)
        throw std::invalid_argument(Engine::Format("{0} type is not supported", type));
    return archivesCache;
}

bool ResourceFilesCache::AddItem(const std::string& name, ResourceFileType type, const std::string& hash,
                                 std::string_view data)
{
    return CacheOf(type).Add(name, hash, data);
}

bool ResourceFilesCache::IsResourceItemCached(const std::string& name, ResourceFileType type, std::string_view hash)
{
    return CacheOf(type).IsVersionCached(name, hash);
}

void ResourceFilesCache::DeleteItem(const std::string& name, ResourceFileType type) { CacheOf(type).Delete(name); }
