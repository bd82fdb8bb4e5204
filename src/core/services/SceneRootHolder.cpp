/*
 * Keeps the designated behaviours listed by scene, with the scene's name as the key for both
 * adding and dropping an entry.
 */
#include "core/services/SceneRootHolder.h"

void SceneRootObjects::Collect(const Engine::Scene& scene)
{
    Remove(scene);
    std::vector<Engine::Ref<Engine::Behaviour>> objects;
    for (const Engine::SceneObject* root : scene.Roots())
        if (const auto* holder = root->FindBehaviour<SceneRootHolder>())
            objects.insert(objects.end(), holder->RootObjects().begin(), holder->RootObjects().end());
    // A scene without designated behaviours leaves no entry.
    if (!objects.empty())
        _rootObjects.emplace_back(scene.Name(), std::move(objects));
}

void SceneRootObjects::Remove(const Engine::Scene& scene)
{
    std::erase_if(_rootObjects, [&](const auto& entry) { return entry.first == scene.Name(); });
}
