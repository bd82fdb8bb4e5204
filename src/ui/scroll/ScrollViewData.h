#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Object.h"
#include "engine/base/Vector.h"

namespace Engine {
class SceneObject;
}

namespace UISystem {

class UIScrollViewCell;

/// What a list shows. An index is that of the screen's own data, whichever end the list begins with.
class IScrollViewDataSource {
public:
    virtual int GetCellsCount() = 0;
    /// Fills a cell, which is still switched off when it is new.
    virtual void UpdateCellAtIndex(UIScrollViewCell& cell, int index) = 0;
    /// Which of the list's kinds of cells; empty for the first.
    virtual std::string GetCellTypeKeyForIndex(int /*index*/) { return {}; }
    /// None for the size of the cell's template. The cell is one of its kind, to measure with.
    virtual std::optional<Engine::Vector2> GetCellSizeForIndex(UIScrollViewCell& /*cell*/, int /*index*/,
                                                               Engine::Vector2 /*parentSize*/)
    {
        return std::nullopt;
    }

protected:
    ~IScrollViewDataSource() = default;
};

/// Hears what becomes of a list's cells.
class IScrollViewDelegate {
public:
    /// The time to add to the cell's `Handlers`.
    virtual void CellWillDraw(UIScrollViewCell& /*cell*/) { }
    virtual void CellWillHide(UIScrollViewCell& /*cell*/) { }
    /// The list was laid out, or jumped to a cell.
    virtual void TableReloaded() { }

protected:
    ~IScrollViewDelegate() = default;
};

/// Where a list gets its cells from, switched off, by the path of their template.
class IScrollViewPool {
public:
    /// Null when there is no such template.
    virtual Engine::SceneObject* Spawn(std::string_view path) = 0;
    virtual void Despawn(Engine::SceneObject* object) = 0;

protected:
    ~IScrollViewPool() = default;
};

/// One of the interfaces above, of an object that may end before the list does: it is then none.
template <class Interface>
class Served final {
public:
    Served() = default;
    Served(std::nullptr_t) { }
    template <class T>
    requires std::derived_from<T, Interface> && std::derived_from<T, Engine::Object> Served(T& object)
        : _object(&object)
        , _life(object.Life())
    {
    }
    template <class T>
    requires std::derived_from<T, Interface> && std::derived_from<T, Engine::Object> Served(T* object)
        : _object(object)
        , _life(object ? object->Life() : Engine::LifeHandle())
    {
    }

    explicit operator bool() const { return _life.Alive(); }
    Interface* operator->() const { return _object; }

private:
    Interface* _object = nullptr;
    Engine::LifeHandle _life;
};

} // namespace UISystem
