#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Ref.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "foundation/AssetSource.h"

/// Spawns objects and loads sprites over several frames. Each holder can ask about its own work, stop it, and give its
/// objects back. Equal requests that are still under way are one.
class AsyncLoader final : public Engine::Object {
public:
    using Holder = const Engine::Object*;

    struct SpawnRequest {
        /// The handler gets the path and the object, which is null when there is no such template. Set it on the
        /// request that you get.
        Engine::Action<const std::string&, Engine::SceneObject*> completeHandler;
        Holder holder = nullptr;
        std::string path;
        bool active = true;
        Engine::Ref<Engine::SceneObject> spawnedObject;

        bool IsHolder(Holder other) const { return holder == other; }
        bool Equals(const SpawnRequest& other) const
        {
            return holder == other.holder && path == other.path && active == other.active;
        }
        void Cancel();

    private:
        friend class AsyncLoader;
        std::shared_ptr<ISpawnOperation> asyncOperation;
        Engine::Routine routine;
    };

    struct LoadRequest {
        /// The handler gets the path and the sprite, which is null when there is no such asset.
        Engine::Action<const std::string&, const std::shared_ptr<Engine::Asset>&> completeHandler;
        Holder holder = nullptr;
        std::string path;
        std::shared_ptr<Engine::Asset> loadedObject;

        bool IsHolder(Holder other) const { return holder == other; }
        bool Equals(const LoadRequest& other) const { return holder == other.holder && path == other.path; }
        void Cancel();

    private:
        friend class AsyncLoader;
        std::shared_ptr<ISpriteLoadOperation> asyncOperation;
        Engine::Routine routine;
    };

    std::shared_ptr<SpawnRequest> SpawnObjectAsync(std::string path, Holder holder, bool active);
    std::shared_ptr<LoadRequest> LoadSpriteAsync(std::string path, Holder holder);

    bool HasLoadOperationsForHolder(Holder holder) const;
    bool HasSpawnOperationsForHolder(Holder holder) const;
    bool HasAnyOperationsForHolder(Holder holder) const
    {
        return HasLoadOperationsForHolder(holder) || HasSpawnOperationsForHolder(holder);
    }

    /// Ends the work that is under way, without telling anybody.
    void StopLoadForHolder(Holder holder);
    /// Gives back the objects that were spawned.
    void UnloadForHolder(Holder holder);
    /// Stops and gives back everything, for all holders.
    void Reset();

private:
    template <class Request>
    using Requests = std::vector<std::shared_ptr<Request>>;

    template <class Request>
    std::shared_ptr<Request> Begin(Requests<Request>& pending, std::shared_ptr<Request> request,
                                   Engine::Routine (AsyncLoader::*steps)(std::shared_ptr<Request>));
    Engine::Routine Spawn(std::shared_ptr<SpawnRequest> request);
    Engine::Routine Load(std::shared_ptr<LoadRequest> request);

    Engine::Ref<Engine::Scene> _poolScene; ///< The scene that was active at the first spawn.
    Requests<SpawnRequest> _spawnRequests;
    Requests<SpawnRequest> _spawnedRequests;
    Requests<LoadRequest> _loadRequests;
};
