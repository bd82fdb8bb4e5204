#pragma once

#include <vector>

#include "engine/scene/Behaviour.h"

namespace Engine {

/// The base of a class of behaviours that knows all of them that run.
template <class T, class Base = Behaviour>
class Listed : public Base {
public:
    /// Gives the running ones, in the order in which they began to run.
    static const std::vector<T*>& Running() { return _running; }

    void OnEnabled() override { _running.push_back(static_cast<T*>(this)); }
    void OnDisabled() override { std::erase(_running, static_cast<T*>(this)); }

private:
    static inline std::vector<T*> _running;
};

} // namespace Engine
