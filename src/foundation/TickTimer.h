#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/DateTime.h"
#include "engine/base/Map.h"

/// Named stopwatches for analytics, by the wall clock. The time of a stopped one is handed out once.
class TickTimer final {
public:
    enum class TimerType : int32_t {
        TurnDuration = 1,
        ThrowAimDuration = 2,
        MMLoading = 3,
        MatchLoading = 4,
        BundleLoading = 5,
        NetworkRequest = 6,
        MatchDuration = 7,
    };

    /// A stopwatch: one of the types, which goes by its name, or any other name. The empty name has none.
    class Identifier final {
    public:
        Identifier(TimerType type);
        Identifier(std::string_view name)
            : _name(name)
        {
        }
        Identifier(const char* name)
            : _name(name ? name : "")
        {
        }
        const std::string& Name() const { return _name; }

    private:
        std::string _name;
    };

    /// Restarts a running one only when forced.
    void StartTimer(const Identifier& identifier, bool force = false);
    void PauseTimer(const Identifier& identifier);
    void ResumeTimer(const Identifier& identifier);
    void StopTimer(const Identifier& identifier);

    /// The answer is -1 while the stopwatch runs, before its first start, and after it was read.
    int32_t GetTimeMs(const Identifier& identifier);
    float GetTimeSec(const Identifier& identifier) { return static_cast<float>(GetTimeMs(identifier)) / 1000.0f; }

private:
    class InternalTimer final {
    public:
        void Start(bool force);
        void Stop();
        void Resume();
        int32_t Collect();

    private:
        enum class State { Idle, Running, Stopped, Collected };

        State _state = State::Idle;
        Engine::DateTime _startTime;
        Engine::TimeSpan _intervals; ///< The sum of the intervals that are over.
    };

    Engine::Map<std::string, InternalTimer> _timers;
};
