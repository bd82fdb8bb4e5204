/*
 * Drives three labels from a game timer: each tick rewrites the digits, and the timer's end is
 * passed on as OnEnded.
 */
#include "screens/progress/SeasonCountdown.h"

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"

namespace UISystem {

SeasonCountdown::SeasonCountdown()
    : _timer(Director::Instance().StateScheduler())
{
    _timer.Extention.OnTick.Add({*this, &SeasonCountdown::ShowTimeLeft});
    _timer.OnTimerEnded.Add([this] { OnEnded.Raise(); });
}

bool SeasonCountdown::Start(int64_t endTimestamp, const Digits& digits)
{
    _digits = digits;
    // Old digits are blanked first, so none remain if the timer refuses to start.
    for (const auto& label : _digits)
        if (label)
            label->SetText("");
    return _timer.StartUntil(endTimestamp);
}

void SeasonCountdown::ShowTimeLeft()
{
    const GameTimerExtention& time = _timer.Extention;
    // The order must match Digits; 1 day, 2 hours and 5 minutes show as 01, 02, 05.
    const int32_t left[] = {time.DaysLeft, time.HoursLeft, time.MinutesLeft};
    for (size_t i = 0; i < _digits.size(); ++i)
        if (_digits[i])
            _digits[i]->SetText(Engine::Format("{0:00}", left[i]));
}

} // namespace UISystem
