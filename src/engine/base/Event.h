#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Ref.h"

namespace Engine {

/// What happens when a handler is added that equals one already there.
enum class Duplicates { Kept, Replaced };

/// A list of callbacks, raised in order of adding. Raising walks the list as it was when the raise began: handlers may
/// add, remove and even destroy the event meanwhile. An exception ends the walk and reaches the raiser.
template <Duplicates DUPLICATES, class... Args>
class BasicEvent final : public Object {
public:
    using Handler = Action<Args...>;

    BasicEvent() = default;
    BasicEvent(const BasicEvent&) = delete;
    BasicEvent& operator=(const BasicEvent&) = delete;

    void Add(Handler handler)
    {
        if (!handler)
            return;
        if constexpr (DUPLICATES == Duplicates::Replaced)
            Remove(handler);
        Writable().push_back(std::move(handler));
    }

    /// Removes the latest handler equal to this one.
    void Remove(const Handler& handler)
    {
        if (!_handlers)
            return;
        const auto found = std::find(_handlers->rbegin(), _handlers->rend(), handler);
        if (found == _handlers->rend())
            return;
        const auto place = _handlers->rend() - found - 1;
        auto& handlers = Writable();
        handlers.erase(handlers.begin() + place);
    }

    void RemoveByTarget(const Object* target)
    {
        if (_handlers)
            std::erase_if(Writable(), [&](const Handler& handler) { return handler.TargetIs(target); });
    }

    void Clear() { _handlers.reset(); }
    bool Empty() const { return !_handlers || _handlers->empty(); }
    size_t Count() const { return _handlers ? _handlers->size() : 0; }

    void Raise(Args... args) const
    {
        const std::shared_ptr<std::vector<Handler>> walked = _handlers;
        if (!walked)
            return;
        for (const Handler& handler : *walked)
            handler(args...);
    }

private:
    /// The list for writing: a copy while somebody walks the current one.
    std::vector<Handler>& Writable()
    {
        if (!_handlers)
            _handlers = std::make_shared<std::vector<Handler>>();
        else if (_handlers.use_count() > 1)
            _handlers = std::make_shared<std::vector<Handler>>(*_handlers);
        return *_handlers;
    }

    std::shared_ptr<std::vector<Handler>> _handlers;
};

/// Keeps a handler added twice twice.
template <class... Args>
using Event = BasicEvent<Duplicates::Kept, Args...>;

/// First removes an equal handler, so that one added twice is called once, at its latest place.
template <class... Args>
using UniqueEvent = BasicEvent<Duplicates::Replaced, Args...>;

} // namespace Engine
