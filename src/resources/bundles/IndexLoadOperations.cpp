/*
 * Loads the indexes that tell the manager what content exists. A JSON index goes through stages:
 * its hash is fetched first, then the index is read from the persistent folder if the hashes
 * agree, or from the content's address if not. A subclass parses the text in Read and passes the
 * outcome on in OnResultLoaded. A failed download is tried again later, or cancels the operation
 * when the content is local. The manifest package is polled in a similar way but without comparing
 * hashes, and the list of startup files is asked for just once.
 */
#include "resources/bundles/IndexLoadOperations.h"

#include <exception>

#include "engine/base/Clock.h"
#include "engine/device/Files.h"
#include "foundation/Logger.h"
#include "resources/PersistentDataPath.h"
#include "resources/bundles/PackagesCache.h"

namespace AssetBundles {

// A package that arrives but is refused by SetManifestBundle leaves the operation incomplete
// without an error text, and is requested again unless the content is local.
void AssetBundleManifestLoadOperation::Update()
{
    // Begin records the time when it agrees, so it is asked only while there is no request.
    if (!_request && !_attempts.Begin(Engine::Clock::Time()))
        return;
    if (!_request) {
        _address = Owner.Addresses().RelativeURL(Paths::InAssetBundles(Name()));
        // The word "latest" stands where other packages have their digest, so repeated attempts
        // name the same cache file.
        _request = std::make_unique<PackageRequest>(_address, std::string(), PackagesCache::FileOf(Name(), "latest"));
    }
    const bool isDone = _request->IsDone();
    Text status;
    if (isDone && _request->Result()) {
        if (Owner.SetManifestBundle(*_request->Result()))
            Finish();
    } else if (isDone) {
        Logger::Global().LogError("Download of manifest failed {0} from url {1}", _request->Error(), _address);
        status = AssetBundlesManager::DownloadErrorDescription(_request->Error());
    }
    if (isDone && !IsComplete() && Owner.IsLocal())
        Cancel(); // Another attempt would find the same fault.
    // This also runs after Finish or Cancel, so the last state is reported too. It reads the
    // request and must come before the reset.
    Owner.SetProgress(Name(), SourceType::Remote, _request->Progress(), 0, status);
    if (isDone)
        _request.reset();
}

// Members are initialised in the order of their declaration, and both hash names are built from a
// member declared before them. An index X.json has its hash in X.json.hash, at the content's
// address and in the persistent folder alike.
IndexLoadOperation::IndexLoadOperation(AssetBundlesManager& owner, std::string_view path, std::string name)
    : AssetBundlesManagerOperation(owner, std::move(name))
    , m_URL(owner.Addresses().RelativeURL(path))
    , m_HashURL(m_URL + ".hash")
    , _copy(PersistentDataPath::persistentDataPath() + '/' + Name())
    , _copyHash(_copy + ".hash")
{
}

// DownloadHash leads to one of the other two stages, DownloadDisk falls back to DownloadRemote,
// and DownloadRemote returns to DownloadHash when the text cannot be parsed.
void IndexLoadOperation::Update()
{
    switch (stage) {
    case StageT::DownloadHash:
        return UpdateHash();
    case StageT::DownloadDisk:
        return UpdateDisk();
    case StageT::DownloadRemote:
        return UpdateRemote();
    }
}

void IndexLoadOperation::UpdateHash()
{
    const std::optional<std::string> hash = Download(m_HashURL);
    if (!hash)
        return;
    // UpdateRemote needs this later, to write it beside the new copy.
    remoteHash = *hash;
    const std::optional<std::string> localHash = Engine::ReadFile(_copyHash);
    if (!localHash && Engine::FileExists(_copyHash))
        Logger::Global().LogError("getLocalHash {0}", _copyHash);
    // An absent local hash equals no remote one, not even an empty one, so it leads to the
    // download. With "abc" on both sides the copy is read; with "abc" here and "abd" there it is
    // fetched anew.
    stage = localHash == remoteHash ? StageT::DownloadDisk : StageT::DownloadRemote;
}

void IndexLoadOperation::UpdateDisk()
{
    try {
        // A missing copy makes value() throw, so it takes the same way out as a text that Read
        // rejects.
        Read(Engine::ReadTextFile(_copy).value());
    } catch (const std::exception& exception) {
        Logger::Global().LogError("{0}: {1} from path {2}", *this, exception.what(), _copy);
        stage = StageT::DownloadRemote;
        return;
    }
    // This stands outside of the try block, so that an exception from a subclass is not taken for
    // a bad copy.
    OnResultLoaded();
    Owner.SetProgress(Name(), SourceType::Cached, 1.0f, 0, nullptr);
}

// Parses before it saves, so that an unreadable text does not replace the copy. Saving stops at
// the first step that fails, which keeps the new hash from being written beside a copy that was
// not.
void IndexLoadOperation::UpdateRemote()
{
    const std::optional<std::string> text = Download(m_URL);
    if (!text)
        return;
    try {
        Read(*text);
    } catch (const std::exception& exception) {
        if (Owner.IsLocal())
            throw; // The index will not get better, and the game goes on without it.
        Logger::Global().LogError("{0}: {1} from url {2}", *this, exception.what(), m_URL);
        stage = StageT::DownloadHash; // The server may be about to replace both files.
        return;
    }
    // The old stamp goes first and the new one comes last, as it vouches for the copy.
    if (!Engine::DeleteFile(_copyHash) || !Engine::WriteFile(_copy, *text) || !Engine::WriteFile(_copyHash, remoteHash))
        Logger::Global().LogError("SaveToLocal {0}", _copy);
    // A copy that could not be saved costs only a later download; the parsed result is used all
    // the same.
    OnResultLoaded();
}

/// Gives the file once it is there. There is none while it is on its way, and when it failed and is to be tried again.
std::optional<std::string> IndexLoadOperation::Download(const std::string& url)
{
    // Both files share one spacing: a hash request begun at 10.0 holds the index request back
    // until the clock has passed 13.0.
    if (!_request) {
        if (!_attempts.Begin(Engine::Clock::Time()))
            return std::nullopt;
        _request = Engine::WebRequest::Get(url);
        _request->Send();
    }
    const Engine::WebResult result = _request->Result();
    const float progress = _request->Progress();
    Text status;
    std::optional<std::string> file;
    if (result == Engine::WebResult::Success) {
        file = _request->Body();
    } else if (result != Engine::WebResult::InProgress) {
        status = AssetBundlesManager::DownloadErrorDescription(_request->Error());
        if (stage == StageT::DownloadHash)
            Logger::Global().LogError("{0}: {1} from url {2}", *this, _request->Error(), url);
        else
            Logger::Global().LogError("{0}", status);
        if (Owner.IsLocal())
            Cancel(); // Another attempt would find the same fault.
    }
    // Body, error and progress have been read by now. The next call can then make a new request,
    // be it for the other file or for another attempt.
    if (result != Engine::WebResult::InProgress)
        _request.reset();
    Owner.SetProgress(Name(), SourceType::Remote, progress, 0, status);
    return file;
}

AssetBundlesRuntimeInfoLoadOperation::AssetBundlesRuntimeInfoLoadOperation(AssetBundlesManager& owner)
    : AssetFromJSONLoadOperation(owner, Paths::InAssetBundles(RuntimeAssetBundlesInfo::FILE_NAME),
                                 RuntimeAssetBundlesInfo::FILE_NAME)
{
    // The member's own type decides which operation is made. The pointer is kept because
    // OnResultLoaded takes the result from it.
    const auto require = [&](auto& operation, const std::string& path, const char* name) {
        using Load = typename std::remove_reference_t<decltype(operation)>::element_type;
        operation = std::make_shared<Load>(owner, path, name);
        AddDependency(operation);
        owner.ScheduleOperation(operation);
    };
    require(bundleInfoIndexLoadOperation, Paths::InAssetBundles(BundleInfoIndex::FILE_NAME),
            BundleInfoIndex::FILE_NAME);
    require(archivesInfoIndexLoadOperation, Paths::InArchives(ArchivesInfo::ARCHIVES_FILE_NAME),
            ArchivesInfo::ARCHIVES_FILE_NAME);
}

// Relies on both dependencies having delivered their results. The lists are filled in only now
// because Read replaces the whole Result. Everything is moved out, so this can serve only once.
void AssetBundlesRuntimeInfoLoadOperation::OnResultLoaded()
{
    Result.Bundles = std::move(bundleInfoIndexLoadOperation->Result);
    Result.Archives = std::move(archivesInfoIndexLoadOperation->Result.ArchivesIndex);
    Result.AllResourceFiles = std::move(archivesInfoIndexLoadOperation->Result.AllFiles);
    Owner.SetAssetBundlesInfo(std::move(Result));
    Finish();
}

StartupResourceFilesInfoLoadOperation::StartupResourceFilesInfoLoadOperation(AssetBundlesManager& owner)
    : AssetBundlesManagerOperation(owner, StartupResourceFilesInfo::FILE_NAME)
    , _request(owner.Addresses().LocalURL(StartupResourceFilesInfo::FILE_NAME))
{
    _request.Send();
}

// There is no second attempt. A failed request and an unreadable list both leave the info empty,
// and the operation finishes either way, so that nothing waits for a list that may not exist.
void StartupResourceFilesInfoLoadOperation::Update()
{
    if (!_request.IsDone())
        return;
    StartupResourceFilesInfo info;
    if (_request.Result() != Engine::WebResult::Success) {
        Engine::Log::Plain("No startup bundles in build");
    } else {
        try {
            info = ParseIndex<StartupResourceFilesInfo>(_request.Body());
        } catch (const std::exception& exception) {
            Engine::Log::Error("StartupBundlesInfoLoadOperation: {0}", exception.what());
        }
    }
    Owner.SetStartupFilesInfo(std::move(info));
    Finish();
}

} // namespace AssetBundles
