#pragma once

#include <algorithm>
#include <deque>

#include "engine/base/Action.h"

namespace UISystem {

/// Asks popups that want to open by themselves, one after the other. Each answers whether it has opened something.
/// Whoever then hears that it was closed runs the chain again.
class PopupChain final {
public:
    using Candidate = Engine::Delegate<bool()>;

    void Add(Candidate candidate) { _candidates.push_back(std::move(candidate)); }
    void AddFirst(Candidate candidate) { _candidates.push_front(std::move(candidate)); }
    bool Contains(const Candidate& candidate) const
    {
        return std::ranges::find(_candidates, candidate) != _candidates.end();
    }
    bool IsEmpty() const { return _candidates.empty(); }
    void Clear() { _candidates.clear(); }

    /// Asks the popups in order until one opens something. None is asked twice.
    void Run()
    {
        while (!_candidates.empty()) {
            // The popup is removed from the list first, as it may close, and run the chain on, inside the call.
            const Candidate candidate = std::move(_candidates.front());
            _candidates.pop_front();
            if (candidate())
                return;
        }
    }

private:
    std::deque<Candidate> _candidates;
};

} // namespace UISystem
