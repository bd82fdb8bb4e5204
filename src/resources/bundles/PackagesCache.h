#pragma once

#include <string>
#include <string_view>

namespace AssetBundles {

/// The folder of downloaded packages, with one file for each version. A version is named by its digest.
class PackagesCache final {
public:
    static std::string FileOf(std::string_view name, std::string_view version);
    static void DeleteOtherVersions(std::string_view name, std::string_view version);
};

} // namespace AssetBundles
