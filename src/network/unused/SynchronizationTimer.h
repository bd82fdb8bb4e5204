#pragma once

#include <cstdint>

#include "engine/base/Action.h"

namespace Synchronization {

/// Runs its callback at an interval in seconds of Unix time, a number of times or without end.
class Timer final : public Engine::Object {
public:
    explicit Timer(Engine::Action<> callback)
        : _callback(std::move(callback))
    {
    }
    ~Timer() { Stop(); }

    /// Runs the callback once after this many seconds. The timer stops when it is destroyed.
    void SetTimeout(int32_t duration) { SetInterval(duration, 1); }
    /// A count of -1 has no end.
    void SetInterval(int32_t duration, int32_t count = -1);
    void Stop();
    bool IsCompleted() const { return _count == 0; }

private:
    void OnAction();
    void ScheduleStep();

    const Engine::Action<> _callback;
    int32_t _count = 0; ///< The steps that are still to run.
    int32_t _duration = 0;
};

} // namespace Synchronization
