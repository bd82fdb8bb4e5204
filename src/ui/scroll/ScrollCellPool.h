#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "foundation/MultiSceneObjectHolder.h"
#include "ui/scroll/ScrollViewData.h"

namespace UISystem {

/// Keeps a scene's free cells, by the template that they were made from; all lists of the scene share them. A cell
/// carries the template's path in its name: "Row[Assets/.../Row.prefab]".
class ScrollCellPool : public IScrollViewPool {
public:
    Engine::SceneObject* Spawn(std::string_view path) final;
    void Despawn(Engine::SceneObject* object) final;

protected:
    ~ScrollCellPool() = default;

    void MakeRoot(Engine::Scene& scene);
    virtual const Engine::SceneObject* LoadTemplate(std::string_view path) const = 0;

private:
    struct Kind {
        Engine::Vector2 Size; ///< The size of the cells before a list has stretched them.
        std::vector<Engine::Ref<Engine::SceneObject>> Free; ///< The free cells, the latest last.
    };

    Engine::Ref<Engine::SceneObject> _root;
    std::map<std::string, Kind, std::less<>> _kinds;
};

/// Makes cells from the built-in resources, by the path of their file.
class UIScrollViewInternalPool final : public MultiSceneObjectHolder<UIScrollViewInternalPool>, public ScrollCellPool {
public:
    /// Gives the part of a path that follows "Resources/", without the extension.
    static std::string StripPath(std::string_view path);

protected:
    void InitByScene(Engine::Scene& scene) override { MakeRoot(scene); }
    const Engine::SceneObject* LoadTemplate(std::string_view path) const override;
};

/// Makes cells from all of the game's content, including its packages. Lists use this pool when they are given no
/// other.
class ResourceSystemScrollPool final : public MultiSceneObjectHolder<ResourceSystemScrollPool>, public ScrollCellPool {
protected:
    void InitByScene(Engine::Scene& scene) override { MakeRoot(scene); }
    const Engine::SceneObject* LoadTemplate(std::string_view path) const override;
};

} // namespace UISystem
