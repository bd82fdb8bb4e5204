#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Object.h"

namespace Engine {

class SceneObject;

enum class LoadMode { Single, Additive };

/// Whether bodies of a scene meet those of the others, or live in a physics scene of their own, stepped by hand.
enum class ScenePhysics { Shared, Own };

/// What a higher library keeps with a scene; it ends with the scene.
struct SceneExtension {
    virtual ~SceneExtension() = default;
};

/// A set of objects that come and go together.
class Scene final : public Object {
public:
    const std::string& Name() const { return _name; }
    /// In order.
    const std::vector<SceneObject*>& Roots() const { return _roots; }
    /// False while its objects are still being made, and again once it was unloaded.
    bool IsLoaded() const { return _loaded; }
    ScenePhysics Physics() const { return _physics; }

    /// The slot of the physics library.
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
    std::vector<SceneObject*> _roots; ///< owned
    ScenePhysics _physics;
    bool _loaded = false;
};

/// A scene on its way in or out.
class SceneOperation final {
public:
    /// 0 to 1. It stays at 0.9 while activation is not allowed.
    float Progress() const { return _progress; }
    /// The scene's objects are active, or gone.
    bool IsDone() const { return _progress == 1.0f; }

    /// Set to false to have the scene wait, ready, until it is set again.
    bool AllowActivation = true;

    /// Gives up a scene that has not begun: it is gone in the next frame.
    void Cancel() { _isCancelled = true; }

private:
    friend class World;
    bool _isCancelled = false;
    float _progress = 0.0f;
};

} // namespace Engine
