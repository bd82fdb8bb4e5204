/*
 * Keeps the scenes of a game and runs them one frame at a time. Loading or unloading only queues a
 * change; a later Step moves it on before the callbacks of that frame. Step then runs the
 * behaviour callbacks and the phase events in turn, in a fixed order. The surviving and template
 * scenes stand outside the list of scenes, so replacing scenes leaves them alone. Objects are
 * made, woken and destroyed through the Lifecycle, and one world at a time is reachable through a
 * file-wide pointer.
 */
#include "engine/scene/World.h"

#include <algorithm>
#include <cassert>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/Content.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/ObjectFile.h"

namespace Engine {

namespace {

World* current = nullptr;

} // namespace

World::World()
    : _classes(std::make_unique<BehaviourRegistry>())
    , _lifecycle(std::make_unique<Lifecycle>())
    , _content(std::make_unique<Engine::Content>())
    , _surviving(new Scene("Surviving", ScenePhysics::Shared))
    , _templates(new Scene("Templates", ScenePhysics::Shared))
{
    // Only one world may exist at a time. The destructor clears the pointer, so another can be
    // made after it.
    assert(!current);
    current = this;
    _surviving->_loaded = true;
    // There must be an active scene from the start, as Create and ActiveScene dereference it
    // without a check.
    _activeScene = &AddScene({}, ScenePhysics::Shared);
    _activeScene->_loaded = true;
}

World::~World()
{
    // This is set first, so that callbacks during the destruction see IsQuitting answer true. The
    // current pointer is cleared last, so that they can still reach Current.
    _quitting = true;
    for (const auto& scene : _scenes)
        _lifecycle->DestroyAll(*scene);
    _lifecycle->DestroyAll(*_surviving);
    _lifecycle->DestroyAll(*_templates);
    _lifecycle->Routines.StopAll();
    _lifecycle->EndFrame();
    current = nullptr;
}

World& World::Current()
{
    assert(current);
    return *current;
}

bool World::HasCurrent() { return current != nullptr; }

void World::Step(float seconds)
{
    Clock::Advance(seconds);
    StepScenes();
    FrameCallbacks& callbacks = _lifecycle->Callbacks;
    callbacks.BeginFrame();

    // Steps beyond the limit still call AdvanceFixed, which uses up their time without running
    // anything. At 0.0075 s a step, 40 steps cover 0.3 s of game time; what a longer frame owes
    // beyond that is dropped instead of burdening the next frame.
    for (int step = 0; Clock::AdvanceFixed(); ++step) {
        if (step >= MAX_PHYSICS_STEPS)
            continue;
        callbacks.Run(FrameCallback::FixedUpdate);
        Raise(FramePhase::PhysicsStep);
    }
    Raise(FramePhase::PhysicsSeen);
    Raise(FramePhase::Pointer);
    callbacks.Run(FrameCallback::Update);
    _lifecycle->Routines.RunFrame();
    Raise(FramePhase::Motion);
    callbacks.Run(FrameCallback::LateUpdate);
    Raise(FramePhase::Layout);
    callbacks.Run(FrameCallback::AfterLayout);
    Raise(FramePhase::Labels);
    Raise(FramePhase::Draw);
    _lifecycle->Routines.RunEndOfFrame();
    Raise(FramePhase::EndOfFrame);
    _lifecycle->EndFrame();
}

void World::Raise(FramePhase phase)
{
    Guarded([&] { At(phase).Raise(); });
}

SceneObject& World::Create(std::string name, SceneObject* parent)
{
    SceneObject& object = _lifecycle->AddAsleep(std::move(name), parent, *_activeScene);
    _lifecycle->Wake({&object});
    return object;
}

SceneObject& World::Create(std::string name, Scene& scene)
{
    SceneObject& object = _lifecycle->AddAsleep(std::move(name), nullptr, scene);
    _lifecycle->Wake({&object});
    return object;
}

// An inactive object is skipped with its whole subtree, yet the walk goes on to its siblings. The
// first false from the function ends all levels at once. The loop runs over the list of scenes
// itself, so the function must not add or remove scenes.
void World::ForEachActive(const std::function<bool(SceneObject&)>& function) const
{
    const auto walk = [&](const auto& self, const std::vector<SceneObject*>& objects) -> bool {
        return std::ranges::all_of(objects, [&](SceneObject* object) {
            return !object->IsActive() || (function(*object) && self(self, object->Children()));
        });
    };
    for (const auto& scene : _scenes)
        if (!walk(walk, scene->Roots()))
            return;
    walk(walk, _surviving->Roots());
}

// The search goes through void pointers so that the template in the header can use it. The
// function must return exactly the type that the caller casts back to.
void* World::FindActive(void* (*find)(const SceneObject&)) const
{
    void* found = nullptr;
    ForEachActive([&](SceneObject& object) { return !(found = find(object)); });
    return found;
}

SceneObject* World::FindObject(std::string_view name) const
{
    SceneObject* found = nullptr;
    ForEachActive([&](SceneObject& object) {
        if (object.Name == name)
            found = &object;
        return !found;
    });
    return found;
}

uint32_t World::TreeVersion() const { return _lifecycle->TreeVersion; }

Scene& World::AddScene(std::string name, ScenePhysics physics)
{
    // Scenes are held by pointer, so references to them stay good when the list grows.
    _scenes.emplace_back(new Scene(std::move(name), physics));
    return *_scenes.back();
}

void World::DefineScene(std::string name, std::function<void(Scene&)> build)
{
    _definedScenes[std::move(name)] = std::move(build);
}

std::shared_ptr<SceneOperation> World::LoadScene(std::string_view name, LoadMode mode, ScenePhysics physics)
{
    SceneChange change;
    change.Mode = mode;
    // A scene defined by code wins over a file of the same name. A file is read during this call,
    // but only turned into objects when the change is built.
    if (const auto defined = _definedScenes.find(std::string(name)); defined != _definedScenes.end()) {
        change.Build = defined->second;
    } else if (IContentSource* source = _content->Source()) {
        const std::string path = source->ScenePath(name);
        if (auto file = source->Read(path))
            change.Build = [path, file = std::move(*file)](Scene& scene) { ReadScene(file, path, scene); };
    }
    if (!change.Build) {
        Log::Error("There is no scene \"{0}\"", name);
        return nullptr;
    }
    // The scene joins the list now, not yet loaded, so FindScene finds it while it waits.
    change.Target = AddScene(std::string(name), physics);
    _sceneChanges.push_back(change);
    return change.Operation;
}

std::shared_ptr<SceneOperation> World::UnloadScene(std::string_view name)
{
    Scene* scene = FindScene(name);
    if (!scene)
        return nullptr;
    SceneChange change;
    change.Target = scene;
    change.IsUnload = true;
    _sceneChanges.push_back(change);
    return change.Operation;
}

Scene* World::FindScene(std::string_view name) const
{
    const auto found = std::ranges::find(_scenes, name, [](const auto& scene) { return scene->Name(); });
    return found == _scenes.end() ? nullptr : found->get();
}

void World::StepScenes()
{
    // Changes that listeners ask for come in the next frame.
    std::vector<SceneChange> held;
    // The queue is emptied before the loop, so a listener that asks for a change adds to a fresh
    // list and not to the one being walked.
    for (SceneChange& change : std::exchange(_sceneChanges, {}))
        if (!Advance(change))
            held.push_back(std::move(change));
    // Changes that still wait go before new ones. If A, B and C were queued, only B waits and a
    // listener adds D, the queue becomes B, D.
    _sceneChanges.insert(_sceneChanges.begin(), held.begin(), held.end());
}

/// Moves a change of scenes on, and answers whether it is complete.
bool World::Advance(SceneChange& change)
{
    constexpr float READY = 0.9f;
    // A target that is already gone counts as complete. A cancelled load is unloaded like any
    // other scene, even while it waits for activation.
    Scene* scene = change.Target.Get();
    if (scene && (change.IsUnload || change.Operation->_isCancelled)) {
        Unload(*scene);
    } else if (scene) {
        // Taking the function out makes the build run once, however many frames the change then
        // waits at 0.9 for AllowActivation.
        if (const auto build = std::exchange(change.Build, nullptr))
            Guarded([&] { build(*scene); });
        change.Operation->_progress = READY;
        if (!change.Operation->AllowActivation)
            return false;
        Activate(*scene, change.Mode);
    }
    change.Operation->_progress = 1.0f;
    return true;
}

void World::Activate(Scene& scene, LoadMode mode)
{
    if (mode == LoadMode::Single) {
        // The new scene becomes active before the others go, so that Unload has no need to look
        // for a successor or add an empty scene.
        _activeScene = &scene;
        // The scenes are gathered first because Unload erases from the list. The new scene is not
        // marked as loaded yet, so it is not among them, and neither are others still loading.
        std::vector<Scene*> replaced;
        for (const auto& other : _scenes)
            if (other->IsLoaded())
                replaced.push_back(other.get());
        for (Scene* other : replaced)
            Unload(*other);
    }
    scene._loaded = true;
    _lifecycle->Refresh(std::vector(scene.Roots()));
    Guarded([&] { SceneLoaded.Raise(scene, mode); });
}

void World::Unload(Scene& scene)
{
    // This is read before the scene is taken apart. Scenes without a name, and loads cancelled
    // before activation, go without an event.
    const bool isToldOf = scene.IsLoaded() && !scene.Name().empty();
    const auto place = std::ranges::find(_scenes, &scene, [](const auto& owned) { return owned.get(); });
    // Ownership is handed over before the erase, which would otherwise delete the scene that the
    // lines below still use.
    _lifecycle->FreeLater(std::move(*place));
    _scenes.erase(place);
    if (_activeScene == &scene) {
        const auto next = std::ranges::find_if(_scenes, [](const auto& other) { return other->IsLoaded(); });
        _activeScene = next != _scenes.end() ? next->get() : &AddScene({}, ScenePhysics::Shared);
        _activeScene->_loaded = true;
    }
    _lifecycle->DestroyAll(scene);
    if (isToldOf)
        Guarded([&] { SceneUnloaded.Raise(scene); });
}

void World::TellActive(const std::function<void(Behaviour&)>& tell)
{
    // The behaviours are gathered before any is told, as a callback may change the tree. Each
    // owner is checked again, since an earlier callback may have switched it off.
    std::vector<Behaviour*> behaviours;
    ForEachActive([&](SceneObject& object) {
        behaviours.insert(behaviours.end(), object.Behaviours().begin(), object.Behaviours().end());
        return true;
    });
    for (Behaviour* behaviour : behaviours)
        if (behaviour->Owner()->IsActive())
            Guarded([&] { tell(*behaviour); });
}

void World::SetPaused(bool paused)
{
    TellActive([&](Behaviour& behaviour) { behaviour.OnPause(paused); });
}

void World::SetFocused(bool focused)
{
    TellActive([&](Behaviour& behaviour) { behaviour.OnFocus(focused); });
}

void World::Quit()
{
    // The flag is set before the behaviours are told, so a repeated or nested call tells nobody.
    if (!std::exchange(_quitting, true))
        TellActive([](Behaviour& behaviour) { behaviour.OnQuit(); });
}

} // namespace Engine
