#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/Clock.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"

/// The handle of a loaded T. A template stays the world's own, to be instantiated; an asset is shared.
template <class T>
using LoadedAsset = std::conditional_t<std::same_as<T, Engine::SceneObject>, Engine::SceneObject*, std::shared_ptr<T>>;

/// Loads from what is in memory. The answer is null when there is no such thing.
template <class T>
LoadedAsset<T> LoadFromContent(std::string_view path)
{
    Engine::Content& content = Engine::World::Current().Content();
    if constexpr (std::same_as<T, Engine::SceneObject>)
        return content.LoadTemplate(path);
    else
        return content.Load<T>(path);
}

/// An asset on its way. It is there in a later frame than the one that asked for it:
/// `co_await Engine::Until{[load] { return load->isDone(); }}`
template <class T>
class ObjectLoadOperation final {
public:
    explicit ObjectLoadOperation(std::string path)
        : _path(std::move(path))
        , _frame(Engine::Clock::FrameCount())
    {
    }

    bool isDone()
    {
        if (!_isDone && Engine::Clock::FrameCount() != _frame) {
            _object = LoadFromContent<T>(_path);
            _isDone = true;
        }
        return _isDone;
    }
    float progress() const { return _isDone ? 1.0f : 0.0f; }
    /// There is none before the end, and when there is no such asset.
    const LoadedAsset<T>& Object() const { return _object; }

private:
    std::string _path;
    int64_t _frame;
    LoadedAsset<T> _object{};
    bool _isDone = false;
};
