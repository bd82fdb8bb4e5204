#pragma once

#include <mutex>
#include <string>

#include "engine/base/Ref.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Behaviour.h"
#include "engine/scene/World.h"
#include "foundation/Logger.h"

/// The base of a behaviour that exists once and stays when scenes change: `class SoundManager : public
/// MonoSingleton<SoundManager>`. The one that a scene brings is taken; without one, it is made.
template <class T>
class MonoSingleton : public Engine::Behaviour {
public:
    /// The answer is null, with an error line, when there is no world to make it in.
    static T* Instance()
    {
        const std::lock_guard lock(Instancelock);
        if (m_Instance)
            return m_Instance.Get();
        if (!Engine::World::HasCurrent()) {
            Debugging::Logger::LogError(std::string(Engine::TypeName<T>()),
                                        "Problem during the creation of " + Engine::FullTypeName<T>());
            return nullptr;
        }
        Engine::World& world = Engine::World::Current();
        T* instance = world.FindBehaviour<T>();
        m_Instance = instance ? instance : &world.Create<T>(Engine::FullTypeName<T>());
        m_Instance->Owner()->SurviveScenes();
        m_Instance->Init();
        return m_Instance.Get();
    }
    /// Answers whether there is one, without making it.
    static bool Exists() { return static_cast<bool>(m_Instance); }

    /// Called once, when the behaviour was found or made.
    virtual void Init() { }

    void OnQuit() override { m_Instance = nullptr; }

private:
    // `Init` may ask for the instance that it sets up.
    static inline std::recursive_mutex Instancelock;
    static inline Engine::Ref<T> m_Instance;
};
