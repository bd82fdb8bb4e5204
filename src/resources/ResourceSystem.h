#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Text.h"
#include "resources/LoadedAsset.h"
#include "resources/OperationQueue.h"
#include "resources/ResourceFile.h"
#include "resources/SpriteAtlasLateLoader.h"
#include "resources/bundles/BundlesLoadingProgress.h"
#include "resources/bundles/ResourceChecker.h"

namespace AssetBundles {
class AssetBundlesManager;
}

/// The whole game gets its assets, groups of content packages, scenes and loose files here. A name that begins with
/// "Assets" is the full path of an asset in a content package, extension included; any other is the path of a built-in
/// resource, without. Until `IsReady`, everything else logs so and gives nothing.
class ResourceSystem final : public Engine::Object {
public:
    using Action = Engine::Action<>;

    /// The answer is null, with an error line, before `Initialize`.
    static ResourceSystem* Instance();
    static bool Exists() { return instance != nullptr; }
    /// Makes the one instance; a further call does nothing unless it is to be made anew. Without an address all content
    /// is what came with the application.
    static void Initialize(const std::string& URL, bool reinit);
    static void RefreshImportantResourceHash();
    ~ResourceSystem();

    bool IsReady() const;
    /// Answers whether the content that came with the installation cannot be read. Then nothing will ever be ready.
    bool IsDamaged() const;
    /// Gives the content's version, and none before it is known.
    Engine::Text Version() const;
    AssetBundles::BundlesLoadingProgress LoadingProgress() const;
    /// Gives the names of all content packages, as the manifest lists them. There are none before it is loaded.
    std::vector<std::string> AllBundleNames() const;
    const Engine::Text& ImportantResourceHash() const { return importantResourceHash.ResourceHash(); }

    // --- Groups of content packages. The action runs once, when all are there or cannot be loaded.

    std::shared_ptr<Client::Operation> LoadAllBundles(const Action& action = {});
    std::shared_ptr<Client::Operation> LoadBundleBall(const std::string& bundleBallName, const Action& action = {});
    std::shared_ptr<Client::Operation> LoadBundleBalls(std::vector<std::string> bundleBallNames,
                                                       const Action& action = {});
    bool AreAllBundlesAvailable() const;
    /// This may be asked before the system is ready. The answer is then no.
    bool IsBundleBallAvailable(const std::string& bundleName) const;

    // --- Scenes, by name or by path. They come and go in later frames.

    void LoadLevel(std::string_view levelName, bool additive);
    /// The answer is null when there is no such scene. One that is held before its activation keeps groups from
    /// loading.
    std::shared_ptr<Engine::SceneOperation> LoadLevelAsync(std::string_view levelName, bool additive);
    void UnloadLevel(std::string_view levelName);

    // --- Assets: `LoadAsset<SoundClip>(path)`, `LoadAsset<Engine::SceneObject>(path)` for a template

    bool AssetExists(const std::string& assetName) const;
    /// The answer is false, with a line in the log that tells why, when the asset is not in memory.
    bool CanLoad(const std::string& assetName) const;
    template <class T>
    LoadedAsset<T> LoadAsset(const std::string& assetName) const
    {
        return CanLoad(assetName) ? LoadFromContent<T>(assetName) : LoadedAsset<T>();
    }
    /// The answer is null when loading cannot begin.
    template <class T>
    std::shared_ptr<ObjectLoadOperation<T>> LoadAssetAsync(const std::string& assetName) const
    {
        return CanLoad(assetName) ? std::make_shared<ObjectLoadOperation<T>>(assetName) : nullptr;
    }
    /// Loads all assets whose path begins so. Of the built-in resources it loads all in this folder.
    template <class T>
    std::vector<LoadedAsset<T>> LoadAllAssets(const std::string& folderPath) const
    {
        std::vector<LoadedAsset<T>> assets;
        for (const std::string& path : AssetsIn(folderPath))
            if (LoadedAsset<T> asset = LoadAsset<T>(path))
                assets.push_back(std::move(asset));
        return assets;
    }

    /// Gives a loose file, or null for a name that leads out of their folder.
    std::unique_ptr<IResourceFile> LoadResourceFile(const std::string& fileName) const;
    std::vector<std::unique_ptr<IResourceFile>> LoadAllResourceFiles(const std::string& folderPath) const;

private:
    class BundleBallsLoadOperation;

    explicit ResourceSystem(const std::string& URL);
    void Update() { operationQueue.Update(); }
    bool CheckReady() const;
    std::vector<std::string> AssetsIn(const std::string& folderPath) const;
    std::shared_ptr<Client::Operation> Load(std::vector<std::string> groups, int32_t priority, const Action& action);

    static std::unique_ptr<ResourceSystem> instance;

    std::unique_ptr<AssetBundles::AssetBundlesManager> assetBundlesManager;
    OperationQueue operationQueue;
    ResourceChecker importantResourceHash;
    SpriteAtlasLateLoader spriteAtlasLateLoader;
};
