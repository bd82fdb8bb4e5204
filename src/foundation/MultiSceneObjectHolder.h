#pragma once

#include <memory>
#include <unordered_map>
#include <utility>

#include "engine/base/Ref.h"
#include "engine/scene/Scene.h"
#include "engine/scene/World.h"

/// The base of a plain object that each scene has one of. It is made on first use and goes with its scene: `class
/// GameObjectsPool : public MultiSceneObjectHolder<GameObjectsPool>`.
template <class TSceneSingletonObject>
class MultiSceneObjectHolder : public Engine::Object {
public:
    virtual ~MultiSceneObjectHolder() = default;

    static TSceneSingletonObject& InstanceForScene(Engine::Scene& scene)
    {
        // A scene of a world that ended may have lain at the same place.
        const auto found = instances.find(&scene);
        if (found != instances.end() && found->second->_scene)
            return *found->second;

        auto instance = std::make_unique<TSceneSingletonObject>();
        MultiSceneObjectHolder& holder = *instance;
        holder.InitByScene(scene);
        holder._scene = &scene;
        Engine::World::Current().SceneUnloaded.Add({*instance, &MultiSceneObjectHolder::OnSceneUnloaded});
        return *(instances[&scene] = std::move(instance));
    }
    static TSceneSingletonObject& InstanceForCurrentScene()
    {
        return InstanceForScene(Engine::World::Current().ActiveScene());
    }

    /// Gives the scene that the object serves. There is none during `InitByScene`.
    Engine::Scene* Scene() const { return _scene.Get(); }

protected:
    virtual void InitByScene(Engine::Scene& scene) = 0;

private:
    void OnSceneUnloaded(Engine::Scene& scene)
    {
        const auto found = instances.find(&scene);
        if (found == instances.end() || found->second.get() != this)
            return;
        Engine::World::Current().SceneUnloaded.Remove({*this, &MultiSceneObjectHolder::OnSceneUnloaded});
        instances.erase(found); // This object goes with the entry.
    }

    static inline std::unordered_map<const Engine::Scene*, std::unique_ptr<TSceneSingletonObject>> instances;

    Engine::Ref<Engine::Scene> _scene;
};
