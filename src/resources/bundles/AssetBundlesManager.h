#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>

#include "resources/OperationQueue.h"
#include "resources/Package.h"
#include "resources/bundles/BundlesLoadingProgress.h"
#include "resources/bundles/Indexes.h"
#include "resources/bundles/Paths.h"

namespace AssetBundles {

class AssetBundlesManagerOperation;

/// Loads the indexes of the content, and then the groups of packages and archives that are asked for, up to ten files
/// at a time. What is loaded stays until its end.
class AssetBundlesManager final : public Engine::Object {
public:
    /// Begins to load the indexes. See `ContentAddresses` for the address.
    explicit AssetBundlesManager(std::string_view URL);
    ~AssetBundlesManager();

    const ContentAddresses& Addresses() const { return _addresses; }
    bool IsLocal() const { return _addresses.IsLocal(); }
    /// Answers whether the indexes are there.
    bool IsReady() const;
    /// Answers whether nothing is being loaded.
    bool IsIdle() const { return m_InProgressOperations.empty(); }
    const BundlesLoadingProgress& LoadingProgress() const { return _progress; }
    /// This index and the next two are null until they are loaded.
    const AssetBundleManifest* Manifest() const { return m_AssetBundleManifest ? &*m_AssetBundleManifest : nullptr; }
    const RuntimeAssetBundlesInfo* AssetBundlesInfo() const
    {
        return _assetBundlesInfo ? &*_assetBundlesInfo : nullptr;
    }
    const StartupResourceFilesInfo* StartupFilesInfo() const
    {
        return _startupFilesInfo ? &*_startupFilesInfo : nullptr;
    }

    /// Loads a group and those that it depends on, beside each other. The answer is null when there is nothing to load.
    std::shared_ptr<Client::Operation> LoadBundleBall(const std::string& bundleBallName);
    /// Answers whether the group and all that it depends on are loaded.
    bool IsBundleBallAvailable(const std::string& bundleBallName) const;
    /// Answers whether something of these is still on its way.
    bool IsBundleBallLoading(const std::string& bundleBallName) const;

    /// Answers whether a package has the asset, loaded or not.
    bool AssetExists(const std::string& assetName) const;
    /// Answers whether the asset's package is loaded. If not, an error line says what is missing.
    bool IsAssetLoaded(const std::string& assetName) const;

    /// Gives "No internet" or "Unknown error!", and below it the system's own words.
    static std::string DownloadErrorDescription(const std::string& error);
    static constexpr const char* UNKNOWN_BUNDLES_ERROR = "Unknown error!";

    // --- For its operations

    void ScheduleOperation(const std::shared_ptr<AssetBundlesManagerOperation>& operation);
    /// The answer is false when the package holds no manifest.
    bool SetManifestBundle(const Package& bundle);
    void SetAssetBundlesInfo(RuntimeAssetBundlesInfo info) { _assetBundlesInfo = std::move(info); }
    void SetStartupFilesInfo(StartupResourceFilesInfo info) { _startupFilesInfo = std::move(info); }
    void SetBundle(const std::string& name, std::shared_ptr<const Package> bundle);

    /// Gives the size in bytes, or 0 when the indexes do not know it.
    uint64_t FileSize(const std::string& itemName, ResourceFileType type) const;
    void AddItemSizeToLoad(const std::string& itemName, ResourceFileType type);
    void AddItemSizeToDownload(const std::string& itemName, ResourceFileType type);
    void ItemLoadFinished(const std::string& bundleBall, const std::string& itemName, ResourceFileType type,
                          bool isDownload);
    void SetProgress(const std::string& bundleName, SourceType source, float progress, uint64_t loadedBytes,
                     Text status);

private:
    using File = std::pair<std::string, ResourceFileType>;

    void Update();
    void OnOperationComplete(Client::Operation& operation);
    std::shared_ptr<Client::Operation> Request(const std::string& bundleBallName);
    void UpdateProgress();

    ContentAddresses _addresses;
    std::optional<AssetBundleManifest> m_AssetBundleManifest;
    std::optional<RuntimeAssetBundlesInfo> _assetBundlesInfo;
    std::optional<StartupResourceFilesInfo> _startupFilesInfo;

    /// The operations by name.
    std::unordered_map<std::string, std::shared_ptr<Client::Operation>> m_InProgressOperations;
    OperationQueue m_OperationQueue;
    std::unordered_map<std::string, std::set<File>> bundleBalls; ///< The files that each group still lacks.
    std::unordered_map<std::string, std::shared_ptr<const Package>> assetBundles;

    BundlesLoadingProgress _progress;
    uint64_t _loadedItemsSize = 0; ///< This sum and the next count whole files.
    uint64_t _downloadedItemsSize = 0;
    uint64_t _currentLoadedBytes = 0;
};

} // namespace AssetBundles
