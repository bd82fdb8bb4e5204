#pragma once

#include <coroutine>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace Engine {

class Behaviour;
class RoutineRunner;
class SceneObject;

// A routine can wait for these. It always goes on in a later call than the one that began to wait, also when the wait
// is over already.

struct NextFrame { };
/// Waits until the frame was drawn.
struct EndOfFrame { };
/// Waits for a number of seconds of game time.
struct Seconds {
    float Count = 0.0f;
};
/// Waits until the condition holds. It is asked once a frame, from the next frame on.
struct Until {
    template <class Condition>
        requires std::is_invocable_r_v<bool, Condition&>
    Until(Condition&& done)
        : Done(std::forward<Condition>(done))
    {
        static_assert(std::is_lvalue_reference_v<Condition> || std::is_trivially_destructible_v<Condition>,
                      "give this closure a name in the line before: see Routine");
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
///
/// GCC 12 destroys closures and aggregates twice that are made inside a `co_await` and own something. Give them a name
/// in the line before: `const auto onEnd = [text] { ... }; co_await Fade(onEnd);`
class Routine final {
public:
    struct State;
    struct promise_type;

    Routine() = default;

    /// Answers whether the routine was started, and neither stopped nor came to its end.
    bool IsRunning() const;
    /// Stops the routine. When that happens from inside, it still runs on to its next wait.
    void Stop();

private:
    friend class RoutineRunner;
    explicit Routine(std::shared_ptr<State> state)
        : _state(std::move(state))
    {
    }

    std::shared_ptr<State> _state;
};

/// The part of a routine that the compiler asks for.
struct Routine::promise_type {
    Routine get_return_object();
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() { }
    void unhandled_exception();

    std::suspend_always await_transform(NextFrame);
    std::suspend_always await_transform(EndOfFrame);
    std::suspend_always await_transform(Seconds seconds);
    std::suspend_always await_transform(Until until);
    /// Runs another routine on the same object and goes on when it ended.
    std::suspend_always await_transform(Routine inner);

private:
    State* _state = nullptr;
};

} // namespace Engine
