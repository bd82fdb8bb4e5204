#pragma once

#include <cstdint>

#include "engine/base/Text.h"

namespace AssetBundles {

/// The source of a file. The value is also its priority: what must be downloaded begins first.
enum class SourceType : int32_t {
    Remote = 100, ///< The file is downloaded.
    Cached = 101, ///< The file was downloaded earlier.
    Startup = 102, ///< The file was shipped with the application, while newer content is on a server.
    Local = 103, ///< The file was shipped with the application, which needs no server.
};

/// Tells loading screens what has been loaded since the loader last had nothing to do.
struct BundlesLoadingProgress {
    int32_t LoadedBundlesCount = 0;
    int32_t TotalBundlesCount = 0;
    uint64_t TotalLoadedBytes = 0; ///< The bytes that are loaded, of all that is to be loaded.
    uint64_t LoadedBytes = 0;
    uint64_t DownloadedBytes = 0;
    uint64_t TotalDownloadedBytes = 0;
    /// The text is absent while all goes well, an error after a failed attempt, and "Done" at the end.
    Engine::Text Status;
    Engine::Text CurrentBundleName;
    float CurrentBundleProgress = 0.0f;
    SourceType CurrentBundleSource{};
};

} // namespace AssetBundles
