#pragma once

#include <cstdint>

#include "engine/base/Text.h"

namespace AssetBundles {

/// Where a file comes from. The value is also its priority: what must be downloaded begins first.
enum class SourceType : int32_t {
    Remote = 100, ///< downloaded
    Cached = 101, ///< downloaded earlier
    Startup = 102, ///< shipped with the application, while newer content is on a server
    Local = 103, ///< shipped with the application, which needs no server
};

/// For loading screens: what has been loaded since the loader last had nothing to do.
struct BundlesLoadingProgress {
    int32_t LoadedBundlesCount = 0;
    int32_t TotalBundlesCount = 0;
    uint64_t TotalLoadedBytes = 0; ///< of all that is to be loaded
    uint64_t LoadedBytes = 0;
    uint64_t DownloadedBytes = 0;
    uint64_t TotalDownloadedBytes = 0;
    Engine::Text Status; ///< none while all goes well, an error after a failed attempt, "Done" at the end
    Engine::Text CurrentBundleName;
    float CurrentBundleProgress = 0.0f;
    SourceType CurrentBundleSource{};
};

} // namespace AssetBundles
