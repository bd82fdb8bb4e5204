#pragma once

#include <memory>
#include <string>

namespace Engine {
class Asset;
class Scene;
class SceneObject;
} // namespace Engine

/// An object template on its way into the scene.
class ISpawnOperation {
public:
    virtual ~ISpawnOperation() = default;
    /// Takes one step a frame. The answer is false when there is nothing left to do.
    virtual bool MoveNext() = 0;
    /// The operation then ends at its next step, without an object.
    virtual void Cancel() = 0;
    /// There is none before the end, and when there is no such template.
    virtual Engine::SceneObject* Result() const = 0;
};

/// A sprite on its way into memory; it cannot be stopped.
class ISpriteLoadOperation {
public:
    virtual ~ISpriteLoadOperation() = default;
    virtual bool IsDone() const = 0;
    virtual std::shared_ptr<Engine::Asset> Object() const = 0;
};

/// The pool of one scene's objects.
class IObjectsPool {
public:
    virtual std::shared_ptr<ISpawnOperation> SpawnAsync(const std::string& path, bool active) = 0;

protected:
    ~IObjectsPool() = default;
};

/// Everything that the foundation asks of the resources, which lie above it. They install themselves as `Instance`.
class IAssetSource {
public:
    static IAssetSource* Instance;

    virtual IObjectsPool& PoolOf(Engine::Scene& scene) = 0;
    /// Puts the object back into its pool, or destroys it when it has none. A null object gives an error line.
    virtual void SafeDespawn(Engine::SceneObject* object) = 0;
    /// The answer is null while the resources are not ready.
    virtual std::shared_ptr<ISpriteLoadOperation> LoadSpriteAsync(const std::string& path) = 0;

protected:
    ~IAssetSource() = default;
};
