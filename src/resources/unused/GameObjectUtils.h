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
    /// Destroys the object at the end of the frame, and inside the developers' tools at once.
    static void DestroyGameObject(Engine::SceneObject& gameObject);
    /// Gives a path such as "/Root/Panel/Title".
    static std::string GetGameObjectPath(const Engine::SceneObject& gameObject);

    struct AnimationRoot {
        Engine::SceneObject* Root = nullptr;
        Engine::ClipPlayer* Animation = nullptr;
    };
    /// Gives the nearest object from this one up that plays clips, or none.
    static AnimationRoot GetGameObjectAnimationRoot(Engine::SceneObject& gameObject);

    /// Copies the declared fields. Behaviours of two classes are an exception.
    static void CopyComponentValues(Engine::Behaviour& dst, Engine::Behaviour& src);

    /// Gives the first such behaviour on the scenes, or else a new one that survives them, on an object of this name or
    /// of that of its class.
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
