/*
 * Repeats a callback by booking one step at a time in the game time schedule.
 */
#include "network/unused/SynchronizationTimer.h"

#include "engine/base/TimeHelper.h"
#include "network/CordelSchedule.h"

namespace Synchronization {

void Timer::SetInterval(int32_t duration, int32_t count)
{
    Stop();
    _duration = duration;
    _count = count;
    ScheduleStep();
}

void Timer::Stop()
{
    if (IsCompleted())
        return;
    _count = 0;
    if (auto* bridge = Network::CordelSchedule::Instance())
        bridge->GameTimeSchedule.Unschedule({*this, &Timer::OnAction});
}

void Timer::OnAction()
{
    // A negative count stays as it is and so has no end.
    if (_count > 0)
        --_count;
    if (!IsCompleted())
        ScheduleStep();
    // Comes last, so that the callback can stop or restart the timer and undo what was just
    // booked.
    _callback();
}

void Timer::ScheduleStep()
{
    if (auto* bridge = Network::CordelSchedule::Instance())
        bridge->GameTimeSchedule.Schedule({*this, &Timer::OnAction}, TimeHelper::UnixNow() + _duration);
}

} // namespace Synchronization
