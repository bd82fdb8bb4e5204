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

/// A behaviour of a pooled object that must look like new each time the object is handed out again.
class IGameObjectPoolResetable {
public:
    virtual void Reset() = 0;

protected:
    ~IGameObjectPoolResetable() = default;
};

/// Hears of every object that was put back.
class IGameObjectsPoolDelegate {
public:
    virtual void ObjectDidDespawn(GameObjectsPool& pool, const std::string& prefabPath,
                                  Engine::SceneObject& object) = 0;

protected:
    ~IGameObjectsPoolDelegate() = default;
};

/// Tells a pooled object which pool it belongs to.
class BelongsToPool final : public Engine::Behaviour {
public:
    std::string PrefabPath;
    bool Despawned = false; ///< The object is in its pool.
    Engine::Ref<GameObjectsPool> Pool;
};

/// Keeps one scene's objects for reuse, by the template that they were made from. An object in the pool is switched off
/// and lies far outside of what is seen.
class GameObjectsPool final : public MultiSceneObjectHolder<GameObjectsPool>, public IObjectsPool {
public:
    IGameObjectsPoolDelegate* Delegate = nullptr;

    /// Gives an object from the pool, where it was left for the caller to place, or else a new one. The answer is null
    /// when there is no such template.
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
    /// Loads the template first, while the game goes on. New objects come in the scene that is then active.
    std::shared_ptr<ISpawnOperation> SpawnAsync(const std::string& prefabPath, bool active) override;

    /// Takes an object that some pool made.
    void Despawn(Engine::SceneObject* despawnedObject);
    /// Puts an object back into its own pool, or destroys it when it has none.
    static void SafeDespawn(Engine::SceneObject* despawnedObject);

    /// Makes sure that at least `count` objects are free.
    void Preload(const std::string& pathToPrefab, int count);
    /// Adds free objects, once the template is there: `StartRoutine(pool.PreloadAsync(path, 3))`.
    Engine::Routine PreloadAsync(std::string prefabPath, int quantity);
    /// Destroys free objects, at most `count` of them.
    void DeleteFreeObject(const std::string& pathToPrefab, int count);

protected:
    void InitByScene(Engine::Scene& scene) override;

private:
    class SpawnAsyncOperation;

    Engine::SceneObject* TakeFree(const std::string& prefabPath, bool active);
    BelongsToPool& Adopt(Engine::SceneObject& object, const std::string& prefabPath);
    void PutBack(BelongsToPool& pooled);

    Engine::Ref<Engine::SceneObject> _root; ///< The free objects hang on this one.
    /// The object that came last stands last.
    std::unordered_map<std::string, std::vector<Engine::Ref<BelongsToPool>>> _freeObjects;
};
