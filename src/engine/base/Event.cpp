/*
 * Edits the handlers of an event through Writable, which first copies the shared vector when a
 * raise still holds it, so that a running walk keeps the list it began with.
 */
#include "engine/base/Event.h"

#include <algorithm>

namespace Engine {

void HandlerList::Add(AnyDelegate handler, Duplicates duplicates)
{
    if (!handler)
        return;
    if (duplicates == Duplicates::Replaced)
        Remove(handler);
    Writable().push_back(std::move(handler));
}

void HandlerList::Remove(const AnyDelegate& handler)
{
    if (!_handlers)
        return;
    const auto isIt = [&handler](const AnyDelegate& other) { return other.IsSame(handler); };
    const auto found = std::find_if(_handlers->rbegin(), _handlers->rend(), isIt);
    if (found == _handlers->rend())
        return;
    // The match is kept as an index because Writable may swap in a copy, and iterators into the
    // old vector can't be used to erase from it. A match on the last of three gives 3 - 0 - 1 = 2.
    const auto place = _handlers->rend() - found - 1;
    auto& handlers = Writable();
    handlers.erase(handlers.begin() + place);
}

void HandlerList::RemoveByTarget(const Object* target)
{
    if (_handlers)
        std::erase_if(Writable(), [target](const AnyDelegate& handler) { return handler.TargetIs(target); });
}

/// Gives the list to change, which is a copy while somebody walks the current one.
std::vector<AnyDelegate>& HandlerList::Writable()
{
    if (!_handlers)
        _handlers = std::make_shared<std::vector<AnyDelegate>>();
    else if (_handlers.use_count() > 1)
        _handlers = std::make_shared<std::vector<AnyDelegate>>(*_handlers);
    return *_handlers;
}

} // namespace Engine
