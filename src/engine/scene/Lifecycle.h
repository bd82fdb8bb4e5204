#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/FrameCallbacks.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

/// Brings objects and behaviours to life and to their end. Every callback may change the tree, so the lists that are
/// walked here are copies, destroyed objects keep their memory until the end of the frame, and each step asks whether
/// it is still right.
class Lifecycle final {
public:
    /// Gives the life cycle of the current world.
    static Lifecycle& Current();

    FrameCallbacks Callbacks;
    RoutineRunner Routines;
    uint32_t TreeVersion = 0;

    /// Makes an object below a parent, or among the roots of a scene. It sleeps until `Wake`, whatever its parents do.
    SceneObject& AddAsleep(std::string name, SceneObject* parent, Scene& scene);
    SceneObject& CopyAsleep(const SceneObject& original, SceneObject* parent, Scene& scene);
    void Wake(const std::vector<SceneObject*>& objects);

    void Attach(SceneObject& object, SceneObject* parent, Scene& scene);
    void Detach(SceneObject& object);

    /// Makes objects and all below them active or inactive, as their switches and their parents' say.
    void Refresh(const std::vector<SceneObject*>& objects);
    /// Makes a behaviour run or stop, as its switch and its object say.
    void Refresh(Behaviour& behaviour);
    void Create(Behaviour& behaviour);

    void DestroyNow(SceneObject& object);
    void DestroyNow(Behaviour& behaviour);
    void DestroyLater(SceneObject& object) { _objectsToDestroy.push_back(&object); }
    void DestroyLater(Behaviour& behaviour) { _behavioursToDestroy.push_back(&behaviour); }
    void DestroyAll(Scene& scene);
    /// Frees a scene at the end of the frame, as it stays readable until then for those who looked it up before.
    void FreeLater(std::unique_ptr<Scene> scene) { _deadScenes.push_back(std::move(scene)); }

    /// Destroys all that was marked for it, and frees what was destroyed.
    void EndFrame();

private:
    static void SetScene(SceneObject& object, Scene& scene);
    static void SetActive(SceneObject& object, bool active, std::vector<SceneObject*>& changed);
    static void End(Behaviour& behaviour);
    static void EndLives(SceneObject& object);

    std::vector<SceneObject*> _objectsToDestroy;
    std::vector<Behaviour*> _behavioursToDestroy;
    std::vector<std::unique_ptr<SceneObject>> _deadObjects;
    std::vector<std::unique_ptr<Behaviour>> _deadBehaviours;
    std::vector<std::unique_ptr<Scene>> _deadScenes;
};

} // namespace Engine
