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

/// The data that a list shows. An index is that of the screen's own data, whichever end the list begins with.
class IScrollViewDataSource {
public:
    virtual int GetCellsCount() = 0;
    /// Fills a cell, which is still switched off when it is new.
    virtual void UpdateCellAtIndex(UIScrollViewCell& cell, int index) = 0;
    /// Gives the key of the cell's kind. It is empty for the first kind.
    virtual std::string GetCellTypeKeyForIndex(int /*index*/) { return {}; }
    /// Gives a cell's size, or nothing for the size of its template. The given cell is one of its kind, to measure
    /// with.
    virtual std::optional<Engine::Vector2> GetCellSizeForIndex(UIScrollViewCell& /*cell*/, int /*index*/,
                                                               Engine::Vector2 /*parentSize*/)
    {
        return std::nullopt;
    }

protected:
    ~IScrollViewDataSource() = default;
};

/// Is told what happens to a list's cells.
class IScrollViewDelegate {
public:
    /// Is called before a cell is drawn. This is the time to add to the cell's `Handlers`.
    virtual void CellWillDraw(UIScrollViewCell& /*cell*/) { }
    virtual void CellWillHide(UIScrollViewCell& /*cell*/) { }
    /// Is called when the list was laid out, or jumped to a cell.
    virtual void TableReloaded() { }

protected:
    ~IScrollViewDelegate() = default;
};

/// The source of a list's cells. They come switched off, by the path of their template.
class IScrollViewPool {
public:
    /// Gives a cell, or null when there is no such template.
    virtual Engine::SceneObject* Spawn(std::string_view path) = 0;
    virtual void Despawn(Engine::SceneObject* object) = 0;

protected:
    ~IScrollViewPool() = default;
};

/// A reference to one of the interfaces above. It becomes null when the object behind it ends, which may be before the
/// list does.
template <class Interface>
class Served final {
public:
    Served() = default;
    Served(std::nullptr_t) { }
    template <class T>
        requires std::derived_from<T, Interface> && std::derived_from<T, Engine::Object>
    Served(T& object)
        : _object(&object)
        , _life(object.Life())
    {
    }
    template <class T>
        requires std::derived_from<T, Interface> && std::derived_from<T, Engine::Object>
    Served(T* object)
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
