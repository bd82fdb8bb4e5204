#pragma once

#include <concepts>
#include <string>

#include "engine/base/TypeName.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

namespace Engine {
class ClipPlayer;
}

/// Small things that tools and loaders need of scene objects.
class GameObjectUtils final {
public:
    /// At the end of the frame; inside the developers' tools at once.
    static void DestroyGameObject(Engine::SceneObject& gameObject);
    /// "/Root/Panel/Title"
    static std::string GetGameObjectPath(const Engine::SceneObject& gameObject);

    struct AnimationRoot {
        Engine::SceneObject* Root = nullptr;
        Engine::ClipPlayer* Animation = nullptr;
    };
    /// The nearest object from this one up that plays clips; none when there is none.
    static AnimationRoot GetGameObjectAnimationRoot(Engine::SceneObject& gameObject);

    /// Copies the declared fields. Behaviours of two classes are an exception.
    static void CopyComponentValues(Engine::Behaviour& dst, Engine::Behaviour& src);

    /// The first on the scenes, else a new one that survives them, on an object of this name or of that of its class.
    template <std::derived_from<Engine::Behaviour> T>
    static T& CreateOrGetSingletonBehaviour(const std::string& name = {})
    {
        Engine::World& world = Engine::World::Current();
        if (T* found = world.FindBehaviour<T>())
            return *found;
        T& made = world.Create<T>(name.empty() ? std::string(Engine::TypeName<T>()) : name);
        made.Owner()->SurviveScenes();
        return made;
    }
};
