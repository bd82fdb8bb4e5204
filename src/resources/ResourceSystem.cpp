/*
 * Answers requests for groups, scenes, assets and loose files by passing them to the content
 * manager, the engine's world or the built-in content. Requests that load something pass
 * CheckReady first, so Initialize must have run and the indexes must be loaded. Group loads and
 * asynchronous scene loads share operationQueue, which Update moves on at a fixed interval. A
 * group operation only asks the manager to load and then watches its state; the manager's own
 * queue does the loading.
 */
#include "resources/ResourceSystem.h"

#include <algorithm>
#include <mutex>

#include "engine/device/Files.h"
#include "foundation/Director.h"
#include "foundation/Logger.h"
#include "resources/PackagedContent.h"
#include "resources/ResourceFilesCache.h"
#include "resources/bundles/AssetBundlesManager.h"
#include "resources/bundles/SceneLoadOperation.h"

using AssetBundles::BundleBallIndex;
using AssetBundles::Paths;

namespace {

// The manager schedules its own queue with an interval of 0, so a group can be there for a moment
// before an operation here notices it.
constexpr float UPDATE_INTERVAL = 0.1f;
constexpr int32_t ONE_GROUP_PRIORITY = 50; ///< One group comes before several, and before scenes.

// Only the first letters are compared, case included: "Assets/UI/Icon.png" is packaged, "UI/Icon"
// is built in.
bool IsPackaged(std::string_view assetName) { return assetName.starts_with("Assets"); }

Engine::World& World() { return Engine::World::Current(); }

} // namespace

/// Loads groups and waits for them. It is cancelled when one of them cannot come.
class ResourceSystem::BundleBallsLoadOperation final : public Client::Operation {
public:
    BundleBallsLoadOperation(AssetBundles::AssetBundlesManager& manager, std::vector<std::string> bundleBalls,
                             int32_t priority)
        : _manager(manager)
        , m_BundleBalls(std::move(bundleBalls))
        , _priority(priority)
    {
    }

    int32_t Priority() const override { return _priority; }
    void Update() override
    {
        const auto isAvailable = [this](const std::string& name) { return _manager.IsBundleBallAvailable(name); };
        // A group that is neither there nor on its way will not come by waiting. The manager
        // counts dependencies in both answers, so a group whose own files are loaded is not given
        // up while a dependency still loads.
        const auto isHopeless = [&](const std::string& name) {
            return !isAvailable(name) && !_manager.IsBundleBallLoading(name);
        };
        // This comes first so that groups already there are not asked for again. An empty list
        // finishes here as well.
        if (std::ranges::all_of(m_BundleBalls, isAvailable))
            return Finish();
        // Groups are asked for in the first update that finds one lacking, and failure is judged
        // from the next one on. Judged earlier, a group that nobody had asked for yet would count
        // as hopeless.
        if (!m_init) {
            for (const std::string& name : m_BundleBalls)
                _manager.LoadBundleBall(name);
            m_init = true;
        } else if (std::ranges::any_of(m_BundleBalls, isHopeless)) {
            // One lost group ends the wait for all of them. The others go on loading in the
            // manager.
            Cancel();
        }
    }

private:
    // The manager has to outlive the operation. ResourceSystem declares it before operationQueue,
    // so the queue is destroyed first.
    AssetBundles::AssetBundlesManager& _manager;
    std::vector<std::string> m_BundleBalls;
    int32_t _priority;
    bool m_init = false; ///< The groups were asked for.
};

// --- The one instance

std::unique_ptr<ResourceSystem> ResourceSystem::instance;

ResourceSystem* ResourceSystem::Instance()
{
    if (!instance)
        Logger::Global().LogError("Call ResourceSystem.Initialize(...) before using it");
    return instance.get();
}

void ResourceSystem::Initialize(const std::string& URL, bool reinit)
{
    static std::mutex syncRoot;
    // Calls of Initialize exclude each other, so two at once cannot both find no instance and make
    // one each.
    const std::lock_guard lock(syncRoot);
    if (instance && !reinit)
        return;
    instance.reset(); // The old instance goes before the new one opens the same packages.
    Logger::Global().LogInfo("ResourceSystem.Initialize: url: {0}", URL);
    // The constructor is private, which keeps std::make_unique from calling it.
    instance.reset(new ResourceSystem(URL));
    Director::Instance().GlobalScheduler().ScheduleUpdate({*instance, &ResourceSystem::Update}, UPDATE_INTERVAL);
}

void ResourceSystem::RefreshImportantResourceHash()
{
    if (ResourceSystem* resources = Instance())
        resources->importantResourceHash.RefreshHash();
}

ResourceSystem::ResourceSystem(const std::string& URL)
    : assetBundlesManager(std::make_unique<AssetBundles::AssetBundlesManager>(URL))
    , importantResourceHash([this](const std::string& name) {
        // The checker reads through the same lookup as everybody else, so it gets nothing until
        // the indexes are loaded.
        const auto file = LoadResourceFile(name);
        return file ? file->ReadAllBytes() : std::nullopt;
    })
{
}

// It is defined here because the header only declares AssetBundlesManager, and std::unique_ptr
// needs the whole type to delete it.
ResourceSystem::~ResourceSystem() = default;

bool ResourceSystem::IsReady() const { return assetBundlesManager->IsReady(); }

// The manager starts loading the indexes in its constructor. If it is idle and still not ready,
// those loads have ended without bringing them.
bool ResourceSystem::IsDamaged() const { return !IsReady() && assetBundlesManager->IsIdle(); }

bool ResourceSystem::CheckReady() const
{
    const bool isReady = IsReady();
    if (!isReady)
        Logger::Global().LogError("ResourceSystem is not ready yet");
    return isReady;
}

Engine::Text ResourceSystem::Version() const
{
    const auto* info = assetBundlesManager->AssetBundlesInfo();
    return info ? info->Version : nullptr;
}

std::vector<std::string> ResourceSystem::AllBundleNames() const
{
    std::vector<std::string> names;
    // The manifest is the first index to arrive, so names can be given while IsReady still answers
    // no.
    if (const auto* manifest = assetBundlesManager->Manifest())
        for (const auto& package : *manifest)
            names.push_back(package.Name.Str());
    return names;
}

AssetBundles::BundlesLoadingProgress ResourceSystem::LoadingProgress() const
{
    return assetBundlesManager->LoadingProgress();
}

// --- Groups

std::shared_ptr<Client::Operation> ResourceSystem::Load(std::vector<std::string> groups, int32_t priority,
                                                        const Action& action)
{
    // When the answer is null, the action has not been attached and will not run.
    if (!CheckReady())
        return nullptr;
    const auto operation =
        std::make_shared<BundleBallsLoadOperation>(*assetBundlesManager, std::move(groups), priority);
    // The action is attached before the operation enters the queue, so that its completion cannot
    // be missed.
    if (action)
        operation->OnComplete.Add([action](Client::Operation&) { action(); });
    operationQueue.AddOperation(operation);
    return operation;
}

std::shared_ptr<Client::Operation> ResourceSystem::LoadAllBundles(const Action& action)
{
    return LoadBundleBall(BundleBallIndex::FULL_GAME_BALL_NAME, action);
}

std::shared_ptr<Client::Operation> ResourceSystem::LoadBundleBall(const std::string& bundleBallName,
                                                                  const Action& action)
{
    return Load({bundleBallName}, ONE_GROUP_PRIORITY, action);
}

std::shared_ptr<Client::Operation> ResourceSystem::LoadBundleBalls(std::vector<std::string> bundleBallNames,
                                                                   const Action& action)
{
    return Load(std::move(bundleBallNames), Client::Operation::LAST_PRIORITY, action);
}

bool ResourceSystem::AreAllBundlesAvailable() const
{
    return IsBundleBallAvailable(BundleBallIndex::FULL_GAME_BALL_NAME);
}

bool ResourceSystem::IsBundleBallAvailable(const std::string& bundleName) const
{
    return assetBundlesManager->IsBundleBallAvailable(bundleName);
}

// --- Scenes

void ResourceSystem::LoadLevel(std::string_view levelName, bool additive)
{
    // The world knows scenes by bare name, so a path such as "Scenes/Menu.unity" is cut to "Menu".
    // This load does not enter operationQueue, unlike the one in LoadLevelAsync.
    if (CheckReady())
        World().LoadScene(Engine::FileNameWithoutExtension(levelName),
                          additive ? Engine::LoadMode::Additive : Engine::LoadMode::Single);
}

std::shared_ptr<Engine::SceneOperation> ResourceSystem::LoadLevelAsync(std::string_view levelName, bool additive)
{
    if (!CheckReady())
        return nullptr;
    auto load = World().LoadScene(Engine::FileNameWithoutExtension(levelName),
                                  additive ? Engine::LoadMode::Additive : Engine::LoadMode::Single);
    // The wrapper gives the scene a place in the queue of the groups, while the caller gets the
    // engine's own operation.
    if (load)
        operationQueue.AddOperation(std::make_shared<AsyncOperationWrapper>(load));
    return load;
}

void ResourceSystem::UnloadLevel(std::string_view levelName)
{
    if (CheckReady())
        World().UnloadScene(Engine::FileNameWithoutExtension(levelName));
}

// --- Assets

bool ResourceSystem::AssetExists(const std::string& assetName) const
{
    if (!CheckReady())
        return false;
    return IsPackaged(assetName) ? assetBundlesManager->AssetExists(assetName)
                                 : PackagedContent::Instance().Contains(assetName);
}

bool ResourceSystem::CanLoad(const std::string& assetName) const
{
    // IsAssetLoaded writes the reason to the log, so it is asked last and only for packaged names.
    // A built-in name passes without a lookup, so true does not prove that such a resource exists.
    return CheckReady() && !assetName.empty()
        && (!IsPackaged(assetName) || assetBundlesManager->IsAssetLoaded(assetName));
}

std::vector<std::string> ResourceSystem::AssetsIn(const std::string& folderPath) const
{
    if (!CheckReady())
        return {};
    if (!IsPackaged(folderPath))
        return PackagedContent::Instance().BuiltInResources(folderPath);
    std::vector<std::string> paths;
    // CheckReady has made sure that the index is there. The path is compared as plain text, so
    // "Assets/UI" also finds "Assets/UIOld/a.png"; a closing slash prevents that. Assets of
    // packages not yet loaded are listed too, and LoadAllAssets leaves them out.
    for (const auto& asset : assetBundlesManager->AssetBundlesInfo()->Index.AllAssets())
        if (asset.AssetPath.Str().starts_with(folderPath))
            paths.push_back(asset.AssetPath);
    return paths;
}

// --- Loose files

std::unique_ptr<IResourceFile> ResourceSystem::LoadResourceFile(const std::string& fileName) const
{
    if (!CheckReady() || fileName.empty())
        return nullptr;
    // The name is joined to folder paths below, so one like "../x" could reach files outside of
    // them.
    if (!Paths::StaysInFolder(fileName)) {
        Logger::Global().LogError("{0} is no file of the content", fileName);
        return nullptr;
    }
    const AssetBundles::ContentAddresses& addresses = assetBundlesManager->Addresses();
    // The order matters: a file from an unpacked download wins over the local copy of the same
    // name.
    for (const std::string& path :
         {ArchivesCache::ROOT_PATH() + '/' + fileName, addresses.LocalPath(Paths::InArchives(fileName))})
        if (Engine::FileExists(path))
            return std::make_unique<ResourceFile>(path);
    // Neither place has it as a plain file, so its address is the last resort. Nothing is read
    // yet, and a file that does not exist shows only when reading gives nothing.
    return std::make_unique<ResourceWebRequest>(addresses.LocalURL(Paths::InArchives(fileName)));
}

std::vector<std::unique_ptr<IResourceFile>> ResourceSystem::LoadAllResourceFiles(const std::string& folderPath) const
{
    std::vector<std::unique_ptr<IResourceFile>> files;
    // The names come from the index, not from a search of the disk. They are matched by their
    // beginning, as in AssetsIn, and no file is read here.
    if (CheckReady())
        for (const std::string& name : assetBundlesManager->AssetBundlesInfo()->AllResourceFiles)
            if (name.starts_with(folderPath))
                if (auto file = LoadResourceFile(name))
                    files.push_back(std::move(file));
    return files;
}
