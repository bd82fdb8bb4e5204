#pragma once

#include <algorithm>
#include <deque>

#include "engine/base/Action.h"

namespace UISystem {

/// Popups that want to open by themselves, one after the other. Each says whether it has opened something; whoever then
/// hears that it was closed runs the chain again.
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

    /// Asks them in order until one opens something. Nobody is asked twice.
    void Run()
    {
        while (!_candidates.empty()) {
            // Out of the list first: a popup may close, and run the chain on, inside the call.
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
