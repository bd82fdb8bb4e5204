#pragma once

#include <cstddef>
#include <memory>
#include <utility>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Ref.h"

namespace Engine {

/// Says what happens when a handler is added that equals one already there.
enum class Duplicates { Kept, Replaced };

/// The handlers of an event, whatever they take.
class HandlerList final {
public:
    void Add(AnyDelegate handler, Duplicates duplicates);
    void Remove(const AnyDelegate& handler);
    void RemoveByTarget(const Object* target);
    void Clear() { _handlers.reset(); }
    size_t Count() const { return _handlers ? _handlers->size() : 0; }

    /// Gives the list as it is now, whatever happens to this one later. It is null when there never was a handler.
    std::shared_ptr<const std::vector<AnyDelegate>> Now() const { return _handlers; }

private:
    std::vector<AnyDelegate>& Writable();

    std::shared_ptr<std::vector<AnyDelegate>> _handlers;
};

/// A list of callbacks, raised in order of adding. Raising walks the list as it was when the raise began, so handlers
/// may add, remove and even destroy the event meanwhile. An exception ends the walk and reaches the raiser.
template <Duplicates DUPLICATES, class... Args>
class BasicEvent final : public Object {
public:
    using Handler = Action<Args...>;

    BasicEvent() = default;
    BasicEvent(const BasicEvent&) = delete;
    BasicEvent& operator=(const BasicEvent&) = delete;

    void Add(Handler handler) { _handlers.Add(std::move(handler), DUPLICATES); }
    /// Removes the latest handler equal to this one.
    void Remove(const Handler& handler) { _handlers.Remove(handler); }
    void RemoveByTarget(const Object* target) { _handlers.RemoveByTarget(target); }

    void Clear() { _handlers.Clear(); }
    bool Empty() const { return _handlers.Count() == 0; }
    size_t Count() const { return _handlers.Count(); }

    void Raise(Args... args) const
    {
        if (const auto walked = _handlers.Now())
            for (const AnyDelegate& handler : *walked)
                Handler::Call(handler, args...);
    }

private:
    HandlerList _handlers;
};

/// An event that calls a handler twice when it was added twice.
template <class... Args>
using Event = BasicEvent<Duplicates::Kept, Args...>;

/// An event that first removes an equal handler, so that one added twice is called once, at its latest place.
template <class... Args>
using UniqueEvent = BasicEvent<Duplicates::Replaced, Args...>;

} // namespace Engine
