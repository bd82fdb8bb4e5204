#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"

/// Stands on a root object of a scene, with the behaviours by which the rest of the client knows the scene.
class SceneRootHolder final : public Engine::Behaviour {
public:
    const Engine::List<Engine::Ref<Engine::Behaviour>>& RootObjects() const { return _objects; }

    FIELDS(FIELD(_objects))

private:
    Engine::List<Engine::Ref<Engine::Behaviour>> _objects;
};

/// Knows the designated behaviours of all loaded scenes, scene by scene.
class SceneRootObjects final {
public:
    /// Takes the holders of a scene that was loaded, in place of what was known under its name.
    void Collect(const Engine::Scene& scene);
    void Remove(const Engine::Scene& scene);

    /// Gives the first behaviour that is a T, or null.
    template <class T>
    T* Find() const
    {
        for (const auto& [scene, objects] : _rootObjects)
            for (const auto& object : objects)
                if (T* found = dynamic_cast<T*>(object.Get()))
                    return found;
        return nullptr;
    }

private:
    std::vector<std::pair<std::string, std::vector<Engine::Ref<Engine::Behaviour>>>> _rootObjects;
};
