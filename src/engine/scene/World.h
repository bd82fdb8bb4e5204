#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

class BehaviourRegistry;
class Content;
class Lifecycle;

/// The places in a frame where libraries above do their work, in their order. Callbacks of behaviours run in between.
enum class FramePhase {
    /// Bodies move and contacts are told, after `OnFixedUpdate`. This comes for each 0.0075 s of game time.
    PhysicsStep,
    PhysicsSeen, ///< Things that steps moved are put where they are seen. This comes once a frame, after its last step.
    Pointer, ///< Touches, clicks and keys are told. Then `OnUpdate` and routines run.
    Motion, ///< Tweens move, then animators and clips. Then `OnLateUpdate` runs.
    Layout, ///< Rectangles get their places. Then `OnAfterLayout` runs.
    Labels,
    Draw,
    EndOfFrame, ///< This comes after the end-of-frame routines.
    Count,
};

/// Everything that lives in a run of the game, or in one test: its scenes, and the driver that runs them frame by
/// frame.
class World final : public Object {
public:
    /// Makes a world, which becomes the current one, with an empty scene.
    World();
    ~World();

    /// Gives the current world. There must be one.
    static World& Current();
    static bool HasCurrent();

    /// The classes that data files may name, and the content that files come from.
    BehaviourRegistry& Classes() { return *_classes; }
    Engine::Content& Content() { return *_content; }

    // --- Frames

    /// The most physics steps that one frame takes. It leaves out the others, so that after a stall the game goes on
    /// from where it was.
    static constexpr int MAX_PHYSICS_STEPS = 40;

    /// Runs one whole frame of this length in unscaled seconds, on the clocks of engine/base/Clock.h.
    void Step(float seconds);
    /// Gives the event of this place in each frame. Its handlers run in order of adding.
    UniqueEvent<>& At(FramePhase phase) { return _phases[static_cast<size_t>(phase)]; }

    // --- Objects

    /// Makes an active object at the origin, under a parent or as a root of the active scene.
    SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    /// Makes an active object as a root of this scene.
    SceneObject& Create(std::string name, Scene& scene);
    template <std::derived_from<Behaviour> T>
    T& Create(std::string name, SceneObject* parent = nullptr)
    {
        return Create(std::move(name), parent).AddBehaviour<T>();
    }
    template <std::derived_from<Behaviour> T>
    T& Create(std::string name, Scene& scene)
    {
        return Create(std::move(name), scene).AddBehaviour<T>();
    }

    /// Gives the first T on an active object of the loaded scenes, or null when there is none.
    template <class T>
    T* FindBehaviour() const
    {
        return static_cast<T*>(FindActive([](const SceneObject& o) -> void* { return o.FindBehaviour<T>(); }));
    }
    template <class T>
    std::vector<T*> AllBehaviours() const
    {
        std::vector<T*> found;
        ForEachActive([&](SceneObject& object) {
            for (Behaviour* behaviour : object.Behaviours())
                if (T* wanted = dynamic_cast<T*>(behaviour))
                    found.push_back(wanted);
            return true;
        });
        return found;
    }
    /// Gives the first active object with exactly this name.
    SceneObject* FindObject(std::string_view name) const;
    /// Gives each active object of the loaded scenes to the function, parents first, until it says false.
    void ForEachActive(const std::function<bool(SceneObject&)>& function) const;

    /// Gives a number that grows whenever objects are added, moved in the tree, switched or destroyed anywhere.
    uint32_t TreeVersion() const;

    // --- Scenes

    /// Loads a scene in a later frame. The answer is null when there is no such scene. `Single` replaces all scenes
    /// that are loaded then.
    std::shared_ptr<SceneOperation> LoadScene(std::string_view name, LoadMode mode = LoadMode::Single,
                                              ScenePhysics physics = ScenePhysics::Shared);
    /// Unloads a scene in a later frame. The answer is null, and no harm is done, when it is not loaded.
    std::shared_ptr<SceneOperation> UnloadScene(std::string_view name);
    /// Defines a scene that is made by code instead of a file.
    void DefineScene(std::string name, std::function<void(Scene&)> build);

    /// Gives the scene where new objects go, and whose name the game's states compare.
    Scene& ActiveScene() const { return *_activeScene; }
    /// Gives a scene that is loaded or still loading, which `Scene::IsLoaded` tells apart. It is null when neither is
    /// so.
    Scene* FindScene(std::string_view name) const;
    const std::vector<std::unique_ptr<Scene>>& Scenes() const { return _scenes; }
    /// Gives the scene of the objects that stay when scenes are replaced.
    Scene& SurvivingScene() { return *_surviving; }
    /// Gives the scene of the objects that are there to be copied. They are never active.
    Scene& TemplateScene() { return *_templates; }

    /// Raised in a later frame than the call that loads or unloads. An unloaded scene is only good as a key and by
    /// name.
    Event<Scene&, LoadMode> SceneLoaded;
    Event<Scene&> SceneUnloaded;

    // --- Application (these are told to the behaviours of active objects)

    void SetPaused(bool paused);
    void SetFocused(bool focused);
    void Quit();
    /// Answers whether the application ends. From then on nobody should make objects that survive.
    bool IsQuitting() const { return _quitting; }

private:
    friend class Lifecycle;

    /// A scene's way in or out, one step a frame.
    struct SceneChange {
        Ref<Scene> Target;
        LoadMode Mode = LoadMode::Additive;
        /// The function is empty for a scene to unload, and once the scene has been built.
        std::function<void(Scene&)> Build;
        bool IsUnload = false;
        std::shared_ptr<SceneOperation> Operation = std::make_shared<SceneOperation>();
    };

    Scene& AddScene(std::string name, ScenePhysics physics);
    void StepScenes();
    bool Advance(SceneChange& change);
    void Activate(Scene& scene, LoadMode mode);
    void Unload(Scene& scene);
    void Raise(FramePhase phase);
    void TellActive(const std::function<void(Behaviour&)>& tell);
    void* FindActive(void* (*find)(const SceneObject&)) const;

    std::unique_ptr<BehaviourRegistry> _classes;
    std::unique_ptr<Lifecycle> _lifecycle;
    std::unique_ptr<Engine::Content> _content;
    std::array<UniqueEvent<>, static_cast<size_t>(FramePhase::Count)> _phases;
    std::vector<std::unique_ptr<Scene>> _scenes;
    std::unique_ptr<Scene> _surviving;
    std::unique_ptr<Scene> _templates;
    std::vector<SceneChange> _sceneChanges;
    std::unordered_map<std::string, std::function<void(Scene&)>> _definedScenes;
    Scene* _activeScene = nullptr;
    bool _quitting = false;
};

} // namespace Engine
