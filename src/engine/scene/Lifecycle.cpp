/*
 * Keeps the tree of scene objects and drives their behaviours' callbacks through creation,
 * enabling, disabling and destruction. Changes set flags first and run callbacks afterwards, since
 * a callback may re-enter this class and must then see the new state. Refresh works out which
 * objects changed, then hands their behaviours to Create and to the Refresh for one behaviour.
 * Destruction goes through the same path to switch things off, then parks the dead in lists that
 * EndFrame frees.
 */
#include "engine/scene/Lifecycle.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/base/Scratch.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/World.h"

namespace Engine {

Lifecycle& Lifecycle::Current() { return *World::Current()._lifecycle; }

SceneObject& Lifecycle::AddAsleep(std::string name, SceneObject* parent, Scene& scene)
{
    auto* object = new SceneObject(std::move(name));
    if (parent)
        object->Layer = parent->Layer;
    Attach(*object, parent, parent ? parent->Scene() : scene);
    return *object;
}

void Lifecycle::Wake(const std::vector<SceneObject*>& objects)
{
    // All flags are cleared before Refresh, so a parent and child that are both listed wake
    // together: the parent's pass also activates the child, whose own pass then finds nothing to
    // change.
    for (SceneObject* object : objects)
        object->_asleep = false;
    Refresh(objects);
}

void Lifecycle::Attach(SceneObject& object, SceneObject* parent, Scene& scene)
{
    object._parent = parent;
    if (object._scene != &scene)
        SetScene(object, scene);
    // Siblings takes no argument and goes by the object's own state, so the new parent and scene
    // must be set by now.
    object.Siblings().push_back(&object);
    object.MarkMoved();
    ++TreeVersion;
}

// Leaves _parent and _scene as they were. For a move this must come before Attach, which
// overwrites them.
void Lifecycle::Detach(SceneObject& object)
{
    std::erase(object.Siblings(), &object);
    ++TreeVersion;
}

void Lifecycle::SetScene(SceneObject& object, Scene& scene)
{
    object._scene = &scene;
    for (SceneObject* child : object._children)
        SetScene(*child, scene);
}

void Lifecycle::Refresh(const std::vector<SceneObject*>& objects)
{
    Scratch<SceneObject*> changed;
    for (SceneObject* object : objects) {
        const bool isParentActive = object->_parent ? object->_parent->_active : object->_scene->_loaded;
        const bool active = isParentActive && object->_activeSelf && !object->_asleep && !object->_dying;
        if (object->_active != active)
            SetActive(*object, active, *changed);
    }
    if (changed->empty())
        return;
    ++TreeVersion;

    Scratch<Behaviour*> behaviours;
    // Routines are gathered before any callback runs and stopped after OnDisabled, so one that a
    // callback starts meanwhile is not in this list.
    std::vector<Routine> ended;
    for (const SceneObject* object : *changed) {
        behaviours->insert(behaviours->end(), object->_behaviours.begin(), object->_behaviours.end());
        if (!object->_active && object->_hasRoutines)
            std::ranges::copy(Routines.On(*object), std::back_inserter(ended));
    }
    // OnCreated runs for the whole batch before the first OnEnabled, so with two new behaviours
    // the order is created, created, enabled, enabled.
    for (Behaviour* behaviour : *behaviours)
        Create(*behaviour);
    for (Behaviour* behaviour : *behaviours)
        Refresh(*behaviour);
    for (Routine& routine : ended)
        routine.Stop();
}

void Lifecycle::SetActive(SceneObject& object, bool active, std::vector<SceneObject*>& changed)
{
    object._active = active;
    changed.push_back(&object);
    // A child that is switched off, asleep or dying is skipped with all below it. Parents enter
    // the list before their children.
    for (SceneObject* child : object._children)
        if (child->_active != active && child->_activeSelf && !child->_asleep && !child->_dying)
            SetActive(*child, active, changed);
}

void Lifecycle::Create(Behaviour& behaviour)
{
    if (behaviour._stage != Behaviour::Stage::Made || behaviour._dying || !behaviour._owner->_active)
        return;
    // This stage keeps a nested call from running OnCreated twice, and holds back OnEnabled until
    // OnCreated has returned.
    behaviour._stage = Behaviour::Stage::BeingCreated;
    Guarded([&] { behaviour.OnCreated(); });
    // OnCreated may have destroyed the behaviour, and Destroyed must not be turned back into
    // Created.
    if (behaviour._stage == Behaviour::Stage::BeingCreated)
        behaviour._stage = Behaviour::Stage::Created;
}

void Lifecycle::Refresh(Behaviour& behaviour)
{
    const bool running = behaviour._stage == Behaviour::Stage::Created && behaviour._enabled && !behaviour._dying
        && behaviour._owner->_active;
    if (behaviour._running == running)
        return;
    // Set before the callback, so a nested Refresh compares against the new state and can answer
    // OnEnabled with OnDisabled.
    behaviour._running = running;
    if (running) {
        Callbacks.Add(behaviour);
        Guarded([&] { behaviour.OnEnabled(); });
    } else {
        Callbacks.Remove(behaviour);
        Guarded([&] { behaviour.OnDisabled(); });
    }
}

void Lifecycle::DestroyNow(SceneObject& object)
{
    if (object._dying || object._dead)
        return;
    object._dying = true;
    // The dying flag makes this switch off the object and its active children, so their OnDisabled
    // comes before the first OnDestroyed.
    Refresh({&object});

    std::vector<Behaviour*> behaviours;
    object.CollectBehaviours(behaviours);
    // Behaviours of an object that ends while its parent is being switched off have not been told yet.
    for (Behaviour* behaviour : behaviours)
        if (object.Holds(*behaviour->_owner))
            Refresh(*behaviour);
    for (Behaviour* behaviour : behaviours)
        // A callback may have saved a part of the tree by moving it elsewhere.
        if (object.Holds(*behaviour->_owner))
            End(*behaviour);

    if (object._dead)
        return; // A callback destroyed the object together with something above it.
    Detach(object);
    EndLives(object);
    _deadObjects.emplace_back(&object);
}

void Lifecycle::DestroyNow(Behaviour& behaviour)
{
    if (!behaviour._owner || behaviour._dying || behaviour._owner->_dead)
        return;
    behaviour._dying = true;
    Refresh(behaviour);
    for (Routine& routine : Routines.StartedBy(behaviour))
        routine.Stop();
    End(behaviour);
    // EndLives has already ended this behaviour along with its owner.
    if (behaviour._owner->_dead)
        return;
    std::erase(behaviour._owner->_behaviours, &behaviour);
    behaviour.EndLife();
    _deadBehaviours.emplace_back(&behaviour);
}

void Lifecycle::End(Behaviour& behaviour)
{
    // The stage changes first, so a second End does nothing. A behaviour still at Made gets no
    // OnDestroyed, as it never had OnCreated.
    const Behaviour::Stage before = std::exchange(behaviour._stage, Behaviour::Stage::Destroyed);
    if (before == Behaviour::Stage::Created || before == Behaviour::Stage::BeingCreated)
        Guarded([&] { behaviour.OnDestroyed(); });
}

void Lifecycle::EndLives(SceneObject& object)
{
    object._dead = true;
    object.EndLife();
    for (Behaviour* behaviour : object._behaviours) {
        behaviour->_dying = true;
        behaviour->EndLife();
    }
    for (SceneObject* child : object._children)
        EndLives(*child);
}

void Lifecycle::DestroyAll(Scene& scene)
{
    // Objects that callbacks make in the scene from here on are never active, and so end without a word.
    scene._loaded = false;
    Refresh(std::vector(scene._roots));
    while (!scene._roots.empty())
        DestroyNow(*scene._roots.front());
    scene.EndLife();
}

void Lifecycle::EndFrame()
{
    // Callbacks may mark more for destruction, so this repeats until both lists stay empty.
    while (!_objectsToDestroy.empty() || !_behavioursToDestroy.empty()) {
        for (Behaviour* behaviour : std::exchange(_behavioursToDestroy, {}))
            DestroyNow(*behaviour);
        for (SceneObject* object : std::exchange(_objectsToDestroy, {}))
            DestroyNow(*object);
    }
    Callbacks.EndFrame();
    // The lists are emptied first: objects that are freed may destroy more, which then waits for the next frame.
    const auto scenes = std::exchange(_deadScenes, {});
    const auto objects = std::exchange(_deadObjects, {});
    // Locals are destroyed in reverse order: behaviours go first, then objects, then scenes.
    const auto behaviours = std::exchange(_deadBehaviours, {});
}

} // namespace Engine
