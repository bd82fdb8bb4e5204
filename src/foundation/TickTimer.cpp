/*
 * Keeps one stopwatch per name, made by its first start; the other calls only look it up and do
 * nothing for an unknown name. The normal path is start, any number of stops and resumes, a last
 * stop, and then one reading. Calls that don't fit the current state leave the stopwatch as it is.
 */
#include "foundation/TickTimer.h"

#include "engine/base/Clock.h"
#include "engine/base/TypeName.h"

TickTimer::Identifier::Identifier(TimerType type)
    : _name(Engine::EnumName(type))
{
}

void TickTimer::StartTimer(const Identifier& identifier, bool force)
{
    if (!identifier.Name().empty())
        _timers[identifier.Name()].Start(force);
}

// A pause is a plain stop, so reading a paused stopwatch uses up its time and it can't be resumed
// afterwards.
void TickTimer::PauseTimer(const Identifier& identifier) { StopTimer(identifier); }

void TickTimer::ResumeTimer(const Identifier& identifier)
{
    if (InternalTimer* timer = _timers.Find(identifier.Name()))
        timer->Resume();
}

void TickTimer::StopTimer(const Identifier& identifier)
{
    if (InternalTimer* timer = _timers.Find(identifier.Name()))
        timer->Stop();
}

int32_t TickTimer::GetTimeMs(const Identifier& identifier)
{
    InternalTimer* timer = _timers.Find(identifier.Name());
    return timer ? timer->Collect() : -1;
}

void TickTimer::InternalTimer::Start(bool force)
{
    if (_state == State::Running && !force)
        return;
    _state = State::Running;
    _startTime = Engine::Clock::LocalNow();
    // A new start also discards time that was stopped but not read.
    _intervals = {};
}

void TickTimer::InternalTimer::Stop()
{
    if (_state != State::Running)
        return;
    _state = State::Stopped;
    // Only finished stretches add up: 3 seconds, a pause and 2 more seconds give 5000 ms, however
    // long the pause was.
    _intervals = _intervals + (Engine::Clock::LocalNow() - _startTime);
}

void TickTimer::InternalTimer::Resume()
{
    if (_state != State::Stopped)
        return;
    _state = State::Running;
    _startTime = Engine::Clock::LocalNow();
}

int32_t TickTimer::InternalTimer::Collect()
{
    if (_state != State::Stopped)
        return -1;
    _state = State::Collected;
    return static_cast<int32_t>(_intervals.Ticks / Engine::TimeSpan::TICKS_PER_MILLISECOND);
}
