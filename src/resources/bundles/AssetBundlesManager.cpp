/*
 * Loads the indexes of the content and then groups of files on request, and keeps count of what is
 * there. The manifest comes first, and SetManifestBundle schedules the indexes that follow it.
 * Request notes the files a group lacks in bundleBalls and schedules an operation;
 * ItemLoadFinished strikes them off, and an empty set makes the group available. ScheduleOperation
 * starts Update with the first piece of work, and Update stops itself when the queue is empty. The
 * operations report back through the public setters, which also feed the progress figures.
 */
#include "resources/bundles/AssetBundlesManager.h"

#include <algorithm>
#include <exception>

#include "engine/device/Device.h"
#include "foundation/Director.h"
#include "foundation/Logger.h"
#include "resources/PackagedContent.h"
#include "resources/bundles/FileLoadOperations.h"
#include "resources/bundles/IndexLoadOperations.h"

namespace AssetBundles {

AssetBundlesManager::AssetBundlesManager(std::string_view URL)
    : _addresses(URL)
    , m_OperationQueue("AssetBundlesManager", /*debug=*/true)
{
    m_OperationQueue.MaxConcurrentOperations = 10;
    ScheduleOperation(std::make_shared<AssetBundleManifestLoadOperation>(*this, Paths::GetPlatformName()));
}

AssetBundlesManager::~AssetBundlesManager()
{
    // SetBundle opened each package in this map once, so each is closed once here.
    for (const auto& [name, bundle] : assetBundles)
        PackagedContent::Instance().Close(bundle);
}

bool AssetBundlesManager::IsReady() const
{
    // The startup files index is scheduled only for content that is not local. Local content must
    // not wait for it, or it would never be ready.
    return m_AssetBundleManifest && _assetBundlesInfo && (IsLocal() || _startupFilesInfo);
}

bool AssetBundlesManager::SetManifestBundle(const Package& bundle)
{
    const std::optional<std::string_view> manifest = bundle.Read(AssetBundleManifest::ASSET_NAME);
    try {
        // The throw sends a missing manifest the same way as an unreadable one: a line in the log
        // and the answer false, with no further index scheduled here.
        if (!manifest)
            throw std::runtime_error("it is not in its package");
        m_AssetBundleManifest = ParseIndex<AssetBundleManifest>(*manifest);
    } catch (const std::exception& exception) {
        Logger::Global().LogError("The manifest cannot be read: {0}", exception.what());
        return false;
    }
    ScheduleOperation(std::make_shared<AssetBundlesRuntimeInfoLoadOperation>(*this));
    if (!IsLocal())
        ScheduleOperation(std::make_shared<StartupResourceFilesInfoLoadOperation>(*this));
    return true;
}

// --- Operations

void AssetBundlesManager::ScheduleOperation(const std::shared_ptr<AssetBundlesManagerOperation>& operation)
{
    operation->OnComplete.Add({*this, &AssetBundlesManager::OnOperationComplete});
    // An operation of the same name loses its place in the map but stays in the queue.
    // OnOperationComplete allows for that.
    m_InProgressOperations[operation->Name()] = operation;
    m_OperationQueue.AddOperation(operation);
    // A size of 1 means that this is the only work in progress, so Update has to be started.
    if (m_InProgressOperations.size() == 1)
        Director::Instance().GlobalScheduler().ScheduleUpdate({*this, &AssetBundlesManager::Update}, 0.0f);
}

void AssetBundlesManager::OnOperationComplete(Client::Operation& operation)
{
    // A group and a file may share a name.
    const auto found = m_InProgressOperations.find(operation.Name());
    // The name alone is not enough. If a file "ui" has taken the entry of a group "ui", the
    // group's completion must leave the file's entry alone.
    if (found != m_InProgressOperations.end() && found->second.get() == &operation)
        m_InProgressOperations.erase(found);
}

void AssetBundlesManager::Update()
{
    // An exception is logged and goes no further, so Update stays scheduled and the queue gets its
    // next turn.
    try {
        m_OperationQueue.Update();
    } catch (const std::exception& exception) {
        Logger::Global().LogError("AssetBundlesManager.Update Exception {0}", exception.what());
    }
    if (m_OperationQueue.Count() != 0)
        return;
    Director::Instance().GlobalScheduler().Unschedule({*this, &AssetBundlesManager::Update});
    // The sums cover one run of work, from the first operation until the queue is empty, so the
    // next run counts from zero.
    _progress.LoadedBundlesCount = _progress.TotalBundlesCount = 0;
    _progress.TotalLoadedBytes = _progress.TotalDownloadedBytes = 0;
    _loadedItemsSize = _downloadedItemsSize = 0;
    _progress.Status = "Done";
    UpdateProgress();
}

// --- Groups

std::shared_ptr<Client::Operation> AssetBundlesManager::LoadBundleBall(const std::string& bundleBallName)
{
    if (IsReady())
        return Request(bundleBallName);
    Logger::Global().LogError("AssetBundleManager is not ready yet");
    return nullptr;
}

std::shared_ptr<Client::Operation> AssetBundlesManager::Request(const std::string& bundleBallName)
{
    // An empty set means that all the group's files are there. A group whose earlier load left
    // files lacking passes this check and, once no longer in progress, is requested again with its
    // full list.
    if (const auto lacking = bundleBalls.find(bundleBallName); lacking != bundleBalls.end() && lacking->second.empty())
        return nullptr;
    // Whoever asks for a group that is on its way shares the operation already running.
    if (const auto found = m_InProgressOperations.find(bundleBallName); found != m_InProgressOperations.end())
        return std::dynamic_pointer_cast<BundleBallLoadOperation>(found->second);

    const BundleBall& ball = _assetBundlesInfo->BallsIndex.BallByName(bundleBallName);
    // A group enters the maps only after this loop, so the index must not hold a circle of
    // dependencies. Their operations are not handed to the caller; IsBundleBallAvailable tells
    // whether they are done too.
    for (const std::string& dependency : ball.Dependencies)
        Request(dependency);
    // The index answers an unknown name with a ball that has no name.
    if (ball.Name.empty()) {
        Logger::Global().LogError("There is no ball named {0} Critical error", bundleBallName);
        return nullptr;
    }
    const auto files = ball.Files();
    // The set is filled before the operation is scheduled, because ItemLoadFinished removes files
    // from it. A group without files of its own is complete from here on.
    bundleBalls[bundleBallName] = {files.begin(), files.end()};
    const auto operation = std::make_shared<BundleBallLoadOperation>(*this, ball);
    ScheduleOperation(operation);
    return operation;
}

bool AssetBundlesManager::IsBundleBallAvailable(const std::string& bundleBallName) const
{
    if (!IsReady())
        return false;
    const auto lacking = bundleBalls.find(bundleBallName);
    // A group that was never requested has no entry and is not available, even if other groups
    // have brought all its files.
    return lacking != bundleBalls.end() && lacking->second.empty()
        && std::ranges::all_of(_assetBundlesInfo->BallsIndex.BallByName(bundleBallName).Dependencies,
                               [this](const std::string& name) { return IsBundleBallAvailable(name); });
}

bool AssetBundlesManager::IsBundleBallLoading(const std::string& bundleBallName) const
{
    // Dependencies count as well, so a group with its own files loaded is still on its way while
    // one of them is. The index may be asked for before it is there, hence the check.
    return m_InProgressOperations.contains(bundleBallName)
        || (_assetBundlesInfo
            && std::ranges::any_of(_assetBundlesInfo->BallsIndex.BallByName(bundleBallName).Dependencies,
                                   [this](const std::string& name) { return IsBundleBallLoading(name); }));
}

void AssetBundlesManager::SetBundle(const std::string& name, std::shared_ptr<const Package> bundle)
{
    // Another group may have brought the package already, and things of it may be in use.
    if (const auto [added, isNew] = assetBundles.try_emplace(name, std::move(bundle)); isNew)
        PackagedContent::Instance().Open(added->second);
}

// --- Assets

bool AssetBundlesManager::AssetExists(const std::string& assetName) const
{
    return _assetBundlesInfo && !_assetBundlesInfo->Index.AssetBundleContainingAsset(assetName).IsAbsent();
}

bool AssetBundlesManager::IsAssetLoaded(const std::string& assetName) const
{
    // The two failures get different lines: the asset is in no package at all, or its package has
    // not been loaded.
    if (!AssetExists(assetName)) {
        Logger::Global().LogError("ResourceManager.LoadAsset: asset at {0} is not in any bundle", assetName);
        return false;
    }
    const std::string& bundle = _assetBundlesInfo->Index.AssetBundleContainingAsset(assetName);
    if (assetBundles.contains(bundle))
        return true;
    Logger::Global().LogError("Can't load asset {0} because asset bundle {1} is not in memory ", assetName, bundle);
    return false;
}

// --- Progress

uint64_t AssetBundlesManager::FileSize(const std::string& itemName, ResourceFileType type) const
{
    return _assetBundlesInfo ? _assetBundlesInfo->GetFileSize(itemName, type) : 0;
}

void AssetBundlesManager::AddItemSizeToLoad(const std::string& itemName, ResourceFileType type)
{
    // The count rises even when the size is unknown and adds 0 bytes.
    ++_progress.TotalBundlesCount;
    _progress.TotalLoadedBytes += FileSize(itemName, type);
}

void AssetBundlesManager::AddItemSizeToDownload(const std::string& itemName, ResourceFileType type)
{
    _progress.TotalDownloadedBytes += FileSize(itemName, type);
}

void AssetBundlesManager::ItemLoadFinished(const std::string& bundleBall, const std::string& itemName,
                                           ResourceFileType type, bool isDownload)
{
    // Removing the last file makes the group available, provided that its dependencies are.
    bundleBalls[bundleBall].erase({itemName, type});
    ++_progress.LoadedBundlesCount;
    _loadedItemsSize += FileSize(itemName, type);
    // A download counts in both sums: a file of 500 bytes adds 500 to each, while one from the
    // disk adds only to the loaded sum.
    if (isDownload)
        _downloadedItemsSize += FileSize(itemName, type);
}

void AssetBundlesManager::SetProgress(const std::string& bundleName, SourceType source, float progress,
                                      uint64_t loadedBytes, Text status)
{
    _progress.CurrentBundleName = bundleName;
    _progress.CurrentBundleSource = source;
    _progress.CurrentBundleProgress = progress;
    _progress.Status = std::move(status);
    // The value is replaced, not added. With several files under way it belongs to the one that
    // reported last, and the others enter the sums when they finish.
    _currentLoadedBytes = loadedBytes;
    UpdateProgress();
}

void AssetBundlesManager::UpdateProgress()
{
    // With 30 bytes of finished files, 10 of them downloaded, and 5 of the current file, a remote
    // source gives 35 loaded and 15 downloaded; any other gives 35 and 10.
    const bool isDownload = _progress.CurrentBundleSource == SourceType::Remote;
    _progress.LoadedBytes = _loadedItemsSize + _currentLoadedBytes;
    _progress.DownloadedBytes = _downloadedItemsSize + (isDownload ? _currentLoadedBytes : 0);
}

std::string AssetBundlesManager::DownloadErrorDescription(const std::string& error)
{
    // This is the state of the network at the time of the call, not when the download failed.
    const bool isOffline = Engine::Device().Reachability == Engine::Reachability::None;
    return Engine::Format("{0}\n{1}", isOffline ? "No internet" : UNKNOWN_BUNDLES_ERROR, error);
}

} // namespace AssetBundles
