#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Text.h"

/// Makes one digest over the files that must not be tampered with.
class ResourceChecker final {
public:
    /// Gives the bytes of a file, or none.
    using ContentProvider = std::function<std::optional<std::string>(const std::string& resourceName)>;

    /// The names of the files, in order. This game watches none.
    static std::vector<std::string> mControlFiles;

    explicit ResourceChecker(ContentProvider provider)
        : mProvider(std::move(provider))
    {
    }

    /// Answers whether there is a digest now.
    bool RefreshHash();
    /// There is none before the first refresh, and when a file was missing.
    const Engine::Text& ResourceHash() const { return _resourceHash; }

private:
    Engine::Text CalculateHash() const;

    ContentProvider mProvider;
    Engine::Text _resourceHash;
};
