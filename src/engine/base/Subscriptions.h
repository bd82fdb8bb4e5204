#pragma once

#include <utility>
#include <vector>

#include "engine/base/Event.h"

namespace Engine {

/// A bag that undoes what was bound. It is cleared on hide, on exit, or with its owner.
class Subscriptions final {
public:
    Subscriptions() = default;
    Subscriptions(const Subscriptions&) = delete;
    Subscriptions& operator=(const Subscriptions&) = delete;
    ~Subscriptions() { Clear(); }

    template <Duplicates DUPLICATES, class... Args>
    void Add(BasicEvent<DUPLICATES, Args...>& event, std::type_identity_t<Action<Args...>> handler)
    {
        event.Add(handler);
        OnClear([event = Ref(event), handler = std::move(handler)] {
            if (event)
                event->Remove(handler);
        });
    }

    /// Adds anything else to undo with the rest. The latest runs first.
    void OnClear(Action<> undo) { _undo.push_back(std::move(undo)); }

    void Clear()
    {
        while (!_undo.empty()) {
            const Action<> undo = std::move(_undo.back());
            _undo.pop_back();
            undo();
        }
    }

private:
    std::vector<Action<>> _undo;
};

} // namespace Engine
