/*
 * Brings the packages and archives of a group to the point where the manager can use them. The
 * group's operation creates and schedules one load per file, and that load picks its source while
 * it is constructed: the application's own files, an earlier download or the server. Update is a
 * poll: it begins a request when the spacing allows, reports progress while it runs, and drops it
 * at its end so that a later call can try anew. Success reaches the manager through FinishLoaded.
 * Choosing a source may read digests, so the manifest and the main index must be loaded first.
 */
#include "resources/bundles/FileLoadOperations.h"

#include <stdexcept>

#include "engine/base/Clock.h"
#include "engine/device/Files.h"
#include "foundation/Logger.h"
#include "resources/ResourceFilesCache.h"
#include "resources/bundles/PackagesCache.h"

namespace AssetBundles {

BundleBallLoadOperation::BundleBallLoadOperation(AssetBundlesManager& owner, const BundleBall& ball)
    : AssetBundlesManagerOperation(owner, ball.Name)
{
    // The dependency makes the group wait for the file, and scheduling puts the file's load on the
    // manager's queue; both are needed.
    for (const auto& [name, type] : ball.Files()) {
        const auto load = ResourceFileLoadOperation::Create(owner, name, ball.Name, type);
        AddDependency(load);
        owner.ScheduleOperation(load);
    }
}

std::shared_ptr<ResourceFileLoadOperation> ResourceFileLoadOperation::Create(AssetBundlesManager& owner,
                                                                             std::string resourceName,
                                                                             std::string bundleBallName,
                                                                             ResourceFileType type)
{
    if (type == ResourceFileType::Archive)
        return std::make_shared<ArchiveLoadOperation>(owner, std::move(resourceName), std::move(bundleBallName));
    return std::make_shared<BundleLoadOperation>(owner, std::move(resourceName), std::move(bundleBallName));
}

ResourceFileLoadOperation::ResourceFileLoadOperation(AssetBundlesManager& owner, std::string resourceName,
                                                     std::string bundleBallName, ResourceFileType type)
    : AssetBundlesManagerOperation(owner, std::move(resourceName))
    , type(type)
    , bundleBallName(std::move(bundleBallName))
{
    // The size counts as to be loaded whatever the source is. The source still holds its initial
    // Local when FindSource runs, so a first answer of Remote is seen as a change.
    Owner.AddItemSizeToLoad(Name(), type);
    FindSource(/*forceRemote=*/false);
}

std::string ResourceFileLoadOperation::ToString() const
{
    return Engine::Format("{0}({1} - {2})", Engine::TypeNameOf(*this), Name(), source);
}

// Archives are versioned by the main index, packages by the manifest.
const Text& ResourceFileLoadOperation::Hash() const
{
    return type == ResourceFileType::Archive ? Owner.AssetBundlesInfo()->Archives[Name()].Hash
                                             : (*Owner.Manifest())[Name()].Hash;
}

// Picks the first source that has the wanted version. Local content ends the search even when
// forceRemote is set. That flag skips only the startup files; a cached copy is still accepted,
// which is why OnFailed deletes the copy before it calls this.
void ResourceFileLoadOperation::FindSource(bool forceRemote)
{
    const auto find = [&] {
        if (Owner.IsLocal())
            return SourceType::Local;
        if (!forceRemote && Owner.StartupFilesInfo()->IsResourceFileAvailable(Name(), type, Hash()))
            return SourceType::Startup;
        const bool isCached = type == ResourceFileType::Archive
            ? ResourceFilesCache::Instance().IsResourceItemCached(Name(), type, Hash())
            : Engine::FileExists(PackagesCache::FileOf(Name(), Hash()));
        return isCached ? SourceType::Cached : SourceType::Remote;
    };
    // The size is added only on a change to Remote. A startup package that fails adds it once;
    // when the download fails in turn, the source stays Remote and the total does not grow with
    // the retries.
    const SourceType found = find();
    if (found == SourceType::Remote && source != found)
        Owner.AddItemSizeToDownload(Name(), type);
    source = found;
}

// A cached file gets the remote address here; BundleLoadOperation::Update takes the path of the
// copy instead.
std::string ResourceFileLoadOperation::Address() const
{
    const std::string path = Paths::GetPartialPathToResource(Name(), type);
    return IsOnDisk() ? Owner.Addresses().LocalURL(path) : Owner.Addresses().RemoteURL(path);
}

// Files on disk skip the spacing and leave no time behind, so after a failed startup package the
// download may begin at the next update. A cached copy does count: if it is opened at 10.0 and
// turns out damaged, the download waits until the clock has passed 13.0.
bool ResourceFileLoadOperation::BeginAttempt() { return IsOnDisk() || _attempts.Begin(Engine::Clock::RealTime()); }

void ResourceFileLoadOperation::ReportProgress(float progress, Text status)
{
    // The fraction is cut off: half of 1001 bytes is reported as 500.
    const auto bytes = static_cast<uint64_t>(progress * static_cast<double>(Owner.FileSize(Name(), type)));
    Owner.SetProgress(Name(), source, progress, bytes, std::move(status));
}

void ResourceFileLoadOperation::FinishLoaded()
{
    Owner.ItemLoadFinished(bundleBallName, Name(), type, source == SourceType::Remote);
    Finish();
}

void BundleLoadOperation::Update()
{
    if (!_request) {
        if (!BeginAttempt())
            return;
        const std::string cached = PackagesCache::FileOf(Name(), Hash());
        if (IsOnDisk())
            Engine::DeleteFile(cached); // The copy would lie there unused.
        // A digest needs the whole file. What was installed with the game need not be read before it is used.
        const std::string digest = IsOnDisk() ? std::string() : Hash().Str();
        if (!IsOnDisk())
            Engine::Log::Warning("Try load REMOTE asset bundle: {0}, is exist: {1}", Address(),
                                 Engine::FileExists(Paths::FileOfAddress(Address())));
        _request = std::make_unique<PackageRequest>(
            Source() == SourceType::Cached ? Paths::AddressOfFile(cached) : Address(), digest, cached);
    }
    if (!_request->IsDone())
        return ReportProgress(_request->Progress());
    // Other versions go only after a download, as only then has a new one arrived. The manager
    // gets the package before it is told that the file is loaded.
    if (const auto package = _request->Result()) {
        if (Source() == SourceType::Remote)
            PackagesCache::DeleteOtherVersions(Name(), Hash());
        ReportProgress(1.0f);
        Owner.SetBundle(Name(), package);
        FinishLoaded();
    } else {
        OnFailed();
    }
    // This comes after OnFailed, which still reads the request's error. Without it the next update
    // would meet the same finished request again.
    _request.reset();
}

// Reports the failure and decides where the next attempt goes: a startup or cached package turns
// to the server, and a download stays there.
void BundleLoadOperation::OnFailed()
{
    const std::string& error = _request->Error();
    const std::string what =
        Engine::Format(Source() == SourceType::Remote ? "Download of {0} failed" : "Load of {0} failed", Name());
    Logger::Global().LogError("{0}: {1}", what, error.empty() ? "it is missing or damaged" : error);
    ReportProgress(0.0f,
                   error.empty() ? AssetBundlesManager::UNKNOWN_BUNDLES_ERROR
                                 : AssetBundlesManager::DownloadErrorDescription(error));
    if (Source() == SourceType::Local)
        return Cancel();
    // A damaged copy must not be taken for a good one again.
    Engine::DeleteFile(PackagesCache::FileOf(Name(), Hash()));
    FindSource(/*forceRemote=*/true);
}

// An archive that is on hand needs no request and ends within one update.
void ArchiveLoadOperation::Update()
{
    if (Source() == SourceType::Remote)
        return UpdateRemote();
    if (IsOnDisk())
        // The old files would hide the new ones.
        ResourceFilesCache::Instance().DeleteItem(Name(), ResourceFileType::Archive);
    ReportProgress(1.0f);
    FinishLoaded();
}

// A failed download and a body that AddItem refuses both leave the operation unfinished with its
// source at Remote, so Update comes back here and BeginAttempt spaces the next try.
void ArchiveLoadOperation::UpdateRemote()
{
    if (!_request) {
        if (!BeginAttempt())
            return;
        _request = Engine::WebRequest::Get(Address());
        _request->Send();
    }
    const float progress = _request->Progress();
    const Engine::WebResult result = _request->Result();
    if (result == Engine::WebResult::InProgress)
        return ReportProgress(progress);
    if (result != Engine::WebResult::Success) {
        Logger::Global().LogError("{0}: download of {1} failed from url {2}. Error: {3}", *this, Name(), Address(),
                                  _request->Error());
        ReportProgress(progress, AssetBundlesManager::DownloadErrorDescription(_request->Error()));
    } else if (ResourceFilesCache::Instance().AddItem(Name(), ResourceFileType::Archive, Hash(), _request->Body())) {
        ReportProgress(progress);
        FinishLoaded();
    } else {
        ReportProgress(progress, AssetBundlesManager::UNKNOWN_BUNDLES_ERROR);
    }
    _request.reset();
}

} // namespace AssetBundles
