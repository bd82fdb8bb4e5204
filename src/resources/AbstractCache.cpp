/*
 * Stores data in a folder, each item with a hash file that marks which version is there. Add
 * checks the data against the expected MD5 digest, lets the derived class store them and writes
 * the hash last; Delete goes the other way round. IsVersionCached can therefore go by the hash
 * file alone and does not read the data again.
 */
#include "resources/AbstractCache.h"

#include <exception>
#include <stdexcept>

#include "engine/base/TypeName.h"
#include "engine/device/Files.h"
#include "foundation/Logger.h"
#include "foundation/utilities/MD5Helper.h"
#include "resources/bundles/Paths.h"

AbstractCache::AbstractCache(std::string rootPath)
    : _rootPath(std::move(rootPath))
{
    Engine::CreateFolder(_rootPath);
}

void AbstractCache::Clear() { Engine::DeleteFolder(_rootPath); }

bool AbstractCache::CheckName(const std::string& name) const
{
    const bool isSafe = AssetBundles::Paths::StaysInFolder(name);
    if (!isSafe)
        Logger::Global().LogError("{0}({1}): \"{2}\" is no name of a file", Engine::TypeNameOf(*this), _rootPath, name);
    return isSafe;
}

bool AbstractCache::IsVersionCached(const std::string& name, std::string_view hash) const
{
    // An empty hash is turned down first, as it would equal a hash file that reads as empty. The
    // name is checked before a path is made from it.
    return !hash.empty() && CheckName(name) && Engine::ReadFile(GetHashPath(name)) == hash;
}

bool AbstractCache::Add(const std::string& name, const std::string& hash, std::string_view data)
{
    if (!CheckName(name))
        return false;
    const std::string dataHash = MD5Helper::GetMd5Hash(data);
    // The texts are compared as they are, so `hash` must be written just as GetMd5Hash writes it.
    if (dataHash != hash) {
        Logger::Global().LogError("Cache: data {0} is corrupt. It's hash {1}. Hash in RuntimeAssetBundlesInfo {2}",
                                  name, dataHash, hash);
        return false;
    }
    try {
        // The hash comes last: it vouches for the data.
        if (!OnAddData(name, data))
            return false;
        if (!Engine::WriteFile(GetHashPath(name), hash))
            throw std::runtime_error("its hash could not be written");
        return true;
    } catch (const std::exception& exception) {
        Logger::Global().LogError("{0}({1}): exception during add {2} - {3}", Engine::TypeNameOf(*this), _rootPath,
                                  name, exception.what());
        return false;
    }
}

void AbstractCache::Delete(const std::string& name)
{
    if (!CheckName(name))
        return;
    try {
        // The hash goes first: it must not vouch for what is half deleted.
        if (Engine::FileExists(GetHashPath(name))) {
            Logger::Global().LogInfo("{0}({1}): delete {2}", Engine::TypeNameOf(*this), _rootPath, name);
            // If the hash stays, the throw skips OnDelete, so the data stay with it.
            if (!Engine::DeleteFile(GetHashPath(name)))
                throw std::runtime_error("its hash could not be deleted");
        }
        // Also runs when there was no hash file, so data left without one can be removed too.
        OnDelete(name);
    } catch (const std::exception& exception) {
        Logger::Global().LogError("{0}({1}): exception during delete {2} - {3}", Engine::TypeNameOf(*this), _rootPath,
                                  name, exception.what());
    }
}
