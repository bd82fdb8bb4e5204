/*
 * Hands out copies of templates and takes them back for reuse, in one list of free objects for
 * each template path. Spawn and SpawnAsync try TakeFree first and load the template only when
 * nothing is free. Adopt marks a new copy with its path and pool, and PutBack needs that mark to
 * find the right list. An object is either in use or in its list, and the Despawned flag says
 * which.
 */
#include "resources/GameObjectsPool.h"

#include <utility>

#include "engine/base/Random.h"
#include "resources/ResourceSystem.h"

using Engine::Log;
using Engine::SceneObject;

namespace {

const Engine::Vector3 FAR_AWAY{-1000.0f, -1000.0f, -1000.0f};

// Gives null when there is no resource system; callers treat that like a template that cannot be
// had.
std::shared_ptr<ObjectLoadOperation<SceneObject>> LoadAsync(const std::string& path)
{
    const ResourceSystem* resources = ResourceSystem::Instance();
    return resources ? resources->LoadAssetAsync<SceneObject>(path) : nullptr;
}

} // namespace

/// A spawn that waits for its template.
class GameObjectsPool::SpawnAsyncOperation final : public ISpawnOperation {
public:
    // A free object is taken at once. Nothing is loaded then, and the first MoveNext already
    // answers false.
    SpawnAsyncOperation(GameObjectsPool& pool, std::string prefabPath, bool active)
        : _pool(pool)
        , _prefabPath(std::move(prefabPath))
        , _isObjectActive(active)
    {
        _result = pool.TakeFree(_prefabPath, active);
        if (!_result)
            _objectLoadOperation = LoadAsync(_prefabPath);
    }

    // True means keep waiting. The end comes with a result, or without one if the load failed, was
    // cancelled or the pool is gone.
    bool MoveNext() override
    {
        if (!_objectLoadOperation || !_pool)
            return false;
        if (!_objectLoadOperation->isDone())
            return true;
        // The exchange empties the member, so a further call ends at once and makes no second
        // copy.
        if (const SceneObject* original = std::exchange(_objectLoadOperation, nullptr)->Object()) {
            SceneObject& copy = Engine::Instantiate(*original);
            copy.SetActive(_isObjectActive);
            _pool->Adopt(copy, _prefabPath);
            _result = &copy;
        }
        return false;
    }
    void Cancel() override { _objectLoadOperation = nullptr; }
    SceneObject* Result() const override { return _result.Get(); }

private:
    Engine::Ref<GameObjectsPool> _pool;
    std::string _prefabPath;
    bool _isObjectActive;
    std::shared_ptr<ObjectLoadOperation<SceneObject>> _objectLoadOperation;
    Engine::Ref<SceneObject> _result;
};

void GameObjectsPool::InitByScene(Engine::Scene& scene)
{
    _root = &Engine::World::Current().Create("GameObjectsPool_" + scene.Name(), scene);
    // Free objects are hung under this root, which is what takes them out of sight.
    _root->SetPosition(FAR_AWAY);
}

SceneObject* GameObjectsPool::Spawn(const std::string& prefabPath, bool active)
{
    if (SceneObject* free = TakeFree(prefabPath, active))
        return free;
    const ResourceSystem* resources = ResourceSystem::Instance();
    const SceneObject* original = resources ? resources->LoadAsset<SceneObject>(prefabPath) : nullptr;
    if (!original)
        return nullptr;
    SceneObject& copy = Engine::Instantiate(*original);
    // Brings the copy into the pool's own scene, whichever one it was made in.
    copy.MoveTo(*Scene());
    copy.Name += std::to_string(Engine::Random::Shared().Between(0, 99));
    Adopt(copy, prefabPath);
    copy.SetActive(active);
    return &copy;
}

// Takes the object that was put back last. Null means that the caller has to make a new one.
SceneObject* GameObjectsPool::TakeFree(const std::string& prefabPath, bool active)
{
    const auto free = _freeObjects.find(prefabPath);
    if (free == _freeObjects.end() || free->second.empty())
        return nullptr;
    const Engine::Ref<BelongsToPool> pooled = free->second.back();
    // Removed before the check, so an entry whose object was destroyed does not turn up again.
    free->second.pop_back();
    if (!pooled) {
        Log::Error("Object can't be null here but it is {0}", prefabPath);
        return nullptr;
    }
    SceneObject& object = *pooled->Owner();
    // Reset runs while the object is still switched off, before the caller sees it.
    if (auto* resetable = object.FindBehaviour<IGameObjectPoolResetable>())
        resetable->Reset();
    // Left set, this would make PutBack refuse the object next time.
    pooled->Despawned = false;
    object.SetActive(active);
    return &object;
}

std::shared_ptr<ISpawnOperation> GameObjectsPool::SpawnAsync(const std::string& prefabPath, bool active)
{
    return std::make_shared<SpawnAsyncOperation>(*this, prefabPath, active);
}

BelongsToPool& GameObjectsPool::Adopt(SceneObject& object, const std::string& prefabPath)
{
    // Reuses the mark if the copy already carries one from its template.
    auto& pooled = object.GetOrAddBehaviour<BelongsToPool>();
    pooled.PrefabPath = prefabPath;
    pooled.Pool = this;
    return pooled;
}

void GameObjectsPool::Despawn(SceneObject* despawnedObject)
{
    if (!despawnedObject)
        return Log::Error("Can't despawn null object");
    if (auto* pooled = despawnedObject->FindBehaviour<BelongsToPool>())
        PutBack(*pooled);
    else
        Log::Error("Can't despawn {0}. It looks like it wasn't created by pool", despawnedObject->Name);
}

void GameObjectsPool::SafeDespawn(SceneObject* despawnedObject)
{
    if (!despawnedObject)
        return Log::Error("Can't despawn null object");
    auto* pooled = despawnedObject->FindBehaviour<BelongsToPool>();
    // Goes by the pool noted on the object, as a static function has none of its own.
    if (pooled && pooled->Pool)
        pooled->Pool->PutBack(*pooled);
    else
        despawnedObject->Destroy();
}

void GameObjectsPool::PutBack(BelongsToPool& pooled)
{
    SceneObject& object = *pooled.Owner();
    // A second entry for the same object would let two callers be given it at once.
    if (pooled.Despawned)
        return Log::Error("Can't despawn object which was already despawned {0} | {1}", object.Name, pooled.PrefabPath);
    object.SetActive(false);
    // The object keeps its local position and so moves along with the root: local (0, 0, 5) ends
    // up at about (-1000, -1000, -995).
    object.SetParent(_root.Get(), Engine::Keep::LocalPlacement);
    _freeObjects[pooled.PrefabPath].push_back(pooled);
    pooled.Despawned = true;
    // Told last, when the object is already free to be spawned again.
    if (Delegate)
        Delegate->ObjectDidDespawn(*this, pooled.PrefabPath, object);
}

void GameObjectsPool::Preload(const std::string& pathToPrefab, int count)
{
    std::vector<SceneObject*> objects;
    // All are spawned before the first is put back; otherwise each Spawn would get the same object
    // again. With 2 free and a count of 5, 2 are taken, 3 are made and 5 are free in the end.
    for (int i = 0; i < count; ++i)
        objects.push_back(Spawn(pathToPrefab, /*active=*/true));
    for (SceneObject* object : objects)
        Despawn(object);
}

Engine::Routine GameObjectsPool::PreloadAsync(std::string prefabPath, int quantity)
{
    // The pool may be destroyed during the wait, so it is asked for again afterwards.
    const Engine::Ref<GameObjectsPool> self = this;
    const auto load = LoadAsync(prefabPath);
    const auto isDone = [load] { return !load || load->isDone(); };
    co_await Engine::Until{isDone};
    if (!self || !load || !load->Object())
        co_return;
    // Unlike Preload, this adds to what is there: 2 free and a quantity of 5 make 7.
    for (int i = 0; i < quantity; ++i) {
        SceneObject& copy = Engine::Instantiate(*load->Object());
        copy.MoveTo(*Scene());
        PutBack(Adopt(copy, prefabPath));
    }
}

void GameObjectsPool::DeleteFreeObject(const std::string& pathToPrefab, int count)
{
    auto& free = _freeObjects[pathToPrefab];
    // Ends early when the list runs out. An entry whose object is already gone counts as one of
    // `count`.
    for (; count > 0 && !free.empty(); --count) {
        if (const Engine::Ref<BelongsToPool> pooled = free.back())
            pooled->Owner()->Destroy();
        free.pop_back();
    }
}
