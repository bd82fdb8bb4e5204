#pragma once

#include <coroutine>
#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace Engine {

class Behaviour;
class RoutineRunner;
class SceneObject;

// What a routine can wait for. It always goes on in a later call than the one that began to wait, also when what it waits
// for is there already.

struct NextFrame {};
/// After the frame was drawn.
struct EndOfFrame {};
/// Seconds of game time.
struct Seconds {
    float Count = 0.0f;
};
/// Asked once a frame, from the next frame on.
struct Until {
    template <class Condition>
        requires std::is_invocable_r_v<bool, Condition&>
    Until(Condition&& done) : Done(std::forward<Condition>(done))
    {
        static_assert(std::is_lvalue_reference_v<Condition> || std::is_trivially_destructible_v<Condition>,
                      "GCC 12 destroys a closure that is written inside a co_await twice: give it a name before");
    }
    std::function<bool()> Done;
};

/// Steps of one piece of work spread over frames, and the handle that stops it:
///
///     Routine Banner::Show()
///     {
///         _label->SetText("GO!");      // runs inside StartRoutine
///         co_await Seconds{1.1f};
///         co_await Fade(0.3f);         // another routine, waited for
///     }
///     _showing = StartRoutine(Show());
///
/// It ends with the object it was started on, or when that object is deactivated.
class Routine final {
public:
    struct State;
    struct promise_type;

    Routine() = default;

    /// Started, and neither stopped nor at its end.
    bool IsRunning() const;
    /// Stopped from inside, it still runs on to its next wait.
    void Stop();

private:
    friend class RoutineRunner;
    explicit Routine(std::shared_ptr<State> state) : _state(std::move(state)) {}

    std::shared_ptr<State> _state;
};

struct Routine::State : std::enable_shared_from_this<State> {
    enum class WaitKind : unsigned char { Frame, EndOfFrame, Time, Condition, Inner };
    enum class LifeStage : unsigned char { New, Running, Ended };

    explicit State(std::coroutine_handle<> steps) : Steps(steps) {}
    State(const State&) = delete;
    State& operator=(const State&) = delete;
    ~State()
    {
        if (Steps)
            Steps.destroy();
    }

    std::coroutine_handle<> Steps;
    std::shared_ptr<void> Closure; ///< whose captures the steps use
    RoutineRunner* Runner = nullptr;
    SceneObject* Object = nullptr;
    const Behaviour* Starter = nullptr; ///< null when started on the object itself
    LifeStage Life = LifeStage::New;
    WaitKind Wait = WaitKind::Frame;
    bool Inside = false;     ///< one of its steps is being run
    int64_t SinceFrame = 0;  ///< the last frame in which it does not go on
    float Time = 0.0f;       ///< of the game, at which the wait is over
    std::function<bool()> Condition;
    std::shared_ptr<State> Inner; ///< the routine it waits for
    std::weak_ptr<State> Outer;   ///< the one that started it and waits for it
};

struct Routine::promise_type {
    Routine get_return_object()
    {
        auto state = std::make_shared<State>(std::coroutine_handle<promise_type>::from_promise(*this));
        Own = state.get();
        return Routine(std::move(state));
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    std::suspend_always await_transform(NextFrame);
    std::suspend_always await_transform(EndOfFrame);
    std::suspend_always await_transform(Seconds seconds);
    std::suspend_always await_transform(Until until);
    /// Runs another routine on the same object and goes on when it ended.
    std::suspend_always await_transform(Routine inner);

private:
    std::suspend_always Wait(State::WaitKind wait);

    State* Own = nullptr;
};

} // namespace Engine
