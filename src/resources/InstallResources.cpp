/*
 * Connects the resource code to the foundation and to a world. One static object answers the
 * foundation's requests for pools, despawning and sprites, and the packaged content becomes the
 * source that the world reads from. A sprite request passes to the resource system, and its typed
 * load comes back behind the foundation's interface.
 */
#include "resources/InstallResources.h"

#include "engine/picture/Sprite.h"
#include "engine/scene/World.h"
#include "foundation/AssetSource.h"
#include "resources/GameObjectsPool.h"
#include "resources/PackagedContent.h"
#include "resources/ResourceSystem.h"

namespace {

class SpriteLoadOperation final : public ISpriteLoadOperation {
public:
    explicit SpriteLoadOperation(std::shared_ptr<ObjectLoadOperation<Engine::Sprite>> load)
        : _load(std::move(load))
    {
    }

    // Asking does the work: the first call in a later frame than the request performs the load, so
    // Object() stays null until somebody has polled this.
    bool IsDone() const override { return _load->isDone(); }
    std::shared_ptr<Engine::Asset> Object() const override { return _load->Object(); }

private:
    std::shared_ptr<ObjectLoadOperation<Engine::Sprite>> _load;
};

/// Answers what the foundation asks of the resources.
class AssetSource final : public IAssetSource {
public:
    IObjectsPool& PoolOf(Engine::Scene& scene) override { return GameObjectsPool::InstanceForScene(scene); }
    void SafeDespawn(Engine::SceneObject* object) override { GameObjectsPool::SafeDespawn(object); }
    std::shared_ptr<ISpriteLoadOperation> LoadSpriteAsync(const std::string& path) override
    {
        const ResourceSystem* resources = ResourceSystem::Instance();
        auto load = resources ? resources->LoadAssetAsync<Engine::Sprite>(path) : nullptr;
        return load ? std::make_shared<SpriteLoadOperation>(std::move(load)) : nullptr;
    }
};

} // namespace

void InstallResources(Engine::World& world)
{
    static AssetSource source;
    // The pointer outlives this call, which is why the source is static.
    IAssetSource::Instance = &source;
    PackagedContent::Instance().OpenBuiltIn();
    world.Content().SetSource(&PackagedContent::Instance());
}
