#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/scene/Behaviour.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "foundation/AssetSource.h"
#include "foundation/MultiSceneObjectHolder.h"
#include "resources/LoadedAsset.h"

class GameObjectsPool;

/// On a behaviour of a pooled object that must look like new each time it is handed out again.
class IGameObjectPoolResetable {
public:
    virtual void Reset() = 0;

protected:
    ~IGameObjectPoolResetable() = default;
};

/// Told of every object that was put back.
class IGameObjectsPoolDelegate {
public:
    virtual void ObjectDidDespawn(GameObjectsPool& pool, const std::string& prefabPath,
                                  Engine::SceneObject& object) = 0;

protected:
    ~IGameObjectsPoolDelegate() = default;
};

/// What a pooled object knows of its pool.
class BelongsToPool final : public Engine::Behaviour {
public:
    std::string PrefabPath;
    bool Despawned = false; ///< it is in its pool
    Engine::Ref<GameObjectsPool> Pool;
};

/// Keeps one scene's objects for reuse, by the template that they were made from. An object in the pool is switched off
/// and lies far outside of what is seen.
class GameObjectsPool final : public MultiSceneObjectHolder<GameObjectsPool>, public IObjectsPool {
public:
    IGameObjectsPoolDelegate* Delegate = nullptr;

    /// One from the pool, where it was left for the caller to place, or else a new one. Null when there is no such
    /// template.
    Engine::SceneObject* Spawn(const std::string& prefabPath, bool active);
    template <std::derived_from<Engine::Behaviour> T>
    T* SpawnAndReturnComponent(const std::string& pathToPrefab, bool autoCreate, bool active)
    {
        Engine::SceneObject* object = Spawn(pathToPrefab, active);
        if (!object)
            return nullptr;
        if (autoCreate)
            return &object->GetOrAddBehaviour<T>();
        T* component = object->FindBehaviour<T>();
        if (!component)
            Engine::Log::Error("Missing component {0} on prefab {1}", Engine::TypeName<T>(), pathToPrefab);
        return component;
    }
    /// The template is loaded first, while the game goes on. New objects come in the scene that is then active.
    std::shared_ptr<ISpawnOperation> SpawnAsync(const std::string& prefabPath, bool active) override;

    /// Takes an object that some pool made.
    void Despawn(Engine::SceneObject* despawnedObject);
    /// Puts an object back into its own pool, or destroys it when it has none.
    static void SafeDespawn(Engine::SceneObject* despawnedObject);

    /// Sees to it that so many are free.
    void Preload(const std::string& pathToPrefab, int count);
    /// Adds so many, once the template is there: `StartRoutine(pool.PreloadAsync(path, 3))`.
    Engine::Routine PreloadAsync(std::string prefabPath, int quantity);
    /// Destroys free ones, at most so many.
    void DeleteFreeObject(const std::string& pathToPrefab, int count);

protected:
    void InitByScene(Engine::Scene& scene) override;

private:
    class SpawnAsyncOperation;

    Engine::SceneObject* TakeFree(const std::string& prefabPath, bool active);
    BelongsToPool& Adopt(Engine::SceneObject& object, const std::string& prefabPath);
    void PutBack(BelongsToPool& pooled);

    Engine::Ref<Engine::SceneObject> _root; ///< of the free objects
    std::unordered_map<std::string, std::vector<Engine::Ref<BelongsToPool>>> _freeObjects; ///< the latest last
};
