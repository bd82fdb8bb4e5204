/*
 * Lets coroutines spread their steps over frames. Each `co_await` arrives at an `await_transform`,
 * which records the wait in the routine's State and suspends; `Run` later asks `IsDue` and resumes
 * what is due. Handles, the runner's list and the promise share that State, whose Life goes from
 * New to Running to Ended. Stopping marks it as Ended first, and the coroutine is destroyed only
 * when neither it nor an inner routine is at work.
 */
#include "engine/scene/Routine.h"

#include "engine/base/Clock.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

bool Routine::IsRunning() const { return _state && _state->Life == State::LifeStage::Running; }

void Routine::Stop()
{
    // A routine that was not started yet ends as well, and `Start` then leaves it alone.
    if (_state)
        RoutineRunner::End(*_state);
}

Routine Routine::promise_type::get_return_object()
{
    auto state = std::make_shared<State>(std::coroutine_handle<promise_type>::from_promise(*this));
    // The promise lives inside the coroutine that the State owns, so a shared pointer here would
    // keep both alive for good.
    _state = state.get();
    return Routine(std::move(state));
}

void Routine::promise_type::unhandled_exception()
{
    // The bare `throw` raises the exception being handled again, for `Guarded` to meet. Afterwards
    // the coroutine stands at its final suspension, so the routine ends as if it had returned.
    Guarded([] { throw; });
}

std::suspend_always Routine::State::Begin(WaitKind wait)
{
    Wait = wait;
    // `IsDue` wants a later frame than this: a wait begun in frame 7 ends in frame 8 at the
    // earliest, even one of zero seconds.
    SinceFrame = Clock::FrameCount();
    return {};
}

std::suspend_always Routine::promise_type::await_transform(NextFrame) { return _state->Begin(State::WaitKind::Frame); }

std::suspend_always Routine::promise_type::await_transform(EndOfFrame)
{
    // Begun in the middle of frame 7, the wait gets SinceFrame 6 and is due at the end of frame 7.
    // Begun in the end-of-frame pass, it keeps 7 and is due at the end of frame 8.
    _state->Begin(State::WaitKind::EndOfFrame);
    // The end of this frame is still to come, unless this is it.
    if (!_state->Runner->_isEndOfFrame)
        --_state->SinceFrame;
    return {};
}

std::suspend_always Routine::promise_type::await_transform(Seconds seconds)
{
    _state->Time = Clock::Time() + seconds.Count;
    return _state->Begin(State::WaitKind::Time);
}

std::suspend_always Routine::promise_type::await_transform(Until until)
{
    _state->Condition = std::move(until.Done);
    return _state->Begin(State::WaitKind::Condition);
}

std::suspend_always Routine::promise_type::await_transform(Routine inner)
{
    // This comes before the inner routine starts. If that one ends at once, SinceFrame keeps
    // `Resume` from resuming this routine, which is not suspended yet.
    _state->Begin(State::WaitKind::Inner);
    _state->Inner = inner._state;
    // Only a new routine is taken over. One that runs already is merely waited for: it does not
    // end with this one, and `IsDue` notices its end. A routine stopped from inside starts nothing
    // more.
    if (!inner._state || inner._state->Life != State::LifeStage::New || _state->Life != State::LifeStage::Running)
        return {};
    inner._state->Outer = _state->weak_from_this();
    _state->Runner->Start(inner, *_state->Object, _state->Starter, nullptr);
    return {};
}

Routine RoutineRunner::Start(Routine routine, SceneObject& object, const Behaviour* starter,
                             std::shared_ptr<void> closure)
{
    const std::shared_ptr<State> state = routine._state;
    if (!state || state->Life != State::LifeStage::New)
        return routine;
    // A refused routine is ended, not left New, so one that waits for it goes on in the next
    // frame.
    if (!object.IsActive()) {
        Log::Warning("A routine was not started: {0} is not active", object.Name);
        End(*state);
        return routine;
    }
    state->Closure = std::move(closure);
    state->Runner = this;
    state->Object = &object;
    state->Starter = starter;
    state->Life = State::LifeStage::Running;
    object._hasRoutines = true;
    // The routine is listed before its first steps run, so that these can already find and stop it
    // through the runner.
    _routines.push_back(state);
    Resume(state);
    return routine;
}

void RoutineRunner::RunFrame() { Run(/*endOfFrame=*/false); }

void RoutineRunner::RunEndOfFrame()
{
    _isEndOfFrame = true;
    Run(/*endOfFrame=*/true);
    _isEndOfFrame = false;
}

void RoutineRunner::Run(bool endOfFrame)
{
    // Routines that were started meanwhile have just run up to their first wait.
    const size_t count = _routines.size();
    bool hasEnded = false;
    for (size_t i = 0; i < count; ++i) {
        // Steps may start routines and so make the list grow. The index stays valid then, and the
        // copied pointer keeps the State alive.
        const std::shared_ptr<State> state = _routines[i];
        if (state->Life == State::LifeStage::Running && IsDue(*state, endOfFrame))
            Resume(state);
        hasEnded |= state->Life == State::LifeStage::Ended;
    }
    if (hasEnded)
        std::erase_if(_routines, [](const auto& state) { return state->Life == State::LifeStage::Ended; });
}

bool RoutineRunner::IsDue(State& state, bool endOfFrame)
{
    // The end-of-frame pass takes only waits for the end of the frame, and the other pass takes
    // the rest.
    if ((state.Wait == State::WaitKind::EndOfFrame) != endOfFrame || state.SinceFrame >= Clock::FrameCount())
        return false;
    switch (state.Wait) {
    case State::WaitKind::Frame:
    case State::WaitKind::EndOfFrame:
        return true;
    case State::WaitKind::Time:
        return Clock::Time() >= state.Time;
    case State::WaitKind::Inner:
        return !state.Inner || state.Inner->Life != State::LifeStage::Running;
    case State::WaitKind::Condition:
        break;
    }
    // The condition is taken out while it is asked, as it may stop the routine. One that throws is not asked again.
    std::function<bool()> condition = std::move(state.Condition);
    // This stays true when the condition throws or is empty, so the wait counts as over.
    bool isDone = true;
    Guarded([&] { isDone = !condition || condition(); });
    // The condition may have stopped the routine, which frees its steps at once. There is nothing
    // left to resume.
    if (state.Life != State::LifeStage::Running)
        return false;
    if (!isDone)
        state.Condition = std::move(condition);
    return isDone;
}

void RoutineRunner::Resume(const std::shared_ptr<State>& state)
{
    state->Inner.reset();
    // A running coroutine must not be destroyed. While this is set, `End` only marks the routine,
    // and the `Free` below makes up for it.
    state->Inside = true;
    state->Steps.resume();
    state->Inside = false;
    const std::shared_ptr<State> outer = state->Outer.lock();
    const bool isAtEnd = state->Steps.done();
    if (isAtEnd)
        state->Life = State::LifeStage::Ended;
    if (state->Life == State::LifeStage::Ended)
        Free(*state);
    // The outer routine stands earlier in the list and has had its turn, so it is resumed here
    // rather than a frame later. If it began to wait in this same frame, `IsDue` lets it go on in
    // the next.
    if (isAtEnd && outer && outer->Life == State::LifeStage::Running && outer->SinceFrame < Clock::FrameCount())
        Resume(outer);
}

void RoutineRunner::End(State& state)
{
    state.Life = State::LifeStage::Ended;
    // Only an inner routine that this one started names it as Outer, and only such a one ends with
    // it.
    const bool hasInner = state.Inner && state.Inner->Outer.lock().get() == &state;
    if (hasInner)
        End(*state.Inner);
    // An inner routine that is at work this moment may use variables of this one.
    if (!state.Inside && !(hasInner && state.Inner->Steps))
        Free(state);
}

// Frees from the inside out. An outer routine that was ended while this one was at work has kept
// its variables until now, and is freed last.
void RoutineRunner::Free(State& state)
{
    // The handle is emptied first, so that a destructor which stops the routine again does not
    // destroy the steps twice.
    if (const auto steps = std::exchange(state.Steps, nullptr))
        steps.destroy();
    state.Condition = nullptr;
    state.Closure.reset();
    if (const std::shared_ptr<State> outer = state.Outer.lock();
        outer && outer->Life == State::LifeStage::Ended && !outer->Inside)
        Free(*outer);
}

template <class Condition>
std::vector<Routine> RoutineRunner::Select(Condition condition) const
{
    // The handles are copies, so the caller can stop routines without walking the runner's own
    // list.
    std::vector<Routine> selected;
    for (const auto& state : _routines)
        if (state->Life == State::LifeStage::Running && condition(*state))
            selected.push_back(Routine(state));
    return selected;
}

std::vector<Routine> RoutineRunner::On(const SceneObject& object) const
{
    return Select([&](const State& state) { return state.Object == &object; });
}

std::vector<Routine> RoutineRunner::StartedBy(const Behaviour& starter) const
{
    return Select([&](const State& state) { return state.Starter == &starter; });
}

void RoutineRunner::StopAll()
{
    for (Routine& routine : Select([](const State&) { return true; }))
        routine.Stop();
}

} // namespace Engine
