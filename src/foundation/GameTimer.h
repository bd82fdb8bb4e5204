#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/Event.h"

class Scheduler;

/// Splits the time passed and the time left into days, hours, minutes and seconds, for countdowns on the screen. It
/// moves on by at most one second at a call.
class GameTimerExtention final {
public:
    int32_t HoursTo = 0, MinutesTo = 0, SecondsTo = 0, DaysTo = 0;
    int32_t HoursLeft = 0, MinutesLeft = 0, SecondsLeft = 0, DaysLeft = 0;
    /// Raised at each whole second, and when the times are set up.
    Engine::Event<> OnTick;

    void Setup(float seconds, float targetSeconds);
    void UpdateSeconds(float seconds);
    void Clear();

private:
    void FillFields();
    void IncremeteTimeTo();
    void DecrementTimeLeft();

    float _targetSeconds = 0.0f;
    float _seconds = 0.0f;
    float _toNextSecond = 0.0f;
};

/// Counts seconds of game time up to a target, once a frame of its scheduler, from the frame after its start on.
class GameTimer final : public Engine::Object {
public:
    Engine::Event<> OnTimerEnded;
    Engine::Event<float> OnTimeChanged;
    /// Tells the share of the target time that was tracked. At most one is told at each change of the time.
    Engine::Event<float> TimerPercentageReached;
    GameTimerExtention Extention;

    explicit GameTimer(Scheduler& scheduler)
        : _scheduler(scheduler)
    {
    }
    GameTimer(const GameTimer&) = delete;
    GameTimer& operator=(const GameTimer&) = delete;

    float Time() const { return static_cast<float>(_time); }
    float TargetTime() const { return _targetTime; }
    bool IsRunning() const { return _isRunning; }
    bool IsPaused() const { return _isPaused; }

    /// Does nothing while the timer runs or is paused. With a target of 0 it never ends by itself.
    void Start(float targetTime);
    /// Starts like `Start`, but in real time: a player who was called away for a minute finds the countdown a minute
    /// further.
    void StartInRealTime(float targetTime);
    /// Starts anew and in real time, up to this Unix time. When that has passed the timer stands still, and the answer
    /// is false.
    bool StartUntil(int64_t timestamp);
    void Stop();
    void Pause();
    void Resume();
    void Reset();
    void AddTime(float time);

    /// A share of 0.5 is half of the target time.
    void TrackTimerPercentage(float percentage);
    void ClearTrackedTimerPercentages() { _trackedTimePercentages.clear(); }

private:
    void ScheduleUpdate();
    void Update();
    void ChangeTime(double exactTime);

    Scheduler& _scheduler;
    double _time = 0.0; ///< A float would run at another pace after some hours.
    float _targetTime = 0.0f;
    std::optional<double> _end; ///< The end in real time. There is none when only the game's time counts.
    int64_t _startFrame = 0; ///< The frame in which the timer was started or resumed.
    bool _isRunning = false;
    bool _isPaused = false;
    std::vector<float> _trackedTimePercentages; ///< The shares in rising order.
};
