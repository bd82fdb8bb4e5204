#include "resources/bundles/ResourceChecker.h"

#include "foundation/utilities/MD5Helper.h"

std::vector<std::string> ResourceChecker::mControlFiles;

bool ResourceChecker::RefreshHash()
{
    _resourceHash = CalculateHash();
    return !_resourceHash.empty();
}

Engine::Text ResourceChecker::CalculateHash() const
{
    std::string hashes;
    for (const std::string& file : mControlFiles) {
        const std::optional<std::string> bytes = mProvider(file);
        if (!bytes)
            return nullptr;
        hashes += MD5Helper::GetMd5Hash(*bytes);
    }
    return hashes.empty() ? nullptr : Engine::Text(MD5Helper::GetMd5Hash(hashes));
}
