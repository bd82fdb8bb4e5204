#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/scene/Routine.h"

namespace Engine {

/// Keeps the routines that run, and goes on with those whose wait is over.
class RoutineRunner final {
public:
    Routine Start(Routine routine, SceneObject& object, const Behaviour* starter, std::shared_ptr<void> closure);

    /// In the middle of the frame: all but those that wait for its end.
    void RunFrame();
    void RunEndOfFrame();

    /// Those of an object, of a behaviour, or all.
    std::vector<Routine> On(const SceneObject& object) const;
    std::vector<Routine> StartedBy(const Behaviour& starter) const;
    void StopAll();

private:
    friend class Routine;
    friend struct Routine::promise_type;

    using State = Routine::State;

    void Run(bool endOfFrame);
    static bool IsDue(State& state, bool endOfFrame);
    static void Resume(const std::shared_ptr<State>& state);
    static void End(State& state);
    static void Free(State& state);
    template <class Condition>
    std::vector<Routine> Select(Condition condition) const;

    std::vector<std::shared_ptr<State>> _routines;
    bool _isEndOfFrame = false;
};

} // namespace Engine
