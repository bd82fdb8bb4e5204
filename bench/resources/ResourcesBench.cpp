#include <string>
#include <vector>

#include "bench/SecondsOf.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "resources/GameObjectsPool.h"
#include "resources/InstallResources.h"
#include "resources/ResourceSystem.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tools/content_builder/WriteContent.h"

using Engine::SceneObject;

namespace {

constexpr int ASSETS = 1'000;
constexpr size_t ASSET_SIZE = 20'000; ///< This is the size of a small picture.
constexpr const char* PIN = "Assets/Pin.prefab";

std::string PathOf(int asset) { return Engine::Format("Assets/{0}.bytes", asset); }

class Bytes final : public Engine::Asset {
public:
    std::string Content;
    bool Read(std::string_view file) override
    {
        Content = file;
        return true;
    }
};

/// A game whose content is a group of assets, with the same files loose beside it.
struct Game {
    TemporaryFolder Folder;
    Engine::World World;

    Game()
    {
        Engine::Log::SetFilter(Engine::LogType::Error);
        Engine::Folders() = {Folder.Path + "/player", Folder.Path, Folder.Path + "/content"};
        ContentSource source;
        source.Plan.Packages = {{"game", {"Assets/"}}};
        source.Plan.Groups = {{.Name = "FULLGAME", .AssetBundles = {"game"}}};
        source.Packaged[PIN] =
            R"({"Name": "Pin", "Children": [{"Name": "Body"}, {"Name": "Shadow"}, {"Name": "Glow"}]})";
        for (int i = 0; i < ASSETS; ++i) {
            const std::string file(ASSET_SIZE, static_cast<char>('a' + i % 26));
            source.Packaged[PathOf(i)] = file;
            Engine::WriteFile(Folder.Path + '/' + PathOf(i), file);
        }
        WriteContent(source, Folder.Path + "/content");
        Start();
    }

    void Start()
    {
        InstallResources(World);
        ResourceSystem::Initialize("", /*reinit=*/true);
        RunUntil([] { return ResourceSystem::Instance()->IsReady(); });
    }
    template <class Condition>
    void RunUntil(Condition isDone)
    {
        while (!isDone())
            World.Step(0.1f);
    }
    void Load()
    {
        ResourceSystem& resources = *ResourceSystem::Instance();
        resources.LoadAllBundles();
        RunUntil([&] { return resources.AreAllBundlesAvailable(); });
    }
};

/// Compares loading the group and each of its assets with reading the same files from the disk.
void GroupAgainstFiles(benchmark::State& state)
{
    Game game;
    double loading = 0.0;
    double reading = 0.0;
    for (auto _ : state) {
        game.Start();
        loading += SecondsOf([&] {
            game.Load();
            for (int i = 0; i < ASSETS; ++i)
                benchmark::DoNotOptimize(ResourceSystem::Instance()->LoadAsset<Bytes>(PathOf(i)));
        });
        reading += SecondsOf([&] {
            for (int i = 0; i < ASSETS; ++i)
                benchmark::DoNotOptimize(Engine::ReadFile(game.Folder.Path + '/' + PathOf(i)));
        });
    }
    state.counters["ratio"] = loading / reading;
}
BENCHMARK(GroupAgainstFiles)->Iterations(20);

/// Compares taking an object from the pool and giving it back with making one of its template and destroying it.
void PoolAgainstInstantiating(benchmark::State& state)
{
    Game game;
    game.Load();
    constexpr int ROUNDS = 1'000;
    GameObjectsPool& pool = GameObjectsPool::InstanceForCurrentScene();
    const SceneObject& original = *ResourceSystem::Instance()->LoadAsset<SceneObject>(PIN);
    double spawning = 0.0;
    double instantiating = 0.0;
    for (auto _ : state) {
        spawning += SecondsOf([&] {
            for (int i = 0; i < ROUNDS; ++i)
                pool.Despawn(pool.Spawn(PIN, /*active=*/true));
        });
        instantiating += SecondsOf([&] {
            for (int i = 0; i < ROUNDS; ++i)
                Engine::Instantiate(original).DestroyNow();
        });
        game.World.Step(0.01f);
    }
    state.counters["ratio"] = spawning / instantiating;
}
BENCHMARK(PoolAgainstInstantiating)->Iterations(50);

} // namespace
