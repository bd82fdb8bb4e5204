#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Object.h"

namespace Engine {

class SceneObject;

enum class LoadMode { Single, Additive };

/// Says whether bodies of a scene meet those of the others, or live in a physics scene of their own, stepped by hand.
enum class ScenePhysics { Shared, Own };

/// The base of data that a higher library keeps with a scene. It ends with the scene.
struct SceneExtension {
    virtual ~SceneExtension() = default;
};

/// A set of objects that come and go together.
class Scene final : public Object {
public:
    const std::string& Name() const { return _name; }
    /// Gives the roots in order.
    const std::vector<SceneObject*>& Roots() const { return _roots; }
    /// Answers whether the scene is loaded. It is not while its objects are still being made, nor once it was unloaded.
    bool IsLoaded() const { return _loaded; }
    ScenePhysics Physics() const { return _physics; }

    /// This belongs to the physics library.
    std::unique_ptr<SceneExtension> Extension;

private:
    friend class Lifecycle;
    friend class SceneObject;
    friend class World;

    Scene(std::string name, ScenePhysics physics)
        : _name(std::move(name))
        , _physics(physics)
    {
    }
    ~Scene();
    friend std::default_delete<Scene>;

    std::string _name;
    std::vector<SceneObject*> _roots; ///< The scene owns its roots.
    ScenePhysics _physics;
    bool _loaded = false;
};

/// A scene on its way in or out.
class SceneOperation final {
public:
    /// Gives a number from 0 to 1. It stays at 0.9 while activation is not allowed.
    float Progress() const { return _progress; }
    /// Answers whether the scene's objects are active, or gone.
    bool IsDone() const { return _progress == 1.0f; }

    /// The scene waits, ready, while this is false.
    bool AllowActivation = true;

    /// Gives up a scene that has not begun. It is gone in the next frame.
    void Cancel() { _isCancelled = true; }

private:
    friend class World;
    bool _isCancelled = false;
    float _progress = 0.0f;
};

} // namespace Engine
