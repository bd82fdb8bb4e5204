#pragma once

#include <coroutine>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/Routine.h"

namespace Engine {

struct Routine::State : std::enable_shared_from_this<State> {
    enum class WaitKind : uint8_t { Frame, EndOfFrame, Time, Condition, Inner };
    enum class LifeStage : uint8_t { New, Running, Ended };

    explicit State(std::coroutine_handle<> steps)
        : Steps(steps)
    {
    }
    State(const State&) = delete;
    State& operator=(const State&) = delete;
    ~State()
    {
        if (Steps)
            Steps.destroy();
    }

    std::suspend_always Begin(WaitKind wait);

    std::coroutine_handle<> Steps;
    std::shared_ptr<void> Closure; ///< The steps use the captures of this closure.
    RoutineRunner* Runner = nullptr;
    SceneObject* Object = nullptr;
    /// The behaviour that started the routine, or null when it was started on the object itself.
    const Behaviour* Starter = nullptr;
    LifeStage Life = LifeStage::New;
    WaitKind Wait = WaitKind::Frame;
    bool Inside = false; ///< One of the routine's steps is being run.
    int64_t SinceFrame = 0; ///< The last frame in which the routine does not go on.
    double Time = 0.0; ///< The game time at which the wait is over.
    std::function<bool()> Condition;
    std::shared_ptr<State> Inner; ///< The routine that this one waits for.
    std::weak_ptr<State> Outer; ///< The routine that started this one and waits for it.
};

/// Keeps the routines that run, and goes on with those whose wait is over.
class RoutineRunner final {
public:
    Routine Start(Routine routine, SceneObject& object, const Behaviour* starter, std::shared_ptr<void> closure);

    /// Runs the middle of the frame, for all routines but those that wait for its end.
    void RunFrame();
    void RunEndOfFrame();

    /// These give the routines of an object, of a behaviour, or all.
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
