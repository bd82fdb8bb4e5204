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
    PhysicsStep, ///< each 0.0075 s of game time: after `OnFixedUpdate`, bodies move and contacts are told
    PhysicsSeen, ///< once a frame, after its last step: what moved is put where it is seen
    Pointer, ///< touches, clicks, keys; then `OnUpdate` and routines run
    Motion, ///< tweens, then animators and clips; then `OnLateUpdate` runs
    Layout, ///< rectangles get their places; then `OnAfterLayout` runs
    Labels,
    Draw,
    EndOfFrame, ///< after the end-of-frame routines
    Count,
};

/// Everything that lives in a run of the game, or in one test: its scenes, and the driver that runs them frame by
/// frame.
class World final : public Object {
public:
    /// Becomes the current one, with an empty scene.
    World();
    ~World();

    /// There must be one.
    static World& Current();
    static bool HasCurrent();

    /// What data files may name, and where they come from.
    BehaviourRegistry& Classes() { return *_classes; }
    Engine::Content& Content() { return *_content; }

    // --- Frames

    /// More physics steps than this are left out of a frame: after a stall the game goes on from where it was.
    static constexpr int MAX_PHYSICS_STEPS = 40;

    /// Runs one whole frame of so many unscaled seconds, on the clocks of engine/base/Clock.h.
    void Step(float seconds);
    /// What is done at this place of each frame, in order of adding.
    UniqueEvent<>& At(FramePhase phase) { return _phases[static_cast<size_t>(phase)]; }

    // --- Objects

    /// An active object at the origin: under a parent, or a root of the active scene.
    SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    /// A root of this scene.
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

    /// The first on an active object of the loaded scenes. Null when there is none.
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
    /// The first active object with exactly this name.
    SceneObject* FindObject(std::string_view name) const;
    /// Each active object of the loaded scenes, parents first, until the function says false.
    void ForEachActive(const std::function<bool(SceneObject&)>& function) const;

    /// Grows whenever objects are added, moved in the tree, switched or destroyed anywhere.
    uint32_t TreeVersion() const;

    // --- Scenes

    /// Loads a scene in a later frame; null when there is no such scene. `Single` replaces all scenes that are loaded
    /// then.
    std::shared_ptr<SceneOperation> LoadScene(std::string_view name, LoadMode mode = LoadMode::Single,
                                              ScenePhysics physics = ScenePhysics::Shared);
    /// In a later frame. Null, and no harm, when it is not loaded.
    std::shared_ptr<SceneOperation> UnloadScene(std::string_view name);
    /// A scene made by code in place of a file.
    void DefineScene(std::string name, std::function<void(Scene&)> build);

    /// Where new objects go, and whose name the game's states compare.
    Scene& ActiveScene() const { return *_activeScene; }
    /// Loaded or still loading: see `Scene::IsLoaded`. Null when neither.
    Scene* FindScene(std::string_view name) const;
    const std::vector<std::unique_ptr<Scene>>& Scenes() const { return _scenes; }
    /// Of the objects that stay when scenes are replaced.
    Scene& SurvivingScene() { return *_surviving; }
    /// Of objects that are there to be copied: they are never active.
    Scene& TemplateScene() { return *_templates; }

    /// Raised in a later frame than the call that loads or unloads. An unloaded scene is only good as a key and by
    /// name.
    Event<Scene&, LoadMode> SceneLoaded;
    Event<Scene&> SceneUnloaded;

    // --- Application: told to the behaviours of active objects

    void SetPaused(bool paused);
    void SetFocused(bool focused);
    void Quit();
    /// From here on nobody should make objects that survive.
    bool IsQuitting() const { return _quitting; }

private:
    friend class Lifecycle;

    /// A scene's way in or out, one step a frame.
    struct SceneChange {
        Ref<Scene> Target;
        LoadMode Mode = LoadMode::Additive;
        std::function<void(Scene&)> Build; ///< none to unload, or when it has been built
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
