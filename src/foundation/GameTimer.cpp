/*
 * Runs a timer that counts up to a target on scheduler updates, and keeps the passed and remaining
 * time split into days, hours, minutes and seconds. An update leads to `ChangeTime`, which tells
 * the listeners, moves the split fields, raises a tracked percentage and ends the timer at its
 * target. A timer with an end in real time jumps ahead when the game stood still. Handlers run in
 * the middle of this, so the state is checked again after them.
 */
#include "foundation/GameTimer.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/Ref.h"
#include "engine/base/TimeHelper.h"
#include "foundation/Scheduler.h"

namespace {

/// Splits whole seconds. A negative time has negative days, and the rest counts up from there.
void Split(int32_t seconds, int32_t& d, int32_t& h, int32_t& m, int32_t& s)
{
    // Rounding down, not towards zero, keeps the smaller units positive: -1 second becomes -1 days
    // and 23:59:59.
    const auto floorDivide = [](int32_t a, int32_t b) { return Engine::ToInt(std::floor(static_cast<float>(a) / b)); };
    const int32_t minutes = floorDivide(seconds, 60);
    const int32_t hours = floorDivide(minutes, 60);
    d = floorDivide(hours, 24);
    s = seconds - 60 * minutes;
    m = minutes - 60 * hours;
    h = hours - 24 * d;
}

} // namespace

void GameTimerExtention::Setup(float seconds, float targetSeconds)
{
    _seconds = seconds;
    _targetSeconds = targetSeconds;
    FillFields();
    OnTick.Raise();
}

void GameTimerExtention::FillFields()
{
    const int32_t passed = Engine::ToInt(std::floor(_seconds));
    // At 2.3 seconds this gives 2 - 2.3 + 1 = 0.7 until the next tick.
    _toNextSecond = passed - _seconds + 1.0f;
    Split(passed, DaysTo, HoursTo, MinutesTo, SecondsTo);
    // The rest is rounded up while the passed time is rounded down, so with a target of 10, 2.3
    // seconds show as 2 passed and 8 left.
    Split(Engine::ToInt(std::ceil(_targetSeconds - _seconds)), DaysLeft, HoursLeft, MinutesLeft, SecondsLeft);
}

void GameTimerExtention::UpdateSeconds(float seconds)
{
    _toNextSecond -= seconds - _seconds;
    _seconds = seconds;
    if (_toNextSecond > 0.0f)
        return;
    IncremeteTimeTo();
    DecrementTimeLeft();
    // Adding keeps the overshoot: from -0.25 the next tick is 0.75 seconds away, so ticks do not
    // drift.
    _toNextSecond += 1.0f;
    OnTick.Raise();
}

void GameTimerExtention::IncremeteTimeTo()
{
    if (++SecondsTo < 60)
        return;
    SecondsTo = 0;
    if (++MinutesTo < 60)
        return;
    MinutesTo = 0;
    if (++HoursTo < 24)
        return;
    HoursTo = 0;
    ++DaysTo;
}

// Borrows from the next larger unit, so below zero it goes on to -1 days and 23:59:59, just as
// `Split` does.
void GameTimerExtention::DecrementTimeLeft()
{
    if (--SecondsLeft >= 0)
        return;
    SecondsLeft = 59;
    if (--MinutesLeft >= 0)
        return;
    MinutesLeft = 59;
    if (--HoursLeft >= 0)
        return;
    HoursLeft = 23;
    --DaysLeft;
}

void GameTimerExtention::Clear()
{
    HoursTo = MinutesTo = SecondsTo = DaysTo = 0;
    HoursLeft = MinutesLeft = SecondsLeft = DaysLeft = 0;
    _targetSeconds = _seconds = _toNextSecond = 0.0f;
}

void GameTimer::Start(float targetTime)
{
    if (_isRunning || _isPaused)
        return;
    _time = 0.0f;
    _targetTime = targetTime;
    _isRunning = true;
    const Engine::Ref alive(this);
    Extention.Setup(0.0f, targetTime);
    // The tick raised by `Setup` may have stopped the timer or destroyed it.
    if (alive && _isRunning)
        ScheduleUpdate();
}

void GameTimer::StartInRealTime(float targetTime)
{
    // `Start` has the same guard, but a running timer's end must not be moved before that is
    // reached.
    if (!_isRunning && !_isPaused)
        _end = Engine::Clock::RealTime() + targetTime;
    Start(targetTime);
}

bool GameTimer::StartUntil(int64_t timestamp)
{
    // Without this `Start` would refuse a running timer. A timestamp in the past thus leaves the
    // timer cleared.
    Reset();
    const int64_t seconds = timestamp - TimeHelper::UnixNow();
    if (seconds > 0)
        StartInRealTime(static_cast<float>(seconds));
    return seconds > 0;
}

void GameTimer::Stop()
{
    if (!_isRunning)
        return;
    _scheduler.UnscheduleAllByTarget(this);
    _isRunning = false;
    _isPaused = false;
    _end.reset();
}

// The timer still counts as running while paused, and `_end` stays, so real time goes on during
// the pause.
void GameTimer::Pause()
{
    if (!_isRunning || _isPaused)
        return;
    _scheduler.UnscheduleAllByTarget(this);
    _isPaused = true;
}

void GameTimer::Resume()
{
    if (!_isRunning || !_isPaused)
        return;
    _isPaused = false;
    ScheduleUpdate();
}

void GameTimer::Reset()
{
    _scheduler.UnscheduleAllByTarget(this);
    _isRunning = false;
    _isPaused = false;
    _time = 0.0f;
    _end.reset();
    _trackedTimePercentages.clear();
    Extention.Clear();
}

void GameTimer::AddTime(float time) { ChangeTime(_time + time); }

void GameTimer::TrackTimerPercentage(float percentage)
{
    // Ascending order lets `ChangeTime` look at the front alone. Equal percentages are kept and
    // raised one by one.
    const auto place = std::ranges::upper_bound(_trackedTimePercentages, percentage);
    _trackedTimePercentages.insert(place, percentage);
}

void GameTimer::ScheduleUpdate()
{
    _startFrame = Engine::Clock::FrameCount();
    _scheduler.ScheduleUpdate({*this, &GameTimer::Update}, 0.0f);
}

void GameTimer::Update()
{
    constexpr double WORTH_IT = 1.0; ///< The limit in seconds.
    // The time of this frame had passed before the start, and may be minutes.
    if (_startFrame == Engine::Clock::FrameCount())
        return;
    const double next = _time + Engine::Clock::DeltaTime();
    // With a target of 60 and 20 seconds until `_end`, the real time is 40. Without an end it
    // equals `next`, so no jump follows.
    const double real = _end ? _targetTime - (*_end - Engine::Clock::RealTime()) : next;
    if (real < next + WORTH_IT)
        return ChangeTime(next);
    // The game stood still for a while.
    const double reached = std::min(real, double{_targetTime});
    const Engine::Ref alive(this);
    // `UpdateSeconds` moves the fields by one second at most, so a jump has to compute them anew.
    Extention.Setup(static_cast<float>(reached), _targetTime);
    if (alive && _isRunning)
        ChangeTime(reached);
}

void GameTimer::ChangeTime(double exactTime)
{
    _time = exactTime;
    const float time = Time();
    const bool wasRunning = _isRunning;
    // Any of the handlers may restart this timer, or end the window that owns it.
    const Engine::Ref alive(this);
    OnTimeChanged.Raise(time);
    if (alive)
        Extention.UpdateSeconds(time);
    if (alive && !_trackedTimePercentages.empty() && _trackedTimePercentages.front() <= time / _targetTime) {
        const float reached = _trackedTimePercentages.front();
        _trackedTimePercentages.erase(_trackedTimePercentages.begin());
        TimerPercentageReached.Raise(reached);
    }
    // A handler that stops the timer wants to hear no more of it.
    if (alive && _isRunning == wasRunning && _targetTime > 0.0f && _time >= double{_targetTime}) {
        // Stopping comes first so that a handler can start the timer again.
        Stop();
        OnTimerEnded.Raise();
    }
}
