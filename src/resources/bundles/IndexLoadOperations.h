#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/device/WebRequest.h"
#include "resources/PackageRequest.h"
#include "resources/bundles/AssetBundlesManagerOperation.h"

namespace AssetBundles {

/// Loads the package that lists all others, until it comes.
class AssetBundleManifestLoadOperation final : public AssetBundlesManagerOperation {
public:
    using AssetBundlesManagerOperation::AssetBundlesManagerOperation;
    void Update() override;

private:
    std::string _address;
    std::unique_ptr<PackageRequest> _request;
    Attempts _attempts;
};

/// Loads an index of the content. Its small ".hash" file tells whether the copy in the persistent folder is still good;
/// if not, the index comes from where the content is, and is copied there.
class IndexLoadOperation : public AssetBundlesManagerOperation {
public:
    /// The path is the one below the content's folder.
    IndexLoadOperation(AssetBundlesManager& owner, std::string_view path, std::string name);
    void Update() override;

protected:
    /// An exception tells what is wrong with the text.
    virtual void Read(std::string_view text) = 0;
    virtual void OnResultLoaded() { Finish(); }

private:
    enum class StageT { DownloadHash, DownloadDisk, DownloadRemote };

    std::optional<std::string> Download(const std::string& url);
    void UpdateHash();
    void UpdateDisk();
    void UpdateRemote();

    std::string m_URL;
    std::string m_HashURL;
    std::string _copy; ///< The copy lies in the persistent folder.
    std::string _copyHash;
    StageT stage = StageT::DownloadHash;
    std::string remoteHash;
    std::optional<Engine::WebRequest> _request;
    Attempts _attempts; ///< The attempts to get both files.
};

template <class T>
class AssetFromJSONLoadOperation : public IndexLoadOperation {
public:
    using IndexLoadOperation::IndexLoadOperation;
    T Result;

protected:
    void Read(std::string_view text) override { Result = ParseIndex<T>(text); }
};

/// Loads the main index, after the two that complete it.
class AssetBundlesRuntimeInfoLoadOperation final : public AssetFromJSONLoadOperation<RuntimeAssetBundlesInfo> {
public:
    explicit AssetBundlesRuntimeInfoLoadOperation(AssetBundlesManager& owner);

protected:
    void OnResultLoaded() override;

private:
    std::shared_ptr<AssetFromJSONLoadOperation<BundleInfoIndex>> bundleInfoIndexLoadOperation;
    std::shared_ptr<AssetFromJSONLoadOperation<ArchivesInfo>> archivesInfoIndexLoadOperation;
};

/// Loads the list of what came with the application. Without such a list nothing did.
class StartupResourceFilesInfoLoadOperation final : public AssetBundlesManagerOperation {
public:
    explicit StartupResourceFilesInfoLoadOperation(AssetBundlesManager& owner);
    void Update() override;

private:
    Engine::WebRequest _request;
};

} // namespace AssetBundles
