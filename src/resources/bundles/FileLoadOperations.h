#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/device/WebRequest.h"
#include "resources/PackageRequest.h"
#include "resources/bundles/AssetBundlesManagerOperation.h"

namespace AssetBundles {

/// Loads the files of a group beside each other, and ends after them. The manager knows whether they came.
class BundleBallLoadOperation final : public AssetBundlesManagerOperation {
public:
    static constexpr int32_t PRIORITY = 50;

    BundleBallLoadOperation(AssetBundlesManager& owner, const BundleBall& ball);
    int32_t Priority() const override { return PRIORITY; }
};

/// Loads one file of a group. A download that fails is tried again until it comes. A file that came with the
/// application and cannot be read will not get better, and is given up.
class ResourceFileLoadOperation : public AssetBundlesManagerOperation {
public:
    static std::shared_ptr<ResourceFileLoadOperation> Create(AssetBundlesManager& owner, std::string resourceName,
                                                             std::string bundleBallName, ResourceFileType type);

    int32_t Priority() const override { return static_cast<int32_t>(source); }
    std::string ToString() const override;

protected:
    ResourceFileLoadOperation(AssetBundlesManager& owner, std::string resourceName, std::string bundleBallName,
                              ResourceFileType type);

    SourceType Source() const { return source; }
    void FindSource(bool forceRemote);
    bool IsOnDisk() const { return source == SourceType::Startup || source == SourceType::Local; }
    /// Gives the digest of the version that is to be loaded.
    const Text& Hash() const;
    /// Gives the address that the file comes from.
    std::string Address() const;
    /// Answers whether an attempt may begin.
    bool BeginAttempt();
    void ReportProgress(float progress, Text status = nullptr);
    void FinishLoaded();

private:
    ResourceFileType type;
    SourceType source = SourceType::Local;
    std::string bundleBallName;
    Attempts _attempts;
};

/// Loads a content package, which is then open.
class BundleLoadOperation final : public ResourceFileLoadOperation {
public:
    BundleLoadOperation(AssetBundlesManager& owner, std::string resourceName, std::string bundleBallName)
        : ResourceFileLoadOperation(owner, std::move(resourceName), std::move(bundleBallName),
                                    ResourceFileType::AssetBundle)
    {
    }
    void Update() override;

private:
    void OnFailed();

    std::unique_ptr<PackageRequest> _request;
};

/// Loads an archive. One that came with the application needs no loading, as its files lie beside it.
class ArchiveLoadOperation final : public ResourceFileLoadOperation {
public:
    ArchiveLoadOperation(AssetBundlesManager& owner, std::string resourceName, std::string bundleBallName)
        : ResourceFileLoadOperation(owner, std::move(resourceName), std::move(bundleBallName),
                                    ResourceFileType::Archive)
    {
    }
    void Update() override;

private:
    void UpdateRemote();

    std::optional<Engine::WebRequest> _request;
};

} // namespace AssetBundles
